import type { Edition } from '../edition'
import { filing } from '../filing'
import { standard } from './standard'

/** On micro-services, with the accounts of the client's own identity service. */
export const vx: Edition = {
  ...standard,
  customer: 'vx',
  customerName: 'Vx',
  projectName: 'Vx商旅',
  serviceName: 'Vx商旅',
  isOpenMicro: true,
  filing,

  hasSmsAccounts: true,
  mayChangeDepartment: false,
  appliesPerCostCenter: true,
  hasFamilyTripType: true,
  presetsBusinessKind: true,
}
