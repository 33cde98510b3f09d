/*
 * Turns a step's status or a risk level into a badge. The words and tones come from lookup tables,
 * so a change of wording belongs there and not in the components.
 */
import { Check, Clock, Hourglass, Lock, type LucideIcon, Wrench } from 'lucide-react'
import type { PlanRisk, PlanStep, RiskSignal, StepStatus } from '../../model/journeys/plan'
import { Badge } from '../ui/badge'
import type { Tone } from '../ui/tones'

export function StepStatusBadge({ status, late }: Pick<PlanStep, 'status' | 'late'>) {
  // Being late changes only a "To do" step, which then reads "Past due". A late step that was sent
  // back still reads "Needs a fix".
  const { text, tone, icon: Icon, faint } = status === 'To do' && late ? PAST_DUE : STEP_BADGES[status]
  return (
    <Badge tone={tone} className={faint ? 'text-faint' : ''}>
      {Icon && <Icon aria-hidden="true" />}
      {text}
    </Badge>
  )
}

interface BadgeLook {
  text: string
  tone: Tone
  icon?: LucideIcon
  faint?: true
}

const PAST_DUE: BadgeLook = { text: 'Past due', tone: 'bad', icon: Clock }
/**
 * Keyed by `StepStatus`, so a status added to that type without a look here fails the type check.
 */
const STEP_BADGES: Record<StepStatus, BadgeLook> = {
  Done: { text: 'Approved', tone: 'good', icon: Check },
  Skipped: { text: 'Skipped', tone: 'neutral' },
  'Pending review': { text: 'Waiting for review', tone: 'info', icon: Hourglass },
  'Sent back': { text: 'Needs a fix', tone: 'warn', icon: Wrench },
  Locked: { text: 'Opens later', tone: 'neutral', icon: Lock, faint: true },
  'To do': { text: 'To do', tone: 'violet' },
}

/** Of somebody's plan, or of one reason for it. */
export const RiskBadge = ({ level }: Pick<PlanRisk | RiskSignal, 'level'>) => {
  const { text, tone } = RISKS[level]
  return <Badge tone={tone}>{text}</Badge>
}

/**
 * `as const` keeps each tone a literal type instead of a plain string.
 */
export const RISKS = {
  green: { text: 'On track', tone: 'good' },
  amber: { text: 'Watch', tone: 'warn' },
  red: { text: 'Needs help', tone: 'bad' },
} as const
