// `npm run bench`: how quick the app is on a slow phone. `npm run bench start lists` measures only these; a wrong name
// has them listed. Node 20 can't read TypeScript, so Vite loads the rest.
import { runnerImport } from 'vite'
import { findBrowser, prepareBrowser, preparePackages } from './prepare.mjs'

preparePackages()
prepareBrowser()
process.env.CHROMIUM = findBrowser()
await runnerImport(new URL('./bench/index.ts', import.meta.url).pathname)
