interface PageRoutesToCome {
  '/src/pages/package-car/car-apply-change/car-apply-change': true
  '/src/pages/package-car/car-apply/car-apply': true
  '/src/pages/package-car/car-apply-detail/car-apply-detail': true
  '/src/pages/package-car/car-apply-list/car-apply-list': true
  '/src/pages/package-car/car-order-details/order-details': true
  '/src/pages/package-car/car-order-list/order-list/order-list': true
  '/src/pages/package-car/use-car/use-car': true
}
