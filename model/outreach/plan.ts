/** Steps that reach new applicants or leads by themselves, until somebody of the company takes over. */
export interface OutreachPlan {
  /** absent on one that isn't saved yet */
  id?: string | undefined
  /** of the plan that was seen: a save over what a colleague changed since is refused */
  rev?: number | undefined
  name: string
  audience: 'candidates' | 'leads'
  active: boolean
  /** begins by itself for new ones: of these jobs or sources, or of all where none is named */
  auto: { on: boolean; jobs: string[]; sources: string[] }
  steps: OutreachStep[]
}

/** With what the service counts of it. */
export interface SeenPlan extends OutreachPlan {
  id: string
  rev: number
  stats: { active: number; done: number; stopped: number }
  reach: { calls: number; reached: number }
  /** the reader may start it for people */
  canStart: boolean
}

export interface OutreachStep {
  id: string
  channel: OutreachVia
  /** minutes since the step before, or since they came into the plan */
  waitMin: number
  /** `not_reached`: only if an earlier call of the plan didn't get through */
  onlyIf: 'always' | 'not_reached'
  /** the voice agent or WhatsApp number; absent means the first connected one */
  channelId?: string | undefined
  /** call: what the agent is to do, in plain words */
  purpose?: string | undefined
  /** whatsapp: the values for the template's blanks, in order */
  params?: string[] | undefined
  subject?: string | undefined
  body?: string | undefined
}

export type OutreachVia = 'call' | 'whatsapp' | 'email'

export interface OutreachSettings {
  /** while off, nothing is sent or called, whatever the plans say */
  on: boolean
  voiceOn: boolean
  /** the agent says that it is an AI assistant */
  identify: boolean
  /** `HH:MM`; calls and WhatsApp wait for these hours */
  callFrom: string
  callTo: string
  skipDaysOff: boolean
  /** calls a day, for the whole company */
  dailyCap: number
}
