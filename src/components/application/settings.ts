/*
 * Gathers the company parameters that steer travel applications, under the names the forms use.
 * The table `parameters` is the single source: the type `ApplySettings`, the values before
 * anything is read and the values read for a company all follow from it. Only
 * `isOpenAutoReimburesement` stands outside the table, as it needs a second question.
 */
import type { Id } from '@/api/records/common'
import { isReimbursedByItself } from '@/utils/common-buession/menu-access'
import {
  citiesAreControlled,
  gradedTravelTypes,
  keptElsewhere,
  lengthIsLimited,
  projects,
  province,
  provinceIsKnown,
  routeCities,
  sentCar,
  tooManyDays,
  toolsAreAsked,
  travelRange,
  travelTools,
} from '@/utils/company-settings/applications'
import { approversAreChosen, snapshotMoment, snapshotShowsOrders } from '@/utils/company-settings/approval'
import {
  costsAreShared,
  estimateCheck,
  fileKinds,
  fileKindsAreLimited,
  sharingIsAsked,
} from '@/utils/company-settings/costs'
import { directReimbursement, reimbursementIsShown } from '@/utils/company-settings/reimbursement'
import {
  creditControl,
  creditControlInEmergency,
  flightsAskedFor,
  userForbidden,
} from '@/utils/company-settings/who-may-book'
import { readSettings, unset, type Settings } from '@/utils/settings'

/** The parameters behind the switches of the forms. */
const parameters = {
  isShareCost: costsAreShared,
  isShowShareSwitch: sharingIsAsked,
  isShowSendCar: sentCar,
  isOpenProvince: provinceIsKnown,
  provinceValue: province,
  isShowRouteCity: routeCities,
  isOpenGradeSelectTravelApply: gradedTravelTypes,
  isAuditsetTypeControl: approversAreChosen,
  isShowOrderFlight: flightsAskedFor,
  isShowBusinessTripRange: travelRange,
  isOpenCreditAuditControl: creditControl,
  creditControlEmergencyTravel: creditControlInEmergency,
  isFileRestricted: fileKindsAreLimited,
  fileRestriction: fileKinds,
  estimatedAmountVerificationMethod: estimateCheck,
  isOpenUnsensibleReimbursement: directReimbursement,
  isOpenProjectManage: projects,
  isUserForbidden: userForbidden,
  isKeptElsewhere: keptElsewhere,
  snapshotPoint: snapshotMoment,
  isShowReimbursement: reimbursementIsShown,
  isShowOrderList: snapshotShowsOrders,
  cityReservationControl: citiesAreControlled,
  isLengthLimited: lengthIsLimited,
  limitMaximumDays: tooManyDays,
  isShowBookResources: toolsAreAsked,
  resources: travelTools,
} as const

/**
 * A new entry in `parameters` becomes a property here by itself; only what isn't read from a
 * parameter is declared by hand.
 */
export interface ApplySettings extends Settings<typeof parameters> {
  /** Only where trips are told apart by their province (`isOpenProvince`). */
  isOpenAutoReimburesement: boolean
}

/**
 * A function rather than a constant, so that each caller gets an object of its own.
 */
export const defaultSettings = (): ApplySettings => ({
  ...unset(parameters),
  isOpenAutoReimburesement: false,
})

/**
 * If either question fails, the promise is rejected; the defaults don't step in.
 */
export async function readApplySettings(cid: Id): Promise<ApplySettings> {
  const found = await readSettings(parameters, { cid })
  // `&&` spares the second question where `isOpenProvince` is off, and the switch is then off as
  // well.
  return { ...found, isOpenAutoReimburesement: found.isOpenProvince && (await isReimbursedByItself()) }
}
