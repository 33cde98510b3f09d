import type { Spot } from '../../../model/time/where'

export interface PlacePickerProps {
  /** the place as it is saved */
  start: Spot | null
  onChange(spot: Spot): void
  /** begins where the person is, when nothing is saved */
  autoLocate?: boolean
  className?: string
}
