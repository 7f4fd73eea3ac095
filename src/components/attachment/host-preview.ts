/*
 * Shows a picture through the host app's own viewer. The page's address is signed, the host is
 * configured with that signature, and the picture is handed to the file server, whose path becomes
 * the address that the viewer gets. The order matters, as the viewer is one of the functions that
 * the configuration asks for.
 */
import { sysConfigTravel } from '@env/index'
import { read } from '@/api/read'
import { existing } from '@/api/refusal'
import { getLan } from '@/locales'
import { wholeAddress, type HostPagesRuntime } from '@/platform/device'
import { withLoading } from '@/utils/ModalsManager'
import { tellFailure } from '@/utils/tell-failure'
import type { Attachment } from './attachment'

const functions = ['previewFile', 'previewImage', 'openUrl', 'agentConfig']

/** Some host apps show no pictures but their own: what lies in the page goes to their file server first. */
export async function previewInHost(host: HostPagesRuntime, { base64Content }: Attachment): Promise<void> {
  try {
    const address = await withLoading(async () => {
      // The host expects `signature` where the server says `signatureStr`; the other fields pass
      // unchanged.
      const { signatureStr: signature, ...caller } = existing(await read.getSignature(wholeAddress('')))
      await host.config({ beta: true, debug: false, ...caller, signature, jsApiList: functions })
      const stored = await read.downloadMoraHubFile({ url: base64Content, fileBelong: 'base64' })
      const path = existing(stored?.filePath)
      // '/fileData/7/a.png' becomes '/7/a.png', and a path without a leading slash gets one, so
      // '/upload' is followed by exactly one.
      return `${sysConfigTravel.fileServerUrl}/upload${path.replace('fileData/', '').replace(/^\/*/, '/')}`
    }, getLan('loading'))
    host.previewImage({ current: address, urls: [address] })
  } catch (failure) {
    tellFailure(failure)
    // A refusal ends here once it has been told; a real Error is told and still reaches the
    // caller.
    if (failure instanceof Error) throw failure
  }
}
