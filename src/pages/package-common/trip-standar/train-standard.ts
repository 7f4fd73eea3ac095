/*
 * Reads which train seats a rank may book and words them for the page. The rank comes first,
 * because the query for the list needs it; the company's rule is asked for beside the list, which
 * doesn't depend on it. `trainGroups` makes a group of each entry in the answer, and `limitsOf`
 * puts the limits of a seat into one line.
 */
import { read } from '@/api/read'
import type { TrainSeatRule } from '@/api/records/standards'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { loginContext } from '@/session'
import { looseEqual } from '@/utils/commonUtil'
import { findRank } from '@/utils/login/login-context'
import { trainsMayExceedStandard } from '@/utils/company-settings/trains'
import { readSettings } from '@/utils/settings'
import {
  controlFact,
  isAllowed,
  isByRank,
  askBeside,
  factsFrom,
  type RankGroup,
  type Standard,
} from './standard'

export async function readTrainStandard(): Promise<Standard[]> {
  const { loginOrgId: cid } = loginContext()
  const rankId = await findRank()
  const rules = askBeside(() => readSettings({ mayExceed: trainsMayExceedStandard }))
  const list = await read.getTrainTravelManagement({ cid, rankId })
  // `areFactsLate` is fixed by how the rule stands after this wait, while `facts` looks at the
  // answer whenever it is called, so a late rule can still appear.
  await rules.soon()
  return [
    {
      ...factsFrom(rules, ({ mayExceed }) => (isByRank ? [] : [controlFact(mayExceed)])),
      groups: trainGroups(list ?? {}, rankId),
    },
  ]
}

export const trainGroups = (list: Record<string, TrainSeatRule[]>, rankId: unknown): RankGroup[] =>
  Object.entries(list).map(([title, rules]) => {
    // The last rule speaks for the whole group. An empty list has none, which leaves the group
    // closed and without rows.
    const last = rules.at(-1)
    return {
      title,
      isOpen: !!last && looseEqual(last.rankId, rankId),
      isAllowed: isByRank ? isAllowed(last?.rankOverStandardControl) : undefined,
      rows: rules.map((rule) => ({ name: rule.seatName, lines: [limitsOf(rule)] })),
    }
  })

/** `last`: the least length of the journey in hours, then between which times of day it begins; 0 is no limit. */
function limitsOf({ last = '', controlRuleType }: TrainSeatRule): string {
  const text = (key: 'seatHourTips' | 'seatTimeTips', ...values: string[]) =>
    format(getLan(`train_standard.${key}`), values)
  // '6_20:00_06:00' gives 6 hours, from 20:00 to 06:00. Splitting an empty text gives one empty
  // part, not none, so the default doesn't apply to `hours` and emptiness is tested for below.
  const [hours = '0', from = '0', to = '0'] = last.split('_')
  const hasHours = !!hours && hours !== '0'
  const hasTimes = !!from && from !== '0' && !!to && to !== '0'
  // Padding makes the order of texts that of the clock: '8:00' would otherwise sort after '20:00'.
  const isOvernight = from.padStart(5, '0') > to.padStart(5, '0')
  const limits = [
    hasHours && text('seatHourTips', hours),
    hasTimes && text('seatTimeTips', from, isOvernight ? getLan('train_standard.nextDay') : '', to),
  ].filter(Boolean)
  const both = getLan(`train_standard.${codeIs(controlRuleType, 1) ? 'mergeControl' : 'satisfyOneOfControl'}`)
  // With a single limit `both` isn't used, and with none the joined text is empty, which means the
  // seat can be booked freely.
  return limits.join(both) || getLan('train_standard.canBook')
}
