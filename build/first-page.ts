import type { Plugin, Rolldown } from 'vite'

/**
 * Makes pages show sooner.
 *
 * - The browser fetches the files of the first one beside the app itself: a line in the head of `index.html` decides
 *   which, since that depends on whether somebody is logged in.
 * - The browser compiles all files while they arrive, and not piece by piece after a tap: for a page that opens for the
 *   first time that makes a fifth of what the phone does.
 */
export function firstPagePlugin(
  sessionKey: string,
  withSession: string,
  withoutSession: () => Promise<string>,
): Plugin {
  const packages = async () => [withSession, await withoutSession()]

  return {
    name: 'first-page',
    apply: 'build',
    enforce: 'post',
    transformIndexHtml: {
      order: 'post',
      async handler(html, { bundle = {} }) {
        const files = (await packages()).map((name) =>
          chunksOf(name, bundle)
            .flatMap(({ fileName, viteMetadata }) => [fileName, ...(viteMetadata?.importedCss ?? [])])
            .filter((file) => !html.includes(file)),
        )
        return [{ tag: 'script', children: fetchFirst(sessionKey, files), injectTo: 'head-prepend' }]
      },
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const chunk of Object.values(bundle))
          if (chunk.type === 'chunk') chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
      },
    },
  }
}

/** The chunk of a sub-package, and all that it imports. */
function chunksOf(packageName: string, bundle: Rolldown.OutputBundle): Rolldown.OutputChunk[] {
  const found = new Set<Rolldown.OutputChunk>()
  const add = (chunk: Rolldown.OutputBundle[string] | undefined): void => {
    if (chunk?.type !== 'chunk' || found.has(chunk)) return
    found.add(chunk)
    chunk.imports.forEach((fileName) => add(bundle[fileName]))
  }
  const table = `\0virtual:pages/${packageName}`
  add(Object.values(bundle).find((file) => file.type === 'chunk' && file.moduleIds.includes(table)))
  return [...found]
}

const fetchFirst = (sessionKey: string, files: string[][]): string => `
try{var first=${JSON.stringify(files)}[localStorage.getItem(${JSON.stringify(sessionKey)})?0:1]}catch(e){}
(first||[]).forEach(function(file){
var link=document.createElement('link');link.crossOrigin='';link.href='/'+file
if(/css$/.test(file)){link.rel='preload';link.as='style'}else link.rel='modulepreload'
document.head.appendChild(link)})
`
