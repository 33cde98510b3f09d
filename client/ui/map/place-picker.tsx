import type { Spot } from '../../../model/time/where'
import { MapBoundary } from './no-map'
import { PlacePickerMap } from './place-picker-map'
import { PlacePickerSearch } from './place-picker-search'
import { webglOk } from './webgl-ok'

export interface PlacePickerProps {
  /** the place as it is saved */
  start: Spot | null
  onChange(spot: Spot): void
  /** begins where the person is, when nothing is saved */
  autoLocate?: boolean
  className?: string
}

/** Puts a pin on a building: by moving the map under it, or by a search where maps can't be drawn. */
export function PlacePicker(props: PlacePickerProps) {
  const search = <PlacePickerSearch {...props} />
  if (!webglOk()) return search
  return (
    <MapBoundary fallback={search}>
      <PlacePickerMap {...props} />
    </MapBoundary>
  )
}
