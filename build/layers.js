/**
 * Imports run one way, from the top of this list to its end: whoever changes a page need not think of the rest, and the
 * first page fetches nothing of the others. A lower layer that must act on a higher one offers a hook to it.
 */
const LAYERS = [
  ['main', 'services', 'start-up', 'App'],
  ['pages'],
  ['components'],
  ['mixins'],
  ['utils'],
  ['api'],
  ['request'],
  ['session', 'global-data', 'store', 'app-events'],
  ['locales'],
  ['platform'],
]
const SRC = /^.*\/src\//

/** Where a file or a folder of `src` stands; whatever has no place there belongs to none. */
const layerOf = (path) => LAYERS.findIndex((names) => names.includes(/^[\w-]+/.exec(path)?.[0]))

const noUpwardImport = {
  create(context) {
    const file = context.filename.replaceAll('\\', '/')
    const own = SRC.test(file) && !/\.(test|gallery)\./.test(file) ? layerOf(file.replace(SRC, '')) : -1
    if (own < 0) return {}

    const check = ({ source }) => {
      if (typeof source?.value !== 'string' || !/^(@\/|\.)/.test(source.value)) return
      const { pathname } = new URL(source.value.replace(/^@\//, '/src/'), `file://${encodeURI(file)}`)
      const layer = SRC.test(pathname) ? layerOf(pathname.replace(SRC, '')) : -1
      if (layer >= 0 && layer < own)
        context.report({
          node: source,
          message: `${LAYERS[own][0]} may not import from ${LAYERS[layer][0]}, which lies above`,
        })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}

export default { meta: { name: 'layers' }, rules: { 'no-upward-import': noUpwardImport } }
