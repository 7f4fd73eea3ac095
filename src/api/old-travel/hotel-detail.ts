import { calls, either } from '../calls'
import type { Id } from '../records/common'
import type { FavouriteHotel, FavouriteQuery, HotelDetail, HotelDetailQuery } from '../records/hotel'
import { saysTrue } from '../verdicts'

/** One hotel, and the user's favourites. */
export const hotelDetailService = calls('/travel/hotelDetail/', {
  getHotelDetail: either<HotelDetailQuery, HotelDetail>(),
  getHotelCollectList: either<FavouriteQuery, FavouriteHotel[]>({ nothing: [] }),
  collectHotel: either<FavouriteHotel, boolean>({ isDone: saysTrue }),
  cancelCollectHotel: either<{ id: Id }, boolean>({ isDone: saysTrue }),
})
