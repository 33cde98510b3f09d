/*
 * Puts the due time of a lead into a few words. Lateness is judged first and hides the rest; then
 * come the meeting at stage 4, the end of the trial at stage 6, and last the plain day or time.
 */
import { dayLabel, isoDate, parseBdDateTime } from '../../../model/dates'
import { doByTime, type Lead, stageNumber } from '../../../model/leads/lead'
import { plural } from '../../../model/words'
import { nowBd, whenText, whenTextInline } from '../../core/bd-clock'
import { timeOfDay } from '../../core/own-clock'

/** How late a lead is, or when it is due; empty where nothing is. */
export function leadDueText(lead: Lead) {
  const due = doByTime(lead)
  if (!due) return ''
  const now = nowBd()
  const minutes = Math.floor((now.getTime() - due.getTime()) / 60_000)
  if (minutes > 0) return `${span(minutes)} late`

  const isToday = (time: Date) => isoDate(time) === isoDate(now)
  const meeting = parseBdDateTime(lead.demoAt)
  // A meeting that was missed, moved or cancelled falls through to the plain due time.
  if (stageNumber(lead) === 4 && meeting && !/No-show|Rescheduled|Cancelled/.test(lead.demoStatus)) {
    const word = lead.stage.replace(/^4 · /, '').replace(/ booked$/, '')
    return `${word} ${isToday(meeting) ? timeOfDay(meeting) : whenTextInline(meeting)}`
  }
  if (stageNumber(lead) === 6) return isToday(due) ? 'Trial ends today' : `Trial ends ${dayLabel(due)}`
  // Midnight stands for a day without a time, so no hour is shown.
  if (lead.doBy.endsWith('T00:00:00')) return isToday(due) ? 'Today' : dayLabel(due)
  return isToday(due) ? timeOfDay(due) : whenText(due)
}

function span(minutes: number) {
  if (minutes < 60) return `${minutes} min`
  return minutes < 1440 ? plural(Math.floor(minutes / 60), 'hour') : plural(Math.floor(minutes / 1440), 'day')
}
