import type { Id } from './common'

/** Where a stay for recuperation may be. */
export interface Province {
  id: Id
  name: string
  /** With its first two digits the codes of its cities begin. */
  code?: Id
}

/** How long a stay is: "3天2晚". */
export interface ProductSpec {
  id: Id
  name: string
  /** Both the first and the last one count. */
  days: number
}

export interface SentProvince {
  provinceCode: Id
  nameCn?: string
  name?: string
  code?: Id
}
export interface SentSpec {
  optValue: Id
  optName?: string
  /** Days, an underscore, nights. */
  code?: string
}
