import type { Id } from '@/api/records/common'
import { applicationKinds } from '@/utils/application-kinds'
import { isTrue, isTrueInAnyCase, readSettings, type Setting } from '@/utils/settings'

/** What a company has decided about applications, as far as their list is concerned. */
export interface ListSettings {
  isKeptElsewhere: boolean
  /** Without those that this company hasn't switched on. */
  kinds: number[]
}

const switches = applicationKinds.flatMap(({ applyType, parameter }) =>
  parameter ? [[String(applyType), [parameter, isTrue]] as const] : [],
)

export async function readListSettings(cid: Id): Promise<ListSettings> {
  const table: Record<string, Setting<boolean>> = {
    isKeptElsewhere: ['SY_TRAVELAPPLY_CONTROL', isTrueInAnyCase],
    ...Object.fromEntries(switches),
  }
  const found = await readSettings(table, { cid })
  return {
    isKeptElsewhere: !!found.isKeptElsewhere,
    kinds: applicationKinds.flatMap(({ applyType, parameter }) =>
      !parameter || found[applyType] ? applyType : [],
    ),
  }
}
