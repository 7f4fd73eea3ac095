import { memory, type Platform } from './platform.ts'

/** What a browser has shown about its person without being logged in. Nothing that a request claims counts. */
interface Proofs {
  /** Read a picture code, and may have one SMS sent. */
  hasPassedPicture?: boolean
  /** Typed the right password, which is still the initial one. */
  initialPasswordOf?: string
  /** Was logged in until a moment ago, and may come back by password alone. */
  wasLoggedIn?: { userId: string; at: number }
  /** Typed the SMS code that this number received. */
  mobilePhone?: string
  /** May register for these companies. */
  employeeOf: string[]
  /** The names by which a host app vouches for a person, and who that is. */
  vouchedFor: Map<string, string>
}

const proofsByBrowser = memory(() => new Map<string, Proofs>())

export function proofsOf(platform: Platform, browser: string): Proofs {
  const all = proofsByBrowser(platform)
  const proofs = all.get(browser) ?? { employeeOf: [], vouchedFor: new Map() }
  all.set(browser, proofs)
  return proofs
}
