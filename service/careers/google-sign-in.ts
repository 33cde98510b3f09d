import { createHash } from 'node:crypto'
import { isApplyPath } from '../../model/careers/site-pages'
import type { ServiceAnswer, ServiceMessage } from '../../model/kernel/service-message'
import { EMAIL } from '../kernel/arguments'
import { signInCandidate } from '../kernel/candidates'
import { randomText } from '../kernel/ids'
import type { OuterCall } from '../kernel/outer-call'
import {
  CANDIDATE_STATE,
  googleKeys,
  googlePersonIn,
  googleSignIn,
  openGoogleCode,
} from '../kernel/outside/google'
import { Refusal, refuse } from '../kernel/refusal'
import { limitSender } from '../shell'

const COOKIE = 'vkx_google'
const MINUTES = 15

/** Sends a browser to Google. Only that one can come back: it keeps the proof, and the page to go on with. */
export function leaveForGoogle(call: OuterCall, { asks }: ServiceMessage): ServiceAnswer {
  const page = ownPage(call, new URLSearchParams(asks).get('next'))
  if (!googleKeys(call)) return goTo(page, { cerr: 'Google sign-in isn’t offered here. Use your email.' })
  const verifier = randomText(64)
  const challenge = challengeOf(verifier)
  const state = CANDIDATE_STATE + challenge
  return redirect(googleSignIn(call, { scope: 'openid email profile', state, challenge }), {
    'set-cookie': cookie(call, `${verifier}.${Buffer.from(page).toString('base64url')}`, MINUTES * 60),
  })
}

/** Signs in whoever Google says has the address, and leads them back to where they were. */
export async function comeBackFromGoogle(
  call: OuterCall,
  { asks, headers }: ServiceMessage,
): Promise<ServiceAnswer> {
  const [, verifier = '', kept = ''] =
    new RegExp(`(?:^|; *)${COOKIE}=(\\w+)\\.([\\w-]+)`).exec(headers.cookie ?? '') ?? []
  const done = { 'set-cookie': cookie(call, '', 0) }
  const page = ownPage(call, Buffer.from(kept, 'base64url').toString())
  try {
    return goTo(page, { ctok: await tokenFor(call, new URLSearchParams(asks), verifier) }, done)
  } catch (error) {
    if (error instanceof Refusal) return goTo(page, { cerr: error.message }, done)
    throw error
  }
}

async function tokenFor(call: OuterCall, brought: URLSearchParams, verifier: string) {
  if (!verifier || brought.get('state') !== CANDIDATE_STATE + challengeOf(verifier))
    refuse('That sign-in took too long. Try again.')
  const code = brought.get('code')
  if (!code) refuse('You didn’t sign in with Google. Try again, or use your email.')
  limitSender(call, SIGN_INS, { most: 60 })
  const opened = await openGoogleCode(call, { code, verifier }).catch(() =>
    refuse('Google didn’t answer. Try again, or use your email.'),
  )
  const { email: written, isProven, name } = googlePersonIn(opened)
  const { data: email } = EMAIL.safeParse(written)
  if (!email || !isProven)
    refuse('Google doesn’t know yet that this address is yours. Use your email instead.')
  // thousands of phones share one address of their network: against it counts only what led nowhere
  call.office.accounts.discount(`${SIGN_INS} ${call.sender.ip}`)
  limitSender(call, SIGN_INS, { most: 60, from: email })
  return signInCandidate(call, email, name.slice(0, 120))
}

const SIGN_INS = 'candidates from Google'

const challengeOf = (verifier: string) => createHash('sha256').update(verifier).digest('base64url')

const cookie = ({ office: { settings } }: OuterCall, value: string, seconds: number) =>
  `${COOKIE}=${value}; Path=/auth/google; Max-Age=${seconds}; HttpOnly; SameSite=Lax${settings.origin.startsWith('https:') ? '; Secure' : ''}`

/** A page of the careers site, and never one elsewhere. */
function ownPage({ office: { settings } }: OuterCall, asked: string | null) {
  const { origin } = new URL(settings.origin)
  const url = asked && URL.canParse(asked, origin) ? new URL(asked, origin) : undefined
  return url?.origin === origin && isApplyPath(url.pathname) ? url.pathname + url.search : '/me'
}

/** What it brings stands behind the address: it is read by the page, and sent to nobody. */
const goTo = (page: string, brings: Record<string, string>, headers = {}) =>
  redirect(`${page}#${new URLSearchParams(brings)}`, headers)

const redirect = (location: string, headers: Record<string, string>): ServiceAnswer => ({
  status: 302,
  headers: { location, 'referrer-policy': 'no-referrer', ...headers },
  body: '',
})
