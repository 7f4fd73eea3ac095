/*
 * Serves the platform's configuration and its parameters, to visitors before login and to members
 * after it, and logs errors that the app reports. The parameter paths all go through the function
 * parameters and differ in whose company fills in for a missing cid, and in whether checkVisitor
 * runs first.
 */
import { asks, asksAs, envelope, type Area, type Visit } from '../area.ts'
import { checkVisitor } from '../server/visit.ts'
import { EVERY_COMPANY, partsOf, readParameter } from '../state/parameters.ts'
import type { Platform } from '../state/platform.ts'
import { serviceConfigOf } from '../state/service-config.ts'

interface ParameterQuery {
  cid?: string | number
  paramName: string
}

/** What is not set has no row. */
const parameters = (platform: Platform, queries: ParameterQuery[], company = EVERY_COMPANY) =>
  queries.flatMap(({ cid = company, paramName }) => {
    // A cid in the query wins over the default. Numbers are turned into text, so 7 and '7' read
    // the same parameter.
    const paramValue = readParameter(platform, String(cid), paramName)
    // Only undefined counts as not set; an empty text still gives a row.
    return paramValue === undefined
      ? []
      : [{ paramName, paramKey: paramName, paramValue, ...partsOf(platform, String(cid), paramName) }]
  })

/** What the login form asks about a company before anybody is in. */
const AT_LOGIN = ['VIRTUAL_BUSINESS_PERMISSIONS', 'BUSINESS_PERMISSIONS']

/** The platform itself: its configuration, its switches, who gets new versions first. */
export const base: Area = {
  visitors: {
    'GET /travel/rest/v1/sys/config/get': (_, { platform }) => serviceConfigOf(platform),
    'GET /travel/security/config/get': (_, { platform }) => String(platform.signing),
    '/travel/travelmanagement/getBatchParamSetting'(queries: ParameterQuery[], visit) {
      checkVisitor(queries, visit)
      // Without a session the third argument is undefined, so the default EVERY_COMPANY applies.
      return parameters(visit.platform, queries, visit.session?.cid)
    },
    '/travel/base/getManagementParamValue': asks(['cid', 'paramName'], (query, visit: Visit) => {
      // The two names in AT_LOGIN skip the check, because the login form needs them before there
      // is a session.
      if (!AT_LOGIN.includes(query.paramName)) checkVisitor(query, visit)
      return parameters(visit.platform, [query])
    }),
    '/travel/base/sendError': (report: unknown, { platform }) => {
      // The cut at 2000 characters keeps one huge report from flooding the log.
      platform.log(`the app reports: ${JSON.stringify(report).slice(0, 2000)}`)
      return envelope(null)
    },
  },
  members: {
    '/travel/greyApp/getGreySetting': asksAs('userId', ['cid'], (_, { user }) =>
      envelope(!!user.isInGreyRelease),
    ),
    '/travel/base/getSystemParameters': (queries: ParameterQuery[], { platform, company }) =>
      parameters(platform, queries, company.cid),
    '/travel/parameter/getSystemParam': asks(
      ['cid', 'paramName'],
      (query, { platform }) => parameters(platform, [query])[0] ?? {},
    ),
  },
}
