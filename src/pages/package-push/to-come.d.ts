/**
 * Merges one more page path into the global route interface.
 */
interface PageRoutesToCome {
  '/src/pages/package-push/unpush-order-select/unpush-order-select': true
}
