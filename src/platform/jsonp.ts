let count = 0

/** Reads from a server that answers only scripts (map vendors). The answer is a promise of the parsed reply. */
export function jsonp<T = unknown>(url: string, timeout = 10_000): Promise<T> {
  return new Promise((resolve, reject) => {
    const name = `travelJsonp${++count}`
    const script = document.createElement('script')
    const scope = globalThis as unknown as Record<string, unknown>
    const end = (settle: () => void) => {
      clearTimeout(timer)
      // The script may still arrive.
      scope[name] = () => {}
      script.remove()
      settle()
    }
    const timer = setTimeout(() => end(() => reject(new Error('timeout'))), timeout)
    scope[name] = (reply: T) => end(() => resolve(reply))
    script.onerror = () => end(() => reject(new Error('network')))
    script.src = `${url}${url.includes('?') ? '&' : '?'}callback=${name}`
    document.head.append(script)
  })
}
