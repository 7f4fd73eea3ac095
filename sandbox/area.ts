import type { Company } from './state/companies.ts'
import type { Person } from './state/people.ts'
import type { Platform } from './state/platform.ts'
import type { LoggedIn, Session } from './state/sessions.ts'
import { Refusal, status } from './server/refusal.ts'
import { sizeOfPart, takePart } from './server/order.ts'
import { checkSelf } from './server/rights.ts'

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
  /** Where the browser has found the platform: "http://localhost:5173". */
  origin: string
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

/** Bytes in place of JSON, also those that come one after the other. */
export type Content = string | Uint8Array | AsyncIterable<Uint8Array>
export class File {
  readonly type: string
  readonly content: Content

  constructor(type: string, content: Content) {
    this.type = type
    this.content = content
  }
}

/**
 * What a record must hold, field by field: a `value` (a number, or a text that isn't empty), a `text` that may be empty, a
 * `flag`, a `list` that may be empty, a record, or a list of records or values that isn't empty.
 */
export type Shape = { [field: string]: 'value' | 'text' | 'flag' | 'list' | Shape | [Shape | 'value'] }

/**
 * A handler of records that must hold these fields; the first that is missing is named. It gets them as they were sent;
 * where it needs some as texts, `asks` hands them over:
 *
 *     '/travel/notes/save': needs(shapes.note, asks(['id'], ({ id }, member) => …))
 */
export const needs =
  <Body, Who, Answer>(shape: Shape, handle: (body: Body, context: Who) => Answer) =>
  (body: Body, context: Who): Answer => {
    checkShape(body, shape)
    return handle(body, context)
  }

/** The same within a handler: for what has to be there only sometimes. */
export function checkShape(record: unknown, shape: Shape, path = ''): void {
  for (const [field, kind] of Object.entries(shape)) {
    check((record as Record<string, unknown> | null | undefined)?.[field], kind, path + field)
  }
}

function check(value: unknown, kind: Shape[string], path: string): void {
  if (Array.isArray(kind)) {
    const rows = Array.isArray(value) ? value : []
    if (!rows.length) throw missing(path)
    return rows.forEach((row, at) => check(row, kind[0], `${path}[${at}]`))
  }
  if (typeof kind === 'object') return checkShape(value, kind, `${path}.`)
  const isThere = {
    value: isText(value) && String(value).trim() !== '',
    text: isText(value),
    flag: FLAGS.includes(String(value)),
    list: Array.isArray(value),
  }
  if (!isThere[kind]) throw missing(path)
}

const FLAGS = ['true', 'false', '1', '0']
const isText = (value: unknown): value is string | number =>
  typeof value === 'string' || typeof value === 'number'
const missing = (field: string) => new Refusal(status.badRequest, `the field ${field} is missing`)

type Fields<Name extends string> = Record<Name, string> & Record<string, unknown>

/** A handler of questions that must hold these fields. Numbers and texts both arrive as texts; a text may be empty. */
export const asks =
  <Name extends string, Who>(names: Name[], handle: (body: Fields<Name>, context: Who) => unknown) =>
  (body: Record<string, unknown> | undefined, context: Who): unknown => {
    const fields: Record<string, unknown> = { ...body }
    for (const name of names) {
      const value = fields[name]
      if (!isText(value)) throw missing(name)
      fields[name] = String(value)
    }
    return handle(fields as Fields<Name>, context)
  }

/** The same for what people ask about themselves: `self` is the field that names them. */
export const asksAs = <Self extends string, Name extends string>(
  self: Self,
  names: Name[],
  handle: (body: Fields<Self | Name>, member: Member) => unknown,
) =>
  asks([self, ...names], (body, member: Member) => {
    checkSelf(member, body[self])
    return handle(body, member)
  })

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

interface Part {
  pageNum?: unknown
  pageSize?: unknown
}

/** A list in the form of a page: the whole of it, or the part that was asked for. `pageNum` is its first row, from 0. */
export function page<Row>(rows: Row[], part?: Part): { total: number; rows: Row[] } {
  if (!part) return { total: rows.length, rows }
  const [from, size] = [Number(part.pageNum), Number(part.pageSize)]
  if (!(from >= 0 && size > 0)) throw new Refusal(status.badRequest, 'there is no such part of a list')
  return { total: rows.length, rows: takePart(rows, (all) => all.slice(from, from + sizeOfPart(size))) }
}

/** The same where `pageNum` counts pages, from 1. */
export const numberedPage = <Row>(rows: Row[], { pageNum, pageSize }: Part) =>
  page(rows, { pageNum: (Number(pageNum) - 1) * Number(pageSize), pageSize })
