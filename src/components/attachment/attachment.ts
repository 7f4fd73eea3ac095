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
  /** A data URL; empty where the platform has lost the content. */
  base64Content: string
  orginalFilePath?: string
  id?: Id
  /** Of a picture that the platform itself has taken of the bill. */
  orderType?: Id
}

export const isPicture = ({ type }: Attachment): boolean => type.startsWith('image/')

export const isReadable = ({ base64Content }: Attachment): boolean => !!base64Content

/** What is sent of them. */
export const contentsOf = (files: readonly Attachment[]): string[] =>
  files.filter(isReadable).map(({ base64Content }) => base64Content)

/** What there is to see of a bill's files. */
export const readAttachments = async (expenseId: Id): Promise<Attachment[]> =>
  (await readAllAttachments(expenseId)).filter(isReadable)

/** A form has to know of those without content, too: they would go with the next saving. */
export async function readAllAttachments(expenseId: Id): Promise<Attachment[]> {
  const data = await read.queryAttachmentImage({ expenseId })
  return (Array.isArray(data) ? data : []).map(({ url, orginalFilePath, ...stored }: StoredFile) => ({
    ...stored,
    ...storedAs(orginalFilePath, url),
  }))
}

/** Stored files come as data URLs, under the path where they lie. */
export const storedAs = (orginalFilePath = '', url = ''): Attachment => ({
  orginalFilePath,
  name: orginalFilePath.slice(orginalFilePath.lastIndexOf('/') + 1),
  type: /^data:([^;]*);base64,/.exec(url)?.[1] ?? '',
  base64Content: url,
})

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
