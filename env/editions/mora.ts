import type { Edition } from '../edition'
import { dv } from './dv'

/** Runs inside the client's messenger. */
export const mora: Edition = {
  ...dv,
  customer: 'mora',
  customerName: 'Mora',
  projectName: 'Mora商旅',
  integrationMode: 'moraHub',
  isNeedConfirmPolicy: false,
  fileServerUrl: import.meta.env.VITE_FILE_SERVER_URL ?? '',
}
