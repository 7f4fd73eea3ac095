/*
 * Cuts an answer down to its promised shape and varies its form by the given set. shaped deals
 * with the outermost envelope and the reasons of a refusal, while give walks down through answer
 * and shape together. It hands marks to giveMarked and records to pick, and both come back to it
 * for what lies inside.
 */
import { envelope } from '../area.ts'
import { Marked, type Answer, type Fields } from '../shapes/answers/notation.ts'
import type { Form } from './forms.ts'
import { turnWhole } from './order.ts'

type Held = Record<string, unknown>
const isRecord = (given: unknown): given is Held =>
  typeof given === 'object' && given !== null && !Array.isArray(given)

/** These say why there is no answer, whatever else a call gives. */
const REASONS = ['code', 'message', 'msg']

/** An answer with the fields of its shape and no others: what the platform knows besides stays with it. */
export function shaped(answer: unknown, shape: Answer, forms: ReadonlySet<Form>): unknown {
  if (shape instanceof Marked && shape.as === 'perhapsEnvelope') {
    const given = shaped(answer, shape.shapes[0]!, forms)
    return forms.has('envelopes') ? otherwise(given) : given
  }
  const given = give(answer, shape, forms)
  if (!isRecord(answer) || Array.isArray(given)) return given
  // Reasons are kept even if the shape doesn't name them, but a field of the same name in the
  // shaped answer wins.
  const reasons = REASONS.flatMap((name) => (name in answer ? [[name, answer[name]]] : []))
  if (isRecord(given)) return { ...Object.fromEntries(reasons), ...given }
  return given === undefined && reasons.length ? Object.fromEntries(reasons) : given
}

/** A refusal is told alike by all. */
function otherwise(given: unknown): unknown {
  const { code, data, result = data, message, msg = message } = isRecord(given) ? given : {}
  // Without a code, a lone message is taken for a refusal and stays bare; anything else gets an
  // envelope, so 1 becomes the data of one.
  if (code === undefined) return msg === undefined ? envelope(given ?? null) : given
  return ['0', '200'].includes(String(code)) ? result : given
}

/** The sandbox keeps some records as JSON text; what leaves it has the form that is promised. */
const opened = (given: unknown): unknown =>
  typeof given === 'string' && /^\s*[[{]/.test(given) ? JSON.parse(given) : given

function give(given: unknown, shape: Answer, forms: ReadonlySet<Form>): unknown {
  if (given === null || given === undefined || shape === 'anything') return given
  if (shape === 'verdict') return forms.has('verdicts') && typeof given === 'boolean' ? Number(given) : given
  if (shape === 'value') {
    // [1, 2] passes as a value; a record, or a list with a record in it, becomes undefined, so
    // that no unpromised field slips through.
    const isPlain = Array.isArray(given) ? !given.some(isRecord) : !isRecord(given)
    return isPlain ? given : undefined
  }
  if (shape instanceof Marked) return giveMarked(given, shape, forms)
  const held = opened(given)
  if (held !== given) return give(held, shape, forms)
  if (!Array.isArray(given)) return isRecord(given) ? pick(given, shape, forms) : given
  // The source goes along because a part that takePart has made is known by its identity, and must
  // not be turned twice.
  return turnWhole(
    given,
    given.map((row) => give(row, shape, forms)),
  )
}

function giveMarked(given: unknown, { as, shapes }: Marked, forms: ReadonlySet<Form>): unknown {
  const shape = shapes.at(as === 'either' && forms.has('names') ? -1 : 0)!
  if (as === 'inOrder') {
    // Maps the rows here instead of leaving the list to give, which might turn it.
    const rows = opened(given)
    return Array.isArray(rows) ? rows.map((row) => give(row, shape, forms)) : give(rows, shape, forms)
  }
  const answer = give(given, shape, forms)
  if (as === 'perhapsTexts' && forms.has('lists') && Array.isArray(answer))
    return answer.map((row) => JSON.stringify(row))
  const isText = as === 'text' || (as === 'perhapsText' && forms.has('lists'))
  // An answer that is text already isn't quoted a second time.
  return isText && typeof answer !== 'string' ? JSON.stringify(answer) : answer
}

function pick(record: Held, shape: Fields, forms: ReadonlySet<Form>): Held {
  return Object.fromEntries(
    Object.entries(shape).flatMap(([name, kind]) => {
      if (forms.has('sparse') && kind instanceof Marked && kind.as === 'sometimes') return []
      const names = name.split('|')
      // Null counts as held and is passed on; only undefined leads to the next name. For
      // "paramValue|name", a record with paramValue "x" gives { paramValue: "x" }, or { name: "x"
      // } under the form "names".
      const held = names.find((one) => record[one] !== undefined)
      if (!held) return []
      return [[names.at(forms.has('names') ? -1 : 0)!, give(record[held], kind, forms)]]
    }),
  )
}
