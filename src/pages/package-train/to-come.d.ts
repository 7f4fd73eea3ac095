/**
 * Names three alternate-order pages by path in a global interface, each marked true.
 */
interface PageRoutesToCome {
  '/src/pages/package-train/alternate-order/alternate-order': true
  '/src/pages/package-train/alternate-order-list/alternate-order-list': true
  '/src/pages/package-train/train-order-details/alternate-order-details/alternate-order-details': true
}
