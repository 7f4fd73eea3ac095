/*
 * Asks the assistant for a long answer and counts frames while it grows, then while the reader
 * scrolls back up through it.
 */
import type { Journey } from '../journey.ts'
import { countFrames, framesWhileScrolling } from '../phone.ts'

/**
 * Counted from zero: table(1) is the second table, table(3) the fourth.
 */
const table = (at: number) => `.wide-table >> nth=${at}`
const fluent = { unit: 'fps', limit: 60, isMoreBetter: true } as const

/** An answer of 2,000 characters with tables, while it is being written. */
export const assistant: Journey = {
  page: 'main/smart-assistant-new-page/smart-assistant-new-page',
  ready: '[name=question]',
  steps: [
    {
      what: 'a long answer grows',
      ...fluent,
      async measure(page) {
        await page.fill('[name=question]', '住宿标准，说长一点')
        await page.keyboard.press('Enter')
        await page.locator(table(1)).waitFor()
        return countFrames(page)
      },
    },
    {
      what: '  read from its beginning meanwhile',
      ...fluent,
      needs: table(3),
      async measure(page) {
        const frames = await framesWhileScrolling(page, 'up')
        // Frames from a finished answer would measure something else, so the run fails instead.
        if (!(await page.locator('.writing').count())) throw new Error('the answer has ended too early')
        return frames
      },
    },
  ],
}
