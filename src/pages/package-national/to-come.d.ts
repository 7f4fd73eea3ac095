interface PageRoutesToCome {
  '/src/pages/package-national/apply-national-order-list/apply-national-order-list': true
  '/src/pages/package-national/inquiry-sheet-details/inquiry-sheet-details': true
  '/src/pages/package-national/inquiry-sheet/inquiry-sheet': true
  '/src/pages/package-national/national-apply-order-details/apply-order-details': true
  '/src/pages/package-national/travel-national-apply-change/travel-apply-change': true
  '/src/pages/package-national/travel-national-apply/travel-national-apply': true
}
