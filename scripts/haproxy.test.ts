/*
 * Checks that the proxy sends each request to the cell that holds the company it names. Two small
 * servers stand in for the cells and answer with their name, while real test companies supply the
 * sessions, keys, links and tokens that are sent. The setup makes those keys, moves one company
 * from cell b to cell a, and starts HAProxy with the line that the move gave. The tests then share
 * that proxy and the keys, and compare the name that comes back. The last test closes cell b for
 * good, so tests that need both cells must stand before it.
 */
import { type ChildProcess, execFileSync } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { Agent, createServer, request, type Server } from 'node:http'
import { type AddressInfo, createServer as createSocketServer } from 'node:net'
import { join } from 'node:path'
import { connect } from 'node:tls'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { SECRET_BEGINS, SECRET_HEADER } from '../model/kernel/service-message'
import { linkAddress } from '../model/outside-links'
import { signInCandidate } from '../service/kernel/candidates'
import { linkTo } from '../service/kernel/files/file-links'
import { companyOf, companyToken, IN_CELL, publicId, randomText } from '../service/kernel/ids'
import { moveAway } from '../service/kernel/moving'
import { OuterCall } from '../service/kernel/outer-call'
import { makePrivateKey } from '../service/kernel/private-keys'
import { makeReceiptKey } from '../service/notify/receipts'
import { openTestCompany, type TestCompany, wayInto } from '../service/testing'
import { which } from './find-chromium.mjs'
import { startHaproxy } from './start-haproxy'

/**
 * Without HAProxy on the machine the tests are skipped, and the hooks return early because there
 * is nothing to start or end.
 */
const hasProxy = Boolean(which('haproxy'))

let cells: Server[]
let proxy: ChildProcess
let port: number
/** What companies gave out that names them: one of each cell, and one that moved from the second to the first. */
let keys: Record<'a' | 'b' | 'moved', Keys>

beforeAll(async () => {
  if (!hasProxy) return
  cells = await Promise.all(['a', 'b'].map(openCell))
  port = await freePort()
  // Different first numbers put the two companies into the number ranges of different cells, which
  // is what lets a key tell its cell.
  const [a, b] = [0, IN_CELL].map(first =>
    openTestCompany({ settings: { VKX_FIRST_COMPANY: String(first) } }),
  ) as [TestCompany, TestCompany]
  // Founded in b, so that its number belongs to b although the company ends up in a.
  const moving = await wayInto(b).found('karim@textiles.test')
  // The keys must be made while the companies are still open, and those of the moving one before
  // it moves: they stand for what was handed out earlier and has to keep working.
  keys = {
    a: await keysOf(a, a.as('ayesha')),
    b: await keysOf(b, b.as('ayesha')),
    moved: await keysOf(b, moving),
  }
  b.office.companies.closeAll()
  b.office.settings.cells.set('a', '')
  const { line } = await moveAway(b.office, companyOf(moving.t) as number, 'a')
  for (const company of [a, b]) company.close()
  // The line from the move is what tells the proxy about the exception; the company's number alone
  // would lead to b.
  proxy = startHaproxy(placesAt(`127.0.0.1:${port}`), line)
  // Until the proxy listens, fetch rejects, and until it has a cell to ask, the answer isn't b;
  // both are tried again for up to a minute.
  await vi.waitFor(async () => expect(await cellFor({ path: '/' })).toBe('b'), { timeout: 60_000 })
})
afterAll(async () => {
  if (!hasProxy) return
  await end(proxy)
  for (const cell of cells) cell.closeAllConnections()
  // The last test has closed the second cell already; close doesn't throw for that, it would only
  // tell a callback.
  for (const cell of cells) cell.close()
})

const placesAt = (way: string) => {
  const [a, b] = cells.map(cell => `127.0.0.1:${portOf(cell)}`) as [string, string]
  return { VKX_WAY_IN: way, VKX_CELL_A: a, VKX_CELL_B: b }
}

type Keys = Awaited<ReturnType<typeof keysOf>>

/** As the service makes them. */
async function keysOf({ office, clock }: TestCompany, owner: ReturnType<TestCompany['as']>) {
  const number = companyOf(owner.t) as number
  const site = await owner.rpc('hiring.careers.get')
  const { slug } = await owner.rpc('hiring.careers.save', site)
  return new OuterCall(office, clock.now, { ip: '', device: '' }, '').enter(number, call => ({
    session: owner.t,
    key: makePrivateKey(call, 'sign-in', 'somebody', { hours: 1 }),
    receipt: makeReceiptKey(call, 'somebody', 'message 7'),
    file: linkTo(call, {
      ...{ id: randomText(), name: 'a.txt', mime: 'text/plain', size: 1, sha256: '', access: 'record' },
      ...{ owner: '', createdAt: '', updatedAt: '', rev: 1, seq: 1 },
    }).url,
    certificate: companyToken(number, 8),
    letter: companyToken(number, 12),
    site: slug,
    application: publicId(number),
    candidate: signInCandidate({ office, now: clock.now }, 'rina@mail.test'),
  }))
}

interface Sent {
  path: string
  body?: object | string
  headers?: Record<string, string>
}

/**
 * An empty t stands for somebody who isn't signed in, so that the company can be told only from
 * the arguments.
 */
const call = (t: string, fn: string, ...args: unknown[]) => ({ path: '/api', body: { t, fn, args } })

/** What people, their devices and other services send that names a company, by what it is. */
const WAYS: Record<string, (made: Keys) => Sent> = {
  'a call': ({ session }) => call(session, 'people.dir'),
  'a call whose words look like a key': ({ session }) =>
    call(session, 'search.all', 'rahim.chowdhurymohammad'),
  'a call of 2 MB': ({ session }) => call(session, 'docs.add', 'x'.repeat(2_000_000)),
  'a live stream': ({ session }) => ({ path: '/live/stream', body: { t: session, heard: 3 } }),
  'a question to the assistant': ({ session }) => ({
    path: '/vexo/run',
    body: { t: session, text: 'x'.repeat(100_000) },
  }),
  'the report of a fault': ({ session }) => ({
    path: '/api/client-errors',
    body: { t: session, kind: 'error' },
  }),
  'a sign-in link': ({ key }) => call('', 'auth.key', key),
  'a receipt of a push message': ({ receipt }) => call('', 'push.ack', receipt),
  'a button of a push message': ({ key }) => call('', 'push.act', key, 'approve'),
  'a certificate': ({ certificate }) => call('', 'train.cert.check', certificate),
  'a file': ({ file }) => ({ path: file }),
  'the check page of a letter': ({ letter }) => ({ path: linkAddress('', 'letter-check', letter) }),
  'a form on a website': ({ key }) => ({
    path: linkAddress('', 'enquiry-form', key),
    body: 'name=Rahim',
  }),
  'what a call service tells': ({ key }) => ({
    path: linkAddress('', 'call-results', key),
    body: { status: 'ended' },
  }),
  'a hook': ({ key }) => ({
    path: linkAddress('', 'tool-key', 'leads'),
    body: {},
    headers: { [SECRET_HEADER]: SECRET_BEGINS + key },
  }),
  'a calendar': ({ key }) => ({ path: `${linkAddress('', 'calendar-feed', key)}.ics` }),
  'an AI app': ({ key }) => ({ path: '/mcp', body: {}, headers: { authorization: `Bearer ${key}` } }),
  'the code of an AI app': ({ key }) => ({
    path: '/ai/token',
    body: `grant_type=authorization_code&code=${key}`,
  }),
  'its next key': ({ key }) => ({
    path: '/ai/token',
    body: `refresh_token=${key}&grant_type=refresh_token`,
  }),
  'an AI app that writes it small': ({ key }) => ({
    path: '/mcp',
    body: {},
    headers: { authorization: `bearer ${key}` },
  }),
  'an AI app that is taken out': ({ key }) => ({ path: '/ai/revoke', body: `token=${key}` }),
  'a careers page': ({ site }) => ({ path: `/careers/${site}` }),
  'a job': ({ site }) => ({ path: `/jobs/${site}/accountant?src=fb` }),
  'a look at a job': ({ site }) => call('', 'cand.job', site, 'accountant'),
  'applying, signed in elsewhere': ({ site }) => call(keys.a.candidate, 'cand.apply', site),
  'an application': ({ application }) => ({ path: `/apply/${application}` }),
  'an answer in it': ({ application }) => call(keys.a.candidate, 'cand.answer', application),
}

test.runIf(hasProxy).each(Object.entries(WAYS))(
  '%s finds its cell, also where the company moved',
  async (_, way) => {
    // Each way is sent three times, once with the keys of each company. The third expects a,
    // although its keys were made in b.
    const found = [keys.a, keys.b, keys.moved].map(made => cellFor(way(made)))
    expect(await Promise.all(found)).toEqual(['a', 'b', 'a'])
  },
)

test.runIf(hasProxy)('a candidate comes to the cell where they signed in', async () => {
  // This call names no company, only the candidate's token, so the token alone decides. When they
  // apply to a site, as in the ways above, the site decides instead.
  const found = [keys.a, keys.b].map(({ candidate }) => cellFor(call(candidate, 'cand.me')))
  expect(await Promise.all(found)).toEqual(['a', 'b'])
})

test.runIf(hasProxy)(
  'who names no company comes to the newest cell, and nobody to the door between cells',
  async () => {
    // These steps of signing in go to the newest cell even when a session of cell a comes along,
    // so the function's name has to count for more than the token.
    for (const t of ['', keys.a.session])
      for (const fn of ['auth.continue', 'auth.verify', 'auth.signup.verify', 'auth.signup.finish'])
        expect(await cellFor({ path: '/api', body: { ...SIGN_IN, t, fn } })).toBe('b')
    expect(await cellFor({ path: '/ai/register', body: { redirect_uris: [] } })).toBe('b')
    for (const file of ['/assets/pdf.worker.min-BF88DVC8.js', '/sounds/a.mp3', '/app/android.json'])
      expect(await cellFor({ path: file })).toBe('b')
    // An empty name means that the answer wasn't a success. The second path makes sure that a
    // query doesn't get round the rule.
    for (const path of ['/cell', '/cell?x=1'])
      expect(await cellFor({ path, body: {}, headers: { authorization: 'Bearer secret' } })).toBe('')
  },
)

test.runIf(hasProxy)('no call goes out on a line whose cell may have been lost since', async () => {
  // Holds the sockets on which the cells receive the requests; a line used twice counts once, so
  // three requests must leave three.
  const lines = new Set<unknown>()
  // the proxy also asks each cell now and then whether it is well
  for (const cell of cells)
    cell.on('request', ({ socket, url }) => url?.startsWith('/careers/') && lines.add(socket))
  // Offers to keep one line open to the proxy, as a browser does, so that reuse towards the cell
  // would have its chance to show.
  const browser = new Agent({ keepAlive: true, maxSockets: 1 })
  for (let n = 0; n < 3; n++) {
    const asked = request({ port, host: '127.0.0.1', path: `/careers/${keys.a.site}`, agent: browser }).end()
    const [answer] = await once(asked, 'response')
    // The answer must be read to its end: only then does the agent free its single socket, and
    // without that the next request would wait forever.
    await once(answer.resume(), 'end')
  }
  browser.destroy()
  expect(lines.size).toBe(3)
})

test.runIf(hasProxy && which('openssl'))('browsers share one line for all their tabs by HTTPS', async () => {
  mkdirSync('dist', { recursive: true })
  const folder = mkdtempSync('dist/certificate-')
  const [key, certificate, both] = ['key', 'certificate', 'both.pem'].map(name => join(folder, name)) as [
    string,
    string,
    string,
  ]
  const made = ['-x509', '-newkey', 'rsa:2048', '-nodes', '-subj', '/CN=localhost']
  execFileSync('openssl', ['req', ...made, '-keyout', key, '-out', certificate], { stdio: 'ignore' })
  // HAProxy is given one file that holds both the private key and the certificate.
  writeFileSync(both, readFileSync(key, 'utf8') + readFileSync(certificate, 'utf8'))
  const port = await freePort()
  const withHttps = startHaproxy(placesAt(`127.0.0.1:${port} ssl crt ${join(process.cwd(), both)}`))
  // Opens a TLS line that offers both protocols and returns the one the proxy chose. The
  // certificate is self-signed, so it isn't verified; an error rejects, which lets the wait below
  // try again while the proxy starts.
  const agreed = () =>
    new Promise((resolve, reject) => {
      const ALPNProtocols = ['h2', 'http/1.1']
      const line = connect({ port, host: '127.0.0.1', ALPNProtocols, rejectUnauthorized: false }, () => {
        resolve(line.alpnProtocol)
        line.destroy()
      }).on('error', reject)
    })
  await vi.waitFor(async () => expect(await agreed()).toBe('h2'), { timeout: 60_000 })
  await end(withHttps)
  rmSync(folder, { recursive: true })
})

test.runIf(hasProxy)('another cell serves pages and sign-in while the newest is away', async () => {
  const newest = cells[1] as Server
  // Closing stops new lines, and closing the connections drops those kept open, over which the
  // proxy could otherwise still reach the cell.
  newest.close()
  newest.closeAllConnections()
  // a line that led to the one that went may close: browsers send it again on another
  const signIn = () => cellFor({ path: '/api', body: SIGN_IN })
  // One retry is allowed, for a request that went out on a dying line; a second failure fails the
  // test.
  expect(await signIn().catch(signIn)).toBe('a')
  // Pages move to a only once the proxy has noticed that b is gone, so this waits.
  await vi.waitFor(async () => expect(await cellFor({ path: '/' })).toBe('a'), { timeout: 60_000 })
  expect(await cellFor(call(keys.a.session, 'people.dir'))).toBe('a')
  // A company of the lost cell gets no answer at all, rather than one from a cell that doesn't
  // hold it.
  expect(await cellFor(call(keys.b.session, 'people.dir'))).toBe('')
})

const SIGN_IN = { t: '', fn: 'auth.continue', args: ['rahim.chowdhury@padma.example'] }

/**
 * Returns the name of the cell that answered, or an empty string when the answer isn't a success.
 * Objects go out as JSON and strings as they are; anything with a body is a POST.
 */
async function cellFor({ path, body, headers }: Sent) {
  const response = await fetch(`http://127.0.0.1:${port}${path}`, {
    method: body ? 'POST' : 'GET',
    headers,
    body: typeof body === 'object' ? JSON.stringify(body) : body,
  })
  const { cell, size } = response.ok ? await response.json() : { cell: '', size: 0 }
  // Shows that the proxy passed the whole body on, which matters for the call of 2 MB. The length
  // in characters equals the bytes received only as long as the bodies are plain ASCII.
  if (cell && typeof body === 'object') expect(size).toBe(JSON.stringify(body).length)
  return cell
}

/** Answers with its name, and how much came in. */
async function openCell(cell: string) {
  const server = createServer(async (request, response) => {
    let size = 0
    for await (const piece of request) size += piece.length
    response.end(JSON.stringify({ cell, size }))
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  return server
}

/**
 * Listens briefly to learn a free port and waits until it is closed, so that HAProxy can bind it.
 */
async function freePort() {
  const server = createSocketServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await new Promise(resolve => server.close(resolve))
  return port
}

const portOf = (server: Server) => (server.address() as AddressInfo).port

/**
 * Listens for the exit before killing, and returns once the process is gone. One that had already
 * ended would keep this waiting.
 */
async function end(process: ChildProcess) {
  const ended = once(process, 'exit')
  process.kill()
  await ended
}
