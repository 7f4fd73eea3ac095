import { sysConfigTravel } from '@env/index'
import type { Id } from '@/api/records/common'
import { pick } from '@/platform/pick'
import type { ApplyForm, RouteCity } from './apply-form'

export interface City {
  name: string
  code?: Id
  parentName?: string
  parentCode?: Id
  isNationalCity?: Id
}

const choose = <Choice>(cityType: string, special = {}): Promise<Choice | undefined> =>
  pick<Choice>('/src/pages/package-common/city-selector/city-selector', {
    cityParams: { isShow: 'true', cityType, typeId: -1, ...special },
  })

/** A district is chosen together with its city. */
const placeOf = ({ name, parentName, code = '', parentCode = '' }: City) => ({
  city: parentName || name,
  village: parentName ? name : '',
  code,
  parentCode,
})

export async function chooseStart(form: ApplyForm): Promise<void> {
  const chosen = await choose<City>('travelFrom')
  if (!chosen?.name) return
  const { city, village, code, parentCode } = placeOf(chosen)
  Object.assign(form, {
    startCity: city,
    startVillage: village,
    startCityCode: code,
    startParentCityCode: parentCode,
  })
  checkTravelRange(form)
}

export async function chooseEnd(form: ApplyForm): Promise<void> {
  const chosen = await choose<City>('travelTo')
  if (!chosen?.name) return
  const { city, village, code, parentCode } = placeOf(chosen)
  Object.assign(form, {
    endCity: city,
    endVillage: village,
    endCityCode: code,
    endParentCityCode: parentCode,
  })
  checkTravelRange(form)
}

const MOST_ROUTE_CITIES = 10

export async function chooseRouteCities(form: ApplyForm, special = {}): Promise<void> {
  const chosen = await choose<City[]>('throughCity', {
    isMultiple: 'true',
    multipleLimitMaxLength: MOST_ROUTE_CITIES,
    multipleSelectGroup: form.selectedRouteCity.map((city) => ({ ...city })),
    ...special,
  })
  if (!chosen) return
  form.selectedRouteCity = chosen.map((city, at): RouteCity => ({
    ...city,
    cid: form.userInfo?.cid,
    showName: city.parentName ? `${city.name}(${city.parentName})` : city.name,
    serialNumber: at + 1,
  }))
}

/** How far from home, where the company's reimbursement depends on it. */
export function checkTravelRange(form: ApplyForm): void {
  const { isOpenAutoReimburesement, isOpenProvince, provinceValue } = form.settings
  const { province, code, prefecture, withinPrefecture } = sysConfigTravel.homeRegion
  const isAtHome = !provinceValue || provinceValue.includes(province)
  if (!isOpenAutoReimburesement || !isOpenProvince || !isAtHome || !form.startCity || !form.endCity) return
  const names = [form.startVillage || form.startCity, form.endVillage || form.endCity]
  const codes = [form.startCityCode, form.endCityCode]
  if (names.every((name) => name.includes(prefecture))) form.selectedRange = withinPrefecture
  else form.selectedRange = codes.every((city) => String(city).startsWith(code)) ? '省内' : '省外'
}
