/*
 * Leads a person from the choice of a source through the file chooser to attachments that are
 * ready to add. Photos are made smaller first, and only then are the files checked against those
 * already present. The result is either all picked files or an empty list, and the caller does the
 * adding.
 */
import { textsOf } from '@/locales'
import { pickFiles, type PickedFile } from '@/platform/files'
import { compressImage } from '@/utils/file'
import { modal, withLoading } from '@/utils/ModalsManager'
import type { Attachment } from './attachment'
import { objectionToFiles, withDefaults, type Source, type UploadOptions } from './upload-rules'

/** Asks the person for more files. Those that can't all be taken are refused together, and the person is told why. */
export async function pickAttachments(
  present: readonly Attachment[],
  given: UploadOptions,
): Promise<Attachment[]> {
  const options = withDefaults(given)
  const source = await chooseSource(options)
  // No source is left where the options allow none; nothing is opened then.
  if (!source) return []
  const picked = await pickFiles({
    accept: [...(source === 'file' ? options.fileExt : options.imgExtType)],
    camera: source === 'camera',
    multiple: source !== 'camera',
  })
  if (!picked.length) return []
  // Before the check, so that size and type are judged as they will be sent: a photo above the
  // limit may pass once it is compressed.
  const added = await withLoading(Promise.all(picked.map(toAttachment)))
  const objection = objectionToFiles(added, present, options)
  if (objection) modal.showToast(objection, 'none', { duration: 3000 })
  return objection ? [] : added
}

async function chooseSource({
  sourceType,
  imgExtType,
}: Required<UploadOptions>): Promise<Source | undefined> {
  const text = textsOf('imgUpload')
  // Camera and album make no sense where no picture type is allowed: with an empty `imgExtType`,
  // camera, album and file shrink to file alone.
  const sources = sourceType.filter((source) => source === 'file' || imgExtType.length)
  // A single source needs no question, and an empty list gives undefined.
  if (sources.length < 2) return sources[0]
  return sources[await modal.showActionSheet({ itemList: sources.map(text) })]
}

/** Photos are sent smaller than they were taken. */
async function toAttachment({ name, type, dataUrl }: PickedFile): Promise<Attachment> {
  const smaller = type.startsWith('image/') ? await compressImage({ path: dataUrl }) : undefined
  // The smaller version counts only if its data URL is really shorter. It is a JPEG, so 'a.png' is
  // renamed 'a.jpg' to fit its new type.
  return smaller && smaller.length < dataUrl.length
    ? { name: name.replace(/\.\w+$/, '.jpg'), type: 'image/jpeg', base64Content: smaller }
    : { name, type, base64Content: dataUrl }
}
