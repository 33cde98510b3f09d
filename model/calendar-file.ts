import { withoutUnseen } from './words'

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
    ...['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//VexoKX//Calendar//EN'],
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
  return lines.flatMap(line => (line ? `${folded(line)}\r\n` : [])).join('')
}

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
