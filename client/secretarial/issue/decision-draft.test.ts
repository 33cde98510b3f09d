/*
 * Checks how a few answers become a full draft: the stage, the dates, who chairs and who counts as
 * agreeing. Each case begins or reopens a draft, lays changes over it as the editor would, and
 * completes it against the sample book on a fixed day. The tests look at the finished draft, so
 * they cover both the reopening and the defaults.
 */
import { expect, test } from 'vitest'
import type { CosecEvent, NumberedKind } from '../../../model/secretarial/book'
import { sampleBook, sampleEvent, samplePaper } from '../testing'
import { beginDraft, type DecisionDraft, issueDraftOf } from './decision-draft'

const TODAY = '2026-06-20'

/**
 * The change replaces whole fields: a `meeting` given here takes the place of the draft's own
 * instead of being merged into it.
 */
const drafted = (draft: DecisionDraft, change: Partial<DecisionDraft> = {}, book = sampleBook()) =>
  issueDraftOf({ ...draft, ...change }, book, TODAY)
const begin = (kind: NumberedKind, items: string[] = []) => beginDraft({ kind, items }, TODAY)
/**
 * Goes through `beginDraft` like the editor, so the stage follows from the event's status.
 */
const reopen = (event: Partial<CosecEvent>) => {
  const { kind = 'board', ...rest } = event
  return beginDraft({ kind: kind as NumberedKind, event: sampleEvent({ kind, ...rest }) }, TODAY)
}

// A general meeting starts 22 days ahead: 20 June gives 12 July, which is still to come, so it's
// only called. A circulation dated today is also only called, because for it the date doesn't
// decide.
test.each([
  { what: 'a meeting held today', draft: begin('board'), stage: 'both', date: TODAY },
  { what: 'a general meeting', draft: begin('agm'), stage: 'call', date: '2026-07-12' },
  { what: 'a circulation', draft: begin('circular'), stage: 'call', date: TODAY },
  { what: 'a called meeting', draft: reopen({ status: 'called' }), stage: 'record', date: '2026-06-01' },
  {
    what: 'a circulation that went out',
    draft: reopen({ kind: 'circular', status: 'called' }),
    stage: 'record',
    date: TODAY,
  },
  {
    what: 'an undone circulation',
    draft: reopen({ kind: 'circular', status: 'undone' }),
    stage: 'both',
    date: '2026-06-01',
  },
])('$what is at the stage $stage on $date', ({ draft, stage, date }) => {
  expect(drafted(draft)).toMatchObject({ stage, date })
})

test('what begins on the day of the meeting moves with it, and what was answered stays', () => {
  const draft = begin('board', ['director-appoint'])
  const [item] = draft.items.map(one => ({ ...one, answers: { holderId: 'nusrat' } }))
  // The start day was never answered, so it's filled from the new date, 10 June.
  const moved = drafted(draft, { date: '2026-06-10', items: item ? [item] : [] })
  expect(moved.items).toMatchObject([{ answers: { holderId: 'nusrat', effective: '2026-06-10' } }])

  const saved = { key: 'director-appoint', title: '', wording: 'Mine.', passed: false }
  // The first answer is the event's own day, 1 June, and so counts as following it; the second was
  // set to another day.
  const items = [
    { ...saved, answers: { effective: '2026-06-01' } },
    { ...saved, answers: { effective: '2026-06-09' } },
  ]
  const undone = reopen({ status: 'undone', data: { items, meeting: {} } })
  // Moved to 5 June, the first start day follows and the second stays on 9 June. Undoing drops the
  // saved wording but keeps that the decision failed.
  expect(drafted(undone, { date: '2026-06-05' }).items).toMatchObject([
    { answers: { effective: '2026-06-05' }, wording: '', passed: false },
    { answers: { effective: '2026-06-09' } },
  ])
  // Recording a called meeting is the reverse: the wording that went out stays, and whether it
  // passed is asked anew.
  const called = drafted(reopen({ status: 'called', data: { items, meeting: {} } }))
  expect(called.items[0]).toMatchObject({ wording: 'Mine.' })
  expect(called.items[0]).not.toHaveProperty('passed')
})

test('the Chairman chairs when present, else whoever was chosen among those present', () => {
  const draft = begin('board')
  const chairOf = (meeting: DecisionDraft['meeting'], date = TODAY) =>
    drafted(draft, { meeting, date }).meeting.chairId
  // Nobody was named as present, so all directors are, the Chairman among them.
  expect(chairOf({ chairId: 'karim' })).toBe('nusrat')
  expect(chairOf({ chairId: 'nusrat', present: ['karim'] })).toBe('karim')
  expect(drafted(draft, { meeting: { present: ['karim'] } }).meeting.leave).toEqual(['nusrat'])
  // before the Chairman was elected
  expect(chairOf({}, '2024-02-01')).toBe('karim')
})

test('nobody was there yet when a meeting is only called', () => {
  // Members and an end time are given on purpose: until the meeting is held they must not reach
  // the papers.
  const { meeting } = drafted(begin('egm'), { meeting: { members: ['karim'], end: '12:00' } })
  expect(Object.keys(meeting)).toEqual(['time', 'mode', 'venue', 'chairId'])
})

test('whoever was asked to sign a circulation here, and hasn’t, counts only once they are ticked', () => {
  const directors = ['karim', 'nusrat'].map(holderId => ({
    ...{ id: holderId, holderId, role: 'director' as const, from: '2024-01-05', to: '' },
  }))
  // The ids in `unsigned` are what counts here; `left` holds names.
  const signing = { status: 'waiting', left: ['Karim Uddin'], unsigned: ['karim'] }
  const circular = samplePaper({ kind: 'circular', signing })
  const book = sampleBook({ offices: directors, docs: [circular] })
  const draft = reopen({ kind: 'circular', status: 'called' })
  expect(drafted(draft, {}, book).meeting.assent).toEqual(['nusrat'])
  // Ticking Karim overrules the missing signature, as he may have signed on paper.
  const ticked = drafted(draft, { meeting: { assent: ['karim', 'nusrat'] } }, book)
  expect(ticked.meeting.assent).toEqual(['karim', 'nusrat'])
})
