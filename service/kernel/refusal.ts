/** An answer of "no" that the person may read: everything else that is thrown is a fault of ours. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 'error',
  ) {
    super(message)
  }
}

export function refuse(message: string, code?: string): never {
  throw new Refusal(message, code)
}

/** One answer for what was removed and for what isn't the caller's to see, so that none tells that a record exists. */
export function refuseUnseen(): never {
  refuse('This is no longer here, or no longer open to you.', 'notfound')
}
