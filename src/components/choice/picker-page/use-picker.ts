import { computed, onBeforeUnmount, ref, shallowRef, watch } from 'vue'
import type { Page } from '@/api/records/common'
import { useLoad } from '@/components/page/load-state/use-load'
import { usePagedList, type Part } from '@/components/page/paged-list/use-paged-list'
import { getLan } from '@/locales'
import { answerPick } from '@/platform/pick'
import { isNullOrUndefined, looseEqual } from '@/utils/commonUtil'
import { modal } from '@/utils/ModalsManager'
import { findByName, learnSounds } from './find-names'
import { recentChoices } from './recent-choices'

/** In what the pages differ on which something is chosen. */
export interface PickerSettings<Row> {
  nameOf: (row: Row) => string
  idOf: (row: Row) => unknown
  /** Stands below the name. */
  noteOf?: (row: Row) => string | undefined
  /** Under which letter it stands; then a tap is the choice. */
  letterOf?: (row: Row) => string
  /** The whole list, searched on the phone. */
  all?: () => readonly Row[] | Promise<readonly Row[]>
  /** A list that comes in parts, searched on the platform. Null stands for a refusal. */
  pages?: (part: Part, keyword: string) => Promise<Page<Row> | null | undefined>
  pageSize?: number
  /** Nothing is listed before something is typed. */
  asksFirst?: boolean
  /** What was chosen before. */
  chosen?: Row | readonly Row[]
  /** Several can be chosen; `most` of them. */
  isMultiple?: boolean
  most?: { count: number; text: string }
  /** Told when nothing is chosen. Without it nothing need be, and the opener keeps what it has. */
  missing?: string
  /** Why a row can't be chosen. */
  objection?: (row: Row) => string | undefined
  /** Keeps recent choices under this name, for each person. */
  recentKey?: string
  /** A tap on a row is the choice: there is no further button. */
  isAtOnce?: boolean
  /** What the opener gets; the row itself, or the list of rows, where nothing else is said. */
  answerOf?: (rows: Row[]) => unknown
}

const TYPING = 500

/** What happens on a page on which something is chosen; `PickerPage` shows it. */
export function usePicker<Row>(settings: PickerSettings<Row>) {
  const { nameOf, idOf, all, pages, pageSize = 20, asksFirst, isMultiple, most, recentKey } = settings

  // ---- the list ----

  const keyword = ref('')
  const typed = computed(() => keyword.value.trim())
  /** What the rows that are shown were asked with. */
  const asked = ref('')

  const whole = useLoad(async () => {
    const rows = await all!()
    void learnSounds(rows.map(nameOf)).catch(() => {})
    return rows
  })
  const paged = usePagedList<Row>((part) => pages!(part, asked.value), pageSize)
  const found = computed(() => findByName(whole.data ?? [], typed.value, nameOf))

  const start = async (): Promise<void> => {
    if (all) return whole.start()
    asked.value = typed.value
    if (asked.value || !asksFirst) await paged.start()
  }
  const refresh = () => (all ? whole.refresh() : asked.value || !asksFirst ? paged.refresh() : undefined)

  let typing: ReturnType<typeof setTimeout> | undefined
  if (pages) {
    watch(typed, () => {
      clearTimeout(typing)
      typing = setTimeout(() => void start(), TYPING)
    })
    onBeforeUnmount(() => clearTimeout(typing))
  }

  // ---- the choice ----

  const given = settings.chosen
  const before = (Array.isArray(given) ? given : [given]) as (Row | undefined)[]
  const chosen = shallowRef(before.filter((row): row is Row => !!row && !isNullOrUndefined(idOf(row))))
  const isSame = (row: Row) => (other: Row) => looseEqual(idOf(row), idOf(other))
  const isChosen = (row: Row): boolean => chosen.value.some(isSame(row))

  function choose(row: Row): unknown {
    const objection = settings.objection?.(row)
    if (objection) return modal.showToast(objection)
    if (!isMultiple) chosen.value = [row]
    else if (isChosen(row)) chosen.value = chosen.value.filter((other) => !isSame(row)(other))
    else if (most && chosen.value.length >= most.count) return modal.showToast(most.text)
    else chosen.value = [...chosen.value, row]
    return (settings.isAtOnce || settings.letterOf) && confirm()
  }

  const recent = recentKey ? recentChoices(recentKey, idOf) : undefined

  const objectTo = (text: string) =>
    isMultiple ? modal.showAlert(getLan('tips'), text) : modal.showToast(text)

  let isAnswered = false
  /** The page goes with its first answer; a second tap would close the one below. */
  function answer(choice: unknown): unknown {
    if (isAnswered) return undefined
    isAnswered = true
    return answerPick(choice)
  }

  /** Without a choice the opener keeps what it has. A row without a name is a record that is gone. */
  function confirm(): unknown {
    const rows = chosen.value.filter((row) => !isNullOrUndefined(nameOf(row)))
    if (!rows.length) return settings.missing ? objectTo(settings.missing) : answer(undefined)
    if (recent) rows.forEach(recent.add)
    return answer(settings.answerOf?.(rows) ?? (isMultiple ? rows : rows[0]))
  }

  return {
    keyword,
    isSearch: computed(() => !!(all ? typed.value : asked.value)),
    isIdle: computed(() => !!asksFirst && !asked.value),
    isTyping: computed(() => !!typed.value),
    whole,
    paged,
    found,
    recent: recent?.read() ?? [],
    start,
    refresh,
    chosen,
    isChosen,
    choose,
    confirm,
  }
}
