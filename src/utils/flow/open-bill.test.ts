/*
 * Runs the three ways of opening a bill from a list, for an approver who must decide, for one
 * looking back and for the traveller, and checks which page comes up and with what link.
 * Navigation is replaced by a recorder that leaves the last page and its query in `opened`, which
 * the assertions then read. The tables pair a bill with the page expected for it; the last two
 * tests also read the shared list of dialogs, where the alerts for bills that cannot be opened
 * appear.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { expenseSystem } from '@env/expense-system'
import type { WaitingBill } from '@/api/records/approval'
import { dialogState } from '@/platform/dialogs'
import { pageNav } from '@/platform/navigation'
import { storeLoginContext } from '@/session'
import { urlReceiveParams } from '@/utils/common'
import { openDecided, openToRead, openWaiting } from './open-bill'

// Vitest hoists these mocks above the imports, so `open-bill` already loads with them in place.
vi.mock('@/platform/history', () => ({}))
vi.mock('virtual:pages', () => ({ packages: {} }))
// Only `readSettings` is replaced; the rest of the settings module stays real. The answer matters
// to rows with `orderType` 'T' alone, since `areRefundsApproved` returns false for others before
// it asks.
vi.mock('@/utils/settings', async (original) => ({
  ...(await original<object>()),
  readSettings: async () => ({ areApproved: true }),
}))

let opened: [page: string, query: Record<string, unknown>] | undefined
// `opened`, the expense system's page and the login are shared by the whole file, so each test
// starts by setting them again.
beforeEach(() => {
  opened = undefined
  expenseSystem.page = ''
  storeLoginContext({ LoginContext: { userId: '2002', loginOrgId: '1001', userDisplayName: '王建业' } })
  vi.spyOn(pageNav, 'navigateTo').mockImplementation(async ({ url }) => {
    // The base only lets `URL` parse a path without a host; it never reaches the result.
    const { searchParams, pathname } = new URL(url, 'http://app')
    // Most pages get their link packed into one parameter. The maker's form gets plain query
    // parameters, so there the fallback applies and every value is a string.
    const link = urlReceiveParams(searchParams.get('transParams') ?? searchParams.get('params'))
    // Drops the leading empty piece, two folders and the last segment:
    // '/a/b/package-car/car-apply/index' becomes 'package-car/car-apply'.
    opened = [pathname.split('/').slice(3, -1).join('/'), link ?? Object.fromEntries(searchParams)]
  })
})

const task = { taskId: 'T1', processInstId: 'P1' }
/**
 * `dataType` 1 makes `idOfWaiting` take `businessKey`, so B9 wins over a `cid` of A7.
 */
const inEngine = { dataType: 1, businessKey: 'B9', taskId: 'T1', qarnTask: task }
const refund = { type: '10003', orderType: 'T' }

test.each<[page: string, bill: WaitingBill, link: object]>([
  [
    'package-travel/apply-order-details',
    { type: 10001 },
    { id: 'A7', aprv: true, uid: '2002', costCenterId: 31 },
  ],
  [
    'package-travel/apply-order-details',
    { type: '10001', ...inEngine },
    { id: 'B9', flowSource: 'qarn', ...task },
  ],
  [
    'package-national/national-apply-order-details',
    { type: '10001', applyType: '2' },
    { flowSource: 'travel' },
  ],
  ['package-visit-family/apply-order-details', { type: '10001', applyType: 5 }, {}],
  ['package-flight/flight-order-details/order-detail-leader-refund', refund, { aprvType: '10003' }],
  ['package-flight/flight-order-details/order-detail-leader', { ...refund, isEmergency: '1' }, {}],
  ['package-flight/flight-order-details/order-detail-leader', { type: '10008' }, {}],
  [
    'package-cost/cost-details',
    { type: '10007', billId: 'C3', applyId: 'A1' },
    { id: 'C3', aprvCid: 'A7', applyId: 'A1' },
  ],
  ['package-cost/cost-details', { type: '10007', billId: '' }, { id: 'A7' }],
  ['package-cost/cost-details', { type: '10007', cid: undefined, ...inEngine }, { id: 'B9' }],
  [
    'package-recuperation/recuperation-order-details/order-details-leader',
    { type: '10017', billId: 'R2' },
    { id: 'R2' },
  ],
  [
    'package-approval/register-details',
    { type: '10018', userRegisters: { userName: '林夏' } },
    { details: { userName: '林夏' } },
  ],
  [
    'package-approval/register-details',
    { type: '10018', cid: undefined, userRegisters: { id: 'N1' } },
    { id: 'N1', aprvCid: 'N1' },
  ],
])('an approver gets to %s', async (page, bill, link) => {
  // The row is spread last, so an explicit `cid: undefined` removes the default A7. That is how
  // the registration row gets to its own id, N1.
  await openWaiting({ cid: 'A7', comId: '1001', costCenterId: 31, ...bill })
  expect(opened).toEqual([page, expect.objectContaining(link)])
})

test.each<[form: string, bill: WaitingBill]>([
  ['package-travel/travel-apply', { type: '10001' }],
  ['package-national/travel-national-apply', { type: '10001', applyType: '2' }],
  ['package-national/travel-national-apply', { type: '10013' }],
  ['package-onsiteDispatch/dispatch-apply', { type: 10016 }],
  ['package-car/car-apply', { type: '10006' }],
  ['package-visit-family/travel-package-visit-family-apply', { type: '10015' }],
])('what the engine has sent back opens in %s', async (form, bill) => {
  const qarnTask = { ...task, firstActivity: 'start' }
  // `qarnTask` must come last, because `inEngine` brings one without `firstActivity`, which would
  // open the approver's page instead of the form.
  await openWaiting({ ...bill, ...inEngine, qarnTask })
  expect(opened).toEqual([form, { applyId: 'B9', hasStartedFlow: 'true', ...task }])
})

test.each<[page: string, open: (bill: WaitingBill) => unknown, bill: WaitingBill, link: object]>([
  ['package-flight/flight-order-details/order-detail-leader-refund', openDecided, refund, { id: 'O1' }],
  ['package-flight/flight-order-details/order-detail-leader', openDecided, { type: '10003' }, { id: 'O1' }],
  ['package-onsiteDispatch/dispatch-order-details', openDecided, { type: '10001', applyType: '3' }, {}],
  ['package-travel/apply-order-details', openToRead, { type: '10001' }, { id: 'A1' }],
  [
    'package-cost/cost-details',
    (bill) => openToRead(bill, true),
    { type: '10001', billId: '' },
    { id: 'B9' },
  ],
  [
    'package-train/train-order-details/order-details-change',
    openToRead,
    { type: '10004', orderType: 'G' },
    {},
  ],
])('a decided bill opens at %s', async (page, open, bill, link) => {
  // Three different ids show which one was picked: `openDecided` takes O1 from `billId`, while
  // `openToRead` takes A1 from `applyId` for an application.
  await open({ billId: 'O1', businessKey: 'B9', applyId: 'A1', ...bill })
  expect(opened).toEqual([page, expect.objectContaining({ aprv: false, ...link })])
})

test.each([
  [openWaiting, 'edit-bill', { actType: 2, summey: '320.5' }],
  [openDecided, 'done-bill', { creater: '2002' }],
])(
  'bills of the expense system open in its own pages, once it is connected',
  async (open, directPage, item) => {
    // Without a `billId` the work item falls back to `cid`, hence E1.
    const bill = {
      type: '',
      cid: 'E1',
      aprvUser: '2002',
      totalAmount: 320.5,
      postDatetime: '2026-05-10 09:00:00',
    }
    void open(bill)
    await vi.waitUntil(() => dialogState.modals.length)
    // Taking the dialog off the shared list keeps a later wait from ending on an old one.
    expect([opened, dialogState.modals.pop()?.options.content]).toEqual([
      undefined,
      expect.stringContaining('尚未接入'),
    ])

    // The address already has a query, and `firm` must survive next to the added parameters.
    expenseSystem.page = 'https://expenses.example/m?firm=7'
    await open(bill)
    const { searchParams, origin } = new URL(String(opened![1].url))
    const { workItem, ...query } = Object.fromEntries(searchParams)
    expect([origin, query]).toEqual(['https://expenses.example', { firm: '7', directPage }])
    // Months count from 0 in `Date`, so 4 is May.
    const timeOrder = new Date(2026, 4, 10, 9).getTime()
    expect(JSON.parse(workItem!)).toMatchObject({ billId: 'E1', timeOrder, ...item })
  },
)

// 10018 and 10007 do have an approver's page in the first table; here they are opened in a way
// that has none.
test.each([
  [openWaiting, '99999'],
  [openDecided, '10018'],
  [openToRead, '10007'],
])('bills without a page say so', async (open, type) => {
  void open({ type, billId: 'X' })
  await vi.waitUntil(() => dialogState.modals.length)
  expect([opened, dialogState.modals.pop()?.options.content]).toEqual([undefined, '正在开发中...'])
})
