import { refusal, type AnswerOf } from '@/api/refusal'
import { getLan } from '@/locales'
import { modal } from '@/utils/ModalsManager'
import { mayBeDone } from '@/utils/tell-failure'

/**
 * Asks for an account. Whoever has none can't look whether the request has arrived: after a lost answer people learn that
 * it may have, so that no second one goes out at once. Answers nothing then.
 */
export async function askForAccount<Answer>(send: () => Promise<Answer>): Promise<Answer | undefined> {
  try {
    return await send()
  } catch (failure) {
    if (!mayBeDone(failure)) throw failure
    const text = '没有收到提交结果，注册信息可能已经提交。请先等待审核通知，长时间没有收到时再重新提交。'
    void modal.showAlert(getLan('tips'), text)
    return undefined
  }
}

/** Why there is none. Over a connection that breaks, a browser sends twice: the refusal of the copy has another form. */
export const reasonAgainst = (answer: AnswerOf<'submitRegister'>): string =>
  refusal('submitRegister', answer) || getLan('networkError.networkErrorMsg')
