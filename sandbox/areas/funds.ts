import { asks, checkShape, type Area, type Member } from '../area.ts'
import { fundsOf } from '../state/funds.ts'

interface CostRow {
  costCenterId?: string | number
  costCenterDxmc?: string
}

const [covered, refused] = [0, 1]

/** Before an order is sent: is there money for it, and room in the budgets? */
export const funds: Area = {
  members: {
    '/travel/base/getBalanceForPay': asks(['cid', 'price', 'applyId'], (query, { platform }: Member) => {
      // Of a change, only what it costs more has to be there, whoever sells it.
      if (query.orderType !== 'G') checkShape(query, { typeId: 'value', source: 'text' })
      return Number(query.price) <= fundsOf(platform).deposit
        ? { code: '200', message: '' }
        : { code: '100', message: '贵司预存金额不足，请联系差旅管理员充值' }
    }),
    '/travel/base/getOverBudgetStatusByCostCenterIds': asks(
      ['cid', 'price'],
      ({ billCostCenterList }, { platform }: Member) => {
        const { usedUp } = fundsOf(platform)
        const rows = (billCostCenterList as CostRow[] | undefined) ?? []
        const over = rows.filter(({ costCenterId }) => String(costCenterId) in usedUp)
        const codes = over.map(({ costCenterId }) => usedUp[String(costCenterId)]!)
        // One that may not be exceeded decides for all.
        const code = codes.includes(refused as 1) ? refused : (codes[0] ?? covered)
        return { code, data: over.map(({ costCenterDxmc: name }) => ({ name })) }
      },
    ),
  },
}
