import type { SignInNetwork } from '../../../model/social/networks'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Declined } from '../../kernel/outside/ask-service'
import { claimIn, endSignIn, leaveToSignIn, signInOf } from '../../kernel/outside/sign-in'
import { endOf, keepTokens, type Opened } from '../../kernel/outside/tokens'
import { refuse } from '../../kernel/refusal'
import type { Place } from '../networks/network-service'
import { appKeys, networkService, SIGN_IN_NETWORKS } from '../networks/networks'
import { Accounts, Links } from './account-records'

/** Where networks send people back to; `comeBack` sends them on into the app. */
export const BACK = 'in/social'
const backTo = (call: ReadCall) => `${call.office.settings.origin}/${BACK}`

/** The network's own page, where somebody allows us to post. */
export function startSignIn(call: ChangeCall, network: SignInNetwork) {
  const keys = appKeys(call, network) ?? refuse('This network isn’t set up on this VexoKX server yet.')
  const asked = { keys, back: backTo(call), ...leaveToSignIn(call, network) }
  return { url: networkService(call, network).signInAt(asked) }
}

/** Back from a network, nobody is known yet: the page in the app finishes it with what came along. */
export function comeBack(origin: string, query: URLSearchParams) {
  const [network = ''] = query.get('state')?.split('.') ?? []
  const said = query.get('error') ?? ''
  const claim = claimIn(query)
  const params: Record<string, string> = claim
    ? { connected: network, claim }
    : { failed: network, why: /cancel|denied/.test(said) ? 'cancelled' : said ? 'denied' : 'state' }
  return `${origin}/?${new URLSearchParams({ go: 'social.accounts', ...params })}`
}

interface SignedIn {
  opened: Opened
  name: string
  places: Place[]
}

/** What the code opens: it is good once, for whoever started, and soon over. */
export async function openSignIn(call: ReadCall, claim: string): Promise<SignedIn> {
  const { network, verifier, code } = signInOf(call, claim, SIGN_IN_NETWORKS)
  const keys = appKeys(call, network) ?? refuse('This network isn’t set up on this VexoKX server yet.')
  const service = networkService(call, network)
  try {
    const opened = await service.open(keys, { code, back: backTo(call), verifier })
    const found = await service.places(opened.token)
    if (!found.places.length)
      refuse('The sign-in worked, but there’s nothing it can post to: no page, board or business account.')
    return { opened, ...found }
  } catch (error) {
    if (error instanceof Declined) refuse(error.message)
    throw error
  }
}

/** Keeps what the sign-in opened. The same account at the same network is connected anew, not twice. */
export function keepSignIn(call: ChangeCall, claim: string, { opened, name, places }: SignedIn) {
  const { id, network } = signInOf(call, claim, SIGN_IN_NETWORKS)
  endSignIn(call, id)
  const known = knownLink(call, places)
  const details = {
    network,
    name,
    connectedBy: call.me.id,
    expiresAt: opened.refresh ? '' : endOf(call, opened),
  }
  const link = known ? call.records(Links).change(known, details) : call.records(Links).add(details)
  keepTokens(call, `social:${link.id}`, opened)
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
