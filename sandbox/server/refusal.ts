/** What the clients understand by a status. */
export const status = {
  badRequest: 400,
  loginNeeded: 401,
  forbidden: 403,
  wrongMethod: 405,
  tooLong: 413,
  failed: 500,
  unknownPath: 501,
  sessionEnded: 601,
  integrity: 605,
} as const

/** Ends a request with another status than 200. The message is for whoever reads the log. */
export class Refusal extends Error {
  readonly status: number

  constructor(status: number, message: string) {
    super(message)
    this.status = status
  }
}
