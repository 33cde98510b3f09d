/*
 * Checks due dates and titles of filings against real decision specs, so a change to a spec or to
 * the table of filings can show up here.
 */
import { expect, test } from 'vitest'
import type { EventKind } from '../book'
import { withDecisionSpecs } from '../decisions/decisions'
import { filingsDue } from './filings-due'

const due = (kind: Exclude<EventKind, 'letter'>, item: object) => {
  const items = withDecisionSpecs([{ uid: '1', key: '', title: '', wording: '', answers: {}, ...item }])
  return filingsDue({ kind, date: '2026-12-01', items }).map(one => `${one.due} ${one.title.split(' (')[0]}`)
}

// From 5 January, 14 days lead to 19 January and 30 days to 4 February. A rejected decision asks
// for nothing.
test('what decisions ask to file is counted from the day on which they take effect', () => {
  const joins = { key: 'director-appoint', answers: { holderId: 'salma', effective: '2027-01-05' } }
  expect(due('board', joins)).toEqual(['2027-01-19 Form XII', '2027-02-04 Form IX'])
  expect(due('board', { ...joins, passed: false })).toEqual([])
})

test('a special resolution is filed as one, counted from its meeting', () => {
  const capital = { key: 'gm-capital', answers: { authorised: '900000' } }
  const ofItself = due('egm', capital)
  // The 15 days run from 1 December, the meeting's date.
  expect(due('egm', { ...capital, special: true })).toEqual([...ofItself, '2026-12-16 Form VIII'])
})
