/*
 * Pins down the exact lines of the calendar file, its escaping and the name it is saved under.
 */
import { expect, test } from 'vitest'
import { eventFile, eventFileName } from './event-file'

const EVENT = {
  id: 'n1',
  title: 'Lunch, all; of us',
  body: '',
  eventAt: '2026-12-03T06:30:00.000Z',
  eventPlace: '',
}
const linesOf = (more: Partial<typeof EVENT>) =>
  eventFile({ ...EVENT, ...more }, new Date('2026-12-01T04:00:00Z')).split('\r\n')

test('a calendar reads when and where an event is, whatever signs its texts hold', () => {
  expect(linesOf({})).toEqual([
    ...['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//VexoKX//Notices//EN', 'BEGIN:VEVENT', 'UID:n1@notices'],
    ...['DTSTAMP:20261201T040000Z', 'DTSTART:20261203T063000Z', 'DTEND:20261203T073000Z'],
    ...['SUMMARY:Lunch\\, all\\; of us', 'END:VEVENT', 'END:VCALENDAR'],
  ])
  // The body is cut to 900 characters before it is escaped: "One", the two-character line break
  // and "Two" take 8, which leaves 892 x's. The break must come out as a written \n, or splitting
  // on real line breaks would tear the description apart.
  const more = linesOf({ eventPlace: 'Roof \\ 5th', body: `One\r\nTwo${'x'.repeat(2000)}` })
  expect(more).toContain('LOCATION:Roof \\\\ 5th')
  expect(more.find(line => line.startsWith('DESCRIPTION:'))).toBe(`DESCRIPTION:One\\nTwo${'x'.repeat(892)}`)
})

test.each([
  ['Lunch, all of us!', 'Lunch-all-of-us.ics'],
  ['বনভোজন', 'event.ics'],
])('%s is saved as %s', (title, name) => expect(eventFileName(title)).toBe(name))
