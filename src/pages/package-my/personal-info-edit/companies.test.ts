import { expect, test } from 'vitest'
import { storeLoginContext } from '@/session'
import { accountOf } from './companies'

test.each([
  ['13800002004', '13800002004', '13800002004'],
  ['13800002004', '+86 138 0000 2004', '13800002004'],
  // The number has been changed elsewhere.
  ['13800002004', '13900009999', '13900009999'],
  ['chenyu', '13800002004', 'chenyu'],
  [undefined, '13800002004', '13800002004'],
  // An account of the company, or an address that has been changed elsewhere.
  ['chenyu@chenling.example', '13800002004', 'chenyu@chenling.example', 'chenyu@chenling.example'],
  ['chenyu@chenling.example', '13800002004', '13800002004', 'chenyu'],
])(
  'whoever came in as %s, and is on record with %s, changes company as %s',
  (loginKey, mobilePhone, account, userName?: string) => {
    storeLoginContext({ LoginContext: { userId: '2004', loginOrgId: '1001', loginKey } })
    expect(accountOf({ userId: '2004', cid: '1001', mobilePhone, userName })).toBe(account)
  },
)
