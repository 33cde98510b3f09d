import type { HoursQuery } from '../../../model/time/hours'
import type { HoursOrder } from '../../../model/time/hours-order'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'

/** The people of a report with their figures, page by page. */
export const useHoursPeople = (query: HoursQuery, order: HoursOrder) =>
  usePages(asked => rpc('time.hours.people', query, order, asked), { query, order })
