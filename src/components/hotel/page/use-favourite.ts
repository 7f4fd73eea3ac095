import { ref } from 'vue'
import httpService from '@/api'
import { write } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { HotelDetail, HotelQuery } from '@/api/records/hotel'
import type { ChosenHotel } from '@/api/records/hotel-booking'
import { getLan } from '@/locales'
import { loginContext } from '@/session'
import { modal } from '@/utils/ModalsManager'

const NO_PICTURE = 'mobileh5/images/default_1_1.png'

/** Whether the person has marked this hotel, and the way to change that. */
export function useFavourite(hotel: ChosenHotel, query: Partial<HotelQuery>, dataSrc: string) {
  const { userId, loginOrgId: cid } = loginContext()
  const id = ref<Id>()

  async function find(): Promise<void> {
    const { hotelId: objectId } = hotel
    const answer = await httpService
      .getHotelCollectList({ userId, cid, objectId, collectType: 1, pageSize: 15, pageNum: 0, dataSrc })
      .catch(() => undefined)
    if (answer) id.value = answer.data?.[0]?.id
  }

  /** It is kept without the people for whom it was looked for. */
  async function toggle(detail: HotelDetail | undefined): Promise<void> {
    const { personList: _people, checkiner: _first, cohabitationInfo: _rooms, ...search } = query
    const isMarked = !!id.value
    if (id.value) await write.cancelCollectHotel({ id: id.value })
    else
      await write.collectHotel({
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
    await find()
    modal.showToast(
      getLan(`hotel_room_detail.hotel_room.${isMarked ? 'cancelCollectSuccess' : 'collectSuccess'}`),
    )
  }
  return { id, find, toggle }
}
