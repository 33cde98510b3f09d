import {
  CircleCheck,
  FileText,
  Flag,
  GraduationCap,
  ListChecks,
  type LucideIcon,
  PenLine,
  Repeat,
  Trophy,
  Users,
} from 'lucide-react'
import type { StepKind } from '../../model/journeys/vocabulary'
import type { Tone } from '../ui/tones'

/** How each kind of step is drawn, wherever one stands; a checkpoint wears the brand's colours instead of a tone. */
export const STEP_LOOKS: Record<StepKind, { icon: LucideIcon; tone: Tone }> = {
  task: { icon: CircleCheck, tone: 'neutral' },
  document: { icon: FileText, tone: 'info' },
  meeting: { icon: Users, tone: 'good' },
  course: { icon: GraduationCap, tone: 'violet' },
  quiz: { icon: ListChecks, tone: 'violet' },
  practice: { icon: Repeat, tone: 'rose' },
  review: { icon: PenLine, tone: 'info' },
  milestone: { icon: Trophy, tone: 'warn' },
  gate: { icon: Flag, tone: 'violet' },
}

/** A checkpoint's mark, and what it opened. */
export const CHECKPOINT_LOOK = 'bg-linear-135 from-[#b065ff] to-[#7238da] text-white'
