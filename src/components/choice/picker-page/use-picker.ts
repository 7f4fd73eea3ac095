import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { Page } from '@/api/records/common'
import { useLoad, type Load } from '@/components/page/load-state/use-load'
import { usePagedList, type PagedRows, type Part } from '@/components/page/paged-list/use-paged-list'
import { getLan } from '@/locales'
import { DOUBLE_TAP } from '@/platform/double-tap'
import { answerPick } from '@/platform/pick'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { throttle } from '@/utils/common/pacing'
import { modal, withLoading } from '@/utils/ModalsManager'
import { findByName, findNames, learnSounds } from '@/components/choice/search-hits/find-names'
import { recentChoices, type RecentChoices } from './recent-choices'

/** In what the pages differ on which something is chosen. */
export interface PickerSettings<Row> {
  nameOf: (row: Row) => string
  idOf: (row: Row) => unknown
  /** What is searched, where that is more than the name. */
  searched?: (row: Row) => string
  /** Stands below the name. */
  noteOf?: (row: Row) => string | undefined
  /** The whole list, searched on the phone. */
  all?: () => readonly Row[] | Promise<readonly Row[]>
  /** Stands in for the whole list until something is typed. */
  first?: () => Promise<readonly Row[]>
  /**
   * A list that comes in parts, searched on the platform; what is there narrows with every key. Null stands for a
   * refusal.
   */
  pages?: (part: Part, keyword: string) => Promise<Page<Row> | null | undefined>
  pageSize?: number
  /** Nothing is listed before something is typed. */
  asksFirst?: boolean
  /** What was chosen before. */
  chosen?: Row | readonly Row[]
  /** What is taken for chosen when nothing was; asked once the whole list is there. */
  usual?: (rows: readonly Row[]) => Row | readonly Row[] | undefined
  /** A second tap takes a choice back. */
  isOptional?: boolean
  /** It leads the list, wherever its place would be. */
  isChosenFirst?: boolean
  /** Several can be chosen; `most` of them. */
  isMultiple?: boolean
  most?: { count: number; text: string }
  /** They go out in the order of the list, not of the taps. */
  isSorted?: boolean
  /** Heading of a sheet that lists what is chosen, to look it through and take some out again. */
  chosenTitle?: string
  /** Told when nothing is chosen. Without it nothing need be, and the opener keeps what it has. */
  missing?: string
  /** Why a row can't be chosen. */
  objection?: (row: Row) => string | undefined
  /** What a choice must have, where that isn't its name. */
  neededOf?: (row: Row) => unknown
  /** Keeps recent choices under this name, for each person. */
  recentKey?: string
  /** The same, where they are kept in another way. */
  recentStore?: RecentChoices<Row>
  /** What the choices were made for, besides the company: those for something else aren't offered. */
  recentOf?: object
  /** Not only the last ten. */
  keepsAllRecent?: boolean
  /** Recent choices that the platform keeps. With `isListed` one can only be chosen while the list has it, too. */
  recent?: { rows: () => Promise<readonly Row[]>; isListed?: boolean }
  /** A tap on a row is the choice: there is no further button. */
  isAtOnce?: boolean
  /** What the opener gets; the row itself, or the list of rows, where nothing else is said. */
  answerOf?: (rows: Row[]) => unknown
}

const TYPING = 500

/** What happens on a page on which something is chosen; `PickerPage` shows it. */
export function usePicker<Row>(settings: PickerSettings<Row>) {
  const { nameOf, idOf, searched = nameOf, all, pages, pageSize = 20, asksFirst, isMultiple, most } = settings

  // ---- the list ----

  const keyword = ref('')
  const typed = computed(() => keyword.value.trim())
  /** The latest question to the platform, and the one to which the rows are the answer. */
  const asked = ref('')
  const answered = ref('')

  const whole = useLoad(async () => {
    const rows = await all!()
    void learnSounds(rows.map(searched)).catch(() => {})
    if (!chosen.value.length) chosen.value = listOf(settings.usual?.(rows))
    return rows
  })
  const paged = usePagedList<Row>((part) => pages!(part, asked.value), pageSize)
  const first = settings.first && useLoad(settings.first)
  const shown: Load<readonly Row[]> = first ?? whole

  /** What was listed before anything was typed. */
  const unsearched = shallowRef<readonly Row[]>([])
  /** While an answer is on its way, the rows that fit already are there; they stay where the platform finds none. */
  const listed = computed((): PagedRows<Row> => {
    const isAnswered = typed.value === answered.value
    if (isAnswered && (paged.rows.length || !typed.value)) return { ...paged, rows: withChosen(paged.rows) }
    const rows = findByName(paged.rows.length ? paged.rows : unsearched.value, typed.value, searched)
    if (isAnswered) return { ...paged, rows }
    const state = paged.state === 'done' && !rows.length ? 'loading' : paged.state
    return { ...paged, rows, state, tail: 'loading', more: async () => {} }
  })

  const start = async (): Promise<void> => {
    if (all) return void (await Promise.all([first?.start(), whole.start()]))
    const question = typed.value
    asked.value = question
    if (!question && asksFirst) return
    await paged.restart()
    if (question === asked.value) answered.value = question
  }
  const refresh = () => (all ? shown.refresh() : asked.value || !asksFirst ? paged.refresh() : undefined)

  let typing: ReturnType<typeof setTimeout> | undefined
  if (pages) {
    watch(typed, (_, last) => {
      if (!last && !answered.value) unsearched.value = paged.rows
      clearTimeout(typing)
      typing = setTimeout(() => void start(), TYPING)
    })
    onScopeDispose(() => clearTimeout(typing))
  }

  // ---- the choice ----

  const listOf = (rows?: Row | readonly Row[]): readonly Row[] =>
    ([rows].flat() as (Row | undefined)[]).filter((row): row is Row => !!row && !isNullOrUndefined(idOf(row)))
  const before = listOf(settings.chosen)
  const chosen = shallowRef(before)
  const isSame = (row: Row) => (other: Row) => looseEqual(idOf(row), idOf(other))
  const isChosen = (row: Row): boolean => chosen.value.some(isSame(row))

  function withChosen(rows: readonly Row[]): readonly Row[] {
    const [first] = before
    if (!settings.isChosenFirst || typed.value || !first) return rows
    return [first, ...rows.filter((row) => !isSame(first)(row))]
  }

  /** Part of the list may still have to come: the platform is asked for the row by its name. */
  async function isOffered(row: Row): Promise<boolean> {
    if (listed.value.rows.some(isSame(row))) return true
    const found = await withLoading(pages!({ offset: 0, page: 1, size: pageSize }, nameOf(row)))
    return !!found?.rows?.some(isSame(row))
  }

  async function chooseRecent(row: Row): Promise<unknown> {
    if (!settings.recent?.isListed || (await isOffered(row))) return choose(row)
    return modal.showToast(`“${nameOf(row)}”已不可选，请重新选择`)
  }

  function choose(row: Row): unknown {
    const objection = settings.objection?.(row)
    if (objection) return modal.showToast(objection)
    if (!isMultiple) chosen.value = settings.isOptional && isChosen(row) ? [] : [row]
    else if (isChosen(row)) chosen.value = inOrder(chosen.value.filter((other) => !isSame(row)(other)))
    else if (most && chosen.value.length >= most.count) return modal.showToast(most.text)
    else chosen.value = inOrder([...chosen.value, row])
    if (own?.keepsTaps) own.add(row)
    return settings.isAtOnce && confirm()
  }

  /** What the list no longer offers goes with the first change: nobody could take it out. */
  const inOrder = (rows: readonly Row[]): readonly Row[] =>
    settings.isSorted ? (whole.data ?? []).filter((row) => rows.some(isSame(row))) : rows

  // ---- recent choices ----

  const { recentKey } = settings
  const own = settings.recentStore ?? (recentKey ? recentChoices(recentKey, idOf, settings) : undefined)
  const recentRows = shallowRef(own?.read() ?? [])
  const readRecent = async () => (recentRows.value = [...(await settings.recent!.rows())])
  const recent = computed(() => {
    if (settings.recent) return findByName(recentRows.value, typed.value, searched)
    return typed.value ? [] : recentRows.value
  })

  // ---- the answer ----

  const objectTo = (text: string) =>
    isMultiple ? modal.showAlert(getLan('tips'), text) : modal.showToast(text)

  /** Without a choice the opener keeps what it has. A row without a name is a record that is gone. */
  function confirm(): unknown {
    const rows = chosen.value.filter((row) => !isNullOrUndefined((settings.neededOf ?? nameOf)(row)))
    if (!rows.length) return settings.missing ? objectTo(settings.missing) : answerPick(undefined)
    if (own && !own.keepsTaps) rows.forEach(own.add)
    return answerPick(settings.answerOf?.(rows) ?? (isMultiple ? rows : rows[0]))
  }

  return {
    keyword,
    isSearch: computed(() => !!typed.value),
    isIdle: computed(() => !!asksFirst && !asked.value),
    shown,
    whole,
    listed,
    find: (text: string) => findNames(whole.data ?? [], text, searched),
    recent,
    start: () => {
      // Without them the list is still there.
      if (settings.recent) void readRecent().catch(() => {})
      return start()
    },
    refresh,
    chosen,
    isChosen,
    // The second half of a double tap would take the choice back.
    choose: settings.isOptional ? throttle(choose, DOUBLE_TAP) : choose,
    chooseRecent,
    confirm,
  }
}
