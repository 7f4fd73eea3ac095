/**
 * Lists two pages for car orders by route, for type checking.
 */
interface PageRoutesToCome {
  '/src/pages/package-car/car-order-details/order-details': true
  '/src/pages/package-car/car-order-list/order-list/order-list': true
}
