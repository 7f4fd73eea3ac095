import type { Files } from './files'

/** What the compiler knows of the texts: every key is checked against the files in `zh-CN/`. */
type Tree = Omit<Files, 'root' | 'root-first'> & Files['root'] & Files['root-first']

type Name<T> = keyof T & (string | number)

/** Dotted keys: of texts alone, or of `Other` entries as well. */
type KeysOf<T, Other extends boolean = false> = {
  [K in Name<T>]: T[K] extends string
    ? `${K}`
    : | (Other extends true ? `${K}` : never)
      | (T[K] extends readonly unknown[] | boolean ? never : `${K}.${KeysOf<T[K], Other>}`)
}[Name<T>]

/** The key of one text. */
export type TextKey = KeysOf<Tree>
/** The key of a text, a list, a table or a whole namespace. */
export type EntryKey = KeysOf<Tree, true>
/** What can stand before the last part of a text's key. */
export type Branch = TextKey extends infer K
  ? | (K extends `${infer B}.${string}` ? B : never)
    | (K extends `${infer B}.${infer C}.${string}` ? `${B}.${C}` : never)
  : never
/** The keys below a branch. */
export type KeyIn<B extends Branch> = TextKey extends infer K
  ? K extends `${B}.${infer Rest}`
    ? Rest
    : never
  : never
