import type { Things } from '../data/add.ts'
import type { Platform } from '../state/platform.ts'
import type { GivenType } from '../state/travel-types.ts'

type Values = Record<string, string>

/** What the platform holds from the start. Each area has a file of its own beside this one; nothing else lists them. */
export interface Seed {
  parameters?: {
    /** Values are texts, numbers and lists too. */
    everyCompany?: Values
    /** The switches of the whole platform. */
    platform?: Values
    /** By the company's number; they go before those of every company. */
    [cid: string]: Values | undefined
  }
  /** The functions that people find in the app, by tab. */
  menus?: {
    home?: string[]
    my?: string[]
    forOutsiders?: string[]
    /** Only these have them; without it, all. */
    companies?: string[]
  }
  travelTypes?: GivenType[]
  /** How things that a test names are added: a new name joins `Things` by `declare module '../data/add.ts'`. */
  adds?: { [Name in keyof Things]?: Adding<NonNullable<Things[Name]>> }
  /** What people who try the app find waiting. */
  demo?(): Things
}
type Adding<Added> = (platform: Platform, things: Added) => void
