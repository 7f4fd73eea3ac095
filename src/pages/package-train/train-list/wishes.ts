import { computed, ref, shallowRef } from 'vue'
import type { Train, TrainSeat } from '@/api/records/train'
import type { TrainSearch } from '@/api/records/train-booking'
import { codeIs } from '@/api/result'
import { cityLimit, readCityLimit } from '@/components/booking/city-limit'
import { placeOf } from '@/components/booking/search-form/use-route-search'
import { getLan } from '@/locales'
import { timestamp } from '@/platform/clock'
import { modal } from '@/utils/ModalsManager'
import { retryOnce } from '@/utils/retry-once'
import { toWish, wishKey, type Wished } from '../alternate/wishes'

/** Seats that are sold out, and for which somebody would like to wait: they are gathered over several days. */

export const MOST = 10
const MOST_A_DAY = 5
/** Two taps that follow each other this fast were meant as one. */
const DOUBLE_TAP = 500

const keyOf = (train: Train, seat: TrainSeat): string => wishKey(toWish({ train, seat }))

export function useWishes(search: TrainSearch, trains: () => readonly Train[]) {
  const wishes = shallowRef<Wished[]>([])
  /** The railway's list is for trips of an application, between its own cities. */
  const isAllowed = ref(false)
  /** The way to it has a place before that is known: coming late, it would push other buttons. */
  const hasPlace = ref(false)
  /** What was gathered on another day can still be sent. */
  const isAnyOffered = computed(
    () => !!wishes.value.length || trains().some(({ isCanHb }) => codeIs(isCanHb, 1)),
  )
  const keys = computed(() => new Set(wishes.value.map(({ train, seat }) => keyOf(train, seat))))
  let latest = { key: '', at: 0 }

  return {
    wishes,
    isOffered: computed(() => isAllowed.value && isAnyOffered.value),
    hasPlace: computed(() => hasPlace.value && isAnyOffered.value),
    isWished: (train: Train, seat: TrainSeat): boolean => keys.value.has(keyOf(train, seat)),

    async start(): Promise<void> {
      const { applyOrder, isEmergencyQuery, ticket, from, to } = search
      if (!applyOrder?.id || isEmergencyQuery || ticket) return
      hasPlace.value = true
      const route = { kind: 'train', from: placeOf(from, 'train'), to: placeOf(to, 'train') } as const
      // The form asks again, and says so if the cities don't fit: without an answer nobody is kept from it.
      const limit = await retryOnce(() => readCityLimit(applyOrder, route)).catch(() => 0)
      isAllowed.value = !Object.values<number>(cityLimit).includes(limit)
      hasPlace.value = isAllowed.value || !!trains().length
    },

    toggle(train: Train, seat: TrainSeat): void {
      const key = keyOf(train, seat)
      const at = timestamp()
      if (key === latest.key && Math.abs(at - latest.at) < DOUBLE_TAP) return
      latest = { key, at }
      if (keys.value.has(key)) {
        wishes.value = wishes.value.filter((wish) => keyOf(wish.train, wish.seat) !== key)
        return modal.showToast(getLan('alternateOrder.delAlternateTip'))
      }
      const onDay = wishes.value.filter((wish) => wish.train.startDate === train.startDate)
      if (wishes.value.length >= MOST || onDay.length >= MOST_A_DAY)
        return modal.showToast(getLan('alternateOrder.overAlternateNum'))
      wishes.value = [...wishes.value, { train, seat }]
    },
  }
}
