/** Paths that more than one module knows: some go out without a session check, or never through the staged roll-out. */
export const paths = {
  login: '/travel/login',
  loginContext: '/travel/loginContext',
  logout: '/travel/base/logout',
  greySetting: '/travel/greyApp/getGreySetting',
  serviceConfig: '/travel/rest/v1/sys/config/get',
  security: '/travel/security/config/get',
  errorReport: '/travel/base/sendError',
  parameterSettings: '/travel/travelmanagement/getBatchParamSetting',
  flowConfig: '/travel/api/qarn/getConfigInfo',
  userCentreContext: '/nkvx/mapp/4a/api/login/v1/getContext',
  userCentreLogout: '/nkvx/mapp/4a/api/login/v1/logout',
  userCentrePicture: '/nkvx/mapp/4a/api/login/v1/getGraphicValidteCode',
  userCentreSms: '/member/nkvx/mapp/rtq/user/sendLoginSmsVerifiCode',
  userCentreSession: '/member/nkvx/mapp/rtq/nkvx/login/validsession',
  userCentreUnits: '/member/nkvx/mapp/rtq/multiUnit/findUnitTree',
  userCentreUnitNames: '/member/nkvx/mapp/rtq/org/multiTrans',
} as const
