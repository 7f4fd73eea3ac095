import { ABROAD, type Application } from './applications.ts'
import { papersOf } from './certificates.ts'
import { memory, type Platform } from './platform.ts'

/** What journeys abroad will cost: people ask, and the staff of the travel service look for prices. */
export interface Inquiry extends Record<string, unknown> {
  /** Somebody works on it: it is only read, or cancelled. */
  isTaken?: boolean
}

/** By the application's number. Null was cancelled: the platform remembers that there was one. */
export const inquiriesOf = memory(() => new Map<string, Inquiry | null>())

const state = { none: 0, taken: 1, open: 2 } as const

function stateOf(platform: Platform, { travelApplyNum }: Application): number {
  const inquiry = inquiriesOf(platform).get(travelApplyNum)
  if (!inquiry) return state.none
  return inquiry.isTaken ? state.taken : state.open
}

const PASSPORT = '3'

function passportOf(platform: Platform, userId: string) {
  const papers = papersOf(platform).get(String(userId))
  const passport = papers?.certificates.find(({ idType }) => idType === PASSPORT)
  if (!papers || !passport) return {}
  const { nationalityName, birthday, cardEnglishName } = papers
  const { idTypeName, idNumber: passportId, expirationDate } = passport
  return { idTypeName, passportId, expirationDate, nationalityName, birthday, cardEnglishName }
}

/** Applications for a journey abroad come with its travellers' passports, and say whether prices were asked for. */
export const withInquiry = (platform: Platform, application: Application): Application =>
  application.applyType === ABROAD
    ? {
        ...application,
        totalCount: stateOf(platform, application),
        travelApplyUsers: application.travelApplyUsers.map((traveller) => ({
          ...traveller,
          ...passportOf(platform, traveller.userId),
        })),
      }
    : application
