/**
 * Global without imports, so this route merges with same-named declarations.
 */
interface PageRoutesToCome {
  '/src/pages/package-private/private-home/private-home': true
}
