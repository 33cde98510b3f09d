import { todayBd } from '../../model/dates'
import type { Announced } from '../../model/kernel/live'
import type { Announcement } from '../../model/operator/methods'
import type { Office } from './office'
import { operatorSettings } from './operator-settings'

/** A line for everyone, in the app and where they sign in. */
export function announcementOn({ office, now }: { office: Office; now: Date }): Announced | undefined {
  const announcement = keptAnnouncement(office)
  const { id, text, link } = announcement
  return text && !isOver(announcement, now) ? { id, text, ...(link && { link }) } : undefined
}

/** What operators put up last, else the one that the service started with. */
export function keptAnnouncement({ accounts, settings }: Pick<Office, 'accounts' | 'settings'>) {
  const { announcement: text = '', announcementLink: link = '' } = settings
  return operatorSettings({ accounts }).announcement ?? { id: text, text, link, until: '' }
}

export const isOver = ({ until }: Announcement, now: Date) => until !== '' && until < todayBd(now)
