/**
 * Maps a page path to `true` in a global interface, open to merging.
 */
interface PageRoutesToCome {
  '/src/pages/package-main/components/schedule-card/schedule-card': true
}
