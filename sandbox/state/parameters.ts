import { seeds } from '../seeds/index.ts'
import { memory, type Platform } from './platform.ts'

/** The switches of the whole platform stand under this company number. */
export const EVERY_COMPANY = '0'

type Values = Record<string, string>

const given = (whose: string): Values =>
  Object.assign({}, ...seeds().map(({ parameters }) => parameters?.[whose]))

/** By company, and what every company starts with. */
const parametersOf = memory(() => new Map<string, Values>([[EVERY_COMPANY, given('platform')]]))
const EVERYBODY = 'everyCompany'

function valuesOf(platform: Platform, whose: string): Values {
  const parameters = parametersOf(platform)
  const known = parameters.get(whose) ?? given(whose)
  parameters.set(whose, known)
  return known
}

/** An absent parameter is one that the company has not set. */
export const readParameter = (platform: Platform, cid: string, name: string): string | undefined =>
  valuesOf(platform, cid)[name] ?? (cid === EVERY_COMPANY ? undefined : valuesOf(platform, EVERYBODY)[name])

export function writeParameter(platform: Platform, cid: string, name: string, value: string): void {
  valuesOf(platform, cid)[name] = value
}

/** Some parameters have parts, each with a switch of its own: `parameterSubitems`, `parameterSettingSubs`. */
const parts = memory(() => new Map<string, object>())
export const partsOf = (platform: Platform, cid: string, name: string): object | undefined =>
  parts(platform).get(`${cid}/${name}`)
export const writeParts = (platform: Platform, cid: string, name: string, given: object): unknown =>
  parts(platform).set(`${cid}/${name}`, given)
