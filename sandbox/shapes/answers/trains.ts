import { envelope, fields, inOrder, perhapsEnvelope, sometimes, type Answers } from './notation.ts'

const station = fields('code name')

const train = {
  ...fields(`
    trainNo startDate startTime arriveDate arriveTime lastTime lastTimeText dptcode eptcode isCanHb verifyMode secretStr`),
  fromStation: station,
  toStation: station,
  trainSeatList: {
    ...fields('code|Code name|Name price|Price count isCanHb'),
    ...sometimes('source serviceFee seatClass'),
  },
}

/** Trains of a day, their stations and seats. */
export const trains: Answers = {
  '/travel/train/getTrainSearch': { trainList: inOrder(train) },
  '/travel/train/getTrainTypeListAll': fields('typeCode typeName'),
  '/travel/train/getSeatListAll': fields('seatCode seatName'),
  // A seat can have several entries, which are judged one after another.
  '/travel/train/getSeatListByRank': inOrder(fields('seatCode seatName last controlRuleType')),
  '/travel/train/getStopStations': perhapsEnvelope(
    envelope(fields('stationName stationNo arriveTime startTime stopoverTime')),
  ),
  '/travel/train/getTrainStationInfoByName': fields('code cityCode stationName'),
  '/travel/train/getTrainLabel': fields('trainNum departureStationName arrivalStationName'),
}
