import type { Edition } from '../edition'
import { dv } from './dv'

/** People log in with their account in the enterprise. */
export const ub: Edition = {
  ...dv,
  customer: 'ub',
  customerName: 'Ub',
  projectName: 'Ub商旅',
  isNeedConfirmPolicy: false,
}
