import { sysConfigTravel } from '@env/index'
import httpService from '@/api'
import { write } from '@/api/read'
import { refusal, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { lackPapers } from '@/components/application/steps'
import { exceedsBudget, exceedsDeposit } from '@/components/booking/charge/funds'
import type { ChargedForm } from '@/components/booking/charge/charged-form'
import { areCitiesOutside, chargeSteps, isOutsideDates, sourceSteps } from '@/components/booking/charge/steps'
import { cityLimit } from '@/components/booking/city-limit'
import { unlessUnseen, type Decide } from '@/components/booking/ordering/conflicts'
import { hasBannedWords } from '@/components/booking/ordering/remark'
import { objectionToReasons } from '@/components/booking/reasons/order-reasons'
import type { Step, Verdict } from '@/components/form/checks'
import { format, getLan, textsOf } from '@/locales'
import { now } from '@/platform/clock'
import { loginContext } from '@/session'
import { orderTypeId } from '@/utils/common'
import { accAdd, accMul } from '@/utils/commonUtil'
import { momentText } from '@/utils/date-format'
import { minuteOfDay } from '@/utils/DateUtil'
import { modal, withLoading } from '@/utils/ModalsManager'
import { retryWithLoading } from '@/utils/retry-once'
import { withAccount } from './account'
import { refreshTrain } from './load'
import {
  asksForEmergency,
  isBerth,
  isChoosable,
  isForbidden,
  isOver,
  type TrainOrderForm,
} from './order-form'
import { collidesWithOrders } from './other-orders'
import { toOrder } from './record'
import { reasonRows } from './rows'

type TrainStep = Step<TrainOrderForm>
const tip = textsOf('train_order.tipsMessage')

const areTrainsClosed = ({ settings }: { settings: { isOpen: boolean } }): Verdict =>
  !settings.isOpen && { text: tip('noStartPleaseRequestCustomer') }

const lacksSeat: TrainStep = (form) =>
  !isChoosable(form, form.seat) && {
    text: isForbidden(form, form.seat) ? '该席别超出差标，不可预订，请选择其他席别' : tip('pleaseSeat'),
    field: 'seat',
  }

/** Whoever wishes for places says one for each traveller. Berths are given as they are left. */
const lacksPlaces: TrainStep = ({ seat, places, travelApplyUsers }) =>
  !isBerth(seat) &&
  places.length > 0 &&
  places.length < travelApplyUsers.length && { text: tip('selectNotEqualToPassenger'), field: 'places' }

const lacksReasons: TrainStep = (form) => objectionToReasons(reasonRows, form)

/** Somebody agrees to an exception for one traveller at a time. */
const areExceptionsShared: TrainStep = (form) => {
  const { travelApplyUsers: people } = form
  if (people.length < 2) return undefined
  const exceeding = people.find((one) => isOver(form, one))
  if (exceeding) return { text: format(tip('overStandardResetSelect'), [exceeding.userCnName ?? '']) }
  if (asksForEmergency(form)) return { text: tip('canNotBookMultiplePeople') }
  return form.cityLimit === cityLimit.needsApproval && { text: tip('differntCityResetSelect') }
}

const lackIdentityCards: Step<ChargedForm> = (form) => lackPapers({ form })

/** The railway sells nothing at night. */
function isAsleep(): boolean {
  const minute = minuteOfDay(momentText(now()).slice(11, 16))
  return minute <= 6 * 60 || minute >= 23 * 60 + 25
}
const isRailwayAsleep = (): Verdict =>
  sysConfigTravel.noTrain12306 && isAsleep() && { text: tip('pleaseAllowTimeOrder') }

/** A rule on trains belongs here: whoever books one, changes to one, or waits for one begins with these. */
export const trainSteps: Step<ChargedForm & { settings: { isOpen: boolean } }>[] = [
  areTrainsClosed,
  isRailwayAsleep,
  ...chargeSteps,
  lackIdentityCards,
]

/** The same for whoever wants a certain seat. */
export const seatSteps: TrainStep[] = [...trainSteps, lacksSeat, lacksPlaces, lacksReasons, hasBannedWords]

/** What the platform objects to is read, and closed, by the person. */
export async function objectionTo(question: () => Promise<unknown>): Promise<Verdict> {
  try {
    await retryWithLoading(question)
    return undefined
  } catch (failure) {
    if (failure instanceof Refused && failure.reason) return { text: failure.reason }
    throw failure
  }
}

const areUnknownToRailway: TrainStep = (form) =>
  objectionTo(async () => write.idVerification(await withAccount(toOrder(form))))

const MOST_GIVEN_UP = 3

/** Where seats are held first, nobody holds several, or plays with them. */
export const holdsTooMany: TrainStep = async ({ settings, travelApplyUsers }) => {
  if (!settings.isHeldFirst) return undefined
  const { loginOrgId: cid, userId } = loginContext()
  const passengerList = travelApplyUsers.map((one) => ({ userId: one.userId }))
  const [givenUp, held] = await retryWithLoading(() =>
    Promise.all([
      httpService.countTodayCancelTimes({ cid, userId }),
      httpService.countUsersWaitPayOrders({ cid, passengerList }).then(({ data }) => unlessUnseen(data)),
    ]),
  )
  if (!codeIs(givenUp.data, 200))
    return { text: givenUp.data?.massage || givenUp.data?.message || getLan('services.servicesError') }
  if (Number(givenUp.data?.data) >= MOST_GIVEN_UP) return { text: getLan('train_order.cancelTimesTips') }
  const counts = (codeIs(held, 200) && held?.data) || {}
  const names = travelApplyUsers
    .filter((one) => Number(counts[String(one.userId)]))
    .map((one) => one.userCnName)
  return names.length > 0 && { text: names.join('、') + getLan('train_order.pleaseGoToSureOrderTips') }
}

/** Budgets bear the supplier's fee, too. Whoever changes a ticket may exceed one, whoever books mustn't. */
const money: TrainStep[] = [
  ({ seat, travelApplyUsers, costShareList, change }) =>
    exceedsBudget(
      accMul(accAdd(seat.price, seat.serviceFee), travelApplyUsers.length),
      costShareList,
      change ? 'ask' : 'stop',
    ),
  ({ seat, travelApplyUsers, application, change }) =>
    exceedsDeposit({
      price: accMul(seat.price, travelApplyUsers.length),
      typeId: orderTypeId.train,
      source: seat.source,
      applyId: application?.id ?? '',
      ...(change && { orderType: 'G' }),
    }),
]

const [REFUSES, ASKS] = [500, 501]

/** The platform's last word before an order: all but these two let it go on. A seat that has gone meanwhile shows as gone. */
export const isRefusedBefore: TrainStep = async (form) => {
  const answer = await retryWithLoading(async () =>
    httpService.checkTrainOrderBeforeSubmit(await withAccount(toOrder(form))),
  )
  const text = refusal('checkTrainOrderBeforeSubmit', answer) ?? ''
  if (codeIs(answer, REFUSES)) {
    await withLoading(refreshTrain(form), getLan('loading')).catch(() => {})
    return { text: text || getLan('services.servicesError'), field: 'seat' }
  }
  if (!codeIs(answer, ASKS)) return undefined
  const { confirm } = await modal.showConfirm(getLan('tips'), text, {
    confirmText: getLan('yes'),
    cancelText: getLan('no'),
  })
  if (!confirm) return 'told'
  for (const step of [...money, areUnknownToRailway]) {
    const verdict = await step(form)
    if (verdict) return verdict
  }
  return undefined
}

/** What railway and platform say of it. `mayBeCharged`: to whom the costs go, on these days. */
export const platformSteps = (decide: Decide, ...mayBeCharged: TrainStep[]): TrainStep[] => [
  areUnknownToRailway,
  collidesWithOrders(decide),
  holdsTooMany,
  ...mayBeCharged,
  ...money,
  isRefusedBefore,
]

export const bookingSteps = (decide: Decide): TrainStep[] => [
  areCitiesOutside,
  ...seatSteps,
  areExceptionsShared,
  ...platformSteps(
    decide,
    ...sourceSteps,
    isOutsideDates<TrainOrderForm>('train', ({ search }) => [search.date]),
  ),
]
