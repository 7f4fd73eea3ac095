import { getLan } from '@/locales'
import { pageNav, type Address } from '@/platform/navigation'
import { modal } from '@/utils/ModalsManager'

/** Why a person may not go on, as one dialog tells it. */
export interface Objection {
  text: string
  title?: string
  button?: string
  /** Passes by itself, without a tap. */
  isToast?: boolean
  /** Where the person can settle the matter at once. */
  remedy?: { button: string; url: Address }
}

/**
 * A gate stands before a booking or an application: it asks the platform whether a person may go on. Its rule answers
 * true, an objection, or false to refuse without a word. The gate has then told the person, and its caller only goes
 * on or stops.
 */
export function gate<Question extends unknown[]>(
  rule: (...question: Question) => Promise<boolean | Objection>,
): Gate<Question> {
  const passes = async (...question: Question) => {
    const answer = await rule(...question)
    return typeof answer === 'boolean' ? answer : refuse(answer)
  }
  return Object.assign(passes, { rule })
}

interface Gate<Question extends unknown[]> {
  (...question: Question): Promise<boolean>
  /** For those who ask several at once, and tell the first objection. */
  rule(...question: Question): Promise<boolean | Objection>
}

/** The answer doesn't wait until the dialog has been read. */
export function refuse({ text, title, button, isToast, remedy }: Objection): false {
  const heading: string = title ?? getLan('tips')
  if (isToast) modal.showToast(text)
  else if (remedy) void offer(remedy, heading, text, button)
  else void modal.showAlert(heading, text, { confirmText: button })
  return false
}

async function offer(
  { button, url }: NonNullable<Objection['remedy']>,
  title: string,
  text: string,
  cancelText?: string,
): Promise<void> {
  const { confirm } = await modal.showConfirm(title, text, { confirmText: button, cancelText })
  if (confirm) await pageNav.navigateTo({ url })
}
