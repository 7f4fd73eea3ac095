import { fields, inOrder, page, resultEnvelope, verdict, type Answers } from './notation.ts'

// In order, since only the first message of a day bears its date.
const notices = page(inOrder(fields('id sendDate triggerEvent newsContent')))

/** Notices to one user, and announcements to all. */
export const messages: Answers = {
  '/travel/home/getWeiduMessageCount': 'value',
  '/travel/home/getNotReadMessage': notices,
  '/travel/home/getReadMessage': notices,
  '/travel/home/setAllMessageToRead': resultEnvelope('value'),
  '/travel/home/getAnnouncementList': {
    ...fields('code message count'),
    data: inOrder(
      fields(`
        id startTime announcementTitle announcementContent announcementMechanism announcementType announcementUrl
        announcementUrlType buttonContent`),
    ),
  },
  '/travel/home/getAnnouncementIfNew': verdict,
}
