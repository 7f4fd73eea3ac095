import { memory, type Platform } from './platform.ts'

interface Task {
  due: number
  work(): void
}

/** What others do for the platform takes a while: airlines issue tickets, banks pay back. */
const tasksOf = memory(() => ({ waiting: [] as Task[] }))

export const later = (platform: Platform, ms: number, work: () => void): void =>
  void tasksOf(platform).waiting.push({ due: Date.now() + ms, work })

/** Done when somebody looks. `until` Infinity: everything, at once. */
export function catchUp(platform: Platform, until = Date.now()): void {
  const tasks = tasksOf(platform)
  const due = tasks.waiting.filter((task) => task.due <= until)
  if (!due.length) return
  tasks.waiting = tasks.waiting.filter((task) => task.due > until)
  for (const { work } of due) work()
}
