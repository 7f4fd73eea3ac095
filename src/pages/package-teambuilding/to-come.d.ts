/**
 * Adds two team-building pages to the global PageRoutesToCome interface.
 */
interface PageRoutesToCome {
  '/src/pages/package-teambuilding/teambuilding-list/teambuilding-list': true
  '/src/pages/package-teambuilding/teambuilding-order/teambuilding-order': true
}
