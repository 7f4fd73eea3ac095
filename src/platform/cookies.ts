/** Cookies that the requests to the server carry too. */
export function setCookie(name: string, value: string, lifetimeMs: number, path = '/'): void {
  const maxAge = Math.floor(lifetimeMs / 1000)
  // Where the page came over a safe line, none of them leaves over another.
  const secure = location.protocol === 'https:' ? '; secure' : ''
  document.cookie = `${encodeURIComponent(name)}=${encodeURIComponent(value)}; path=${path}; max-age=${maxAge}; samesite=lax${secure}`
}

export function readCookie(name: string): string {
  const wanted = `${encodeURIComponent(name)}=`
  const pair = document.cookie.split('; ').find((entry) => entry.startsWith(wanted))
  if (!pair) return ''
  const value = pair.slice(wanted.length)
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}
