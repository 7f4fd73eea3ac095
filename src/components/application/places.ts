import { sysConfigTravel } from '@env/index'
import { chooseCities, chooseCity, cityKind, type City } from '@/components/city/city'
import { format, textsOf } from '@/locales'
import { orderTypeId } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import type { ApplyForm, RouteCity } from './apply-form'
import { isLive, type BookedOrder } from './booked-orders'

export type Side = 'start' | 'end'

/** A kind whose trips lead elsewhere asks on another page, or for fewer cities. */
type AskForCity = () => Promise<City | undefined>
const anyCity: AskForCity = () => chooseCity({ typeId: cityKind.any })

/** Where a trip starts or ends. A town is chosen together with its city. */
export async function choosePlace(form: ApplyForm, side: Side, ask = anyCity): Promise<void> {
  const { name, parentName, code = '', parentCode = '', isNationalCity } = (await ask()) ?? {}
  if (!name) return
  // Abroad, a city may name its country, which no trip leads to as a whole.
  const isTown = !!parentName && !isOn(isNationalCity)
  Object.assign(form, {
    [`${side}City`]: isTown ? parentName : name,
    [`${side}Village`]: isTown ? name : '',
    [`${side}CityCode`]: code,
    [`${side}ParentCityCode`]: parentCode,
  })
  checkTravelRange(form)
}

const MOST_ROUTE_CITIES = 10

/** Orders name cities that the route has to keep. */
export async function chooseRouteCities(form: ApplyForm, orders: readonly BookedOrder[] = []): Promise<void> {
  const chosen = await chooseCities({
    typeId: cityKind.any,
    isShowNational: form.leadsAbroad,
    multipleLimitMaxLength: MOST_ROUTE_CITIES,
    multipleSelectGroup: form.selectedRouteCity.map((city) => ({ ...city, name: city.name ?? '' })),
    objection: ({ name }) => orderIn(name, orders),
  })
  if (!chosen) return
  form.selectedRouteCity = chosen.map((city, at): RouteCity => ({
    ...city,
    cid: form.userInfo?.cid,
    showName: city.parentName ? `${city.name}(${city.parentName})` : city.name,
    serialNumber: at + 1,
  }))
}

/** The same once the form is sent: somebody may have booked there since the city was left out. */
export const objectionToRoute = (
  { stored, selectedRouteCity }: ApplyForm,
  orders: readonly BookedOrder[],
): string | undefined =>
  stored?.travelApplyRouteCities
    ?.filter(({ name }) => !selectedRouteCity.some((city) => city.name === name))
    .map(({ name = '' }) => orderIn(name, orders))
    .find(Boolean)

/** What has been booked in a city, in words. */
function orderIn(city: string, orders: readonly BookedOrder[]): string | undefined {
  const order = orders.find((one) => [one.startCity, one.endCity].includes(city) && isLive(one))
  if (!order) return undefined
  const text = textsOf('citySelector')
  const { userCnName, startCity, endCity, typeId } = order
  const isStay = looseEqual(typeId, orderTypeId.hotel)
  const kind = isStay
    ? text('hotelOrder')
    : text(looseEqual(typeId, orderTypeId.train) ? 'trainOrder' : 'flightOrder')
  const places = isStay ? [city] : [startCity, endCity].map((one) => one || text('unknown'))
  return text('exists') + format(text('orderOf'), [userCnName || text('user'), places.join(text('to')), kind])
}

/** How far from home, where the company's reimbursement depends on it. */
function checkTravelRange(form: ApplyForm): void {
  const { isOpenAutoReimburesement, provinceValue } = form.settings
  const { province, code, prefecture, withinPrefecture } = sysConfigTravel.homeRegion
  const isAtHome = !provinceValue || provinceValue.includes(province)
  if (!isOpenAutoReimburesement || !isAtHome || !form.startCity || !form.endCity) return
  const names = [form.startCity, form.endCity]
  const codes = [form.startCityCode, form.endCityCode]
  if (names.every((name) => name.includes(prefecture))) form.selectedRange = withinPrefecture
  else form.selectedRange = codes.every((city) => String(city).startsWith(code)) ? '省内' : '省外'
}
