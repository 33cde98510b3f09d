import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { auth, type OAuthClientProvider } from '@modelcontextprotocol/sdk/client/auth.js'
import { Client } from '@modelcontextprotocol/sdk/client/index.js'
import { StreamableHTTPClientTransport } from '@modelcontextprotocol/sdk/client/streamableHttp.js'
import type { OAuthClientInformationMixed, OAuthTokens } from '@modelcontextprotocol/sdk/shared/auth.js'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { crewOfOne } from '../kernel/crew'
import { createService } from '../kernel/server'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'

const HOME = 'http://localhost:53111/callback'

let company: StaffedCompany
let service: ReturnType<typeof createService>
let origin: string

beforeEach(async () => {
  company = openStaffedCompany()
  const { office, clock } = company
  const port = await freePort()
  origin = `http://localhost:${port}`
  office.settings.origin = origin
  service = createService({
    ...{ crew: crewOfOne(office), modules: office.modules, client: '', settings: office.settings },
    now: () => clock.now.getTime(),
  })
  await once(service.server.listen(port), 'listening')
})
afterEach(async () => {
  await service.close()
  company.close()
})

async function freePort() {
  const probe = createServer().listen(0)
  await once(probe, 'listening')
  const { port } = probe.address() as AddressInfo
  probe.close()
  await once(probe, 'close')
  return port
}

/** An app as its makers would build it, whose person answers what VexoKX asks them. */
function app(who: string, { answer = 'write' as 'write' | 'read' | 'deny', scope = 'read write' } = {}) {
  let known: OAuthClientInformationMixed | undefined
  let tokens: OAuthTokens | undefined
  let verifier = ''
  let asked: Record<string, string> = {}
  const provider: OAuthClientProvider = {
    redirectUrl: HOME,
    clientMetadata: { client_name: 'Claude Code', redirect_uris: [HOME], scope },
    clientInformation: () => known,
    saveClientInformation(information) {
      known = information
    },
    tokens: () => tokens,
    saveTokens(given) {
      tokens = given
    },
    codeVerifier: () => verifier,
    saveCodeVerifier(made) {
      verifier = made
    },
    state: () => 'state & more',
    redirectToAuthorization(url) {
      asked = Object.fromEntries(url.searchParams)
    },
  }
  const serverUrl = `${origin}/mcp`
  const client = new Client({ name: 'test', version: '1' })
  return {
    client,
    provider,
    tokens: () => tokens as Required<OAuthTokens>,
    request: () => asked,
    begin: () => auth(provider, { serverUrl }),
    finish: (authorizationCode: string) => auth(provider, { serverUrl, authorizationCode }),
    /** signs in and connects */
    async connect() {
      await auth(provider, { serverUrl })
      const { redirect } = await company.as(who).rpc('ai.consent.answer', asked, answer)
      const back = new URL(redirect)
      await auth(provider, {
        serverUrl,
        authorizationCode: back.searchParams.get('code') ?? '',
        iss: back.searchParams.get('iss') ?? '',
      } as never)
      await client.connect(new StreamableHTTPClientTransport(new URL(serverUrl), { authProvider: provider }))
      return this
    },
    async use(name: string, values: Record<string, unknown> = {}) {
      const { content, isError } = await client.callTool({ name, arguments: values })
      const [{ text } = { text: '' }] = content as { text: string }[]
      return isError ? `refused: ${text}` : text
    },
  }
}

test('an app signs in as its standard says, and has the tools of its person', async () => {
  const claude = app('rafi')
  expect(await claude.begin()).toBe('REDIRECT')
  const rafi = company.as('rafi')
  expect(await rafi.rpc('ai.consent.get', claude.request())).toMatchObject({
    ...{ app: 'An app on this computer', clientName: 'Claude Code', loopback: true, host: 'localhost:53111' },
    ...{ writes: true, asked: 'write', me: { name: 'Rafi Islam', role: 'member' }, blocked: '' },
  })
  await claude.connect()

  const { tools } = await claude.client.listTools()
  const names = tools.map(({ name }) => name)
  expect(names).toEqual(expect.arrayContaining(['leave_left', 'leave_request', 'approval_answer']))
  expect(names).not.toContain('money_cash')
  expect(tools.find(({ name }) => name === 'leave_left')?.annotations).toMatchObject({ readOnlyHint: true })
  expect(await claude.use('person_manager', { who: 'me' })).toContain(`${origin}/?go=people.profile&id=`)
  expect(await claude.use('money_cash')).toMatch(/^refused/)

  const { connections } = await rafi.rpc('ai.overview')
  expect(connections).toMatchObject([{ app: 'An app on this computer', access: 'write', calls: 1, mine: true }])
  expect((await rafi.rpc('ai.log', 'claude', {})).items).toMatchObject([{ kind: 'read', ok: true }])
})
