interface PageRoutesToCome {
  '/src/pages/package-hotel/book-hotel/book-hotel': true
  '/src/pages/package-hotel/hotel-collection/hotel-collection': true
  '/src/pages/package-hotel/hotel-order-details/order-detail-leader/order-detail-leader': true
  '/src/pages/package-hotel/hotel-order-details/order-detail-refund/order-detail-refund': true
  '/src/pages/package-hotel/hotel-order-details/order-detail/order-detail': true
  '/src/pages/package-hotel/hotel-order-list/order-list/order-list': true
  '/src/pages/package-hotel/hotel-refund/hotel-refund': true
  '/src/pages/package-hotel/hotel-room-original/hotel-room-original': true
  '/src/pages/package-hotel/hotel-room/hotel-room': true
  '/src/pages/package-hotel/hotel-traffic/hotel-traffic': true
}
