import type { Plugin, Rolldown } from 'vite'

/**
 * Lets the browser fetch the sub-package of the first page beside the app itself. Which page that is depends on
 * whether somebody is logged in, so a line in the page's head decides.
 */
export function firstPagePlugin(
  sessionKey: string,
  withSession: string,
  withoutSession: () => Promise<string>,
): Plugin {
  return {
    name: 'first-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      async handler(html, { bundle = {} }) {
        const files = JSON.stringify(
          [withSession, await withoutSession()].map((name) =>
            filesOf(bundle, name).filter((file) => !html.includes(file)),
          ),
        )
        const script = `try{var first=${files}[localStorage.getItem(${JSON.stringify(sessionKey)})?0:1]}catch(e){}
;(first||[]).forEach(function(file){var link=document.createElement('link');link.href=file;link.crossOrigin=''
;if(/css$/.test(file)){link.rel='preload';link.as='style'}else link.rel='modulepreload'
;document.head.appendChild(link)})`
        return [{ tag: 'script', children: script, injectTo: 'head-prepend' }]
      },
    },
  }
}

/** The package's own chunk, what it imports, and their styles; the app's entry is on its way anyhow. */
function filesOf(bundle: Rolldown.OutputBundle, packageName: string): string[] {
  const files = new Set<string>()
  const add = (fileName: string): void => {
    const chunk = bundle[fileName]
    if (chunk?.type !== 'chunk' || chunk.isEntry || files.has(`/${fileName}`)) return
    files.add(`/${fileName}`)
    for (const style of chunk.viteMetadata?.importedCss ?? []) files.add(`/${style}`)
    chunk.imports.forEach(add)
  }
  for (const chunk of Object.values(bundle)) {
    if (chunk.type === 'chunk' && chunk.moduleIds.includes(`\0virtual:pages/${packageName}`))
      add(chunk.fileName)
  }
  return [...files]
}
