import httpService from '@/api'
import type { SystemParameter } from '@/api/records/parameters'
import { codeIs } from '@/api/result'
import { getLan } from '@/locales'
import { getLoginContextSync } from '@/session'
import { modal } from './ModalsManager'

/**
 * The parameter's text with the server's whole record beside it. Being an object, it equals no plain text by `===`.
 */
export interface ParameterText {
  raw: SystemParameter
  toString(): string
}

/**
 * Reads parameters by their names on the server ("APPLY_ADVANCE_DAY") and answers them by names as code has them
 * (`applyAdvanceDay`).
 */
export async function getSystemParams(
  paramNameList: string[],
  cid = getLoginContextSync()?.LoginContext.loginOrgId,
): Promise<Record<string, ParameterText>> {
  if (!cid) throw new Error('system parameters belong to a unit, and nobody is logged in')
  const result = await httpService.getSystemParameters({ cid, paramNameList })
  if (!codeIs(result, 0) || !result.data) {
    void modal.showAlert(getLan('tips'), result.message ?? '')
    throw result
  }
  const found = result.data.map(({ paramName }) => paramName)
  warn('Missing Parameter: ', found, paramNameList)
  warn('Unknown Parameter: ', paramNameList, found)
  return Object.fromEntries(
    result.data.map((raw) => [
      camelCase(raw.paramName),
      Object.assign(new Object(raw.paramValue ?? ''), { raw }),
    ]),
  ) as Record<string, ParameterText>
}

function warn(title: string, names: string[], expected: string[]): void {
  const others = names.filter((name) => !expected.includes(name))
  if (others.length) console.warn(title + others.join(', '))
}

const camelCase = (name: string): string =>
  name.toLowerCase().replace(/_+(.?)/g, (_, letter: string) => letter.toUpperCase())
