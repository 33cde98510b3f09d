import type { AttemptStatus, OutreachRun } from '../../../model/outreach/methods'
import type { OutreachPlan, OutreachVia } from '../../../model/outreach/plan'
import { IN_OUTREACH } from '../../../model/outreach/rights'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

/** One person on their way through a plan. */
export interface StoredRun {
  plan: string
  audience: OutreachPlan['audience']
  /** id of the lead or application */
  target: string
  status: OutreachRun['status']
  /** the moment of the next step, and the way it goes; empty while one is on its way, and at the end */
  due: string
  via: OutreachVia | ''
  /** how often colleagues had called them as it began: once they do again, they have taken over */
  calls: number
  /** ids of the steps that are behind them, sent or left out */
  done: string[]
  /** a call of the plan got through */
  reached: boolean
  lastResult: AttemptStatus | ''
  stopReason: string
  /** a person, or empty where the plan began by itself */
  startedBy: string
  startedAt: string
}

export const Runs = kind<StoredRun>('outreach_run', {
  area: 'outreach',
  // and only of people whom they see: `personSeen`
  seenBy: seenWith(IN_OUTREACH),
  columns: ['plan', 'target', 'status', 'via', 'due', 'startedAt'],
  indexes: [
    ['plan', 'status', 'via', 'due'],
    ['target', 'status'],
    ['startedAt'],
    ['status', 'startedAt'],
    ['plan', 'startedAt'],
  ],
})

/** One call or message. What was said in it goes when its person is erased. */
export interface StoredAttempt {
  /** empty for a test, as is the step */
  run: string
  step: string
  plan: string
  audience: OutreachPlan['audience'] | ''
  target: string
  channel: OutreachVia
  /** of the connection that it went through; empty for an e-mail */
  through: string
  status: AttemptStatus
  test: boolean
  outcome: string
  /** a moment, and its day in the company */
  at: string
  day: string
  to: string
  seconds: number
  summary: string
  transcript: { role: string; text: string }[]
  error: string
  /** the moment since which it waits for a service that takes nothing */
  stuckSince?: string
  /** how the other service calls it */
  ref: string
}

export const Attempts = kind<StoredAttempt>('outreach_attempt', {
  area: 'outreach',
  seenBy: seenWith(IN_OUTREACH),
  columns: ['run', 'plan', 'target', 'channel', 'status', 'at', 'day', 'ref', 'through'],
  indexes: [
    ['at'],
    ['channel', 'at'],
    ['plan', 'at'],
    ['status', 'at'],
    ['channel', 'day'],
    ['plan', 'channel', 'status'],
    ['target'],
    ['ref'],
  ],
})

/** Without what tells whom it reached: other services name the number in what they say, and find it by their reference. */
export const withoutPerson = <Some extends StoredAttempt>(attempt: Some): Some => ({
  ...attempt,
  ...{ to: '', ref: '', summary: '', transcript: [], error: '' },
})
