import httpService from '@/api'
import { read } from '@/api/read'
import type { Announcement, AnnouncementQuery, Message } from '@/api/records/message'
import { usePagedList, type PagedRows } from '@/components/page/paged-list/use-paged-list'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'
import { looseEqual } from '@/utils/commonUtil'
import { getNowFormatDate } from '@/utils/DateUtil'
import { readOwnRecord } from '@/utils/login/login-context'

/** Messages go by the number, which people change while they are in. */
async function findReader() {
  await ask(readOwnRecord).soon()
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  return { cid, userId, passengerMobile }
}
type Reader = Awaited<ReturnType<typeof findReader>>

/**
 * What nobody has read yet. All of it counts as read together, and would not come the next time: so it is here as a whole
 * before the platform hears that, and stays below whatever is new later. Few have scrolled through all of it by then.
 */
export function useNotifications(): PagedRows<Message> {
  let unread: Message[] = []
  return usePagedList(async ({ offset, size }) => {
    if (!offset) {
      const reader = await findReader()
      const news = await readUnread(reader)
      // If this gets lost, they are shown once more.
      if (news.length) httpService.setAllMessageToRead(reader).catch(() => {})
      unread = [...news, ...unread.filter(({ id }) => !news.some((one) => looseEqual(one.id, id)))]
    }
    return { rows: unread.slice(offset, offset + size), total: unread.length }
  })
}

const AT_ONCE = 50
async function readUnread(reader: Reader): Promise<Message[]> {
  const messages: Message[] = []
  for (;;) {
    const query = { ...reader, pageNum: messages.length, pageSize: AT_ONCE }
    const { rows = [], total = 0 } = (await read.getNotReadMessage(query)) ?? {}
    messages.push(...rows)
    if (!rows.length || messages.length >= total) return messages
  }
}

export function useReadMessages(): PagedRows<Message> {
  let reader: Promise<Reader> | undefined
  return usePagedList(async ({ offset, size }) => {
    if (!offset) reader = undefined
    const query = { ...(await (reader ??= findReader())), pageNum: offset, pageSize: size }
    return read.getReadMessage({ ...query, startDate: getNowFormatDate() })
  })
}

const announcementQuery = (
  pageNum: number,
  pageSize: number,
  announcementMechanism: AnnouncementQuery['announcementMechanism'],
): AnnouncementQuery => {
  const { loginOrgId: cid, userId } = loginContext()
  return { cid, userId, pageNum, pageSize, announcementMechanism, state: -1, isRevoke: -1 }
}

/** All of them. Some platforms know no word for "all": there they are those of the kind that is asked for as new. */
export function useAnnouncements(): PagedRows<Announcement> {
  let kind: AnnouncementQuery['announcementMechanism'] = -1
  return usePagedList(async ({ page, size }) => {
    if (page === 1) kind = -1
    const part = await read.getAnnouncementList(announcementQuery(page, size, kind))
    if (page > 1 || part?.rows?.length) return part
    kind = 2
    return read.getAnnouncementList(announcementQuery(page, size, kind))
  })
}

export const hasNewAnnouncement = async (): Promise<boolean> =>
  !!(await read.getAnnouncementIfNew(announcementQuery(0, 9999, 2)))
