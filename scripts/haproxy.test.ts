import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import { type AddressInfo, createServer as createSocketServer } from 'node:net'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { linkAddress } from '../model/outside-links'
import { companyToken, IN_CELL, publicId, publicNumber } from '../service/kernel/ids'
import { which } from './find-chromium.mjs'

const hasProxy = Boolean(which('haproxy'))

/** In the first cell, and in the second. */
const COMPANIES = { a: 7, b: IN_CELL + 7 }

let cells: Server[]
let proxy: ChildProcess
let port: number
/** As in the docs, after the second cell's first company moved to the first cell. */
let config: string

beforeAll(async () => {
  if (!hasProxy) return
  cells = await Promise.all(['a', 'b'].map(openCell))
  const [a, b] = cells.map(cell => `127.0.0.1:${portOf(cell)}`)
  port = await freePort()
  const env = { ...process.env, VKX_WAY_IN: `127.0.0.1:${port}`, VKX_CELL_A: a, VKX_CELL_B: b }
  mkdirSync('dist', { recursive: true })
  config = mkdtempSync('dist/haproxy-')
  cpSync('docs/haproxy', config, { recursive: true })
  const map = join(config, 'cells.map')
  writeFileSync(map, `^(10000|id:01000000|site:moved--1)$ a\n${readFileSync(map, 'utf8')}`)
  proxy = spawn('haproxy', ['-db', '-f', join(config, 'haproxy.cfg')], { env, stdio: 'ignore' })
  await vi.waitFor(async () => expect(await cellFor({ path: '/' })).toBe('b'), { timeout: 60_000 })
})
afterAll(async () => {
  if (!hasProxy) return
  const ended = once(proxy, 'exit')
  proxy.kill()
  await ended
  rmSync(config, { recursive: true })
  for (const cell of cells) cell.closeAllConnections()
  for (const cell of cells) cell.close()
})

interface Sent {
  path: string
  body?: object | string
  headers?: Record<string, string>
}

/** What people, their devices and other services send that names a company, by what it is. */
const sent = (company: number): Record<string, Sent> => {
  const key = companyToken(company)
  const uuid = publicId(company)
  const site = company < IN_CELL ? 'padma' : 'padma--1'
  const call = (t: string, fn: string, ...args: unknown[]) => ({ path: '/api', body: { t, fn, args } })
  const pathOf = (link: Parameters<typeof linkAddress>[1]) => linkAddress('', link, key)
  return {
    'a call': call(key, 'people.dir'),
    'a call whose words look like a key': call(key, 'search.all', 'rahim.chowdhurymohammad'),
    'a call of 2 MB': call(key, 'docs.add', 'x'.repeat(2_000_000)),
    'a live stream': { path: '/live/stream', body: { t: key, heard: 3 } },
    'a question to the assistant': { path: '/vexo/run', body: { t: key, text: 'x'.repeat(100_000) } },
    'the report of a fault': { path: '/api/client-errors', body: { t: key, kind: 'error' } },
    'a sign-in link': call('', 'auth.key', key),
    'a receipt of a push message': call('', 'push.ack', key),
    'a certificate': call('', 'train.cert.check', companyToken(company, 8)),
    'a file': { path: `/f/${key}?e=1&s=x` },
    'the check page of a letter': { path: pathOf('letter-check') },
    'a form on a website': { path: pathOf('enquiry-form'), body: 'name=Rahim' },
    'what a call service tells': { path: pathOf('call-results'), body: { status: 'ended' } },
    'a hook': { path: '/in/hooks/leads', body: {}, headers: { 'x-vexokx-secret': `vkx_in_${key}` } },
    'a calendar': { path: `${pathOf('calendar-feed')}.ics` },
    'an AI app': { path: '/mcp', body: {}, headers: { authorization: `Bearer ${key}` } },
    'the code of an AI app': { path: '/ai/token', body: `grant_type=authorization_code&code=${key}` },
    'its next key': { path: '/ai/token', body: `refresh_token=${key}&grant_type=refresh_token` },
    'an AI app that writes it small': { path: '/mcp', body: {}, headers: { authorization: `bearer ${key}` } },
    'an AI app that is taken out': { path: '/ai/revoke', body: `token=${key}` },
    'a careers page': { path: `/careers/${site}` },
    'a job': { path: `/jobs/${site}/accountant?src=fb` },
    'a look at a job': call('', 'cand.job', site, 'accountant'),
    'applying, signed in elsewhere': call(`c_${publicNumber(0)}${'f'.repeat(56)}`, 'cand.apply', site),
    'an application': { path: `/apply/${uuid}` },
    'an answer in it': call(`c_${publicNumber(0)}${'f'.repeat(56)}`, 'cand.answer', uuid),
    'a candidate': call(`c_${publicNumber(company)}${'f'.repeat(56)}`, 'cand.me'),
  }
}

test.runIf(hasProxy).each(Object.keys(sent(1)))('%s finds its cell', async what => {
  for (const [cell, company] of Object.entries(COMPANIES))
    expect(await cellFor(sent(company)[what] as Sent)).toBe(cell)
})

test.runIf(hasProxy)(
  'who names no company comes to the newest cell, and nobody to the door between cells',
  async () => {
    for (const t of ['', companyToken(COMPANIES.a)])
      for (const fn of ['auth.continue', 'auth.verify', 'auth.signup.verify', 'auth.signup.finish'])
        expect(await cellFor({ path: '/api', body: { ...SIGN_IN, t, fn } })).toBe('b')
    expect(await cellFor({ path: '/ai/register', body: { redirect_uris: [] } })).toBe('b')
    for (const path of ['/cell', '/cell?x=1'])
      expect(await cellFor({ path, body: {}, headers: { authorization: 'Bearer secret' } })).toBe('')
  },
)

test.runIf(hasProxy)('a company that moved takes along what is its own, and no candidates', async () => {
  const { 'a call': call, 'an application': application, 'a candidate': candidate } = sent(IN_CELL)
  expect(await cellFor(call as Sent)).toBe('a')
  expect(await cellFor(application as Sent)).toBe('a')
  expect(await cellFor({ path: '/careers/moved--1' })).toBe('a')
  expect(await cellFor(candidate as Sent)).toBe('b')
})

test.runIf(hasProxy)('another cell serves pages and sign-in while the newest is away', async () => {
  const newest = cells[1] as Server
  newest.close()
  newest.closeAllConnections()
  expect(await cellFor({ path: '/api', body: SIGN_IN })).toBe('a')
  await vi.waitFor(async () => expect(await cellFor({ path: '/' })).toBe('a'), { timeout: 60_000 })
  expect(await cellFor(sent(COMPANIES.a)['a call'] as Sent)).toBe('a')
  expect(await cellFor(sent(COMPANIES.b)['a call'] as Sent)).toBe('')
})

const SIGN_IN = { t: '', fn: 'auth.continue', args: ['rahim.chowdhury@padma.example'] }

async function cellFor({ path, body, headers }: Sent) {
  const response = await fetch(`http://127.0.0.1:${port}${path}`, {
    method: body ? 'POST' : 'GET',
    headers,
    body: typeof body === 'object' ? JSON.stringify(body) : body,
  })
  const { cell, size } = response.ok ? await response.json() : { cell: '', size: 0 }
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

async function freePort() {
  const server = createSocketServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await new Promise(resolve => server.close(resolve))
  return port
}

const portOf = (server: Server) => (server.address() as AddressInfo).port
