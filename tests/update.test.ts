import { expect, it } from 'vitest'
import { usePhone } from './phone'
import { logIn, sees, tap } from './steps'

/** A phone that can install, and tells what it was asked to do. */
const shell = () => {
  const asked: string[] = []
  const runtime = {
    installedVersion: async () => '2.4.9',
    async download(url: string) {
      asked.push(`load ${url}`)
      return { status: 200, file: 'package' }
    },
    install: async (file: string) => void asked.push(`install ${file}`),
    restart: () => void asked.push('restart'),
  }
  return { 'update-runtime': runtime, asked }
}
const phone = usePhone('terse', shell)

it('whoever gets new versions first is offered one, and has it installed', async () => {
  const page = await phone.open()
  await logIn(page, 'helin')
  await sees(page, '新版首页')
  await tap(page, '我要升级')
  await sees(page, '应用资源更新完成！')
  await tap(page, '确定')
  const asked = () =>
    page.evaluate(() => (globalThis as { phoneShell?: { asked: string[] } }).phoneShell!.asked)
  // The whole list is compared, so the order counts too: load, install the file that the download
  // returned, restart.
  await expect.poll(asked).toEqual([expect.stringContaining('load '), 'install package', 'restart'])
})

it('nobody hears of an update server that the app has asked by itself in vain', async () => {
  const page = await phone.open()
  const asked = /versions\.json/
  await page.route(asked, (route) => route.abort())
  // Set up before the login, because the request could fail before a later wait began to listen.
  const lost = page.waitForEvent('requestfailed', (request) => asked.test(request.url()))
  await logIn(page, 'helin')
  await lost
  await sees(page, '何琳，')
  expect(await page.locator('html').getAttribute('data-toast')).toBeNull()
})
