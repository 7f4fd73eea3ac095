interface PageRoutesToCome {
  '/src/pages/package-train/alternate-order-list/alternate-order-list': true
  '/src/pages/package-train/train-order-details/alternate-order-details/alternate-order-details': true
  '/src/pages/package-train/train-order-change/train-order-change': true
  '/src/pages/package-train/train-apply-change/train-apply-change': true
  '/src/pages/package-train/train-apply-refund/train-apply-refund': true
  '/src/pages/package-train/train-order-details/order-details-change/order-details-change': true
  '/src/pages/package-train/train-order-details/order-details-leader/order-details-leader': true
  '/src/pages/package-train/train-order-details/order-details-refund/order-details-refund': true
  '/src/pages/package-train/train-order-details/order-details/order-details': true
  '/src/pages/package-train/train-order-list/order-list/order-list': true
}
