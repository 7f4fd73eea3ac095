/** A language table: a tree of texts, code tables and lists. No key holds a full stop. */
export interface Namespace {
  readonly [key: string]: Entry
}
export type Entry = string | boolean | readonly Entry[] | Namespace
