/*
 * Finds the invoice types to choose from for a kind of cost. With isDirect set, the cost types in
 * the table get a fixed list made here, with ids such as train-invoice; otherwise the platform is
 * asked, for the company of the login.
 */
import { read } from '@/api/read'
import type { Id } from '@/api/records/common'
import type { InvoiceType } from '@/api/records/cost-item'
import { textsOf } from '@/locales'
import { loginContext } from '@/session'
import { subsidyCostTypeId } from '@/utils/common'

const { shuttleSubsidy, accommodationFee, otherFee, selfDriveCar, car, trainNotCommonSeat, shipCommonSeat } =
  subsidyCostTypeId

const names = {
  common: 'commonInvoice',
  special: 'specialInvoice',
  flight: 'flightInvoice',
  train: 'trainInvoice',
  ship: 'shipInvoice',
  other: 'otherInvoice',
} as const

const common = ['common', 'special', 'other'] as const
/** Those of which the reimbursement system knows whether their tax can be deducted. */
const known: Record<string, readonly (keyof typeof names)[]> = {
  [shuttleSubsidy]: common,
  [accommodationFee]: common,
  [otherFee]: common,
  [selfDriveCar]: common,
  [car]: common,
  [trainNotCommonSeat]: ['flight', 'train', 'other'],
  [shipCommonSeat]: ['ship', 'other'],
}

export async function findInvoiceTypes(costTypeId: Id, isDirect: boolean): Promise<readonly InvoiceType[]> {
  const text = textsOf('subsidy.invoiceChoice')
  const fixed = isDirect ? known[String(costTypeId)] : undefined
  if (fixed)
    return fixed.map((name) => ({
      id: `${name}-invoice`,
      typeName: text(names[name]),
      typeCode: '',
      taxPoint: 0,
    }))
  // Reached with isDirect too, when the cost type isn't in the table. An answer without a list
  // becomes an empty one.
  return (await read.getInvoiceTypeList({ cid: loginContext().loginOrgId, typeId: costTypeId })) ?? []
}
