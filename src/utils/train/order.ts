/** The codes of `orderStatus` that rules ask for; `status-badges` has their texts. */
export const trainStatus = {
  /** The seat is held until somebody confirms it. */
  held: 0,
  issued: 1,
  issuing: 2,
  notIssued: 3,
  refunding: 4,
  refunded: 5,
  inReview: 6,
  cancelled: 7,
  paying: 8,
  /** The money is back, too. */
  repaid: 9,
  notPaid: 10,
  /** On its way to the railway. */
  paid: 11,
  notRefunded: 12,
  changing: 13,
  changed: 14,
  notChanged: 15,
  changeCancelling: 16,
  changeCancelled: 17,
  /** The railway looks for a seat. */
  occupying: 20,
} as const

/** Railway or bank are at work on these: how that ends comes by itself. */
export const underWay = [
  trainStatus.issuing,
  trainStatus.refunding,
  trainStatus.paying,
  trainStatus.paid,
  trainStatus.changing,
  trainStatus.changeCancelling,
  trainStatus.occupying,
]

/** "yyyy-MM-dd": trains write their days "yyyyMMdd", and lists may add a time. */
export const trainDay = (date = ''): string => date.replace(/^(\d{4})-?(\d\d)-?(\d\d).*$/, '$1-$2-$3')
