import { asks, envelope, type Area, type Member } from '../area.ts'
import { findVisibleBill } from '../rules/approval.ts'
import { Refusal, status } from '../server/refusal.ts'
import { applicationsOf } from '../state/applications.ts'
import { budgetNotesOf, budgetPlan, occupationsOf, type Occupation } from '../state/budgets.ts'

/** What an application says of the budget that is to pay for it. */
interface Bill {
  travelApplyNum?: string
  flgid?: string | number
  fszNum?: string | number
}

/** Whoever may not see an application has no say in its budget either. */
function checkNumber(applyNum: string, member: Member): void {
  const { platform, company } = member
  const application = applicationsOf(platform).find(
    ({ cid, travelApplyNum }) => cid === company.cid && travelApplyNum === applyNum,
  )
  if (application && !findVisibleBill(member, application.id))
    throw new Refusal(status.forbidden, `the application ${applyNum} is not theirs`)
}

/** All applications without a number share one. */
function wantedBy({ travelApplyNum, flgid, fszNum }: Bill, member: Member): Occupation {
  const applyNum = travelApplyNum || '100100'
  checkNumber(applyNum, member)
  return { cid: member.company.cid, applyNum, lineId: String(flgid), amount: Number(fszNum) }
}

const isOfSame = (one: Occupation) => (other: Occupation) =>
  one.cid === other.cid && one.applyNum === other.applyNum

/** What the wanted line may spend, and what it will have spent with this application. */
function weigh({ platform }: Member, wanted: Occupation) {
  const line = budgetPlan.lines.find(({ id }) => id === wanted.lineId)
  if (!line) return undefined
  const others = occupationsOf(platform).filter(
    (other) => other.cid === wanted.cid && other.lineId === line.id && !isOfSame(wanted)(other),
  )
  const used = others.reduce((sum, { amount }) => sum + amount, line.spent + wanted.amount)
  return { amount: line.amount, used }
}

/** 1: covered, 3: too much, 4: there is no such line. */
function check(bill: Bill, member: Member) {
  const line = weigh(member, wantedBy(bill, member))
  const CHECKRESULT = !line ? '4' : line.used <= line.amount ? '1' : '3'
  return { state: '1', msg: JSON.stringify({ CHECKRESULT }) }
}

const reply = (isDone: boolean) => ({ state: isDone ? '1' : '0', msg: '' })

function release(bill: Bill, member: Member) {
  const all = occupationsOf(member.platform)
  const at = all.findIndex(isOfSame(wantedBy(bill, member)))
  return at >= 0 && !!all.splice(at, 1)
}

const noting = (note: (notes: Set<string>, key: string) => unknown) =>
  asks(['applyid', 'cid'], ({ applyid, cid }, member: Member) => {
    checkNumber(applyid, member)
    return { code: note(budgetNotesOf(member.platform), `${cid} ${applyid}`) ? '1' : '0' }
  })

/** The companies' finance system behind the platform, and what the platform notes of it. */
export const budget: Area = {
  members: {
    '/travel/travelApply/findControlId': asks(['cid', 'paramValue'], () => budgetPlan.id),
    '/travel/travelApply/subjectFeedback': asks(['cid', 'fail'], ({ fail }) => {
      const lines = fail === budgetPlan.id ? budgetPlan.lines : []
      const rows = lines.map(({ id, caption }) => ({ FLGID: id, CAPTION: caption, FAMC: budgetPlan.name }))
      return { msg: JSON.stringify(rows) }
    }),

    '/travel/travelApply/checkYsppzxForThrid': check,
    '/travel/travelApply/modifyCheckYsppzxForThrid': check,
    '/travel/travelApply/checkYsppzxForThridWidthBudget'(bill: Bill, member) {
      const line = weigh(member, wantedBy(bill, member))
      const row = line && { executionPercentage: `${((line.used / line.amount) * 100).toFixed(1)}%` }
      return { ctrlDetailList: row ? [row] : [] }
    },
    /** A new application may use up a third of what is left without a question. */
    '/travel/travelApply/checkBudgetOverThirtyPercent'(bill: Bill, member) {
      const wanted = wantedBy(bill, member)
      const line = weigh(member, wanted)
      const isMuch = line && wanted.amount > (line.amount - line.used + wanted.amount) * 0.3
      return envelope(null, 200, isMuch ? '预估金额超过可用预算的30%，是否继续提交？' : '')
    },

    '/travel/travelApply/writeYszxsForThrid'(bill: Bill, member) {
      const wanted = wantedBy(bill, member)
      const line = weigh(member, wanted)
      const isCovered = !!line && line.used <= line.amount
      if (isCovered) {
        release(bill, member)
        occupationsOf(member.platform).push(wanted)
      }
      return reply(isCovered)
    },
    '/travel/travelApply/delYszxByBillidForThird': (bill: Bill, member) => reply(release(bill, member)),
    /** Yes: the budget is the same as before the change. */
    '/travel/travelApply/checkBudgetInfoIsModify'(bill: Bill, member) {
      const wanted = wantedBy(bill, member)
      const held = occupationsOf(member.platform).find(isOfSame(wanted))
      return reply(held?.lineId === wanted.lineId && held.amount === wanted.amount)
    },

    '/travel/travelApply/existsBudgetControl': noting((notes, key) => notes.has(key)),
    '/travel/travelApply/saveOneBudgetControl': noting((notes, key) => notes.add(key)),
    '/travel/travelApply/deleteOneBudgetControl': noting((notes, key) => notes.delete(key)),
  },
}
