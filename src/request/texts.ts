/** Addresses carry passwords and tokens behind the "?". */
export const withoutQuery = (url: string): string => url.split('?')[0] ?? ''

/** A bare id of more digits than a number can hold stays a text. */
export const parseJson = (text: string): unknown => (/^\d{16,}$/.test(text) ? text : JSON.parse(text))

/** The value of a JSON text; any other text is a value itself. */
export function valueOf(text: string): unknown {
  try {
    return parseJson(text)
  } catch {
    return text
  }
}
