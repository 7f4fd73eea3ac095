import { getNowFormatDate } from '@/utils/DateUtil'

const EARLIEST = 2010
const thisYear = (): number => Number(getNowFormatDate().slice(0, 4))

/** The newest archive that is complete: most people look for something there. */
export const lastYear = (): string => String(thisYear() - 1)

/** Newest first. */
export const archivedYears = (): string[] =>
  Array.from({ length: thisYear() - EARLIEST + 1 }, (_, at) => String(thisYear() - at))
