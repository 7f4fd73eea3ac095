/*
 * Opens what a partner's page hands over: it adds the session token to the address of a yearly
 * report, and saves or opens files given as data URLs. `takeFile` is the way in for files and lets
 * `endingOf` choose between saving a picture and having a document built by the platform.
 */
import { openDocument, readAsDataUrl, saveFile } from '@/platform/files'
import { request } from '@/platform/request'
import { getLoginContextSync } from '@/session'
import { getTravelServiceUrl } from '@/request'
import { modal, withLoading } from '@/utils/ModalsManager'
import { isYearlyReport } from '@/utils/open-link'

/** The yearly reports are the platform's own and know people by their session. No other page ever learns it. */
export function withToken(address: string): string {
  const token = isYearlyReport(address) && getLoginContextSync()?.newToken
  // The token is joined with "&", so the address must already have a query, as that of the report
  // has.
  return token ? `${address}&token=${encodeURIComponent(token)}` : address
}

const endings: Record<string, string> = {
  'application/msword': '.doc',
  'text/plain': '.txt',
  'application/pdf': '.pdf',
  'application/vnd.ms-excel': '.xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': '.xlsx',
  'application/vnd.ms-powerpoint': '.ppt',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation': '.pptx',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document': '.docx',
}
/**
 * Unknown types and text that is no data URL both end as ".jpg", which `takeFile` reads as "this
 * is a picture".
 */
export const endingOf = (dataUrl: string): string =>
  endings[/^data:([^;]*);base64/.exec(dataUrl)?.[1] ?? ''] ?? '.jpg'

/** Pictures are saved as they come; documents are built by the platform. */
export async function takeFile(dataUrl: string): Promise<void> {
  const ending = endingOf(dataUrl)
  if (ending !== '.jpg') return openFile(dataUrl, ending)
  try {
    saveFile(dataUrl, `${Date.now()}.png`)
    modal.showToast('已成功保存至手机相册')
  } catch {
    modal.showToast('保存失败')
  }
}

async function openFile(dataUrl: string, ending: string): Promise<void> {
  // Base64 may contain "+", "/" and "=", hence the encoding of the body. A failed request becomes
  // undefined, so that it meets any status other than 200 in the same message below.
  const answer = await withLoading(
    request({
      url: `${getTravelServiceUrl()}/fileupload/downloadAttachmentBase64`,
      method: 'POST',
      data: encodeURIComponent(dataUrl),
      responseType: 'bytes',
    }),
    '开始下载...',
  ).catch(() => undefined)
  if (answer?.status !== 200) return modal.showToast('文件下载失败', 'none', { duration: 3000 })
  const type = answer.headers['content-type'] ?? ''
  // The type comes from the answer, while the ending still comes from the data URL that was handed
  // in.
  const file = await readAsDataUrl(new Blob([new Uint8Array(answer.data)], { type }))
  openDocument(file, `attachmentFile${Date.now()}${ending}`)
}
