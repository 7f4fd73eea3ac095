import { read } from '@/api/read'
import type { Id, Page } from '@/api/records/common'
import type { CostCenter } from '@/api/records/parameters'
import type { PickerSettings } from '@/components/choice/picker-page/use-picker'
import { loginContext } from '@/session'
import { ask, type Asked } from '@/utils/asked'

/** A department that bears costs, as the pages on which it is chosen hand it on. */
export interface CostCenterChoice extends Partial<CostCenter> {
  costCenterId: Id
  costCenterName?: string
  value?: Id
}

type Row = CostCenterChoice

/** What both pages have in common: one on which a single cost centre is chosen, and one for several. */
export function costCenterSettings(): Pick<PickerSettings<Row>, 'nameOf' | 'idOf' | 'pages'> {
  const { userId, loginOrgId: cid } = loginContext()
  /** The platform knows by the person's department where to look; until that is known it looks everywhere. */
  let department: Asked<string> | undefined
  let deptName = ''
  const findDepartment = async () => (await read.getUserOrganizationByUserId({ userId, cid }))?.compName ?? ''

  return {
    nameOf: ({ costCenterName = '' }) => costCenterName,
    idOf: ({ costCenterId }) => costCenterId,
    async pages({ offset, size }, name): Promise<Page<Row> | null | undefined> {
      department ??= ask(findDepartment)
      // Further parts go on with the first. What is late counts from the next search on: a list that shows would change.
      if (!offset) deptName = (await department.inTime()) ?? ''
      const query = { cid, deptName, pageNum: offset, pageSize: size }
      const data = await read.getCostCenterPage({ ...query, ...(name && { name }) })
      return data && { total: data.total, rows: data.rows?.map(toChoice) }
    },
  }
}

const toChoice = (center: CostCenter): Row => ({
  ...center,
  value: center.id,
  costCenterId: center.id,
  costCenterName: center.name,
})
