import type { Edition } from '../edition'
import { filing } from '../filing'
import { dv } from './dv'

/** On micro-services, with the accounts of the client's own identity service. */
export const vx: Edition = {
  ...dv,
  customer: 'vx',
  customerName: 'Vx',
  projectName: 'Vx商旅',
  isNeedConfirmPolicy: false,
  isOpenMicro: true,
  filing,
}
