/**
 * Merges into the same global interface, so its key must keep the type true.
 */
interface PageRoutesToCome {
  '/src/pages/web-view/reimbursement-web-view/reimbursement-web-view': true
}
