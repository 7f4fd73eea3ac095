import type { Page } from 'playwright-core'
import { test } from 'vitest'
import type { Things } from '../sandbox/data/add'
import { usePhone } from './phone'
import { demand, sees, tap } from './steps'
import { chooseType, formRow, startTrip } from './trip-form'

const { meet } = usePhone('terse')
type Meeting = ReturnType<typeof meet>

/** What other companies have set up than the one of most journeys, and a road that goes by it. */
interface Setup {
  things?: Things
  /** By their names, of 晨岭科技. */
  parameters?: Record<string, string>
  /** Who goes, if not 李岚. */
  account?: string
  go(page: Page, meeting: Meeting): Promise<unknown>
}

const setups: Record<string, Setup> = {
  'a budget of one amount may exceed what each of four parts may': {
    things: { travelTypes: [{ id: '3007', paramValue: '展会', budget: '1' }] },
    async go(page) {
      await startTrip(page)
      await chooseType(page, '展会')
      await formRow(page, 'flgid').filter({ hasText: '差旅费' }).waitFor()
      await formRow(page, 'fszNum').fill('100000')
      await tap(page, '提交')
      await tap(page, '确定')
      await tap(page, '确认')
      await sees(page, '提交成功')
    },
  },
}

test.each(Object.entries(setups))('%s', async (_, { things = {}, parameters = {}, account, go }) => {
  const meeting = meet()
  await meeting.add(things)
  const page = await meeting.phoneOf(account ?? 'lilan')
  for (const [paramName, paramValue] of Object.entries(parameters))
    await demand(page, 'parameter', { cid: '1001', paramName, paramValue })
  // What the app has read at its start may be set otherwise by now.
  if (Object.keys(parameters).length) await page.reload()
  await go(page, meeting)
})
