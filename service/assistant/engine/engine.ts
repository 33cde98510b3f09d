import type { VexoQuestion, VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'
import type { FiguresApart } from '../../kernel/figure'
import type { Skill } from '../../kernel/skill'

/** What thinks behind the assistant: the built-in rules, or a model once one is configured. The run does what it says. */
export interface Engine {
  /** as usage names it */
  model: string
  /** it may take a request for another: nothing it understood is sent, deleted or paid without a yes */
  mayMisread?: true
  /** what comes next in a conversation; called again with the results, until it uses nothing more */
  complete(turn: Turn): AsyncIterable<Piece>
}

export interface Turn {
  messages: Said[]
  /** what this person may have done */
  skills: Skill[]
  /** what waits for their yes in this conversation */
  cards?: WaitingCard[]
  gone?: AbortSignal | undefined
}

export interface WaitingCard {
  id: string
  /** what put it there: one use may have put up several */
  use: string
  title: string
  /** all else that stands on it */
  details: string
  /** the same as it reads there: "For: Your team" */
  lines?: string[]
}

export type Said =
  | { who: 'person'; text: string; page?: VexoPage & { screen?: string }; task?: VexoTask }
  | { who: 'vexo'; text: string; uses?: Use[] }
  /** what came of a use: what was found, that it was done, why it was refused, or what is still to be said */
  | {
      who: 'skill'
      use: string
      text: string
      /** stands before that: yes, no, or why, as they asked for it */
      first?: string
      failed?: true
      /** as the skill says whom it tells of */
      people?: string[]
      /** the customers or suppliers that it tells of */
      parties?: string[]
      /** what was said of how much or how many, where it tells only of those */
      limit?: string
      /** which figures stand beside the main one */
      figures?: FiguresApart
      /** what else stood on the card of what is done */
      details?: string
      /** it is done, and can't be taken back */
      stays?: true
    }

export type Piece =
  | { text: string }
  | { use: Use }
  /** what this use had put on cards isn't wanted any more, or only one of those cards */
  | { withdraws: string; card?: string }
  /** it needs to know this before it goes on */
  | { ask: VexoQuestion[] }
  /** another model goes on, as the usual one is busy */
  | { fallback: true }
  /** without more, it cost nothing and was the engine's own model */
  | { spent: Spent & Partial<ModelCall> }

export interface Use {
  id: string
  skill: string
  /** as people or the model wrote them; `readValues` finds out whom and what they mean */
  values: Record<string, unknown>
  /** the use that it corrects: what that one had put on cards isn't wanted any more */
  insteadOf?: string
  /** makes room for the next, and isn't wanted without it */
  isForNext?: true
  /** hangs on the one before it, and isn't wanted where nothing comes of that */
  isOnlyAfter?: true
  /** the entry of the plan it belongs to, from 1 */
  step?: number
  /** which of several things in a message it is for, and those that are still to be answered */
  apart?: Apart
  /** only looked up to tell what part of it something else is */
  isWhole?: true
  /** something else may have been meant: what it changes waits for a yes in every mode */
  isGuess?: true
}

/** One thing of a message, and all that comes behind it, as they were said */
export interface Apart {
  said: string
  rest: string[]
}

export const usedIn = (pieces: Piece[]) => pieces.flatMap(piece => ('use' in piece ? piece.use : []))

/** What an engine uses like a skill to tell how it goes about a longer task: its `steps` are a line each. */
export const TELL_PLAN = 'tell_plan'

/** The skill that sends people on to a colleague, where nothing here can tell. */
export const WHOM_TO_ASK = 'whom_to_ask'

/** How the result of a use ends whose changes are on a card. */
export const WAITS = 'this waits for your yes.'
/** How it ends once the card was overruled, declined, refused or left for too long. */
export const GONE = 'this is off the table, and nothing of it was done.'
/** What a “no” that was typed is answered with */
export const WITHOUT_YES = 'All right. Without your yes on its card, nothing is changed.'
export const isOfCard = ({ who, text }: Said, ends = [WAITS, GONE]) =>
  who === 'skill' && ends.some(end => text.endsWith(end))
/** How that of a change begins which was made. */
export const DONE = 'Done: '
/** What was done stays, as somebody went on with it, and nothing took its place. */
export const NO_SECOND = 'So I prepared no other one in its place.'

/** Tokens of one call. */
export interface Spent {
  input: number
  output: number
  cached: number
}

/** One call of a model, as usage counts it. */
export interface ModelCall extends Spent {
  model: string
  usd: number
  ms: number
  error?: true
  /** what went wrong, never in the words of the model */
  why?: string
  fallback?: true
}
