/*
 * Lists the ways to reach the customer service: the main number first, then a spare number and the
 * online service where the settings have them. Each call builds the list anew and asks again
 * whether the online service is open.
 */
import { sysConfigTravel } from '@env/index'
import { getLan } from '@/locales'
import { isOnlineServiceOpen } from '@/utils/online-service'

/** A way to reach the customer service. */
export interface ServiceContact {
  id: 1 | 2 | 3
  name: string
  /**
   * For id 3 this is a translated text, not a number to dial.
   */
  phone: string
  icon: string
  /** Whoever has dialled it presses 1 next. */
  isTransfer: boolean
}

export function serviceContacts(): ServiceContact[] {
  const { serviceMobile, serviceMobileSpare, hotlineTransfers } = sysConfigTravel
  const call: ServiceContact = {
    id: 1,
    name: getLan('feedback_index.phoneService'),
    phone: serviceMobile,
    icon: 'icon-icon-lianxishangjia',
    isTransfer: hotlineTransfers,
  }
  const contacts = [call]
  if (serviceMobileSpare) contacts.push({ ...call, id: 2, phone: serviceMobileSpare, isTransfer: false })
  if (sysConfigTravel.hasOnlineService && isOnlineServiceOpen())
    contacts.push({
      id: 3,
      name: getLan('feedback_index.onLineService'),
      phone: getLan('feedback_index.serviceTip'),
      icon: 'icon-a-zu6671',
      isTransfer: false,
    })
  return contacts
}
