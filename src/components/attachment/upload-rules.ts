import { sysConfigTravel } from '@env/index'
import { format, textsOf } from '@/locales'
import type { Attachment } from './attachment'

/** Where files are taken from. */
export type Source = 'camera' | 'album' | 'file'

/** In what the choosers of files differ. */
export interface UploadOptions {
  /** So many at most. */
  count?: number
  sourceType?: readonly Source[]
  /** Media types of pictures; an empty list allows none. */
  imgExtType?: readonly string[]
  /** Endings of documents. */
  fileExt?: readonly string[]
}

/** All files of one chooser together. */
export const fileMaxSize = 4 * 1024 * 1024

const pictures = ['image/jpg', 'image/jpeg', 'image/png', 'image/gif']
const office = ['.txt', '.doc', '.xlsx', '.xls', '.docx', '.ppt', '.pptx']
const documents = ['.pdf', '.ofd', ...office]

/** One client's phones let apps have pictures of the album only. */
const mayOnlyUseAlbum = (): boolean => !sysConfigTravel.canTakePhotos

export const withDefaults = (options: UploadOptions): Required<UploadOptions> => ({
  count: Infinity,
  sourceType: mayOnlyUseAlbum() ? ['album'] : ['camera', 'album'],
  imgExtType: pictures,
  fileExt: documents,
  ...options,
})

/** Bills take documents, too; some companies only of certain kinds. */
export function billUploads(isRestricted: boolean, restriction: string): UploadOptions {
  const sourceType: Source[] = mayOnlyUseAlbum() ? ['album'] : ['camera', 'album', 'file']
  const limits: Record<string, UploadOptions> = {
    // No picture counts: whoever may only use the album chooses a file.
    0: { sourceType: ['file'], imgExtType: [], fileExt: ['.pdf'] },
    1: { sourceType: ['file'], imgExtType: [], fileExt: ['.ofd'] },
    2: { fileExt: office },
  }
  return { sourceType, ...(isRestricted && limits[restriction]) }
}

/** Of four signs of a data URL's text, three bytes are the file's. Stored files come without their size. */
export const sizeOf = ({ base64Content }: Attachment): number =>
  Math.floor((base64Content.length - base64Content.indexOf(',') - 1) * 0.75)

export const sizeOfAll = (files: readonly Attachment[]): number =>
  files.reduce((sum, file) => sum + sizeOf(file), 0)

/** Why picked files can't be added to those that are there. */
export function objectionToFiles(
  picked: readonly Attachment[],
  present: readonly Attachment[],
  { count, imgExtType, fileExt }: Required<UploadOptions>,
): string | undefined {
  const text = textsOf('imgUpload')
  if (picked.length + present.length > count) return format(text('onlySelectCount'), [count])
  const endingOf = (name: string): string => name.slice(name.lastIndexOf('.')).toLowerCase()
  for (const file of picked) {
    const { name, type, base64Content } = file
    if (!imgExtType.includes(type) && !fileExt.includes(endingOf(name)))
      return format(text('noCanChooseType'), [endingOf(name)])
    if (present.some((other) => other.base64Content === base64Content))
      return format(text('repeatFile'), [name])
    if (sizeOf(file) > fileMaxSize) return format(text('everyOneAttachNoOverMax'), [name, 4])
  }
  return sizeOfAll([...present, ...picked]) > fileMaxSize ? text('fileSizeOverMax') : undefined
}
