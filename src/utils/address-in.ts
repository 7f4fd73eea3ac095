/** The address of a picture that an editor names without its host; `base` is where the platform's pictures lie. */
export function addressIn(base: string, address: string): string {
  if (/^([a-z][\w+.-]*:|\/\/)/i.test(address)) return address
  return address.startsWith('/')
    ? (/^https?:\/\/[^/]+/.exec(base)?.[0] ?? '') + address
    : `${base}/${address}`
}
