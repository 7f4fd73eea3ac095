import { deepFreeze } from './deep-freeze'
import type { Namespace } from './table'
import common from './zh-CN/common.json'
import common_button from './zh-CN/common_button.json'
import error from './zh-CN/error.json'
import feedback_index from './zh-CN/feedback_index.json'
import login from './zh-CN/login.json'
import mainPageName from './zh-CN/mainPageName.json'
import networkError from './zh-CN/networkError.json'
import register from './zh-CN/register.json'
import services from './zh-CN/services.json'
import upadte from './zh-CN/upadte.json'
import root from './zh-CN/root-first.json'

/**
 * The texts that a person can see before the rest has arrived: dialogs, failures, the login form with its ways to
 * register, the maintenance page. They come with the start of the app and are therefore few.
 */
const first = {
  common,
  common_button,
  error,
  feedback_index,
  login,
  mainPageName,
  networkError,
  register,
  services,
  upadte,
  root,
}

export const simplifiedChinese: Record<string, Namespace[string]> = {}
add(first)

let areAllHere = false

/** Brings all other texts. Every page asks for them before it opens. */
export async function loadAllTexts(): Promise<void> {
  if (areAllHere) return
  add((await import('virtual:texts')).default)
  areAllHere = true
}

/**
 * Each file is a namespace; `root.json` holds what stands directly under the root. All pages get the same lists and
 * records, so these are read-only: a page that needs to write to one copies it.
 */
function add(files: Record<string, Namespace>): void {
  for (const [name, texts] of Object.entries(files)) {
    Object.assign(simplifiedChinese, deepFreeze(name.startsWith('root') ? texts : { [name]: texts }))
  }
}

// A test reads any text without waiting for it.
if (import.meta.env.MODE === 'test') await loadAllTexts()
