import type { Id } from '@/api/records/common'
import type { House, HouseRow, StayProduct } from '@/api/records/recuperation'
import { codeIs } from '@/api/result'
import type { Step } from '@/components/form/checks'
import { format, getLan, textsOf } from '@/locales'
import { isNullOrUndefined } from '@/utils/commonUtil'
import { addDay } from '@/utils/DateUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { sumOf } from '@/utils/money'
import { readSpecs } from '../offer'
import { specOf } from '../stay'
import type { StayBasis } from './applications'

/** With what the page of a house is opened. */
export interface HouseEntry {
  house: HouseRow
  /** Without an application, people only look round. */
  basis?: StayBasis
  provinceId: Id
  checkinDate: string
  days: number
}

/** With what the order form is opened. */
export interface StayEntry extends Omit<HouseEntry, 'house' | 'days'> {
  house: House
  product: StayProduct
  basis: StayBasis
}

/** The last day is that of the departure. */
export const lastDayOf = (checkinDate: string, days: Id | undefined): string =>
  addDay(checkinDate, Math.max(0, (Number(days) || 1) - 1))

/** Some platforms say only what the whole package costs. */
export const priceOf = ({ dailyPrices, price: whole }: StayProduct): number =>
  dailyPrices?.length ? sumOf(dailyPrices.map(({ price }) => price)) : Number(whole ?? 0)

export const roomsLeft = ({ dailyPrices }: StayProduct): number => Number(dailyPrices?.[0]?.count ?? Infinity)

export const cancelText = ({ cancelType }: StayProduct): string =>
  getLan<Record<string, string>>('recuperation.cancelTypeList', {})[String(cancelType)] ?? ''

export const packageLines = ({ policyIntro = '' }: StayProduct): string[] =>
  policyIntro.split('@').filter((line) => line.trim())

export interface ChosenProduct {
  product: StayProduct
  basis?: StayBasis
  /** What a day may cost, where the platform says it. */
  standard?: Id
}

const text = textsOf('recuperation')
const refuse = async (said: string): Promise<'told'> => {
  await modal.showAlert(getLan('tips'), said, { confirmText: getLan('iKnow') })
  return 'told'
}

const isOnlyLooking: Step<ChosenProduct> = ({ basis }) =>
  !basis && refuse(getLan('hotel_room_detail.room_confirm.onlyQueryTips1'))

const isFinal: Step<ChosenProduct> = async ({ product }) => {
  if (!codeIs(product.cancelType, 0)) return undefined
  const confirm = textsOf('hotel_room_detail.room_confirm')
  const answer = await modal.showConfirm(confirm('bookTipsTitle'), confirm('bookTips'), {
    confirmText: confirm('confirmBook'),
  })
  return !answer.confirm && 'told'
}

/** Nobody stays longer than was agreed to; whoever stays shorter means it. */
const isOtherLength: Step<ChosenProduct> = async ({ product, basis }) => {
  const days = Number(product.days)
  if (!days || !basis) return undefined
  const specs = await withLoading(readSpecs())
  const { days: most = 0, name = '' } = specOf(basis.application.productSpec ?? '', specs) ?? {}
  if (days === most) return undefined
  if (days > most) return refuse(format(text('productSpecOverTip'), [name]))
  const question = format(text('productSpecTip'), [name, product.productSpec ?? ''])
  const { confirm } = await modal.showConfirm(getLan('tips'), question, { confirmText: text('sure') })
  return !confirm && 'told'
}

const isTooDear = ({ product, standard }: ChosenProduct): boolean => {
  const price = Number(product.price) || Number(product.dailyPrices?.[0]?.price) || 0
  return !isNullOrUndefined(standard) && price / parseInt(String(product.days)) > Number(standard)
}

/** What a package must pass on its way to the order form. */
export const productSteps: readonly Step<ChosenProduct>[] = [
  isOnlyLooking,
  isFinal,
  isOtherLength,
  (chosen) => isTooDear(chosen) && refuse(text('notAllowOrderTip')),
]
