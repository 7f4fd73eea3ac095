import { randomUUID } from 'node:crypto'
import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, beforeAll, inject } from 'vitest'
import { createPhone, type Phone } from '../sandbox/test-client'
import { logIn } from './steps'

/** People who meet: a phone for each of them, and one platform behind all. */
interface Meeting {
  /** The phone of this person, who is logged in. */
  phoneOf(account: string): Promise<Page>
  /** The same person without a screen, for what happens beside the journey. */
  clientOf(account: string): Promise<Phone>
  /** What they find there; `sandbox/data/add.ts` tells what can be added. */
  add: Phone['add']
  platform: string
}

interface Phones {
  /** A fresh phone, with nothing stored, on a platform of its own unless one is named. */
  open(path?: string, platform?: string): Promise<Page>
  meet(): Meeting
}

export function usePhone(): Phones {
  let browser: Browser
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: process.env.CHROMIUM || '/usr/bin/chromium' })
  })
  afterAll(() => browser.close())

  const open: Phones['open'] = async (path = '', platform = randomUUID()) => {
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
  }

  return {
    open,
    meet() {
      const platform = randomUUID()
      const client = (): Phone => createPhone(inject('appUrl').replace(/\/$/, ''), platform)
      return {
        platform,
        async phoneOf(account) {
          const page = await open('', platform)
          await logIn(page, account)
          return page
        },
        async clientOf(account) {
          const phone = client()
          await phone.logIn(account)
          return phone
        },
        add: (things) => client().add(things),
      }
    },
  }
}
