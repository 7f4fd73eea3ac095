/**
 * Names five pages of the recuperation package for the type checker alone; declarations of this
 * interface in other global files merge with it.
 */
interface PageRoutesToCome {
  '/src/pages/package-recuperation/product-list/product-list': true
  '/src/pages/package-recuperation/recuperation-order-details/order-details-leader/order-details-leader': true
  '/src/pages/package-recuperation/recuperation-order-details/order-details/order-details': true
  '/src/pages/package-recuperation/recuperation-order-list/recuperation-order-list': true
  '/src/pages/package-recuperation/recuperation-refund/recuperation-refund': true
}
