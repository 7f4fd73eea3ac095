import { copied, parsed, succeeded, unlessEmpty } from '../answers'
import { body, calls, noRows, resultOf } from '../calls'
import type { Id, InCompany, Page } from '../records/common'
import type {
  House,
  HouseQuery,
  HouseRow,
  ProductSpec,
  Province,
  Qualification,
  RecuperationOrder,
  SentProvince,
  SentSpec,
  StayBooking,
} from '../records/recuperation'
import { dataOf } from '../refusal'
import { codeIs } from '../result'
import { hasCode } from '../verdicts'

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
  findHealingRecuperation: body<
    InCompany & { userId: Id; deptId?: Id; year: string; pageNum: 0; pageSize: number },
    Page<Qualification>
  >([], { path: 'healingRecuperation/findHealingRecuperation', nothing: noRows }),
  queryProductList: resultOf<HouseQuery, { hotels?: HouseRow[] | null; totalPage?: number }>(resultEnvelope, {
    path: 'recuperation/getList',
    nothing: null,
  }),
  getProductDetail: resultOf<ProductQuery, House>(resultEnvelope, 'recuperation/detail'),
  createRecuperationOrder: resultOf<StayBooking, unknown>(resultEnvelope, {
    path: 'recuperation/createOrder',
    isDone: hasCode(200),
  }),
  refundRecuperationOrderCheck: resultOf<
    { orderNum: string },
    { canCancel?: 'T' | 'F'; canCancelMessage?: string }
  >(resultEnvelope, 'recuperation/refundOrderCheck'),
  refundRecuperationOrder: resultOf<
    { orderNum: string; cancelDesc: string; rcExplain: string; platform: 'app' },
    { status?: Id }
  >(resultEnvelope, {
    path: 'recuperation/refundOrder',
    isDone: (answer) => codeIs(answer, 200) && codeIs(dataOf(answer)?.status, 0),
  }),
  recuperationOrderList: resultOf<
    InCompany & { pageNum: number; pageSize: number; bookedPhone?: string },
    Page<RecuperationOrder>
  >(whole, { path: 'recuperation/orderList', nothing: noRows }),
  recuperationOrderDetail: resultOf<{ orderId: Id }, RecuperationOrder>(whole, 'recuperation/orderDetail'),
  recuperationOrderListOfApply: resultOf<{ travelApplyNumList: Id[] }, Page<RecuperationOrder>>(whole, {
    path: 'recuperation/orderList',
    nothing: noRows,
  }),
  recuperationCreateCheck: resultOf<StayBooking, unknown>(envelope, 'orderCreate/recuperationCreateCheck'),
  getProvinceList: resultOf<InCompany, Province[]>(envelope, {
    path: 'cityManager/getProvinceList',
    gives: (text: unknown) => provincesIn(inText<{ data?: SentProvince[] }>(text)?.data),
    nothing: [],
  }),
  getProductSpecList: resultOf<{ optType: 7 }, ProductSpec[]>(envelope, {
    path: 'car/getMemoDetail',
    gives: (text: unknown) => specsIn(inText<SentSpec[]>(text)),
    nothing: [],
  }),
})

/** Lists that never change come as JSON within the JSON; a refusal has a record there. */
const inText = <Value>(text: unknown): Value | undefined =>
  typeof text === 'string' && text ? (parsed(text) as Value) : undefined

const provincesIn = (sent: SentProvince[] = []): Province[] =>
  sent.map(({ provinceCode, nameCn, name = '', code }) => ({ id: provinceCode, name: nameCn || name, code }))

const specsIn = (sent: SentSpec[] = []): ProductSpec[] =>
  sent.map(({ optValue, optName = '', code = '' }) => ({
    id: optValue,
    name: optName,
    days: parseInt(code) || parseInt(optName) || 0,
  }))
