/*
 * Runs the measures named on the command line, or all of them, one after another, and prints their
 * results. Fixed measures and journeys found in a folder share one table of names. A wrong name
 * ends the run before anything is measured.
 */
import { rmSync } from 'node:fs'
import { measureCalendar } from './calendar.ts'
import { measureFlights, measureTrains } from './flights.ts'
import { measureJourney, type Journey } from './journey.ts'
import { measureLists } from './lists.ts'
import { measureLogin } from './login.ts'
import { measureMemory } from './memory.ts'
import { measureOrders } from './orders.ts'
import { measurePages } from './pages.ts'
import { takePace } from './pace.ts'
import { describePhone } from './phone.ts'
import { head, row, type Result } from './result.ts'
import { workshop } from './sites.ts'
import { measureStart } from './start.ts'

/** What people do on a page: each file there brings its own, by the names that `npm run bench` takes. */
const journeys: Record<string, Journey> = Object.assign(
  {},
  ...Object.values(import.meta.glob<object>('./journeys/*.ts', { eager: true })),
)

/**
 * Journeys are spread in last, so one that bears the name of a fixed measure would take its place.
 */
const measures: Record<string, () => Promise<Result[]>> = {
  start: measureStart,
  login: measureLogin,
  pages: measurePages,
  memory: measureMemory,
  lists: measureLists,
  flights: measureFlights,
  trains: measureTrains,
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

print(
  `${describePhone}\nLimits follow the pace of the machine, which is felt beside each measure.\n\n${head}`,
)
try {
  for (const name of chosen.length ? chosen : Object.keys(measures)) {
    const results = await measures[name]!()
    // Taken anew after each measure, so that limits fit how busy the machine is at that time.
    const pace = takePace()
    print(`— ${name}: this machine took ${pace.toFixed(1)} times as long as a calm one`)
    for (const result of results) print(row(result, pace))
  }
} finally {
  // The working folder goes even when a measure throws.
  rmSync(workshop, { recursive: true })
}
// Anything still open, such as a server, would otherwise keep Node running.
process.exit()
