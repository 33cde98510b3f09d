import type { Role } from '../access'
import type { VexoMode } from './conversation'

/** What a company decided about its assistant. */
export interface VexoCompanySettings {
  on: boolean
  /** a month, in US dollars; 0 sets no limit of its own */
  capUsd: number
  roles: Record<Role, VexoLevelRule>
  /** the model behind it */
  engine: string
  /** a save from an older copy is refused */
  rev: number
}

export interface VexoLevelRule {
  mode: VexoMode
  /** for each person at that level, a month */
  capUsd: number
}

export interface VexoSettingsQuestion {
  from: string
  to: string
  /** empty for all */
  role: Role | ''
  /** empty for everybody */
  person: string
}

export interface VexoSettingsAnswer {
  company: VexoCompanySettings
  canEdit: boolean
  ready: boolean
  maxCompanyUsd: number
  engines: VexoEngine[]
  /** the engine that answers now */
  inUse: string
  usage: VexoUsage
  byModel?: ModelUsage
}

export interface VexoEngine {
  id: string
  name: string
  maker: string
  about: string
  /** the recommended one */
  best: boolean
  available: boolean
  /** US dollars for a typical question */
  perQuestion: number
  price: ModelPrice
}

/** US dollars for a million tokens. */
export interface ModelPrice {
  input: number
  output: number
  cachedInput?: number
}

export interface VexoUsage {
  month: {
    usd: number
    questions: number
    threads: number
    people: number
    errors: number
    fallbacks: number
    input: number
    output: number
  }
  thisMonth?: { usd: number }
  lastMonth?: { usd: number }
  /** `calls` counts questions */
  days: { day: string; usd: number; calls: number }[]
  roles: { role: Role; usd: number; calls: number; people: number }[]
  people: { id: string; name: string; role: Role; usd: number; calls: number; tokens: number }[]
  users: { id: string; name: string }[]
  /** the newest of them */
  recent: RecentQuestion[]
  actions: VexoChange[]
  /** there are earlier changes than those listed */
  hasMoreActions: boolean
}

export interface RecentQuestion {
  id: string
  at: string
  name: string
  company?: string
  kind: string
  usd: number
  /** its steps */
  calls: number
  ms: number
}

/** One change that the assistant made. */
export interface VexoChange {
  at: string
  name: string
  action: string
  kind: 'change' | 'danger'
  ok: boolean
  error?: string
  /** approved on a card */
  confirmed: boolean
  /** ran without one, as the person had chosen */
  auto: boolean
}

/** What each model cost this month. */
export interface ModelUsage {
  models: ModelSpend[]
  days: { day: string; model: string; usd: number }[]
  kinds: { model: string; kind: string; usd: number }[]
}

export interface ModelSpend {
  model: string
  usd: number
  prevUsd: number
  inUse: boolean
  questions: number
  calls: number
  input: number
  output: number
  cached: number
  /** on average, for a call */
  ms: number
  fallbacks: number
  errors: number
  /** none for a model that is offered no more */
  price?: ModelPrice
}
