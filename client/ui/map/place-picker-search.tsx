/*
 * Chooses a place without a map, from a search result or from the person's own position. Both go
 * through `choose`, which rounds the spot, shows it under its label and reports it, so the caller
 * gets the same spot that is shown. A saved place is shown from the start.
 */
import { Check, LocateFixed, Map as MapIcon } from 'lucide-react'
import { useState } from 'react'
import type { Spot } from '../../../model/time/where'
import { Button } from '../button'
import { mergeClasses } from '../merge-classes'
import { Spinner } from '../spinner'
import type { PlacePickerProps } from './place-picker-props'
import { PlaceSearchBox } from './place-search-box'
import { roundedSpot, useMyPlace } from './use-my-place'
import { usePlaceSearch } from './use-place-search'

/** For devices that can't draw maps. */
export function PlacePickerSearch({ start, onChange, autoLocate = false, className }: PlacePickerProps) {
  // Null when nothing is saved, which leaves the line at the bottom empty. Only the first `start`
  // counts; after that `choose` sets it.
  const [chosen, setChosen] = useState(start && { ...start, label: 'Your saved place' })
  const choose = (label: string, spot: Spot) => {
    const place = roundedSpot(spot)
    setChosen({ label, ...place })
    onChange(place)
  }
  const { fix, busy, locateMe } = useMyPlace({
    start,
    onStart: onChange,
    autoLocate,
    // The accuracy goes into the label, as there is no map here to judge the position by.
    onFound: found => choose(`Where you are now (±${Math.round(found.acc)} m)`, found),
    verb: 'use where you are',
  })
  // There is no map centre to fall back on, so until a position is found the search goes out
  // without a place to look near.
  const search = usePlaceSearch(() => fix ?? null)
  return (
    // as high as what was found, not as the map would be
    <div className={mergeClasses(className, 'flex h-auto flex-col items-start gap-3 sm:h-auto')}>
      <p className="flex gap-2 text-compact text-muted">
        <MapIcon className="mt-px size-4 shrink-0" aria-hidden="true" />
        Map isn't available on this device. Search the address, or use where you are.
      </p>
      <PlaceSearchBox
        search={search}
        onChoose={place => choose(place.label, place)}
        className="w-full overflow-visible"
      />
      <Button variant="outline" disabled={busy} onClick={locateMe}>
        {busy ? <Spinner /> : <LocateFixed />}
        Use where I am
      </Button>
      <p aria-live="polite" className="num text-sm">
        {chosen && (
          <span className="flex items-center gap-2">
            <Check className="size-4 text-good" aria-hidden="true" />
            {chosen.label} · {chosen.lat.toFixed(5)}, {chosen.lng.toFixed(5)}
          </span>
        )}
      </p>
    </div>
  )
}
