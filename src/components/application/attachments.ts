import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { Attachment as FormAttachment } from './apply-form'

export interface Attachment extends FormAttachment {
  /** The platform's own picture of the application. */
  isSnapshot: boolean
}

/** Stored files come as data URLs, under the path where they lie. */
export async function readAttachments(expenseId: Id): Promise<Attachment[]> {
  const { data } = await httpService.queryAttachmentImage({ expenseId })
  return (Array.isArray(data) ? data : []).flatMap(({ url, orginalFilePath = '', orderType }) =>
    url
      ? {
          orginalFilePath,
          name: orginalFilePath.slice(orginalFilePath.lastIndexOf('/') + 1),
          type: /^data:([^;]*);base64,/.exec(url)?.[1] ?? '',
          base64Content: url,
          isSnapshot: !!orderType,
        }
      : [],
  )
}
