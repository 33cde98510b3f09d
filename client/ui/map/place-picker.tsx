import { FallbackBoundary } from '../fallback-boundary'
import { PlacePickerMap } from './place-picker-map'
import type { PlacePickerProps } from './place-picker-props'
import { PlacePickerSearch } from './place-picker-search'
import { webglOk } from './webgl-ok'

/** Puts a pin on a building: by moving the map under it, or by a search where maps can't be drawn. */
export function PlacePicker(props: PlacePickerProps) {
  const search = <PlacePickerSearch {...props} />
  if (!webglOk()) return search
  return (
    <FallbackBoundary fallback={search}>
      <PlacePickerMap {...props} />
    </FallbackBoundary>
  )
}
