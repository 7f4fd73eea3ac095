/*
 * Gives the login's ids, read afresh on each call, and the user's own record, or {}.
 */
import type { User } from '@/api/records/people'
import { loginContext } from '@/session'
import { readOwnRecord } from '@/utils/login/login-context'

export const self = () => ({ cid: loginContext().loginOrgId, userId: loginContext().userId })

export const readProfile = async (): Promise<Partial<User>> => (await readOwnRecord()) ?? {}
