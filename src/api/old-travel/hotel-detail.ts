import { body, calls } from '../calls'

/** One hotel, and the user's favourites. */
export const hotelDetailService = calls('/travel/hotelDetail/', {
  getHotelDetail: body({}),
  getHotelCollectList: body([]),
  collectHotel: body(false),
  cancelCollectHotel: body(false),
})
