/*
 * Checks at which numbers findings appear and how growth is put into words. The cases change one
 * part of STEADY at a time, so that a tone in the result can be traced to that change.
 */
import { expect, test } from 'vitest'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { changeText, findingsOf, growthOf, growthText } from './findings'

/**
 * Just under the limits: 75 days owed to 10 people is 7.5 each, attrition is 5%, and one team
 * alone gives no finding about leave. The cast allows leaving out fields that findingsOf doesn't
 * read here.
 */
const STEADY = {
  months: 12,
  kpis: { headcount: 10, attrition: 5, liability: 75 },
  headcount: [
    { month: '2026-01', headcount: 0 },
    { month: '2026-02', headcount: 10 },
  ],
  leave: { byTeam: [{ team: 'Sales', byType: [20] }] },
  coming: { probation: [] },
} as unknown as PeopleInsights

const tonesOf = (change: object) => findingsOf({ ...STEADY, ...change }).map(({ tone }) => tone)

test('findings begin at their limits', () => {
  expect(findingsOf(STEADY)).toMatchObject([{ text: expect.stringContaining('Nothing unusual') }])
  // 80 days for 10 people is exactly 8 each, and 15% attrition is on its limit too; owed leave
  // comes first in the list.
  expect(tonesOf({ kpis: { headcount: 10, attrition: 15, liability: 80 } })).toEqual(['warn', 'bad'])
  expect(tonesOf({ kpis: { headcount: 12, attrition: 0, liability: null } })).toEqual(['good'])
  const two = [
    { team: 'Sales', byType: [4, 1] },
    { team: 'Stores', byType: [0, 1] },
  ]
  expect(tonesOf({ leave: { byTeam: two } })).toEqual(['info'])
  // Sunday averages 0.12 over its two known weeks; Saturday has none and counts as 0.
  const lateHeat = { rows: ['Saturday', 'Sunday'], rates: [[null], [0.2, null, 0.04]] }
  const absent = (...days: number[]) => days.map((absent, place) => ({ personId: String(place), absent }))
  expect(tonesOf({ attendance: { lateHeat, people: absent(2, 1) } })).toEqual(['warn', 'bad'])
  expect(tonesOf({ attendance: { lateHeat: { rows: [], rates: [] }, people: absent(1) } })).toEqual(['good'])
})

test('growth is measured from the first month with people', () => {
  expect(growthOf(STEADY.headcount, 15)).toBe(50)
  expect(growthOf([], 15)).toBe(0)
  expect(growthText(STEADY.headcount, 15)).toBe('50%')
  expect([15, 10, 8].map(now => changeText(STEADY.headcount, now))).toEqual(['+50%', '+0%', '−20%'])
  // From 10 to 1220 is 12100%, so the head counts are told instead.
  expect(growthText(STEADY.headcount, 1220)).toBe('from 10 to 1220 people')
})
