import { body, calls } from '../calls'
import type { Id } from '../records/common'
import type { FavouriteHotel, FavouriteQuery, HotelDetail, HotelDetailQuery } from '../records/hotel'
import { saysTrue } from '../verdicts'

/** One hotel, and the user's favourites. */
export const hotelDetailService = calls('/travel/hotelDetail/', {
  getHotelDetail: body<HotelDetailQuery, HotelDetail>({}),
  getHotelCollectList: body<FavouriteQuery, FavouriteHotel[]>([]),
  collectHotel: body<FavouriteHotel, boolean>(false, { isDone: saysTrue }),
  cancelCollectHotel: body<{ id: Id }, boolean>(false, { isDone: saysTrue }),
})
