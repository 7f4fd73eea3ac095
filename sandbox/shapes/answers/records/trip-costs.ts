import { fields } from '../notation.ts'

/** What somebody's trip has cost, line by line: bookings (`orderType` tells changes and refunds) and costs entered by hand. */
export const costLine = fields(`
  id typeId orderType startDate endDate takeOffTime startCity endCity hotelName costType costTypeId orderAmount
  statusName`)

/** Who in finance may receive the bill. */
export const receiver = fields('agentUserId agentUserName')

/** An application as the card above its orders shows it. */
export const tripCard = fields(`
  applyId applyReason applyState startTime endTime startCity endCity changeReason isChangeReason totalAmount`)
