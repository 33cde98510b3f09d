/*
 * Shows the check-ins and check-outs of the loaded days as pins among the offices, with a legend
 * and a note on days not loaded yet. The picked day lives with the parent: the map and the button
 * below both report through onPick, and the new value comes back as a prop.
 */
import { Locate } from 'lucide-react'
import { useMemo } from 'react'
import type { LocationRow, LocationsAnswer } from '../../../model/time/locations'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { LazyPinMap } from '../../ui/map/lazy-pin-map'
import { DAY_KINDS, mapPointsOf, pointLabel } from './location-figures'

interface DaysOnMapProps extends Pick<LocationsAnswer, 'offices'> {
  rows: LocationRow[]
  /** how many earlier days of the period aren't loaded */
  left: number
  /** the day shown alone */
  picked: string | null
  /**
   * The key is the person's id and the day joined by a bar, as mapPointsOf builds it; null shows
   * all days again.
   */
  onPick(rowKey: string | null): void
}

export function DaysOnMap({ rows, left, offices, picked, onPick }: DaysOnMapProps) {
  // Kept between renders so that picking a day doesn't build new points for the map; a new rows
  // array does.
  const points = useMemo(() => mapPointsOf(rows, pointLabel), [rows])
  return (
    <>
      <LazyPinMap
        points={points}
        offices={offices}
        picked={picked}
        onPick={onPick}
        className="h-[380px] md:h-[520px] lg:h-[600px]"
      />
      <div className="mt-3 flex flex-wrap items-center gap-x-4 gap-y-2 text-compact text-muted">
        {(['home', 'office', 'away'] as const).map(kind => (
          <span key={kind} className="flex items-center gap-1.5">
            <span className="size-3 rounded-full border-2" style={{ borderColor: DAY_KINDS[kind].color }} />
            {DAY_KINDS[kind].label}
          </span>
        ))}
        <span>Faces at one spot share a pin; tap it to see who.</span>
        {left > 0 && (
          <span className="num">
            Not on the map yet: {plural(left, 'earlier working day')}. Show more of the log, or pick a person.
          </span>
        )}
        {picked && (
          <Button variant="ghost" size="sm" onClick={() => onPick(null)}>
            <Locate />
            Show all
          </Button>
        )}
      </div>
    </>
  )
}
