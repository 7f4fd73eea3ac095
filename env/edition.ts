/** The settings of one client firm. */
export interface Edition {
  /** 0 until the server has told it. 1: password only, 2: SMS only, 3: password first, 5: password with SMS code, other: SMS first. */
  loginMode: number
  /** Markers around parameters that travel in a route. */
  minixStrStrart: string
  minixStrEnd: string
  customer: string
  customerName: string
  projectName: string
  travelHeaderTips: string
  travelReasonTips: string
  isNeedConfirmPolicy: boolean
  serviceMobile: string
  serviceMobileSpare?: string
  homeApprovalCount: number
  preventPoliyTip: boolean
  elongBan: boolean
  rsa2048: boolean
  /** No train orders during the railway's nightly pause. */
  noTrain12306: boolean
  integrationMode: 'weChatOA' | 'pel' | 'moraHub'
  defaultAppId: string
  isOpenLoginForgetPsd: boolean
  isOpenSaveAttachment: boolean
  isUseCarNeedTravelApply: boolean
  isShowHotelRecommend: boolean
  isOpenAnnualReport: boolean
  version: string
  weatherApiUrl: string
  weatherApiKey: string
  personTravelUrl: string
  /** Minutes after which a page asks to be loaded again. */
  timeInterval: number
  /** Mail domains whose accounts the user centre manages apart. */
  rtqSpecialAccountParty: string[]
  /** Wrong passwords from which on a picture code is asked for. */
  passwordErrorCount: number
  passwordErrorMaxCount: number
  /** Seconds to pay a new order. */
  payTime: number
  isSameFlowTravelApply: number
  checkServiceIntervalTime: number
  /** Errors are 1: kept in storage, 2: sent to the server, 3: shown. */
  errorManageType: 1 | 2 | 3
  errorInfoCacheTime: number
  /** Every how many failed requests one is reported. */
  errorSevciceCount: number
  updateConfig: UpdateEndpoints
  updateConfig_Grey: UpdateEndpoints
  isShowRegister: boolean
  skinStyle: string
  grey_version: string
  intervalGrey: number
  intervalIdGrey: ReturnType<typeof setInterval> | -1
  isOpenGrey: boolean
  /** The platform runs as micro-services, and new bills start in the workflow engine. */
  isOpenMicro?: boolean
  /** Trips within the client's own province, and within its own prefecture, are told apart. */
  homeRegion: {
    province: string
    /** What the codes of its cities begin with. */
    code: string
    prefecture: string
    withinPrefecture: string
  }
  /** Under which the state has the app on file, and where that can be looked up. */
  filing?: { number: string; site: string }
  appType?: string
  fileServerUrl?: string
}

export interface UpdateEndpoints {
  wgtUrl_congif: string
  iosUrl_config: string
  anUrl_config: string
  url_config: string
  apk_config: string
  plist_config: string
}

/** The update server keeps the packages of a channel in one directory. */
export function updateEndpoints(directory: string, packageName: string): UpdateEndpoints {
  return {
    wgtUrl_congif: `${directory}/${packageName}.wgt`,
    iosUrl_config: `${directory}/ios/versions.json`,
    anUrl_config: `${directory}/android/versions.json`,
    url_config: `${directory}/appstore.html`,
    apk_config: `${directory}/${packageName}.apk`,
    plist_config: `${directory}/${packageName}.plist`,
  }
}
