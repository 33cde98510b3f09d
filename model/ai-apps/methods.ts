import type { Role } from '../access'
import type { Seen } from '../as-seen'
import type { Pair } from '../assistant/conversation'
import type { ServiceAnswer, ServiceMessage } from '../kernel/service-message'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { AiAccessLevel, AiAppId } from './ai-apps'

export interface AiAppMethods {
  'ai.overview'(): AiOverview
  /** for owners: what others connected, the latest used first */
  'ai.connections'(app: AiAppId, asked: PageAsked): Page<AiAppConnection>
  /** what an app did, the newest first: for owners everybody's, else the caller's own */
  'ai.log'(app: AiAppId, asked: PageAsked): Page<AiActivityEntry>
  /** for apps: has what they may not do by themselves wait for their person */
  'ai.hold'(held: AiHeld): { text: string; failed?: boolean }
  'ai.confirm.decide'(waiting: string, yes: boolean): void
  'ai.revoke'(connection: string): void
  'ai.settings.save'(limits: AiLimits): void
  'ai.client.list'(): AiClient[]
  'ai.client.create'(app: 'gemini'): AiClientCredentials
  'ai.client.remove'(id: string): void
  'ai.consent.get'(request: Record<string, string>): AiConsentRequest
  'ai.consent.answer'(request: Record<string, string>, answer: AiAccess | 'deny'): { redirect: string }
  /** what the apps themselves ask, each at an address of its own and as their standards say */
  'ai.standard.resource'(message: ServiceMessage): ServiceAnswer
  'ai.standard.issuer'(message: ServiceMessage): ServiceAnswer
  'ai.standard.register'(message: ServiceMessage): ServiceAnswer
  'ai.standard.token'(message: ServiceMessage): ServiceAnswer
  'ai.standard.revoke'(message: ServiceMessage): ServiceAnswer
}

/** Methods with an address of their own. */
export interface AiAppStreams {
  '/mcp'(message: ServiceMessage): Iterable<ServiceAnswer> | AsyncIterable<ServiceAnswer>
}

export const aiAppTraits = {
  'ai.connections': 'read',
  'ai.log': 'read',
  'ai.consent.get': 'read anew',
} as const satisfies Traits<AiAppMethods>

/** What an app may do: change things as well, or only read. */
export type AiAccess = 'write' | 'read'

export interface AiLimits {
  /** who may connect */
  access: AiAccessLevel
  /** connections may change things; without it every one only reads */
  writes: boolean
}

export interface AiOverview extends AiLimits {
  /** the caller's own */
  connections: AiAppConnection[]
  /** for owners: how many connections others have, by the app under which they stand */
  others: Partial<Record<AiAppId, number>>
  waiting: AiWaitingAction[]
  /** why the caller can't connect an app now; empty where they can */
  blocked: string
  /** the address that apps connect to */
  url: string
  owner: boolean
  company: string
}

export interface AiAppConnection {
  id: string
  app: string
  person: string
  access: AiAccess
  connected: string
  /** empty for never */
  lastUsed: string
  calls: number
  mine: boolean
}

/** Calls that wait for a yes, each exactly as it will be made. */
export interface AiHeld {
  title: string
  acts: {
    fn: string
    args: unknown[]
    title: string
    details: Pair[]
    kind: 'change' | 'danger'
    /** what that goes by, where it may move on before the yes */
    seen?: Seen | undefined
  }[]
}

/** What an app asked for, and a person must say yes to. */
export interface AiWaitingAction {
  id: string
  app: string
  title: string
  shown: Pair[]
  /** in place of that, several things at once */
  batch?: { title: string; details: Pair[] }[]
}

export interface AiActivityEntry {
  id: string
  app: string
  /** the method that was called */
  action: string
  ok: boolean
  error: string
  kind: 'danger' | 'change' | 'read'
  person: string
  at: string
}

export interface AiClient {
  id: string
  created: string
  inUse: boolean
}

export interface AiClientCredentials {
  clientId: string
  clientSecret: string
  authorizationUrl: string
  tokenUrl: string
  scopes: string
}

/** An app wants to act for whoever is signed in. */
export type AiConsentRequest =
  | { back: string }
  | { error: string }
  | {
      app: string
      /** what a local app calls itself, which nobody can check */
      clientName: string
      loopback: boolean
      /** where they return to */
      host: string
      /** the company lets apps change things */
      writes: boolean
      asked: AiAccess
      me: { name: string; role: Role }
      company: string
      blocked: string
    }
