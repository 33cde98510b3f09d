import { SECRET_HEADER, WORKSPACE_HEADER } from '../../model/kernel/service-message'
import { companyOf } from './ids'

/** An answer of "no" that the person may read: everything else that is thrown is a fault of ours. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 'error',
  ) {
    super(message)
  }
}

/** What was prepared no longer fits what is stored: it is prepared again. A refusal only once that happens time after time. */
export class Outdated extends Refusal {
  constructor() {
    super('Others are changing the same just now. Try again in a moment.', 'stale')
  }
}

export function refuse(message: string, code?: string): never {
  throw new Refusal(message, code)
}

/** For whoever hung up, and never reads it. */
export const nobodyWaits = () => new Refusal('Nobody waits for this.')

/** For whoever comes without a session that we know. */
export function refuseStranger(): never {
  refuse('Please sign in.', 'auth')
}

/** For somebody who belonged to the company, and whose access was taken away. */
export function refuseFormer(whoHelps = 'an owner'): never {
  refuse(`Your access has ended. Ask ${whoHelps} if you need it back.`, 'auth')
}

/** Never "unknown": what is looked for may be where nobody answers. */
export function refuseAway(): never {
  refuse('Part of VexoKX doesn’t answer just now. Try again in a minute.', AWAY)
}
export const AWAY = 'away'

/** While a company is brought up to date after an update. */
export function refuseUnready(): never {
  refuse('VexoKX was just updated and is still getting this company ready. Try again in a minute.', AWAY)
}

/** For whoever holds a private link that is used up, too old or made up. */
export function refuseEndedLink(purpose = '', key?: string): never {
  const isTools = purpose === 'tool-key'
  if (isTools && key !== undefined && companyOf(key) === undefined)
    refuse(
      `This call has no key. Send it as ${SECRET_HEADER}, and your workspace id as ${WORKSPACE_HEADER}: Connectors › Incoming webhook shows both.`,
      'auth',
    )
  if (isTools)
    refuse('This key isn’t in use any more. Copy a new one from Connectors › Incoming webhook.', 'auth')
  refuse("This link doesn't work any more. Ask for a new one.", 'expired')
}

/** One answer for what was removed and for what isn't the caller's to see, so that none tells that a record exists. */
export function refuseUnseen(): never {
  refuse('This is no longer here, or no longer open to you.', 'notfound')
}
