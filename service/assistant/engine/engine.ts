import type { VexoQuestion, VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'
import type { Skill } from '../../kernel/skill'

/** What thinks behind the assistant: the built-in rules, or a model once one is configured. The run does what it says. */
export interface Engine {
  /** as usage names it */
  model: string
  /** what comes next in a conversation; called again with the results, until it uses nothing more */
  complete(turn: Turn): AsyncIterable<Piece>
}

export interface Turn {
  messages: Said[]
  /** what this person may have done */
  skills: Skill[]
  gone?: AbortSignal | undefined
}

export type Said =
  | { who: 'person'; text: string; page?: VexoPage & { screen?: string }; task?: VexoTask }
  | { who: 'vexo'; text: string; uses?: Use[] }
  /** what came of a use: what was found, that it was done, why it was refused, or what is still to be said */
  | { who: 'skill'; use: string; text: string; failed?: true }

export type Piece =
  | { text: string }
  | { use: Use }
  /** it needs to know this before it goes on */
  | { ask: VexoQuestion[] }
  | { spent: Spent }

export interface Use {
  id: string
  skill: string
  /** as people or the model wrote them; `readValues` finds out whom and what they mean */
  values: Record<string, unknown>
}

/** Tokens of one call. */
export interface Spent {
  input: number
  output: number
  cached: number
}
