import { onNewPhones } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 7
const FRAME = 16

/** Long lists through the app's own helpers. Only the first time counts: nobody sorts a list twice to have it quick. */
export async function measureLists(): Promise<Result[]> {
  const address = `${await sites.appWithPages()}#/src/pages/package-bench/long-lists`
  const runs = await onNewPhones(RUNS, address, async (page) => {
    await page.locator('#time').waitFor()
    await page.waitForLoadState('networkidle')
    const times: [what: string, time: number][] = []
    for (const button of await page.locator('.btn').all()) {
      await button.tap()
      times.push([await button.innerText(), Number(await page.innerText('#time'))])
    }
    return times
  })
  return runs[0]!.map(([what], index) => ({
    what,
    values: runs.map((times) => times[index]![1]),
    unit: 'ms',
    limit: FRAME,
  }))
}
