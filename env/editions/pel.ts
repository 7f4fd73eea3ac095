import type { Edition } from '../edition'
import { dv } from './dv'

/** Runs inside the client's enterprise app, on micro-services. */
export const pel: Edition = {
  ...dv,
  customer: 'pel',
  customerName: 'Pel',
  projectName: 'Pel商旅',
  integrationMode: 'pel',
  isNeedConfirmPolicy: false,
  isOpenMicro: true,
}
