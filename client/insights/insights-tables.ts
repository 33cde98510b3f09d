/*
 * Reshapes the insights into rows of text and numbers for export, without loading or changing
 * anything. One function gives a set of named tables for the document, the other a single flat
 * table for a spreadsheet. Both write leave by kind through `kindsText`, so the two exports agree
 * on it.
 */
import type { RowTable } from '../../model/csv'
import { monthYear } from '../../model/dates'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { plural } from '../../model/words'

/** The numbers of the page as tables, by the names their document knows them by. */
export function insightsTables({
  headcount,
  byTeam,
  tenure,
  attendance,
  leave,
  pay,
}: PeopleInsights): Record<string, RowTable> {
  // The first row of each table is its header. Attendance and pay are left out completely when
  // there is no data: spreading undefined, or the 0 of an empty month list, adds no key. The other
  // tables are present even if they hold just their header.
  return {
    headcount: [
      ['Month', 'Headcount', 'Joined', 'Left'],
      ...headcount.map(({ month, headcount: people, joined, left }) => [
        monthYear(month),
        people,
        joined,
        left,
      ]),
    ],
    teams: [['Team', 'People'], ...byTeam.map(({ label, count }) => [label, count])],
    tenure: [['Tenure', 'People'], ...tenure.map(({ label, count }) => [label, count])],
    ...(attendance && {
      attendance: [
        ['Person', 'Absent', 'Late', 'Days to deduct'],
        ...attendance.people.map(({ name, absent, late, deduct }) => [name, absent, late, deduct]),
      ],
    }),
    leave: [
      ['Month', 'Leave days', 'By kind'],
      ...leave.byMonth.map(({ month, byType }) => [
        monthYear(month),
        sumOf(byType),
        kindsText(leave, byType),
      ]),
    ],
    ...(pay?.months.length && {
      pay: [
        ['Month', 'Payroll ৳', 'People'],
        ...pay.months.map(({ month, total, people }) => [monthYear(month), total, people]),
      ],
    }),
  }
}

/** The same in one table, for a spreadsheet; the span is that for which people's attendance is counted. */
export function insightsCsv(insights: PeopleInsights, span = ''): RowTable {
  // Attendance and pay may be missing here too, and then add no rows.
  const { headcount, byTeam, tenure, attendance, leave, pay } = insights
  // Each row has four cells to fit the one header, so figures beyond the first are put into words
  // under "Extra", as in "joined 3, left 1". Months stay in their raw form here, unlike in the
  // document.
  return [
    ['Section', 'Item', 'Value', 'Extra'],
    ...headcount.map(({ month, headcount: people, joined, left }) => [
      'Headcount',
      month,
      people,
      `joined ${joined}, left ${left}`,
    ]),
    ...byTeam.map(({ label, count }) => ['Team', label, count, '']),
    ...tenure.map(({ label, count }) => ['Tenure', label, count, '']),
    ...(attendance?.people ?? []).map(({ name, absent, late, deduct }) => [
      `Attendance ${span}`,
      name,
      absent,
      `late ${late}, deduct ${deduct}`,
    ]),
    ...leave.byMonth.map(({ month, byType }) => [
      'Leave days',
      month,
      sumOf(byType),
      kindsText(leave, byType),
    ]),
    ...(pay?.months ?? []).map(({ month, total, people }) => [
      'Payroll',
      month,
      total,
      plural(people, 'person', 'people'),
    ]),
  ]
}

/**
 * Pairs names and days by place, so `byType` must follow the order of `types`. Kinds without leave
 * are listed too: days of 2 and 0 give "A 2; B 0" for kinds A and B.
 */
const kindsText = ({ types }: PeopleInsights['leave'], byType: number[]) =>
  types.map(({ name }, place) => `${name} ${byType[place]}`).join('; ')
