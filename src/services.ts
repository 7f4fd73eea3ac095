import type { App } from 'vue'
import { initServiceConfig } from '@/mixins/service-config'
import { goToUpdate, gotoLogin } from '@/mixins/travelMixin'
import { TransportError } from '@/platform/request'
import { installRequestReactions } from '@/request'
import { ErrorManager } from '@/utils/ErrorManager'
import { requestInterceptor, setSecurity } from '@/utils/interceptor'

/** Wires what acts from below: failing requests, lost sessions and errors reach the floors above them here. */
export function installServices(app: App): void {
  const errors = new ErrorManager()
  app.config.errorHandler = (error) => {
    console.error(error)
    errors.jsError(error)
  }
  window.addEventListener('error', ({ error }) => errors.jsError(error))
  window.addEventListener('unhandledrejection', (event) => {
    // Failed requests end here when a page has nothing to add: they have been shown, and their answers may hold secrets.
    if (event.reason instanceof Error && !(event.reason instanceof TransportError))
      errors.jsError(event.reason)
    else event.preventDefault()
  })

  installRequestReactions({
    sessionEnded: () => gotoLogin({ tellServer: false }),
    serviceDown: () => goToUpdate(),
    reportFailure: (failure) => errors.serviceError(failure),
  })
  requestInterceptor()

  void initServiceConfig()
  void setSecurity()
}
