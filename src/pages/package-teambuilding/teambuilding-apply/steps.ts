/*
 * Turns an application's approval records into one group of steps under its cost department, in
 * the order they came; without records there is no group at all.
 */
import type { TeamBuilding } from '@/api/records/team-building'
import type { StepGroup, StepLook } from '@/components/approval/steps'
import { textsOf, type KeyIn } from '@/locales'
import { dayAndTime } from '@/utils/day-text'

/** By their codes, from 1. */
const kinds: [name: KeyIn<'teambuilding.approvalHisStatus'>, look: StepLook][] = [
  ['sumit', 'plain'],
  ['agree', 'done'],
  ['reject', 'refused'],
  ['stop', 'plain'],
  ['finish', 'done'],
  ['cancel', 'plain'],
]

/** What became of an application so far. */
export function stepsOf({ approvals, costDeptName = '' }: TeamBuilding): StepGroup[] {
  if (!approvals?.length) return []
  const steps = approvals.map(({ createTime, approvalState, userName = '', remark }) => {
    // Code 2 reads index 1, 'agree'. A missing or unknown code finds no entry and gives a plain
    // step with empty state text.
    const [name, look = 'plain'] = kinds[Number(approvalState) - 1] ?? []
    return {
      look,
      state: name ? textsOf('teambuilding.approvalHisStatus')(name) : '',
      person: userName,
      organisation: '',
      amount: '',
      opinion: remark ?? '',
      time: dayAndTime(createTime),
    }
  })
  return [{ title: costDeptName, steps }]
}
