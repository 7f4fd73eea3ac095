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

/** The signs that free-text fields refuse, as people read them. The ordinary ones among them have a substitute below. */
export const checkInputIllegal = (text: string): string =>
  [...new Set(text.match(/[`~@#$^*=|{}[\]<>]/g))].join('、')

const substitutes: Record<string, string> = {
  '—': '-',
  '…': '...',
  '/': '／',
  '&': '＆',
  "'": '’',
  '￥': '¥',
  '"': '“',
}

/** Straight quotation marks become Chinese ones, line breaks a blank, and what platforms refuse a sign that they take. */
export const convertSpecialSymbol = (text: string): string =>
  text
    .replace(/([a-z])'(?=[a-z])/gi, '$1’')
    .replace(/"([^"]*)"/g, '“$1”')
    .replace(/'([^']*)'/g, '‘$1’')
    .replace(/\s*[\r\n]+\s*/g, ' ')
    .replace(/[—…/&'￥"]/g, (sign) => substitutes[sign]!)

/** Empties every null and every text "null", however deep, in place. */
export function convertNullValuesToEmptyString<T>(value: T): T {
  if (value === null || value === 'null') return '' as T
  if (typeof value === 'object') {
    for (const key of Object.keys(value!) as (keyof T)[])
      value[key] = convertNullValuesToEmptyString(value[key])
  }
  return value
}
