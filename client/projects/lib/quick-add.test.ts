/*
 * Checks `findDatePhrase` on single phrases and `parseQuickAdd` on whole lines. The expected dates
 * hold for one fixed day, `TODAY`, which is Wednesday 2025-11-05. What can't be read has to stay
 * in the title as typed.
 */
import { expect, test } from 'vitest'
import { findDatePhrase } from './date-phrase'
import { parseQuickAdd } from './quick-add'
import { bootOf, label, person, project, TODAY } from './testing'

// The edges are what counts here: 5/11 is today and stays in this year, while 4/11 is over and
// moves to the next. A weekday's name never means today, so "wednesday" is a week off. "money" and
// "kalke-r" only begin like a date.
test.each([
  ['today', '2025-11-05'],
  ['aj', '2025-11-05'],
  ['by ajke', '2025-11-05'],
  ['kal', '2025-11-06'],
  ['Kal', '2025-11-06'],
  ['tomorrow', '2025-11-06'],
  ['by tomorrow', '2025-11-06'],
  ['porshu', '2025-11-07'],
  ['day after tomorrow', '2025-11-07'],
  ['by day after  tomorrow', '2025-11-07'],
  ['eom', '2025-11-30'],
  ['by end of the month', '2025-11-30'],
  ['next week', '2025-11-10'],
  ['in 3 days', '2025-11-08'],
  ['in 1 week', '2025-11-12'],
  ['in 2 weeks', '2025-11-19'],
  ['in 2 Weeks', '2025-11-19'],
  ['in 1000 days', ''],
  ['2026-02-28', '2026-02-28'],
  ['2026-02-30', ''],
  ['1999-12-31', ''],
  ['5/11', '2025-11-05'],
  ['4/11', '2026-11-04'],
  ['1/2/26', '2026-02-01'],
  ['1/2/2027', '2027-02-01'],
  ['1/2/202', ''],
  ['31/2', ''],
  ['12 nov', '2025-11-12'],
  ['nov 12th', '2025-11-12'],
  ['by 12th november', '2025-11-12'],
  ['3 nov', '2026-11-03'],
  ['31 feb', ''],
  ['monday', '2025-11-10'],
  ['next monday', '2025-11-10'],
  ['friday', '2025-11-07'],
  ['on thurs', '2025-11-06'],
  ['next friday', '2025-11-14'],
  ['wednesday', '2025-11-12'],
  ['next wednesday', '2025-11-12'],
  ['sunday', '2025-11-09'],
  ['next sunday', '2025-11-16'],
  ['money', ''],
  ['kalke-r', ''],
])('"%s" is %s', (typed, date) => {
  // The match takes the space before the phrase but not the one after it. When no date is found,
  // both are empty.
  expect(findDatePhrase(` ${typed} `, TODAY)).toMatchObject({ date, match: date && ` ${typed}` })
})

test('on a Monday, next week begins a week later', () => {
  // The 10th is itself a Monday, yet the result is the 17th.
  expect(findDatePhrase(' next week ', '2025-11-10').date).toBe('2025-11-17')
})

/**
 * Full of near misses: two people called Rahim, a project label with the same name as an item
 * label, and an archived project that `+party` must not find.
 */
const boot = bootOf({
  people: [
    person('md', 'Md. Rahim Uddin'),
    person('rahim', 'Rahim Khan'),
    person('tanvir', 'Tanvir Hasan'),
    person('bn', 'রহিম'),
  ],
  labels: [
    { ...label('for-projects', 'Tech debt'), kind: 'project' },
    label('debt', 'Tech debt', 'Type'),
    label('urgent', 'জরুরি'),
  ],
  projects: [{ ...project('old', 'Office party'), archived: true }, project('move', 'Office move')],
})

// When something comes twice, the kinds differ: the last person wins, the first priority stays and
// the second is left in the title, and labels add up, even the same one. Of two dates only one is
// taken out.
test.each([
  [
    'Call the bank @tanvir friday #techdebt !high +off',
    {
      title: 'Call the bank',
      assigneeId: 'tanvir',
      due: '2025-11-07',
      labelIds: ['debt'],
      priority: 2,
      projectId: 'move',
    },
  ],
  ['@rahim calls', { title: 'calls', assigneeId: 'rahim' }],
  ['@md.rahim calls', { title: 'calls', assigneeId: 'md' }],
  ['@tanvir @rahim @nobody calls', { title: '@nobody calls', assigneeId: 'rahim' }],
  ['@রহিম calls', { title: '@রহিম calls' }],
  ['Write to tanvir@tanvir.example', { title: 'Write to tanvir@tanvir.example' }],
  ['#TechDebt #type/techdebt #জরুরি #none', { title: '#none', labelIds: ['debt', 'debt', 'urgent'] }],
  ['pay !HIGH', { title: 'pay', priority: 2 }],
  ['pay !high!', { title: 'pay !high!' }],
  ['pay !high !low', { title: 'pay !low', priority: 2 }],
  ['pay !4', { title: 'pay', priority: 4 }],
  ['pay +party', { title: 'pay +party' }],
  ['pay kal 12 nov', { title: 'pay 12 nov', due: '2025-11-06' }],
  ['money transfer mon', { title: 'money transfer', due: '2025-11-10' }],
  ['pay rent by 5/11', { title: 'pay rent by', due: '2025-11-05' }],
  ['refund 31/2', { title: 'refund 31/2' }],
  ['call  day after tomorrow  again', { title: 'call again', due: '2025-11-07' }],
  ['  ', { title: '' }],
])('reads "%s"', (line, found) => {
  // Each row names just what was found; without labels an empty list is still expected. `toEqual`
  // passes over keys that are undefined.
  expect(parseQuickAdd(line, boot, TODAY)).toEqual({ labelIds: [], ...found })
})
