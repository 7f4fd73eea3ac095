import { read } from '@/api/read'
import type { Id, Page } from '@/api/records/common'
import type { CostCenter } from '@/api/records/parameters'
import type { PickerSettings } from '@/components/choice/picker-page/use-picker'
import { loginContext } from '@/session'
import { ask } from '@/utils/asked'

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
  /** The platform knows by the person's department where to look. Until that is known it looks everywhere, and so for all parts. */
  let department: Promise<string | undefined> | undefined
  const findDepartment = async () => (await read.getUserOrganizationByUserId({ userId, cid }))?.compName ?? ''

  return {
    nameOf: ({ costCenterName = '' }) => costCenterName,
    idOf: ({ costCenterId }) => costCenterId,
    async pages({ offset, size }, name): Promise<Page<Row> | null | undefined> {
      department ??= ask(findDepartment).inTime()
      const query = { cid, deptName: (await department) ?? '', pageNum: offset, pageSize: size }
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
