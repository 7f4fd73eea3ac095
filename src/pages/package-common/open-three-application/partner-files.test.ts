/*
 * Checks which addresses get the session token added and which ending a file gets from its data
 * URL.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { endingOf, withToken } from './partner-files'

vi.mock('@/session', async (original) => ({
  ...(await original<object>()),
  // The slash in the token shows that it is encoded: it must come out as `%2F`.
  getLoginContextSync: () => ({ newToken: 'a/b' }),
}))
beforeEach(() => vi.stubGlobal('location', { href: 'https://trip.example/app/' }))
afterEach(() => vi.unstubAllGlobals())

const report = 'https://trip.example/travel/mobileh5?redirectUrl=report/userreport2023.html&isNewTravel=1'

// Only the report itself gains a token. Another page on the same host, a partner's page, and a
// partner's address that merely carries the report's address in its query stay as they are.
it.each([
  [report, `${report}&token=a%2Fb`],
  ['https://trip.example/travel/upload/report.html', 'https://trip.example/travel/upload/report.html'],
  ['https://partner.example/report', 'https://partner.example/report'],
  [`https://partner.example/?u=${report}`, `https://partner.example/?u=${report}`],
  ['report', 'report'],
])('%s is opened as %s', (address, opened) => expect(withToken(address)).toBe(opened))

it('a file gets its ending by its type; whatever is no document is a picture', () => {
  expect(endingOf('data:application/pdf;base64,AA==')).toBe('.pdf')
  expect(endingOf('data:image/png;base64,AA==')).toBe('.jpg')
  expect(endingOf('nonsense')).toBe('.jpg')
})
