/*
 * Renders React children into a detached div that a MapLibre marker carries, so the pin stays in
 * the React tree while the map positions it.
 */
import { type Map as MapView, Marker, type PositionAnchor } from 'maplibre-gl'
import { type ReactNode, useEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import type { Spot } from '../../../model/time/where'

interface MapMarkerProps {
  map: MapView
  at: Spot
  anchor: PositionAnchor
  children: ReactNode
}

/** Something that keeps to a spot of the map. */
export function MapMarker({ map, at: { lat, lng }, anchor, children }: MapMarkerProps) {
  const [element] = useState(() => document.createElement('div'))
  const [marker] = useState(() => new Marker({ element, anchor }))
  // Set on each render, so the marker already has a position when the effect adds it.
  marker.setLngLat([lng, lat])
  useEffect(() => {
    marker.addTo(map)
    return () => void marker.remove()
  }, [marker, map])
  return createPortal(children, element)
}
