import {
  AlarmClock,
  CalendarDays,
  CalendarHeart,
  type LucideIcon,
  Megaphone,
  ScrollText,
  ShieldAlert,
} from 'lucide-react'
import type { NoticeKind } from '../../../model/notices/notice'

export const KIND_LOOKS: Record<NoticeKind, { label: string; icon: LucideIcon }> = {
  general: { label: 'General', icon: Megaphone },
  policy: { label: 'Policy', icon: ScrollText },
  event: { label: 'Event', icon: CalendarDays },
  holiday: { label: 'Holiday', icon: CalendarHeart },
  reminder: { label: 'Reminder', icon: AlarmClock },
  safety: { label: 'Safety', icon: ShieldAlert },
}
