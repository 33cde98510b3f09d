import { createHash } from 'node:crypto'
import type { ChangeCall, ReadCall } from '../call'
import { randomText } from '../ids'
import { refuse } from '../refusal'
import { kind } from '../store/kind'
import type { Sealed } from '../store/seal'

/** Somebody on their way to another service, where they let us into an account, and back. */
interface SignIn {
  /** the service's name */
  network: string
  /** a person's id */
  by: string
  /** proves there that whoever comes back is who left */
  verifier: Sealed
  until: string
}

/** Named after the social networks, where it began. */
export const SignIns = kind<SignIn>('social_sign_in', {
  area: null,
  download: false,
  columns: ['until'],
  indexes: [['until']],
})

const MINUTES = 15

/** By what they are known again once they are back. */
export function leaveToSignIn(call: ChangeCall, network: string) {
  const signIns = call.records(SignIns)
  for (const { id } of signIns.find({ until: { to: call.now.toISOString() } }, { by: 'until' }))
    signIns.erase(id)
  const verifier = randomText(64)
  const until = new Date(call.now.getTime() + MINUTES * 60_000).toISOString()
  const by = call.me.id
  const { id } = signIns.add({ id: randomText(32), network, by, verifier: call.seal(verifier), until })
  return {
    state: `${network}.${id}`,
    challenge: createHash('sha256').update(verifier).digest('base64url'),
  }
}

/** What the page brings that finishes a sign-in; nothing where the service sent nothing to go on with. */
export function claimIn(query: URLSearchParams) {
  const [state, code] = [query.get('state'), query.get('code')]
  return state && code ? `${state}.${code}` : undefined
}

/** What was brought back from one of these: good once, for whoever left, and soon over. */
export function signInOf<Network extends string>(call: ReadCall, claim: string, from: readonly Network[]) {
  const [, id = '', ...code] = claim.split('.')
  const found = call.records(SignIns).get(id)
  const network = from.find(one => one === found?.network)
  if (!found || !network || found.by !== call.me.id || found.until < call.now.toISOString())
    return refuse('This sign-in is over. Press Connect again.', 'expired')
  return { id, network, verifier: call.unseal(found.verifier), code: code.join('.') }
}

export const endSignIn = (call: ChangeCall, id: string) => call.records(SignIns).erase(id)
