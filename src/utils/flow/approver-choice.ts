import { emit, off } from '@/platform/events'
import { pageNav, topPage } from '@/platform/navigation'
import { removeStorage, writeStorage } from '@/platform/storage'
import { modal, withLoading } from '@/utils/ModalsManager'

/**
 * Asks a person who approves next. A page of its own shows the candidates; it reads what it is to show from storage
 * and answers with an event. Whoever asked has until the page opens to listen:
 *
 *   "nextPostApprover"      the travellers, with the chosen approvers in `auditUserList`
 *   "noNextPostApprover"    nobody has to approve
 *   "nextPostApproverQarn"  the chosen participants of the workflow engine
 *
 * However the choice is left, no listener and no record stays behind.
 */
const answers = ['nextPostApprover', 'noNextPostApprover', 'nextPostApproverQarn']

const choices = {
  wholeBill: { key: 'NextPostInfo', page: 'select-approver-travel' },
  eachTraveller: { key: 'billDataMultApprover', page: 'select-approver-travel-mult' },
  engine: { key: 'NextPostInfoQarn', page: 'select-approver-travel-qarn' },
}

const TIME_TO_LISTEN = 300

export const pause = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms))

const stopListening = (): void => answers.forEach((name) => off(name))

/**
 * Resolves when the candidates are on the screen. Taps stay blocked until then: a second attempt would meet the answer
 * to the first. `asker` is the page that needs the approver; without it on top, nobody is asked.
 */
export async function openChoice(
  choice: keyof typeof choices,
  record: unknown,
  asker?: number,
): Promise<void> {
  const { key, page } = choices[choice]
  const giveUp = (): void => {
    removeStorage(key)
    stopListening()
  }
  const open = async (): Promise<void> => {
    await pause(TIME_TO_LISTEN)
    if (topPage()?.id !== asker) return
    writeStorage(key, record)
    await pageNav.navigateTo({
      url: `/src/pages/package-approval/${page}/${page}`,
      success: () => (isOpen = true),
      // The engine's page answers only after it has closed.
      closed: () => setTimeout(giveUp),
    })
  }
  let isOpen = false
  modal.hideLoading()
  try {
    await withLoading(open)
  } finally {
    if (!isOpen) giveUp()
  }
}

/** Nobody is to be asked. */
export async function answerWithoutChoice(asker?: number): Promise<void> {
  modal.hideLoading()
  await withLoading(pause(TIME_TO_LISTEN))
  if (topPage()?.id === asker) emit('noNextPostApprover')
  stopListening()
}
