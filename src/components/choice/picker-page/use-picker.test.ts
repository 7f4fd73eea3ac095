/*
 * Drives the picker without mounting a page: a test opens it in an effect scope, types by setting
 * its keyword, and reads the listed rows or the answers given to the mocked platform. Time is
 * faked, so the pause after typing passes only when a test advances it. Nothing here clears the
 * answer mock, so the last test counts on no earlier one confirming.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { answerPick } from '@/platform/pick'
import { usePicker, type PickerSettings } from './use-picker'

vi.mock('@/platform/pick', () => ({ answerPick: vi.fn() }))

interface Project {
  code: string
  name: string
}
const names = ['浦东园区', '滨江园区', '天河园区', '滨江新区']
const projects: Project[] = names.map((name, at) => ({ code: `P${at}`, name }))
const projectSettings = {
  nameOf: ({ code, name }: Project) => `${code} ${name}`,
  idOf: (one: Project) => one.code,
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const open = <Row>(settings: PickerSettings<Row>) => effectScope().run(() => usePicker(settings))!

/** A platform that searches by name only, and answers when it is told to. */
function openProjects() {
  const asked: { keyword: string; answer: () => Promise<void> }[] = []
  const picker = open<Project>({
    ...projectSettings,
    pages: (_, keyword) =>
      new Promise((resolve) => {
        const rows = projects.filter(({ name }) => name.includes(keyword))
        const answer = async () => {
          resolve({ rows, total: rows.length })
          await vi.advanceTimersByTimeAsync(0)
        }
        asked.push({ keyword, answer })
      }),
  })
  const type = async (text: string, wait = 500) => {
    picker.keyword.value = text
    await vi.advanceTimersByTimeAsync(wait)
  }
  const shown = () => picker.listed.value.rows.map(({ code }) => code)
  return { picker, asked, type, shown }
}

it('the platform is asked once people stop typing, and only the latest answer counts', async () => {
  const { picker, asked, type, shown } = openProjects()
  void picker.start()
  await asked[0]!.answer()
  await type('滨', 100)
  await type('滨江', 499)
  // The second key restarts the 500 ms, so 599 ms after the first one only the opening question is
  // out; P1 and P3 are narrowed from rows already there.
  expect([asked.length, shown()]).toEqual([1, ['P1', 'P3']])
  await type('天', 500)
  await type('滨江新', 500)
  expect(asked.map(({ keyword }) => keyword)).toEqual(['', '天', '滨江新'])
  // The newer question is answered first; the late answer for 天 would list P2.
  await asked[2]!.answer()
  await asked[1]!.answer()
  expect(shown()).toEqual(['P3'])
})

it('what stands in a row is found there, also where the platform looks for names alone', async () => {
  const { picker, asked, type, shown } = openProjects()
  void picker.start()
  await asked[0]!.answer()
  await type('P2')
  await asked[1]!.answer()
  // The platform finds no name with P2 in it, so the rows from before typing are searched, by code
  // and name.
  expect(shown()).toEqual(['P2'])
  await type('P9')
  await asked[2]!.answer()
  expect([shown(), picker.listed.value.state]).toEqual([[], 'done'])
})

it('several go out as they were, or in the order of the list once they are changed', async () => {
  const before = ['P3', 'gone', 'P0'].map((code) => ({ code, name: code }))
  const picker = open<Project>({
    ...projectSettings,
    all: () => projects,
    chosen: before,
    isMultiple: true,
    isSorted: true,
    answerOf: (rows) => rows.map(({ code }) => code),
  })
  // Sorting filters the loaded list, so a choice changed before it is there would come out empty.
  await picker.start()
  picker.confirm()
  picker.choose(projects[1]!)
  picker.confirm()
  // Unchanged, the choice keeps its order and the row that is gone; adding P1 rebuilds it from the
  // list, without that row.
  expect(vi.mocked(answerPick).mock.calls).toEqual([[['P3', 'gone', 'P0']], [['P0', 'P1', 'P3']]])
})
