import type { App } from 'vue'
import { initServiceConfig } from '@/utils/login/service-config'
import { checkPerson } from '@/mixins/session-user'
import { goToUpdate, gotoLogin } from '@/mixins/travelMixin'
import { restartApp } from '@/platform/device'
import { TransportError } from '@/platform/request'
import { installRequestReactions } from '@/request'
import { onOwnerChanged } from '@/session'
import { ErrorManager } from '@/utils/ErrorManager'
import { followNotifications } from '@/utils/common/push-alias'
import { withLoading } from '@/utils/ModalsManager'
import { invalidSession, requestInterceptor, setSecurity } from '@/utils/interceptor'

/** When a page has nothing to add to one, it ends here. It has been shown, and its answer may hold secrets. */
const isFailedRequest = (reason: unknown): boolean =>
  !(reason instanceof Error) || reason instanceof TransportError

/** Wires what acts from below: failing requests, lost sessions and errors reach the floors above them here. */
export function installServices(app: App): void {
  const errors = new ErrorManager()
  app.config.errorHandler = (error) => {
    if (isFailedRequest(error)) return
    console.error(error)
    errors.jsError(error)
  }
  window.addEventListener('error', ({ error }) => errors.jsError(error))
  window.addEventListener('unhandledrejection', (event) => {
    if (isFailedRequest(event.reason)) event.preventDefault()
    else errors.jsError(event.reason)
  })

  installRequestReactions({
    sessionEnded: () => gotoLogin({ tellServer: false }),
    loggedOut: invalidSession,
    personDoubted: checkPerson,
    serviceDown: () => goToUpdate(),
    reportFailure: (failure) => errors.serviceError(failure),
    askForSecurity: setSecurity,
  })
  requestInterceptor()
  onOwnerChanged({
    waitFor: withLoading,
    // As in the window where it ended: what somebody was writing here waits for its owner, too.
    leave: () => gotoLogin({ tellServer: false }),
    startAnew: restartApp,
  })

  void followNotifications()
  void initServiceConfig()
  void setSecurity()
}
