/**
 * Declares four page paths for family visits as keys of an ambient interface, each with the type
 * true.
 */
interface PageRoutesToCome {
  '/src/pages/package-visit-family/apply-order-details/apply-order-details': true
  '/src/pages/package-visit-family/travel-apply-change/travel-apply-change': true
  '/src/pages/package-visit-family/travel-package-visit-family-apply/travel-package-visit-family-apply': true
  '/src/pages/package-visit-family/visit-family-list/visit-family-list': true
}
