import { memory, type Platform } from './platform.ts'

interface Task {
  due: number
  /** Its time is part of a promise, such as how long a seat is held: nobody can hurry it. */
  isDeadline?: boolean
  work(): void
}

/** What others do for the platform takes a while: airlines issue tickets, banks pay back. */
const tasksOf = memory(() => ({ waiting: [] as Task[] }))

export const later = (platform: Platform, ms: number, work: () => void): void =>
  void tasksOf(platform).waiting.push({ due: Date.now() + ms, work })

export const atDeadline = (platform: Platform, due: number, work: () => void): void =>
  void tasksOf(platform).waiting.push({ due, isDeadline: true, work })

/** Done when somebody looks. `until` Infinity: everything, at once. */
export function catchUp(platform: Platform, until = Date.now()): void {
  const tasks = tasksOf(platform)
  const isDue = (task: Task): boolean => task.due <= (task.isDeadline ? Date.now() : until)
  const due = tasks.waiting.filter(isDue)
  if (!due.length) return
  tasks.waiting = tasks.waiting.filter((task) => !due.includes(task))
  for (const { work } of due) work()
}
