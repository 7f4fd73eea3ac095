/** Ids and codes arrive as numbers or as texts; compare them by value. */
export type Id = string | number

/** One page of a list. */
export interface Page<Row> {
  rows?: Row[]
  total?: number
}

export interface InCompany {
  cid?: Id
}

export interface OfUser extends InCompany {
  userId: Id
}

/** An answer whose message, if there is one, says why not. */
export interface Complaint {
  message?: string
}
