import { codeIs, isOn, type ServiceResult } from './result'
import { dataOf, holdsNothing, isSet, textOf } from './refusal'

/** By what the rows of several calls tell that the platform has done what was asked. */

type Answer = ServiceResult | null

export const hasCode =
  (...codes: number[]) =>
  (answer: unknown): boolean =>
    codeIs(answer, ...codes)

/** Only these codes refuse. An answer without any has to hold something besides words. */
export const hasOtherCodeThan =
  (...codes: number[]) =>
  (answer: unknown): boolean => {
    const { code, message: _, msg: __, ...rest } = Object(answer)
    return isSet(code) ? !codeIs(answer, ...codes) : Object.values(rest).some((value) => !holdsNothing(value))
  }

/** The platform's own verdict lies within `data`. */
export const inData =
  (isDone: (verdict: unknown) => boolean) =>
  (answer: Answer): boolean =>
    isDone(dataOf(answer))

/** 保存成功 and its like, in place of a result. 该申请单已审批成功 is why it can't be withdrawn any more. */
const isPraise = (data: unknown): boolean =>
  typeof data === 'string' && /^(?!.*(不|未|没|无|已|失败|部分)).*成功[。！!]?$/.test(data.trim())

export const hasNoObjection = (answer: Answer): boolean => !textOf(answer?.data) || isPraise(answer?.data)

/** Where the usual signs tell, but some platforms refuse by nothing but the reason. */
export const isNoSentence = (answer: Answer): false | undefined => {
  const data: unknown = answer?.data
  return typeof data === 'string' && /\s|[^ -~]/.test(data.trim()) && !isPraise(data) ? false : undefined
}

/** Without an id nothing was stored, whatever else the answer lacks. */
export const hasNewId = (answer: Answer): boolean => hasNoObjection(answer) && isSet(dataOf(answer)?.id)

export const saysTrue = (answer: Answer): boolean => isOn(answer?.data)

export const saysOne = (answer: Answer): boolean => codeIs(answer?.data, 1)

/** The finance and the reimbursement system say 1 for "done". */
export const hasStateOne = (answer: Answer): boolean => codeIs(dataOf(answer)?.state, 1)

/** Whatever such a call says is an error. */
export const isSilent = (answer: Answer): boolean => !isSet(answer?.data) || answer?.data === 'null'
