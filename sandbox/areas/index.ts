import type { Area } from '../area.ts'
import { accounting } from './accounting.ts'
import { afterBooking } from './after-booking.ts'
import { applicationChanges } from './application-changes.ts'
import { applicationDetails } from './application-details.ts'
import { applications } from './applications.ts'
import { approval } from './approval.ts'
import { articles } from './articles.ts'
import { base } from './base.ts'
import { budget } from './budget.ts'
import { cars } from './cars.ts'
import { cities } from './cities.ts'
import { codes } from './codes.ts'
import { control } from './control.ts'
import { duties } from './duties.ts'
import { estimateArea } from './estimates.ts'
import { bookedFlights } from './flight-orders.ts'
import { flightStatus } from './flight-status.ts'
import { flights } from './flights.ts'
import { funds } from './funds.ts'
import { home } from './home.ts'
import { hostApps } from './host-apps.ts'
import { login } from './login.ts'
import { maps } from './maps.ts'
import { appMenus } from './menus.ts'
import { messages } from './messages.ts'
import { orders } from './orders.ts'
import { passwords } from './passwords.ts'
import { people } from './people.ts'
import { profile } from './profile.ts'
import { reasonLists } from './reasons.ts'
import { registration } from './registration.ts'
import { session } from './session.ts'
import { signInSites } from './sign-in-sites.ts'
import { standards } from './standards.ts'
import { toSettle } from './to-settle.ts'
import { trains } from './trains.ts'
import { travellers } from './travellers.ts'
import { trips } from './trips.ts'
import { updates } from './updates.ts'
import { userCentre } from './user-centre.ts'
import { workflowEngine } from './workflow-engine.ts'

/** Everything that the platform answers. A new area is a file beside this one and a line here. */
export const areas: Area[] = [
  accounting,
  afterBooking,
  appMenus,
  applicationChanges,
  applicationDetails,
  applications,
  approval,
  articles,
  base,
  bookedFlights,
  budget,
  cars,
  cities,
  codes,
  control,
  duties,
  estimateArea,
  flights,
  flightStatus,
  funds,
  home,
  hostApps,
  login,
  maps,
  messages,
  orders,
  passwords,
  people,
  profile,
  reasonLists,
  registration,
  session,
  signInSites,
  standards,
  toSettle,
  trains,
  travellers,
  trips,
  updates,
  userCentre,
  workflowEngine,
]
