/*
 * Lets the person choose a city or a travel type and writes the choice into the form that is
 * passed in. Both choosers wait for an answer and leave the form as it is when none comes. What a
 * new travel type changes is worked out apart, as a partial form for the caller to merge.
 */
import httpService from '@/api'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import { getLan } from '@/locales'
import { pick } from '@/platform/pick'
import { modal, withLoading } from '@/utils/ModalsManager'
import { hasTimes, type ApplyForm } from './apply-form'

export interface City {
  name: string
  code?: Id
  parentName?: string
  parentCode?: Id
  isNationalCity?: Id
}

/** A district is chosen together with its city. */
function placeOf({ name, code = '', parentName, parentCode = '' }: City) {
  // With a parent, 宜兴 under 无锡 becomes city 无锡 and village 宜兴; without one, the name itself is the
  // city and the village stays empty.
  return { city: parentName || name, village: parentName ? name : '', code, parentCode }
}

export async function chooseCity(form: ApplyForm, cityType: 'travelFrom' | 'travelTo'): Promise<void> {
  const city = await pick<City>('/src/pages/package-common/city-selector/city-selector', {
    cityParams: { isShow: 'true', cityType, typeId: -1 },
  })
  if (!city?.name) return
  const place = placeOf(city)
  const [name, village, code, parentCode] =
    cityType === 'travelFrom'
      ? (['startCity', 'startVillage', 'startCityCode', 'startParentCityCode'] as const)
      : (['endCity', 'endVillage', 'endCityCode', 'endParentCityCode'] as const)
  // All four are written together, so a city chosen after a district also clears the old village
  // and parent code.
  Object.assign(form, {
    [name]: place.city,
    [village]: place.village,
    [code]: place.code,
    [parentCode]: place.parentCode,
  })
}

export async function findTravelTypes(cid: Id, applyTypes: number): Promise<TravelType[]> {
  const query = { cid, applyTypes, isStop: 0, paramName: 'TRAVEL_TYPE', pageNum: 0, pageSize: 10000 } as const
  return (await httpService.getTravelTypeByApply(query)).data?.data?.rows ?? []
}

export async function chooseTravelType(form: ApplyForm): Promise<void> {
  const types = await withLoading(findTravelTypes(form.userInfo?.cid ?? '', 0), getLan('loading'))
  // A dismissed sheet rejects; -1 then finds no type, and the form is left alone.
  const at = await modal
    .showActionSheet({ itemList: types.map(({ paramValue }) => paramValue) })
    .catch(() => -1)
  if (types[at]) Object.assign(form, travelTypeChosen(form, types[at]))
}

/** Dates with times and dates without can't stand for one another. */
export function travelTypeChosen(form: ApplyForm, tripSelectItem: TravelType): Partial<ApplyForm> {
  // Dates are emptied only when the mode differs.
  const isSameMode = hasTimes(form) === hasTimes({ tripSelectItem })
  return {
    tripSelectItem: { ...tripSelectItem, name: tripSelectItem.paramValue },
    ...(!isSameMode && { startDate: '', endDate: '' }),
  }
}
