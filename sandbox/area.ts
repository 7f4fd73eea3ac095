import type { Company } from './state/companies.ts'
import type { Person } from './state/people.ts'
import type { Platform } from './state/platform.ts'
import type { LoggedIn, Session } from './state/sessions.ts'
import { Refusal, status } from './server/refusal.ts'

/**
 * A group of paths that belong together. A path stands for a POST; a read is written "GET /path". Where a path ends in
 * "/{id}", the id is the body.
 */
export interface Area {
  /** For whoever is logged in. What names another company than the session's never arrives. */
  members?: Record<string, Handler<Member>>
  /** For the app before somebody is logged in, too. */
  visitors?: Record<string, Handler<Visit>>
  /** For any browser, without the protocol's headers: pictures, downloads, pages. */
  everyone?: Record<string, Handler<Visit>>
}

/**
 * Answers one path. What it returns goes out as JSON; `undefined` is the empty body, by which some calls report
 * success. A body is what the client sent: a record, a list, or a bare text.
 */
export type Handler<Who> = (body: never, context: Who) => unknown

export interface Visit {
  platform: Platform
  /** The part of the address behind "?". */
  query: URLSearchParams
  cookies: Readonly<Record<string, string>>
  /** The same for all that one browser asks, also before anybody is logged in. */
  browser: string
  session?: Session
  logIn(who: LoggedIn): Session
  logOut(): void
  /** A cookie that the app's scripts read. */
  setCookie(name: string, value: string): void
}

export interface Member extends Visit {
  session: Session
  user: Person
  company: Company
}

/** Bytes in place of JSON. */
export class File {
  readonly type: string
  readonly content: string | Uint8Array

  constructor(type: string, content: string | Uint8Array) {
    this.type = type
    this.content = content
  }
}

type Fields<Name extends string> = Record<Name, string> & Record<string, unknown>

/** A handler of records that must hold these fields. Numbers and texts both arrive as texts; a text may be empty. */
export const asks =
  <Name extends string, Who>(names: Name[], handle: (body: Fields<Name>, context: Who) => unknown) =>
  (body: Record<string, unknown> | undefined, context: Who): unknown => {
    const fields: Record<string, unknown> = { ...body }
    for (const name of names) {
      const value = fields[name]
      if (typeof value !== 'string' && typeof value !== 'number') {
        throw new Refusal(status.badRequest, `the field ${name} is missing`)
      }
      fields[name] = String(value)
    }
    return handle(fields as Fields<Name>, context)
  }

/** The two envelopes of the platform. Which one a path uses is its own affair, and so is the code of success. */
export const envelope = (data: unknown, code: number | string = 200, message = '') => ({
  code,
  data,
  message,
})
export const resultEnvelope = (result: unknown, code: number | string = 200, msg = '') => ({
  code,
  result,
  msg,
})
export const refused = (message: string, code: number | string = 500) => envelope(null, code, message)

/** One page of a list. Most calls count rows, from 0; the others count pages, from 1. */
export function page<Row>(
  rows: Row[],
  from: { offset: number; size: number },
): { total: number; rows: Row[] } {
  return { total: rows.length, rows: rows.slice(from.offset, from.offset + from.size) }
}
