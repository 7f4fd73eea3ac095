// `npm run bench`: how quick the app is on a slow phone. `npm run bench start lists` measures only these; the names stand
// in bench/index.ts. Node 20 can't read TypeScript, so Vite loads the rest.
import { runnerImport } from 'vite'
import { preparePackages } from './prepare.mjs'

preparePackages()
await runnerImport(new URL('./bench/index.ts', import.meta.url).pathname)
