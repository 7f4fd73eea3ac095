import type { Demands } from '../protocol/request.ts'
import type { Session } from './sessions.ts'

/** One travel platform with all that it remembers. Each browser that asks for one of its own gets a fresh one. */
export interface Platform extends Demands {
  readonly name: string
  /** The mode in which answers are wrapped; without it, that of the question. */
  answerMode?: string
  /** So many rows of a list it gives at once. */
  mostRows?: number
  /** Where an SMS or a notice for whoever runs the sandbox is written. */
  readonly log: (line: string) => void
  /** By their ids. */
  readonly sessions: Map<string, Session>
}

/**
 * Declares a piece of the platform's memory: `const ordersOf = memory(() => seedOrders())`, and in a handler
 * `ordersOf(platform)`. The seed is made when the piece is first asked for, and may read other pieces.
 */
export function memory<T>(seed: (platform: Platform) => T): (platform: Platform) => T {
  const kept = new WeakMap<Platform, { value: T }>()
  return (platform) => {
    let piece = kept.get(platform)
    if (!piece) kept.set(platform, (piece = { value: seed(platform) }))
    return piece.value
  }
}

/** Ids in the platform's own form: texts of digits, each given once. */
const lastIdOf = memory(() => ({ id: 900_000 }))
export const newId = (platform: Platform): string => String(++lastIdOf(platform).id)
