/** Texts on their way into markup, and texts that people typed on their way to the server. */

const entities: Record<string, string> = { '<': '&lt;', '>': '&gt;', "'": '&#39;', '"': '&quot;' }
const escapeMarkup = (text: string): string => text.replace(/[<>'"]/g, (sign) => entities[sign]!)

/** Keeps blanks and line breaks. An entity that the text holds already is shown as its sign. */
export const htmlEncode = (text: string | null | undefined): string =>
  escapeMarkup(text ?? '')
    .replaceAll(' ', '&nbsp;')
    .replaceAll('\n', '<br>')

/** Markup of the text with each occurrence of the keyword in colour. Text and keyword may hold anything. */
export function setKeywordHighlight(
  text: string | null | undefined,
  keyword: string | null | undefined,
): string {
  if (!text || !keyword) return escapeMarkup(text ?? '')
  const literal = keyword.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
  // In a text that was escaped before, "n" must not be found inside "&nbsp;".
  const pieces = text.split(new RegExp(`(${literal}|&#?\\w+;)`))
  const highlighted = `<span style="color:#2C8DFF">${escapeMarkup(keyword)}</span>`
  return pieces.map((piece) => (piece === keyword ? highlighted : escapeMarkup(piece))).join('')
}

/** Whether the text holds a sign that free-text fields refuse. */
export const checkInputIllegal = (text: string): boolean => /[`~@#$^&*=|{}'[\]<>/￥…—]/.test(text)

/** Straight quotation marks become Chinese ones, and line breaks go. */
export const convertSpecialSymbol = (text: string): string =>
  text
    .replace(/"([^"]*)"/g, '“$1”')
    .replace(/'([^']*)'/g, '‘$1’')
    .replace(/[\r\n]/g, '')
    .replaceAll('"', '“')

/** Empties every null and every text "null", however deep, in place. */
export function convertNullValuesToEmptyString<T>(value: T): T {
  if (value === null || value === 'null') return '' as T
  if (typeof value === 'object') {
    for (const key of Object.keys(value!) as (keyof T)[])
      value[key] = convertNullValuesToEmptyString(value[key])
  }
  return value
}
