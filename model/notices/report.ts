import { percentOf } from '../numbers'
import type { SentNotice } from './notice'

/** `gone` still had to do what it asks when they lost their access, such as somebody who left */
export const RECIPIENT_STATES = ['unopened', 'declined', 'opened', 'done', 'gone'] as const
export type RecipientState = (typeof RECIPIENT_STATES)[number]

export interface NoticeRecipient {
  id: string
  name: string
  team: string
  state: RecipientState
  openedAt: string
  ackedAt: string
  signedAt: string
}

/** How far a notice got. */
export interface NoticeReport extends SentNotice {
  sentAt: string
  /** people whom the reader no longer answers for: they are counted in `total` and `opened`, and shown nowhere */
  hidden: number
  /** how many of the others are in each state */
  states: Record<RecipientState, number>
  /** furthest behind first */
  teams: TeamProgress[]
  pace: Pace | undefined
  canRemind: boolean
  remindedAt: string
}

export interface TeamProgress extends Record<RecipientState, number> {
  team: string
  total: number
}

/** How fast people opened or acknowledged it. */
interface Pace {
  /** hours since it went out, and the per cent of people who had by then */
  points: { hours: number; share: number }[]
  /** the hours within which half of them had, once they have */
  half?: number | undefined
}

const HOUR = 3_600_000
const SPANS = [1, 2, 3, 6, 12, 24, 48, 72, 96, 120, 168, 240, 336, 504, 720]
const MOST_STEPS = 28

/** Nothing while nobody has. */
export function paceOf(
  moments: string[],
  { sentAt, now, reached }: { sentAt: string; now: Date; reached: number },
): Pace | undefined {
  const since = (moment: number) => Math.max(0, (moment - Date.parse(sentAt)) / HOUR)
  const hours = moments.map(moment => since(Date.parse(moment))).sort((one, other) => one - other)
  const last = hours.at(-1)
  if (last === undefined) return undefined
  const span = Math.max(last, Math.min(since(now.getTime()), last * 1.25), 1)
  const end = SPANS.find(hours => hours >= span) ?? Math.ceil(span / 24) * 24
  const steps = end <= 72 ? 12 : Math.min(MOST_STEPS, Math.ceil(end / 12))
  const points = Array.from({ length: steps + 1 }, (_, step) => {
    const at = (end * step) / steps
    return { hours: at, share: percentOf(hours.filter(hour => hour <= at).length, reached) }
  })
  return { points, half: hours[Math.ceil(reached / 2) - 1] }
}
