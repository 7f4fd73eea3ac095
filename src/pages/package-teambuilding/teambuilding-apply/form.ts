/*
 * Holds the team-building application from input to request. A form starts as newForm, with
 * contactOf or formOf supplying values to lay over it; the rows from cards show it and change it
 * in place, by typing or through a picker. objectionTo checks what was entered, lapsingSteps
 * checks what time may have overtaken, and recordOf builds what is sent. Contacts are kept twice,
 * masked for display and in full, and both the checks and the record go through phoneOf and mailOf
 * to get the real value.
 */
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import type { TeamBuilding, TeamBuildingEntry } from '@/api/records/team-building'
import { contentsOf, type Attachment } from '@/components/attachment/attachment'
import { chooseCities, chooseCity, cityKind, type City } from '@/components/city/city'
import type { CostCenterChoice } from '@/components/cost-center-select/cost-centers'
import { chooseDays } from '@/components/date/choose-days'
import { haveClosedCostCenters } from '@/components/application/steps'
import { isEmail, refusalOf, type Refusal, type Step } from '@/components/form/checks'
import type { FormRow } from '@/components/form/rows'
import { format, textsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { compDate, getNowFormatDate } from '@/utils/DateUtil'
import { periodText } from '@/utils/day-text'
import type { TravelTools } from '@/utils/company-settings/travel-tools'
import { mailDealWith, mobilePhoeDealWith } from '@/utils/masks'
import { plainAmount } from '@/utils/money'
import { isMobile, plainMobile } from '@/utils/phone-numbers'

export interface TeamForm {
  startDate: string
  endDate: string
  dayCount: number
  startCity: string
  endCity: string
  /**
   * The picked cities behind endCity, kept so that the picker can open with them selected; endCity
   * is the text that is shown and sent. Change both together.
   */
  endCities: readonly City[]
  reason: string
  /**
   * Both amounts stay text, since a half-typed or wrong entry must survive until objectionTo has
   * judged it.
   */
  userCount: string
  avgBudget: string
  resource: string
  /** What the company calls it. */
  resourceLabel: string
  /** What there is to choose from, once the company's settings are there. */
  resourceNames?: readonly string[]
  costDeptId: Id
  costDeptName: string
  contactName: string
  /** As they are shown: masked until somebody types. */
  contactPhone: string
  contactMail: string
  /**
   * The full values behind the masks. They must stay as loaded: phoneOf and mailOf compare against
   * them to tell whether somebody has typed.
   */
  oldPhone: string
  oldMail: string
  remark: string
  files: readonly Attachment[]
}

export const newForm = (): TeamForm => ({
  startDate: '',
  endDate: '',
  dayCount: 0,
  startCity: '',
  endCity: '',
  endCities: [],
  reason: '',
  userCount: '',
  avgBudget: '',
  resource: '',
  resourceLabel: '',
  costDeptId: '',
  costDeptName: '',
  contactName: '',
  contactPhone: '',
  contactMail: '',
  oldPhone: '',
  oldMail: '',
  remark: '',
  files: [],
})

/**
 * Sets the masked and the full value from one source, so the two match until the person types.
 */
const contact = (name = '', phone = '', mail = '') => ({
  contactName: name,
  contactPhone: mobilePhoeDealWith(phone),
  contactMail: mailDealWith(mail),
  oldPhone: phone,
  oldMail: mail,
})

export const contactOf = (user: Partial<User>): Partial<TeamForm> =>
  contact(user.userCnName, user.mobilePhone, user.email)

/**
 * Keeps 0 as '0', so a stored zero is shown and objected to, while null and undefined become an
 * empty field.
 */
const written = (value: Id | null | undefined): string => String(value ?? '')

/**
 * endCities is rebuilt from the joined names: 'A,B' gives two cities, and an empty text gives none
 * because the filter drops the empty piece. Parent names don't come back as such; 'A(B)' becomes
 * the whole name, which pickEnds writes out unchanged. Files and the company's resource settings
 * are left out, so merging this over a form keeps them.
 */
export const formOf = (record: TeamBuilding): Partial<TeamForm> => ({
  startDate: record.startDate ?? '',
  endDate: record.endDate ?? '',
  dayCount: Number(record.dayCount ?? 0),
  startCity: record.startCity ?? '',
  endCity: record.endCity ?? '',
  endCities: (record.endCity ?? '')
    .split(',')
    .filter(Boolean)
    .map((name) => ({ name, showName: name })),
  reason: record.reason ?? '',
  userCount: written(record.userCount),
  avgBudget: written(record.avgBudget),
  resource: record.resource ?? '',
  costDeptId: record.costDeptId ?? '',
  costDeptName: record.costDeptName ?? '',
  ...contact(record.contactName, record.contactPhone, record.contactMail ?? ''),
  remark: record.remark ?? '',
})

// ---- rows ----

type Row = FormRow<TeamForm>
const text = textsOf('teambuilding')

async function pickDays(form: TeamForm) {
  // A period that has already begun before today isn't offered again; an empty start also compares
  // as earlier, so the picker then opens without a choice.
  const isAhead = form.startDate.slice(0, 10) >= getNowFormatDate()
  const days = await chooseDays(isAhead ? { start: form.startDate, end: form.endDate } : {})
  if (!days) return
  // Both ends count: a trip that starts and ends on the same day has 1 day, not 0.
  const dayCount = compDate(days.start, days.end) + 1
  Object.assign(form, { startDate: days.start, endDate: days.end, dayCount })
}

async function pickStart(form: TeamForm) {
  const city = await chooseCity({ typeId: cityKind.any })
  // Where the choice has a parent, only the parent's name is kept, unlike the destinations in
  // pickEnds, which carry both.
  if (city) form.startCity = city.parentName || city.name
}

async function pickEnds(form: TeamForm) {
  const cities = await chooseCities({
    typeId: cityKind.any,
    multipleLimitMaxLength: 10,
    multipleSelectGroup: form.endCities,
  })
  if (!cities) return
  // Cities of the same name stay distinguishable by their parent. The comma that joins them is
  // also what formOf splits on, so the separator has to be the same in both places.
  const nameOf = ({ name, parentName }: City) => (parentName ? `${name}(${parentName})` : name)
  form.endCities = cities
  form.endCity = cities.map(nameOf).join(',')
}

/** What the company asks for by name, or all that can be booked: without a choice nobody could apply. */
export function resourcesIn({ label, names }: TravelTools): Partial<TeamForm> {
  const usual = textsOf('fourModules')
  return {
    resourceLabel: label,
    resourceNames: names.length ? names : [usual('flight'), usual('hotel'), usual('train'), usual('useCar')],
  }
}

async function pickResources(form: TeamForm) {
  // The names on the left of this call's options are what the selection page expects, so the
  // form's own names are mapped here. Leaving without a choice keeps the old one.
  const { resource: selectedResources, resourceNames: resourcesList, resourceLabel } = form
  const chosen = await pick<string>('/src/pages/package-travel/select-resources/select-resources', {
    selectedResources,
    resourcesList,
    resourcesNavBarTitle: resourceLabel,
  })
  if (chosen) form.resource = chosen
}

async function pickCostCenter(form: TeamForm) {
  const url = '/src/components/cost-center-select/cost-center-select'
  const choice = await pick<CostCenterChoice>(url, { selectedCostCenter: form.costDeptId })
  if (!choice) return
  // A choice that lacks its id or name empties that field, and objectionTo then asks for the
  // department again.
  const { costCenterId = '', costCenterName = '' } = choice
  Object.assign(form, { costDeptId: costCenterId, costDeptName: costCenterName })
}

type TypedField =
  | 'reason'
  | 'userCount'
  | 'avgBudget'
  | 'contactName'
  | 'contactPhone'
  | 'contactMail'
  | 'remark'

/**
 * The spread comes last, so a row's own maxlength replaces the 50.
 */
const typed = (name: TypedField, label: string, more: Partial<Row> = {}): Row => ({
  name,
  label,
  text: (form) => form[name],
  // Only decimal fields pass through plainAmount; other text is stored as typed, spaces included,
  // and trimmed or normalised later where that matters.
  write: (form, value) => (form[name] = more.keyboard === 'decimal' ? plainAmount(value) : value),
  maxlength: 50,
  ...more,
})

interface Card {
  title?: string
  rows: Row[]
}

/**
 * Builds new rows on each call. Their names, such as 'days' and 'costDept', are also what
 * objectionTo and lapsingSteps give as the field at fault; rename them together.
 */
export const cards = (): Card[] => [
  {
    rows: [
      typed('reason', text('reasonLabel'), {
        isRequired: true,
        keyboard: 'lines',
        maxlength: 200,
        placeholder: text('reasonPlaceholder'),
      }),
      {
        name: 'days',
        label: '活动日期',
        isRequired: true,
        text: ({ startDate, endDate }) => (startDate ? periodText(startDate, endDate) : ''),
        detail: ({ dayCount }) => format(text('totalDay'), [dayCount]),
        choose: pickDays,
      },
      {
        name: 'startCity',
        label: text('startCityLabel'),
        isRequired: true,
        text: ({ startCity }) => startCity,
        choose: pickStart,
      },
      {
        name: 'endCity',
        label: text('endCityLabel'),
        isRequired: true,
        // Only the display changes the separator; the form keeps the comma for formOf.
        text: ({ endCity }) => endCity.replaceAll(',', '、'),
        choose: pickEnds,
      },
      {
        name: 'resource',
        // A function, because the company's word for it may be set after the rows are built; until
        // then the general label stands in.
        label: ({ resourceLabel }) => resourceLabel || text('resourcesLabel'),
        isRequired: true,
        text: ({ resource }) => resource,
        choose: pickResources,
      },
      {
        name: 'costDept',
        label: text('costDeptNameLabel'),
        isRequired: true,
        text: ({ costDeptName }) => costDeptName,
        choose: pickCostCenter,
      },
    ],
  },
  {
    rows: [
      typed('userCount', text('userCountLabel'), {
        keyboard: 'decimal',
        maxlength: 6,
        placeholder: text('optionalInput'),
      }),
      typed('avgBudget', text('avgBudgetLabel'), {
        keyboard: 'decimal',
        maxlength: 8,
        placeholder: text('optionalInput'),
      }),
    ],
  },
  {
    title: text('contactInfo'),
    rows: [
      typed('contactName', text('contactNameLabel'), { isRequired: true, placeholder: text('pleaseInput') }),
      typed('contactPhone', text('contactPhoneLabel'), {
        isRequired: true,
        placeholder: text('pleaseInput'),
        keyboard: 'tel',
      }),
      typed('contactMail', text('contactMailLabel'), { placeholder: text('optionalInput') }),
    ],
  },
  {
    rows: [
      typed('remark', text('remarkLabel'), {
        keyboard: 'lines',
        maxlength: 200,
        placeholder: text('remarkPlaceholder'),
      }),
    ],
  },
]

/** The same to read; what nobody has filled in is left out. */
export const fixed = (card: readonly Row[]): Row[] =>
  card.map((row) => ({ ...row, isFixed: true, isShown: (form) => !!row.text(form) }))

// ---- checks, and what is sent ----

const isEmpty = (value: unknown): boolean => !String(value ?? '').trim()
/**
 * Empty passes, as both numbers are optional. Otherwise only whole numbers from 1 without leading
 * zeros do: '12' passes, '0100' and '2.5' don't.
 */
const isCount = (value: string): boolean => !value || /^[1-9]\d*$/.test(value)
/**
 * Also true for 0. Words give NaN, which is not <= 0, so they pass here and are caught by isCount.
 */
const isNegative = (value: string): boolean => !isEmpty(value) && Number(value) <= 0

/**
 * While the field still shows the mask of the old number, the full one is meant; sending the mask
 * would destroy the stored number.
 */
const phoneOf = ({ contactPhone, oldPhone }: TeamForm): string =>
  contactPhone === mobilePhoeDealWith(oldPhone) ? oldPhone : plainMobile(contactPhone)
const mailOf = ({ contactMail, oldMail }: TeamForm): string =>
  contactMail === mailDealWith(oldMail) ? oldMail : contactMail.trim()

export function objectionTo(form: TeamForm): Refusal | undefined {
  const [phone, mail] = [phoneOf(form), mailOf(form)]
  // A number that was loaded and not touched isn't checked for its format, so an old record can't
  // be blocked by it. The same holds for the mail, which may also be empty.
  const isPhoneWrong = phone !== form.oldPhone && !isMobile(phone)
  const isMailWrong = mail !== form.oldMail && !!mail && !isEmail(mail)
  // The first entry that holds is the one told, so order matters. '0' also fails isCount, and must
  // meet the negative check first to be told that it should exceed 0. An emptied phone likewise
  // counts as wrong, so the check for emptiness precedes that one.
  return refusalOf([
    [isEmpty(form.startDate) || isEmpty(form.endDate), text('emptyApplyDate'), 'days'],
    [isEmpty(form.startCity), text('emptyStartCity'), 'startCity'],
    [isEmpty(form.endCity), text('emptyEndCity'), 'endCity'],
    [isEmpty(form.reason), text('emptyReason'), 'reason'],
    [isEmpty(form.resource), text('emptyResource'), 'resource'],
    [isEmpty(form.costDeptId) || isEmpty(form.costDeptName), text('emptyCostDept'), 'costDept'],
    [isNegative(form.userCount), text('negativeUserCount'), 'userCount'],
    [isNegative(form.avgBudget), text('negativeAvgBudget'), 'avgBudget'],
    [!isCount(form.avgBudget), text('intAvgBudget'), 'avgBudget'],
    [!isCount(form.userCount), text('intUserCount'), 'userCount'],
    [isEmpty(form.contactName), text('emptyContactName'), 'contactName'],
    [isEmpty(form.contactPhone), text('emptyContactPhone'), 'contactPhone'],
    [isPhoneWrong, text('wrongContactName'), 'contactPhone'],
    [isMailWrong, text('wrongContactMail'), 'contactMail'],
  ])
}

/**
 * Compares days as text without the time, so a trip that begins today still passes. An empty date
 * is left to objectionTo.
 */
const areDaysOver: Step<TeamForm> = ({ startDate }) =>
  !!startDate &&
  startDate.slice(0, 10) < getNowFormatDate() && { text: '活动日期已过，请重新选择', field: 'days' }

const isDepartmentClosed: Step<TeamForm> = async ({ costDeptId: costCenterId, costDeptName }) => {
  // The shared check expects a list of cost shares, so the one department goes in as bearing the
  // full 100 percent. Without a department the list is empty.
  const share = { costCenterId, costCenterName: costDeptName, percentage: 100, userId: '' }
  const form = { isShareCost: true, costShareList: costCenterId ? [share] : [] }
  return (await haveClosedCostCenters({ form })) && { text: '', field: 'costDept' }
}

/** What the pages of choice accepted on another day: a form that goes on hears of it, and it counts when it is handed in. */
export const lapsingSteps: readonly Step<TeamForm>[] = [areDaysOver, isDepartmentClosed]

/** Written over what the platform has, which may know more of it. */
export function recordOf(
  form: TeamForm,
  state: 0 | 1,
  stored: TeamBuilding,
  user: Partial<User>,
): TeamBuildingEntry {
  const { startDate, endDate, dayCount, startCity, endCity, reason, userCount, avgBudget } = form
  const { resource, costDeptId, costDeptName, contactName, remark, files } = form
  // The stored record is spread first so that the form's values and the new state win over it.
  // Contacts must go through phoneOf and mailOf here, never straight from the form, or masks would
  // be saved.
  return {
    ...stored,
    cid: user.cid,
    companyName: typeof user.company === 'string' ? user.company : user.company?.cname,
    startDate,
    endDate,
    dayCount,
    startCity,
    endCity,
    reason,
    userCount,
    avgBudget,
    resource,
    costDeptId,
    costDeptName,
    contactName,
    contactPhone: phoneOf(form),
    contactMail: mailOf(form),
    remark,
    state,
    pictureDatas: contentsOf(files),
  }
}
