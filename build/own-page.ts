import MagicString from 'magic-string'
import { parseAst, Visitor, type ESTree, type Plugin } from 'vite'

const RUNTIME = '/platform/page-at-work.ts'

/**
 * Code belongs to its page however long it waits. Vue does the same for a component after an `await` in its setup; here
 * every async function of the app lays its page down before each `await` and takes it up again after it. Tests play the
 * person, who is always on the page on top.
 */
export const ownPagePlugin = (src: string): Plugin => ({
  name: 'own-page',
  enforce: 'post',
  transform(code, id) {
    const isOurs =
      id.startsWith(src) && /\.(ts|vue)$|\.vue\?vue&type=script/.test(id) && !id.includes('.test.')
    if (!isOurs || !/\bawait\b/.test(code)) return undefined
    const kept = keepPages(code)
    kept.prepend(`import { keepPage as $keepPage } from ${JSON.stringify(src + RUNTIME)};`)
    return { code: kept.toString(), map: kept.generateMap({ hires: 'boundary' }) }
  },
})

type AnyFunction = ESTree.Function | ESTree.ArrowFunctionExpression
interface Frame {
  hasAwait: boolean
  /** Where the function goes on after an `await` that failed. */
  rescues: number[]
}

const OPEN = 'const $page=$keepPage();try{'
const CLOSE = '}finally{$page.end()}'

/** Insertions at one place: what is found later lies further out. */
export function keepPages(code: string): MagicString {
  const text = new MagicString(code)
  const frames: Frame[] = []
  const enter = () => void frames.push({ hasAwait: false, rescues: [] })

  const leave = (node: AnyFunction) => {
    const { hasAwait, rescues } = frames.pop()!
    if (!hasAwait) return
    for (const place of rescues) text.prependLeft(place, '$page.back();')
    if (node.body!.type === 'BlockStatement') {
      text.prependLeft(node.body!.start + 1, OPEN)
      text.appendLeft(node.end - 1, CLOSE)
    } else {
      text.prependLeft(code.lastIndexOf('=>', node.body!.start) + 2, `{${OPEN}return(`)
      text.appendLeft(node.end, `)${CLOSE}}`)
    }
  }

  new Visitor({
    FunctionDeclaration: enter,
    FunctionExpression: enter,
    ArrowFunctionExpression: enter,
    'FunctionDeclaration:exit': leave,
    'FunctionExpression:exit': leave,
    'ArrowFunctionExpression:exit': leave,
    CatchClause: ({ body }) => void frames.at(-1)?.rescues.push(body.start + 1),
    TryStatement: ({ finalizer }) => void (finalizer && frames.at(-1)?.rescues.push(finalizer.start + 1)),
    'AwaitExpression:exit'({ start, end }) {
      const frame = frames.at(-1)
      if (!frame) return
      frame.hasAwait = true
      text.prependLeft(start, '$page.back(')
      text.appendLeft(start + 'await'.length, ' $page.out(')
      text.appendLeft(end, '))')
    },
    ForOfStatement(node) {
      if (node.await) throw new Error('`for await` would lose its page: await inside a plain loop')
    },
  }).visit(parseAst(code))
  return text
}
