import { read } from '@/api/read'
import type { User } from '@/api/records/people'
import { loginContext } from '@/session'

export const self = () => ({ cid: loginContext().loginOrgId, userId: loginContext().userId })

export const readProfile = async (): Promise<Partial<User>> =>
  (await read.getUserByIdUser({ userId: self().userId })) ?? {}
