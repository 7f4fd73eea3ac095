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
  travelReasonTips: string
  isNeedConfirmPolicy: boolean
  serviceMobile: string
  serviceMobileSpare?: string
  homeApprovalCount: number
  elongBan: boolean
  /** No train orders during the railway's nightly pause. */
  noTrain12306: boolean
  integrationMode: 'weChatOA' | 'pel' | 'moraHub'
  defaultAppId: string
  isOpenLoginForgetPsd: boolean
  isOpenSaveAttachment: boolean
  isUseCarNeedTravelApply: boolean
  version: string
  /** Minutes after which a page asks to be loaded again. */
  timeInterval: number
  /** Mail domains whose accounts the user centre manages apart. */
  rtqSpecialAccountParty: string[]
  /** Wrong passwords from which on a picture code is asked for. */
  passwordErrorCount: number
  /** Seconds to pay a new order. */
  payTime: number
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
  /** "private": the maker's own build, which pays under an account of its own. */
  appType?: string
  fileServerUrl?: string

  // ---- logging in, and people's own data ----

  /** The account is a telephone number. */
  logsInByPhone: boolean
  /** What else it is; it stands in the empty field. */
  userNameHint?: string
  hasStrictPasswords: boolean
  mayChangePassword: boolean
  /** Seconds until another SMS code can be asked for. */
  smsSeconds: number
  /** SMS codes go to accounts that are no telephone numbers, too. */
  hasSmsAccounts: boolean
  /** A wrong code reads "password or code". */
  isCodeErrorVague: boolean
  /** Tells once that a second factor is asked for now. */
  announcesSecondFactor: boolean
  /** Staff register themselves, where the platform allows it. */
  mayStaffRegister: boolean
  mayChangeDepartment: boolean
  mayChangeCostCenter: boolean
  /** Whoever lacks a cost centre turns to the service; elsewhere people set it themselves. */
  serviceKeepsCostCenters: boolean

  // ---- the host app, and the phone ----

  /** Another app can open this one, and answers for the session. */
  opensFromHostApps: boolean
  /** Hotels are called, and shown on a map, only in the client's messenger on the phone. */
  needsMessenger: boolean
  /** The host app says where the phone is. */
  locatesInHost: boolean
  mapVendor: 'baidu' | 'gaode'
  /** Files come from the album only, where this is off. */
  canTakePhotos: boolean
  hasPush: boolean
  /** The company's expenses have an app of their own beside this one. */
  hasExpenseAppBeside: boolean
  /** Payments run under an account of the edition's own, in its private build. */
  paysUnderOwnAccount: boolean
  /** Services under `/move/` are reached under `/grm/`. */
  hasGrmServices: boolean
  /** What the platform's services are called under. */
  servicePrefix?: string

  // ---- the service, and what is new ----

  hasOnlineService: boolean
  /** Tells the chat's vendor which client firm is asking. */
  chatAccessId: string
  serviceIcon: 'headset' | 'chat'
  /** What people know the travel service by. */
  serviceName: string
  /** Callers press 1 for the travel service. */
  hotlineTransfers: boolean
  /** The assistant is a web page; elsewhere it is a page of the app. */
  hasAssistantWebPage: boolean
  /** Tells after an update what is new. */
  showsNewsAtStart: boolean
  /** The news of a version have texts and pictures of their own. */
  hasOwnReleaseNews: boolean
  /** A word from the company, once a day. */
  remindsDaily: boolean
  /** Partners' offers open only after consent to what these learn. */
  asksPartnerConsent: boolean

  // ---- applications ----

  /** Says above a new application what it is for. */
  hasApplicationNotice: boolean
  appliesForOneTraveller: boolean
  /** An application to visit the family is for people of one cost centre. */
  appliesPerCostCenter: boolean
  asksForProject: boolean
  /** The first type of trip is chosen already. */
  takesFirstTripType: boolean
  /** The types of trip come with a word about what isn't to be booked. */
  hasTripTypeNotice: boolean
  /** A visit to the family is a type of trip, for which no hotel is booked. */
  hasFamilyTripType: boolean
  /** A type of trip brings the kind of business along. */
  presetsBusinessKind: boolean
  explainsCostShares: boolean
  /** Applications tell that their costs are being handed over. */
  showsPushState: boolean
  filtersByReimbursement: boolean
  /** The home page calls the way to reimbursement "expenses". */
  callsReimbursementExpenses: boolean

  // ---- bookings and orders ----

  /** People of different ranks can't be booked for together. */
  booksForOneRank: boolean
  /** The rank decides what happens above the standard, not the company. */
  judgesByRank: boolean
  /** Whose standard is exceeded, and by how much; without it there is one sentence for all. */
  explainsOverStandard: boolean
  /** Orders can be handed over as pictures. */
  hasOrderPictures: boolean
  showsCabinCodes: boolean
  offersCheckInFromTrips: boolean
  hasOwnTrainRules: boolean
  /** Whoever chooses travellers for a train reads what the railway demands of them. */
  showsRailwayDemand: boolean
  /** 我的 has an entry for those who wait for a train. */
  showsTrainWaitlist: boolean

  // ---- hotels ----

  /** By whose agreement hotels are sold that are shown at first; none: all. */
  hotelChannels: string[]
  filtersHotelTypes: boolean
  /** Whoever looks near another place sees only what is within the standard, until he or she wants to see more. */
  keepsWithinStandard: boolean
  /** The group has agreements beside the company's own. */
  hasGroupAgreements: boolean
  hidesSuites: boolean
  showsHotelScores: boolean
  /** The tax in a room's price is told. */
  showsHotelTax: boolean
  hasSpecialInvoices: boolean
  /** The type of trip decides who pays what is above the standard. */
  tripTypeDecidesPayer: boolean
  /** A past stay can be booked again from the trips. */
  repeatsStaysFromTrips: boolean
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
