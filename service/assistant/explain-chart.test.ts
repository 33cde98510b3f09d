/*
 * Pins the exact sentences that `explainChart` returns for small tables and for plain card text.
 * The tables go through `explain`, whose rows take one of three paths by the first header and the
 * row labels: stages, a course in time, or parts of a whole. Whole answers are compared where the
 * order of lines matters, and the table of cases checks the opening finding alone.
 */
import { expect, test } from 'vitest'
import { explainChart } from './explain-chart'

const explain = (cols: string[], rows: (string | number)[][]) => explainChart({ title: 'Chart', cols, rows })

test('what follows in time is told by its change, its ends and its run', () => {
  // From 12 to 15 lakh is 3 of 12, so 25%; the four add up to 52, on average 13. The steps go
  // down, up, up, which makes the run 2.
  const pay = ['৳12,00,000', '৳11,00,000', '৳14,00,000', '৳15,00,000']
  // The dash counts as an empty cell and is skipped, so the column stays usable with three points.
  // Percentages are never added up, hence no "together" for it.
  const late = ['8%', '5%', '–', '−1%']
  // `Note` has a figure in January and words after it; a column with any filled cell that can't be
  // read as a figure is left out whole.
  expect(
    explain(
      ['Month', 'Salaries', 'Late', 'Note'],
      ['Jan', 'Feb', 'Mar', 'Apr'].map((month, index) => [
        month,
        pay[index] as string,
        late[index] as string,
        index ? 'as planned' : 5,
      ]),
    ),
  ).toEqual([
    'Salaries rose by **25%** from Jan to Apr, from ৳12,00,000 to ৳15,00,000.',
    '- Highest: **Apr** (৳15,00,000). Lowest: **Feb** (৳11,00,000).',
    '- Together **৳52,00,000**, on average **৳13,00,000**.',
    '- Up 2 times in a row.',
    '- **Late**: highest **Jan** (8%), lowest **Apr** (−1%).',
  ])
})

test('parts are told by who leads, without the row that sums them up', () => {
  // Counting the `Total` row would make it the leader and double the sum to 200. The asterisks in
  // a name are stripped, or they would break the bold marks.
  const rows = [
    ['Trade fair', 10],
    ['Face*book*', 50],
    ['Website', 30],
    ['Other', 10],
    ['Total', 100],
  ]
  expect(explain(['Source', 'Leads'], rows)).toEqual([
    '**Facebook** leads with 50, 50% of all.',
    '- Then **Website** with 30 (30%) and **Trade fair** with 10 (10%).',
    '- Lowest: **Trade fair** and **Other** (10).',
    '- Together **100**.',
  ])
})

// A rise from 0 has no percentage to tell, and 81% to 82% is told in points. ৳1.5 Cr is 150 lakh,
// so 150 of 200 gives 75%.
test.each([
  [
    'stages',
    ['Stage', 'People'],
    [
      ['Applied', 400],
      ['Test', 100],
      ['Joined', 20],
    ],
    '**5%** got from Applied to Joined: 20 of 400.',
  ],
  [
    'short amounts',
    ['Area', 'Sales'],
    [
      ['Dhaka', '৳1.5 Cr'],
      ['Sylhet', '৳50 L'],
    ],
    '**Dhaka** leads with ৳1.5 Cr, 75% of all.',
  ],
  [
    'people month by month',
    ['Month', 'People'],
    [
      ['Jan', 0],
      ['Feb', 12],
    ],
    'People rose from Jan to Feb, from 0 to 12.',
  ],
  [
    'points',
    ['Month', 'On time'],
    [
      ['Jan', '81%'],
      ['Feb', '82%'],
    ],
    'On time rose by **1 point** from Jan to Feb, from 81% to 82%.',
  ],
  [
    'no change',
    ['Month', 'Leads'],
    [
      ['Jan', 3],
      ['Feb', 3],
    ],
    'Leads stayed at 3 from Jan to Feb.',
  ],
  [
    'days',
    ['Day', 'On time'],
    [
      ['2026-11-24', 40],
      ['2026-12-23', 30],
    ],
    'On time fell by **25%** from 24 Nov to 23 Dec, from 40 to 30.',
  ],
  ['one row', ['Source', 'Leads'], [['Website', 3]], '**Website**: 3.'],
  ['no rows', ['Source', 'Leads'], [], 'Chart has no figures yet.'],
])('the finding of %s', (_, cols, rows, finding) => expect(explain(cols, rows)[0]).toBe(finding))

test('a card without a table is told as it reads, and nothing is made up', () => {
  const told = (text: string) => explainChart({ title: 'Card', desc: 'What it is', text })
  expect(told('Card\n\nWhat it is\n\nWithin 20 m\n55%\n20 to 50 m\n45%')).toEqual([
    '**Within 20 m**: 55%.',
    '- **20 to 50 m**: 45%.',
  ])
  // With fewer than two named figures, the first three lines are told and the fourth is dropped.
  expect(told('Card\n\nRafiqul Islam\n9 years · Finance\nThu 7 Jan\nRokeya Parvin')).toEqual([
    'At the top: **Rafiqul Islam**, 9 years · Finance, Thu 7 Jan.',
  ])
  expect(told("Nobody's probation ends soon.")).toEqual(["Nobody's probation ends soon."])
  // The title is taken out of the text, which leaves no line to tell, so it refuses.
  expect(() => told('Card')).toThrow('nothing yet')
})

test('what groups everybody twice is added up for each of the two', () => {
  const rows = [
    ['Permanent', 30, ''],
    ['Contract', 10, ''],
    ['Male', '', 21],
    ['Female', '', 19],
  ]
  // Blank cells are skipped per column, so 30 is measured against 30 + 10 = 40; 80 would come from
  // adding both groupings together.
  const lines = explain(['Group', 'Employment type', 'Gender'], rows).join(' ')
  expect(lines).toContain('30, 75% of all')
  expect(lines).not.toContain('80')
})
