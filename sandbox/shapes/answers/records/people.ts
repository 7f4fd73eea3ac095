import { fields } from '../notation.ts'

/** What every later page knows of whoever is logged in, by whichever way. */
export const session = fields(`
  userId userName userCode userCnName mobilePhone rankId customer compId compName companyId costCenterId retTokenId
  rtqUserId rtqLoginOrgId flightSrc hotelSrc internationalHotelSrc trainSrc`)

/** Whoever may be put on a booking. */
export const traveller = fields(`
  userId userCnName rankId rankName mobilePhone idNumber costCenterId costCenterName creditFraction`)
