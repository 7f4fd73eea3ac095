import { readStorage } from '@/platform/storage'
import { deepFreeze } from './deep-freeze'
import english from './en-US.json'
import type { Branch, EntryKey, KeyIn, TextKey } from './keys'
import type { Entry, Namespace } from './table'
import { simplifiedChinese } from './zh-CN'
import traditionalChinese from './zh-TW.json'

export type { Branch, EntryKey, KeyIn, TextKey }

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
 * Write at least the namespace of a key in one piece: the build reads there which texts a module needs.
 */
export function getLan(key: TextKey): string
export function getLan<T>(key: EntryKey, fallback: T): T
export function getLan(key: string, fallback?: unknown): unknown {
  const entry = find(LanguageLoader.load(), key)
  return entry === undefined ? fallback : entry
}

/** Reads many texts of one namespace: `const text = textsOf('travel_apply')`, then `text('submitBtn')`. */
export const textsOf =
  <B extends Branch>(branch: B) =>
  (key: KeyIn<B>): string =>
    getLan(`${branch}.${key}` as TextKey)

/** The same for tables that stand before the texts have arrived: a label is read when it is shown. */
export const lazyTextsOf =
  <B extends Branch>(branch: B) =>
  (key: KeyIn<B>) =>
  (): string =>
    getLan(`${branch}.${key}` as TextKey)

/** A text whose key ends with a name that is known only at run time, such as a code from the platform. */
export function textFor(branch: Branch, name: string | number): string | undefined {
  const entry = find(LanguageLoader.load(), `${branch}.${name}`)
  return typeof entry === 'string' ? entry : undefined
}

/** Whether the platform has answered with this text, in whichever language: it need not be the one on the screen. */
export const isTextOf = (key: TextKey, answer: unknown): boolean =>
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
