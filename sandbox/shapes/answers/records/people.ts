import { fields, sometimes } from '../notation.ts'

/** What later pages like to know of whoever is logged in. Each way of logging in promises other parts of it. */
export const session = {
  ...fields('userId'),
  ...sometimes(`
    userName userCode userCnName mobilePhone rankId customer compId compName companyId costCenterId retTokenId
    rtqUserId rtqLoginOrgId flightSrc hotelSrc internationalHotelSrc trainSrc`),
}

/** Whoever may be put on a booking. */
export const traveller = {
  ...fields('userId userCnName rankId rankName mobilePhone idNumber costCenterId costCenterName'),
  ...sometimes('creditFraction'),
}
