import { reactive } from 'vue'
import { globalData } from '@/global-data'
import type { Route } from '@/platform/routes'

/** What the whole app shares on the screen: the three routes that the shell opens by itself, and the colour theme. */
export const store = reactive({
  /** The user centre's where the platform runs as micro-services. */
  logOutRoutePath: (globalData.rtqMicroName
    ? '/src/pages/package-login-rtq/login'
    : '/src/pages/package-login/login') as Route,
  homeRoutePath: '/src/pages/package-main/index/index-travel' as Route,
  updateTipsPath: '/src/pages/package-update/update-tips/update-tips' as Route,
  activeTheme: 'lum-blue',
})

export function setTheme(theme: string): void {
  store.activeTheme = theme
}
