import { readStorage } from '@/platform/storage'
import { deepFreeze } from './deep-freeze'
import english from './en-US.json'
import type { Entry, Namespace } from './table'
import { simplifiedChinese } from './zh-CN'
import traditionalChinese from './zh-TW.json'

export { loadAllTexts } from './zh-CN'

/** Chooses the language table after what a host app or a person stored. The app itself never writes these keys. */
export const LanguageLoader = {
  lng: undefined as Namespace | undefined,
  choice: '',

  load(): Namespace {
    const language = String(
      readStorage('kvx_lan') || readStorage('kvx_locale') || readStorage('language') || '',
    )
    if (!this.lng || language !== this.choice) {
      this.lng = tableOf(language)
      this.choice = language
    }
    return this.lng
  },
}

function tableOf(language: string): Namespace {
  if (language.includes('en-us')) return deepFreeze(english)
  if (language.includes('zh-tw')) return deepFreeze(traditionalChinese)
  return simplifiedChinese
}

/**
 * The text, list or whole namespace under a dotted key of the active table, else `fallback`. Two of the three tables
 * lack nearly everything: a missing text shows as nothing, while a list or a namespace needs something in its place.
 *
 * Read texts when a page or a message is built, not while a module loads: most of them arrive after the start.
 */
export function getLan(key: string): string
export function getLan<T>(key: string, fallback: T): T
export function getLan(key: string, fallback?: unknown): unknown {
  const entry = find(LanguageLoader.load(), key)
  return entry === undefined ? fallback : entry
}

/** Whether the platform has answered with this text, in whichever language: it need not be the one on the screen. */
export const isTextOf = (key: string, answer: unknown): boolean =>
  typeof answer === 'string' &&
  [simplifiedChinese, traditionalChinese, english].some((table) => find(table, key) === answer)

function find(table: Namespace, key: string): Entry | undefined {
  let entry: Entry | undefined = table
  for (const part of key.split('.')) {
    entry = isNamespace(entry) && Object.hasOwn(entry, part) ? entry[part] : undefined
  }
  return entry
}

const isNamespace = (entry: Entry | undefined): entry is Namespace =>
  typeof entry === 'object' && !Array.isArray(entry)

export const i18n = { getLan, lan: LanguageLoader.load() }

type Value = string | number | null | undefined

/** Fills `{0}` or `{name}`. A missing text gives an empty one, and so does a missing value. */
export function format(
  text: string | undefined,
  values: readonly Value[] | Readonly<Record<string, Value>>,
): string {
  const byName = values as Readonly<Record<string, Value>>
  return (text ?? '').replace(/\{(\w+)\}/g, (_, name: string) =>
    Object.hasOwn(byName, name) ? String(byName[name] ?? '') : '',
  )
}
