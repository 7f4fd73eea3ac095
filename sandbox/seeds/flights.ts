/*
 * Gives every company its settings for flights, numbers written as texts too, and puts flights
 * into the menus, those for outsiders included.
 */
import type { Seed } from './seed.ts'

export const flights: Seed = {
  parameters: {
    everyCompany: {
      APPLY_STRONGLY_RELATE_CONTROL_FLIGHT: '2',
      APPLY_ADVANCE_DAY_FLIGHT: '2',
      APPLY_BACK_DAY_FLIGHT: '1',
      FLIGHT_MANDATORY_CONTROL: 'true',
      FLIGHT_OVER_STANDARD_CONTROL: '0',
    },
  },
  menus: {
    home: ['flight', 'flightStatus'],
    my: ['flightOrder'],
    forOutsiders: ['flight', 'flightOrder'],
  },
}
