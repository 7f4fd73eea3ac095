import { calls, resultEnvelope } from '../calls'

/** Payments that a person makes. */
export const payService = calls('/travel/', {
  appPay: resultEnvelope({
    path: 'rest/v1/pay/app',
    gives: (payment: { info?: unknown } | null) => payment?.info || null,
  }),
  appPayDV: resultEnvelope({ path: 'rest/v1/pay/app', gives: somethingOrNull }),
  queryPayOrderByCode: resultEnvelope({ path: 'cashier/queryPayOrderByCode', gives: somethingOrNull }),
  h5Pay: resultEnvelope({ path: 'rest/v1/pay/h5Pay', gives: somethingOrNull }),
})

function somethingOrNull(payment: unknown) {
  return payment || null
}
