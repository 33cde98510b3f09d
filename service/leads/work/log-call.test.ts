/*
 * Tries out logged calls from the outside, through the same remote calls that the screens use:
 * taking them back, correcting them, and how they bear on meetings, figures and a win. Each test
 * starts with a fresh company and a single new lead, on a clock that begins at a known time. The
 * log helper records one call on that lead, and what the tests check is read back through further
 * calls.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LeadCallLog } from '../../../model/leads/call-log'
import { People } from '../../people'
import { openStaffedCompany, outcome } from '../../testing'

let company: ReturnType<typeof openStaffedCompany>
let lead: string

beforeEach(async () => {
  // Tuesday 1 December 2026, ten in the morning
  company = openStaffedCompany()
  company.inside(call => call.records(People).change(company.ids.rafi, { leads: 'Caller' }))
  const added = await company
    .as('rafi')
    .rpc('leads.add', { name: 'Kamal Traders', phone: '01711000001', channel: 'Referral' })
  // The answer may also come without an id, so that is checked before the lead is used.
  lead = 'id' in added ? (added.id ?? '') : ''
})
afterEach(() => company.close())

/**
 * By default a call that nobody answered; each test names just what differs in its own.
 */
const log = (more: Partial<LeadCallLog> = {}) =>
  company.as('rafi').rpc('legacy:apiLogCall', lead, {
    ...{ reached: 'no', outcome: 'na', note: '', startedAt: '2026-12-01T10:00:00', profile: {} },
    ...{ noSend: true, ...more },
  })

test('a call is taken back with its meeting, also after a note and when part of it is back already', async () => {
  const rafi = company.as('rafi')
  const { undo } = await log({ reached: 'yes', outcome: 'int', next: 'booked' })
  const meeting = await rafi.rpc('legacy:apiFunnel', lead, 'demo', { at: '2026-12-02T11:00' })
  await rafi.rpc('legacy:apiAddNote', lead, 'Asked for the price list')
  // the meeting goes first: the call alone has been built on
  expect(await outcome(rafi.rpc('legacy:apiUndo', undo))).toBe('stale')
  // Each key is sent twice, and the second time has to pass without an error and without taking
  // back anything more.
  for (const token of [meeting.undo, meeting.undo, undo, undo]) await rafi.rpc('legacy:apiUndo', token)
  expect(await rafi.rpc('leads.lead.get', lead)).toMatchObject({ callsMade: 0, demoAt: '', hasNotes: true })
  expect((await rafi.rpc('legacy:apiHistory', lead)).map(({ what }) => what)).toEqual(['Added', 'Note'])
})

test('who said "ask me later" is not given up for not answering', async () => {
  const revisitAt = '2026-12-15T10:00:00'
  await log({ reached: 'yes', outcome: 'not', lost: 'Bad timing – revisit later', revisitAt })
  // With the first call that makes six, five of them unanswered in a row, and the lead must still
  // be open.
  for (let more = 0; more < 5; more++) await log()
  expect(await company.as('rafi').rpc('leads.lead.get', lead)).toMatchObject({ callsMade: 6, closed: false })
})

test('whoever confirms a meeting that is still to come is not late before it', async () => {
  const talked = { reached: 'yes', outcome: 'int' } as const
  await log({ ...talked, next: 'booked' })
  await company.as('rafi').rpc('legacy:apiFunnel', lead, 'demo', { at: '2026-12-03T11:00' })
  await log({ ...talked, next: 'demo' })
  // The second call must not put an earlier due time in place of the meeting, which is two days
  // away.
  expect((await company.as('rafi').rpc('leads.lead.get', lead)).doBy).toBe('2026-12-03T11:00:00')
})

test('a call that was logged by mistake is in no figure once it is taken back or corrected', async () => {
  const rafi = company.as('rafi')
  const day = { from: '2026-12-01', to: '2026-12-01' }
  // Reads the same call from two figures, the funnel and the answered calls, as both have to
  // follow when it is taken back or corrected.
  const reached = async () => {
    const { funnel, answered } = await rafi.rpc('leads.figures.get', day)
    return [funnel.reached, answered]
  }
  const refused = { reached: 'yes', outcome: 'not', lost: 'Price too high', note: 'Buys elsewhere' } as const
  const { undo } = await log(refused)
  await rafi.rpc('legacy:apiAddNote', lead, 'That was somebody else')
  expect(await reached()).toEqual([1, 1])
  await rafi.rpc('legacy:apiUndo', undo)
  expect(await reached()).toEqual([0, 0])
  expect(await rafi.rpc('leads.lead.get', lead)).toMatchObject({ closed: false, hasNotes: true })

  await log(refused)
  // This is call 1 again, although it is the second one logged: the first was taken back and its
  // number became free.
  await rafi.rpc('leads.call.correct', lead, 1, { outcome: 'na', note: '' })
  expect(await reached()).toEqual([0, 0])
})

test('a call counts on the day on which it was made, whatever the phone says', async () => {
  // One start lies a month back and the other half a year ahead. Neither is believed, and both
  // calls count for today.
  for (const startedAt of ['2026-11-02T10:00:00', '2027-06-01T10:00:00']) await log({ startedAt })
  // The evening before is near enough to be believed, so this call stays on 30 November. That
  // makes one up to that day, two today and three in all.
  await log({ startedAt: '2026-11-30T20:55:00' })
  const asked = { from: '2026-11-01', to: '2027-12-31' }
  const { total } = await company.as('rafi').rpc('leads.figures.get', { ...asked, to: '2026-11-30' })
  expect(total).toBe(1)
  expect((await company.as('rafi').rpc('leads.figures.get', asked)).total).toBe(3)
  const today = { from: '2026-12-01', to: '2026-12-01' }
  expect((await company.as('rafi').rpc('leads.figures.get', today)).total).toBe(2)
})

test('a customer stays one when an old screen still asks how the meeting went', async () => {
  const rafi = company.as('rafi')
  await rafi.rpc('legacy:apiFunnel', lead, 'demo', { at: '2026-12-01T11:00' })
  // Takes the clock past the meeting at eleven, so that asking how it went would make sense if the
  // lead were still open.
  await company.pass({ hours: 2 })
  // a year that was typed with two digits would earn commission for two thousand years
  expect(await outcome(rafi.rpc('legacy:apiFunnel', lead, 'paid', { at: '0026-12-01T10:00' }))).toBe('error')
  await rafi.rpc('legacy:apiFunnel', lead, 'paid', {})
  // The win closed the lead, so the late answer is refused as stale and the stage stays as it is.
  // The payment carries the fixed hour of ten, though it was entered around noon.
  expect(await outcome(rafi.rpc('legacy:apiDemoStatus', lead, 'Attended'))).toBe('stale')
  expect(await rafi.rpc('leads.lead.get', lead)).toMatchObject({
    ...{ stage: '7 · Won ✓', paidOn: '2026-12-01T10:00:00' },
  })
})
