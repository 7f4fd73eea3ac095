import { sysConfigTravel } from '@env/index'
import { globalData } from '@/global-data'
import { getLan, type TextKey } from '@/locales'
import { askFrame } from '@/platform/ask-frame'
import { requirePlugin } from '@/platform/device'
import { getLocation, type Position } from '@/platform/location'
import { isMobileIM } from './common'
import { toBaiduMap, type Coordinates } from './common/coordinates'
import { modal } from './ModalsManager'

/** What a map vendor says of a place; it leaves out what it doesn't know. */
export interface AddressInfo {
  country?: string
  province?: string
  /** With its ending "市". */
  city?: string
  district?: string
  street?: string
  streetNum?: string
  /** What stands there: a building, a station. */
  poiName?: string
  cityCode?: string | number
}

export interface Located {
  address: AddressInfo
  /** The whole address in one line. */
  text: string
  /** In the vendor's own system. */
  location: Position
}

interface Found {
  text?: string
  address?: AddressInfo
  point?: Coordinates
}

/** Vendors' scripts run in a frame of their own, never beside the session. */
async function ask<Answer>(vendor: string, question: { point: Coordinates } | { text: string }) {
  const page = '/hybrid/html/geocoder.html'
  const { found } = await askFrame<{ found?: Answer }>(page, { vendor, ...question })
  return found
}

/** What a person is told. */
class LocationFailure extends Error {
  readonly title: TextKey
  constructor(text: TextKey, title: TextKey = 'map.exception') {
    super(getLan(text))
    this.title = title
  }
}

/**
 * Where the phone is, and what the map vendor calls the place. Undefined when that can't be found out: then the person
 * has been told, unless nobody has asked for it.
 */
export async function locate({ isQuiet = false } = {}): Promise<Located | undefined> {
  try {
    return await (sysConfigTravel.locatesInHost ? locateInHost() : locateHere())
  } catch (failure) {
    if (!isQuiet) tell(failure)
    return undefined
  }
}

async function locateHere(): Promise<Located> {
  const location = await getLocation('gcj02').catch(() => {
    throw new LocationFailure('map.noPosition', 'tips')
  })
  const here = { lng: location.longitude, lat: location.latitude }
  const { location_plat_form: vendor } = globalData
  const point = vendor === 'baidu' ? toBaiduMap(here) : here
  const found = await ask<Found>(vendor, { point }).catch(() => undefined)
  if (!found?.address) throw new LocationFailure('map.notSupported')
  return toLocated(found, point)
}

/** One client's phones tell their position only through the app that ours runs in, and in Baidu's system. */
interface HostMessenger {
  getLocation(options: { isNeedAddress: boolean }): Promise<{ point?: Position } | undefined>
}

async function locateInHost(): Promise<Located> {
  const host = isMobileIM() ? requirePlugin<HostMessenger>('hostMessenger') : undefined
  const { point } = (await host?.getLocation({ isNeedAddress: true })) ?? {}
  if (!point) throw new LocationFailure('map.notSupported')
  const here = { lng: point.longitude, lat: point.latitude }
  const found = await ask<Found>('baiduService', { point: here }).catch(() => undefined)
  if (!found) throw new LocationFailure('map.addressFailed')
  return toLocated(found, here)
}

const toLocated = ({ address = {}, text = '', point }: Found, asked: Coordinates): Located => {
  const { lng, lat } = point ?? asked
  return { address, text, location: { longitude: lng, latitude: lat } }
}

/** Where an address is, in the vendor's system. Undefined when the vendor can't tell: people hear of it as with `locate`. */
export async function findPoint(text: string, { isQuiet = false } = {}): Promise<Coordinates | undefined> {
  try {
    const point = await ask<Coordinates>(globalData.location_plat_form, { text })
    if (!point) throw new LocationFailure('map.addressFailed')
    return point
  } catch (failure) {
    if (!isQuiet) tell(failure)
    return undefined
  }
}

function tell(failure: unknown): void {
  const told = failure instanceof LocationFailure ? failure : new LocationFailure('map.notSupported')
  void modal.showAlert(getLan(told.title), told.message)
}
