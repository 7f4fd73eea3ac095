import { deepFreeze } from './deep-freeze'
import type { Namespace } from './table'
import root from './zh-CN/root-first.json'

/** The texts that have arrived: each module that names a key brings the file with it (`build/texts.ts`). */
export const simplifiedChinese: Record<string, Namespace[string]> = {}
add('root', root)

/**
 * Each file is a namespace; `root.json` holds what stands directly under the root. All pages get the same lists and
 * records, so these are read-only: a page that needs to write to one copies it.
 */
export function add(name: string, texts: Namespace): void {
  Object.assign(simplifiedChinese, deepFreeze(name === 'root' ? texts : { [name]: texts }))
}
