/*
 * Lets a person choose a place by moving a map under a fixed pin. A drag, a search result and the
 * person's own position all end as a move of the map, and the spot is read from its centre when
 * the move ends. `last` holds the spot reported last, so a move that leaves the centre in place
 * reports nothing.
 */
import { LocateFixed, MapPin } from 'lucide-react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { Spot } from '../../../model/time/where'
import { Button } from '../button'
import { mergeClasses } from '../merge-classes'
import { Spinner } from '../spinner'
import { useMapView } from './map-view'
import { NoStreetsNote } from './no-streets-note'
import type { PlacePickerProps } from './place-picker-props'
import { PlaceSearchBox } from './place-search-box'
import { roundedSpot, useMyPlace } from './use-my-place'
import { usePlaceSearch } from './use-place-search'

const DHAKA = { lat: 23.7808, lng: 90.4074, zoom: 11 }

/** The pin stands still in the middle; what lies under it is the answer. */
export function PlacePickerMap({ start, onChange, autoLocate = false, className }: PlacePickerProps) {
  const box = useRef<HTMLDivElement>(null)
  // Used only when the map opens; a later `start` doesn't move it.
  const opening = start ? { ...start, zoom: 17 } : DHAKA
  const { map, hasStreets } = useMapView(box, opening)
  const [isMoving, setMoving] = useState(false)

  // Reports nothing itself: the `moveend` after the flight does. Before the map exists it does
  // nothing.
  const flyTo = ({ lat, lng }: Spot, zoom: number) => map?.flyTo({ center: [lng, lat], zoom, duration: 900 })
  // `isReady` holds the beginning back until there is a map, as a position found earlier would
  // have nothing to fly.
  const { fix, busy, locateMe } = useMyPlace({
    start,
    onStart: onChange,
    autoLocate,
    onFound: found => flyTo(found, 17.5),
    verb: 'start from where you are',
    isReady: Boolean(map),
  })
  // Looks near the person once their position is known, otherwise near the centre of the map at
  // the time of asking.
  const search = usePlaceSearch(() => fix ?? map?.getCenter() ?? null)

  // Begins with the opening spot, so the default centre isn't taken for a choice before the map
  // has moved.
  const last = useRef(roundedSpot(opening))
  const settle = useEffectEvent((centre: Spot) => {
    setMoving(false)
    // Rounding comes before comparing: 23.78080001 becomes 23.7808 and counts as no move.
    const spot = roundedSpot(centre)
    // a map that only changes its size reports a move as well
    if (spot.lat === last.current.lat && spot.lng === last.current.lng) return
    last.current = spot
    onChange(spot)
  })
  // The listeners are attached once for each map; `settle` is an effect event, so they still reach
  // the latest `onChange`.
  useEffect(() => {
    map?.on('movestart', () => setMoving(true))
    map?.on('moveend', () => settle(map.getCenter()))
  }, [map])

  return (
    <div className={mergeClasses('relative isolate overflow-clip rounded-lg border border-line', className)}>
      <div ref={box} data-no-drag="" className="size-full" />
      <CentrePin isLifted={isMoving} />
      <PlaceSearchBox
        search={search}
        onChoose={place => flyTo(place, 18)}
        className="absolute inset-x-3 top-3 z-10 shadow-float"
      />
      <Button
        variant="outline"
        size="sm"
        className="absolute bottom-3 left-3 z-10 bg-card hover:bg-surface disabled:text-muted disabled:opacity-100"
        disabled={busy}
        onClick={locateMe}
      >
        {busy ? <Spinner /> : <LocateFixed />}
        Where I am
      </Button>
      {!hasStreets && <NoStreetsNote />}
    </div>
  )
}

/**
 * The wrapper has no size and marks the exact middle. When lifted, the icon rises 8px while its
 * shadow stays on the spot.
 */
function CentrePin({ isLifted }: { isLifted: boolean }) {
  return (
    <div aria-hidden="true" className="pointer-events-none absolute top-1/2 left-1/2 z-10">
      <span className="absolute h-1.5 w-4 -translate-x-1/2 -translate-y-1/2 rounded-full bg-black/30 blur-[2px]" />
      <MapPin
        className={mergeClasses(
          // the tip of the icon stands a little above its lower edge
          'absolute size-10 max-w-none -translate-x-1/2 -translate-y-[92%] fill-violet stroke-white transition-transform duration-200',
          isLifted && '-translate-y-[calc(92%+8px)]',
        )}
      />
    </div>
  )
}
