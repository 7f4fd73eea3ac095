/*
 * Measures how long a page takes to show after a tap: opened for the first time on a new phone,
 * then again and again in the app and in one ten times its size. The parts run one after another,
 * so they do not compete for the machine.
 */
import { logIn } from './login.ts'
import { newOpener, openAndClose, OPENED, pagesOfApp } from './opener.ts'
import { onNewPhones, tapUntilShown } from './phone.ts'
import { median, type Result } from './result.ts'
import { sites } from './sites.ts'

/** The bench's own, with its rows at hand. The app's pages open with an outline, and fetch theirs in tens. */
const LONG_PAGE = '/src/pages/package-bench/list'
const ROUNDS = 5
const FIRST_OPENINGS = 7
const READING = 3000
const LIMIT = { unit: 'ms', limit: 100 }

export async function measurePages(): Promise<Result[]> {
  return [
    await measureFirstOpening(),
    ...(await measureOpening('from page to page', await sites.appWithPages())),
    ...(await measureOpening('the same in an app of ten times as many', await sites.tenfold())),
  ]
}

/** The page's files may still be on the server when the person taps. */
async function measureFirstOpening(): Promise<Result> {
  // Nothing is subtracted for the server here, since fetching the page's files belongs to this
  // figure.
  const values = await onNewPhones(FIRST_OPENINGS, await sites.app(), async (page) => {
    await logIn(page)
    await page.tap('.tab:last-child')
    await page.waitForTimeout(READING)
    const { from, to } = await tapUntilShown(page, '.my-head', OPENED)
    return to - from
  })
  return { what: 'from the "my" tab to the personal data, for the first time', values, ...LIMIT }
}

async function measureOpening(what: string, app: string): Promise<Result[]> {
  const opener = await newOpener(app)
  // The choice of routes is made once and kept, so both apps are measured with the same ones. The
  // long page must stay first: it is split off by its place below.
  const pages = [LONG_PAGE, ...(await pagesOfApp())].map((route) => ({ route, times: [] as number[] }))
  // A round without measuring, so that first openings stay out of the times.
  for (const { route } of pages) await openAndClose(opener, route)
  for (let round = 0; round < ROUNDS; round++) {
    for (const { route, times } of pages) times.push(await openAndClose(opener, route))
  }
  await opener.context().close()
  const [long, ...others] = pages
  const [slowest] = others.toSorted((a, b) => median(b.times) - median(a.times))
  return [
    { what: `${what} (${others.length})`, values: others.map(({ times }) => median(times)), ...LIMIT },
    { what: `  the slowest of them, ${slowest!.route.split('/').at(-1)}`, values: slowest!.times, ...LIMIT },
    { what: '  a form with 200 rows already there', values: long!.times, ...LIMIT },
  ]
}
