import { fields, sometimes } from '../notation.ts'

/** What somebody's trip has cost, line by line: bookings (`orderType` tells changes and refunds) and costs entered by hand. */
export const costLine = fields(`
  id typeId orderType startDate endDate takeOffTime startCity endCity hotelName costType costTypeId orderAmount
  statusName`)

/** Who in finance may receive the bill. */
export const receiver = fields('agentUserId agentUserName')

/** An application as the card above its orders shows it. All platforms say whether it was changed, some also why. */
export const tripCard = {
  ...fields('applyId applyReason applyState startTime endTime startCity endCity isChangeReason totalAmount'),
  ...sometimes('changeReason'),
}
