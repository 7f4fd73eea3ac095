import { AsyncLocalStorage } from 'node:async_hooks'
import { Marked, type Answer } from '../shapes/answers/notation.ts'

/**
 * Where no order is promised, a platform gives its rows as its database does. A browser that wants it so gets lists from
 * their other end: the whole of them, before they are cut into pages.
 */
const turning = new AsyncLocalStorage<{ isPromised: boolean }>()
/** Rows that are turned already. */
const turned = new WeakSet<unknown[]>()

export const turnLists = <Result>(shape: Answer | undefined, work: () => Result): Result =>
  shape ? turning.run({ isPromised: hasOrder(shape) }, work) : work()

/** Some platforms give no more rows at once than they like, however many are asked for. */
const limiting = new AsyncLocalStorage<number>()
export const limitParts = <Result>(mostRows: number, work: () => Result): Result =>
  limiting.run(mostRows, work)
export const sizeOfPart = (wanted: number): number => Math.min(wanted, limiting.getStore() ?? Infinity)

/** For a list of which `take` gives a part. */
export function takePart<Row>(rows: Row[], take: (rows: Row[]) => Row[]): Row[] {
  const order = turning.getStore()
  const part = take(order && !order.isPromised ? rows.toReversed() : rows)
  turned.add(part)
  return part
}

/** For a list that is given whole; `rows` are made of `source`. */
export const turnWhole = <Row>(source: unknown[], rows: Row[]): Row[] =>
  turning.getStore() && !turned.has(source) ? rows.toReversed() : rows

function hasOrder(shape: Answer): boolean {
  if (shape instanceof Marked) return shape.as === 'inOrder' || shape.shapes.some(hasOrder)
  return typeof shape === 'object' && Object.values(shape).some(hasOrder)
}
