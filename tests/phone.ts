import { randomUUID } from 'node:crypto'
import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, beforeAll, inject } from 'vitest'

/**
 * A phone in a person's hand: each `open` is a fresh one, with nothing stored. It has a platform of its own, unless people
 * are to meet on one.
 */
export function usePhone(): { open(path?: string, platform?: string): Promise<Page> } {
  let browser: Browser
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: process.env.CHROMIUM || '/usr/bin/chromium' })
  })
  afterAll(() => browser.close())

  return {
    async open(path = '', platform = randomUUID()) {
      const context = await browser.newContext({
        viewport: { width: 390, height: 844 },
        hasTouch: true,
        isMobile: true,
        locale: 'zh-CN',
      })
      await context.addCookies([{ name: 'sandbox', value: platform, url: inject('appUrl') }])
      const page = await context.newPage()
      page.setDefaultTimeout(10_000)
      await page.goto(inject('appUrl') + path)
      return page
    },
  }
}
