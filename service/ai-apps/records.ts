import type { AiAppId } from '../../model/ai-apps/ai-apps'
import type { AiAccess, AiActivityEntry, AiHeld, AiLimits } from '../../model/ai-apps/methods'
import { seenWith } from '../kernel/rights'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

/** An outside app that acts for somebody. Its keys lie with the private ones, as hashes. */
export interface Connection {
  personId: string
  app: string
  /** the app under which it stands on the page */
  under: AiAppId
  /** the hash of the id with which the app signed in */
  client: string
  access: AiAccess
  connected: string
  /** empty for never */
  lastUsed: string
  calls: number
}

export const Connections = kind<Connection>('ai_connection', {
  area: 'ai-apps',
  scoped: true,
  seenBy: call => (call.me.role === 'owner' ? {} : { personId: call.me.id }),
  about: 'personId',
  columns: ['personId', 'under', 'client', 'lastUsed'],
  indexes: [['personId', 'client'], ['under', 'lastUsed'], ['client']],
})

/** Credentials that an owner made, for apps that can't register by themselves. The record's id is the hash of the client id. */
export const Clients = kind<{ shown: string; secret: string; created: string }>('ai_client', {
  area: 'ai-apps',
  seenBy: call => (call.me.role === 'owner' ? {} : { any: [] }),
  download: false,
  columns: ['created'],
})

/** What an app may not do by itself, with exactly what will be done once its person says yes. */
export interface Held {
  personId: string
  connection: string
  app: string
  /** tells whether the app asks for the same again */
  what: string
  title: string
  acts: AiHeld['acts']
  at: string
  /** missing of those from before it was noted */
  answeredAt?: string
  state: 'waiting' | 'approved' | 'running' | 'done' | 'failed' | 'declined'
  error?: string
  /** the app knows how it ended: whoever asks for the same after that wants it once more */
  isTold?: true
}

export const HeldActions = kind<Held>('ai_waiting', {
  area: 'ai-apps',
  scoped: true,
  // it quotes what they write to others: an owner who looks at the app as them reads none of it
  seenBy: call => (call.actor?.id === call.me.id ? { personId: call.me.id } : { any: [] }),
  about: 'personId',
  columns: ['personId', 'connection', 'what', 'state', 'at'],
  indexes: [['personId', 'state', 'at'], ['connection', 'what', 'at'], ['connection', 'state', 'at'], ['at']],
  download: false,
})

interface Logged extends Omit<AiActivityEntry, 'id' | 'person'> {
  personId: string
  under: AiAppId
}

/** What apps did, for as long as the page says. */
export const Activity = kind<Logged>('ai_log', {
  area: null,
  seenBy: call => (call.me.role === 'owner' ? {} : { personId: call.me.id }),
  about: 'personId',
  columns: ['personId', 'under', 'at'],
  indexes: [['personId', 'under', 'at'], ['under', 'at'], ['at']],
})

export const Limits = kind<AiLimits>('ai_limits', {
  area: 'ai-apps',
  seenBy: seenWith('guest'),
  history: true,
  opens: ['access'],
})

export const aiLimits = single<AiLimits>(Limits, 'limits', { access: 'everyone', writes: true })
