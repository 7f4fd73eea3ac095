/**
 * Tells the compiler which pages there are: each file `NAME.page.vue` adds its own route to `PageRoutes`. So a new page
 * is known at once, to the editor and to `vue-tsc`, and a removed one is missed.
 *
 * @type {import('@vue/language-core').VueLanguagePlugin}
 */
module.exports = () => ({
  version: 2.2,
  name: 'page-types',
  resolveEmbeddedCode(file, _, code) {
    const route = /\/src\/.+(?=\.page\.vue$)/.exec(file.replaceAll('\\', '/'))
    if (!route || !code.id.startsWith('script_')) return
    code.content.push(`\ndeclare global { interface PageRoutes { ${JSON.stringify(route[0])}: true } }\n`)
  },
})
