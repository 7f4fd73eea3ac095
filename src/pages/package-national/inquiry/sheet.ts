/*
 * Holds what a person enters for an inquiry and turns it into the request and back. A sheet starts
 * empty, from an application or from an earlier inquiry. The functions that change the flights
 * return new values for the caller to merge, whereas the contact rows write straight into the
 * sheet. The steps each look for one objection and depend partly on their order, and the request
 * is built from copies. Two inquiries can be compared by what was entered, apart from whatever
 * else their travellers carry.
 */
import type { TravelApply } from '@/api/records/application'
import type { Inquiry, InquiryLeg, InquiryTraveller } from '@/api/records/inquiry'
import type { User } from '@/api/records/people'
import { isEmail, type Step } from '@/components/form/checks'
import { findMissing, type FormRow } from '@/components/form/rows'
import { getLan, textsOf } from '@/locales'
import { compare } from '@/utils/compare-stored'
import { addDay, getNowFormatDate } from '@/utils/DateUtil'
import { isMobile, plainMobile } from '@/utils/phone-numbers'
import {
  flightRows,
  flightTypes,
  isFlight,
  isStay,
  newFlight,
  newStay,
  returnDateOf,
  stayRows,
  validDates,
} from './legs'

/** What people of the travel service are asked for: whose flights and stays, and whom they call back. */
export interface Sheet {
  travellers: InquiryTraveller[]
  /** One for all flights; none for an inquiry about stays alone. */
  flightType: string
  /**
   * Each flight repeats the flightType of the sheet, because the rows and returnDateOf look only
   * at the leg. Whoever changes one has to change the other, as withFlightType does.
   */
  flights: InquiryLeg[]
  stays: InquiryLeg[]
  contactName: string
  contactPhone: string
  contactEmail: string
  remark: string
}

export const emptySheet = (): Sheet => ({
  travellers: [],
  flightType: flightTypes.round,
  flights: [],
  stays: [],
  contactName: '',
  contactPhone: '',
  contactEmail: '',
  remark: '',
})

// ---- filling it ----

export function sheetOfApplication(
  { startCity = '', endCity: destination = '', startDate, endDate }: TravelApply,
  travellers: InquiryTraveller[],
  user: User | null | undefined,
): Sheet {
  // Flight and stay share these days, so a start that is over moves both: on 10 May, an
  // application from 9 May to 1 June gives 10 and 11 May for each.
  const [start, end] = validDates(startDate, endDate)
  const flight = { departureLocation: startCity, destination, departureDate: start, returnDate: end }
  return {
    ...emptySheet(),
    travellers,
    flights: [newFlight(flightTypes.round, flight)],
    stays: [newStay({ destination, checkInDate: start, checkOutDate: end })],
    contactName: user?.userCnName ?? '',
    contactPhone: String(user?.mobilePhone ?? ''),
    contactEmail: user?.email ?? '',
  }
}

export const flightsOf = ({ checkPriceOrderCityVOList: legs = [] }: Inquiry): InquiryLeg[] =>
  legs.filter(isFlight)
export const staysOf = ({ checkPriceOrderCityVOList: legs = [] }: Inquiry): InquiryLeg[] =>
  legs.filter(isStay)

export function sheetOfInquiry(inquiry: Inquiry): Sheet {
  const flights = flightsOf(inquiry)
  // The last flight decides for all of them. An inquiry about stays alone gets an empty type, for
  // which withFlight puts in a round journey once a flight is added.
  const flightType = flights.at(-1)?.flightType ?? ''
  return {
    travellers: inquiry.checkPriceOrderUserVOList ?? [],
    flightType,
    flights: flights.map((flight) => {
      const [departureDate, returnDate] = validDates(flight.departureDate, flight.returnDate)
      // The common type follows the spread, so it replaces whatever type the leg brought along.
      return newFlight(flightType, { ...flight, flightType, departureDate, returnDate })
    }),
    stays: staysOf(inquiry).map((stay) => {
      const [checkInDate, checkOutDate] = validDates(stay.checkInDate, stay.checkOutDate)
      return newStay({ ...stay, checkInDate, checkOutDate })
    }),
    contactName: inquiry.contactName ?? '',
    contactPhone: inquiry.contactPhoneNumber ?? '',
    contactEmail: inquiry.contactEmail ?? '',
    remark: inquiry.note ?? '',
  }
}

// ---- working on it ----

/** Only a journey with several legs has more than one; its second begins where the first ends, a day later. */
export function withFlightType(
  { flights }: Sheet,
  flightType: string,
): Pick<Sheet, 'flightType' | 'flights'> {
  const isMultiple = flightType === flightTypes.multiple
  // Changing to a single or round journey drops every flight but the first, and changing back
  // doesn't restore them.
  const legs = isMultiple ? [...flights] : flights.slice(0, 1)
  if (isMultiple && legs.length < 2) {
    // After a flight to 东京 on 2026-05-31, the new leg departs from 东京 on 2026-06-01. A missing day
    // stays missing, and without any flight the new leg is blank.
    const { destination: departureLocation = '', departureDate: day = '' } = legs.at(-1) ?? {}
    legs.push(newFlight(flightType, { departureLocation, departureDate: day && addDay(day, 1) }))
  }
  // The legs are copied, so the flights of the sheet that was passed in keep their old type.
  // Return days are carried along, whatever the type.
  return { flightType, flights: legs.map((flight) => ({ ...flight, flightType })) }
}

/**
 * Adds a flight without asking takesFlight; that is left to the caller.
 */
export const withFlight = (sheet: Sheet): Pick<Sheet, 'flightType' | 'flights'> => {
  const flightType = sheet.flightType || flightTypes.round
  return { flightType, flights: [...sheet.flights, newFlight(flightType)] }
}
/** A journey there and back is one entry. */
export const takesFlight = ({ flightType, flights }: Sheet): boolean =>
  !flights.length || flightType === flightTypes.multiple

const text = textsOf('nationalInquiry')

/**
 * What is typed is stored as it is, spaces included. The checks for blank fields and toInquiry do
 * the trimming, so the text doesn't change while somebody is typing.
 */
export const contactRows: FormRow<Sheet>[] = [
  {
    name: 'contactName',
    label: () => text('contactName'),
    text: (sheet) => sheet.contactName,
    write: (sheet, typed) => (sheet.contactName = typed),
  },
  {
    name: 'contactPhone',
    label: () => text('contactPhone'),
    isRequired: true,
    text: (sheet) => sheet.contactPhone,
    write: (sheet, typed) => (sheet.contactPhone = typed),
    keyboard: 'tel',
  },
  {
    name: 'contactEmail',
    label: () => text('contactEmail'),
    text: (sheet) => sheet.contactEmail,
    write: (sheet, typed) => (sheet.contactEmail = typed),
  },
  {
    name: 'remark',
    label: () => text('remarkLabel'),
    placeholder: () => text('remarkPlaceholder'),
    text: (sheet) => sheet.remark,
    write: (sheet, typed) => (sheet.remark = typed),
    keyboard: 'lines',
    maxlength: 200,
  },
]

// ---- sending it ----

const lacksTravellers: Step<Sheet> = ({ travellers }) =>
  !travellers.length && { text: text('selectTraveler'), field: 'travellers' }
export const lacksDocument = ({ documentNumber }: InquiryTraveller): boolean => !documentNumber
const lacksDocuments: Step<Sheet> = ({ travellers }) =>
  travellers.some(lacksDocument) && { text: text('certificateEmpty'), field: 'travellers' }
const lacksLegs: Step<Sheet> = ({ flights, stays }) =>
  !flights.length && !stays.length && { text: '请添加机票或酒店行程', field: 'flights' }

/**
 * Reports the earliest leg that lacks something. The position passed to the row builder ends up in
 * the field's name and, plus one, in the message, so it must be the position in the list that is
 * shown.
 */
const firstMissing = (legs: InquiryLeg[], rowsOf: typeof flightRows) =>
  legs.map((one, at) => findMissing(rowsOf(at), one)).find((missing) => !!missing)
const lacksFlightDetails: Step<Sheet> = ({ flights }) => firstMissing(flights, flightRows)
const lacksStayDetails: Step<Sheet> = ({ stays }) => firstMissing(stays, stayRows)

/** A journey may have become one there and back after its days were chosen. */
const returnsTooEarly: Step<Sheet> = ({ flights }) => {
  // For journeys other than round ones returnDateOf gives an empty text, so a leftover return day
  // of 2026-05-30 doesn't block a single flight on 2026-05-31. Returning on the day of departure
  // passes.
  const at = flights.findIndex((leg) => returnDateOf(leg) && returnDateOf(leg) < leg.departureDate)
  return at >= 0 && { text: text('endDateError'), field: `flight-${at}-returnDate` }
}

/** The sheet may have stood open for days. */
const beginsTooEarly: Step<Sheet> = ({ flights, stays }) => {
  // An empty day sorts before today and would count as over, so missing days have to be caught by
  // an earlier step.
  const isOver = (day: string) => day < getNowFormatDate()
  const flight = flights.findIndex(({ departureDate }) => isOver(departureDate))
  const stay = stays.findIndex(({ checkInDate }) => isOver(checkInDate))
  // A position of -1 means that none is over. Flights take precedence over stays, and if both are
  // -1 the field built here is never used, because the result is false.
  const field = flight < 0 ? `stay-${stay}-checkInDate` : `flight-${flight}-departureDate`
  return Math.max(flight, stay) >= 0 && { text: getLan('travel_apply_change.dateMoreThanToday'), field }
}

const lacksPhone: Step<Sheet> = ({ contactPhone: phone }) => {
  const field = 'contactPhone'
  // Nothing but spaces counts as missing, not as a malformed number.
  if (!phone.trim()) return { text: text('contactPhoneEmpty'), field }
  return !isMobile(phone) && { text: text('phoneFormatError'), field }
}
/**
 * An address is optional. Spaces around it are ignored, as they are cut off before sending too.
 */
const hasWrongEmail: Step<Sheet> = ({ contactEmail: email }) =>
  !!email.trim() && !isEmail(email.trim()) && { text: text('emailFormatError'), field: 'contactEmail' }

/**
 * The order decides which objection comes first when several apply. Both steps for missing details
 * must stay ahead of beginsTooEarly, which can't tell an empty day from a past one.
 */
export const inquirySteps: readonly Step<Sheet>[] = [
  lacksTravellers,
  lacksDocuments,
  lacksLegs,
  lacksFlightDetails,
  lacksStayDetails,
  beginsTooEarly,
  returnsTooEarly,
  lacksPhone,
  hasWrongEmail,
]

/**
 * The sheet is left as it was: return days are blanked and contact fields tidied in the new
 * objects only. The remark goes out untrimmed.
 */
export const toInquiry = (sheet: Sheet): Inquiry => ({
  // An application's travellers bring the number of their identity card along.
  checkPriceOrderUserVOList: sheet.travellers.map((traveller) => ({
    ...traveller,
    idTypeName: traveller.documentType,
    idNumber: traveller.documentNumber,
  })),
  checkPriceOrderCityVOList: [
    ...sheet.flights.map((flight) => ({ ...flight, returnDate: returnDateOf(flight) })),
    ...sheet.stays,
  ],
  contactName: sheet.contactName.trim(),
  contactPhoneNumber: plainMobile(sheet.contactPhone),
  contactEmail: sheet.contactEmail.trim(),
  note: sheet.remark,
})

/** What its writer has typed and chosen; of travellers, platforms tell more. */
export const factsOf = ({
  checkPriceOrderUserVOList: travellers = [],
  checkPriceOrderCityVOList,
  contactName,
  contactPhoneNumber,
  contactEmail,
  note,
}: Inquiry) => ({
  checkPriceOrderUserVOList: travellers.map(({ userId, documentNumber }) => ({ userId, documentNumber })),
  checkPriceOrderCityVOList,
  contactName,
  contactPhoneNumber,
  contactEmail,
  note,
})
/**
 * Two absent inquiries are the same, and an absent one never equals one that is there. Once the
 * first test has passed and one exists, other exists too, which is what the assertion relies on.
 * Of the travellers only userId and documentNumber count, so another spelling of a name makes no
 * difference.
 */
export const isSameInquiry = (one: Inquiry | null | undefined, other: typeof one): boolean =>
  !one === !other && (!one || compare(factsOf(one), factsOf(other!)) === 'same')
