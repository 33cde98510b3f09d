/*
 * Checks the short texts that connectors show about themselves: how long ago something happened,
 * whether a connection works, and what became of a delivery. The clock is pinned, and times are
 * given as minutes before it, so every expected text is exact. Most tests pass just the fields
 * that a status reads.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ConnectorTarget, TargetDelivery } from '../../model/connectors/targets'
import { calendarFeed } from './calendar-feed/calendar-feed'
import type { ConnectionPart } from './connector'
import { googleCalendar } from './google-calendar/google-calendar'
import { gmail } from './lead-sources/gmail'
import { leadForms } from './lead-sources/lead-forms'
import { metaAds } from './lead-sources/meta-ads'
import { embedCode, websiteForm } from './lead-sources/website-form'
import { outcomeText } from './targets/delivery-log'
import { targetsStatus, toolOfAddress } from './targets/target-status'
import { agoText, stampText } from './times'

/**
 * The expected clock times below are six hours ahead of this: 08:05 UTC is shown as 14:05.
 */
const NOW = Date.parse('2026-12-25T08:05:00Z')
/**
 * A negative number gives a time in the future, which agoText is expected to call "just now".
 */
const ago = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString()
beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

// The rows sit on the edges of rounding. 45 seconds is 0.75 of a minute and rounds up to 1, while
// 44 seconds is still "just now". The unit is picked before rounding, so 59 min 40 s reads "60
// min" and not "1 h". In the last row, 30 days and 12 hours back is 24 November 20:05 UTC, which
// is already the 25th in the time shown.
test.each([
  [44 / 60, 'just now'],
  [-60, 'just now'],
  [0.75, '1 min ago'],
  [1.5, '2 min ago'],
  [59 + 40 / 60, '60 min ago'],
  [60, '1 h ago'],
  [23 * 60 + 40, '24 h ago'],
  [24 * 60, '1 day ago'],
  [36 * 60, '2 days ago'],
  [(30 * 24 + 11) * 60, '30 days ago'],
  [(30 * 24 + 12) * 60, '25 Nov 2026'],
])('%d minutes ago reads %s', (minutes, text) => expect(agoText(ago(minutes))).toBe(text))

/**
 * A healthy webhook, last active 5 minutes ago. The given fields are spread last, so they win over
 * these.
 */
const target = (given: Partial<ConnectorTarget>): ConnectorTarget => ({
  ...{ id: 't', kind: 'webhook', name: 'T', urlHint: '', events: [], enabled: true, state: 'ok' },
  ...{ lastError: '', lastOkAt: ago(5), pending: false, createdBy: '' },
  ...given,
})
/**
 * Its activity is more recent than the default's 5 minutes. If paused connections counted, the
 * mixed case below would read 1 min and not 5.
 */
const off = target({ enabled: false, state: 'off', lastOkAt: ago(1) })

// Paused connections count neither in the number nor in the last activity. One that needs
// attention outranks the rest of the text but still counts as connected.
test.each([
  [[], 'Not connected', false],
  [[off], 'Paused', false],
  [[off, target({})], 'Connected · last activity 5 min ago', true],
  [[target({ lastOkAt: '' }), target({})], '2 connected · last activity 5 min ago', true],
  [[target({ state: 'new', lastOkAt: '' })], 'Connected · nothing sent yet', true],
  [[off, target({ state: 'attention' })], 'Needs attention: the last delivery failed.', true],
])('several connections read as one: %#', (targets, text, connected) =>
  expect(targetsStatus(targets)).toMatchObject({ text, connected }),
)

/**
 * Fills in both sources at once, so one table can serve gmail and leadForms; each finds its own
 * part.
 */
const intake = ({ lastRun = '', lastError = '' }) => ({
  intake: { gmail: { lastRun }, fbforms: { set: true, lastRun, lastError } },
})
// The first two rows stand on either side of two hours. Both round to "2 h ago", yet 121 minutes
// counts as stopped and 119 as connected. The last row shows a long error cut to 60 characters.
test.each([
  [gmail, { lastRun: ago(121) }, 'Stopped · last checked 2 h ago', 'warn'],
  [gmail, { lastRun: ago(119) }, 'Connected · checked 2 h ago', 'good'],
  [gmail, {}, 'Not connected', 'muted'],
  [leadForms, { lastError: 'x'.repeat(100) }, `Needs attention: ${'x'.repeat(60)}`, 'warn'],
])('how leads come in: %#', (connector, known, text, tone) =>
  expect(connector.status(intake(known))).toMatchObject({ text, tone }),
)

test.each([googleCalendar, gmail, leadForms, metaAds, websiteForm])(
  'what couldn’t be read isn’t taken for something that isn’t connected: $title',
  connector => {
    // An empty list means that nothing has failed, only that the answer isn't in yet. The second
    // call names all the parts, so each connector finds its own among them.
    const text = (unread: ConnectionPart[]) => connector.status({ unread }).text
    expect([text([]), text(['gcal', 'intake', 'meta', 'form'])]).toEqual([
      'Checking…',
      "Couldn't be checked just now",
    ])
  },
)

// A plain quote in the heading would close the title attribute early, so it has to arrive as an
// entity.
test('a heading can’t end the code that embeds its form', () =>
  expect(embedCode({ url: 'https://a.b/c', title: 'Say "hi"' })).toContain('title="Say &quot;hi&quot;"'))

test('an address tells its tool', () => {
  // The third address has capitals, so matching must ignore case, and the last belongs to no known
  // tool and falls back to "webhook".
  const hints = ['hooks.zapier.com/…1', 'hook.eu2.make.com/…', 'My-N8N.example.com/…', 'example.com/…']
  expect(hints.map(toolOfAddress)).toEqual(['zapier', 'make', 'n8n', 'webhook'])
})

test('a delivery says what became of it', () => {
  // Starts from a delivery that worked on its first try; each case changes only what it is about.
  const text = (given: Partial<TargetDelivery>) =>
    outcomeText({
      ...{ id: 'd', event: 'person.invited', test: false, status: 'ok', code: 200, ms: 40, attempts: 1 },
      ...{ canSendAgain: false, nextAt: '', error: '', at: ago(0), ...given },
    })
  expect(stampText(ago(0))).toBe('25 Dec, 14:05')
  // The error is added only when there is one. A waiting delivery names the try to come, so 2
  // attempts made reads "try 3 of 5".
  expect([
    text({}),
    text({ status: 'failed', error: 'It answered 500.' }),
    text({ status: 'failed', attempts: 5 }),
    text({ status: 'waiting', attempts: 2, nextAt: ago(0) }),
  ]).toEqual([
    'Delivered · 200 · 40 ms',
    'Failed after 1 try · It answered 500.',
    'Failed after 5 tries',
    'Trying again at 14:05 (try 3 of 5)',
  ])
})

/**
 * An empty lastFetchAt stands for a link that no calendar has read yet.
 */
const feed = (lastFetchAt: string) => ({
  id: 'f',
  scope: 'all',
  by: '',
  own: true,
  end: '',
  createdAt: '',
  lastFetchAt,
})

// One link that has been read is enough for "Connected", even beside one that hasn't: 180 minutes
// gives the 3 hours.
test.each([
  [[], 'Not connected'],
  [[feed('')], 'Link made · not added to a calendar yet'],
  [[feed(ago(180)), feed('')], 'Connected · last read 3 h ago'],
])('calendar links read as one: %#', (feeds, text) =>
  expect(calendarFeed.status({ overview: { calendar: { feeds } } } as never).text).toBe(text),
)

// No answer yet reads as checking, not as unconnected. A broken connection still counts as
// connected, since it needs a reconnect and not a first setup. Without a last use the account is
// named, and "ready" decides between the two texts for no connection.
test.each([
  [undefined, 'Checking…', false],
  [{ broken: true, ready: true }, 'Needs attention: reconnect', true],
  [{ connected: true, account: 'hr@a.b', lastUsedAt: '' }, 'Connected · hr@a.b', true],
  [{ connected: true, lastUsedAt: ago(3 * 24 * 60) }, 'Connected · used 3 days ago', true],
  [{ ready: true }, 'Not connected', false],
  [{ ready: false }, 'Not set up on this server', false],
])('Google Calendar says how it stands: %j', (gcal, text, connected) =>
  expect(googleCalendar.status({ gcal } as never)).toMatchObject({ text, connected }),
)
