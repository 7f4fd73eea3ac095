import { ref } from 'vue'
import { read, write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelDetail, HotelQuery } from '@/api/records/hotel'
import type { ChosenHotel } from '@/api/records/hotel-booking'
import { getLan } from '@/locales'
import { emit } from '@/platform/events'
import { loginContext } from '@/session'
import { modal } from '@/utils/ModalsManager'
import { reached, sendOnce } from '@/utils/sending-once'

const NO_PICTURE = 'mobileh5/images/default_1_1.png'

/** Whether the person has marked this hotel, and the way to change that. */
export function useFavourite(hotel: ChosenHotel, query: Partial<HotelQuery>, dataSrc: string) {
  const { userId, loginOrgId: cid } = loginContext()
  const id = ref<Id>()
  let isKnown = false

  async function find(): Promise<void> {
    const { hotelId: objectId } = hotel
    const query = { userId, cid, objectId, collectType: 1, pageSize: 15, pageNum: 0, dataSrc } as const
    id.value = (await read.getHotelCollectList(query))?.[0]?.id
    isKnown = true
  }

  /** It is kept without the people for whom it was looked for. */
  async function toggle(detail: HotelDetail | undefined): Promise<void> {
    const { personList: _people, checkiner: _first, cohabitationInfo: _rooms, ...search } = query
    const isMarked = !!id.value
    if (!isKnown) await find()
    // The star may have shown nothing because the question had got lost.
    if (!!id.value === isMarked) {
      const isChanged = reached(() => find().then(() => !!id.value !== isMarked))
      await sendOnce(
        () => (id.value ? write.cancelCollectHotel({ id: id.value }) : add(search, detail)),
        isChanged,
      )
      // It is done, whether the star can follow at once or only with the next tap.
      isKnown = false
      await find().catch(() => undefined)
      emit('refreshFavouriteHotels')
    }
    modal.showToast(
      getLan(`hotel_room_detail.hotel_room.${isMarked ? 'cancelCollectSuccess' : 'collectSuccess'}`),
    )
  }

  const add = (search: Partial<HotelQuery>, detail: HotelDetail | undefined): Promise<unknown> =>
    write.collectHotel({
      userId,
      cid,
      objectId: hotel.hotelId,
      objectName: hotel.hotelName,
      collectType: 1,
      businessZoneName: hotel.businessZoneName,
      cityId: query.cityId,
      cityName: query.cityName,
      iconPath: hotel.picture || detail?.picture || NO_PICTURE,
      objectFilter: JSON.stringify(search),
      objectDetail: JSON.stringify(hotel),
      dataSrc,
    })

  return { id, find, toggle }
}
