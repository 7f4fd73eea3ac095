/**
 * Adds one page path to a global interface, without any runtime code.
 */
interface PageRoutesToCome {
  '/src/pages/package-toprivate/to-private-list/to-private-list': true
}
