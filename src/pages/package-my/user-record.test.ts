/*
 * Checks that a changed number or address reaches both the remembered account and the session's
 * login key, but only where the old value is the account that was typed at login.
 */
import { expect, test } from 'vitest'
import { passwordKeys, readAccount, saveAccount } from '@/components/login-form/remembered-account'
import { loginContext, storeLoginContext } from '@/session'
import { renameAccount } from './user-record'

test.each([
  ['13800002004', '+86 138 0000 2004', '13900009999'],
  ['chenyu', '13800002004', 'chenyu'],
  ['chenyu', '', 'chenyu'],
  ['chenyu@old.example', 'chenyu@old.example', '13900009999'],
  ['chenyu@chenling.example', 'chenyu@chenling.example', 'chenyu@chenling.example'],
])('whoever logged in as %s, and changes %j, logs in as %s from then on', (typed, old, next) => {
  // Only in the last case is the old address also the user name: renameAccount then returns at
  // once, and both places keep it.
  const userName = 'chenyu@chenling.example'
  saveAccount(passwordKeys, typed, true)
  storeLoginContext({ LoginContext: { userId: '2004', loginOrgId: '1001', userName, loginKey: typed } })
  renameAccount(old, '13900009999')
  expect([readAccount(passwordKeys), loginContext().loginKey]).toEqual([next, next])
})
