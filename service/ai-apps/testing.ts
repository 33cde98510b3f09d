import { auth, type OAuthClientProvider } from '@modelcontextprotocol/sdk/client/auth.js'
import { Client } from '@modelcontextprotocol/sdk/client/index.js'
import { StreamableHTTPClientTransport } from '@modelcontextprotocol/sdk/client/streamableHttp.js'
import type { OAuthClientInformationMixed, OAuthTokens } from '@modelcontextprotocol/sdk/shared/auth.js'
import type { TestCompany } from '../testing'

interface Kept {
  client?: OAuthClientInformationMixed
  tokens?: OAuthTokens
  verifier: string
  /** where its person says yes or no */
  asks: URL
}

/** Where an app on somebody's own computer waits for them. */
export const HOME = 'http://localhost:53111/callback'

/** An app on somebody's computer, whose request they answer. */
export async function connectedApp(
  company: Pick<TestCompany, 'as'>,
  origin: string,
  who: string,
  answer: 'write' | 'read' = 'write',
) {
  const app = outsideApp(origin, HOME, 'Claude Code')
  await app.signIn()
  const asked = Object.fromEntries(app.kept.asks.searchParams)
  await app.connect(new URL((await company.as(who).rpc('ai.consent.answer', asked, answer)).redirect))
  return app
}

/** An outside app as its makers would build it, which people return to at `home`. */
export function outsideApp(origin: string, home: string, name: string) {
  const serverUrl = `${origin}/mcp`
  const kept: Kept = { verifier: '', asks: new URL(origin) }
  const keep = (more: Partial<Kept>) => void Object.assign(kept, more)
  const provider: OAuthClientProvider = {
    redirectUrl: home,
    clientMetadata: { client_name: name, redirect_uris: [home] },
    clientInformation: () => kept.client,
    saveClientInformation: client => keep({ client }),
    tokens: () => kept.tokens,
    saveTokens: tokens => keep({ tokens }),
    codeVerifier: () => kept.verifier,
    saveCodeVerifier: verifier => keep({ verifier }),
    state: () => 'state & more',
    redirectToAuthorization: asks => keep({ asks }),
  }
  const client = new Client({ name, version: '1' })
  return {
    client,
    kept,
    /** asks to be let in, or for new keys once it was */
    signIn: () => auth(provider, { serverUrl }),
    /** goes on once its person is back */
    async connect(back: URL) {
      const [authorizationCode, iss] = ['code', 'iss'].map(part => back.searchParams.get(part) ?? '')
      await auth(provider, { serverUrl, authorizationCode, iss } as Parameters<typeof auth>[1])
      await client.connect(new StreamableHTTPClientTransport(new URL(serverUrl), { authProvider: provider }))
    },
    /** what it reads of a tool */
    async use(tool: string, values: Record<string, unknown> = {}) {
      const { content, isError } = await client.callTool({ name: tool, arguments: values })
      const [{ text } = { text: '' }] = content as { text: string }[]
      return isError ? `refused: ${text}` : text
    },
  }
}
