interface PageRoutesToCome {
  '/src/pages/package-confirm/subsidy-confirm/subsidy-list/subsidy-list': true
  '/src/pages/package-confirm/travel-confirm/travel-list/travel-list': true
}
