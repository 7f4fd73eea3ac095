import type { Page } from 'playwright-core'
import { median } from './result.ts'

/** Milliseconds that the computation takes on the phone when its machine is calm: the limits are meant for that pace. */
const CALM = 20

const phones = new WeakSet<Page>()
let paces: number[] = []

/** Only phones that are slowed down tell the pace: the others measure no time. */
export async function followPace(phone: Page): Promise<void> {
  phones.add(phone)
  await feelPace(phone)
}

/** Asked beside each measure: other work on the machine comes and goes, and its processor changes its speed. */
export async function feelPace(phone: Page): Promise<void> {
  if (phones.has(phone)) paces.push((await phone.evaluate(compute)) / CALM)
}

/** How many times as long as on a calm machine the phone has taken since this was last asked. */
export function takePace(): number {
  const pace = paces.length ? median(paces) : 1
  paces = []
  return pace
}

/** Runs in the page. It touches nothing there, and leaves nothing to be cleared away while the measure runs. */
function compute(): number {
  const cells = new Int32Array(1 << 16)
  const times = Array.from({ length: 5 }, () => {
    const start = performance.now()
    for (let at = 0, step = 0; step < 1e6; step++) {
      at = (at * 1103515245 + 12345 + cells[at]!) & 0xffff
      cells[at] = (cells[at]! + step) & 0xff
    }
    return performance.now() - start
  })
  return times.toSorted((a, b) => a - b)[2]!
}
