/*
 * Shows check-in and check-out points together with the offices on a street map. The caller owns
 * `picked`: without a pick the points appear as group pins, with one only that day's points
 * remain, with their circles and line. Pins are React markers that outlast a change of style,
 * while the shapes belong to the style and are drawn again after each load.
 */
import { Maximize2, Minus, Plus } from 'lucide-react'
import { useEffect, useEffectEvent, useMemo, useRef } from 'react'
import type { Office } from '../../../model/time/settings'
import type { Spot } from '../../../model/time/where'
import { FallbackBoundary } from '../fallback-boundary'
import { mergeClasses } from '../merge-classes'
import { groupPoints, type MapPoint } from './group-points'
import { drawShapes } from './map-layers'
import { MapMarker } from './map-marker'
import { mapShapes } from './map-shapes'
import { useMapView } from './map-view'
import { NoMap } from './no-map'
import { NoStreetsNote } from './no-streets-note'
import { FacePin, GroupPin, OfficeChip } from './pins'
import { webglOk } from './webgl-ok'

export interface PinMapProps {
  points: MapPoint[]
  offices: Omit<Office, 'id'>[]
  /** the day to show alone, by its `rowKey` */
  picked: string | null
  /**
   * A key picks its day, null goes back to all points.
   */
  onPick(rowKey: string | null): void
  className?: string
}

/** Where people checked in and out. */
export function PinMap(props: PinMapProps) {
  const noMap = <NoMap className={props.className} />
  if (!webglOk()) return noMap
  return (
    <FallbackBoundary fallback={noMap}>
      <PinMapView {...props} />
    </FallbackBoundary>
  )
}

/**
 * The view before the first framing; it stays when there are neither points nor offices.
 */
const DHAKA = { lat: 23.78, lng: 90.41, zoom: 11.5, yields: true }

function PinMapView({ points, offices, picked, onPick, className }: PinMapProps) {
  const box = useRef<HTMLDivElement>(null)
  const { map, styleLoads, hasStreets } = useMapView(box, DHAKA)
  const groups = useMemo(() => groupPoints(points), [points])
  // Empty while nothing is picked, as no key equals null; the shapes then hold only the offices.
  const shown = useMemo(() => points.filter(({ rowKey }) => rowKey === picked), [points, picked])

  // `styleLoads` is 0 until a style is there to draw on. It counts up with each new style, as
  // after a change of theme, which brings the lost shapes back.
  useEffect(() => {
    if (map && styleLoads) drawShapes(map, mapShapes(offices, shown))
  }, [map, styleLoads, offices, shown])

  const showTargets = (animate: boolean) => {
    const targets: Spot[] = picked ? shown.map(({ w }) => w) : [...points.map(({ w }) => w), ...offices]
    // The minimum of an empty list is Infinity, so with nothing to show the map stays where it is.
    if (!targets.length) return
    const [lats, lngs] = [targets.map(({ lat }) => lat), targets.map(({ lng }) => lng)]
    // The order is west, south, east, north. A lone point makes a box without size, and `maxZoom`
    // keeps the map from closing in on it all the way.
    map?.fitBounds([Math.min(...lngs), Math.min(...lats), Math.max(...lngs), Math.max(...lats)], {
      padding: { top: 70, bottom: 40, left: 50, right: 50 },
      maxZoom: picked ? 17 : 15,
      duration: animate ? 700 : 0,
    })
  }
  // The first framing jumps unless a day is picked. As an effect event it reads the latest values
  // without being set off by them, so a new style or list of offices doesn't move the map.
  const showAfterChange = useEffectEvent(() => showTargets(Boolean(picked) || styleLoads > 1))
  const isReady = Boolean(map && styleLoads)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another pick or list is looked at anew
  useEffect(() => {
    if (isReady) showAfterChange()
  }, [isReady, picked, points])

  return (
    <section
      aria-label="Map of check-in and check-out locations"
      className={mergeClasses('relative isolate overflow-clip rounded-lg border border-line', className)}
    >
      <div ref={box} data-no-drag="" className="size-full" />
      {map && (
        <>
          {offices.map((office, index) => (
            <MapMarker key={`office:${index}`} map={map} at={office} anchor="center">
              <OfficeChip name={office.name} />
            </MapMarker>
          ))}
          {picked
            ? shown.map(point => (
                <MapMarker key={`focus:${point.key}`} map={map} at={point.w} anchor="bottom">
                  <FacePin point={point} />
                </MapMarker>
              ))
            : groups.map(group => (
                <MapMarker key={`group:${group.key}`} map={map} at={group} anchor="bottom">
                  <GroupPin group={group} onPick={onPick} />
                </MapMarker>
              ))}
          <div className="absolute top-3 right-3 z-10 flex flex-col divide-y divide-line overflow-clip rounded-md border border-line bg-card shadow-raised">
            <MapButton label="Zoom in" icon={Plus} onClick={() => map.zoomIn()} />
            <MapButton label="Zoom out" icon={Minus} onClick={() => map.zoomOut()} />
            <MapButton
              label="Show everything"
              icon={Maximize2}
              onClick={() => {
                onPick(null)
                // Needed when nothing was picked: `picked` then stays null and the effect above
                // doesn't run again.
                showTargets(true)
              }}
            />
          </div>
        </>
      )}
      {!hasStreets && <NoStreetsNote />}
    </section>
  )
}

/**
 * The button shows only an icon, so the label serves as both its accessible name and its tooltip.
 */
function MapButton({ label, icon: Icon, onClick }: { label: string; icon: typeof Plus; onClick(): void }) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      onClick={onClick}
      className="no-hit grid size-9 place-items-center hover:bg-hover max-sm:size-11"
    >
      <Icon className="size-4" aria-hidden="true" />
    </button>
  )
}
