/**
 * Adds the travel reimbursement page to the same merged interface.
 */
interface PageRoutesToCome {
  '/src/pages/package-reimburse/travel-reimburse/travel-reimburse': true
}
