import { sysConfigTravel } from '@env/index'

/** The customer service's number, or both where the edition has two. */
export function hotlineText(or = '或'): string {
  const { serviceMobile, serviceMobileSpare } = sysConfigTravel
  return serviceMobileSpare ? `${serviceMobile}${or}${serviceMobileSpare}` : serviceMobile
}

/** Where the platform sends people to customer service, it leaves the number to the app. */
export const withHotline = (message: string, or?: string): string =>
  message.replace('@customerServiceMobile', () => hotlineText(or))
