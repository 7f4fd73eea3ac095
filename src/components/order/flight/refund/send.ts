import httpService from '@/api'
import { write } from '@/api/read'
import type { FlightOrder, RefundRequest } from '@/api/records/flight-order'
import { refusal, Refused } from '@/api/refusal'
import { codeIs } from '@/api/result'
import { typeText, type ReasonGiven } from '@/components/order/reason/reason'
import { readFlightOrder } from '@/components/order/flight/read'
import { flightTicket } from '@/components/order/flight/ticket-kind'
import type { FlightTicket } from '@/components/order/flight/ticket-in-hand'
import { successorOf } from '@/components/order/ticket/another-ticket'
import { format, getLan } from '@/locales'
import { centreToken } from '@/utils/login/centre-token'
import { loginContext } from '@/session'
import { billTypeTravel } from '@/utils/common'
import { flightDataOf } from '@/utils/flight/order'
import { ticketRefusal } from '@/utils/flight/supplier'
import { chooseApprovers, type ChosenApprovers } from '@/utils/flow/choose-approvers'
import { startsInEngine } from '@/utils/flow/starts-in-engine'
import { hotlineText } from '@/utils/hotline'
import { modal, withLoading } from '@/utils/ModalsManager'
import { added, formSender, type Sent } from '@/utils/sending-once'
import { engineModelOf } from './engine-model'

/** Where the ticket has gone: to the airline, or to whoever has to agree first. */
type Road = 'airline' | 'approval'

/** For this reason the customer service gives tickets back by hand. */
const BY_TELEPHONE = 9_999_999

const roadOf = async ({ isApproved }: FlightTicket): Promise<Road> =>
  startsInEngine() && (await isApproved()) ? 'approval' : 'airline'

function toRefundRequest(request: ReasonGiven, order: FlightOrder): RefundRequest {
  const { cname, passengerName, fromCity, toCity, legIds, extra } = flightDataOf(order)
  return {
    cid: loginContext().loginOrgId,
    cname,
    billNum: order.orderNum,
    ticketNum: order.ticketNum,
    refundReasonCode: request.reason?.value ?? '',
    freewillFlag: request.isVoluntary ? 'Y' : 'N',
    explain: request.reason?.name ?? typeText(flightTicket.texts.refund, request),
    rcExplain: request.remark,
    supplierOrderNo: '',
    passengerName,
    passengerUserId: order.replaceUserId,
    fromCity,
    toCity,
    legIds,
    extra,
    source: order.source,
    billCostCenters: (order.billCostCenters ?? []).map(
      ({ costCenterId, costCenterDxmc, percentage, userId }) => ({
        costCenterId,
        costCenterDxmc,
        percentage,
        userId,
      }),
    ),
    travelApplyNum: order.travelApplyNum,
    travelType: order.travelType,
    refundAmount: order.preRefundFee,
    returnNum: order.returnNum,
    totalAmount: order.totalAmount,
  }
}

/** A ticket is given back once, whatever the line loses: the order tells whether that has happened, and why. */
export function sendingRefund() {
  const busy = getLan('flight_apply_refund.submitLoadingTips')
  const send = formSender<ReasonGiven, Road | undefined>({ name: '退票', busy })

  /** Undefined when the person has gone back; no road after a word about what is left to do. `typed`: the reasons that count. */
  return (
    request: ReasonGiven,
    ticket: FlightTicket,
    isSure: () => Promise<boolean>,
  ): Promise<Sent<ReasonGiven, Road | undefined> | undefined> =>
    send({ ...request }, async () => {
      const road = await withLoading(roadOf(ticket))
      if (!(await isSure())) return undefined
      const record = toRefundRequest(request, ticket.order)
      const approvers = road === 'approval' ? await choose(record, ticket.order) : undefined
      if (!approvers && road === 'approval') return undefined
      // Who is to approve may have taken long to choose.
      if (approvers && !(await isSure())) return undefined
      return {
        work: () => (approvers ? startApproval(record, approvers) : giveBack(record)),
        arrival: added({
          ...successorOf(ticket.order, 'refundOrderId', readFlightOrder),
          facts: { refundReason: record.explain },
          details: { facts: { refundRcExplain: record.rcExplain } },
          result: () => road,
        }),
      }
    })
}

async function choose(record: RefundRequest, order: FlightOrder): Promise<ChosenApprovers | undefined> {
  const model = await withLoading(engineModelOf(record, order))
  return chooseApprovers({ ...record, id: order.id }, billTypeTravel.flight, model)
}

async function startApproval(record: RefundRequest, approvers: ChosenApprovers): Promise<Road> {
  const kvxToken = centreToken()
  await write.startWithFlightRefund({ ...record, ...approvers, kvxToken })
  return 'approval'
}

async function giveBack(record: RefundRequest): Promise<Road | undefined> {
  const answer = await httpService.refundFlightOrder(record)
  if (refusal('refundFlightOrder', answer) !== undefined) throw new Refused(ticketRefusal(answer.data))
  if (!codeIs(record.refundReasonCode, BY_TELEPHONE)) return 'airline'
  const text = getLan('flight_apply_refund.tipsMessage.callServiceMobile')
  void modal.showAlert(getLan('tips'), format(text, [hotlineText(getLan('or'))]))
  return undefined
}
