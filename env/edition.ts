/** The settings of one client firm. */
export interface Edition {
  /** 0 until the server has told it. 1: password only, 2: SMS only, 3: password first, 5: password with SMS code, other: SMS first. */
  loginMode: number
  /** Markers around parameters that travel in a route. */
  minixStrStrart: string
  minixStrEnd: string
  /** Who the client firm is, for the platform, the chat and the assistant. */
  customer: string
  /** Who holds the rights, on the page about the app. */
  customerName: string
  /** What the app is called: in its title, and where people log in. */
  projectName: string
  /** Whoever logs in consents to the privacy policy first. */
  isNeedConfirmPolicy: boolean
  /** The hotline of the travel service. */
  serviceMobile: string
  /** A second hotline, where the first one is busy. */
  serviceMobileSpare?: string
  /** How many bills that wait for approval stand on the home page. */
  homeApprovalCount: number
  /** Hotels of the supplier "elong" are shown, and not sold. */
  elongBan: boolean
  /** No train orders during the railway's nightly pause. */
  noTrain12306: boolean
  /** Which kind of host app opens this one: an official account, the enterprise app, or the messenger. */
  integrationMode: 'weChatOA' | 'pel' | 'moraHub'
  /** Proves this app to the platform until its configuration names another id. */
  defaultAppId: string
  /** The login form leads to a new password for whoever has forgotten it. */
  isOpenLoginForgetPsd: boolean
  /** Attachments can be saved on the phone, and documents opened. */
  isOpenSaveAttachment: boolean
  /** Who calls a car needs an application, unless his or her rank is free of it. */
  isUseCarNeedTravelApply: boolean
  /** Of the app, as people read it and the platform hears it. */
  version: string
  /** Minutes after which a page asks to be loaded again. */
  timeInterval: number
  /** Mail domains whose accounts the user centre manages apart. */
  rtqSpecialAccountParty: string[]
  /** Wrong passwords from which on a picture code is asked for. */
  passwordErrorCount: number
  /** Seconds to pay a new order. */
  payTime: number
  /** Milliseconds between two looks whether a platform that was down answers again. */
  checkServiceIntervalTime: number
  /** Errors are 1: kept in storage, 2: sent to the server, 3: shown. */
  errorManageType: 1 | 2 | 3
  /** Seconds that an error is kept in storage. */
  errorInfoCacheTime: number
  /** Every how many failed requests one is reported. */
  errorSevciceCount: number
  /** Where new versions lie, for everybody and for the staged roll-out. */
  updateConfig: UpdateEndpoints
  updateConfig_Grey: UpdateEndpoints
  /** The login form leads to the registration. */
  isShowRegister: boolean
  /** "cool" has the large pictures of the home page in another style. */
  skinStyle: string
  /** Milliseconds between two questions whether somebody takes part in the staged roll-out. */
  intervalGrey: number
  /** New versions are rolled out in stages: some people get them first. */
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
  /** Where files lie that the host app shows by itself. */
  fileServerUrl?: string

  // ---- logging in, and people's own data ----

  /** The account is a telephone number. */
  logsInByPhone: boolean
  /** What else it is; it stands in the empty field. */
  userNameHint?: string
  /** New passwords follow the stricter rule, and never repeat the initial one. */
  hasStrictPasswords: boolean
  /** The profile leads to a new password. */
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
  /** People choose their department in the profile. */
  mayChangeDepartment: boolean
  /** People choose their default cost centre in the profile. */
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
  /** Whose maps find the phone. */
  mapVendor: 'baidu' | 'gaode'
  /** Files come from the album only, where this is off. */
  canTakePhotos: boolean
  /** Messages reach the phone while the app is closed. */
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

  /** The service can be written to, by a button that floats over lists and pages. */
  hasOnlineService: boolean
  /** Tells the chat's vendor which client firm is asking. */
  chatAccessId: string
  /** The picture on its button. */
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
  /** An application names one traveller only. */
  appliesForOneTraveller: boolean
  /** An application to visit the family is for people of one cost centre. */
  appliesPerCostCenter: boolean
  /** An application names its project, where the company manages projects. */
  asksForProject: boolean
  /** The first type of trip is chosen already. */
  takesFirstTripType: boolean
  /** The types of trip come with a word about what isn't to be booked. */
  hasTripTypeNotice: boolean
  /** A visit to the family is a type of trip, for which no hotel is booked. */
  hasFamilyTripType: boolean
  /** A type of trip brings the kind of business along. */
  presetsBusinessKind: boolean
  /** Shared costs come with a word about who bears what. */
  explainsCostShares: boolean
  /** Applications tell that their costs are being handed over. */
  showsPushState: boolean
  /** Lists of applications can be filtered by how far their reimbursement is. */
  filtersByReimbursement: boolean
  /** The home page calls the way to reimbursement "expenses". */
  callsReimbursementExpenses: boolean

  // ---- bookings and orders ----

  /** People can't be booked a hotel together if only some of their ranks may go above the standard. */
  booksForOneRank: boolean
  /** The rank decides what happens above the standard, not the company. */
  judgesByRank: boolean
  /** Whose standard is exceeded, and by how much; without it there is one sentence for all. */
  explainsOverStandard: boolean
  /** Orders can be handed over as pictures. */
  hasOrderPictures: boolean
  /** A cabin shows the airline's letter beside its name. */
  showsCabinCodes: boolean
  /** A flight on the trips tab offers to check in. */
  offersCheckInFromTrips: boolean
  /** Whoever begins to book a train reads the client's own rules. */
  hasOwnTrainRules: boolean
  /** Whoever chooses travellers for a train reads what the railway demands of them. */
  showsRailwayDemand: boolean
  /** Whoever may see train orders finds those for which he or she still waits in 我的, even if the menu doesn't name them. */
  showsTrainWaitlist: boolean

  // ---- hotels ----

  /** By whose agreement hotels are sold that are shown at first; none: all. */
  hotelChannels: string[]
  /** The filter of hotels has their types. */
  filtersHotelTypes: boolean
  /** Whoever looks near another place sees only what is within the standard, until he or she wants to see more. */
  keepsWithinStandard: boolean
  /** The group has agreements beside the company's own. */
  hasGroupAgreements: boolean
  /** Rooms that are called a suite aren't offered. */
  hidesSuites: boolean
  /** Hotels show what their guests think of them. */
  showsHotelScores: boolean
  /** The tax in a room's price is told. */
  showsHotelTax: boolean
  /** Every room comes with a special VAT invoice. */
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
