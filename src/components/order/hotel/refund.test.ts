/*
 * Checks findTerms against a mocked server on both sides of 18:00 on the first day. The evening
 * closes a whole refund and hides a refusal's own text, while a refund of some nights is measured
 * by the last day and stays open.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { setClock } from '@/platform/clock'
import { findTerms } from './refund'

/**
 * Vitest lifts vi.mock above the imports, so the object its factory returns has to be hoisted too.
 */
const server = vi.hoisted(() => ({ checkIsAllowChangeOrRefund: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))

afterEach(() => setClock())

const order = { id: 1, orderStatus: 5, startDate: '2024-03-06', endDate: '2024-03-08' }
const refused = { code: 500, message: '供应商系统繁忙' }
const accepted = (refundType: string) => ({ code: '200', data: { refundType } })

test.each<[string, string, object, object]>([
  ['17:59', 'all of it', accepted('totalRefund'), { refundType: 'totalRefund' }],
  ['18:00', 'all of it', accepted('totalRefund'), { title: '退订失败' }],
  ['18:00', 'nights that are left', accepted('partRefund'), { refundType: 'partRefund' }],
  ['17:59', 'nothing, says the platform', refused, { text: refused.message }],
  ['18:00', 'nothing, says the platform', refused, { title: '退订失败' }],
])('at %s of the first day a guest can give back %s', async (time, _, answer, expected) => {
  setClock(new Date(`2024-03-06T${time}+08:00`))
  server.checkIsAllowChangeOrRefund.mockResolvedValue({ code: 0, data: answer })
  expect(await findTerms(order)).toMatchObject(expected)
})
