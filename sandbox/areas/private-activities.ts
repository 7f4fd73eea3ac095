/*
 * Lists the activities open to a member and leads on to a partner's page. The address of that page
 * is built here, and the page then prints the parameters it was opened with, which shows what was
 * handed over.
 */
import { asks, envelope, File, type Area, type Member, type Visit } from '../area.ts'
import { Refusal, status } from '../server/refusal.ts'
import { activitiesFor } from '../state/private-activities.ts'

/**
 * Turns signs with a meaning in HTML into numeric references: "<" becomes "&#60;". All are
 * replaced in one pass, so the "&" of a new reference isn't replaced again.
 */
const escaped = (text: string) => text.replace(/[<>&"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** A partner's page, which shows what it has been told. */
const partnerPage = (_: unknown, { query }: Visit) =>
  new File(
    'text/html; charset=utf-8',
    `<!doctype html><meta name="viewport" content="width=device-width"><title>合作方</title><body style="font:16px sans-serif;padding:24px"><h1>欢迎</h1><dl>${[
      ...query,
    ]
      .map(([name, value]) => `<dt>${escaped(name)}</dt><dd>${escaped(value)}</dd>`)
      .join('')}</dl>`,
  )

export const privateActivities: Area = {
  members: {
    '/travel/information/getActivityList': asks(['cid'], (_, member: Member) => activitiesFor(member)),
    '/travel/base/getParamsEncode': (text: unknown) => {
      // Anything but text is refused. The answer is the hex of its UTF-8 bytes: "AB" gives "4142".
      if (typeof text !== 'string') throw new Refusal(status.badRequest, 'a text is asked for')
      return envelope(Buffer.from(text).toString('hex'))
    },
    '/travel/home/getXCSingleH5Url': asks(
      ['source', 'employeeId'],
      ({ source, employeeId }, { origin }: Member) =>
        envelope(employeeId ? `${origin}/sandbox/partner?signedOnBy=${encodeURIComponent(source)}` : ''),
    ),
    '/travel/base/saveYinsiLog': asks(['articleUrl'], () => envelope(true)),
  },
  everyone: { 'GET /sandbox/partner': partnerPage },
}
