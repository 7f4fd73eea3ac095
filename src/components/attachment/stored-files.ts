import { getLan } from '@/locales'
import type { Asked } from '@/utils/asked'
import { modal } from '@/utils/ModalsManager'
import { isReadable, type Attachment } from './attachment'

/** The files of a bill that somebody writes on. Its form shows without them, but saving waits: it replaces them all. */
export type StoredFiles = Asked<readonly Attachment[]>

/** What is left to save where the content of some can't be had. Undefined if the person would rather keep those. */
export async function withoutUnreadable(files: readonly Attachment[]): Promise<Attachment[] | undefined> {
  const readable = files.filter(isReadable)
  if (readable.length === files.length) return readable
  const names = files.flatMap((file) => (isReadable(file) ? [] : `“${file.name}”`)).join('、')
  const question = `附件${names}无法读取，保存后将丢失，是否继续？`
  return (await modal.showConfirm(getLan('tips'), question)).confirm ? readable : undefined
}
