import type { Edition } from '../edition'
import { standard } from './standard'

/** Runs inside the client's enterprise app, on micro-services. */
export const pel: Edition = {
  ...standard,
  customer: 'pel',
  customerName: 'Pel',
  projectName: 'Pel商旅',
  serviceName: 'Pel商旅',
  integrationMode: 'pel',
  isOpenMicro: true,

  needsMessenger: true,
  locatesInHost: true,
  mapVendor: 'baidu',
  canTakePhotos: false,
  hasExpenseAppBeside: true,
  ...(import.meta.env.VITE_SERVICE_PREFIX === 'true' && { servicePrefix: '/trbkms' }),

  hasOnlineService: false,
  showsNewsAtStart: false,

  hasApplicationNotice: false,
  appliesForOneTraveller: true,
  takesFirstTripType: true,

  booksForOneRank: true,
  judgesByRank: true,
  explainsOverStandard: false,
  offersCheckInFromTrips: true,
  showsTrainWaitlist: false,
  tripTypeDecidesPayer: true,
}
