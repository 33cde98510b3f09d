/*
 * Checks the short texts and small sums that pages show: due dates, times ago, colours, leave, the
 * share of high work and the words on condition chips. Expected texts are written out in full, and
 * days are counted from TODAY or a faked clock so that they hold whenever the tests run.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { colorDot, colorSoft } from '../../../model/label-colors'
import type { FilterCond } from '../../../model/projects/view'
import { flagWords, nextOp, opWords, valueLabel } from './chip-words'
import { agoLabel, dueLabel, formatDay } from './day-words'
import { highShare } from './high-share'
import { leaveOn } from './leave-on'
import { bootOf, label, TODAY } from './testing'

// Runs after a failed test too, so the faked clock can't leak into the next one.
afterEach(() => vi.useRealTimers())

// From Wednesday the 5th, the coming Monday goes by its weekday, but the 12th, a full week ahead,
// by its date.
test.each([
  ['2025-11-04', 'Yesterday', 'bad'],
  ['2025-11-02', '3 days late', 'bad'],
  ['2025-11-05', 'Today', 'warn'],
  ['2025-11-06', 'Tomorrow', 'plain'],
  ['2025-11-10', 'Mon', 'plain'],
  ['2025-11-12', '12 Nov', 'muted'],
  ['', '', 'muted'],
])('what is due on "%s" says "%s"', (due, text, tone) => {
  expect(dueLabel(due, TODAY)).toEqual({ text, tone })
})

test('says how long ago a moment was, then its day in Bangladesh', () => {
  vi.useFakeTimers({ now: new Date('2025-11-05T06:00:00Z') })
  const ago = (minutes: number) => agoLabel(new Date(Date.now() - minutes * 60_000).toISOString())
  // A moment 3 minutes ahead still reads 'just now', 59.6 minutes round up to an hour, and 40 days
  // back gives a date.
  expect([-3, 0.4, 59, 59.6, 23 * 60, 24 * 60, 40 * 1440].map(ago)).toEqual([
    'just now',
    'just now',
    '59m ago',
    '1h ago',
    '23h ago',
    '1d ago',
    '26 Sep',
  ])
  // Bangladesh is six hours ahead of UTC, so 20:00 on the 3rd is already 02:00 on the 4th.
  expect(formatDay('2025-11-03T20:00:00.000Z')).toBe('4 Nov')
  expect(formatDay('2024-11-03')).toBe('3 Nov 2024')
  expect(formatDay('')).toBe('')
})

test('colours are names of the palette or codes', () => {
  // Plain objects inherit a property called 'constructor', so a bare lookup would find a function.
  // It must give the same grey as the unknown 'navy'.
  expect(['violet', '#12ab34', 'navy', 'constructor'].map(colorDot)).toEqual([
    '#8E4EC6',
    '#12ab34',
    '#8E8E99',
    '#8E8E99',
  ])
  // The added 1f is the alpha part, 31 of 255 or about 12 percent.
  expect(colorSoft('#12ab34')).toBe('#12ab341f')
})

test('a leave counts when it touches the days, and High work when most of it is', () => {
  const person = { leave: [{ from: '2025-11-03', to: '2025-11-07' }] }
  expect(leaveOn(person, '2025-11-07', '2025-11-09')).toBe(person.leave[0])
  expect(leaveOn(person, '2025-11-08', '2025-11-09')).toBeUndefined()
  // 4 of 8 is just half and gives 0, while 5 of 8 is 62.5 percent and rounds to 63.
  expect([highShare(7, 7), highShare(4, 8), highShare(5, 8)]).toEqual([0, 0, 63])
})

test.each<[FilterCond, string]>([
  [{ f: 'status', op: 'is', v: ['@doing'] }, 'is In progress'],
  [{ f: 'assignee', op: 'not', v: ['me', 'none'] }, 'is none of Me, No one'],
  [{ f: 'labels', op: 'any', v: ['bug'] }, 'include Type › Bug'],
  [{ f: 'labels', op: 'none', v: ['gone'] }, 'exclude A removed label'],
  [{ f: 'due', op: 'is', v: ['before:2025-12-01', 'week'] }, 'is before 2025-12-01, This week'],
  [{ f: 'created', op: 'not', v: ['7'] }, 'not in the last 7 days'],
])('a chip reads %j', (cond, words) => {
  const boot = bootOf({ labels: [label('bug', 'Bug', 'Type')] })
  expect(`${opWords(cond)} ${cond.v.map(value => valueLabel(boot, cond.f, value)).join(', ')}`).toBe(words)
})

test('a press on its words turns a condition round', () => {
  expect(flagWords({ f: 'blocked', op: 'not', v: [] })).toBe('Not blocked')
  expect(nextOp({ f: 'blocked', op: 'not', v: [] })).toBe('is')
  // Label operators go round in a ring of three, where a flag such as blocked turns between two.
  const turns = (['any', 'all', 'none'] as const).map(op => nextOp({ f: 'labels', op, v: [] }))
  expect(turns).toEqual(['all', 'none', 'any'])
})
