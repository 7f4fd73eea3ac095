import type { TestProject } from 'vitest/node'
import { buildAndServe } from '../tools/serve'

/** Journeys run against the built app, as people get it, with a sandbox behind it. */
export default async function setup(project: TestProject) {
  const { address, close } = await buildAndServe()
  project.provide('appUrl', address)
  return close
}

declare module 'vitest' {
  interface ProvidedContext {
    appUrl: string
  }
}
