import { reactive } from 'vue'

/** What the whole app shares on the screen: the three routes that the shell opens by itself, and the colour theme. */
export const store = reactive({
  logOutRoutePath: '/src/pages/package-login/login',
  homeRoutePath: '/src/pages/package-main/index/index-travel',
  updateTipsPath: '/src/pages/package-update/update-tips/update-tips',
  activeTheme: 'lum-blue',
})

/** With a route in the user-centre's login package, logging out goes to the user centre. */
export function setLogOutRoutePath(path: string): void {
  store.logOutRoutePath = path
}

export function setTheme(theme: string): void {
  store.activeTheme = theme
}
