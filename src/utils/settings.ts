import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { ParameterSetting } from '@/api/records/parameters'
import { existing } from '@/api/refusal'
import { loginContext } from '@/session'

/**
 * One row for each parameter, in `company-settings/`: its name on the platform, what its text means, and where the platform
 * keeps it. Undefined stands for one that the company hasn't set. The record comes along for those that have parts of their own.
 */
export type Setting<T = unknown, Name extends string = string> = readonly [
  name: Name,
  read: (value?: string, record?: Partial<ParameterSetting> & { paramName?: string }) => T,
  from?: Source,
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
export const isntFalse = (value?: unknown): boolean => String(value).toLowerCase() !== 'false'
export const isOne = (value?: unknown): boolean => String(value) === '1'
export const asText = (value = ''): string => value
const numberIn = (value = ''): number | undefined =>
  value.trim() && Number.isFinite(Number(value)) ? Number(value) : undefined
export const asNumber =
  (unset = 0) =>
  (value?: string): number =>
    numberIn(value) ?? unset
/** Days and minutes, of which parts don't count. Undefined where a company doesn't say. */
export const asWholeNumber = (value?: string): number | undefined => {
  const number = numberIn(value)
  return number && Math.trunc(number)
}

type Found = Partial<Omit<ParameterSetting, 'paramValue'>> & { paramName?: string; paramValue?: unknown }

const oneByOne = (
  names: string[],
  ask: (paramName: string) => Promise<{ paramValue?: unknown } | null | undefined>,
): Promise<Found[]> =>
  Promise.all(names.map(async (paramName) => ({ paramName, paramValue: (await ask(paramName))?.paramValue })))

const inOneList = (cid: Id, paramNameList: string[]): Promise<Found[]> =>
  read.getBatchParamSetting({ cid, paramNameList }).then(listOf)

/** The platform keeps its parameters in several places. */
const sources = {
  company: (cid: Id, paramNameList: string[]): Promise<Found[]> =>
    read.getSystemParameters({ cid, paramNameList }).then(listOf),
  /** Those with parts of their own. */
  travel: inOneList,
  /** The same for all companies. */
  platform: (_: Id, names: string[]): Promise<Found[]> => inOneList(0, names),
  management: (cid: Id, names: string[]): Promise<Found[]> =>
    oneByOne(names, (paramName) => read.getManagementParamValue({ cid, paramName })),
  control: (cid: Id, names: string[]): Promise<Found[]> =>
    oneByOne(names, (paramName) => read.getSystemParam({ cid, paramName })),
}
type Source = keyof typeof sources

/** Without a list, what the company has set stays unknown. */
const listOf = (found?: Found[] | null): Found[] => existing(Array.isArray(found) ? found : null)

/**
 * What a company has set, as the app understands it:
 *
 *   const { isBound } = await readSettings({ isBound: datesAreBound })
 *
 * It fails when the answer is lost. A form begins with `unset`; whoever goes by a setting waits for it, by `known()` of `ask`.
 * `from`: some parameters are kept in a second place, and some pages ask there.
 */
export async function readSettings<const Table extends Record<string, Setting>>(
  table: Table,
  { cid = loginContext().loginOrgId, from }: { cid?: Id; from?: Source } = {},
): Promise<Settings<Table>> {
  const placeOf = ([, , place = 'company']: Setting): Source => from ?? place
  const rows = Object.values(table)
  const answers = await Promise.all(
    [...new Set(rows.map(placeOf))].map(async (place) => {
      const names = rows.filter((row) => placeOf(row) === place).map(([name]) => name)
      return [place, await sources[place](cid, [...new Set(names)])] as const
    }),
  )
  const found = new Map(answers)
  return settingsOf(table, (row) =>
    found.get(placeOf(row))?.findLast(({ paramKey, paramName }) => (paramKey ?? paramName) === row[0]),
  )
}

/** What holds where a company has set nothing. */
export const unset = <const Table extends Record<string, Setting>>(table: Table): Settings<Table> =>
  settingsOf(table, () => undefined)

const settingsOf = <Table extends Record<string, Setting>>(
  table: Table,
  find: (row: Setting) => Found | undefined,
): Settings<Table> =>
  Object.fromEntries(
    Object.entries(table).map(([field, row]) => [field, settingIn(row, find(row))]),
  ) as Settings<Table>

/** Values come as texts, numbers and switches, and as null. */
export function settingIn<T>([, read]: Setting<T>, record: Found | undefined): T {
  const value = record?.paramValue
  const paramValue = value === undefined || value === null ? undefined : String(value)
  return read(paramValue, { ...record, paramValue })
}
