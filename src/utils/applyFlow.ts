/*
 * Flattens a bill and its form into one record for the start of a flow. Travellers, detail rows
 * and distinct cost centres are each turned into a list of values, which `numbered` spreads into
 * the result. Ranks are found by joining the three through user ids and cost centre ids, whose
 * types may differ between records.
 */
import type { Id } from '@/api/records/common'
import { billTypeTravel } from '@/utils/common'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { distinctCostCenters } from './flow/next-post'
import type { BillRecord, BillTraveller } from './flow/records'

interface Application extends BillRecord {
  totalDate?: Id
  reimburseType?: Id
  transportation?: string
  costBelongName?: string
}

/**
 * Each part may be absent: an empty form still gives a model, with undefined or empty values.
 */
interface ApplicationForm {
  userInfo?: { rankName?: string }
  tripSelectItem?: { name?: string }
  businessTripRange?: Id
  context?: { LoginContext?: { compId?: Id } }
}

export type BizDataModel = Record<string, unknown>

/**
 * What the rules of the workflow engine may ask of an application when its flow starts: flat, with a number behind the
 * names of what there are several of. `isChange` is 1 for the change of an effective application.
 */
export function getBizDataModel(
  kind: Id,
  bill: Application,
  form: ApplicationForm,
  isChange: 0 | 1,
): BizDataModel {
  const travellers = bill.travelApplyUsers ?? []
  const details = bill.travelApplyDetail ?? []
  const centers = distinctCostCenters(bill.billCostCenters)
  // A row names its users in one text: '2002,2005' gives two ids. They stay strings, so `among`
  // turns the traveller's id into one before comparing.
  const usersOf = (userId?: Id): string[] => String(userId ?? '').split(',')
  const among = (ids: string[]) => (traveller: BillTraveller) => ids.includes(String(traveller.userId))

  // The ranks of a cost centre's people, each once, in the order of the travellers and not of the
  // rows. Someone belongs to it when a detail row of that centre names them.
  const ranksOf = (costCenterId?: Id): string => {
    const isMember = among(
      details
        .filter((row) => looseEqual(row.costCenterId, costCenterId))
        .flatMap((row) => usersOf(row.userId)),
    )
    // With shared costs a traveller's own cost centre counts as well, even if no row names them.
    const shares = (traveller: BillTraveller) =>
      isOn(bill.isCostShare) && looseEqual(traveller.costCenterId, costCenterId)
    const members = travellers.filter((traveller) => isMember(traveller) || shares(traveller))
    return [...new Set(members.map(({ rankName }) => rankName))].join(',')
  }

  return {
    billTypeId: billTypeTravel.apply,
    totalAmount: 0,
    hotelAmountLimt: 0,
    applyType: String(kind),
    creatorRankName: form.userInfo?.rankName,
    travelTypeName: form.tripSelectItem?.name ?? '',
    totalDate: bill.totalDate,
    reimburseType: bill.reimburseType,
    transportation: bill.transportation,
    travelerNum: travellers.length,
    fszNum: bill.fszNum ?? '',
    openBookFlight: bill.openBookFlight,
    isChange,
    costBelongamName: bill.costBelongName ?? '',
    businessTripRange: form.businessTripRange,
    isCostShare: isOn(bill.isCostShare) ? 1 : 0,
    orgId0: form.context?.LoginContext?.compId,
    ...numbered(
      'orgId',
      centers.map(({ costCenterId }) => costCenterId),
    ),
    ...numbered(
      'userRankName',
      details.map(({ userId }) => travellers.find(among(usersOf(userId)))?.rankName ?? ''),
    ),
    ...numbered(
      'userOrgId',
      details.map(({ costCenterId }) => costCenterId),
    ),
    ...numbered(
      'userId',
      travellers.map(({ userId }) => userId),
    ),
    ...numbered(
      'rankName',
      centers.map(({ costCenterId }) => ranksOf(costCenterId)),
    ),
  }
}

/**
 * Counts from 1, so `orgId0`, set apart above, isn't overwritten. Two values under 'orgId' give
 * `orgId1` and `orgId2`; an empty list adds no names at all.
 */
export const numbered = (name: string, values: unknown[]): BizDataModel =>
  Object.fromEntries(values.map((value, index) => [`${name}${index + 1}`, value]))
