import { Map as MapView, setWorkerUrl } from 'maplibre-gl'
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs?worker&url'
import 'maplibre-gl/dist/maplibre-gl.css'
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { Spot } from '../../../model/time/where'
import { useAuth } from '../../core/auth'
import { mapStyleUrl, plainStyle, useIsDark } from './map-style'

setWorkerUrl(workerUrl)

interface MapStart extends Spot {
  zoom: number
  /** the page keeps scrolling over it: the map takes two fingers, or the wheel with a key */
  yields?: boolean
}

/** A street map in the box, in the colours of the theme. */
export function useMapView(box: RefObject<HTMLElement | null>, { lat, lng, zoom, yields = false }: MapStart) {
  const tiles = useAuth()?.boot.time?.tiles
  const isDark = useIsDark()
  const [map, setMap] = useState<MapView>()
  /** how many styles have loaded: what lies on a style goes with it */
  const [styleLoads, setStyleLoads] = useState(0)
  const [hasStreets, setHasStreets] = useState(Boolean(tiles))
  const awaited = useRef(false)

  const open = useEffectEvent(
    () =>
      new MapView({
        container: box.current as HTMLElement,
        center: [lng, lat],
        zoom,
        attributionControl: { compact: true },
        cooperativeGestures: yields,
        dragRotate: false,
        pitchWithRotate: false,
        touchPitch: false,
      }),
  )
  useEffect(() => {
    const opened = open()
    opened.touchZoomRotate.disableRotation()
    opened.on('style.load', () => {
      awaited.current = false
      setStyleLoads(loads => loads + 1)
    })
    opened.on('error', () => {
      // a missing tile leaves the rest of the streets
      if (!awaited.current) return
      awaited.current = false
      setHasStreets(false)
    })
    setMap(opened)
    return () => {
      opened.remove()
      setMap(undefined)
    }
  }, [])

  useEffect(() => {
    if (!map) return
    awaited.current = hasStreets
    map.setStyle(tiles && hasStreets ? mapStyleUrl(tiles, isDark) : plainStyle(), { diff: false })
  }, [map, tiles, hasStreets, isDark])

  return { map, styleLoads, hasStreets }
}
