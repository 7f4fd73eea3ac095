import { copied, memberOf, succeeded, unlessEmpty } from '../answers'
import { answerOf, calls, resultOf } from '../calls'
import type { Id, InCompany, Page } from '../records/common'
import type { ProductSpec, Province, SentProvince, SentSpec } from '../records/recuperation'
import { dataOf } from '../refusal'
import { codeIs } from '../result'

const whole = unlessEmpty(succeeded)
const envelope = unlessEmpty((answer) => copied(answer))
const resultEnvelope = unlessEmpty((answer) => copied(answer, 'result', 'msg'))

interface ProductQuery {
  hotelId?: Id
  /** yyyy-MM-dd */
  checkinDate?: string
  source?: string
  days: number
}

/** Company-paid recuperation stays, with the provinces and lengths that applications offer for them. */
export const recuperationService = calls('/travel/', {
  findHealingRecuperation: answerOf(daysLeft, 'healingRecuperation/findHealingRecuperation'),
  queryProductList: resultOf(resultEnvelope, 'recuperation/getList'),
  getProductDetail: resultOf<ProductQuery, { lat?: Id; lon?: Id }>(resultEnvelope, 'recuperation/detail'),
  createRecuperationOrder: resultOf(resultEnvelope, 'recuperation/createOrder'),
  refundRecuperationOrderCheck: resultOf<
    { orderNum: string },
    { canCancel?: 'T' | 'F'; canCancelMessage?: string }
  >(resultEnvelope, 'recuperation/refundOrderCheck'),
  refundRecuperationOrder: resultOf(resultEnvelope, {
    path: 'recuperation/refundOrder',
    isDone: (answer) => codeIs(answer, 200) && codeIs(dataOf(answer)?.status, 0),
  }),
  recuperationOrderList: resultOf(whole, 'recuperation/orderList'),
  recuperationOrderDetail: resultOf(whole, 'recuperation/orderDetail'),
  recuperationOrderListOfApply: resultOf<{ travelApplyNumList: Id[] }, Page<unknown>>(
    whole,
    'recuperation/orderList',
  ),
  recuperationCreateCheck: resultOf(envelope, 'orderCreate/recuperationCreateCheck'),
  getProvinceList: resultOf<InCompany, Province[]>(envelope, {
    path: 'cityManager/getProvinceList',
    gives: (text: string | null) => provincesIn(text ? JSON.parse(text).data : undefined),
  }),
  getProductSpecList: resultOf<{ optType: 7 }, ProductSpec[]>(envelope, {
    path: 'car/getMemoDetail',
    gives: (text: string | null) => specsIn(text ? JSON.parse(text) : undefined),
  }),
})

function daysLeft(answer: unknown) {
  const { code, data, message } = unlessEmpty((given) => succeeded(memberOf(given, 'rows')))(answer)
  return { code, rows: data, message }
}

const provincesIn = (sent: SentProvince[] = []): Province[] =>
  sent.map(({ provinceCode, nameCn, name = '', code }) => ({ id: provinceCode, name: nameCn || name, code }))

const specsIn = (sent: SentSpec[] = []): ProductSpec[] =>
  sent.map(({ optValue, optName = '', code = '' }) => ({
    id: optValue,
    name: optName,
    days: parseInt(code) || parseInt(optName) || 0,
  }))
