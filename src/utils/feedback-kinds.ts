/*
 * Builds the list of topics a person can pick when writing to customer service, from plain kinds
 * that share one form to three with pages of their own. The labels are read on each call.
 */
import { getLan, textsOf } from '@/locales'
import type { Route } from '@/platform/routes'

export interface FeedbackKind {
  name: string
  icon: string
  /** By which the platform tells them apart. */
  typeId?: number
  page: Route
}

/** What people can write to the customer service about. */
export function feedbackKinds(): FeedbackKind[] {
  const text = textsOf('message_center.msgType')
  // The order counts: each `typeId` is the position here plus one, so flight is 1 and '报销' is 6. A
  // row put in between would renumber those after it.
  const common: [name: string, icon: string][] = [
    [text('flight'), 'ticket-flight'],
    [text('hotel'), 'hotel'],
    [text('train'), 'train'],
    [text('useCar'), 'car'],
    [text('travel'), 'application'],
    ['报销', 'wallet'],
    [text('other'), 'comment'],
  ]
  // The last three carry no `typeId`; their page alone tells them apart.
  return [
    ...common.map(([name, icon], at) => ({
      name,
      icon,
      typeId: at + 1,
      page: '/src/pages/package-feedback/feedback-add/feedback-add' as const,
    })),
    {
      name: getLan('feedback_index.hotelComplaint'),
      icon: 'hotel-report',
      page: '/src/pages/package-feedback/hotel-complaint/hotel-complaint',
    },
    {
      name: getLan('feedback_index.hotelReporting'),
      icon: 'hotel-propose',
      page: '/src/pages/package-feedback/hotel-reporting/hotel-reporting',
    },
    {
      name: getLan('feedback_index.messageBoard'),
      icon: 'message',
      page: '/src/pages/package-feedback/leave-word-list/leave-word-list',
    },
  ]
}
