/**
 * Pages to which others already lead, and which nobody has built yet: their entries say so. Whoever builds one takes its
 * line out; a page that stands is known by its file.
 */
interface PageRoutesToCome {
  '/src/pages/package-account/account-info/account-info': true
  '/src/pages/package-car/car-apply-change/car-apply-change': true
  '/src/pages/package-car/car-apply-detail/car-apply-detail': true
  '/src/pages/package-car/car-apply-list/car-apply-list': true
  '/src/pages/package-car/car-order-list/order-list/order-list': true
  '/src/pages/package-car/use-car/use-car': true
  '/src/pages/package-confirm/subsidy-confirm/subsidy-list/subsidy-list': true
  '/src/pages/package-confirm/travel-confirm/travel-list/travel-list': true
  '/src/pages/package-cost/cost-details/cost-details': true
  '/src/pages/package-cost/cost-list/cost-list': true
  '/src/pages/package-feedback/guide-details/guide-details': true
  '/src/pages/package-feedback/leave-word-list/leave-word-list': true
  '/src/pages/package-hotel/book-hotel/book-hotel': true
  '/src/pages/package-hotel/hotel-collection/hotel-collection': true
  '/src/pages/package-hotel/hotel-order-details/order-detail-leader/order-detail-leader': true
  '/src/pages/package-hotel/hotel-order-details/order-detail-refund/order-detail-refund': true
  '/src/pages/package-hotel/hotel-order-details/order-detail/order-detail': true
  '/src/pages/package-hotel/hotel-order-list/order-list/order-list': true
  '/src/pages/package-hotel/hotel-traffic/hotel-traffic': true
  '/src/pages/package-main/about/about': true
  '/src/pages/package-main/components/schedule-card/schedule-card': true
  '/src/pages/package-national/apply-national-order-list/apply-national-order-list': true
  '/src/pages/package-national/inquiry-sheet-details/inquiry-sheet-details': true
  '/src/pages/package-national/inquiry-sheet/inquiry-sheet': true
  '/src/pages/package-national/national-apply-order-details/apply-order-details': true
  '/src/pages/package-national/travel-national-apply-change/travel-apply-change': true
  '/src/pages/package-national/travel-national-apply/travel-national-apply': true
  '/src/pages/package-onsiteDispatch/clock-in/clock-in': true
  '/src/pages/package-onsiteDispatch/dispatch-apply-change/dispatch-apply-change': true
  '/src/pages/package-onsiteDispatch/dispatch-apply/dispatch-apply': true
  '/src/pages/package-onsiteDispatch/dispatch-order-details/dispatch-order-details': true
  '/src/pages/package-order-confirm/order-confirm-new/order-confirm-new': true
  '/src/pages/package-order-confirm/order-confirm/order-confirm': true
  '/src/pages/package-personal/personal-order-list/personal-order-list/personal-order-list': true
  '/src/pages/package-private/private-home/private-home': true
  '/src/pages/package-push/unpush-order-select/unpush-order-select': true
  '/src/pages/package-recuperation/apply-order-details/apply-order-details': true
  '/src/pages/package-recuperation/product-list/product-list': true
  '/src/pages/package-recuperation/recuperate-apply-change/recuperate-apply-change': true
  '/src/pages/package-recuperation/recuperate-apply/recuperate-apply': true
  '/src/pages/package-recuperation/recuperation-order-details/order-details-leader/order-details-leader': true
  '/src/pages/package-recuperation/recuperation-order-list/recuperation-order-list': true
  '/src/pages/package-reimburse/travel-reimburse/travel-reimburse': true
  '/src/pages/package-subsidy/cost-itemList/cost-itemList': true
  '/src/pages/package-subsidy/subsidy-detail/subsidy-detail': true
  '/src/pages/package-teambuilding/teambuilding-list/teambuilding-list': true
  '/src/pages/package-teambuilding/teambuilding-order/teambuilding-order': true
  '/src/pages/package-toprivate/to-private-list/to-private-list': true
  '/src/pages/package-train/alternate-order-list/alternate-order-list': true
  '/src/pages/package-train/book-train/book-train': true
  '/src/pages/package-train/train-order-details/order-details-change/order-details-change': true
  '/src/pages/package-train/train-order-details/order-details-leader/order-details-leader': true
  '/src/pages/package-train/train-order-details/order-details-refund/order-details-refund': true
  '/src/pages/package-train/train-order-details/order-details/order-details': true
  '/src/pages/package-train/train-order-list/order-list/order-list': true
  '/src/pages/package-visit-family/apply-order-details/apply-order-details': true
  '/src/pages/package-visit-family/travel-apply-change/travel-apply-change': true
  '/src/pages/package-visit-family/travel-package-visit-family-apply/travel-package-visit-family-apply': true
  '/src/pages/package-visit-family/visit-family-list/visit-family-list': true
  '/src/pages/package-year-report/report-twenty-four/report/report': true
  '/src/pages/web-view/reimbursement-web-view/reimbursement-web-view': true
}
