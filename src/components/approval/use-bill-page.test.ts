/*
 * Runs `useBillPage` with the platform's hooks replaced: the mocked `onLoad` keeps the page's
 * callback in `opening.load`, so a test first sets the page up and then opens it with an address
 * of its own. The tests then look at what the page holds or where it leads: which of several
 * answers stays, what a missing bill is said to be, and whether an approver is sent on before
 * anything is read.
 */
import { expect, it, vi } from 'vitest'
import { Missing } from '@/api/refusal'
import { pageNav } from '@/platform/navigation'
import { storeLoginContext } from '@/session'
import { billTypeTravel, urlTranParams } from '@/utils/common'
import type { BillRecord } from '@/utils/flow/records'
import { useBillPage } from './use-bill-page'

/**
 * Hoisted, as `vi.mock` factories run before the module's own constants exist.
 */
const opening = vi.hoisted(() => ({ load: (_query: object): unknown => undefined }))
vi.mock('@/platform/navigation', async (original) => ({
  ...(await original<object>()),
  onLoad: (load: typeof opening.load) => (opening.load = load),
  onPullDownRefresh() {},
  onShow() {},
}))
vi.mock('@/mixins/travelMixin', () => ({ checkAccessValid: () => true }))
vi.mock('./steps', () => ({ readSteps: async () => [] }))

it('an answer that comes late brings back no state that is over', async () => {
  const answers: ((bill: BillRecord) => void)[] = []
  const page = useBillPage({
    type: billTypeTravel.apply,
    // Each read stays open until its resolver is called; its place in `answers` is the order in
    // which the reads began.
    read: () => new Promise<BillRecord>((resolve) => answers.push(resolve)),
  })
  const answer = async (at: number, state: number) => {
    answers[at]!({ state } as BillRecord)
    // A timer comes after all promise callbacks that are already due, so the page has taken in the
    // answer before it is looked at.
    await new Promise((resolve) => setTimeout(resolve))
  }
  void opening.load({ id: '7' })
  await answer(0, 2)
  expect(page.record?.state).toBe(2)

  void page.load.refresh()
  void page.load.refresh()
  // The third read answers first with 0, the second only then with 2: the record has to keep the 0
  // of the latest question.
  await answer(2, 0)
  await answer(1, 2)
  expect(page.record?.state).toBe(0)
})

it.each([
  ['1001', false],
  [undefined, false],
  ['1002', true],
])(
  'a bill that is missing may be one of another company, by a link that names %s: %s',
  async (cid, isSaid) => {
    // The person is signed in to 1001, so only a link that names 1002 points elsewhere; one that
    // names no company gives no hint.
    storeLoginContext({ LoginContext: { userId: '7', loginOrgId: '1001' } })
    const page = useBillPage({
      type: billTypeTravel.apply,
      read: () => Promise.reject(new Missing()),
    })
    await opening.load({ transParams: urlTranParams({ id: '7', cid }) })
    expect(page.load.reason.includes('也可能属于您的其他单位')).toBe(isSaid)
  },
)

it.each([
  ['approve it', true],
  ['read it', false],
])('whoever opens a traveller’s page to %s is led to the approvers’ page: %s', async (_, aprv) => {
  const redirect = vi.spyOn(pageNav, 'redirectTo').mockResolvedValue(undefined)
  const read = vi.fn(async () => ({}))
  const approverPage =
    '/src/pages/package-train/train-order-details/order-details-leader/order-details-leader'
  useBillPage({ type: billTypeTravel.train, approverPage, read })
  const transParams = urlTranParams({ id: '7', aprv })
  await opening.load({ transParams })
  // The redirect carries the same parameters on and returns before loading starts, hence no read
  // at all for an approver.
  expect(redirect.mock.calls).toEqual(aprv ? [[{ url: `${approverPage}?transParams=${transParams}` }]] : [])
  expect(read).toHaveBeenCalledTimes(aprv ? 0 : 1)
  redirect.mockRestore()
})
