/*
 * Builds an iCalendar file from an event notice and offers it as a download. eventFile writes the
 * text and eventFileName the name, and downloadNoticeIcs encodes the text as UTF-8 bytes first,
 * because btoa throws on characters above 255.
 */
import type { Notice } from '../../../model/notices/notice'
import { downloadFileData } from '../../core/open-file'

const HOUR = 3_600_000
const LONGEST_BODY = 900
const LONGEST_NAME = 60

/** Hands an event to the reader's own calendar, which opens what was downloaded. */
export const downloadNoticeIcs = (notice: Notice) =>
  downloadFileData({
    name: eventFileName(notice.title),
    mime: 'text/calendar',
    b64: btoa(String.fromCharCode(...new TextEncoder().encode(eventFile(notice, new Date())))),
  })

export function eventFile(
  { id, title, body, eventAt, eventPlace }: Pick<Notice, 'id' | 'title' | 'body' | 'eventAt' | 'eventPlace'>,
  now: Date,
) {
  // eventAt must hold a valid moment, since utc throws on an Invalid Date.
  const start = new Date(eventAt)
  // A notice has no end time, so an event is given one hour: 06:30Z to 07:30Z.
  return [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//VexoKX//Notices//EN',
    'BEGIN:VEVENT',
    `UID:${id}@notices`,
    `DTSTAMP:${utc(now)}`,
    `DTSTART:${utc(start)}`,
    `DTEND:${utc(new Date(start.getTime() + HOUR))}`,
    `SUMMARY:${escaped(title)}`,
    ...(eventPlace ? [`LOCATION:${escaped(eventPlace)}`] : []),
    ...(body ? [`DESCRIPTION:${escaped(body.slice(0, LONGEST_BODY))}`] : []),
    'END:VEVENT',
    'END:VCALENDAR',
  ].join('\r\n')
}

/**
 * \w covers just ASCII letters, digits and underscore, so a title wholly in Bangla comes out empty
 * and becomes event.ics.
 */
export const eventFileName = (title: string) =>
  `${
    title
      .replaceAll(/[^\w\s-]/g, '')
      .trim()
      .replaceAll(/\s+/g, '-')
      .slice(0, LONGEST_NAME) || 'event'
  }.ics`

/** "20261203T040000Z" */
const utc = (moment: Date) => moment.toISOString().replaceAll(/[-:]|\.\d+/g, '')

/**
 * Backslashes go first; later, they would double the ones added for line breaks, commas and
 * semicolons.
 */
const escaped = (text: string) =>
  text
    .replaceAll('\\', '\\\\')
    .replaceAll(/\r?\n/g, '\\n')
    .replaceAll(/[,;]/g, sign => `\\${sign}`)
