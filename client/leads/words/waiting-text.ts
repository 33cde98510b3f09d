import { parseBdDateTime } from '../../../model/dates'
import { askedAt, type Lead } from '../../../model/leads/lead'
import { plural } from '../../../model/words'
import { nowBd } from '../../core/bd-clock'

/** So long a new lead may wait for somebody to call. */
const LONG_WAIT = 120

/** Since when nobody took care of a lead, and whether that is too long. */
export function waitingOf(lead: Pick<Lead, 'cameIn' | 'again'>) {
  const since = parseBdDateTime(askedAt(lead))
  if (!since) return { text: '', isLong: false }
  const minutes = Math.max(0, Math.round((nowBd().getTime() - since.getTime()) / 60_000))
  return { text: spanText(minutes), isLong: minutes > LONG_WAIT }
}

function spanText(minutes: number) {
  if (minutes < 60) return `${minutes} min`
  return minutes < 1440 ? plural(Math.round(minutes / 60), 'hour') : plural(Math.round(minutes / 1440), 'day')
}
