/*
 * Holds the form for a person from outside: newOutsider makes the form object from a known record,
 * `rows` describes its fields card by card, `choices` tells where the options of a chosen field
 * come from, and objectionTo judges the outcome. Rows and choices change the form they are handed
 * in place, and the module keeps no form of its own. Labels and titles are functions, so their
 * texts are looked up when they are shown and not when the module loads.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { User } from '@/api/records/people'
import { existing } from '@/api/refusal'
import type { CostCenterChoice } from '@/components/cost-center-select/cost-centers'
import type { Refusal } from '@/components/form/checks'
import { findMissing, type FormRow } from '@/components/form/rows'
import { getLan, textsOf } from '@/locales'
import { pick } from '@/platform/pick'
import { loginContext } from '@/session'
import { isOn, looseEqual } from '@/utils/commonUtil'
import { checkPaper, plainNumber } from '@/utils/identity-numbers'
import { isMobile, plainMobile } from '@/utils/phone-numbers'

/** Somebody from outside who travels on the company's account. */
export type Outsider = Pick<
  User,
  | 'userCnName'
  | 'mobilePhone'
  | 'idNumber'
  | 'costCenterId'
  | 'costCenterName'
  | 'rankId'
  | 'rankName'
  | 'sex'
  | 'personType'
  | 'enable'
> & { userId?: Id }

const text = textsOf('nonLocalPersonnel')

/** Of those who are known, all but the valid ones are stopped, as the list says, too. */
const statusOf = ({ enable }: Partial<User>): string => (isOn(enable) ? '1' : '0')

/**
 * The default counts only when no record is passed at all: a new person starts with `enable` '1',
 * while for a given record statusOf decides by its own `enable`. The three typed texts fall back
 * to '', the chosen fields stay undefined until something is picked.
 */
export const newOutsider = (known: Partial<User> = { enable: 1 }): Outsider => ({
  userId: known.userId,
  userCnName: known.userCnName ?? '',
  mobilePhone: known.mobilePhone ?? '',
  idNumber: known.idNumber ?? '',
  costCenterId: known.costCenterId,
  costCenterName: known.costCenterName,
  rankId: known.rankId,
  rankName: known.rankName,
  sex: known.sex,
  personType: known.personType,
  enable: statusOf(known),
})

// ---- what is chosen from a few ----

export interface Option {
  value: Id
  name: string
}

export const statusTexts = { valid: '有效', stopped: '已停用' }
/**
 * The values are the strings that statusOf yields, so the current status of a form is found among
 * them: '0' shows as '已停用'.
 */
const statuses: Option[] = [
  { value: '1', name: statusTexts.valid },
  { value: '0', name: statusTexts.stopped },
]
/**
 * Looked up on each call, with an empty list as the fallback, in which nameIn finds nothing and
 * gives ''.
 */
const sexes = () => getLan<Option[]>('nonLocalPersonnel.sexOptions', [])
const types = () => getLan<Option[]>('nonLocalPersonnel.peopleTypeOptions', [])

async function findRanks(): Promise<Option[]> {
  const ranks = existing(await read.getRankList({ cid: loginContext().loginOrgId }))
  return ranks.map(({ id, name = '' }) => ({ value: id, name }))
}

/**
 * A value that is unset or not among the options gives '', so a row can show the result without a
 * check of its own.
 */
const nameIn = (options: Option[], value: unknown): string =>
  options.find((option) => looseEqual(option.value, value))?.name ?? ''

/** By the row that opens them. */
export const choices: Record<
  string,
  {
    title: () => string
    options: () => Option[] | Promise<Option[]>
    /**
     * Writes the option into the form it is given; callers need no return value.
     */
    take: (form: Outsider, option: Option) => void
  }
> = {
  rankId: {
    title: () => text('selectRank'),
    options: findRanks,
    // The name is stored beside the id because the row's text is read synchronously, while the
    // ranks would have to be fetched first.
    take: (form, { value, name }) => Object.assign(form, { rankId: value, rankName: name }),
  },
  sex: {
    title: () => text('selectSex'),
    options: sexes,
    // The value is enough here: the row finds the name again in the list, which is at hand without
    // waiting.
    take: (form, { value }) => (form.sex = value),
  },
  personType: {
    title: () => text('selectPeopleType'),
    options: types,
    take: (form, { value }) => (form.personType = value),
  },
  enable: {
    title: () => text('isStop'),
    options: () => statuses,
    take: (form, { value }) => (form.enable = value),
  },
}

// ---- the form ----

type Row = FormRow<Outsider>
type TextField = 'userCnName' | 'mobilePhone' | 'idNumber'

/**
 * `plain` runs on every write, so the form holds the tidied text, and objectionTo checks just what
 * is stored.
 */
const typed = (
  name: TextField,
  plain: (text: string) => string,
  labels: Pick<Row, 'label' | 'placeholder' | 'missing' | 'keyboard'>,
): Row => ({
  name,
  isRequired: true,
  text: (form) => form[name] ?? '',
  write: (form, value) => (form[name] = plain(value)),
  ...labels,
})
/**
 * `name` doubles as the key into `choices`. The cost center has no entry there and therefore
 * brings its own `choose`; a further row needs one or the other.
 */
const chosen = (name: string, row: Pick<Row, 'label' | 'missing' | 'text' | 'choose'>): Row => ({
  name,
  isRequired: true,
  ...row,
})

async function chooseCostCenter(form: Outsider): Promise<void> {
  const choice = await pick<CostCenterChoice>(
    '/src/pages/package-main/components/cost-center-select/cost-center-select',
    { selectedCostCenter: form.costCenterId },
  )
  // Leaving the picker without a choice keeps the cost center that was there.
  if (!choice) return
  const { costCenterId, costCenterName } = choice
  // Both change together: the row shows the name, while the id preselects the entry when the
  // picker opens again.
  Object.assign(form, { costCenterId, costCenterName })
}

/** A list for each card. */
export const rows: readonly Row[][] = [
  [
    typed('userCnName', (name) => name.trim(), {
      label: () => text('name'),
      placeholder: () => text('pleaseInputName'),
      missing: () => text('nameNotEmpty'),
    }),
    typed('mobilePhone', plainMobile, {
      label: () => text('mobilePhone'),
      placeholder: () => text('pleaseInputMobilePhone'),
      missing: () => text('mobilePhoneNotEmpty'),
      keyboard: 'tel',
    }),
    typed('idNumber', plainNumber, {
      label: () => text('idNumber'),
      placeholder: () => text('pleaseInputIdNumber'),
      missing: () => text('idNumberNotEmpty'),
    }),
  ],
  [
    chosen('costCenterId', {
      label: () => text('departName'),
      missing: () => text('departNotEmpty'),
      text: ({ costCenterName = '' }) => costCenterName,
      choose: chooseCostCenter,
    }),
    chosen('rankId', {
      label: () => text('rank'),
      missing: () => text('rankNotEmpty'),
      text: ({ rankName = '' }) => rankName,
    }),
    chosen('sex', {
      label: () => text('sex'),
      missing: () => text('sexNotEmpty'),
      text: ({ sex }) => nameIn(sexes(), sex),
    }),
    chosen('personType', {
      label: () => text('peopleType'),
      missing: () => text('peopleTypeNotEmpty'),
      text: ({ personType }) => nameIn(types(), personType),
    }),
    chosen('enable', {
      label: () => text('isStop'),
      missing: () => text('isStopNotEmpty'),
      text: ({ enable }) => nameIn(statuses, enable),
    }),
  ],
]

/**
 * Gives one refusal at a time, or undefined when the form may be sent. Missing fields come first,
 * so that an empty number is reported as missing and not as malformed.
 */
export function objectionTo(form: Outsider): Refusal | undefined {
  const missing = findMissing(rows.flat(), form)
  if (missing) return missing
  if (!isMobile(form.mobilePhone)) return { text: text('correctMobilePhone'), field: 'mobilePhone' }
  // The assertion leans on findMissing above, for which the row of `idNumber` is a required one.
  return checkPaper(form.idNumber!) ? undefined : { text: text('correctIdNumber'), field: 'idNumber' }
}
