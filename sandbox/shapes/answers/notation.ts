/**
 * What the answers of the platform hold, field by field: whatever stands in no shape never leaves the sandbox. A record is
 * an object of its fields; a list has the shape of its rows:
 *
 *     const traveller = fields('userId userCnName rankId')
 *     '/travel/notes/getNotes': page({ ...fields('id content noteTime|createTime'), readers: traveller })
 */
export type Answer = Leaf | Fields | Marked
export type Fields = { [name: string]: Answer }
type Leaf = 'value' | 'verdict' | 'anything'

/** Why an answer isn't given as it stands. */
export class Marked {
  readonly as:
    | 'text'
    | 'perhapsText'
    | 'perhapsTexts'
    | 'perhapsEnvelope'
    | 'inOrder'
    | 'either'
    | 'sometimes'
  readonly shapes: Answer[]

  constructor(as: Marked['as'], ...shapes: Answer[]) {
    this.as = as
    this.shapes = shapes
  }
}

/** The answers of one group of calls, by path; a read is written "GET /path". */
export type Answers = Record<string, Answer>

/** A number, a text, a flag, or a list of such. */
export const value = 'value'
/** An answer that is only a yes or no: true, 1, "1" or "0". */
export const verdict = 'verdict'
/** Records whose fields are data themselves, such as days or codes. */
export const anything = 'anything'

/** Plain fields by their names. `'name|paramValue'`: a platform may use either name, and no more than one. */
export const fields = (names: string): Record<string, 'value'> =>
  Object.fromEntries(names.split(/\s+/).flatMap((name) => (name ? [[name, value]] : [])))

/** A record or list that always travels as JSON text. */
export const text = (shape: Answer) => new Marked('text', shape)
/** One that some platforms give as it is, others as JSON text. */
export const perhapsText = (shape: Answer) => new Marked('perhapsText', shape)
/** A list whose records some platforms give as they are, others each as JSON text. */
export const perhapsTexts = (shape: Answer) => new Marked('perhapsTexts', shape)
/** A whole answer, bare or in the usual envelope, that other platforms give the other way. */
export const perhapsEnvelope = (shape: Answer) => new Marked('perhapsEnvelope', shape)
/** A list whose order is promised. All others come in any order. */
export const inOrder = (shape: Answer) => new Marked('inOrder', shape)
/** A platform may keep a thing in either place. */
export const either = (first: Answer, second: Answer) => new Marked('either', first, second)

/**
 * What only some platforms give: pages would make use of it, but nobody has promised it in this answer. Takes the names of
 * plain fields, or the shape of one field:
 *
 *     { ...fields('id tripDay'), ...sometimes('startDate endDate'), readers: sometimes(traveller) }
 */
export function sometimes(names: string): Fields
export function sometimes(shape: Exclude<Answer, string>): Marked
export function sometimes(given: string | Exclude<Answer, string>): Fields | Marked {
  if (typeof given !== 'string') return new Marked('sometimes', given)
  return Object.fromEntries(Object.keys(fields(given)).map((name) => [name, new Marked('sometimes', value)]))
}

/** The usual envelopes. */
export const envelope = (data: Answer): Fields => ({ ...fields('code message'), data })
export const resultEnvelope = (result: Answer): Fields => ({ ...fields('code msg'), result })
/** One part of a list. */
export const page = (rows: Answer): Fields => ({ total: value, rows })
