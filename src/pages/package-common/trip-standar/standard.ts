import { sysConfigTravel } from '@env/index'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { ask, type Asked } from '@/utils/asked'
import { retryOnce } from '@/utils/retry-once'

/** What somebody may book of one kind, as its page shows it. */
export interface Standard {
  /** Several standards of one kind have a tab each. */
  tab?: string
  /** What the company allows. Rules that aren't known are left out: an unset one would read 不允许. */
  facts(): StandardFact[]
  /** The groups show already: above them, the facts would push them. */
  areFactsLate: boolean
  /** A group for each rank. */
  groups: RankGroup[]
}

export interface StandardFact {
  label: string
  value: string
  /** For rules that allow or refuse something. */
  isAllowed?: boolean
}

export interface RankGroup {
  title: string
  isOpen: boolean
  /** Whether this rank may book above its standard, where each rank has a rule of its own. */
  isAllowed?: boolean
  rows: { name: string; lines: string[] }[]
}

/** One client decides by rank what happens above the standard, the others for the whole company. */
export const isByRank = sysConfigTravel.judgesByRank

export const isAllowed = (control: unknown): boolean => codeIs(control, 0)

/** Whether people may book above their standard. */
export const controlFact = (mayExceed: boolean): StandardFact => ({
  label: getLan('overStandardControl'),
  value: getLan(mayExceed ? 'allow' : 'noAllow'),
  isAllowed: mayExceed,
})

/** What stands beside the prices: once these are there, they wait for it for a second at most. */
export const askBeside = <Known>(question: () => Promise<Known>): Asked<Known> =>
  ask(() => retryOnce(question))

export const factsFrom = <Known>(
  rules: Asked<Known>,
  read: (known: Known) => StandardFact[],
): Pick<Standard, 'facts' | 'areFactsLate'> => ({
  facts: () => (rules.data ? read(rules.data) : []),
  areFactsLate: rules.state === 'loading',
})
