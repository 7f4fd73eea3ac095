import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'

/** Asks a person who has not accepted the terms yet; no answer but "agree" lets the login go on. */
export async function hasConsent(model: { isAcceptPolicy: boolean }): Promise<boolean> {
  if (model.isAcceptPolicy) return true
  const { confirm } = await modal.showConfirm(getLan('tips'), getLan('login.readPolicyMsg'), {
    cancelText: getLan('login.disagree'),
    confirmText: getLan('login.agreeAndLogin'),
  })
  model.isAcceptPolicy = confirm
  return confirm
}
