import { computed, ref, shallowReactive, watch, type Ref } from 'vue'
import { useLoad, type Load } from '@/components/page/load-state/use-load'
import { ask, type Asked } from '@/utils/asked'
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
  /**
   * Before the first day is looked for: asks for what else stands above or among the rows, which wait for it for a second at
   * most. Coming later it would move them under a finger, and shows with the next ones, those of another day. It shows once:
   * what people have closed stays so. `isFirst`: none have shown before.
   */
  beside<Data>(question: () => Promise<Data>, show: (data: Data, isFirst: boolean) => void): void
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
  /** What hasn't shown yet. */
  let beside: { asked: Asked<unknown>; show(isFirst: boolean): void }[] = []
  let inTime: Promise<unknown> | undefined
  const load = useLoad(async () => {
    for (const { asked } of beside) if (asked.state === 'error') void asked.again()
    const found = await settings.fetch(day.value)
    await (inTime ??= Promise.all(beside.map(({ asked }) => asked.soon())))
    return found
  })
  watch(
    () => load.data,
    (_, before) => {
      const there = beside.filter(({ asked }) => asked.state === 'done')
      beside = beside.filter((one) => !there.includes(one))
      for (const { show } of there) show(!before)
    },
  )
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
    beside(question, show) {
      const asked = ask(question)
      beside.push({ asked, show: (isFirst) => show(asked.data!, isFirst) })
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
