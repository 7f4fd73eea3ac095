import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { ParameterSetting } from '@/api/records/parameters'
import { existing } from '@/api/refusal'
import { loginContext } from '@/session'

/**
 * A parameter's name on the platform, and what its text means. Undefined stands for one that the company hasn't set. The
 * record comes along for those that have parts of their own.
 */
export type Setting<T = unknown> = readonly [
  name: string,
  read: (value?: string, record?: Partial<ParameterSetting> & { paramName?: string }) => T,
]
export type Settings<Table extends Record<string, Setting>> = {
  -readonly [Field in keyof Table]: ReturnType<Table[Field][1]>
}

// Parts of a parameter are read by these, too, and arrive as the platform has them.
export const isTrue = (value?: unknown): boolean => String(value) === 'true'
export const isTrueInAnyCase = (value?: unknown): boolean => String(value).toLowerCase() === 'true'
/** For switches that some companies have as a number. */
export const isTrueOrNumber = (value?: unknown): boolean => isTrueInAnyCase(value) || !!Number(value)
/** Undefined until the company's list has a word on it, and be it an empty one. */
export const ifSet =
  <T>(read: (value: string) => T) =>
  (value = '', setting?: { paramName?: string }): T | undefined =>
    setting?.paramName ? read(value) : undefined
/** For what holds until then. */
export const isTrueOrUnknown: Setting<boolean>[1] = (...set) => ifSet(isTrueInAnyCase)(...set) ?? true
/** For what a company has to forbid. */
export const isntFalse = (value?: unknown): boolean => String(value) !== 'false'
export const isOne = (value?: unknown): boolean => String(value) === '1'
export const asText = (value = ''): string => value
export const asNumber =
  (unset = 0) =>
  (value = ''): number =>
    value.trim() && Number.isFinite(Number(value)) ? Number(value) : unset

type Found = Partial<Omit<ParameterSetting, 'paramValue'>> & { paramName?: string; paramValue?: unknown }

const oneByOne = (
  names: string[],
  ask: (paramName: string) => Promise<{ paramValue?: unknown } | null | undefined>,
): Promise<Found[]> =>
  Promise.all(names.map(async (paramName) => ({ paramName, paramValue: (await ask(paramName))?.paramValue })))

/** The platform keeps its parameters in several places. */
const sources = {
  company: (cid: Id, paramNameList: string[]): Promise<Found[]> =>
    read.getSystemParameters({ cid, paramNameList }).then(listOf),
  travel: (cid: Id, paramNameList: string[]): Promise<Found[]> =>
    read.getBatchParamSetting({ cid, paramNameList }).then(listOf),
  management: (cid: Id, names: string[]): Promise<Found[]> =>
    oneByOne(names, (paramName) => read.getManagementParamValue({ cid, paramName })),
  control: (cid: Id, names: string[]): Promise<Found[]> =>
    oneByOne(names, (paramName) => read.getSystemParam({ cid, paramName })),
}

/** Without a list, what the company has set stays unknown. */
const listOf = (found?: Found[] | null): Found[] => existing(Array.isArray(found) ? found : null)

/**
 * What a company has set, as the app understands it:
 *
 *   const { isBound } = await readSettings({ isBound: ['APPLY_STRONGLY_RELATE', isTrue] })
 *
 * It fails when the answer is lost. A form begins with `unset`; whoever goes by a setting waits for it, by `known()` of `ask`.
 */
export async function readSettings<const Table extends Record<string, Setting>>(
  table: Table,
  { cid = loginContext().loginOrgId, from = 'company' }: { cid?: Id; from?: keyof typeof sources } = {},
): Promise<Settings<Table>> {
  const names = Object.values(table).map(([name]) => name)
  const found = await sources[from](cid, [...new Set(names)])
  const parameters = new Map(found.map((parameter) => [parameter.paramKey ?? parameter.paramName, parameter]))
  return settingsOf(table, (name) => parameters.get(name))
}

/** What holds where a company has set nothing. */
export const unset = <const Table extends Record<string, Setting>>(table: Table): Settings<Table> =>
  settingsOf(table, () => undefined)

/** Values come as texts, numbers and switches, and as null. */
function settingsOf<Table extends Record<string, Setting>>(
  table: Table,
  find: (name: string) => Found | undefined,
): Settings<Table> {
  return Object.fromEntries(
    Object.entries(table).map(([field, [name, read]]) => {
      const record = find(name)
      const value = record?.paramValue
      const paramValue = value === undefined || value === null ? undefined : String(value)
      return [field, read(paramValue, { ...record, paramValue })]
    }),
  ) as Settings<Table>
}
