/**
 * Declares one page route as a key; global interfaces of the same name merge.
 */
interface PageRoutesToCome {
  '/src/pages/package-confirm/subsidy-confirm/subsidy-list/subsidy-list': true
}
