/*
 * Decides the label, colour tone and icon of a notification. Most kinds are looked up in one
 * table, but notifyKindOf first tests two pairs of kind and link that have a look of their own.
 * Code that reads the table directly misses those two.
 */
import {
  AlarmClock,
  AtSign,
  BriefcaseBusiness,
  CalendarCheck,
  CalendarClock,
  CircleCheck,
  ClipboardCheck,
  FileText,
  Flag,
  type LucideIcon,
  Megaphone,
  MessageCircle,
  Mic,
  ShieldAlert,
  Sparkles,
  SquareCheck,
  Target,
  TrendingUp,
  Trophy,
  UserRoundCheck,
  Users,
} from 'lucide-react'
import type { Tone } from '../ui/tones'

/** How the bell and the inbox show a notification of a kind. */
interface NotifyLook {
  label: string
  tone: Tone
  icon: LucideIcon
}

const look = (label: string, tone: Tone, icon: LucideIcon): NotifyLook => ({
  label,
  tone,
  icon,
})

/**
 * Shared by the 'general' entry and the fallback, so both look the same.
 */
const GENERAL = look('Update', 'neutral', Sparkles)
const WIN = look('Win', 'good', Trophy)
const URGENT = look('Urgent', 'bad', Megaphone)

export const NOTIFY_KINDS: Record<string, NotifyLook> = {
  review: look('Review', 'violet', ClipboardCheck),
  decision: look('Decision', 'good', CircleCheck),
  gate: look('Milestone', 'rose', Flag),
  assigned: look('Assigned', 'info', UserRoundCheck),
  overdue: look('Overdue', 'bad', AlarmClock),
  due: look('Due soon', 'warn', CalendarClock),
  team: look('Team', 'rose', Users),
  leads: look('New lead', 'violet', Target),
  progress: look('Progress', 'info', TrendingUp),
  general: GENERAL,
  projects: look('Project item', 'info', SquareCheck),
  mention: look('Mention', 'violet', AtSign),
  time: look('Approval', 'violet', CalendarCheck),
  documents: look('Document', 'neutral', FileText),
  hiring: look('Application', 'info', BriefcaseBusiness),
  interview: look('Interview', 'info', Mic),
  chat: look('Chat', 'violet', MessageCircle),
  security: look('Security', 'bad', ShieldAlert),
}

/** News of the team about a lead is a sale somebody made, and a notice that always gets through is urgent. */
export function notifyKindOf(kind: string, link = '') {
  // Must come before the table, which would answer 'Team'. 'leads.lead?id=1' matches;
  // 'people.profile' goes on to the table.
  if (kind === 'team' && link.startsWith('leads.')) return WIN
  if (kind === 'security' && link.startsWith('notices?')) return URGENT
  // A kind without an entry still gets a look, so callers needn't handle a missing one.
  return NOTIFY_KINDS[kind] ?? GENERAL
}
