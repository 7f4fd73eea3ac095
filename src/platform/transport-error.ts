/** No answer: the network is gone, the time is up, or the caller gave the request up. */
export class TransportError extends Error {
  /** False where a part of the app itself didn't come: then nothing was asked for. */
  readonly wasSent: boolean

  constructor(
    readonly reason: 'network' | 'timeout' | 'aborted',
    url: string,
  ) {
    // The query may hold a token, and errors end in the console.
    super(`${reason}: ${url.split('?')[0]}`)
    this.name = 'TransportError'
    this.wasSent = url !== ''
  }
}
