import type { Edition } from '../edition'
import { standard } from './standard'

/** Cost centres are kept by the client, not by its people. */
export const tk: Edition = {
  ...standard,
  customer: 'tk',
  customerName: 'Tk',
  projectName: 'Tk商旅',
  serviceName: 'Tk商旅',

  mayChangeCostCenter: false,
  serviceKeepsCostCenters: true,
}
