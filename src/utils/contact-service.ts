import { sysConfigTravel } from '@env/index'
import { getLan } from '@/locales'
import { makePhoneCall } from '@/platform/device'
import { isMobileIM } from './common'
import { refuse } from './gates/gate'

/** Calls the given number, or the hotline; false where the host app can't make calls. */
export function handleContactService(phone?: string): boolean {
  if (sysConfigTravel.integrationMode === 'pel' && !isMobileIM()) {
    return refuse({ text: getLan('feedback_index.isNotSupportKeFuPhone'), button: getLan('iKnow') })
  }
  makePhoneCall(phone || sysConfigTravel.serviceMobile)
  return true
}
