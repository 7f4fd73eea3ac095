/** No answer: the network is gone, the time is up, or the caller gave the request up. */
export class TransportError extends Error {
  constructor(
    readonly reason: 'network' | 'timeout' | 'aborted',
    url: string,
  ) {
    // The query may hold a token, and errors end in the console.
    super(`${reason}: ${url.split('?')[0]}`)
    this.name = 'TransportError'
  }
}
