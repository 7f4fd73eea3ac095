import type { Edition } from '../edition'
import { dv } from './dv'

export const vx: Edition = {
  ...dv,
  customer: 'vx',
  customerName: 'Vx',
  projectName: 'Vx商旅',
  isNeedConfirmPolicy: false,
}
