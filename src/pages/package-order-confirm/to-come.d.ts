/**
 * Without imports or exports this is global, so its two paths merge into the other
 * `PageRoutesToCome` declarations.
 */
interface PageRoutesToCome {
  '/src/pages/package-order-confirm/order-confirm-new/order-confirm-new': true
  '/src/pages/package-order-confirm/order-confirm/order-confirm': true
}
