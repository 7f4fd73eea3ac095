/**
 * Merges with the other global declarations of this interface; repeated keys need the same type.
 */
interface PageRoutesToCome {
  '/src/pages/package-year-report/report-twenty-four/report/report': true
}
