import { getLan } from '@/locales'
import { ask, type Asked } from '@/utils/asked'
import { modal } from '@/utils/ModalsManager'
import { discreetly } from '@/utils/retry-once'
import { isReadable, type Attachment } from './attachment'

/** The files of a bill that somebody writes on: whatever is saved replaces them all. */
export type StoredFiles = Asked<readonly Attachment[]>

/** A form shows without its files, and whoever saves it waits for them. Nobody hears of a single lost answer. */
export function askForFiles(read: () => Promise<readonly Attachment[]>): StoredFiles {
  const files = ask(read)
  void discreetly(() => files.known()).catch(() => {})
  return files
}

/** What is left to save where the content of some can't be had. Undefined if the person would rather keep those. */
export async function withoutUnreadable(files: readonly Attachment[]): Promise<Attachment[] | undefined> {
  const readable = files.filter(isReadable)
  if (readable.length === files.length) return readable
  const names = files.flatMap((file) => (isReadable(file) ? [] : `“${file.name}”`)).join('、')
  const question = `附件${names}无法读取，保存后将丢失，是否继续？`
  return (await modal.showConfirm(getLan('tips'), question)).confirm ? readable : undefined
}
