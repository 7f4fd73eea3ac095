import httpService from '.'

const { getChangeLog, getArchiveChangeLogPage } = httpService

/** What was changed in an application, now or in the archive of a past year. */
export const changeLogService = { getChangeLog, getArchiveChangeLogPage }
