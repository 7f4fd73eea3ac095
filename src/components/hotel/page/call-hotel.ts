import { sysConfigTravel } from '@env/index'
import { getLan } from '@/locales'
import { makePhoneCall } from '@/platform/device'
import { isMobileIM } from '@/utils/common'
import { refuse } from '@/utils/gates/gate'

/** One firm's people can call only from its messenger on the phone. */
export function callHotel(phone: string | undefined): void {
  if (sysConfigTravel.needsMessenger && !isMobileIM())
    refuse({ text: getLan('hotel_room_detail.isNotSupportMakePhone'), button: getLan('iKnow') })
  else if (phone) makePhoneCall(phone)
  else refuse({ text: getLan('hotel_order_details.noContactInfo'), isToast: true })
}
