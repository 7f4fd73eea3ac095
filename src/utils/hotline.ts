import { sysConfigTravel } from '@env/index'

/** The customer service's number, or both where the edition has two. */
export function hotlineText(or = '或'): string {
  const { serviceMobile, serviceMobileSpare } = sysConfigTravel
  return serviceMobileSpare ? `${serviceMobile}${or}${serviceMobileSpare}` : serviceMobile
}
