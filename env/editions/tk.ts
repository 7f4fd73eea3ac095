import type { Edition } from '../edition'
import { dv } from './dv'

/** Cost centres are kept by the client, not by its people. */
export const tk: Edition = {
  ...dv,
  customer: 'tk',
  customerName: 'Tk',
  projectName: 'Tk商旅',
  isNeedConfirmPolicy: false,
}
