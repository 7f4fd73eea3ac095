/**
 * Declares three page paths as keys of a global interface.
 */
interface PageRoutesToCome {
  '/src/pages/package-subsidy/cost-itemListAll/cost-itemListAll': true
  '/src/pages/package-subsidy/cost-itemList/cost-itemList': true
  '/src/pages/package-subsidy/subsidy-detail/subsidy-detail': true
}
