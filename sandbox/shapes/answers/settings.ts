import { envelope, fields, inOrder, perhapsEnvelope, perhapsTexts, type Answers } from './notation.ts'

// The first version is the one on offer.
const published = { ...fields('type forceUpdate'), versions: inOrder(fields('version details')) }

/** Parameters of companies and of the platform, and what the update server says. */
export const settings: Answers = {
  'GET /travel/rest/v1/sys/config/get': fields(
    // The last one says how people log in: a platform settles that while the app starts.
    'isOpenEncryption nonceStr encryptionType appId isNationalSecret servicesUrl rzServicesUrl loginMode',
  ),
  'GET /travel/security/config/get': 'value',
  '/travel/greyApp/getGreySetting': envelope('value'),
  '/travel/base/sendError': 'value',

  '/travel/base/getSystemParameters': {
    ...fields('paramName paramValue'),
    parameterSubitems: fields('paramName paramValue'),
  },
  '/travel/parameter/getSystemParam': perhapsEnvelope(fields('paramValue')),
  '/travel/base/getManagementParamValue': perhapsTexts(
    fields('id paramName paramValue paramOrder defaultValue nameControl'),
  ),
  '/travel/travelmanagement/getBatchParamSetting': {
    ...fields('paramKey|paramName paramValue'),
    parameterSubitems: fields('paramName paramValue'),
    parameterSettingSubs: inOrder(fields('paramKey paramValue')),
  },

  'GET /update/app/android/versions.json': published,
  'GET /update/app/ios/versions.json': published,
  'GET /update/appgrey/android/versions.json': published,
  'GET /update/appgrey/ios/versions.json': published,
}
