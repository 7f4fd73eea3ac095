/*
 * Records edits to applications per platform, as pairs of old and new texts for the fields that
 * differ. logChange compares two versions and puts a waiting entry at the front of the shared
 * list. changesTo picks out one application's entries, and closeChange goes through it to settle
 * the waiting one.
 */
import { stamp } from './clock.ts'
import { memory, newId, type Platform } from './platform.ts'

export const changeStatus = { waiting: 0, inEffect: 1, rejected: 2, withdrawn: 3 } as const
type Status = (typeof changeStatus)[keyof typeof changeStatus]
/**
 * Indexed by the numbers in changeStatus, so both must keep the same order.
 */
const statusTexts = ['审批中', '已生效', '已驳回', '已撤回']

interface Item {
  changeItemName: string
  changeTypeId: 0
  changeTypeText: string
  changeBeforeVal: string
  changeAfterVal: string
}

interface Entry {
  id: string
  applyId: string
  changeDate: string
  changeStatus: Status
  changeStatusText: string
  /** Why comes first. */
  changeItemList: Item[]
}

/** What was changed in applications after they had taken effect, the latest first. */
const changesOf = memory<Entry[]>(() => [])

export const changesTo = (platform: Platform, applyId: string): Entry[] =>
  changesOf(platform).filter((entry) => entry.applyId === applyId)

type Fields = Record<string, unknown>

/**
 * Needs an array: a missing value throws here, so both versions passed to logChange must carry
 * their rows.
 */
const centres = (rows: unknown): string =>
  (rows as { costCenterName?: string }[]).map(({ costCenterName }) => costCenterName ?? '').join('、')
const people = (rows: unknown): string =>
  (rows as { userCnName?: string }[]).map(({ userCnName }) => userCnName ?? '').join('、')
/**
 * Missing and null both become empty text, so going from one to the other is no change, while 0
 * and false stay visible.
 */
const plain = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/**
 * Only fields listed here are compared, and entries show them in this order; a row without a
 * reader falls back to plain.
 */
const logged: [field: string, name: string, read?: (value: unknown) => string][] = [
  ['reason', '出差事由'],
  ['startDate', '开始日期'],
  ['endDate', '结束日期'],
  ['startCity', '出发城市'],
  ['endCity', '到达城市'],
  ['startVillage', '出发地点'],
  ['endVillage', '到达地点'],
  ['startTime', '用车开始时间'],
  ['endTime', '用车结束时间'],
  ['requlationName', '用车类别'],
  ['travelType', '出差类别'],
  ['travelApplyUsers', '出行人', people],
  ['travelApplyDetail', '费用归属部门', centres],
  ['openBookFlight', '是否预订机票'],
  ['remark', '备注内容'],
]

const itemOf = (changeItemName: string, changeBeforeVal: string, changeAfterVal: string): Item => ({
  changeItemName,
  changeTypeId: 0,
  changeTypeText: '',
  changeBeforeVal,
  changeAfterVal,
})

export function logChange(platform: Platform, applyId: string, old: Fields, fresh: Fields): void {
  const items = logged.flatMap(([field, name, read = plain]) => {
    const [before, after] = [read(old[field]), read(fresh[field])]
    // Texts are compared, not values: 1 and "1" count as equal, but the same travellers in another
    // order count as a change.
    return before === after ? [] : itemOf(name, before, after)
  })
  changesOf(platform).unshift({
    id: newId(platform),
    applyId,
    changeDate: stamp(),
    changeStatus: changeStatus.waiting,
    changeStatusText: statusTexts[changeStatus.waiting]!,
    changeItemList: [itemOf('变更原因', plain(old.changeReason), plain(fresh.changeReason)), ...items],
  })
}

/** What became of the change that was still open; without one, nothing. */
export function closeChange(platform: Platform, applyId: string, as: Status): void {
  // The filtered array is new but its entries are the stored ones, so assigning to the match
  // updates the log. With several waiting, the newest is taken.
  const open = changesTo(platform, applyId).find((entry) => entry.changeStatus === changeStatus.waiting)
  if (open) Object.assign(open, { changeStatus: as, changeStatusText: statusTexts[as] })
}
