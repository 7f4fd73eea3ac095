/** What a failed request asks of the floors above, which the start-up provides. */
export interface RequestReactions {
  /** The platform no longer knows the session. */
  sessionEnded(): unknown
  /** The user centre has ended the session, for example because the account is in use elsewhere. */
  loggedOut(): unknown
  /** The platform refuses this person something. Perhaps it knows nobody by this session any more, or somebody else. */
  personDoubted(): unknown
  /** The platform is down or being maintained. */
  serviceDown(): unknown
  reportFailure(failure: FailedRequest): unknown
  /** Asks anew whether requests must be signed. */
  askForSecurity(): Promise<unknown>
}

/** Holds no body and no query of an address, since passwords and tokens travel in both. */
export interface FailedRequest {
  statusCode: number | string
  errMsg: string
  /** The platform's own words on the failure. */
  data: string
}

export const reactions: RequestReactions = {
  sessionEnded() {},
  loggedOut() {},
  personDoubted() {},
  serviceDown() {},
  reportFailure() {},
  askForSecurity: async () => {},
}

export const installRequestReactions = (given: Partial<RequestReactions>): void =>
  void Object.assign(reactions, given)
