/*
 * Offers the reasons a traveller can pick from when a booking needs explaining, looked up by
 * paramName in one fixed table.
 */
import { asks, type Area } from '../area.ts'

/** What a company wants to know of those who book above the standard, change or cancel. */
const reasons: Record<string, string[]> = {
  FLIGHT_STANDARD_REASON: ['标准内舱位已售完', '陪同客户出行'],
  INTER_FLIGHT_STANDARD_REASON: ['标准内舱位已售完', '陪同客户出行'],
  NO_DUE_REASON: ['临时接到任务', '会议时间变更'],
  INTER_NO_DUE_REASON: ['临时接到任务', '会议时间变更'],
  NO_LOWEST_REASON: ['最低价航班时间不合适', '最低价航班需要经停'],
  INTER_NO_LOWEST_REASON: ['最低价航班时间不合适', '最低价航班需要转机'],
  FLIGHT_SPEN_STANDARD_REASON: ['陪同外宾', '携带贵重设备'],
  FLIGHT_EMERGENCY_REASON: ['现场抢修', '紧急会议'],
  HOTEL_STANDARD_REASON: ['标准内房间已订满', '会议指定酒店'],
  HOTEL_EMERGENCY_REASON: ['现场抢修', '紧急会议'],
  HOTEL_CANCEL_REASON: ['行程取消', '行程变更', '其它原因'],
  TRAIN_STANDARD_REASON: ['标准内席位已售完', '陪同客户出行'],
  TRAIN_EMERGENCY_REASON: ['现场抢修', '紧急会议'],
  TRAIN_CHANGE_REASON: ['行程变更', '会议时间变更', '其它原因'],
  TRAIN_REFUND_REASON: ['行程取消', '改乘飞机', '其它原因'],
}

/**
 * Ids are positions from 1, so the second reason has '2', and reordering a list changes them. A
 * paramName without a list gets an empty one.
 */
const listed = asks(['cid', 'paramName'], ({ paramName }) =>
  (reasons[paramName] ?? []).map((paramValue, at) => ({ id: String(at + 1), paramValue })),
)

/**
 * The three paths share one handler, so paramName alone decides which list comes back, not the
 * path.
 */
export const reasonLists: Area = {
  members: {
    '/travel/flight/getReasonList': listed,
    '/travel/hotel/getHotelRefundReasonList': listed,
    '/travel/train/getTrainReasonList': listed,
  },
}
