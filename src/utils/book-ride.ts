import httpService from '@/api'
import { read, write } from '@/api/read'
import type { Traveller } from '@/api/records/application'
import type { CarApply, CarBooking, CarOrder, CarRule, CarScene } from '@/api/records/car'
import type { CarSource } from '@/api/records/choices'
import type { Id } from '@/api/records/common'
import { Missing, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { format, getLan } from '@/locales'
import { isWebAddress } from '@/platform/device'
import { emit } from '@/platform/events'
import { readStorage, removeStorage, writeStorage } from '@/platform/storage'
import { md5 } from '@/request'
import { loginContext } from '@/session'
import { applyType, openThreeApply } from './common'
import { addDay, getNowFormatDate } from './DateUtil'
import { objectionToBooking, suspensionRules } from './gates/booking-rules'
import { refuse } from './gates/gate'
import { askWhoIsIn } from './login/login-context'
import { withLoading } from './ModalsManager'
import { numbersOfToday } from './numbers-of-today'
import { retryOnce } from './retry-once'
import { failureText, mayBeDone } from './tell-failure'

/** The one way into a supplier's car, wherever it begins. */

export interface Ride {
  application: CarApply
  rider: Traveller
  /** Trips name the occasion. */
  scene?: CarScene
  /** Which models of cars may come. */
  models?: Id[]
  /** The car is called by the application's number, of which its supplier hears nothing before. */
  isUnannounced?: boolean
}

/** How many rides an application has room for. Unset there is no limit; a rule that is gone allows none. */
export function limitOf({ application, scene }: Omit<Ride, 'rider'>, rule?: CarRule): number {
  const isForCar = codeIs(application.applyType, applyType.car)
  const limit = isForCar ? (rule ? rule.dailyUseLimit : 0) : scene?.limitTimes
  return limit === undefined || limit === '' ? Infinity : Number(limit)
}

/** Rides that were taken count against the limit; not knowing them, nobody gets into a car. */
async function objectionToMore(ride: Ride, rule?: CarRule): Promise<string | undefined> {
  const limit = limitOf(ride, rule)
  if (limit === Infinity) return undefined
  const { application, rider } = ride
  const query = { cid: loginContext().loginOrgId, applyId: application.id!, passengerId: rider.userId }
  const answer = await httpService.getCarUsedTripCountByApplyId(query)
  const used = typeof answer === 'number' || typeof answer === 'string' ? parseInt(String(answer)) : NaN
  if (Number.isNaN(used)) throw new Missing()
  return limit > used ? undefined : format(getLan('carApply.carLimitTimes'), [limit])
}

/** Drivers ring up whoever rides. */
async function asOfToday(ride: Ride): Promise<Ride> {
  const numbers = await retryOnce(() => numbersOfToday(ride.rider))
  return { ...ride, rider: { ...ride.rider, ...numbers } }
}

const day = (date = ''): string => date.slice(0, 10)

const announcementOf = ({ application, rider, scene, models }: Ride, source: Id) => ({
  ...application,
  reason: application.reason?.slice(0, 64),
  travelApplyUsers: [rider],
  source,
  tripPurpose: scene?.scenarioId ?? '',
  scenarioId: scene?.scenarioId ?? '',
  scenarioName: scene?.scenarioName ?? '',
  quotaMapping: scene?.quotaMapping ?? '',
  ...(models?.length && { rideTypes: models }),
})

/**
 * The digest of what a supplier has perhaps heard: the answer was lost, or the phone has closed the app before it came. That is
 * when people look at a map, or take a call.
 */
const DOUBTFUL = 'unheardRide'

/**
 * Suppliers hear of the application first, and then who is to ride. What a supplier knows can't be asked: after a lost answer
 * it is told once more only where it refuses the ride, since it would have the application twice.
 */
async function call(source: Id, given?: Ride): Promise<string | undefined> {
  // Whoever isn't known yet calls no car: the supplier would hear of the application, and then of nobody.
  const [user, ride] = await Promise.all([retryOnce(askWhoIsIn), given && asOfToday(given)])
  const booking = bookingOf(source, user, ride)
  const book = async () => (await write.bookCar(booking))?.data
  if (!ride || ride.isUnannounced) return book()
  const announcement = announcementOf(ride, source)
  const sent = await md5(JSON.stringify(announcement))
  const isDoubtful = readStorage(DOUBTFUL) === sent
  const announce = () => write.createApplyNew(announcement)
  let isUnheard = false
  writeStorage(DOUBTFUL, sent)
  try {
    if (!isDoubtful) await announce()
    return await book().catch(async (failure) => {
      if (!isDoubtful || !(failure instanceof Refused)) throw failure
      await announce()
      return book()
    })
  } catch (failure) {
    isUnheard = !(failure instanceof Refused) && mayBeDone(failure)
    throw failure
  } finally {
    if (!isUnheard) removeStorage(DOUBTFUL)
  }
}

function bookingOf(source: Id, user: Awaited<ReturnType<typeof askWhoIsIn>>, ride?: Ride): CarBooking {
  const { application, rider, scene, models } = ride ?? {}
  return {
    cid: (user?.cid as Id) ?? loginContext().loginOrgId,
    cname: user?.company as string | undefined,
    phone: rider?.mobilePhone ?? (user?.mobilePhone as string | undefined),
    userName: rider?.userCnName ?? (user?.userCnName as string | undefined),
    userId: rider?.userId ?? (user?.userId as Id),
    carCallBackVO: '',
    route: '',
    carType: 0,
    source,
    applyType: application?.applyType ?? applyType.business,
    travelApplyNum: application?.travelApplyNum ?? '',
    applyStartDate: application ? day(application.startDate) : getNowFormatDate(),
    applyEndDate: application ? day(application.endDate) : addDay(getNowFormatDate(), 1),
    ...(application && {
      regulationId: application.requlationId,
      requlationName: application.requlationName,
      tripPurpose: scene?.scenarioId ?? '',
    }),
    ...(models?.length && { rideTypes: models }),
  }
}

/** Ends on the supplier's page, or with the reason why not. Without an application somebody rides for the day. */
export async function bookRide(source: CarSource, ride?: Ride, rule?: CarRule): Promise<void> {
  const people = [ride?.rider ?? loginContext()]
  const rules = [...suspensionRules, () => ride && objectionToMore(ride, rule)]
  const objection = await withLoading(objectionToBooking({ kind: 'useCar', people }, rules))
  if (objection) return void refuse({ button: getLan('iKnow'), ...objection })
  try {
    const address = await withLoading(call(source.sourceCode, ride), getLan('Jumping'))
    if (typeof address === 'string' && isWebAddress(address)) await openThreeApply(address, source.sourceName)
    else refuse({ text: `${source.sourceName ?? ''}暂不支持用车，请选择其他资源。` })
  } catch (failure) {
    if (!(failure instanceof Refused)) throw failure
    refuse({ text: failureText(failure) })
    // The card from which it began may show an application that is no longer in effect.
    if (ride) emit('refreshApplyOrderList')
  }
}

/** What the supplier has reported of somebody's rides under an application. */
export async function readRides(applyId: Id, passengerId: Id): Promise<CarOrder[]> {
  const query = { cid: loginContext().loginOrgId, applyId, passengerId }
  return (await read.getCarOrderByApplyId(query)) ?? []
}
