/*
 * Three journeys around travel applications: a list of 500 scrolled and opened, typing into a form
 * shared by ten people, and a walk from an empty form through its pickers to the city search.
 * Where there are several steps, each starts from what the one before has opened, so their order
 * counts.
 */
import { applicationState } from '../../../sandbox/state/applications.ts'
import { scroll, tap, type, type Journey } from '../journey.ts'

/**
 * Both lists take this length while each share is fixed at 10 percent, so ten of them make 100.
 * Another count needs another percent.
 */
const MANY = 10
/** Ten colleagues whose costs ten departments share. */
const largeApplication = {
  state: applicationState.draft,
  travelApplyUsers: Array.from({ length: MANY }, (_, at) => ({
    travelApplyId: '',
    userId: String(3001 + at),
    userCnName: `同事${at}`,
    mobilePhone: '13800002001',
  })),
  travelApplyDetail: Array.from({ length: MANY }, (_, at) => ({
    travelApplyId: '',
    costCenterId: `1001${10 + at}`,
    costCenterName: `部门${at}`,
    percent: 10,
  })),
}

export const applications: Journey = {
  add: { applications: Array.from({ length: 500 }, (_, at) => ({ reason: `客户拜访${at}` })) },
  page: 'travel/apply-order-list/apply-order-list',
  ready: '.application-card',
  steps: [
    scroll('applications scrolled, as parts of 500 arrive'),
    tap('  from one of them to its page', '.application-facts', '.pair'),
  ],
}

export const form: Journey = {
  add: { applications: [largeApplication] },
  // The id is known only once the application has been added, so the address is made from what was
  // added.
  page: ({ applications }) => `travel/travel-apply/travel-apply?applyId=${applications[0]!.id}`,
  ready: '[name=reason]',
  steps: [type('a key typed into an application for ten, beyond a bare one', '[name=reason]')],
}

export const choices: Journey = {
  page: 'travel/travel-apply/travel-apply',
  ready: '[name=reason]',
  steps: [
    tap('from the application to its types of trip', '[name=tripSelectItem]', '.picker main [role=radio]'),
    tap('  and back', '.picker [aria-label=返回]', '[name=startCity]'),
    tap('  from there to the cities', '[name=startCity]', '.letter-item'),
    type('  the first key of a city, beyond a bare one', '[type=search]', 's'),
    type('  and the next two', '[type=search]', 'ha'),
  ],
}
