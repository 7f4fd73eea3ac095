import { computed, ref, shallowReactive, type Ref } from 'vue'
import { useLoad, type Load } from '@/components/page/load-state/use-load'
import { whenDayIsOver } from '@/utils/DateUtil'
import { RefreshTimer } from '@/utils/RefreshTimer'

type Value = number | string | undefined

export interface Order<Sort extends string = string> {
  by: Sort
  isDescending: boolean
}

interface Settings<Row, Filter, Sort extends string> {
  /** What can be had on this day. */
  fetch(day: string): Promise<readonly Row[]>
  /**
   * What else stands above or among the rows. It is asked for meanwhile, and given a second (`soon()` of `ask`) once they are
   * there: coming later, it would move them under a finger, and is left out.
   */
  beside?(): Promise<unknown>
  /** By what the rows can be ordered. Those without the value stand last, whichever way round. */
  sorts: Record<Sort, (row: Row) => Value>
  first: NoInfer<Sort>
  filter(rows: readonly Row[], filter: Filter): readonly Row[]
  /** These stand above all others, whatever the order. */
  isFirst?(row: Row): boolean
  /** Under this name the phone remembers since when the prices are shown. */
  timer: string
  /** The days are those of the phone, and not Shanghai's. */
  isFromAbroad?: boolean
}

export interface Results<Row, Filter, Sort extends string = string> {
  day: string
  readonly isFromAbroad?: boolean
  load: Load<readonly Row[]>
  order: Order<Sort>
  /** Undefined lets everything pass. It outlives the day, as the order does. */
  filter: Filter | undefined
  /** What passes the filter, in order. */
  readonly rows: readonly Row[]
  /** Looks for this day, or again for the same one. */
  ask(day?: string): Promise<void>
  /** The same order again turns it round. */
  sortBy(sort: Sort): void
  /** Old prices are asked for anew, once the person knows. True: what was shown counts no more. */
  refreshIfOld(): Promise<boolean>
  /** When the page goes. */
  forget(): void
}

/**
 * The results of a search: flights, trains or hotels of one day, in an order and through a filter that both outlive it.
 * An answer for a day that has been left never gets into the list.
 */
export function useResults<Row, Filter, Sort extends string>(
  settings: Settings<Row, Filter, Sort>,
  wantedDay: string,
): Results<Row, Filter, Sort> {
  const { sorts, first } = settings
  const timer = new RefreshTimer(settings.timer)
  const day = ref(wantedDay)
  let beside: Promise<unknown> | undefined
  const load = useLoad(async () => {
    const found = await settings.fetch(day.value)
    await (beside ??= settings.beside?.())
    return found
  })
  const order = ref({ by: first, isDescending: false }) as Ref<Order<Sort>>

  const results: Results<Row, Filter, Sort> = shallowReactive({
    get day() {
      return day.value
    },
    isFromAbroad: settings.isFromAbroad,
    load,
    get order() {
      return order.value
    },
    filter: undefined,
    get rows() {
      return rows.value
    },
    async ask(wanted = day.value) {
      day.value = wanted
      timer.recordTimestamp()
      await load.start()
    },
    sortBy(by) {
      order.value = { by, isDescending: order.value.by === by && !order.value.isDescending }
    },
    async refreshIfOld() {
      if (!timer.isRefshData()) return false
      await timer.refshTips()
      await results.ask()
      return true
    },
    forget: () => timer.clearTimestamp(),
  })

  whenDayIsOver(
    () => day.value,
    results.ask,
    () => settings.isFromAbroad,
  )

  const passed = computed(() => {
    const all = load.data ?? []
    return results.filter ? settings.filter(all, results.filter) : all
  })
  const rows = computed(() => {
    const all = sorted(passed.value, sorts[order.value.by], order.value.isDescending)
    const first = settings.isFirst ? all.filter(settings.isFirst) : []
    return first.length ? [...first, ...all.filter((row) => !first.includes(row))] : all
  })
  return results
}

export function sorted<Row>(
  rows: readonly Row[],
  valueOf: (row: Row) => Value,
  isDescending = false,
): readonly Row[] {
  const sign = isDescending ? -1 : 1
  const compare = (a: Value, b: Value): number => {
    if (a === b) return 0
    if (a === undefined || b === undefined) return a === undefined ? 1 : -1
    return a < b ? -sign : sign
  }
  return rows
    .map((row) => ({ row, value: valueOf(row) }))
    .sort((a, b) => compare(a.value, b.value))
    .map(({ row }) => row)
}
