import type { ServiceMessage } from '../kernel/service-message'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { Choice, OutreachChannel, VoiceAgentProvider } from './channel'
import type { OutreachPlan, OutreachSettings, OutreachVia, SeenPlan } from './plan'

export interface OutreachMethods {
  'outreach.boot'(): OutreachBoot
  /** only what changed */
  'outreach.settings.save'(change: Partial<OutreachSettings>): OutreachSettings
  'outreach.plan.save'(plan: OutreachPlan): void
  'outreach.plan.remove'(plan: string): void
  /** open leads, or applications that wait for a decision, newest first: those that the caller may handle */
  'outreach.targets'(plan: string, typed: string): OutreachTarget[]
  'outreach.enroll'(plan: string, targets: string[]): EnrollResult
  /** newest first */
  'outreach.runs'(asked: RunsAsked): Page<OutreachRun>
  'outreach.stop'(run: string): void
  /** newest first */
  'outreach.attempts'(asked: AttemptsAsked): Page<OutreachAttempt>
  'outreach.optout.list'(asked: PageAsked): Page<OptOutEntry>
  'outreach.optout.add'(contact: string, reason: string): void
  'outreach.optout.remove'(contact: string): void
  /** answers all of them, a new one last; without a secret the stored one stays */
  'outreach.channel.save'(channel: ChannelSave): OutreachChannel[]
  'outreach.channel.remove'(channel: string): void
  /** asks the service with the typed key, else with the stored one */
  'outreach.channel.options'(provider: string, key: string, channel: string): Record<string, Choice[]>
  /** answers the attempt, of which the next one tells more */
  'outreach.channel.test'(channel: string, phone: string): string
  'outreach.channel.tested'(attempt: string): ChannelTested
  /** what came of a call, from the service that made it */
  'outreach.call.result'(key: string, message: ServiceMessage): void
}

export const outreachTraits = {
  'outreach.targets': 'read',
  'outreach.runs': 'read',
  'outreach.attempts': 'read',
  // asked again until it says more
  'outreach.channel.tested': 'read anew',
  // a typed key is never kept with what was read
  'outreach.channel.options': 'change',
} as const satisfies Traits<OutreachMethods>

export interface OutreachBoot {
  settings: OutreachSettings
  plans: SeenPlan[]
  channels: OutreachChannel[]
  providers: VoiceAgentProvider[]
  jobs: { id: string; title: string }[]
  /** names of lead sources */
  sources: string[]
  isAdmin: boolean
}

export interface OutreachTarget {
  id: string
  name: string
  sub: string
  phone?: string | undefined
  email?: string | undefined
  /** in this plan already */
  running: boolean
}

export interface EnrollResult {
  started: number
  /** in the plan already */
  skipped: number
  /** Outreach is off: nothing goes out yet */
  paused: boolean
}

/** Empty texts ask for all. */
export interface RunsAsked extends PageAsked {
  planId: string
  status: string
  q: string
}

export interface AttemptsAsked extends RunsAsked {
  channel: string
  /** days; neither means all time */
  from?: string | undefined
  to?: string | undefined
}

/** One call or message. */
export interface OutreachAttempt {
  id: string
  channel: OutreachVia
  status: AttemptStatus
  test: boolean
  name: string
  /** a code of the service that made it */
  outcome: string
  /** `YYYY-MM-DD HH:MM` in the company's time */
  at: string
  plan: string
  to_addr: string
  duration_s: number
  summary: string
  transcript: { role: string; text: string }[]
  error: string
}

/** `unknown`: no clear answer came, so only a person tries again. */
export type AttemptStatus =
  'queued' | 'sent' | 'answered' | 'completed' | 'no_answer' | 'busy' | 'voicemail' | 'failed' | 'unknown'

/** One person in one plan. */
export interface OutreachRun {
  id: string
  name: string
  plan: string
  /** the current one, from 0 */
  step: number
  steps: number
  last_result: AttemptStatus | ''
  stop_reason: string
  /** why its next step, which is due, doesn't go out yet */
  held: Hold | ''
  status: 'active' | 'waiting' | 'done' | 'stopped' | 'failed'
  canStop: boolean
}

export type Hold = 'off' | 'voice_off' | 'plan_off' | 'day_off' | 'no_calls_left' | 'hours'

export interface OptOutEntry {
  contact: string
  reason: string
  by_name: string
}

export interface ChannelTested {
  /** the service answered */
  isAsked: boolean
  /** why it didn't go out */
  error: string
}

export interface ChannelSave extends Pick<OutreachChannel, 'kind' | 'provider' | 'name' | 'config'> {
  id?: string | undefined
  secret?: string | undefined
}
