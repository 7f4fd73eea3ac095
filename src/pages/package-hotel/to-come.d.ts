interface PageRoutesToCome {
  '/src/pages/package-hotel/cohabitation-info/cohabitation-info': true
  '/src/pages/package-hotel/hotel-album/hotel-album': true
  '/src/pages/package-hotel/hotel-collection/hotel-collection': true
  '/src/pages/package-hotel/hotel-introduce/hotel-introduce': true
  '/src/pages/package-hotel/hotel-keywords/hotel-keywords': true
  '/src/pages/package-hotel/hotel-map/hotel-map': true
  '/src/pages/package-hotel/hotel-order-details/order-detail-leader/order-detail-leader': true
  '/src/pages/package-hotel/hotel-order-details/order-detail-refund/order-detail-refund': true
  '/src/pages/package-hotel/hotel-order-details/order-detail/order-detail': true
  '/src/pages/package-hotel/hotel-order-list/order-list/order-list': true
  '/src/pages/package-hotel/hotel-order/hotel-order': true
  '/src/pages/package-hotel/hotel-refund/hotel-refund': true
  '/src/pages/package-hotel/hotel-room-original/hotel-room-original': true
  '/src/pages/package-hotel/hotel-traffic/hotel-traffic': true
}
