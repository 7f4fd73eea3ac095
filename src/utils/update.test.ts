import { sysConfigTravel } from '@env/index'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { registerPlugin, type UpdateRuntime } from '@/platform/device'
import { dialogState } from '@/platform/dialogs'
import { request } from '@/platform/request'
import { writeStorage } from '@/platform/storage'
import { checkUpdate, isLatest, isNewer } from './update'

it.each([
  ['2.4.10', '2.4.9', true],
  ['2.4.9', '2.4.10', false],
  ['2.4.9', '2.4.9', false],
  ['2.5', '2.4.9', true],
  ['2.4.9.1', '2.4.9', true],
  ['', '2.4.9', false],
])('offers %s over %s: %s', (offered, installed, expected) => {
  expect(isNewer(offered, installed)).toBe(expected)
})

// ---- a phone that can install ----

const phone = vi.hoisted(() => ({ platform: 'android', opened: [] as string[] }))
vi.mock('@/platform/device', async (actual) => ({
  ...(await actual<typeof import('@/platform/device')>()),
  getSystemInfo: () => phone,
  openOutside: (address: string) => phone.opened.push(address),
  openScheme: (address: string) => phone.opened.push(address),
}))
vi.mock('@/platform/request', () => ({ request: vi.fn() }))

const runtime = {
  installedVersion: vi.fn<UpdateRuntime['installedVersion']>(),
  download: vi.fn<UpdateRuntime['download']>(),
  install: vi.fn<UpdateRuntime['install']>(),
  restart: vi.fn<UpdateRuntime['restart']>(),
}
const publish = (manifest: unknown, status = 200): void =>
  void vi.mocked(request).mockResolvedValue({ status, headers: {}, data: JSON.stringify(manifest) })

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'log').mockReturnValue()
  registerPlugin('update-runtime', runtime)
  runtime.installedVersion.mockResolvedValue('2.4.9')
  runtime.download.mockResolvedValue({ status: 200, file: 'package' })
  runtime.install.mockResolvedValue()
  Object.assign(phone, { platform: 'android', opened: [] })
})
afterEach(() => {
  dialogState.toast = undefined
  vi.resetAllMocks()
  vi.useRealTimers()
})

/** Answers every question with its strong button, and tells what a person has read. */
async function goThrough(check: Promise<void>): Promise<string[]> {
  const read: string[] = []
  const end = vi.fn()
  void check.then(end)
  while (!end.mock.calls.length || dialogState.modals.length) {
    await vi.advanceTimersByTimeAsync(10)
    const question = dialogState.modals[0]
    if (question) read.push(question.options.content!)
    question?.settle({ confirm: true, cancel: false })
  }
  if (dialogState.toast) read.push(dialogState.toast.title)
  return read
}

const offer = '更多细节等您发现......'
const { updateConfig, updateConfig_Grey } = sysConfigTravel
const refused = () => runtime.download.mockResolvedValue({ status: 404, file: '' })
const unable = () => runtime.install.mockRejectedValue({ code: 12, message: '空间不足' })
const stuck = () =>
  runtime.download.mockImplementation((_, onProgress) => {
    onProgress?.(40)
    return new Promise(() => {})
  })
const slow = () =>
  runtime.download.mockImplementation(async (_, onProgress) => {
    for (const percent of [30, 60, 90]) {
      await new Promise((resolve) => setTimeout(resolve, 6000))
      onProgress?.(percent)
    }
    return { status: 200, file: 'package' }
  })
const offline = () => runtime.download.mockRejectedValue(new Error('no line'))

it.each<[string, 'android' | 'ios', type: string | undefined, trouble: () => unknown, string[]]>([
  ['new pages', 'ios', 'wgt', () => {}, ['应用资源更新完成！']],
  ['new pages that are not there', 'ios', 'wgt', refused, ['下载wgt失败！']],
  ['new pages without a line', 'ios', 'wgt', offline, ['下载wgt失败！']],
  ['new pages that do not fit', 'ios', 'wgt', unable, ['安装wgt文件失败[12]：空间不足']],
  ['the whole app', 'android', undefined, () => {}, []],
  ['an app that is not there', 'android', 'apk', refused, ['下载更新失败']],
  ['an app without a line', 'android', 'apk', offline, ['更新失败-03']],
  ['an app that takes its time', 'android', 'apk', slow, []],
  ['an app that stops half-way', 'android', 'apk', stuck, ['更新失败-03']],
  ['an app that does not fit', 'android', 'apk', unable, ['安装失败']],
])('%s on %s', async (_, platform, type, trouble, expected) => {
  phone.platform = platform
  publish({ versions: [{ version: '2.5.0' }], type })
  trouble()
  expect(await goThrough(checkUpdate())).toEqual([offer, ...expected])
  expect(dialogState.loading).toBeUndefined()
  expect(runtime.restart).toHaveBeenCalledTimes(expected[0] === '应用资源更新完成！' ? 1 : 0)
})

it.each([
  ['android', 'brower', false, updateConfig.url_config],
  ['ios', 'brower', true, updateConfig_Grey.url_config],
  ['ios', 'ipa', true, `itms-services://?action=download-manifest&url=${updateConfig_Grey.plist_config}`],
])('%s hands %s to the system', async (platform, type, isGrey, address) => {
  phone.platform = platform
  writeStorage('isGrey', isGrey)
  publish({ versions: [{ version: '2.5.0', details: ['首页', '修复'] }], type })
  expect(await goThrough(checkUpdate())).toEqual(['\u200E1、首页\n\u200E2、修复\n'])
  expect(phone.opened).toEqual([address])
  writeStorage('isGrey', undefined)
})

it('a forced update has no way round; two checks ask once', async () => {
  publish({ versions: [{ version: '2.5.0' }], forceUpdate: true })
  const checks = Promise.all([checkUpdate(), checkUpdate()])
  await vi.advanceTimersByTimeAsync(10)
  expect(dialogState.modals.map(({ options }) => options)).toMatchObject([
    { title: '发现新版本V2.5.0', showCancel: false, mustChoose: true },
  ])
  dialogState.modals[0]!.settle({ confirm: false, cancel: true })
  await checks
  expect(runtime.download).not.toHaveBeenCalled()
})

it.each([
  ['the installed version', { versions: [{ version: '2.4.9' }] }, 200],
  ['no version', {}, 200],
  ['an error', { versions: [{ version: '2.5.0' }] }, 500],
])('nothing is said about %s', async (_, manifest, status) => {
  publish(manifest, status)
  expect(await goThrough(checkUpdate())).toEqual([])
})

it.each([
  ['a phone that could install it', runtime, false],
  ['a browser, which has what the server has', undefined, true],
])('after a new version, %s', async (_, shell, expected) => {
  publish({ versions: [{ version: '2.5.0' }] })
  registerPlugin('update-runtime', shell)
  expect(await isLatest()).toBe(expected)
})
