import type { Edition } from '../edition'
import { filing } from '../filing'
import { standard } from './standard'

/** The maker's own edition. */
export const qz: Edition = {
  ...standard,
  customer: 'qz',
  customerName: 'Quorzant',
  projectName: 'Quorzant商旅',
  serviceName: 'Quorzant商旅',
  serviceMobileSpare: '',
  isOpenLoginForgetPsd: false,
  version: '1.1.2',
  checkServiceIntervalTime: 3_000,
  updateConfig_Grey: standard.updateConfig,
  isOpenGrey: false,
  filing,

  appType: import.meta.env.VITE_APP_TYPE,
  paysUnderOwnAccount: true,
  hasGrmServices: true,
  explainsCostShares: true,
  showsPushState: false,
  showsTrainWaitlist: false,
}
