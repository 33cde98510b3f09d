/*
 * Takes candidates through the Google sign-in from the first redirect to the token, with a new
 * company and new outside services for each test. signIn plays the browser: it follows the
 * redirects by hand, brings the cookie back and returns the last page with what stood behind its
 * hash. The tests vary the person, the cookie and the page asked for.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openOutsideServices } from '../stand-in'
import { openStaffedCompany, type StaffedCompany } from '../testing'

const PAGE = '/jobs/meghna-trading/sewing-operator?src=fb1'

let company: StaffedCompany
let services: Awaited<ReturnType<typeof openOutsideServices>>
beforeEach(async () => {
  // The services open first, because the company's settings point at them.
  services = await openOutsideServices()
  company = openStaffedCompany()
  company.office.settings.outside = services.outside
  company.office.settings.networkApps = new Map([['google', { id: 'app', secret: 'hush' }]])
})
afterEach(() => {
  services.close()
  company.close()
})

const visitor = () => company.with({})
const where = ({ headers }: { headers: Record<string, string> }) => headers.location ?? ''

/** As a browser goes to Google and comes back, with what it keeps; answers where it ends. */
async function signIn(next: string, keeps = (cookie: string) => cookie) {
  const left = await visitor().rpc('cand.google.start', {
    ...{ body: '', headers: {}, asks: new URLSearchParams({ next }).toString() },
  })
  // Followed by itself, fetch would swallow the location header that the next line needs.
  const sent = await fetch(where(left), { redirect: 'manual' })
  const back = new URL(sent.headers.get('location') ?? '')
  // Handlers are found by path without its leading slash; this one says where the browser goes
  // next.
  const passOn = company.inside(call => call.modules.comesBack.get(back.pathname.slice(1)))
  const on = new URL(passOn?.(back.origin, back.searchParams) ?? '')
  expect(on.pathname).toBe('/auth/google/back')
  // A browser returns only the name and value, not attributes such as Path or Max-Age.
  const [cookie = ''] = left.headers['set-cookie']?.split(';') ?? []
  const ended = await visitor().rpc('cand.google.back', {
    ...{ body: '', headers: { cookie: keeps(`theme=dark; ${cookie}`) }, asks: on.search.slice(1) },
  })
  const [page, brought] = where(ended).split('#')
  return { page, ...Object.fromEntries(new URLSearchParams(brought)) } as Record<string, string>
}

test('whoever applies signs in with Google, and goes on where they were', async () => {
  expect(await visitor().rpc('cand.config')).toEqual({ google: true })
  services.google.person = { email: 'Rina@Mail.test', email_verified: true, name: 'Rina Akter' }
  const { page, ctok = '' } = await signIn(PAGE)
  expect(page).toBe(PAGE)
  // as the careers site takes it
  expect(ctok).toMatch(/^c_[0-9a-f]{64}$/)
  const { candidate } = await company.with({ t: ctok }).rpc('cand.me')
  // The address comes out in lower case, though Google gave capitals.
  expect(candidate).toEqual({ email: 'rina@mail.test', name: 'Rina Akter', phone: '' })
})

test('nobody is signed in by a way that another browser began, or led away from the site', async () => {
  // Without the cookie both the verifier and the kept page are empty: the state can't match, and
  // ownPage falls back to /me.
  expect(await signIn(PAGE, () => '')).toEqual({
    ...{ page: '/me', cerr: 'That sign-in took too long. Try again.' },
  })
  // The third one counts as another host too, since URL parsing reads a backslash as a slash. The
  // fourth stays on the site but is no page for applying.
  for (const next of ['https://evil.test/jobs/a/b', '//evil.test/me', '/\\evil.test/me', '/?go=home', ''])
    expect((await signIn(next)).page).toBe('/me')
})

test('an address that Google never checked opens nobody’s applications', async () => {
  services.google.person = { email: 'rina@mail.test', email_verified: false, name: 'Not Rina' }
  const { ctok, cerr } = await signIn(PAGE)
  expect(ctok).toBeUndefined()
  expect(cerr).toMatch(/Use your email instead/)
})

test('hundreds behind one address of a phone network sign in with Google within minutes', async () => {
  // 61 is one more than the 60 allowed per sender. Each success takes its own count off again, and
  // the second limit counts per email, so the addresses must differ.
  for (let place = 0; place < 61; place++) {
    services.google.person = { email: `rina${place}@mail.test`, email_verified: true, name: 'Rina' }
    expect((await signIn(PAGE)).cerr).toBeUndefined()
  }
})
