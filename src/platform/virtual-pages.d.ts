declare module 'virtual:pages' {
  import type { Component } from 'vue'
  /** One loader for each sub-package; it answers the loaders of the package's pages by route. */
  export const packages: Record<string, () => Promise<Record<string, () => Promise<Component>>>>
}
