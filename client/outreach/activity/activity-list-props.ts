import type { Filters } from './use-filters'

export interface ActivityListProps {
  filters: Filters
  /** what was typed, once somebody stopped */
  search: string
}
