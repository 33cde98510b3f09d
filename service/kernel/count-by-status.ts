import { sumOf } from '../../model/numbers'

/** Of the rows of `totals`: how many records of one whole, such as a plan, are in some states; in any, where none is named. */
export const countByStatus =
  <Of extends string>(rows: (Record<Of | 'status', unknown> & { count: number })[], of: Of) =>
  (id: string, ...statuses: string[]) =>
    sumOf(
      rows.filter(row => row[of] === id && (!statuses.length || statuses.includes(String(row.status)))),
      ({ count }) => count,
    )
