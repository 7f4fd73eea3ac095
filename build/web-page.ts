import { fileURLToPath } from 'node:url'
import { build, type InlineConfig, type Plugin, type Rolldown } from 'vite'

/**
 * A web page of our own beside the app. It has files of its own, though it is made of the same sources: with the app's it
 * would fetch, and start, the app.
 */
export function webPagePlugin(folder: string, config: () => InlineConfig): Plugin {
  return {
    name: `web-page:${folder}`,
    apply: 'build',
    async generateBundle() {
      const made = await build({
        ...config(),
        root: fileURLToPath(new URL('..', import.meta.url)),
        configFile: false,
        publicDir: false,
        logLevel: 'error',
        // Wherever the page lies, its files lie beside it.
        base: './',
        build: {
          write: false,
          assetsDir: folder,
          modulePreload: { polyfill: false },
          rolldownOptions: { input: `${folder}/index.html` },
        },
      })
      for (const file of (made as Rolldown.RolldownOutput).output)
        this.emitFile({
          type: 'asset',
          fileName: file.fileName,
          source: file.type === 'chunk' ? file.code : file.source,
        })
    },
  }
}
