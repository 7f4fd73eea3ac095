/**
 * Without an import or export this stays global and merges with other declarations of
 * `PageRoutesToCome`.
 */
interface PageRoutesToCome {
  '/src/pages/package-account/account-info/account-info': true
}
