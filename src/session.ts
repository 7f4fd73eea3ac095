import { clearSecrets } from '@/platform/secure-store'
import { onForeignWrite, readStorage, removeStorage, writeStorage } from '@/platform/storage'

/** Who is logged in, and for which unit. */
export interface LoginContext {
  userId: string
  loginOrgId: string
  loginOrgName?: string
  userName?: string
  userCode?: string
  userCnName?: string
  userDisplayName?: string
  mobilePhone?: string
  /** May be missing though the person has one: whoever goes by it asks `findRank`. */
  rankId?: string
  customer?: string
  compId?: string
  compName?: string
  companyId?: string
  costCenterId?: string
  /** The account as it was typed. */
  loginKey?: string
  retTokenId?: string
  rtqUserId?: string
  rtqLoginOrgId?: string
  flightSrc?: string
  hotelSrc?: string
  internationalHotelSrc?: string
  trainSrc?: string
}

export interface StoredLogin {
  LoginContext: LoginContext
  /** The user centre's token, where the login went through it. */
  newToken?: string
}

const KEY = 'loginTallowenContext'

/** The session exists exactly while this is stored. */
export const getLoginContextSync = (): StoredLogin | undefined => readStorage<StoredLogin>(KEY) || undefined

/** Who works for several companies moves between them without a logout: what was remembered of the old one goes, too. */
export function storeLoginContext(context: StoredLogin): void {
  const before = getLoginContextSync() && ownerOfSession()
  writeStorage(KEY, context)
  if (before && before !== ownerOfSession()) forgetAll()
  if (unfinished().owner !== ownerOfSession()) forgetUnfinished()
}

export const removeLoginContextSync = (): void => removeStorage(KEY)

/** The logged-in user; a page that passed its access check may rely on it. */
export function loginContext(): LoginContext {
  return getLoginContextSync()?.LoginContext ?? { userId: '', loginOrgId: '' }
}

/** Whether the person works for one of these client firms: people of several use one edition. */
export const isOfFirm = (...firms: string[]): boolean =>
  firms.includes(loginContext().customer?.toLowerCase() ?? '')

/** Whose data these are: they go with the person, and with the company that he or she works for. */
export const ownerOfSession = (): string => ownerIn(loginContext())
const ownerIn = ({ userId, loginOrgId }: LoginContext): string => `${userId}/${loginOrgId}`

/** On a slow line a host's link may take as long to let somebody in again. */
const LONGEST_ABSENCE = 10_000

let absence: { owner: string; end(): void; patience: ReturnType<typeof setTimeout> } | undefined
/** Whether it is still open who comes in by another window. */
export const isOwnerAway = (): boolean => !!absence

function endAbsence(): void {
  clearTimeout(absence?.patience)
  absence?.end()
  absence = undefined
}

interface OwnerChanges {
  /** The owner may be back in a moment: a host's link logs out whoever is in, mostly to let the same person in again. */
  waitFor(isOver: Promise<void>): unknown
  /** Nobody has come: the session is over. */
  leave(): unknown
  /** Somebody else is in, or the same person for another company: what this window shows is no longer theirs. */
  startAnew(): unknown
}

/** What becomes of this window when the session ends, or changes hands, in another one. */
export function onOwnerChanged({ waitFor, leave, startAnew }: OwnerChanges): void {
  onForeignWrite<StoredLogin>(KEY, (before, now) => {
    const owner = absence?.owner ?? (before && ownerIn(before.LoginContext))
    if (!owner) return
    if (now) return ownerIn(now.LoginContext) === owner ? endAbsence() : void startAnew()
    const patience = setTimeout(() => {
      endAbsence()
      leave()
    }, LONGEST_ABSENCE)
    void waitFor(new Promise((end) => (absence = { owner, end, patience })))
  })
}

/** What a module remembers of one user must be gone before the next one logs in, or the same for another company. */
const forgetful = new Set<() => void>()
export const forgetOnLogout = (forget: () => void): void => void forgetful.add(forget)

const KEPT = 'keptForSession'
const keptKeys = (): string[] => readStorage<string[]>(KEPT) ?? []
/** All that lasts as long as the session. */
export const keysOfSession = (): string[] => [KEY, KEPT, ...keptKeys(), UNFINISHED, ...unfinished().keys]

/**
 * Stored through a reload, but not beyond the person's session, or for another company, even if the module that keeps it isn't
 * loaded by then.
 */
export function keepForSession(key: string, value: unknown): void {
  if (!keptKeys().includes(key)) writeStorage(KEPT, [...keptKeys(), key])
  writeStorage(key, value)
}

const UNFINISHED = 'keptForOwner'
const unfinished = () => readStorage<{ owner: string; keys: string[] }>(UNFINISHED) ?? { owner: '', keys: [] }

/**
 * What somebody is writing. Sessions end while people are away, and a host's link begins a new one each time: it waits until its
 * writer is in again, and goes with a logout, or when anybody else comes in.
 */
export function keepForOwner(key: string, value: unknown): void {
  const { keys } = unfinished()
  if (!keys.includes(key)) writeStorage(UNFINISHED, { owner: ownerOfSession(), keys: [...keys, key] })
  writeStorage(key, value)
}

export function forgetUnfinished(): void {
  for (const key of [...unfinished().keys, UNFINISHED]) removeStorage(key)
}

function forgetAll(): void {
  for (const key of [...keptKeys(), KEPT]) removeStorage(key)
  for (const forget of forgetful) forget()
}

/** Removes what belongs to the user who leaves, the kept credential too; what was being written only `forgetUnfinished` does. */
export function endSession(): void {
  const userId = getLoginContextSync()?.LoginContext.userId
  if (userId) removeStorage(`${userId}_loginUser`)
  for (const key of [KEY, 'menuList', 'servicesConfig', 'isCheckSession']) removeStorage(key)
  clearSecrets()
  forgetAll()
}
