/*
 * Words for places: titles per kind, a label that falls back to coordinates when the name is
 * empty, a map link, and distances in whole metres below 1000 and kilometres with one decimal from
 * there.
 */
import type { Place, PlaceKind } from '../../../model/time/places'
import type { Spot } from '../../../model/time/where'

export const KIND_TITLES: Record<PlaceKind, string> = { home: 'Home', office: 'Office' }

/** Its name, or where it is: "23.81034, 90.41252" */
export const placeLabel = ({ place, lat, lng }: Place) => place || `${lat.toFixed(5)}, ${lng.toFixed(5)}`

export const googleMapsLink = ({ lat, lng }: Spot) =>
  `https://www.google.com/maps/search/?api=1&query=${lat},${lng}`

/** "1000 m", "1.2 km" */
export const exactDistance = (metres: number) =>
  metres < 1000 ? `${Math.round(metres)} m` : `${(metres / 1000).toFixed(1)} km`
