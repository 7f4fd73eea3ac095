import { read, write } from '@/api/read'
import type { CostItemRecord } from '@/api/records/cost-item'
import type { Id } from '@/api/records/common'
import { existing, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { contentsOf, readAttachments } from '@/components/attachment/attachment'
import { readOrders } from '@/components/application/booked-orders'
import { getLan } from '@/locales'
import { looseEqual } from '@/utils/commonUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { added, changed, formSender, type Arrival } from '@/utils/sending-once'
import type { KeptDraft } from '@/utils/unheard'
import type { SentCost } from './record'

const tellRefused = (text: string) =>
  modal.showAlert(getLan('subsidy.submitFail'), text, { confirmText: getLan('subsidy.iknow') })

/** Where costs go straight on to the reimbursement system, that is asked first. */
async function isAgreed(record: SentCost): Promise<boolean> {
  const { pictureData, ...facts } = record
  const verdict = await withLoading(write.getSaveOrderJzVerify(facts), getLan('subsidy.submiting'))
  if (!verdict) throw new Refused(getLan('subsidy.submitFail'))
  const { messageType, msg = '' } = verdict
  const isRefused = codeIs(messageType, 1) || (codeIs(messageType, 3) && !pictureData.length)
  if (isRefused) await tellRefused(msg)
  else if (codeIs(messageType, 2)) return (await modal.showConfirm(getLan('tips'), msg)).confirm
  return !isRefused
}

/** Costs of a trip can be alike to the last digit: one that has arrived is one that wasn't there before. */
export function useSendingCost(draft: KeptDraft) {
  // What was changed since the answer was lost goes into the record that is there by now; of several, each on its own.
  const send = formSender<SentCost, Id | undefined>({
    name: '费用',
    list: '/src/pages/package-subsidy/cost-itemListAll/cost-itemListAll',
    draft,
    busy: getLan('subsidy.submiting'),
    mayFollow: (id) => !!id,
  })

  /** False when the form doesn't pass, or the platform has refused the cost, which was told. */
  return async function sendCost(
    record: SentCost,
    isDirect: boolean,
    passes: () => Promise<boolean>,
  ): Promise<boolean> {
    const prepare = async (id = record.id) => {
      const whole = { ...record, id }
      if (!(await passes()) || (isDirect && !(await isAgreed(whole)))) return undefined
      return {
        work: async () => (await write.saveOrderJz(whole), whole.id),
        arrival: id ? correction(whole) : addition(whole),
      }
    }
    try {
      return !!(await send(record, prepare, { isStored: !!record.id }))
    } catch (failure) {
      if (!(failure instanceof Refused)) throw failure
      await tellRefused(failure.reason)
      return false
    }
  }
}

const membersOf = ({ replaceUserId }: SentCost): string[] => replaceUserId.split(',')

/** Of a cost for several people some platforms keep one record, others one for each: any of theirs is a sign. */
const addition = (record: SentCost): Arrival<Id | undefined> =>
  added({
    among: async () =>
      (await readOrders(record.cid, record.applyId)).flatMap((order) => {
        const people = String(order.replaceUserId ?? '').split(',')
        const isTheirs = people.every((id) => !id || membersOf(record).includes(id))
        // In this list the record's own id has the name that elsewhere is the company's.
        return isTheirs ? { ...order, id: order.cid } : []
      }),
    maker: null,
    facts: { costTypeId: record.costTypeId, startDate: record.startDate, totalAmount: record.totalAmount },
    details: {
      read: ({ id }) => readCost({ ...record, id: id! }).then(existing),
      facts: { ...wholeOf(record), replaceUserId: undefined },
    },
    // Of several, each would have to be corrected on its own.
    result: ({ id }) => (membersOf(record).length === 1 ? id : undefined),
  })

/** By these a stored cost shows what was changed: the others are the platform's, or follow from them. */
const facts = [
  'totalAmount',
  'startDate',
  'endDate',
  'dCityName',
  'aCityName',
  'objTypeId',
  'remark',
  'replaceUserId',
  'discarCount',
  'invoiceTypeId',
  'expenseType',
  'liveCount',
  'livePersonCount',
  'hotelName',
  'unitPrice',
  'airportPrice',
  'cabinName',
  'categoryId',
  'vehicleType',
  'payeeId',
  'amountTax',
  'pictureData',
] as const satisfies (keyof SentCost)[]

const wholeOf = (record: SentCost) =>
  Object.fromEntries(facts.map((name) => [name, record[name]])) as Pick<SentCost, (typeof facts)[number]>

async function readCost({ cid, userId, id }: SentCost) {
  const [stored, files] = await Promise.all([
    read.findByIdAndCidAndTypeIdAndUserID({ cid, userId, typeId: 2, id }),
    readAttachments(id),
  ])
  const known: CostItemRecord | null = stored
  return known?.id && looseEqual(known.id, id) ? { ...known, pictureData: contentsOf(files) } : undefined
}

const correction = (record: SentCost): Arrival<Id | undefined> =>
  changed({ now: () => readCost(record), facts: wholeOf(record), result: () => record.id })
