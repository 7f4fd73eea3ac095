import { sysConfigTravel } from '@env/index'

/** The one record that the whole app may write to. Nothing keeps it: every start begins from the defaults. */
export interface GlobalData {
  /** Map vendor: AMap or Baidu Maps. */
  location_plat_form: 'gaode' | 'baidu'
  runMode: string
  /** The approval back end in which new bills start. */
  startFlowSource: 'travel' | 'qarn'
  /** With it, running inside a host app no longer excuses a missing session. */
  isIcCompate: boolean
  /** Failed requests since the last report. */
  reqExceptionCount: number
  /** The server wants signed requests. */
  _kvx_service_state: boolean
  _kvx_remote_security: unknown
  /** Names of the platform's micro-services, where it runs as such. */
  rtqMicroName?: string[]
  travelMicroName?: string
  qarnMicroName?: string
  /** Name of the cookie that holds the platform's token. */
  token?: string
  /** Stands in front of every address. */
  servicePrefix?: string
}

export function defaultGlobalData(): GlobalData {
  return {
    location_plat_form: sysConfigTravel.mapVendor,
    runMode: 'travel',
    startFlowSource: sysConfigTravel.isOpenMicro ? 'qarn' : 'travel',
    isIcCompate: false,
    reqExceptionCount: 0,
    _kvx_service_state: false,
    _kvx_remote_security: false,
    ...(sysConfigTravel.isOpenMicro && {
      rtqMicroName: ['/nkvx/mapp/4a', '/member/nkvx/mapp/rtq'],
      travelMicroName: '/jt/mapp/travel',
      qarnMicroName: '/jt/qarn/engine',
      token: 'kvxDataContext.tokenId',
    }),
    ...(sysConfigTravel.servicePrefix && { servicePrefix: sysConfigTravel.servicePrefix }),
  }
}

export const globalData: GlobalData = defaultGlobalData()
