import { getLan } from '@/locales'
import { hotlineText } from '@/utils/hotline'

/** Where the platform sends people to customer service, it leaves the number to the app. */
export const withHotline = (message = ''): string =>
  message.replace('@customerServiceMobile', () => hotlineText(getLan('or')))
