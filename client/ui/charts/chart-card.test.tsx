/*
 * Tests the chart card as a person uses it: reading the table, asking for an overview, asking
 * again, and giving consent first. `fakeService` stands in for the server and keeps what was sent,
 * so the tests check both the screen and the requests. `stream` builds the replies. Token and
 * globals are set before each test and cleared after it.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setToken, setViewAs } from '../../core/identity'
import { fakeService, fakeVexo } from '../../core/testing'
import { type Vexo, VexoContext } from '../../core/vexo'
import { ChartCard } from './chart-card'

const user = userEvent.setup()
/**
 * Fifty rows, more than the 20 that the card writes into its data attribute, so that the cut
 * shows.
 */
const table = { cols: ['Day', 'Visits'], rows: Array.from({ length: 50 }, (_, day) => [`Day ${day}`, day]) }
/**
 * Writes each event as a server-sent one: a `data:` line with JSON, then a blank line. Without
 * events the body is empty.
 */
const stream = (...events: object[]) =>
  new Response(events.map(event => `data: ${JSON.stringify(event)}\n\n`).join(''))
const openExplanation = () => user.click(screen.getByRole('button', { name: 'Ask Vexo about Visits' }))

beforeEach(() => {
  // Stubs for browser features the components may ask for when they render; this one matches no
  // query, and the observer below never reports a size.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
  setToken('ayesha')
})
// Unmounts first, while the stubs are still there for effects that clean up.
afterEach(() => {
  cleanup()
  setToken('')
  vi.unstubAllGlobals()
})

test('people can read the whole table; the assistant gets its beginning, and nothing of money', async () => {
  render(
    <>
      <ChartCard title={<i>Visits</i>} desc="By day" table={table}>
        the drawing
      </ChartCard>
      <ChartCard title="Cash" money table={table}>
        the money
      </ChartCard>
    </>,
  )
  // Roles are found in document order, so the first figure is that of the visits.
  const [visits, cash] = screen.getAllByRole('figure') as [HTMLElement, HTMLElement]
  // The title is an element, not a string, so the description serves as the name and appears
  // twice.
  expect(JSON.parse(visits.dataset.vexoChart as string)).toEqual({
    t: 'By day',
    d: 'By day',
    c: table.cols,
    r: table.rows.slice(0, 20),
  })
  // Compares the whole dataset, so any chart data on a money card would fail here.
  expect({ ...cash.dataset }).toEqual({ vexoMoney: '' })
  // Explain and table switch on the first card; only the table switch on the money card.
  expect(screen.getAllByRole('button')).toHaveLength(3)

  await user.click(screen.getAllByRole('button', { name: 'Show as table' })[0] as HTMLElement)
  // The 50 rows and the header.
  expect(screen.getAllByRole('row')).toHaveLength(51)
  expect(visits.textContent).not.toContain('the drawing')
})

test('an overview is written once for the same figures, and again when asked', async () => {
  // The text comes in two events, with bold and a list item in it, so joining and formatting are
  // tested together.
  const service = fakeService(() =>
    stream({ t: 'text', d: 'Visits **rose**.\n' }, { t: 'text', d: '- By half.\n' }),
  )
  const card = (
    <ChartCard title="Visits" table={table}>
      the drawing
    </ChartCard>
  )
  const { unmount } = render(card)
  await openExplanation()
  await screen.findByText("Vexo's overview is ready.")
  expect(screen.getByText('rose').tagName).toBe('B')
  screen.getByText('By half.')
  // All 50 rows are sent, not just 20, and `text` is empty because there is a table.
  expect(service.sent).toEqual([{ t: 'ayesha', title: 'Visits', ...table, text: '' }])

  // A new mount has no state of its own left, so the text found next must have been kept outside
  // the component.
  unmount()
  render(card)
  await openExplanation()
  screen.getByText('By half.')
  expect(service.sent).toHaveLength(1)
  await user.click(screen.getByRole('button', { name: 'Write it again' }))
  expect(service.sent).toHaveLength(2)
})

test.each([
  ['an empty stream', () => stream(), 'Vexo wrote nothing. Try again.'],
  ['a refusal', () => Response.json({ error: 'Please sign in.' }, { status: 400 }), 'Please sign in.'],
  ['no connection', () => new Error(), "Can't reach VexoKX. Check your connection."],
  [
    'a stream that breaks off',
    () => stream({ t: 'text', d: 'Visits ro' }, { t: 'error', text: 'Cut off.' }),
    'Cut off.',
  ],
])('%s is told and can be tried again', async (_, reply, message) => {
  // The message is also a column name, which makes the figures differ from case to case. An
  // overview kept from one case therefore can't answer the next.
  const service = fakeService(reply)
  render(
    <ChartCard title="Visits" table={{ ...table, cols: ['Day', message] }}>
      the drawing
    </ChartCard>,
  )
  await openExplanation()
  // Once in the live region for screen readers and once in the visible body.
  expect(await screen.findAllByText(message)).toHaveLength(2)
  service.reply = () => stream({ t: 'text', d: 'Visits rose.' })
  await user.click(screen.getByRole('button', { name: 'Write it again' }))
  await screen.findByText('Visits rose.')
})

test('nothing is sent before the person allowed it', async () => {
  const service = fakeService(() => stream({ t: 'text', d: 'Visits rose.' }))
  // Only records the callback it is given; calling that further down plays the person's consent.
  const askConsent = vi.fn<Vexo['askConsent']>()
  const page = { page: 'insights', label: 'Insights', params: {} }
  const vexo = fakeVexo({ page, consentOk: false, askConsent, ask: vi.fn() })
  render(
    <VexoContext value={vexo}>
      <ChartCard title="Visits">the drawing</ChartCard>
    </VexoContext>,
  )
  await openExplanation()
  expect(service.sent).toEqual([])
  askConsent.mock.calls[0]?.[0]?.()
  await user.click(await screen.findByRole('button', { name: 'Ask Vexo more about this' }))
  expect(service.sent).toMatchObject([{ title: 'Visits', page }])
  // The follow-up question carries the overview's text along.
  expect(vexo.ask).toHaveBeenCalledWith(
    'Tell me more about the "Visits" chart. Here\'s the overview you gave me:\nVisits rose.',
  )
})

test('who looks as somebody else is offered no overview', () => {
  setViewAs('karim')
  render(<ChartCard title="Visits">the drawing</ChartCard>)
  // Without a table there is no switch either, so any button found would be the one for the
  // overview.
  expect(screen.queryByRole('button')).toBeNull()
  // `afterEach` clears the token but not this.
  setViewAs('')
})
