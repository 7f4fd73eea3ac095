import type { Member } from '../area.ts'
import { papersOf } from '../state/certificates.ts'
import { airports, type Quote } from '../state/flights.ts'
import { findPerson, type Person } from '../state/people.ts'
import type { Sent } from './flight-orders.ts'
import { isIdentityNumber } from './personal-numbers.ts'

type Passenger = NonNullable<Sent['passengerList']>[number]

const PASSPORT = '3'
/** Clients name it by 0, too, or not at all. */
const identityCard = { idType: '1', names: ['', '0', '1'] }
const isByIdentityCard = ({ idType }: Passenger): boolean => identityCard.names.includes(String(idType ?? ''))

/** By what somebody flies, as the ticket has it. */
export const paperOf = (passenger: Passenger, person: Person) => ({
  idType: isByIdentityCard(passenger) ? identityCard.idType : String(passenger.idType),
  idNumber: passenger.idNumber ?? person.idNumber,
})

/** Years, months and days without zeros in front; what never expires has a word, which sorts behind all of them. */
const sortable = (date: string): string => date.replace(/\b\d\b/g, '0$&').replaceAll('-', '')

/** 香港, 澳门 and 台湾: on the way there and back, permits are looked at before people board. */
const near = ['HKG', 'MFM', 'TPE']
const isNear = (port: string): boolean => near.includes(port) || airports.some((one) => one.port === port)

/** Abroad people fly by a passport that is good until they land, within the country by any paper under its true name. */
export function objectionToPapers(
  { passengerList = [] }: Sent,
  { flight }: Quote,
  { platform }: Member,
): string | undefined {
  for (const passenger of passengerList) {
    const { userId, idType, idNumber } = passenger
    const hasNoCard = !isIdentityNumber(findPerson(platform, String(userId))?.idNumber ?? '')
    if (!flight.isInternational) {
      if (hasNoCard && isByIdentityCard(passenger)) return '证件类型与证件号码不一致'
      continue
    }
    const paper = papersOf(platform)
      .get(String(userId))
      ?.certificates.find((one) => one.idType === String(idType) && one.idNumber === idNumber)
    if (paper && sortable(paper.expirationDate) < flight.landingTime.slice(0, 8))
      return '证件在到达日期前已过期'
    const takesPermits = [flight.takeoffPort, flight.landingPort].map(String).every(isNear)
    if (paper?.idType !== PASSPORT && !takesPermits) return '国际机票须使用出行人的护照预订'
  }
  return undefined
}
