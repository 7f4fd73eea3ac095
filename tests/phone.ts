import { randomUUID } from 'node:crypto'
import { chromium, type Browser, type Page } from 'playwright-core'
import { afterEach, beforeAll, inject } from 'vitest'
import { sysConfigTravel } from '../env/index'
import { formsCookie, type PlatformKind } from '../sandbox/server/forms'
import { createPhone, type Phone } from '../sandbox/test-client'
import { loginContextAdpate } from '../src/utils/login/login-context'

/** People who meet: a phone for each of them, and one platform behind all. */
interface Meeting {
  /** The phone of this person, who is logged in. `time`: what its clock says then, such as "2026-05-10T02:00+08:00". */
  phoneOf(account: string, time?: string): Promise<Page>
  /** The same person without a screen, for what happens beside the journey. */
  clientOf(account: string): Promise<Phone>
  /** What they find there; `sandbox/data/add.ts` tells what can be added. */
  add: Phone['add']
  platform: string
}

interface Phones {
  /** A fresh phone, with nothing stored, on a platform of its own unless one is named. */
  open(path?: string, platform?: string): Promise<Page>
  /** The same for somebody who is in already: only a journey that is about logging in types its way there. */
  openAs(account: string, path?: string, platform?: string, time?: string): Promise<Page>
  meet(): Meeting
}

/** In this company each person is invited once to the report of the year. */
const invitations = Array.from({ length: 30 }, (_, at) => `knownUserReport20241002${2001 + at}`)
/** Their people have read what is new: no popup stands between them and the home page. */
const knownVersion = Object.fromEntries(
  [
    ...['clearStorageFlag', 'knownReleaseUpdate'].map((name) => name + sysConfigTravel.version),
    ...invitations,
  ].map((name) => [name, true]),
)

/** Files that run one after the other share it; it ends with their process. */
let started: Promise<Browser> | undefined

/** A toast may come and go while a busy machine looks elsewhere: `sees` finds the latest since the last tap here. */
function keepToast(): void {
  addEventListener('pointerdown', () => delete document.documentElement.dataset.toast, true)
  new MutationObserver((changes) => {
    for (const { target, addedNodes } of changes) {
      for (const node of [target, ...addedNodes]) {
        const element = node instanceof Element ? node : node.parentElement
        const text = element?.closest('.dialog-toast')?.textContent
        if (text) document.documentElement.dataset.toast = text
      }
    }
  }).observe(document, { childList: true, characterData: true, subtree: true })
}

/** Phone and platform agree on what today is, at whatever hour, and wherever, the tests run. */
const HOME_ZONE = 'Asia/Shanghai'

/** With `OTHER_FORMS=1` each journey goes on the platform that it doesn't name. */
const others = { terse: 'generous', generous: 'terse' } as const
const hasOther = process.env.OTHER_FORMS === '1'

/**
 * The app has to understand every platform that keeps to the protocol, and `sandbox/server/forms.ts` has two that word it
 * differently. A journey names the one that it meets, so that about half of them go on each; what is asked beside the app is
 * answered plainly.
 *
 * `shell` makes a phone's own plug-ins (payment, updates). It runs in the phone, and sees nothing of the test.
 */
export function usePhone(
  kind: PlatformKind,
  shell?: () => Record<string, unknown>,
  timezoneId = HOME_ZONE,
): Phones {
  let browser: Browser
  beforeAll(async () => {
    browser = await (started ??= chromium.launch({
      executablePath: process.env.CHROMIUM || '/usr/bin/chromium-headless-shell',
    }))
  })
  // Phones that lie about go on drawing, and slow down those of the next journey.
  afterEach(async () => void (await Promise.all(browser.contexts().map((context) => context.close()))))

  const client = (platform: string): Phone => createPhone(inject('appUrl').replace(/\/$/, ''), platform)

  async function show(
    path: string,
    cookies: Phone['cookies'],
    session?: object,
    time?: string,
  ): Promise<Page> {
    const url = inject('appUrl')
    const stored = { ...knownVersion, ...(session && { loginTallowenContext: session }) }
    const localStorage = Object.entries(stored).map(([name, value]) => ({
      name: `travel:${name}`,
      value: JSON.stringify(value),
    }))
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
      locale: 'zh-CN',
      timezoneId,
      storageState: {
        cookies: [],
        origins: [{ origin: new URL(url).origin, localStorage }],
      },
    })
    const all = [...cookies, formsCookie(hasOther ? others[kind] : kind)]
    // An app that runs already may go by the other name; tests with a build of their own then meet the same platform there.
    const hosts = [...new Set([new URL(url).hostname, '127.0.0.1', 'localhost'])]
    await context.addCookies(
      all.flatMap(([name, value]) => hosts.map((host) => ({ name, value, url: `http://${host}/` }))),
    )
    await context.addInitScript(keepToast)
    if (shell) await context.addInitScript(`globalThis.phoneShell = (${String(shell)})()`)
    if (time) {
      await context.request.post(`${url}sandbox/protocol`, { data: JSON.stringify({ anyTime: true }) })
      await context.clock.install({ time })
    }
    const page = await context.newPage()
    // A machine with other work is slow, not wrong.
    page.setDefaultTimeout(30_000)
    await page.goto(url + path)
    return page
  }

  const open: Phones['open'] = (path = '', platform = randomUUID()) =>
    show(path, new Map([['sandbox', platform]]))

  const openAs: Phones['openAs'] = async (account, path = '', platform = randomUUID(), time) => {
    const phone = client(platform)
    await phone.logIn(account)
    // No more than every platform tells whoever logs in there, and the rank from where the app has it.
    phone.cookies.set('forms', 'sparse')
    const { userVO } = (await phone.post('/travel/loginContext')).data
    const { rankId } = (await phone.post('/travel/base/getUserByIdUser', { userId: userVO.userId })).data
    // Where accounts live in the user centre, the company's unit has the same number there.
    const known = { rtqLoginOrgId: userVO.cid, ...userVO, rankId }
    return show(path, phone.cookies, loginContextAdpate({ userVO: known }), time)
  }

  return {
    open,
    openAs,
    meet() {
      const platform = randomUUID()
      return {
        platform,
        phoneOf: (account, time) => openAs(account, '', platform, time),
        async clientOf(account) {
          const phone = client(platform)
          await phone.logIn(account)
          return phone
        },
        add: (things) => client(platform).add(things),
      }
    },
  }
}
