const { existsSync, readdirSync, readFileSync, writeFileSync } = require('node:fs')
const { join, parse } = require('node:path')

const folder = join(__dirname, '../src/locales/zh-CN')
const list = join(folder, '../files.ts')

/**
 * The compiler can't read a folder, so this names the files with texts to it. The list is written anew whenever types are
 * checked or an editor looks at a view; it is no part of the project, or everybody who adds texts would edit it.
 *
 * @type {import('@vue/language-core').VueLanguagePlugin}
 */
module.exports = () => {
  listFiles()
  return {
    version: 2.2,
    name: 'text-types',
    resolveEmbeddedCode(_file, _view, { id }) {
      if (id.startsWith('script_')) listFiles()
    },
  }
}

function listFiles() {
  const lines = readdirSync(folder).map((file) => {
    const name = JSON.stringify(parse(file).name)
    return `  ${name}: typeof import('./zh-CN/${file}')\n`
  })
  const text = `export interface Files {\n${lines.join('')}}\n`
  if (!existsSync(list) || readFileSync(list, 'utf8') !== text) writeFileSync(list, text)
}
