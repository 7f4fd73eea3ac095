export type Fields = Record<string, unknown>

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isEmptyObject = (record: object): boolean => Object.keys(record).length === 0

/** A later record's field replaces an earlier one. */
export const merge = (...records: (Fields | undefined)[]): Fields => Object.assign({}, ...records)

/** Goes into records, but takes a body (`data`) whole. */
export function deepMerge(...records: Fields[]): Fields {
  const merged: Fields = {}
  for (const [name, value] of records.flatMap((record) => Object.entries(record))) {
    const before = merged[name]
    const goesDeeper = name !== 'data' && isRecord(value) && !isEmptyObject(value)
    merged[name] = goesDeeper ? deepMerge(isRecord(before) ? before : {}, value) : value
  }
  return merged
}

/** What goes out as the body: the last value, a list as its JSON text. */
export function dataMerge(...values: unknown[]): unknown {
  const last = values.at(-1)
  if (Array.isArray(last)) return JSON.stringify(last)
  return isRecord(last) ? merge(last) : (last ?? {})
}
