declare module 'virtual:texts' {
  /** The files of `zh-CN/` by their names. */
  const texts: Record<string, import('./table').Namespace>
  export default texts
}
