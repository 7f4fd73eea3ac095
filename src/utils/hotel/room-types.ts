import type { Id } from '@/api/records/common'
import { codeIs } from '@/api/result'

/** The codes of `hotelRoomType`. */
export const roomTypes = { night: 0, hour: 1, long: 3 } as const

/** Whatever is asked about rooms by the hour says so; about others it says nothing. */
export const byTheHour = (isHourRoom?: boolean): { hotelRoomType?: number } =>
  isHourRoom ? { hotelRoomType: roomTypes.hour } : {}

export const isByHour = ({ hotelRoomType }: { hotelRoomType?: Id }): boolean =>
  codeIs(hotelRoomType, roomTypes.hour)
