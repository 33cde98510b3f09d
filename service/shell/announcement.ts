import { todayBd } from '../../model/dates'
import type { Office } from '../kernel/office'
import { operatorSettings } from '../kernel/operator-settings'

/** A line for everyone, in the app and where they sign in: what operators put up last, else the one it started with. */
export function announcementOn({ office, now }: { office: Office; now: Date }) {
  const { announcement: text, announcementLink: link = '' } = office.settings
  const { announcement } = operatorSettings(office)
  if (!announcement) return text ? { text, ...(link && { link }) } : undefined
  const isOver = announcement.until !== '' && announcement.until < todayBd(now)
  return announcement.text && !isOver
    ? { id: announcement.id, text: announcement.text, ...(announcement.link && { link: announcement.link }) }
    : undefined
}
