import type { Traveller } from './application'
import type { Id } from './common'

/** What applications know of a traveller's passport. */
export interface PassportHolder extends Traveller {
  idTypeName?: string
  passportId?: string
  cardEnglishName?: string
  expirationDate?: string
  nationalityName?: string
  birthday?: string
}

/** A traveller for whom prices are asked, by one travel document. */
export interface InquiryTraveller extends PassportHolder {
  documentType: string
  documentNumber: string
  chineseName?: string
  englishName?: string
  nationality?: string
  birth?: string
  gender?: string
}

/** A flight, or a stay: what one of them hasn't is empty. */
export interface InquiryLeg {
  /** "0" flight, "1" stay. */
  typeId: string
  flightType: string
  departureLocation: string
  /** Of a stay, its city. */
  destination: string
  departureDate: string
  returnDate: string
  checkInDate: string
  checkOutDate: string
}

/** People of the travel service look for prices, and answer by telephone. */
export interface Inquiry {
  checkPriceOrderUserVOList?: InquiryTraveller[]
  checkPriceOrderCityVOList?: InquiryLeg[]
  contactName?: string
  contactPhoneNumber?: string
  contactEmail?: string
  note?: string
}

/** By the number of its application: each has one. */
export interface InquiryKey {
  cid: Id
  applicationNumber: string
}
