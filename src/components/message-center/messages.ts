import httpService from '@/api'
import { read } from '@/api/read'
import type { Announcement, AnnouncementQuery, Message } from '@/api/records/message'
import { usePagedList, type PagedRows } from '@/components/page/paged-list/use-paged-list'
import { now } from '@/platform/clock'
import { loginContext } from '@/session'
import { formatDate } from '@/utils/date-format'

const own = () => {
  const { loginOrgId: cid, userId, mobilePhone: passengerMobile } = loginContext()
  return { cid, userId, passengerMobile }
}

/**
 * What nobody has read yet. The platform counts all of it as read once its first rows are here, and would bring nothing
 * the next time: whoever asks for news keeps what is shown, unless there are some.
 */
export function useNotifications(): PagedRows<Message> {
  const list: PagedRows<Message> = usePagedList(async ({ offset, size }) => {
    const data = await read.getNotReadMessage({ ...own(), pageNum: offset, pageSize: size })
    if (offset || !data) return data
    if (!data.rows?.length && list.rows.length) return { rows: [...list.rows], total: list.rows.length }
    // If this gets lost, they are shown once more.
    httpService.setAllMessageToRead(own()).catch(() => {})
    return data
  })
  return list
}

export const useReadMessages = (): PagedRows<Message> =>
  usePagedList(async ({ offset, size }) => {
    const query = { ...own(), pageNum: offset, pageSize: size, startDate: formatDate(now()) }
    return read.getReadMessage(query)
  })

const announcementQuery = (
  pageNum: number,
  pageSize: number,
  announcementMechanism: AnnouncementQuery['announcementMechanism'],
): AnnouncementQuery => {
  const { cid, userId } = own()
  return { cid, userId, pageNum, pageSize, announcementMechanism, state: -1, isRevoke: -1 }
}

export const useAnnouncements = (): PagedRows<Announcement> =>
  usePagedList(async ({ page, size }) => await read.getAnnouncementList(announcementQuery(page, size, -1)))

export const hasNewAnnouncement = async (): Promise<boolean> =>
  !!(await read.getAnnouncementIfNew(announcementQuery(0, 9999, 2)))
