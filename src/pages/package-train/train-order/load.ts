/*
 * Fills the order form with what booking depends on, and renews its train after a refusal. Results
 * are written into the form, not returned: `loadOrder` starts the reason lists, then has the
 * shared charge loading run the seat rules and paper names. `refreshTrain` replaces both train and
 * seat, so whoever holds on to the old objects sees old counts.
 */
import { loadCharge } from '@/components/booking/charge/load'
import { namePapers } from '@/components/booking/papers'
import { reasonList } from '@/components/booking/reasons/order-reasons'
import { placeOf } from '@/components/booking/search-form/use-route-search'
import { findRank } from '@/utils/login/login-context'
import { withTypeNames } from '@/utils/paper-names'
import { readSettings } from '@/utils/settings'
import { trainDay } from '@/utils/train/order'
import { readSeatRules } from '@/utils/train/standards'
import { fetchTrains } from '../train-list/business'
import { toRows } from '../train-list/rows'
import { judgingRankOf, parameters, type TrainOrderForm } from './order-form'

export async function loadOrder(form: TrainOrderForm): Promise<void> {
  const { from, to, isBookOther } = form.search
  const trip = {
    from: placeOf(from, 'train'),
    to: placeOf(to, 'train'),
    isBookOther,
    isChange: !!form.search.ticket,
  }
  askForReasons(form)
  // The last two are passed as functions, so `readRules` looks at the travellers when it is
  // called, not now.
  await loadCharge(form, { kind: 'train', ...trip, settings: () => readSettings(parameters) }, [
    () => readRules(form),
    () => namePapers(form, !!form.search.ticket, withTypeNames),
  ])
}

async function readRules(form: TrainOrderForm): Promise<void> {
  // The session may have been without it.
  await findRank()
  // As text, the ranks 3 and '3' become one request, and the empty rank of somebody without any is
  // dropped. `rulesFor` looks up by the same text.
  const judging = form.travelApplyUsers.map((one) => String(judgingRankOf(form, one)))
  const ranks = [...new Set(judging)].filter(Boolean)
  // If one rank can't be read, the whole call fails and `form.rules` stays as it was.
  const all = await Promise.all(ranks.map(async (rank) => [rank, await readSeatRules(rank)] as const))
  form.rules = Object.fromEntries(all)
}

/** Nobody waits for them who needs none. */
function askForReasons(form: TrainOrderForm): void {
  form.reasonLists = {
    overReason: reasonList('TRAIN_STANDARD_REASON'),
    ...(form.search.isEmergencyQuery && { emergencyReason: reasonList('TRAIN_EMERGENCY_REASON') }),
  }
}

/** The train as it sells now; whoever was refused a seat sees which are left. */
export async function refreshTrain(form: TrainOrderForm): Promise<void> {
  const { search, train } = form
  const trains = toRows(await fetchTrains(search, trainDay(train.startDate)))
  // A train may call at several stations of a city.
  const current = trains.find(
    ({ trainNo, fromStation, toStation }) =>
      trainNo === train.trainNo &&
      fromStation.code === train.fromStation.code &&
      toStation.code === train.toStation.code,
  )
  // A train no longer listed stays in the form without seats, so the lookup below finds none.
  form.train = current ?? { ...train, trainSeatList: [] }
  const seat = form.train.trainSeatList?.find(({ code }) => code === form.seat.code)
  // The chosen seat keeps its name and price, but with count 0 it is no longer available: 0 >= 1
  // fails for even one traveller.
  form.seat = seat ?? { ...form.seat, count: 0 }
}
