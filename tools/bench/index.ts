import { rmSync } from 'node:fs'
import { availableParallelism, loadavg } from 'node:os'
import { measureCalendar } from './calendar.ts'
import { measureFlights } from './flights.ts'
import { measureJourney, type Journey } from './journey.ts'
import { measureLists } from './lists.ts'
import { measureLogin } from './login.ts'
import { measureMemory } from './memory.ts'
import { measureOrders } from './orders.ts'
import { measurePages } from './pages.ts'
import { describePhone } from './phone.ts'
import { head, row, type Result } from './result.ts'
import { workshop } from './sites.ts'
import { measureStart } from './start.ts'

/** What people do on a page: each file there brings its own, by the names that `npm run bench` takes. */
const journeys: Record<string, Journey> = Object.assign(
  {},
  ...Object.values(import.meta.glob<object>('./journeys/*.ts', { eager: true })),
)

const measures: Record<string, () => Promise<Result[]>> = {
  start: measureStart,
  login: measureLogin,
  pages: measurePages,
  memory: measureMemory,
  lists: measureLists,
  flights: measureFlights,
  orders: measureOrders,
  calendar: measureCalendar,
  ...Object.fromEntries(
    Object.entries(journeys).map(([name, journey]) => [name, () => measureJourney(name, journey)]),
  ),
}

const print = (line: string): boolean => process.stdout.write(`${line}\n`)
// The sandbox reports there what it would send by SMS.
console.log = () => {}

const chosen = process.argv.slice(2)
const unknown = chosen.filter((name) => !measures[name])
if (unknown.length) {
  print(`No measure "${unknown.join('", "')}": there are ${Object.keys(measures).join(', ')}.`)
  process.exit(1)
}

// Beside other work, only what was measured at the same time can be compared.
const load = Math.round((loadavg()[0]! / availableParallelism()) * 100)
print(`${describePhone}\nThis machine is busy by ${load} %.\n\n${head}`)
try {
  for (const name of chosen.length ? chosen : Object.keys(measures)) {
    for (const result of await measures[name]!()) print(row(result))
  }
} finally {
  rmSync(workshop, { recursive: true })
}
process.exit()
