import { mkdirSync, mkdtempSync } from 'node:fs'
import { afterAll, beforeAll } from 'vitest'
import { buildAndServe, type Site } from '../tools/serve'

/** A build of these tests' own: another edition of the app, or another page to start with. */
export function useSite({ edition, input }: { edition?: string; input?: string }): { address(): string } {
  // Pages may still fetch from it when the tests are through; the next build clears it away.
  mkdirSync('dist', { recursive: true })
  const outDir = mkdtempSync('dist/journey-')
  let site: Site
  beforeAll(async () => {
    if (edition) process.env.VITE_EDITION = edition
    site = await buildAndServe({ build: { outDir, emptyOutDir: true, rolldownOptions: { input } } })
    delete process.env.VITE_EDITION
  })
  afterAll(() => site.close())
  return { address: () => site.address }
}
