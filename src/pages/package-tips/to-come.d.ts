/**
 * Adds two tip pages to the global PageRoutesToCome interface.
 */
interface PageRoutesToCome {
  '/src/pages/package-tips/tip-detail/tip-detail': true
  '/src/pages/package-tips/tip-list/tip-list': true
}
