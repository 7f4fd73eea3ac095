import type { TestProject } from 'vitest/node'
import { buildAndServe } from '../tools/serve'

/** Journeys run against the built app, as people get it, with a sandbox behind it, unless one that runs already is named. */
export default async function setup(project: TestProject) {
  const running = process.env.APP_URL
  if (running) return project.provide('appUrl', running)
  const { address, close } = await buildAndServe()
  project.provide('appUrl', address)
  return close
}

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string
  }
}
