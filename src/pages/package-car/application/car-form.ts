import type { CarApply, CarRule } from '@/api/records/car'
import type { Traveller } from '@/api/records/application'
import type { Id } from '@/api/records/common'
import type { TravelType } from '@/api/records/parameters'
import type { User } from '@/api/records/people'
import { isChange, placeText } from '@/components/application/apply-form'
import type { Attachment } from '@/components/attachment/attachment'
import { chooseCity, cityKind, type City } from '@/components/city/city'
import { chooseDays, type Days } from '@/components/date/choose-days'
import type { FormRow } from '@/components/form/rows'
import { chooseAddress } from '@/components/map/choose-address'
import { getLan, textsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { codeIs } from '@/api/result'
import { isOfFirm } from '@/session'
import type { Coordinates } from '@/utils/common/coordinates'
import { isEmpty, isNullOrUndefined, isOn, looseEqual } from '@/utils/commonUtil'
import { addDay, compDate, getNowFormatDate } from '@/utils/DateUtil'
import { periodText } from '@/utils/day-text'
import { nightGoesOn } from '@/utils/gates/booking-dates'
import { hoursOf, hoursText, type Hours } from './rules'

/** An application for a car while a person works on it. Whoever writes it rides, and the own cost centre pays. */
export interface CarForm {
  /** As the platform has it; a new one has no record. */
  stored?: CarApply
  /** How large each of its files is there: by that others are told from them. */
  storedFiles?: number[]
  userInfo?: User
  travellers: Traveller[]
  rule?: CarRule
  startDate: string
  endDate: string
  hours: Hours
  reason: string
  /** Why an application in effect is to be changed; a new one has no such reason. */
  changeReason?: string
  startCity: string
  /** Chosen in its city, for a new form to show: the record has its code only. */
  startTown: string
  startCityCode: Id
  startPlace: string
  /** Where the place was found on the map. */
  startPoint?: Coordinates
  endCity: string
  endTown: string
  endCityCode: Id
  endPlace: string
  endPoint?: Coordinates
  remark: string
  attachmentData: Attachment[]
  /** The one that a company has for cars; nobody is asked. */
  type?: TravelType
}

export const newCarForm = (): CarForm => ({
  stored: undefined,
  userInfo: undefined,
  travellers: [],
  rule: undefined,
  startDate: '',
  endDate: '',
  hours: '',
  reason: '',
  startCity: '',
  startTown: '',
  startCityCode: '',
  startPlace: '',
  startPoint: undefined,
  endCity: '',
  endTown: '',
  endCityCode: '',
  endPlace: '',
  endPoint: undefined,
  remark: '',
  attachmentData: [],
  type: undefined,
})

// ---- choosing ----

export type Side = 'start' | 'end'

async function chooseRule(form: CarForm): Promise<void> {
  const rule = await pick<CarRule>('/src/components/use-car-requlation/use-car-requlation', {
    requlationSelectItem: form.rule,
  })
  if (!rule) return
  const { name, requlationId } = form.rule ?? {}
  const isOther = rule.name !== name || !looseEqual(rule.requlationId, requlationId)
  form.rule = rule
  // Whoever only looks at the rule keeps the hours that were chosen under it.
  if (isOther) form.hours = hoursOf(rule) || form.hours
}

/** For people of one firm. */
const MOST_DAYS = 31

/** Who works until after midnight may still ask for a car of the night that began yesterday. */
function firstDay(hours: Hours): string {
  const [startTime, endTime] = hours.split('-')
  return addDay(getNowFormatDate(), nightGoesOn({ startTime, endTime }) ? -1 : 0)
}

/** Why a car can't be asked for on these days. One that is granted already may have begun. */
export function objectionToDays(
  form: Pick<CarForm, 'changeReason' | 'hours'>,
  { start, end }: Days,
): string | undefined {
  if (isOfFirm('qz') && compDate(start, end) > MOST_DAYS)
    return getLan('travel_apply_common.requirementOfDate')
  return !isChange(form) && start < firstDay(form.hours) ? '用车日期已过，请重新选择' : undefined
}

async function chooseDates(form: CarForm): Promise<void> {
  const start = form.startDate || getNowFormatDate()
  const end = form.endDate || start
  const days = await chooseDays(
    { start, end },
    {
      last: addDay(getNowFormatDate(), 365),
      objection: (chosen) => objectionToDays(form, chosen),
    },
  )
  if (days) Object.assign(form, { startDate: days.start, endDate: days.end })
}

/**
 * A place lies in its city: one from the map goes with the city, and so does any place of what is in effect, which then
 * names the town. Otherwise people write themselves where exactly the car waits.
 */
function takeCity(form: CarForm, side: Side, { name, parentName, code = '', isNationalCity }: City): void {
  const town = parentName && !isOn(isNationalCity) ? name : ''
  const isLeft = !looseEqual(form[`${side}CityCode`], code)
  Object.assign(form, {
    [`${side}City`]: town ? parentName : name,
    [`${side}Town`]: isChange(form) ? '' : town,
    [`${side}CityCode`]: code,
    ...(isLeft &&
      (isChange(form) || form[`${side}Point`]) && {
        [`${side}Place`]: isChange(form) ? town : '',
        [`${side}Point`]: undefined,
      }),
  })
}

async function chooseSide(form: CarForm, side: Side): Promise<void> {
  const city = await chooseCity({ typeId: cityKind.any })
  if (!city?.name) return
  takeCity(form, side, city)
  // Under a rule that keeps rides within a city, the way back from another one is no question.
  const { rule } = form
  const mayCross = !rule || codeIs(rule.allowedCity, 0) || isEmpty(rule.allowedCity)
  if (side === 'start' && !mayCross) takeCity(form, 'end', city)
}

/** On the map of the chosen city. */
export async function findPlace(form: CarForm, side: Side): Promise<void> {
  const found = await chooseAddress(form[`${side}City`] || undefined)
  if (!found) return
  // What is tapped on the map has an address, but no name: it is called "地图选点".
  Object.assign(form, {
    [`${side}Place`]: found.address || found.name,
    [`${side}Point`]: found.location,
  })
}

// ---- rows ----

type Row = FormRow<CarForm>
const tip = textsOf('carApply.tipsMessage')
const label = textsOf('carApply')

const cityRow = (side: Side): Row => ({
  name: `${side}City`,
  label: () => label(`${side}CityPlaceholder`),
  isRequired: true,
  missing: () => tip(`${side}CityTips`),
  text: (form) => placeText(form[`${side}City`], form[`${side}Town`]),
  choose: (form) => chooseSide(form, side),
})

const placeRow = (side: Side): Row => ({
  name: `${side}Place`,
  label: () => label(side === 'start' ? 'startCity' : 'endCity'),
  placeholder: () => label('detailLocation'),
  isRequired: true,
  missing: () => tip(`${side}CityDetailTips`),
  text: (form) => form[`${side}Place`],
  // What is typed is no longer the point that was tapped.
  write: (form, text) => Object.assign(form, { [`${side}Place`]: text, [`${side}Point`]: undefined }),
  keyboard: 'lines',
  maxlength: 100,
})

const changeReasonRow: Row = {
  name: 'changeReason',
  label: () => label('changeReason'),
  placeholder: () => label('changeReasonPlaceholder'),
  isRequired: true,
  missing: () => getLan('travel_apply_change.changeReasonTips'),
  isShown: isChange,
  text: ({ changeReason = '' }) => changeReason,
  write: (form, text) => (form.changeReason = text),
  keyboard: 'lines',
  maxlength: 200,
}

/** A list for each card. The rule comes first: it says when people may ride. */
export const carRows: readonly Row[][] = [
  [changeReasonRow],
  [
    {
      name: 'rule',
      label: () => label('useCarRequlation'),
      isRequired: true,
      missing: () => tip('useCarRequlationTips'),
      // What is in effect may have been stored by its rule's name alone.
      text: (form) =>
        isChange(form) || !isNullOrUndefined(form.rule?.requlationId) ? (form.rule?.name ?? '') : '',
      choose: chooseRule,
    },
    {
      name: 'dates',
      label: () => label('dateText'),
      isRequired: true,
      missing: () => tip('startDateTips'),
      text: ({ startDate, endDate }) => (startDate ? periodText(startDate, endDate) : ''),
      choose: chooseDates,
    },
    {
      name: 'hours',
      label: () => label('useCarTime'),
      isRequired: true,
      missing: () => tip('endDateTips'),
      text: ({ hours }) => hoursText(hours),
    },
    {
      name: 'reason',
      label: () => label('reasonLabel'),
      placeholder: () => tip('reasonTips'),
      isRequired: true,
      missing: () => tip('reasonTips'),
      text: ({ reason }) => reason,
      write: (form, text) => (form.reason = text),
      keyboard: 'lines',
      maxlength: 200,
    },
  ],
  [cityRow('start'), placeRow('start'), cityRow('end'), placeRow('end')],
  [
    {
      name: 'travellers',
      label: () => label('travelerLabel'),
      isFixed: true,
      text: ({ travellers }) => travellers.map(({ userCnName }) => userCnName).join('、'),
    },
    {
      name: 'costCenter',
      label: () => label('costSharing'),
      isFixed: true,
      // What is in effect is paid for as it was approved, anything else by the own department of today.
      text: (form) =>
        isChange(form)
          ? (form.stored?.travelApplyDetail ?? []).map(({ costCenterName }) => costCenterName).join('、')
          : (form.userInfo?.costCenterName ?? ''),
    },
    {
      name: 'remark',
      label: () => label('remarkLabel'),
      placeholder: () => label('remarkPlaceholder'),
      text: ({ remark }) => remark,
      write: (form, text) => (form.remark = text),
      keyboard: 'lines',
      maxlength: 200,
    },
  ],
]
