/*
 * Gives each kind of notice its label, hint, icon and colour, shared by the icons, bylines and due
 * rows.
 */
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

interface KindLook {
  label: string
  /** what it is for, to whoever writes one */
  hint: string
  icon: LucideIcon
  /**
   * A CSS colour that also has to work inside color-mix, where the icon makes its background from
   * it.
   */
  color: string
}

/**
 * The Record type makes a new kind fail to compile until it has a look here. Colours must differ
 * from one another, which a test checks.
 */
export const KIND_LOOKS: Record<NoticeKind, KindLook> = {
  general: { label: 'General', hint: 'News and updates', icon: Megaphone, color: 'var(--c1)' },
  policy: { label: 'Policy', hint: 'Rules people should know', icon: ScrollText, color: 'var(--c7)' },
  event: { label: 'Event', hint: 'A time and a place', icon: CalendarDays, color: 'var(--c5)' },
  holiday: { label: 'Holiday', hint: 'A day off', icon: CalendarHeart, color: 'var(--c2)' },
  reminder: { label: 'Reminder', hint: 'Something to do', icon: AlarmClock, color: 'var(--viz-ink-3)' },
  safety: { label: 'Safety', hint: 'Keeping people safe', icon: ShieldCheck, color: 'var(--c3)' },
}
