import type { IncentiveMonth } from '../../../model/incentives/statement'

/** A month for a spreadsheet: what each person earned from each scheme. */
export function monthTable({ people, schemes }: IncentiveMonth) {
  const ids = [...new Set(people.flatMap(({ byScheme }) => Object.keys(byScheme)))]
  return [
    ['Person', ...ids.map(id => schemes[id] ?? ''), 'Total', 'Status', 'Paid ref'],
    ...people.map(({ name, byScheme, total, status, paidRef }) => [
      ...[name, ...ids.map(id => byScheme[id] ?? 0)],
      ...[total, status, paidRef],
    ]),
  ]
}
