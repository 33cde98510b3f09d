import type { Seen } from '../as-seen'
import type { Traits } from '../traits'
import type { VexoConsent } from './consent'
import type {
  Approval,
  ApprovalMode,
  PageTarget,
  Pair,
  VexoBoot,
  VexoSource,
  VexoThread,
} from './conversation'
import type { VexoCompanySettings, VexoSettingsAnswer, VexoSettingsQuestion } from './settings'

export interface AssistantMethods {
  'vexo.boot'(): VexoBoot
  'vexo.auto'(mode: ApprovalMode): Approval
  'vexo.thread'(id: string): VexoThread
  'vexo.thread.rename'(id: string, name: string): void
  'vexo.thread.delete'(id: string): void
  /** what it did for whoever asks when it last changed something, in one conversation or in any, as long as that is a moment ago */
  'vexo.done'(thread?: string, each?: true): JustDone[]
  /** what it prepared for whoever asks, in any conversation, and only does once they say yes; the newest first */
  'vexo.waiting'(): StillPrepared[]
  /** for models: what the web says, at most eight pages */
  'vexo.search'(words: string): WebPage[]
  'vexo.consent'(): VexoConsent
  /** holds only for the providers that the person was shown */
  'vexo.consent.allow'(providers: string[], platform: string): VexoConsent
  'vexo.consent.withdraw'(): VexoConsent
  'vexo.settings'(question: VexoSettingsQuestion): VexoSettingsAnswer
  /** all of it but `on`, or `on` alone */
  'vexo.settings.save'(settings: VexoCompanySettings | { on: boolean }): VexoCompanySettings
}

export interface JustDone {
  id: string
  /** the use of a skill that it came from */
  use: string
  /** the reply that it was prepared in: what was asked for in one go has the same */
  wish: string
  /** the method that did it */
  fn: string
  title: string
  /** as its card had them, if it had one */
  details: Pair[]
  show?: PageTarget
  /** the call that takes it back */
  undo?: { fn: string; args: unknown[]; then?: string; seen?: Seen }
}

export interface WebPage extends VexoSource {
  /** what it says of what was searched for */
  text: string
}

export interface StillPrepared {
  title: string
  thread: string
  /** what the conversation is called */
  said: string
}

export const assistantTraits = {
  'vexo.done': 'read anew',
  'vexo.waiting': 'read anew',
  'vexo.boot': 'read anew',
  'vexo.thread': 'read anew',
  'vexo.search': 'read anew',
  'vexo.consent': 'read anew',
  'vexo.settings': 'read anew',
} as const satisfies Traits<AssistantMethods>
