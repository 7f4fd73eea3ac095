/**
 * Adds two inquiry sheet paths to the global interface by declaration merging.
 */
interface PageRoutesToCome {
  '/src/pages/package-national/inquiry-sheet-details/inquiry-sheet-details': true
  '/src/pages/package-national/inquiry-sheet/inquiry-sheet': true
}
