import { sysConfigTravel } from '@env/index'
import { globalData } from '@/global-data'
import { readStorage } from '@/platform/storage'
import { paths } from './paths'
import { getRzServiceUrl, getTravelServiceUrl } from './service-config'

/** Paths that lead to the grey release, or out of it, and so never go through it. */
const NEVER_GREY: string[] = [paths.login, paths.greySetting, paths.loginContext]

/** Turns a server path into the address that the request goes to. */
export function getReqUrl(path: string): string {
  const url = routeToServiceBase(path)
  const isGrey = readStorage('isGrey') === true && !NEVER_GREY.includes(path)
  // A base, too, may end in "/travel": among micro-services only the travel service has a grey release.
  const travelService = globalData.travelMicroName || '/travel'
  return isGrey ? url.replace(`${travelService}/`, `${travelService}/grey/`) : url
}

/** The first rule that fits decides; a path that none fits stays on the app's own origin. */
function routeToServiceBase(path: string): string {
  const { travelMicroName = '', qarnMicroName, rtqMicroName = [], servicePrefix = '' } = globalData
  const main = getTravelServiceUrl()
  const second = getRzServiceUrl()
  const route = () => {
    if (path.includes('/grm/')) return second + path.replace('/grm', '').trim()
    if (sysConfigTravel.hasGrmServices && path.includes('/move/'))
      return `/grm${path.replace('/move', '').trim()}`
    if (qarnMicroName && path.includes(qarnMicroName)) return main + path
    if (path.includes('/travel/')) return main + travelMicroName + path.replace('/travel', '').trim()
    if (rtqMicroName.some((name) => path.includes(name))) return main + path
    return path
  }
  return servicePrefix + route()
}
