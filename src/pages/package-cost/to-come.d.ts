/**
 * Adds the two cost pages to the global interface of routes by declaration merging.
 */
interface PageRoutesToCome {
  '/src/pages/package-cost/cost-details/cost-details': true
  '/src/pages/package-cost/cost-list/cost-list': true
}
