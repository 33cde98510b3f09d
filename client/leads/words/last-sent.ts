import { formatBdDateTime, parseBdDateTime } from '../../../model/dates'
import type { Lead } from '../../../model/leads/lead'
import { nowBd } from '../../core/bd-clock'
import { personalStorage } from '../../core/personal-storage'

interface LastSent {
  /** its purpose, and how it went */
  p: string
  k: 'wa' | 'mail'
  at: string
}

const HOURS = 12

/** The message that was last opened for a lead on this device, for half a day. */
export function lastSent({ id }: Lead): LastSent | undefined {
  const sent = personalStorage.get<LastSent>(`leads.sent.${id}`)
  const at = parseBdDateTime(sent?.at)
  return at && nowBd().getTime() - at.getTime() < HOURS * 3_600_000 ? sent : undefined
}

export const rememberSent = ({ id }: Lead, p: string, k: LastSent['k']) =>
  personalStorage.set(`leads.sent.${id}`, { p, k, at: formatBdDateTime(nowBd()) })

export const wasSent = (lead: Lead, purpose: string) => lastSent(lead)?.p === purpose

/** When they last got a link with which they book a meeting. */
export function bookSentAt(lead: Lead) {
  const sent = lastSent(lead)
  const times = [lead.linkSentAt, sent?.p === 'book' ? sent.at : ''].sort()
  return parseBdDateTime(times.at(-1))
}
