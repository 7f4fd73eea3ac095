import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { asText, isTrue, readSettings } from '@/utils/settings'

/** What a company wants its people to mind when they enter costs; pages say it once, when they open. */
export async function remindOfCosts(): Promise<void> {
  const { isOn, text } = await readSettings({
    isOn: ['ENBALE_COST_SUPPLEMENT_REMINDER', isTrue],
    text: ['COST_SUPPLEMENT_REMINDER_MESSAGE', asText],
  }).catch(() => ({ isOn: false, text: '' }))
  if (isOn && text) await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
}
