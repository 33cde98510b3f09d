import type { AiAccess } from '../../../model/ai-apps/methods'
import type { ReadCall } from '../../kernel/call'
import { hashOf } from '../../kernel/ids'
import { clientOf } from './clients'
import { isSamePlace, placeAt } from './places'
import { isOurs, originOf } from './standard'

/** An app's request to act for whoever is signed in, once nothing is wrong with it. */
export type SignInRequest = NonNullable<ReturnType<typeof placeAt>> & {
  clientName: string
  /** the hash of its id */
  client: string
  redirect: string
  state: string | undefined
  challenge: string
  asked: AiAccess
}

/**
 * Reads what an app sent the browser with. Without an app that we know nobody is sent anywhere: `error` is for the person.
 * Any other fault is the app's to hear, at `back`.
 */
export function readRequest(
  call: ReadCall,
  params: Record<string, string>,
): SignInRequest | { error: string } | { back: string } {
  const { client_id: id = '', redirect_uri: redirect = '', state, scope } = params
  const client = clientOf(call, id)
  if (!client) return { error: UNKNOWN }
  const place = placeAt(redirect, call.office.settings.aiApps)
  if (!place || !client.redirects.some(one => isSamePlace(redirect, one))) return { error: ELSEWHERE }

  const refused = (error: string) => ({ back: backTo(call, { redirect, state }, { error }) })
  if (params.response_type !== 'code') return refused('unsupported_response_type')
  const { code_challenge: challenge = '', code_challenge_method: method } = params
  if (method !== 'S256' || !/^[\w-]{43}$/.test(challenge)) return refused('invalid_request')
  if (params.resource && !isOurs(call, params.resource)) return refused('invalid_target')
  const asked = !scope || scope.split(' ').includes('write') ? 'write' : 'read'
  return { ...place, clientName: client.name, client: hashOf(id), redirect, state, challenge, asked }
}

const UNKNOWN = 'VexoKX doesn’t know this app any more. Remove VexoKX there, then add it again.'
const ELSEWHERE = 'It leads to an address that VexoKX doesn’t know, so nobody is sent there.'

/** Where the person returns to, with the answer for the app. */
export function backTo(
  call: ReadCall,
  { redirect, state }: Pick<SignInRequest, 'redirect' | 'state'>,
  answer: Record<string, string>,
) {
  const url = new URL(redirect)
  const all = { ...answer, ...(state !== undefined && { state }), iss: originOf(call) }
  for (const [name, value] of Object.entries(all)) url.searchParams.set(name, value)
  return url.href
}
