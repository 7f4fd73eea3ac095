import type { Form } from './forms.ts'

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** These look for something. What changes something, or judges, has done its work without any data. */
const LOOKS = /\/(get|find|query|search|select|load|filter)[^/]*$|(list|page)$/i
/** Without them a company would lose its controls: they are there, or the platform has failed. */
const PARAMETERS = /\/(getSystemParam(eters)?|getBatchParamSetting|getManagement(ParamValue|parameterslist))$/
/**
 * The code of a budget's status is the verdict itself, and whoever asks for an SMS code or the picture of an order finds
 * nothing, but gets it.
 */
const EXCEPTIONS = /budgetStatus|(validateCode|screenShot)$/i
const NOT_FOUND = 201
const NONE = '没有查询到数据'
/** A number by itself. */
const COUNT = /\/getOrderingCountByApplyId$/

/** How a platform says that there is nothing, where it doesn't send a list without rows. */
export function toldNothing(answer: unknown, forms: ReadonlySet<Form>, path: string): unknown {
  const looks = LOOKS.test(path) && ![PARAMETERS, EXCEPTIONS].some((spared) => spared.test(path))
  const given = forms.has('empties') ? withoutEmpty(answer, looks ? isEmpty : isEmptyList) : answer
  const isTold = forms.has('codes') && looks
  if (isTold && given === 0 && COUNT.test(path)) return { code: NOT_FOUND, data: null, message: NONE }
  return isTold && isRecord(given) ? withCode(given) : given
}

function withoutEmpty(answer: unknown, isNone: typeof isEmpty): unknown {
  if (isNone(answer)) return null
  if (!isRecord(answer)) return answer
  const inside = ['data', 'result'].filter((name) => name in answer)
  return {
    ...answer,
    ...Object.fromEntries(inside.map((name) => [name, withoutEmpty(answer[name], isNone)])),
  }
}

/** A list, or a part of one that tells nothing else. */
function isEmptyList(given: unknown): boolean {
  if (Array.isArray(given)) return !given.length
  if (!isRecord(given) || !Array.isArray(given.rows)) return false
  return !given.rows.length && Object.values(given).every((one) => one === given.rows || !Number(one ?? 0))
}

/** Lists by days are records. Elsewhere an empty record may be the verdict itself, as that on a session is. */
const isEmpty = (given: unknown): boolean =>
  isEmptyList(given) || (isRecord(given) && !Object.keys(given).length)

function withCode(envelope: Fields): Fields {
  const name = ['data', 'result'].find((one) => one in envelope)
  const hasFound = !name || (envelope[name] !== null && !isEmpty(envelope[name]))
  if (hasFound || !['0', '200'].includes(String(envelope.code))) return envelope
  return { ...envelope, code: NOT_FOUND, [name === 'data' ? 'message' : 'msg']: NONE }
}
