/** What the addresses of a travel platform begin with. */
export const BASES = ['travel', 'second', 'member', 'nkvx', 'jt', 'trbkms', 'grm', 'update']

const ownPaths = new RegExp(`^/(${BASES.join('|')}|sandbox)/`)

/** Whether a request is for the sandbox. */
export const isAddressed = ({ url = '' }: { url?: string }): boolean => ownPaths.test(url)

/** The browser interfaces of the map vendors, which no travel platform has. */
export const isForMaps = ({ url = '' }: { url?: string }): boolean => url.startsWith('/sandbox/maps/')
