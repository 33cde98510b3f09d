import { dayOfMoment, daysBetween } from '../dates'
import { plural } from '../words'
import { HEALTH_LABELS, NO_UPDATE, type Project } from './project'

export type RatingTone = 'good' | 'warn' | 'bad' | 'neutral'

/** How a project stands, and what else is to say about it. */
export interface ProjectRating {
  tone: RatingTone
  label: string
  notes: string[]
}

/** What needs a look comes first. */
export const TONE_ORDER: Record<RatingTone, number> = { bad: 0, warn: 1, good: 2, neutral: 3 }

const QUIET_AFTER = 14

type Rated = Pick<Project, 'status' | 'health' | 'target' | 'progress' | 'late' | 'lastUpdate'>

/** The gravest thing to say of a project is its rating; its dates weigh more than what people last said of it. */
export function rateProject(project: Rated, today: string): ProjectRating {
  const { status } = project
  if (status === 'done') return { tone: 'good', label: 'Done', notes: [] }
  if (status === 'canceled') return { tone: 'neutral', label: 'Cancelled', notes: [] }
  const [first, ...others] = signalsOf(project, today)
  if (!first) return { tone: 'neutral', label: SILENT[status], notes: [] }
  return { tone: first.tone, label: first.label, notes: others.map(({ note }) => note) }
}

const SILENT = { planned: 'Not started', paused: 'Paused', started: NO_UPDATE }

interface Signal {
  tone: RatingTone
  label: string
  note: string
}

function signalsOf({ status, health, target, progress, late, lastUpdate }: Rated, today: string) {
  const overdue = target && progress < 100 ? daysBetween(target, today) : 0
  const isQuiet =
    status === 'started' && (!lastUpdate || daysBetween(dayOfMoment(lastUpdate), today) > QUIET_AFTER)
  const signal = (tone: RatingTone, label: string, note = label): Signal => ({ tone, label, note })
  return [
    overdue > 0 &&
      signal('bad', `${plural(overdue, 'day')} overdue`, `${plural(overdue, 'day')} past target`),
    health === 'off_track' && signal('bad', HEALTH_LABELS.off_track),
    health === 'at_risk' && signal('warn', HEALTH_LABELS.at_risk),
    isQuiet &&
      (lastUpdate
        ? signal('warn', 'No update for 2+ weeks', 'Quiet for 2+ weeks')
        : signal('warn', NO_UPDATE)),
    late > 0 && signal('warn', plural(late, 'late item')),
    health === 'on_track' &&
      signal('good', HEALTH_LABELS.on_track, isQuiet ? 'Last said on track' : HEALTH_LABELS.on_track),
  ].filter(signal => !!signal)
}

/** Per cent of its time that is gone, for a project at work between two dates. */
export function timeUsed(
  { status, start, target }: Pick<Project, 'status' | 'start' | 'target'>,
  today: string,
) {
  if (status !== 'started' || !start || !target || target <= start) return undefined
  return shareOfTime(start, target, today)
}

/** Per cent; a span of no days counts as one. */
export function shareOfTime(start: string, target: string, today: string) {
  const share = daysBetween(start, today) / Math.max(1, daysBetween(start, target))
  return Math.min(100, Math.max(0, Math.round(share * 100)))
}

/** So far work may lag behind its time before that means something. */
const LEEWAY = 10

export const isBehind = (progress: number, expected: number | null | undefined) =>
  expected != null && progress + LEEWAY < expected
