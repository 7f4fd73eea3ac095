import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { endingOf, withToken } from './partner-files'

vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  getLoginContextSync: () => ({ newToken: 'a/b' }),
}))
beforeEach(() => vi.stubGlobal('location', { href: 'https://trip.example/app/' }))
afterEach(() => vi.unstubAllGlobals())

it.each([
  ['https://trip.example/report', 'https://trip.example/report?token=a%2Fb'],
  ['https://trip.example/report?year=2026', 'https://trip.example/report?year=2026&token=a%2Fb'],
  ['https://trip.example/activity', 'https://trip.example/activity'],
  ['https://partner.example/report', 'https://partner.example/report'],
  ['https://partner.example/?u=trip.example/report', 'https://partner.example/?u=trip.example/report'],
  ['report', 'report'],
])('%s is opened as %s', (address, opened) => expect(withToken(address)).toBe(opened))

it('a file gets its ending by its type; whatever is no document is a picture', () => {
  expect(endingOf('data:application/pdf;base64,AA==')).toBe('.pdf')
  expect(endingOf('data:image/png;base64,AA==')).toBe('.jpg')
  expect(endingOf('nonsense')).toBe('.jpg')
})
