import type { Role } from '../access'
import type { ModelPrice, ModelUsage, RecentQuestion } from '../assistant/settings'
import type { DaySpan } from './methods'

/** Figures of which days, of one company or, with an empty id, of all. */
export interface VexoOpsQuestion extends DaySpan {
  company: string
}

/** How the assistant is used in all companies, and what holds for each of them. */
export interface VexoOpsReport {
  /** those that the service can ask, as VKX_MODELS lists them; without one, the built-in rules answer */
  models: { id: string; name: string; provider: string }[]
  /** of the days and companies that were asked about */
  month: VexoOpsTotals
  /** of the calendar month, all companies together */
  thisMonth: { usd: number; searches: number }
  /** models can look things up on the web (VKX_WEB_SEARCH) */
  searchesWeb: boolean
  all: { id: string; name: string }[]
  /** `calls` counts questions; of long stretches a row is a month, by its first day */
  days: { day: string; usd: number; calls: number; errors: number }[]
  /** this month, all companies together */
  byModel: ModelUsage
  /** most spent first; `calls` counts questions */
  companies: { id: string; name: string; usd: number; calls: number; people: number; errors: number }[]
  /** most spent first; `calls` counts those of models */
  people: VexoOpsPerson[]
  recent: RecentQuestion[]
  errors: { at: string; company: string; model: string; kind: string; error: string }[]
  platform: VexoPlatform
}

interface VexoOpsTotals {
  usd: number
  questions: number
  /** of models */
  calls: number
  companies: number
  people: number
  input: number
  output: number
  fallbacks: number
  /** calls of models that failed */
  errors: number
  /** of the web */
  searches: number
}

interface VexoOpsPerson {
  id: string
  name: string
  company: string
  role: Role
  usd: number
  questions: number
  calls: number
  tokens: number
}

/** What holds for the assistant in every company. */
export interface VexoPlatform {
  /** off: nobody can ask it anything */
  on: boolean
  /** ids of models; the first two of the list until others are chosen */
  model: string
  fallback: string
  /** answers questions where `smart` is on; empty for none */
  quick: string
  smart: boolean
  /** a month, in US dollars, all companies together; 0: nothing may be spent */
  monthCapUsd: number
  /** for each company, a month; 0: only the ceiling above holds */
  companyCapUsd: number
  /** how often models may search the web: all companies in a month, and each person on a day; 0: never */
  research: { monthly: number; perPersonDay: number }
  /** companies may choose another model than the main one */
  offers: boolean
  openTo: 'everyone' | 'allowed'
  /** the companies on the list */
  allow: string[]
  prices: Record<string, ModelPrice>
  /** a save from an older copy is refused */
  rev: number
}

/** Whether the models answer; a `note` alone where none is connected. */
export type ModelPing = { main: PingedModel; fallback?: PingedModel } | { note: string }

export interface PingedModel {
  model: string
  ok: boolean
  /** what went wrong */
  note: string
}
