import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const icons = fileURLToPath(new URL('../src/styles/vant-icons.css', import.meta.url))

/**
 * Turns `import { Popup } from 'vant'` into imports of that widget and its styles alone, so that a page carries only
 * the widgets it shows. `theme` names the stylesheet that gives them the app's look, and comes with the first of them.
 */
export const vantPlugin = (theme?: string): Plugin => ({
  name: 'vant-imports',
  enforce: 'post',
  resolveId: {
    order: 'pre',
    // Widgets ask for the icon font by a path of their own.
    handler: (id, importer) =>
      id.endsWith('icon/index.css') && importer?.includes('/vant/es/') ? icons : undefined,
  },
  config: () => ({ optimizeDeps: { exclude: ['vant'] } }),
  transform(code, id) {
    if (id.includes('node_modules') || !code.includes('vant')) return undefined
    const themeImport = theme ? `import '${theme}';` : ''
    const rewritten = code.replace(/import\s*\{([^}]*)\}\s*from\s*['"]vant['"];?/g, (_, names: string) =>
      names
        .split(',')
        .map((entry) => entry.trim())
        .filter(Boolean)
        .map((entry) => {
          const [name = '', local = name] = entry.split(/\s+as\s+/)
          const folder = `vant/es/${name.replace(/(?<!^)([A-Z])/g, '-$1').toLowerCase()}`
          return `import { ${name} as ${local} } from '${folder}/index.mjs';import '${folder}/style/index.mjs';${themeImport}`
        })
        .join(''),
    )
    return rewritten === code ? undefined : { code: rewritten, map: null }
  },
})
