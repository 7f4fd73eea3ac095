import MarkdownIt from 'markdown-it'

/** Line breaks and bare addresses mean what they look like. Markup of its own goes through `RichText`, as all this does. */
const markdown = new MarkdownIt({ html: true, linkify: true, breaks: true })
const { rules } = markdown.renderer
// A wide table scrolls within its bubble.
rules.table_open = () => '<div class="wide-table"><table>'
rules.table_close = () => '</table></div>'

/** The markup of each paragraph, list or table: of a text that grows, only the last one changes. */
export function blocksOf(source: string): string[] {
  const env = {}
  const tokens = markdown.parse(source, env)
  const blocks: string[] = []
  let from = 0
  tokens.forEach(({ level, nesting }, index) => {
    if (level > 0 || nesting > 0) return
    blocks.push(markdown.renderer.render(tokens.slice(from, index + 1), markdown.options, env))
    from = index + 1
  })
  return blocks
}
