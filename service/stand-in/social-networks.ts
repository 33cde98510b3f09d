import { randomUUID } from 'node:crypto'

export interface FakeAnswer {
  status?: number
  headers?: Record<string, string>
  body?: unknown
}

const TOKENS = { access_token: 'fake-token', refresh_token: 'fake-refresh', expires_in: 5_184_000 }
const PAGE = {
  ...{ id: '111', name: 'Padma Garments', access_token: 'page-token', tasks: ['CREATE_CONTENT'] },
  instagram_business_account: { id: '1784', username: 'padma.garments' },
}

type Answer = (path: string, body: unknown, address: string) => FakeAnswer

/** The parts of the networks that we use. Whoever signs in there is sent back at once. */
export const SOCIAL: Record<string, Answer> = {
  linkedin(path, _body, address) {
    if (path.startsWith('/oauth/v2/accessToken')) return { body: TOKENS }
    if (path.startsWith('/rest/organizationAcls'))
      return { body: { elements: [{ organization: 'urn:li:organization:123', role: 'ADMINISTRATOR' }] } }
    if (path.startsWith('/rest/organizations/'))
      return { body: { localizedName: 'Padma Garments', vanityName: 'padma' } }
    if (path.startsWith('/rest/images'))
      return { body: { value: { uploadUrl: `${address}/linkedin/upload`, image: 'urn:li:image:1' } } }
    if (path === '/rest/posts')
      return { status: 201, headers: { 'x-restli-id': `urn:li:share:${randomUUID()}` } }
    return { status: 201 }
  },
  facebook(path) {
    if (path.includes('/oauth/access_token')) return { body: TOKENS }
    if (path.includes('/me/accounts')) return { body: { data: [PAGE] } }
    if (path.includes('status_code')) return { body: { status_code: 'FINISHED' } }
    if (path.includes('fields=permalink')) return { body: { permalink: 'https://www.instagram.com/p/fake/' } }
    return { body: { id: `111_${randomUUID()}`, success: true } }
  },
  x(path) {
    if (path.startsWith('/2/oauth2/token')) return { body: { ...TOKENS, expires_in: 7200 } }
    if (path.startsWith('/2/users/me'))
      return { body: { data: { id: '12', name: 'Padma', username: 'padma' } } }
    return { body: { data: { id: randomUUID(), deleted: true } } }
  },
  pinterest(path) {
    if (path.startsWith('/v5/oauth/token')) return { body: TOKENS }
    if (path.startsWith('/v5/user_account'))
      return { body: { username: 'padma', business_name: 'Padma Garments' } }
    if (path.startsWith('/v5/boards'))
      return { body: { items: [{ id: '55', name: 'New arrivals' }], bookmark: null } }
    return { status: 201, body: { id: randomUUID() } }
  },
}

/** Where the browser goes after "signing in"; nothing for what isn't a sign-in page. */
export function signedInAt(path: string) {
  const query = new URL(path, 'http://network').searchParams
  const back = query.get('redirect_uri')
  return back && query.get('response_type')
    ? `${back}?${new URLSearchParams({ code: 'fake.code', state: query.get('state') ?? '' })}`
    : undefined
}
