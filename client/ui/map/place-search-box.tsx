/*
 * Draws the search field and its results from what `usePlaceSearch` returns, and keeps no state of
 * its own. Typing goes to the hook, and the hook's new results come back through `search`.
 * Choosing a result ends the search first and then hands the place to the parent, which decides
 * what to do with it.
 */
import { Search } from 'lucide-react'
import type { PlaceResult } from '../../../model/time/places'
import { FormInput } from '../form/form-entries'
import { mergeClasses } from '../merge-classes'
import { Spinner } from '../spinner'
import type { usePlaceSearch } from './use-place-search'

interface PlaceSearchBoxProps {
  /**
   * The parent calls the hook, as it knows where to look first.
   */
  search: ReturnType<typeof usePlaceSearch>
  onChoose(place: PlaceResult): void
  className?: string
}

export function PlaceSearchBox({ search, onChoose, className }: PlaceSearchBoxProps) {
  // `busy` covers the request but not the pause before it. `isUnknown` needs an answer with no
  // results, so it stays false at first and after a failure.
  const { text, busy, results, isUnknown, type, choose } = search
  return (
    <div className={mergeClasses('overflow-clip rounded-md bg-card', className)}>
      <div className="relative">
        <span className="absolute inset-y-0 left-3 grid place-items-center text-muted">
          {busy ? <Spinner /> : <Search className="size-4" aria-hidden="true" />}
        </span>
        <FormInput
          type="search"
          value={text}
          onChange={type}
          className="pl-9"
          placeholder="Search a road, area or building"
          aria-label="Search for a place"
          autoComplete="off"
          enterKeyHint="search"
        />
      </div>
      {isUnknown && (
        <p role="status" className="px-3 py-2 text-compact text-muted">
          Nothing found. Try the name of the area.
        </p>
      )}
      {results.length > 0 && (
        <ul className="quiet-scroll max-h-56 overflow-y-auto py-1">
          {results.map(place => (
            <li key={`${place.lat},${place.lng}`}>
              <button
                type="button"
                className="no-hit block w-full px-3 py-2 text-left hover:bg-hover"
                onClick={() => {
                  // Empties the query, which closes the list and keeps the label from being
                  // searched for.
                  choose(place)
                  onChoose(place)
                }}
              >
                <span className="block text-sm">{place.label}</span>
                <span className="block text-compact text-muted">{place.sub}</span>
              </button>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
