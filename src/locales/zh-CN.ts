import { deepFreeze } from '@/utils/deep-freeze'
import type { Namespace } from './table'

/**
 * The texts that a person can see before the rest has arrived: dialogs, failures, the login form with its ways to
 * register, the maintenance page. They come with the start of the app and are therefore few.
 */
const first = import.meta.glob<Namespace>(
  './zh-CN/{root-first,common,common_button,error,feedback_index,login,mainPageName,networkError,register,services,staffRegister,upadte}.json',
  { eager: true, import: 'default' },
)

export const simplifiedChinese: Record<string, Namespace[string]> = {}
add(first)

/** Brings all other texts. They are fetched once, however often it is called. */
export async function loadAllTexts(): Promise<void> {
  const { allTexts } = await import('./zh-CN-all')
  add(allTexts)
}

/**
 * Each file is a namespace; `root.json` holds what stands directly under the root. All pages get the same lists and
 * records, so these are read-only: a page that needs to write to one copies it.
 */
function add(files: Record<string, Namespace>): void {
  for (const [path, texts] of Object.entries(files)) {
    const name = path.slice('./zh-CN/'.length, -'.json'.length)
    Object.assign(simplifiedChinese, deepFreeze(name.startsWith('root') ? texts : { [name]: texts }))
  }
}

// A test reads any text without waiting for it.
if (import.meta.env.MODE === 'test') await loadAllTexts()
