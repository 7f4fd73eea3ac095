import type { Edition } from '../edition'
import { standard } from './standard'

/** The main edition. */
export const dv: Edition = {
  ...standard,
  customer: 'dv',
  customerName: 'Dorvane',
  projectName: 'Corvane商旅',
  isNeedConfirmPolicy: true,

  logsInByPhone: true,
  hasStrictPasswords: true,
  mayChangePassword: false,
  smsSeconds: 120,
  isCodeErrorVague: true,
  announcesSecondFactor: true,
  mayStaffRegister: true,
  serviceKeepsCostCenters: true,

  opensFromHostApps: false,
  hasPush: true,

  chatAccessId: import.meta.env.VITE_CHAT_ACCESS_ID ?? '7b19c4d2-e806-4a5f-9c3e-1d8f0a6b2e47',
  serviceIcon: 'headset',
  serviceName: 'Pexaro',
  hotlineTransfers: true,
  hasAssistantWebPage: true,
  hasOwnReleaseNews: true,
  remindsDaily: true,
  asksPartnerConsent: true,

  asksForProject: true,
  hasTripTypeNotice: true,
  filtersByReimbursement: true,
  callsReimbursementExpenses: false,

  hasOrderPictures: true,
  showsCabinCodes: false,
  hasOwnTrainRules: true,
  showsRailwayDemand: false,

  hotelChannels: ['1'],
  filtersHotelTypes: false,
  keepsWithinStandard: true,
  hasGroupAgreements: true,
  hidesSuites: true,
  showsHotelScores: false,
  showsHotelTax: true,
  hasSpecialInvoices: true,
  repeatsStaysFromTrips: false,
}
