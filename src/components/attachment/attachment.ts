import { read } from '@/api/read'
import type { StoredFile } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import { getLan } from '@/locales'
import { isIntegrateMode } from '@/mixins/travelMixin'
import { hostPagesRuntime } from '@/platform/device'
import { previewImages } from '@/platform/dialogs'
import { openDocument, saveFile } from '@/platform/files'
import { modal } from '@/utils/ModalsManager'
import { sysConfigTravel } from '@env/index'
import { previewInHost } from './host-preview'

/** A picture or document that goes with a bill. */
export interface Attachment {
  name: string
  /** Its media type. */
  type: string
  /** A data URL. */
  base64Content: string
  orginalFilePath?: string
  id?: Id
  /** Of a picture that the platform itself has taken of the bill. */
  orderType?: Id
}

export const isPicture = ({ type }: Attachment): boolean => type.startsWith('image/')

/** Stored files come as data URLs, under the path where they lie. */
export async function readAttachments(expenseId: Id): Promise<Attachment[]> {
  const data = await read.queryAttachmentImage({ expenseId })
  return (Array.isArray(data) ? data : []).flatMap(toAttachment)
}

function toAttachment({ url, orginalFilePath = '', ...stored }: StoredFile): Attachment | [] {
  if (!url) return []
  return {
    ...stored,
    orginalFilePath,
    name: orginalFilePath.slice(orginalFilePath.lastIndexOf('/') + 1),
    type: /^data:([^;]*);base64,/.exec(url)?.[1] ?? '',
    base64Content: url,
  }
}

/** Pictures show over the whole screen, one after the other; a document opens beside the app. */
export function openAttachment(file: Attachment, all: readonly Attachment[]): void {
  const maySave = sysConfigTravel.isOpenSaveAttachment
  if (!isPicture(file)) return maySave ? openDocument(file.base64Content, file.name) : undefined
  const host = isIntegrateMode() && sysConfigTravel.integrationMode === 'moraHub' && hostPagesRuntime()
  return host ? void previewInHost(host, file) : preview(file, all.filter(isPicture), maySave)
}

function preview(file: Attachment, pictures: readonly Attachment[], maySave: boolean): void {
  previewImages({
    images: pictures.map(({ base64Content }) => base64Content),
    current: pictures.indexOf(file),
    ...(maySave && {
      menu: {
        itemList: [getLan('imgUpload.saveCamera')],
        success: ({ index }) => savePicture(pictures[index]!),
      },
    }),
  })
}

function savePicture({ base64Content, name }: Attachment): void {
  try {
    saveFile(base64Content, name)
    modal.showToast(getLan('leaveWord.imgSaveOk'))
  } catch (error) {
    console.error(error)
    modal.showToast(getLan('leaveWord.imgSaveFail'))
  }
}
