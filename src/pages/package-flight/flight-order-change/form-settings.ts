/*
 * Fits the flight order form to the change of a ticket. load comes first: it puts the old ticket
 * and the stored choice into form.change, which the check of the deposit and the order kind then
 * read without asking whether it is there. The kind starts as that of a plain booking and replaces
 * what differs, from the fee to the way a lost or refused change is recognised.
 */
import { chargeOfTicket } from '@/components/booking/charge/changed-ticket'
import { hasOwnData } from '@/components/booking/charge/charged-form'
import { exceedsBudget, exceedsDeposit } from '@/components/booking/charge/funds'
import { chargeSteps } from '@/components/booking/charge/steps'
import { hasBannedWords } from '@/components/booking/ordering/remark'
import type { OrderKind } from '@/components/booking/ordering/use-ordering'
import type { Step } from '@/components/form/checks'
import { changeFeeOf, withFeeNow } from '@/components/flight/change-fee'
import { lackPassportData } from '@/components/flight/passports'
import { leadsToNewPrices } from '@/components/flight/new-prices'
import { fareOf, traceOf, withFare } from '@/components/flight/seat'
import { readFlightOrder } from '@/components/order/flight/read'
import { successorOf } from '@/components/order/ticket/another-ticket'
import { getLan } from '@/locales'
import { billTypeTravel } from '@/utils/common'
import { accSub } from '@/utils/commonUtil'
import { changeLines } from '@/utils/flight/amounts'
import { flightDataOf } from '@/utils/flight/order'
import { modal } from '@/utils/ModalsManager'
import type { AmountLine } from '@/utils/money'
import { flightsAskedFor } from '@/utils/company-settings/who-may-book'
import { readSettings } from '@/utils/settings'
import { added } from '@/utils/sending-once'
import { readChoice } from '../flight-apply-change/choice'
import { engineModelOf } from '../flight-order/engine-model'
import { flightBooking, sendOrder, type BookedFlight } from '../flight-order/kind'
import { loadOrder } from '../flight-order/load'
import type { FlightOrderForm } from '../flight-order/order-form'
import type { FlightOrderBill } from '../flight-order/record'
import type { OrderFormSettings } from '../flight-order/form-settings'
import {
  lackNumbers,
  lacksReasons,
  collidesWithOrders,
  lacksProofOfReason,
  priceOf,
  priceOfAll,
} from '../flight-order/steps'
import { showChanged } from './changed'

/** What the new seat costs more, or less, and what the airline takes. */
export const changeCosts = ({ cabin, change }: FlightOrderForm): AmountLine[] =>
  changeLines(
    cabin.finallyPrice,
    change?.order.originalPrice,
    changeFeeOf(cabin, change?.choice.freeWillFlag),
  )

const charge = chargeOfTicket<FlightOrderForm>({
  kind: 'flight',
  billTypeID: billTypeTravel.flightChange,
  // The day that was searched for serves when the flight names none.
  newDay: ({ flight, search }) => flight.flightDate ?? search.date,
})

async function load(form: FlightOrderForm): Promise<void> {
  // search.id is the old ticket's and has to be set. If either of the two can't be loaded, the
  // whole load fails and form.change stays as it was.
  const [order] = await Promise.all([readFlightOrder(form.search.id!), loadOrder(form)])
  form.change = { order, choice: readChoice() }
  // Comes last, so that it gets a form with its change in place.
  await charge.keep(form)
}

/** Only what the new seat costs more has to be covered. */
const exceedsDepositWithIt: Step<FlightOrderForm> = (form) => {
  // A fare that is missing, zero or no number becomes undefined, and then the price asked about is
  // 0.
  const paid = Number(flightDataOf(form.change!.order).finallyPrice) || undefined
  // If the new price is 800 and 620 was paid, 180 has to be covered; for a cheaper seat Math.max
  // makes it 0 instead of a negative sum.
  return exceedsDeposit({
    price: paid === undefined ? 0 : Math.max(accSub(priceOf(form), paid), 0),
    orderType: 'G',
    applyId: form.application?.id ?? '',
  })
}

/**
 * The form's own rows come first. Without them each traveller of the application counts with 100
 * percent of their cost centre, and those who have none are left out; no application means an
 * empty list.
 */
const exceedsBudgetWithIt: Step<FlightOrderForm> = (form) =>
  exceedsBudget(
    priceOfAll(form),
    hasOwnData(form)
      ? form.costShareList
      : (form.application?.travelApplyUsers ?? []).flatMap(({ costCenterId, costCenterName }) =>
          costCenterId ? { costCenterId, costCenterName, percentage: 100 } : [],
        ),
  )

/**
 * The booking's kind is spread first, so that the members below win over those of the same name,
 * while others, such as needsApproval and admit, stay as they are for a booking.
 */
function flightChange(form: FlightOrderForm): OrderKind<FlightOrderBill, BookedFlight> {
  return {
    ...flightBooking(form),
    billType: billTypeTravel.flightChange,
    isChange: true,

    // engineModelOf fills in the bill type of a booking, so that of the change has to come after
    // the spread.
    engineModel: (order) => ({
      // The engine hears of every traveller and cost centre of a change.
      ...engineModelOf(order, form, true),
      billTypeId: billTypeTravel.flightChange,
      changeReason: order.explain,
    }),

    settle: (order) => withFeeNow(order, form),

    send: (order) => sendOrder('saveflightChangeApplyData', order, form),

    // The alert is for refusals that don't lead to new prices, and nobody waits for it to be
    // closed.
    async tellRefusal(reason) {
      if (!(await leadsToNewPrices(reason, form))) void modal.showAlert(getLan('tips'), reason)
    },

    // Looks for the change on the old ticket: if its changeOrderId was 4 and is now 5, order 5 is
    // read and compared by flight, day, cabin, fare and reasons. One that differs in any of them
    // is somebody else's doing and doesn't count.
    arrival: (order) => {
      const { changeReason, rcExplain } = order
      return added({
        ...successorOf(form.change!.order, 'changeOrderId', readFlightOrder),
        facts: { ...traceOf(order), cabinName: order.cabinName },
        details: { read: withFare, facts: { ...fareOf(order), changeReason, rcExplain } },
        // There is no answer to take a message from, so the tip of such a change can't name a
        // percentage.
        result: () => ({ order, message: '' }),
      })
    },
  }
}

async function chooseApplication(form: FlightOrderForm): Promise<void> {
  const { passengerRankId: rankId, passengerUserId: userId } = form.search
  const { isOpenBookFlight } = await readSettings({
    isOpenBookFlight: flightsAskedFor,
  })
  // Rank and user come from the search, as the traveller is settled by the old ticket's search and
  // not chosen here.
  await charge.chooseApplication(form, { isOpenBookFlight, passengers: { rankId, userId } })
}

export const changeSettings: OrderFormSettings = {
  sumName: '新票总价',
  due: (form) => ({ name: getLan('flight_order_change.changeCosts'), lines: changeCosts(form) }),
  title: () => getLan('flight_order_change.navBarTitle'),
  load,
  steps: (decide) => [
    charge.areCitiesNoted,
    lackPassportData,
    ...chargeSteps,
    lacksReasons,
    lacksProofOfReason,
    lackNumbers,
    hasBannedWords,
    collidesWithOrders(decide),
    charge.isOutside,
    exceedsDepositWithIt,
    exceedsBudgetWithIt,
  ],
  kind: flightChange,
  done: showChanged,
  chooseApplication,
}
