import { createHash } from 'node:crypto'
import type { SignInNetwork } from '../../../model/social/networks'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connect } from '../../kernel/connections'
import { randomText } from '../../kernel/ids'
import { Declined } from '../../kernel/outside/ask-service'
import { refuse } from '../../kernel/refusal'
import type { Opened, Place } from '../networks/network-service'
import { appKeys, networkService } from '../networks/networks'
import { Accounts, Links, SignIns } from './account-records'

/** Where networks send people back to; `comeBack` sends them on into the app. */
export const BACK = 'in/social'
const backTo = (call: ReadCall) => `${call.office.settings.origin}/${BACK}`

const MINUTES = 15

/** The network's own page, where somebody allows us to post. */
export function startSignIn(call: ChangeCall, network: SignInNetwork) {
  const keys = appKeys(call, network) ?? refuse('This network isn’t set up on this VexoKX server yet.')
  const signIns = call.records(SignIns)
  for (const { id } of signIns.find({ until: { to: call.now.toISOString() } }, { by: 'until' }))
    signIns.erase(id)
  const verifier = randomText(64)
  const until = new Date(call.now.getTime() + MINUTES * 60_000).toISOString()
  const { id } = signIns.add({
    id: randomText(32),
    network,
    by: call.me.id,
    verifier: call.seal(verifier),
    until,
  })
  const challenge = createHash('sha256').update(verifier).digest('base64url')
  const asked = { keys, back: backTo(call), state: `${network}.${id}`, challenge }
  return { url: networkService(call, network).signInAt(asked) }
}

/** Back from a network, nobody is known yet: the page in the app finishes it with what came along. */
export function comeBack(origin: string, query: URLSearchParams) {
  const state = query.get('state') ?? ''
  const [network = ''] = state.split('.')
  const said = query.get('error') ?? ''
  const code = query.get('code')
  const params: Record<string, string> = code
    ? { connected: network, claim: `${state}.${code}` }
    : { failed: network, why: /cancel|denied/.test(said) ? 'cancelled' : said ? 'denied' : 'state' }
  return `${origin}/?${new URLSearchParams({ go: 'social.accounts', ...params })}`
}

export interface SignedIn {
  opened: Opened
  name: string
  places: Place[]
}

/** What the code opens: it is good once, for whoever started, and soon over. */
export async function openSignIn(call: ReadCall, claim: string): Promise<SignedIn> {
  const { network, verifier, code } = claimed(call, claim)
  const keys = appKeys(call, network) ?? refuse('This network isn’t set up on this VexoKX server yet.')
  const service = networkService(call, network)
  try {
    const opened = await service.open(keys, { code, back: backTo(call), verifier: call.unseal(verifier) })
    const found = await service.places(opened.token)
    if (!found.places.length)
      refuse('The sign-in worked, but there’s nothing it can post to: no page, board or business account.')
    return { opened, ...found }
  } catch (error) {
    if (error instanceof Declined) refuse(error.message)
    throw error
  }
}

function claimed(call: ReadCall, claim: string) {
  const [, id = '', ...rest] = claim.split('.')
  const found = call.records(SignIns).get(id)
  if (!found || found.by !== call.me.id || found.until < call.now.toISOString())
    return refuse('This sign-in is over. Press Connect again.', 'expired')
  return { ...found, code: rest.join('.') }
}

/** Keeps what the sign-in opened. The same account at the same network is connected anew, not twice. */
export function keepSignIn(call: ChangeCall, claim: string, { opened, name, places }: SignedIn) {
  const { id, network } = claimed(call, claim)
  call.records(SignIns).erase(id)
  const known = knownLink(call, places)
  const details = {
    network,
    name,
    connectedBy: call.me.id,
    expiresAt: opened.refresh ? '' : endOf(call, opened),
  }
  const link = known ? call.records(Links).change(known, details) : call.records(Links).add(details)
  keepTokens(call, link.id, opened)
  const accounts = call.records(Accounts)
  const before = accounts.find({ link: link.id })
  for (const { token, ...place } of places) {
    const same = before.find(one => one.remote === place.remote && one.network === place.network)
    const sealed = token ? call.seal(token) : undefined
    if (same) accounts.change(same.id, { ...place, token: sealed })
    else accounts.add({ ...place, link: link.id, enabled: true, token: sealed })
  }
  return { places: places.length }
}

const knownLink = (call: ReadCall, places: Place[]) =>
  call
    .records(Accounts)
    .find()
    .find(one => places.some(({ network, remote }) => network === one.network && remote === one.remote))?.link

/** What opens an account from now on, sealed. */
export const keepTokens = (call: ChangeCall, link: string, opened: Opened) =>
  connect(
    call,
    `social:${link}`,
    { endsAt: endOf(call, opened) },
    opened.token,
    opened.refresh ? { refresh: opened.refresh } : {},
  )

const endOf = ({ now }: ReadCall, { seconds }: Opened) =>
  seconds ? new Date(now.getTime() + seconds * 1000).toISOString() : ''
