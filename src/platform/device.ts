/** What a phone offers beside its screen. Whatever a browser can't do answers `false` or "not available". */
export interface SystemInfo {
  platform: 'ios' | 'android' | 'other'
  model: string
  screenWidth: number
  screenHeight: number
  windowWidth: number
  windowHeight: number
  statusBarHeight: number
}

/** Behind the version, and in older browsers behind the language too. */
const ANDROID_MODEL = /Android [^;]*; (?:\w\w-\w\w; )?(.+?)(?: Build\/|[;)])/i

export function getSystemInfo(): SystemInfo {
  const agent = navigator.userAgent
  const platform = /iphone|ipad|ipod/i.test(agent) ? 'ios' : /android/i.test(agent) ? 'android' : 'other'
  return {
    platform,
    model: (ANDROID_MODEL.exec(agent) ?? /\((\w+)/.exec(agent))?.[1] ?? platform,
    screenWidth: screen.width,
    screenHeight: screen.height,
    windowWidth: document.querySelector('.app')?.clientWidth ?? innerWidth,
    windowHeight: innerHeight,
    // A browser keeps its page clear of the phone's status bar.
    statusBarHeight: 0,
  }
}

export function setNavigationBarTitle(title: string): void {
  document.title = title
}

export async function setClipboard(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyBySelection(text)
  }
}

/** Browsers give the clipboard only to pages on https; the old way works everywhere else. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.append(field)
  field.select()
  const done = document.execCommand('copy')
  field.remove()
  return done
}

/** Of several numbers the first. A comma waits until somebody answers, and then dials the extension. */
export function makePhoneCall(phoneNumber: string): void {
  const [first = ''] = phoneNumber.split(/[/／、;；或]/).filter((part) => /\d/.test(part))
  const number = first.replace(/转|分机|ext/gi, ',').replace(/[^\d+*#,-]/g, '')
  if (number) follow(`tel:${number}`)
}

export const isWebAddress = (address: string): boolean => /^https?:\/\//i.test(address.trim())

/** Undefined for a text that is no address. Some browsers that the app still runs in can't tell it (`URL.canParse`). */
export function parseAddress(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base)
  } catch {
    return undefined
  }
}

/** With its host, for whoever reads it elsewhere. */
export const wholeAddress = (address: string): string => new URL(address, location.href).href

/** Opens a web page outside the app. Anything but http and https is refused. */
export function openOutside(address: string): boolean {
  if (!isWebAddress(address)) return false
  follow(address, '_blank')
  return true
}

function follow(href: string, target = '_self'): void {
  const link = document.createElement('a')
  Object.assign(link, { href, target, rel: 'noopener noreferrer' })
  link.click()
}

/** What a host app added to the browser's address. Its codes may hold a "+", which is no blank there. */
export const launchQuery = (): URLSearchParams => new URLSearchParams(location.search.replaceAll('+', '%2B'))
/** Its codes would stand in the address for as long as the app is open. */
export const clearLaunchQuery = (): void =>
  window.history.replaceState(window.history.state, '', location.pathname + location.hash)
export const referrer = (): string => document.referrer
export const userAgent = (): string => navigator.userAgent
/** Leaves the app for a web page in the same window, as sign-in by another site needs. The page may be our own server's. */
export function leaveFor(address: string): boolean {
  const target = parseAddress(address, location.href)
  if (!target || !/^https?:$/.test(target.protocol)) return false
  location.replace(target)
  return true
}

export function restartApp(): void {
  location.reload()
}

/** Somebody waits for a word, and a dead line may stay silent for minutes. */
const PATIENCE = 5000

/**
 * Whether the server has this build or a newer one, in which the files of this are gone; undefined when it can't be
 * reached.
 */
export async function findBuild(): Promise<'same' | 'newer' | undefined> {
  const entry = document.querySelector('script[type="module"]')?.getAttribute('src')
  try {
    const answer = await fetch(location.pathname, {
      cache: 'no-store',
      signal: AbortSignal.timeout(PATIENCE),
    })
    if (!answer.ok) return undefined
    return !entry || (await answer.text()).includes(entry) ? 'same' : 'newer'
  } catch {
    return undefined
  }
}

/**
 * Native plug-ins (push, cashier) exist only inside a phone shell. It hands them over before the app starts, by their
 * names in `globalThis.phoneShell`, or later by `registerPlugin`.
 */
const { phoneShell = {} } = globalThis as { phoneShell?: Record<string, unknown> }
const plugins = new Map(Object.entries(phoneShell))
export const registerPlugin = (name: string, plugin: unknown): void => void plugins.set(name, plugin)
export const requirePlugin = <T>(name: string): T | undefined => plugins.get(name) as T | undefined

/** Installing updates is the phone shell's work; a browser always runs the newest version. */
export interface UpdateRuntime {
  installedVersion(): Promise<string>
  /**
   * `file` is the path of what arrived with status 200. Rejects when the download can't begin. The share is unknown as
   * long as nothing has come.
   */
  download(url: string, onProgress?: (percent?: number) => void): Promise<{ status: number; file: string }>
  install(file: string): Promise<void>
  restart(): void
}
export const updateRuntime = (): UpdateRuntime | undefined => requirePlugin<UpdateRuntime>('update-runtime')

/** The payment apps beside this one; a browser has no way to them. Rejects unless the order has been paid. */
export interface PaymentRuntime {
  pay(order: { provider: 'alipay' | 'wxpay'; orderInfo: string }): Promise<void>
}
export const paymentRuntime = (): PaymentRuntime | undefined => requirePlugin<PaymentRuntime>('payment')

/** What a client firm's app offers to the web pages that it opens, once it knows that they may ask. */
export interface HostPagesRuntime {
  /** Resolves when the page may go on. */
  config(access: {
    beta: boolean
    debug: boolean
    appId: string
    timestamp: string | number
    nonceStr: string
    signature: string
    jsApiList: string[]
  }): Promise<void>
  previewImage(pictures: { current: string; urls: string[] }): void
}
export const hostPagesRuntime = (): HostPagesRuntime | undefined =>
  requirePlugin<HostPagesRuntime>('host-pages')

/** Hands an address of another scheme (installers, payment apps) to the phone. */
export function openScheme(address: string): boolean {
  if (/^\s*(javascript|data|vbscript|file|blob):/i.test(address)) return false
  follow(address)
  return true
}
