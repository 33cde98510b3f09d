import type { Office } from '../office'
import { refuse } from '../refusal'
import { askOutside } from './ask-service'
import { part, textAt } from './loose'

/** What of a call says which Google account the service has, and where Google is asked. */
export interface AtOffice {
  office: Pick<Office, 'settings'>
}

export const GOOGLE = {
  name: 'Google',
  faultIn: (answer: unknown) =>
    textAt(answer, 'error.message') || textAt(answer, 'error_description') || textAt(answer, 'error'),
}

/** Where its sign-in sends everybody back to. */
export const BACK_FROM_GOOGLE = 'in/google'
/** By this, whoever applies for a job is told there from those who connect a calendar, and goes on elsewhere. */
export const CANDIDATE_STATE = 'candidate.'
export const CANDIDATE_BACK = '/auth/google/back'

const backTo = ({ office }: AtOffice) => `${office.settings.origin}/${BACK_FROM_GOOGLE}`

export const googleKeys = ({ office }: AtOffice) => office.settings.networkApps.get('google')

/** Google's own addresses, or where the operator says. */
export function googleAddresses({ office }: AtOffice) {
  const own = office.settings.outside('google')
  return {
    signIn: own ?? 'https://accounts.google.com',
    tokens: own ?? 'https://oauth2.googleapis.com',
    calendar: `${own ?? 'https://www.googleapis.com'}/calendar/v3`,
  }
}

/** The page on which somebody lets us know who they are, or do more; `challenge` proves that whoever comes back had left. */
export function googleSignIn(
  at: AtOffice,
  { challenge, ...asked }: { scope: string; state: string; challenge: string } & Record<string, string>,
) {
  const { id } = googleKeys(at) ?? refuseWithoutKeys()
  return `${googleAddresses(at).signIn}/o/oauth2/v2/auth?${new URLSearchParams({
    ...{ client_id: id, redirect_uri: backTo(at), response_type: 'code' },
    ...{ code_challenge: challenge, code_challenge_method: 'S256', ...asked },
  })}`
}

/** What the code opens that somebody brought back. */
export const openGoogleCode = (at: AtOffice, { code, verifier }: { code: string; verifier: string }) =>
  askForGoogleTokens(at, {
    ...{ grant_type: 'authorization_code', code },
    ...{ redirect_uri: backTo(at), code_verifier: verifier },
  })

export async function askForGoogleTokens(at: AtOffice, form: Record<string, string>) {
  const { id, secret } = googleKeys(at) ?? refuseWithoutKeys()
  const signed = { ...form, client_id: id, client_secret: secret }
  return (await askOutside(GOOGLE, `${googleAddresses(at).tokens}/token`, { form: signed })).answer
}

const refuseWithoutKeys = () => refuse("Google sign-in isn't set up on this server yet.")

/** Whose account it is. It came from Google itself, so nobody else can have written it. */
export function googlePersonIn(answer: unknown) {
  const [, written = ''] = textAt(answer, 'id_token').split('.')
  const claims: unknown = JSON.parse(Buffer.from(written, 'base64url').toString() || '{}')
  return {
    email: textAt(claims, 'email'),
    /** Google knows that the address is theirs */
    isProven: part(claims, 'email_verified') === true,
    name: textAt(claims, 'name'),
  }
}
