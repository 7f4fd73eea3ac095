import type { TravelApply } from './application'
import type { CostAttribution, Id, InCompany } from './common'
import type { BillCostCenter } from './flight-booking'
import type {
  HotelDetail,
  HotelGuestWithStandard,
  HotelProduct,
  HotelQuery,
  HotelRoom,
  HotelRow,
} from './hotel'

/** What goes from page to page, from the list to the order form, and what the form sends. */

/** The hotel that was tapped. Who books again knows little more than its id. */
export interface ChosenHotel extends Partial<HotelRow> {
  hotelId: Id
  hotelName: string
  /** The city of the search. */
  cityRealId?: Id
  /** 1: booked again, 2: a stay that goes on. */
  bookAgain?: Id
}

/** What the pages of one hotel are opened with. A flag that doesn't apply is missing. */
export interface HotelRoomEntry {
  hotelObjToDetail: ChosenHotel
  /** Its days, people and standards change with what is chosen there. */
  hotelFilterParamToDetail: Partial<HotelQuery>
  applyOrder?: TravelApply
  /** Begins with what is within the standard. */
  isMatchStandard?: boolean
  /** What a night may cost, as far as the page before knows: it shows until the hotel's own standard is there. */
  lowestTerm?: Id
  /** Somebody who needs an application looks round without one: nothing can be booked. */
  isOnlyQuery?: boolean
  isEmergencyQuery?: boolean
  isHourRoom?: boolean
  /** Begins with the agreements. */
  isProtocol?: boolean
  /** The hotel of an order is only looked at. */
  onlyCheckHotel?: boolean
  rebookData?: RebookedStay
  isBookAgain?: boolean
}

/** The earlier stay that is repeated, or goes on. */
export interface RebookedStay {
  orderId?: Id
  hotelId?: Id
  roomName?: string
  bedType?: string
  breakfastDesc?: string
  productType?: string
  totalAmount?: Id
  /** Its nights. */
  rebookLiveCount?: Id
  /** 1: two shared the room. */
  isChummage?: Id
  source?: string
  cancelRule?: string
  sellChannels?: Id
  checkinDate?: string
  checkoutDate?: string
}

/** The rate that was chosen. */
export interface ChosenRoom {
  room: HotelRoom
  product: HotelProduct
  /** The hotel's. */
  image?: string
  hotelPhone?: string
  checkiner?: { cid?: Id; userId?: Id }
  /** Of whoever is logged in. */
  currentRank?: { isApplyRelation?: Id }
  /** The kind of invoice is shown. */
  isDisInvoice?: boolean
  isOnlyQuery?: boolean
  isEmergencyQuery?: boolean
  /** It is booked against one. */
  hasApplication?: boolean
  isOverStandar?: boolean
  /** What is above the standard is paid by the traveller. */
  isOverStandarSelfPay?: boolean
}

/** What the order form is opened with. */
export interface HotelOrderEntry {
  hotelRoom: ChosenRoom
  hotelDetail: HotelDetail & { cityRealId?: Id; stars?: Id; longitude?: Id; latitude?: Id }
  filterParams: Partial<HotelQuery>
  applyOrder?: TravelApply
  isBookAgain?: boolean
  isHourRoom?: boolean
  hotelInfo?: ChosenHotel
}

/** What is sent to book, and before that to each check. The amounts are those of one room. */
export interface HotelBooking {
  hotelOrderData: HotelStayData
  orderCreate: HotelOrderCreate
  orderCreateDetails: HotelAttribution

  // Told to the workflow engine.
  kvxToken?: string
  processDefName?: string
  nextTaskAssignments?: unknown
  opinion?: string
  bizDataModel?: unknown
}

export interface HotelGuestOfOrder {
  checkinerName?: string
  checkinerPhone?: string
  idNumber?: string
  /** The person's. */
  id?: Id
  creditFraction?: Id
}

/** The stay as the supplier wants it. An order keeps it as its `orderData`. */
export interface HotelStayData extends InCompany, CostAttribution {
  cname?: string
  productId?: Id
  roomTypeId?: Id
  productType?: string
  sellChannels?: Id
  breakfastDesc?: string
  supportSpecialInvoice?: Id | boolean
  checkinDate?: string
  checkoutDate?: string
  roomCount?: number
  arrivalEarlyTime?: string
  arrivalLateTime?: string
  totalAmount?: Id
  originPrice?: Id
  actTotalAmount?: Id
  comPayAmount?: Id
  personPayAmount?: Id
  hotelId?: Id
  hotelName?: string
  source?: string
  roomName?: string
  bedType?: string
  supplierCode?: string
  rateplanCode?: string
  contactName?: string
  contactPhone?: string
  contactEmail?: string
  /** Empty for several travellers. */
  checkiners?: HotelGuestOfOrder[]
  /** Markup. */
  cancelRule?: string
  /** When it is sent, the words for it; of an order "1": it can't be given back. */
  canCancel?: string
  feeRate?: Id
  hotelPhone?: string
  isCostShare?: Id
  picture?: string
  /** 0 by the night, 1 by the hour, 3 a long stay. */
  hotelRoomType?: Id
  hourlyRoomDetail?: { startTime: string; endTime: string }
  /** 1: within the season. */
  isFullyIncluded?: Id
  cityControlOption?: Id
  checkinTime?: string
  checkoutTime?: string
  /** 1: rooms are shared. */
  isChummage?: Id
  emergencyResaon?: string

  // Only of an order.
  bookedName?: string
  bookedPhone?: string
  endDate?: string
}

export interface HotelOrderCreate extends InCompany, CostAttribution {
  userId: Id
  /** 1: a hotel. */
  typeId: 1
  /** Nights. */
  liveCount?: Id
  applyId?: Id
  overproofReason?: string
  chaibiaoDiscount?: Id
  hotelName?: string
  source?: string
  stars?: Id
  address?: string
  phone?: string
  baiduLon?: Id
  baiduLat?: Id
  sellChannels?: Id
  servicesFee?: Id
  roomName?: string
  aCityName?: string
  aCityId?: Id
  isDifferentCity?: Id
  reason?: string
  remark?: string
  alipayType?: string
  passengerList?: BookedGuest[]
  costItemID?: Id
  travelType?: string
  travelTypeId?: Id
  actTotalAmount?: Id
  comPayAmount?: Id
  personPayAmount?: Id
  originalPrice?: Id
  auditUserList?: { userId?: Id }[]
  billCostCenters?: BillCostCenter[]
  /** Attachments, as Base64. */
  pictureData?: string[]
  ishareCostCenter?: Id
  isCostShare?: Id
  corpPayType?: Id
  isEmergency?: Id
  replaceUserId?: Id
  replaceRankId?: Id
  /** 1: there were rooms within the standard. */
  overApprovalFlg?: Id
}

export interface BookedGuest extends HotelGuestWithStandard {
  isOver?: boolean | Id
  isDifferentCity?: Id
  auditUserList?: { userId?: Id }[]
  /** People with the same number share a room. */
  roomNo?: string
  costPercentage?: number
}

/** To what the stay is booked. */
export interface HotelAttribution extends CostAttribution {
  costItemID?: Id
}
