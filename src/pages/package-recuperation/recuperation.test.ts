/*
 * Checks what the recuperation kind derives when an application is written and when its orders are
 * read. Records are made from new forms, and the mocked API offers two stays, one without any
 * owner and one with both owners set.
 */
import { expect, test, vi } from 'vitest'
import { answers, newFormOf, sentAs, type ApplyForm } from '@/components/application/apply-form'
import { toRecord } from '@/components/application/record'
import { recuperation } from './recuperation'

const stays = [{ id: 7 }, { id: 8, userId: 4, replaceUserId: 4 }]
vi.mock('@/api', () => ({
  default: { recuperationOrderListOfApply: async () => ({ code: 200, data: { rows: stays } }) },
}))

// Named resources outweigh the answer about flights, as the first two rows show with opposite
// answers. Only the empty text lets `orderFlight` decide.
test.each([
  ['flights are among what is to be booked', '火车、飞机', answers.noWay, 1],
  ['they aren’t', '火车', answers.yes, 0],
  ['the company asks for flights alone', '', answers.yes, 1],
])('who recovers may fly there where %s', (_, selectedResources, orderFlight, openBookFlight) => {
  const form = { ...newFormOf(recuperation), selectedResources, orderFlight }
  expect(toRecord(form, recuperation, sentAs.submission)).toMatchObject({ openBookFlight })
})

test('whether a province is the company’s own follows from its settings, whenever they come', () => {
  const form = { ...newFormOf(recuperation), province: { id: '13', name: '河北' } } as ApplyForm
  // The settings are set after the province, so its place has to be worked out on writing.
  form.settings = { ...form.settings, provinceValue: '河北省' }
  expect(toRecord(form, recuperation, sentAs.submission)).toMatchObject({ retreatScopeName: '省内-河北' })
})

test('a stay of which the platform doesn’t say whose it is belongs to the people of its application', async () => {
  const application = { userId: 1, travelApplyNum: 'A1', travelApplyUsers: [{ userId: 2 }] }
  // The first stay takes both people from the application; the second keeps its own.
  expect(await recuperation.readOrders!(application)).toMatchObject([
    { userId: 1, replaceUserId: 2 },
    { userId: 4, replaceUserId: 4 },
  ])
})
