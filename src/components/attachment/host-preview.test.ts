import { expect, test, vi } from 'vitest'
import type { HostPagesRuntime } from '@/platform/device'
import { dialogState } from '@/platform/dialogs'
import { previewInHost } from './host-preview'

const server = vi.hoisted(() => ({ getSignature: vi.fn(), downloadMoraHubFile: vi.fn() }))
vi.mock('@/api', () => ({ default: server }))
vi.mock('@env/index', async (original) => {
  const env = await original<typeof import('@env/index')>()
  return { ...env, sysConfigTravel: { ...env.sysConfigTravel, fileServerUrl: 'https://files' } }
})

vi.stubGlobal('location', { href: 'https://app/#/page' })

test('a picture shows in the host’s own preview, from its file server, and a refusal is told', async () => {
  const host = { config: vi.fn(), previewImage: vi.fn() } satisfies HostPagesRuntime
  const signed = { appId: 'a', timestamp: 1, nonceStr: 'n', signatureStr: 's' }
  server.getSignature.mockResolvedValue({ code: 0, data: signed })
  server.downloadMoraHubFile.mockResolvedValue({ code: 0, data: { filePath: '/fileData/7/a.png' } })
  const picture = { name: 'a.png', type: 'image/png', base64Content: 'data:image/png;base64,AA==' }
  await previewInHost(host, picture)
  expect(host.config.mock.lastCall?.[0]).toMatchObject({ appId: 'a', nonceStr: 'n', signature: 's' })
  expect(server.downloadMoraHubFile).toBeCalledWith({ url: picture.base64Content, fileBelong: 'base64' })
  const address = 'https://files/upload/7/a.png'
  expect(host.previewImage.mock.calls).toEqual([[{ current: address, urls: [address] }]])

  server.downloadMoraHubFile.mockResolvedValue({ code: 0, data: {} })
  await previewInHost(host, picture)
  expect(host.previewImage).toBeCalledTimes(1)
  expect(dialogState.toast?.title).toContain('没有查询到相关信息')
})
