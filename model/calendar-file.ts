import { addDays } from './dates'
import { withoutUnseen } from './words'

const PRODUCT = 'PRODID:-//VexoKX//Calendar//EN'

/** A meeting as people's calendars keep it. */
export interface CalendarEvent {
  /** stays for good: a calendar finds the meeting again by it when it's moved or cancelled */
  id: string
  /** the higher one counts */
  revision: number
  /** moments, in ms */
  from: number
  to: number
  title: string
  text: string
  place: string
  /** where to join it */
  url: string
  isCancelled: boolean
}

interface Invited {
  organiser: string
  attendee: string
}

/** The event as a file that calendars read; with those `invited`, mailboxes put it in, move it and strike it out by themselves. */
export function calendarFile(
  { id, revision, from, to, title, text, place, url, isCancelled }: CalendarEvent,
  now: Date | number,
  invited?: Invited,
) {
  const lines = [
    ...['BEGIN:VCALENDAR', 'VERSION:2.0', PRODUCT],
    `METHOD:${invited ? calendarMethod({ isCancelled }) : 'PUBLISH'}`,
    ...['BEGIN:VEVENT', `UID:${id}@vexokx`, `SEQUENCE:${revision}`],
    ...[`DTSTAMP:${utcText(now)}`, `DTSTART:${utcText(from)}`, `DTEND:${utcText(to)}`],
    `SUMMARY:${escaped(title)}`,
    text && `DESCRIPTION:${escaped(text)}`,
    (place || url) && `LOCATION:${escaped(place || url)}`,
    url && `URL:${withoutUnseen(url)}`,
    `STATUS:${isCancelled ? 'CANCELLED' : 'CONFIRMED'}`,
    // they answer by the mail's buttons: nobody reads what a calendar sends back
    ...(invited
      ? [`ORGANIZER:mailto:${invited.organiser}`, `ATTENDEE;RSVP=FALSE:mailto:${invited.attendee}`]
      : []),
    ...['END:VEVENT', 'END:VCALENDAR'],
  ]
  return written(lines)
}

/** Something to have in mind on a day. */
interface CalendarDay {
  /** stays, as that of a meeting */
  id: string
  revision: number
  /** `2026-12-24` */
  day: string
  title: string
  url: string
}

/** A whole calendar of days, which others read every few hours; what it no longer holds, they drop. */
export const calendarOfDays = (name: string, days: CalendarDay[], now: Date) =>
  written([
    ...['BEGIN:VCALENDAR', 'VERSION:2.0', PRODUCT, 'METHOD:PUBLISH', `X-WR-CALNAME:${escaped(name)}`],
    ...['REFRESH-INTERVAL;VALUE=DURATION:PT4H', 'X-PUBLISHED-TTL:PT4H'],
    ...days.flatMap(({ id, revision, day, title, url }) => [
      ...['BEGIN:VEVENT', `UID:${id}@vexokx`, `SEQUENCE:${revision}`, `DTSTAMP:${utcText(now)}`],
      ...[`DTSTART;VALUE=DATE:${dayText(day)}`, `DTEND;VALUE=DATE:${dayText(addDays(day, 1))}`],
      ...[`SUMMARY:${escaped(title)}`, `URL:${url}`],
      // nobody is busy for a whole day with it
      ...['TRANSP:TRANSPARENT', 'END:VEVENT'],
    ]),
    'END:VCALENDAR',
  ])

const dayText = (day: string) => day.replaceAll('-', '')

const written = (lines: string[]) => lines.flatMap(line => (line ? `${folded(line)}\r\n` : [])).join('')

export const calendarMethod = ({ isCancelled }: Pick<CalendarEvent, 'isCancelled'>) =>
  isCancelled ? 'CANCEL' : 'REQUEST'

/** `20261224T083000Z` */
const utcText = (moment: Date | number) =>
  `${new Date(moment).toISOString().slice(0, 19).replaceAll(/[-:]/g, '')}Z`

const escaped = (text: string) => text.replaceAll(/[\\;,]/g, '\\$&').replaceAll(/\r?\n/g, '\\n')

const encoder = new TextEncoder()

/** Lines hold 75 bytes at most; what goes on begins with a space. */
function folded(line: string) {
  let [text, length] = ['', 0]
  for (const letter of line) {
    const size = encoder.encode(letter).length
    if (length + size > 75) [text, length] = [`${text}\r\n `, 1]
    text += letter
    length += size
  }
  return text
}
