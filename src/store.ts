import { reactive } from 'vue'
import type { Route } from '@/platform/routes'

/** What the whole app shares on the screen: the three routes that the shell opens by itself, and the colour theme. */
export const store = reactive({
  logOutRoutePath: '/src/pages/package-login/login' as Route,
  homeRoutePath: '/src/pages/package-main/index/index-travel' as Route,
  updateTipsPath: '/src/pages/package-update/update-tips/update-tips' as Route,
  activeTheme: 'lum-blue',
})

/** With a route in the user-centre's login package, logging out goes to the user centre. */
export function setLogOutRoutePath(path: Route): void {
  store.logOutRoutePath = path
}

export function setTheme(theme: string): void {
  store.activeTheme = theme
}
