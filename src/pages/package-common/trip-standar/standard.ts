import { sysConfigTravel } from '@env/index'
import { codeIs } from '@/api/result'

/** What somebody may book of one kind, as its page shows it. */
export interface Standard {
  /** Several standards of one kind have a tab each. */
  tab?: string
  facts: StandardFact[]
  /** A group for each rank. */
  groups: RankGroup[]
}

interface StandardFact {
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
