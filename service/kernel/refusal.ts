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
