/*
 * Opens a year's report and counts frames while its pages are swiped.
 */
import type { Journey } from '../journey.ts'
import { framesWhileScrolling } from '../phone.ts'

export const yearReport: Journey = {
  page: 'year-report/report-twenty-four/report/report',
  ready: 'text=打开我的2024',
  steps: [
    {
      what: "the pages of a year's report turned",
      unit: 'fps',
      limit: 60,
      isMoreBetter: true,
      // Ticking, opening and waiting for the story come before the count, so they stay out of the
      // figure.
      async measure(page) {
        await page.getByRole('checkbox').check()
        await page.getByText('打开我的2024').tap()
        await page.locator('.story .told').waitFor()
        return framesWhileScrolling(page)
      },
    },
  ],
}
