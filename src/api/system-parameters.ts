import httpService from '.'

const { getSystemParameters, getFlightTravelManagement, getInfoByUserIdAndCid } = httpService

/** What a form asks before it checks what was typed. */
export default { getSystemParameters, getFlightParameters: getFlightTravelManagement, getInfoByUserIdAndCid }
