import type { NotifyItem } from '../../../model/notify/methods'
import { calendarDaysSince, stampMoment } from '../../core/device-dates'

const GROUPS = [
  { title: 'Today', days: 0 },
  { title: 'Yesterday', days: 1 },
  { title: 'This week', days: 6 },
  { title: 'Earlier', days: Number.POSITIVE_INFINITY },
]

/** Items by the day they came, as this device counts days; groups without any are left out. */
export function groupByDay(items: NotifyItem[]) {
  const groupOf = ({ at }: NotifyItem) =>
    GROUPS.find(({ days }) => calendarDaysSince(stampMoment(at)) <= days)
  return GROUPS.map(group => ({
    title: group.title,
    items: items.filter(item => groupOf(item) === group),
  })).filter(({ items }) => items.length)
}
