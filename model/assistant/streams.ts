import type { Parts } from '../kernel/parts'
import type { SocialNetwork } from '../social/networks'
import type { VexoConsent } from './consent'
import type {
  PageTarget,
  Pair,
  ReplyLinks,
  VexoAct,
  VexoConfirm,
  VexoPhase,
  VexoQuestion,
  VexoSource,
  VexoStep,
  VexoTask,
} from './conversation'
import type { VexoPage } from './page'

/** What the assistant answers as it writes, by address. */
export interface AssistantStreams {
  '/vexo/run'(request: VexoRunRequest): Parts<VexoRunEvent>
  '/vexo/explain'(chart: ExplainRequest): Parts<VexoRunEvent>
  '/vexo/write'(request: VexoWriteRequest): Parts<VexoRunEvent>
}

/** A question, a yes or no on cards, or answers to what the assistant asked: one of the three. */
export interface VexoRunRequest {
  text?: string
  task?: VexoTask
  confirm?: { ids: string[]; yes: boolean }
  /** an empty answer leaves the choice to the assistant */
  answer?: { id: string; answers: { answer: string }[] }
  /** none yet in a new conversation */
  thread?: string
  page: VexoPage & { screen?: string }
}

/** A social post to work on, or a campaign to draft. */
export type VexoWriteRequest =
  | { action: 'polish' | 'fix' | 'hashtags' | 'shorter' | 'translate'; text: string }
  | { action: 'reframe'; text: string; instruction: string }
  | { action: 'tailor'; text: string; network: SocialNetwork }
  | {
      action: 'campaign'
      /** its name, and below it what it is for */
      brief: string
      from: string
      to: string
      perWeek: number
      networks: SocialNetwork[]
    }

export interface ExplainRequest {
  title: string
  desc?: string
  cols?: string[]
  rows?: (string | number)[][]
  /** what can be read in the drawing, where there is no table */
  text: string
  page?: VexoPage
}

export type VexoRunEvent =
  | { t: 'thread'; id: string; title: string }
  | { t: 'text'; d: string }
  /** what it is busy with */
  | { t: 'word'; phase: VexoPhase; module?: string }
  | { t: 'plan'; steps: string[] }
  /** the same id comes again as the step goes on */
  | ({ t: 'step' } & VexoStep)
  | ({ t: 'act'; changes?: Pair[] } & Omit<VexoAct, 'ok' | 'error' | 'changes'>)
  | { t: 'acted'; id: string; ok: boolean; error?: string; show?: PageTarget }
  /** something changed that no act tells of */
  | { t: 'refresh' }
  /** the answer starts over */
  | { t: 'redo' | 'restart' }
  | ({ t: 'confirm'; args?: Pair[] } & Omit<VexoConfirm, 'state' | 'error' | 'args'>)
  | { t: 'confirmed'; id: string; declined?: boolean; ok?: boolean; error?: string }
  /** a backup model goes on with it */
  | { t: 'fallback' }
  | { t: 'links'; links?: ReplyLinks }
  | { t: 'ask'; id: string; questions?: VexoQuestion[] }
  | { t: 'sources'; items: VexoSource[] }
  /** "consent" when the person hasn't allowed the AI providers, or not these */
  | { t: 'error'; text: string; code?: 'consent'; consent?: VexoConsent }
  | { t: 'done'; ms: number; usd: number }
