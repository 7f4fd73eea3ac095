import type { Edition } from '../edition'
import { standard } from './standard'

/** People log in with their account in the enterprise. */
export const ub: Edition = {
  ...standard,
  customer: 'ub',
  customerName: 'Ub',
  projectName: 'Ub商旅',
  serviceName: 'Ub商旅',

  userNameHint: '请输入企业账号',
}
