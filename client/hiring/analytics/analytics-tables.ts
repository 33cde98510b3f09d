/*
 * Lays the hiring figures out as plain rows for export. analyticsTables makes four separate
 * tables, each starting with its headings; analyticsCsv stacks the same four into one list for a
 * single file. Cells are matched to headings by position alone, so a column has to be added or
 * moved in both the heading row and the mapping below it.
 */
import type { RowTable } from '../../../model/csv'
import type { HiringAnalytics } from '../../../model/hiring/analytics'

/** The tables that matter most, by the names their document knows them by. */
export const analyticsTables = ({ funnel, sources, questions, reviewers }: HiringAnalytics) =>
  ({
    funnel: [['Stage', 'People', 'Moved on %'], ...funnel.map(({ label, n, conv }) => [label, n, conv])],
    sources: [
      ['Source', 'Link', 'Views', 'Started', 'Finished', 'Passed', 'Hired', 'Spend', 'Per hire'],
      ...sources.map(({ source, label, views, applicants, submitted, passed, hires, spend, perHire }) => [
        ...[source, label, views, applicants, submitted, passed, hires, spend, perHire],
      ]),
    ],
    questions: [
      ['Question', 'Answered', '% right', 'Tells strong from weak', 'Avg seconds'],
      ...questions.map(({ q, n, pctRight, discrimination, avgSeconds }) => [
        ...[q, n, pctRight, discrimination, avgSeconds],
      ]),
    ],
    reviewers: [
      ['Reviewer', 'Reviewed', 'Average /100', 'Disagreement', 'Median hours'],
      ...reviewers.map(({ name, reviewed, avg, spread, medianHours }) => [
        ...[name, reviewed, avg, spread, medianHours],
      ]),
    ],
  }) satisfies Record<string, RowTable>

/** All of them in one file, each under its name. */
export function analyticsCsv(figures: HiringAnalytics): RowTable {
  // Each table is preceded by a row with just its title, and an empty row parts it from the next.
  // The last has no empty row after it.
  const { funnel, sources, questions, reviewers } = analyticsTables(figures)
  return [
    ...[['Funnel'], ...funnel, [], ['Sources'], ...sources, []],
    ...[['Questions'], ...questions, [], ['Reviewers'], ...reviewers],
  ]
}
