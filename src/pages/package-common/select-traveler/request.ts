import type { Traveller } from '@/api/records/application'
import type { BookedOrder } from '@/components/application/booked-orders'
import { objectionToNumber } from '@/components/application/travellers'
import { format, getLan, textsOf } from '@/locales'
import { isOn } from '@/utils/commonUtil'

const text = textsOf('select_traveler')

/** What the opener of the page says. */
export interface TravellerRequest {
  /** Who has been chosen so far. */
  defaultTraveler?: readonly Traveller[]
  /** Who asks; only some of them make a difference. */
  fromPage?:
    | 'apply'
    | 'applyChange'
    | 'onsiteDispstch'
    | 'recuperateApply'
    | 'flightBook'
    | 'hotelBook'
    | 'trainBook'
    | 'subsidy'
    | 'userAgent'
    | 'userPrePayAgent'
  /** Only colleagues of the chosen one's rank. */
  showSameRank?: boolean | string
  canSelectMaxCount?: number
  /** One budget pays: all must share a cost centre. */
  budgetControl?: boolean
  /** An application in effect is changed; whoever has orders for it stays. */
  isChangeModifyMode?: boolean
  applyOrderList?: readonly BookedOrder[]
  isEmergency?: boolean
  isSelectRecuperationTraveler?: boolean
  placeholderTip?: string
  navBarTitle?: string
  selectedTitle?: string
}

export const isAgentRequest = ({ fromPage }: TravellerRequest): boolean =>
  fromPage === 'userAgent' || fromPage === 'userPrePayAgent'
export const isSameRank = ({ showSameRank }: TravellerRequest): boolean => isOn(showSameRank)
/** Whoever sends a new application is asked the same of its people once more: nobody has to wait for it before. */
export const isAskedAgain = ({ fromPage, isChangeModifyMode }: TravellerRequest): boolean =>
  !isChangeModifyMode && !!fromPage && ['apply', 'onsiteDispstch', 'recuperateApply'].includes(fromPage)
/** A new choice takes the old one's place. */
export const isForOne = ({ isEmergency, isSelectRecuperationTraveler }: TravellerRequest): boolean =>
  !!isEmergency || !!isSelectRecuperationTraveler

/** Where people are chosen for something else than a trip, the page has another title, and fewer rules hold. */
export const titleOf = ({ navBarTitle, fromPage }: TravellerRequest): string | undefined =>
  navBarTitle || (fromPage === 'subsidy' ? text('selectPayee') : undefined)

export const selectedTitleOf = ({ selectedTitle, fromPage }: TravellerRequest): string =>
  selectedTitle || (fromPage === 'subsidy' ? text('selectedPayee') : '已选出行人')

export const emptyTextOf = (request: TravellerRequest): string => {
  if (request.fromPage === 'subsidy') return '未选择收款人'
  return isAgentRequest(request) ? '未选择报账员' : '未选择出行人'
}

/** The company's own people, or those from outside; only some may choose between the two. */
export const origins = ['本单位', '非本单位'] as const

export function placeholderOf(request: TravellerRequest, origin: number | undefined): string {
  if (origin !== undefined) return `可搜索${origins[origin]}人员`
  if (request.placeholderTip) return request.placeholderTip
  return isSameRank(request) ? '可搜索添加同职级人员' : '可通过搜索添加其他部门人员'
}

/** Why the choice can't be handed over as it is. */
export function objectionToChoice(request: TravellerRequest, count: number): string | undefined {
  const { fromPage, canSelectMaxCount: most = -1 } = request
  if (!count) {
    if (fromPage === 'subsidy') return '请选择收款人'
    if (titleOf(request) && isAgentRequest(request)) return '请选择报账员'
    return getLan('travel_apply.tipsMessage.travelApplyUsersTips')
  }
  if (most > 0 && count > most)
    return isSameRank(request)
      ? `单次预订最多${most}人，可分多笔订单提交`
      : format(getLan('passenger_select.overMaxSizeSelect'), [most])
  const isApplication = fromPage === 'apply' || fromPage === 'applyChange'
  return isApplication ? objectionToNumber(count) : undefined
}
