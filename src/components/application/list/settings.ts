import type { Id } from '@/api/records/common'
import { loginContext } from '@/session'
import { applicationKinds } from '@/utils/application-kinds'
import type { Asked } from '@/utils/asked'
import { keptElsewhere } from '@/utils/company-settings/applications'
import { readSettings } from '@/utils/settings'
import type { Viewer } from '../actions'

/** What a company has decided about applications, as far as their list is concerned. */
export interface ListSettings {
  isKeptElsewhere: boolean
  /** Without those that this company hasn't switched on. */
  kinds: number[]
}

export const allKinds = applicationKinds.map(({ applyType }) => applyType)

const switches = Object.fromEntries(
  applicationKinds.flatMap(({ applyType, setting }) => (setting ? [[applyType, setting]] : [])),
)

export async function readListSettings(cid: Id): Promise<ListSettings> {
  const found = await readSettings({ isKeptElsewhere: keptElsewhere, ...switches }, { cid })
  return {
    isKeptElsewhere: found.isKeptElsewhere,
    kinds: applicationKinds.flatMap(({ applyType, setting }) =>
      !setting || found[applyType as never] ? applyType : [],
    ),
  }
}

/** Whoever looks at a list, which shows before its settings are known. */
export const viewerOf = (settings: Asked<ListSettings> | undefined, more: Partial<Viewer>): Viewer => ({
  userId: loginContext().userId,
  isKeptElsewhere: !!settings?.data?.isKeptElsewhere,
  known: settings?.known,
  ...more,
})
