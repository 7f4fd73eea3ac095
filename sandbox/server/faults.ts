import { setTimeout as pause } from 'node:timers/promises'
import { memory, type Platform } from '../state/platform.ts'

/** Something that goes wrong on demand. */
export interface Fault {
  kind:
    /** Answers after `ms`. */
    | 'slow'
    /** Answers with `status`, and does nothing. */
    | 'status'
    /** Answers, as one of its services does that is out of order, with a refusal in place of what was asked for. */
    | 'refused'
    /** Answers with a proxy's error page. */
    | 'html'
    /** Answers with a text that is no JSON. */
    | 'noJson'
    /** Answers in a mode that nobody knows. */
    | 'unknownMode'
    /** The connection breaks before the platform has seen the request. */
    | 'lostRequest'
    /** The connection breaks after the platform has done its work. */
    | 'lostAnswer'
    /** The answer waits until a later request has got its own. */
    | 'outOfOrder'
  /** Part of the path; without it, every path. */
  path?: string
  /** Spares the paths with one of these parts. */
  allBut?: string[]
  /** Only each so-manieth request that fits: 3 means every third. */
  every?: number
  /** Over after so many times. */
  times?: number
  ms?: number
  status?: number
}

interface Demanded extends Fault {
  seen: number
  done: number
}

const demandedOf = memory(() => ({ faults: [] as Demanded[] }))

export const faultsOf = (platform: Platform): Fault[] =>
  demandedOf(platform).faults.map(({ seen: _seen, done: _done, ...fault }) => fault)

export function demandFaults(platform: Platform, faults: Fault[]): void {
  demandedOf(platform).faults = faults.map((fault) => ({ ...fault, seen: 0, done: 0 }))
}

/** The faults that hit this request, by their kind. What sets them never fails itself. */
export function faultsFor(platform: Platform, path: string): Partial<Record<Fault['kind'], Fault>> {
  const hits = demandedOf(platform).faults.filter((fault) => {
    if (path.startsWith('/sandbox/') || !path.includes(fault.path ?? '')) return false
    if (fault.allBut?.some((part) => path.includes(part))) return false
    if (++fault.seen % (fault.every ?? 1) !== 0 || fault.done >= (fault.times ?? Infinity)) return false
    fault.done++
    return true
  })
  return Object.fromEntries(hits.map((fault) => [fault.kind, fault]))
}

const LONGEST_WAIT = 3000
const waitingOf = memory(() => new Set<() => void>())

/** Holds an answer back until another one has gone out; when none comes, it goes after all. */
export async function letOthersPass(platform: Platform): Promise<void> {
  const waiting = waitingOf(platform)
  let release = (): void => {}
  const passed = new Promise<void>((resolve) => (release = resolve))
  waiting.add(release)
  await Promise.race([passed, pause(LONGEST_WAIT, undefined, { ref: false })])
  waiting.delete(release)
}

export function answerWentOut(platform: Platform): void {
  for (const release of waitingOf(platform)) release()
}
