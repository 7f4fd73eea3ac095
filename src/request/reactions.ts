/** What a failed request asks of the floors above, which the start-up provides. */
export interface RequestReactions {
  /** The platform no longer knows the session. */
  sessionEnded(): unknown
  /** The platform is down or being maintained. */
  serviceDown(): unknown
  reportFailure(failure: FailedRequest): unknown
}

/** Holds no body and no query of an address, since passwords and tokens travel in both. */
export interface FailedRequest {
  statusCode: number | string
  errMsg: string
  /** The platform's own words on the failure. */
  data: string
}

export const reactions: RequestReactions = { sessionEnded() {}, serviceDown() {}, reportFailure() {} }

export const installRequestReactions = (given: RequestReactions): void => void Object.assign(reactions, given)
