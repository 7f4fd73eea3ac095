import { logIn } from './login.ts'
import { onNewPhones } from './phone.ts'
import type { Result } from './result.ts'
import { sites } from './sites.ts'

const RUNS = 5
const FRAME = 16
const MANY = 10
const TEXT = 'a trip to the customer site'

/** Ten colleagues whose costs ten departments share. */
const application = {
  state: 5,
  travelApplyUsers: Array.from({ length: MANY }, (_, at) => ({
    userId: String(3001 + at),
    userCnName: `同事${at}`,
    mobilePhone: '13800002001',
  })),
  travelApplyDetail: Array.from({ length: MANY }, (_, at) => ({
    costCenterId: `1001${10 + at}`,
    costCenterName: `部门${at}`,
    percent: 10,
  })),
}

/** A large application, letter by letter. The wait for the next frame is the screen's, not the app's. */
export async function measureTyping(): Promise<Result[]> {
  const address = await sites.app()
  const runs = await onNewPhones(RUNS, address, async (page) => {
    await logIn(page)
    const data = JSON.stringify({ applications: [application] })
    const answer = await page.request.post(new URL('/sandbox/add', address).href, { data })
    const { applications } = (await answer.json()) as { applications: { id: string }[] }
    const route = `/src/pages/package-travel/travel-apply/travel-apply?applyId=${applications[0]!.id}`
    await page.goto(new URL(`/#${route}`, address).href)
    await page.reload()
    const field = page.locator('[name=reason]')
    await field.waitFor()
    await page.waitForLoadState('networkidle')
    await page.evaluate(() => {
      window.keys = []
      const measure = async ({ timeStamp }: Event) => {
        // The view follows in a microtask of its own; reading a size has it laid out.
        await new Promise((resolve) => queueMicrotask(() => queueMicrotask(() => resolve(undefined))))
        void document.body.offsetHeight
        window.keys.push(performance.now() - timeStamp)
      }
      addEventListener('input', (event) => void measure(event))
    })
    await field.pressSequentially(TEXT, { delay: 100 })
    return page.evaluate(() => window.keys)
  })
  return [{ what: 'a key typed into an application for ten', values: runs.flat(), unit: 'ms', limit: FRAME }]
}

declare global {
  interface Window {
    keys: number[]
  }
}
