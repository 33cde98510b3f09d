import type { CheckInReview } from '../../../model/time/reviews'
import { onClock } from '../../core/own-clock'
import { placeWord, sidesOf } from './review-words'

/** Where a day began and ended, in a line each, or in one for a day at one place. */
export function DayPlaces({ day }: { day: Pick<CheckInReview, 'timeline' | 'legs'> }) {
  const sides = sidesOf(day)
  const [came, left] = sides.map(({ where }) => where)
  const isOnePlace = came && left && came.at === left.at && came.at !== 'elsewhere' && !left.moved
  if (!sides.length) return <p className="text-muted">No location for this day.</p>
  return (
    <dl className="num grid grid-cols-[auto_1fr] gap-x-4 gap-y-1.5">
      {sides.slice(0, isOnePlace ? 1 : 2).map(({ kind, at, where, source }) => (
        <div key={kind} className="contents">
          <dt className="text-muted">
            {isOnePlace ? 'All day' : `${kind === 'in' ? 'In' : 'Out'} ${onClock(at)}`}
          </dt>
          <dd>{placeWord(where, source)}</dd>
        </div>
      ))}
    </dl>
  )
}
