/*
 * Serves personal messages and company announcements, which remember reading in different ways. A
 * message carries its own isRead flag, while an announcement is shared by a company, so a set per
 * platform records who has seen it as `userId/id`. Fetching a page of announcements fills that
 * set, and the check for new ones reads it.
 */
import { asksAs, numberedPage, page, resultEnvelope, type Area, type Member } from '../area.ts'
import { announcementsOf, messagesOf, type Message } from '../state/messages.ts'
import { memory } from '../state/platform.ts'

const ownMessages = ({ platform, user, company }: Member): Message[] =>
  messagesOf(platform).filter(({ userId, cid }) => userId === user.userId && cid === company.cid)

const isUnread = ({ isRead }: Message): boolean => !isRead

/** Who has seen which announcements in the message centre. */
const seenAnnouncements = memory(() => new Set<string>())

const EVERY = '-1'

function ownAnnouncements({ platform, company }: Member, mechanism: string) {
  // The mechanism arrives as text, so the number is turned into text to compare: '2' matches 2,
  // and '-1' matches all.
  const isWanted = (one: number) => mechanism === EVERY || mechanism === String(one)
  return announcementsOf(platform).filter(
    ({ cid, announcementMechanism }) => cid === company.cid && isWanted(announcementMechanism),
  )
}

/** What the platform tells its people: each of them, or all of a company. */
export const messages: Area = {
  members: {
    '/travel/home/getWeiduMessageCount': asksAs(
      'userId',
      ['cid'],
      (_, member) => ownMessages(member).filter(isUnread).length,
    ),
    '/travel/home/getNotReadMessage': asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
      page(ownMessages(member).filter(isUnread), query),
    ),
    '/travel/home/getReadMessage': asksAs('userId', ['cid', 'pageNum', 'pageSize'], (query, member) =>
      page(
        ownMessages(member).filter(({ isRead }) => isRead),
        query,
      ),
    ),
    '/travel/home/setAllMessageToRead': asksAs('userId', ['cid'], (_, member) => {
      // The list is taken before the flags change, so its length still tells how many were unread;
      // a second call gives 0.
      const unread = ownMessages(member).filter(isUnread)
      for (const message of unread) message.isRead = true
      return resultEnvelope(unread.length)
    }),

    '/travel/home/getAnnouncementList': asksAs(
      'userId',
      ['cid', 'pageNum', 'pageSize', 'announcementMechanism'],
      (query, member) => {
        const { rows, total } = numberedPage(ownAnnouncements(member, query.announcementMechanism), query)
        // Only the rows of the page served count as seen. With 12 announcements and pages of 10,
        // the check for new ones stays true until the second page is fetched too.
        for (const { id } of rows) seenAnnouncements(member.platform).add(`${member.user.userId}/${id}`)
        return { code: 200, data: rows, count: total, message: '' }
      },
    ),
    '/travel/home/getAnnouncementIfNew': asksAs('userId', ['cid', 'announcementMechanism'], (query, member) =>
      ownAnnouncements(member, query.announcementMechanism).some(
        ({ id }) => !seenAnnouncements(member.platform).has(`${member.user.userId}/${id}`),
      ),
    ),
  },
}
