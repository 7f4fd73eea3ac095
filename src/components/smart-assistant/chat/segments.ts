/** What the assistant has thought, or said. */
export interface Segment {
  type: 'think' | 'content'
  content: string
}

const HEADING = /<summary\b[^>]*>(?:[\s\S]*?<\/summary\s*>|[^<]{0,99}$)/gi
const MARK = /<(\/?)(?:think|details)\b[^>]*>/gi
const MARKS = ['<think', '</think', '<details', '</details', '<summary', '</summary']

/** Of a mark whose end is still on its way nothing shows. */
function withoutBrokenMark(text: string): string {
  const at = text.lastIndexOf('<')
  const end = text.slice(at).toLowerCase()
  const isBroken =
    at >= 0 &&
    !end.includes('>') &&
    (MARKS.some((mark) => mark.startsWith(end)) || /^<\/?(think|details|summary)\s/.test(end))
  return isBroken ? text.slice(0, at) : text
}

/**
 * Tells reasoning from the answer, also in one that is still growing. Models mark it by `think` or `details`; a mark that
 * is never closed holds for the rest.
 */
export function segmentsOf(text: string): Segment[] {
  const shown = withoutBrokenMark(text.replace(HEADING, ''))
  const found: Segment[] = []
  let [depth, from] = [0, 0]
  const add = (content: string) => {
    const type = depth ? 'think' : 'content'
    const last = found.at(-1)
    const isBlank = !content.trim()
    if (last && (isBlank || last.type === type)) last.content += content
    else if (!isBlank) found.push({ type, content })
  }
  for (const { 0: mark, 1: isEnd, index } of shown.matchAll(MARK)) {
    add(shown.slice(from, index))
    from = index + mark.length
    if (isEnd) depth = Math.max(0, depth - 1)
    else if (!mark.endsWith('/>')) depth++
  }
  add(shown.slice(from))
  return found
}
