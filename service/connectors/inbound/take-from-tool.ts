/*
 * Carries out a message from an outside tool and notes how it went. The hook runs inside an
 * attempt; a refusal comes back as an error with a code instead of being thrown, so that the note
 * for the card can still be saved. Whoever calls takeFromTool has to turn that error into a
 * refusal afterwards.
 */
import { type ServiceMessage, WORKSPACE_HEADER } from '../../../model/kernel/service-message'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Refusal, refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { HOOKS } from './hooks'
import { inboundKey } from './inbound-records'

/** In ten minutes. */
const MOST_CALLS = 600

interface Done {
  made?: object
  error?: string
  /** says whether it's worth sending again */
  code?: string
}

export function checkNotTooMany({ company, office, now }: ReadCall) {
  if (!office.accounts.allows(`tools of ${company.number}`, MOST_CALLS, { minutes: 10 }, now))
    refuse('This is too much at once. Wait a few minutes.', 'wait')
}

/** The card tells of what was refused as well. */
export function takeFromTool(call: ChangeCall, message: ServiceMessage): Done {
  const done = attemptAsked(call, message)
  const { uses } = inboundKey.get(call)
  // An unknown name is noted as empty, so text made up by a sender doesn't reach the card.
  const lastHook = message.asks && Object.hasOwn(HOOKS, message.asks) ? message.asks : ''
  const at = call.now.toISOString()
  inboundKey.save(call, { uses: uses + 1, lastAt: at, lastHook, lastError: done.error ?? '' })
  return done
}

function attemptAsked(call: ChangeCall, message: ServiceMessage): Done {
  try {
    return { made: call.attempt(() => doAsAsked(call, message)) }
  } catch (error) {
    // Other errors go on up, and then no note is saved either.
    if (!(error instanceof Refusal)) throw error
    return { error: error.message, code: error.code === 'wait' ? 'wait' : 'invalid' }
  }
}

function doAsAsked(call: ChangeCall, { asks = '', headers, body }: ServiceMessage) {
  const hook = (Object.hasOwn(HOOKS, asks) && HOOKS[asks]) || refuse('There is nothing at this address.')
  // The header is looked up in small letters and compared as text, so company 1 needs "1".
  if (headers[WORKSPACE_HEADER.toLowerCase()] !== String(call.company.number))
    refuse(`${WORKSPACE_HEADER} has to be your workspace id, as Connectors shows it.`)
  return hook.run(call.inNameOf(firstOwner(call)), readJson(body))
}

/** Whoever founded the company, else who has been here longest. */
function firstOwner(call: ReadCall) {
  // A founder counts as 1 and anybody else as 0, so founders come first; among equals the earlier
  // start date wins. Owners who can't sign in are left out.
  const [first] = everyone(call)
    .list.filter(({ role, signIn }) => role === 'owner' && signIn)
    .sort(
      (one, other) =>
        Number(other.founder) - Number(one.founder) || (one.startDate < other.startDate ? -1 : 1),
    )
  return (first && call.member(first.id)) ?? refuse('The company has no owner who could invite people.')
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return refuse('The body has to be JSON.')
  }
}
