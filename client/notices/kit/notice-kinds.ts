import {
  AlarmClock,
  CalendarDays,
  CalendarHeart,
  type LucideIcon,
  Megaphone,
  ScrollText,
  ShieldCheck,
} from 'lucide-react'
import type { NoticeKind } from '../../../model/notices/notice'

export const KIND_LOOKS: Record<NoticeKind, { label: string; icon: LucideIcon; color: string }> = {
  general: { label: 'General', icon: Megaphone, color: 'var(--c1)' },
  policy: { label: 'Policy', icon: ScrollText, color: 'var(--c7)' },
  event: { label: 'Event', icon: CalendarDays, color: 'var(--c5)' },
  holiday: { label: 'Holiday', icon: CalendarHeart, color: 'var(--c2)' },
  reminder: { label: 'Reminder', icon: AlarmClock, color: 'var(--viz-ink-3)' },
  safety: { label: 'Safety', icon: ShieldCheck, color: 'var(--c3)' },
}
