/**
 * Adds four pages for dispatches and clocking in to the same global interface, by declaration
 * merging.
 */
interface PageRoutesToCome {
  '/src/pages/package-onsiteDispatch/clock-in/clock-in': true
  '/src/pages/package-onsiteDispatch/dispatch-apply-change/dispatch-apply-change': true
  '/src/pages/package-onsiteDispatch/dispatch-apply/dispatch-apply': true
  '/src/pages/package-onsiteDispatch/dispatch-order-details/dispatch-order-details': true
}
