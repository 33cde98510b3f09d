/*
 * Holds the icons, tones and colours by which the hiring screens show questions, steps, sources
 * and states. Each table is a `Record` over a union type, so a kind added to the model fails the
 * type check until it has a look here. Tones and chart colours come from the shared helpers, not
 * from values written out here.
 */
import {
  AlignLeft,
  Calculator,
  Calendar,
  CircleCheck,
  CircleHelp,
  FileText,
  FileUp,
  Globe,
  Hash,
  Keyboard,
  Link2,
  ListChecks,
  type LucideIcon,
  MessageCircle,
  MessagesSquare,
  Mic,
  MoreHorizontal,
  PenLine,
  Phone,
  SquareCheck,
  Type,
  Users,
  Video,
} from 'lucide-react'
import type { ApplicantSource, ApplicationState } from '../../../model/hiring/application'
import type { JobState, QuestionKind } from '../../../model/hiring/job'
import type { BlockKind } from '../../../model/hiring/steps'
import { OTHER_COLOR, seriesColor, statusColor } from '../../ui/charts/colors'
import type { Tone } from '../../ui/tones'

export const QUESTION_ICONS: Record<QuestionKind, LucideIcon> = {
  cv: FileText,
  text: Type,
  long: AlignLeft,
  phone: Phone,
  select: ListChecks,
  multi: SquareCheck,
  yesno: CircleCheck,
  number: Hash,
  date: Calendar,
  link: Link2,
  file: FileUp,
}

/**
 * Kinds that share a name with a question needn't share its icon: `number` is a calculator here
 * and a hash among the questions, while `link` looks the same in both.
 */
export const BLOCK_ICONS: Record<BlockKind, LucideIcon> = {
  quiz: CircleHelp,
  scenario: MessagesSquare,
  number: Calculator,
  typing: Keyboard,
  written: PenLine,
  video: Video,
  voice: Mic,
  upload: FileUp,
  link: Link2,
}

/** What the service marks, what a person scores, and what they made. */
export const BLOCK_TONES: Record<BlockKind, Tone> = {
  quiz: 'info',
  scenario: 'info',
  number: 'info',
  typing: 'info',
  written: 'warn',
  video: 'warn',
  voice: 'warn',
  upload: 'violet',
  link: 'violet',
}

/**
 * The icon is required even where a glyph covers it, so there is one to fall back on for every
 * source.
 */
interface SourceLook {
  icon: LucideIcon
  /** stands in place of the icon */
  glyph?: string
  color: string
}

/**
 * Each named source has a series number of its own, which keeps them apart in a chart, and `other`
 * takes the colour set aside for the rest. `website` has no glyph and so shows its globe.
 */
export const SOURCE_LOOKS: Record<ApplicantSource, SourceLook> = {
  facebook: { icon: Globe, glyph: 'f', color: seriesColor(6) },
  linkedin: { icon: Globe, glyph: 'in', color: seriesColor(0) },
  website: { icon: Globe, color: seriesColor(2) },
  bdjobs: { icon: Globe, glyph: 'bd', color: seriesColor(1) },
  whatsapp: { icon: MessageCircle, color: seriesColor(5) },
  referral: { icon: Users, color: seriesColor(4) },
  other: { icon: MoreHorizontal, color: OTHER_COLOR },
}

/**
 * Draft and closed share the neutral tone; only the label tells them apart.
 */
export const JOB_STATUSES: Record<JobState, { label: string; tone: Tone }> = {
  draft: { label: 'Draft', tone: 'neutral' },
  open: { label: 'Open', tone: 'good' },
  paused: { label: 'Paused', tone: 'warn' },
  closed: { label: 'Closed', tone: 'neutral' },
}

/**
 * The tone and the colour are set separately: `started` and `rejected` share a tone but not a
 * colour. `in_review` borrows the first series colour, the same one as `linkedin` among the
 * sources. Rejected and withdrawn look alike, so a text has to name which it is.
 */
export const APPLICATION_LOOKS: Record<ApplicationState, { tone: Tone; color: string }> = {
  started: { tone: 'neutral', color: statusColor('neutral') },
  submitted: { tone: 'info', color: statusColor('info') },
  in_review: { tone: 'violet', color: seriesColor(0) },
  approved: { tone: 'good', color: statusColor('good') },
  rejected: { tone: 'neutral', color: statusColor('quiet') },
  withdrawn: { tone: 'neutral', color: statusColor('quiet') },
}
