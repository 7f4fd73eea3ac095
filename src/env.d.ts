/**
 * Types imports of `.vue` files and the `VITE_` variables, which may be undefined.
 */
declare module '*.vue' {
  import type { DefineComponent } from 'vue'
  const component: DefineComponent<object, object, unknown>
  export default component
}

interface ImportMetaEnv {
  readonly [name: `VITE_${string}`]: string | undefined
}
