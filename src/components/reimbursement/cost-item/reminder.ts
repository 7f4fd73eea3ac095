import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { costReminder, costReminderText } from '@/utils/company-settings/costs'
import { readSettings } from '@/utils/settings'

/** What a company wants its people to mind when they enter costs; pages say it once, when they open. */
export async function remindOfCosts(): Promise<void> {
  const { isOn, text } = await readSettings({
    isOn: costReminder,
    text: costReminderText,
  }).catch(() => ({ isOn: false, text: '' }))
  if (isOn && text) await modal.showAlert(getLan('tips'), text, { confirmText: getLan('iKnow') })
}
