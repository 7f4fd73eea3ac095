import type { Id } from '@/api/records/common'
import { inLink } from '@/components/private-activity/partner-link'
import type { Amount } from '@/utils/money'

/** A partner's activity that somebody has booked. Its details are the partner's to show. */
export interface ActivityOrder {
  id: Id
  productName?: string
  /** In words. */
  orderStatus?: string
  bookedTime?: string
  travelCount?: Id
  startDate?: string
  totalAmount?: Amount
  orderNum?: string
  detailUrl?: string
  /** Holds what the partner wants to be told, as a list behind "params=". */
  articleUrl?: string
}

interface Parameter {
  type?: string
  key?: string
  value?: unknown
}

const MARK = 'params='

/** Partners write it with single quotes. */
function parametersIn(articleUrl = ''): Parameter[] {
  const at = articleUrl.indexOf(MARK)
  if (at < 0) return []
  try {
    const list: unknown = JSON.parse(articleUrl.slice(at + MARK.length).replaceAll("'", '"'))
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/** `token` tells the partner who comes. */
export function activityLink(
  { detailUrl = '', articleUrl, orderNum }: ActivityOrder,
  token: string,
  time: number,
): string {
  const told = parametersIn(articleUrl).map(({ type, key, value }) =>
    type === 'dynamic' ? `mpuic=${inLink(token)}` : `${inLink(key)}=${inLink(value)}`,
  )
  const query = [...told, `orderNum=${inLink(orderNum)}`, `timestamp=${time}`].join('&')
  return `${detailUrl}${detailUrl.includes('?') ? '&' : '?'}${query}`
}
