import type { Edition } from '../edition'
import { standard } from './standard'

/** Runs inside the client's messenger. */
export const mora: Edition = {
  ...standard,
  customer: 'mora',
  customerName: 'Mora',
  projectName: 'Mora商旅',
  serviceName: 'Mora商旅',
  integrationMode: 'moraHub',
  fileServerUrl: import.meta.env.VITE_FILE_SERVER_URL ?? '',
}
