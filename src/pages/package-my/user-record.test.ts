import { expect, test } from 'vitest'
import { passwordKeys, readAccount, saveAccount } from '@/components/login-form/remembered-account'
import { loginContext, storeLoginContext } from '@/session'
import { renameAccount } from './user-record'

test.each([
  ['13800002004', '+86 138 0000 2004', '13900009999'],
  ['chenyu', '13800002004', 'chenyu'],
  ['chenyu', '', 'chenyu'],
])('whoever logged in as %s, and changes the number %j, logs in as %s from then on', (typed, old, next) => {
  saveAccount(passwordKeys, typed, true)
  storeLoginContext({ LoginContext: { userId: '2004', loginOrgId: '1001', loginKey: typed } })
  renameAccount(old, '13900009999')
  expect([readAccount(passwordKeys), loginContext().loginKey]).toEqual([next, next])
})
