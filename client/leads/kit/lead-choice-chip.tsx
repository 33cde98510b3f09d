import type { ComponentProps } from 'react'
import { FilterChip } from '../../ui/form/filter-chip'

/** One of a few short answers, large enough for a thumb. */
export const LeadChoiceChip = (props: ComponentProps<typeof FilterChip>) => (
  <FilterChip {...props} className="h-10 px-4 text-sm" />
)
