import { body, calls } from '../calls'
import { isTrue } from '../verdicts'

/** One hotel, and the user's favourites. */
export const hotelDetailService = calls('/travel/hotelDetail/', {
  getHotelDetail: body({}),
  getHotelCollectList: body([]),
  collectHotel: body(false, { isDone: isTrue }),
  cancelCollectHotel: body(false, { isDone: isTrue }),
})
