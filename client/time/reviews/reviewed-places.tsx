/*
 * Draws a map of the review's check-in and check-out and, below it, a card for each event that
 * sidesOf returns. A card has two shapes: with a location it shows the area, accuracy, coordinates
 * and a map link, and without one it says why there is nothing to show.
 */
import { Fragment } from 'react'
import type { CheckInReview, ReviewEvent } from '../../../model/time/reviews'
import { onClock } from '../../core/own-clock'
import { googleMapsLink } from '../places/place-words'
import { accuracySentence, placeTerms, placeWord, sidesOf } from './review-words'
import { WhereMap } from './where-map'

/** Where they were, when that is what is unusual. */
export function ReviewedPlaces({ review }: { review: CheckInReview }) {
  // The event's kind is the React key, so sidesOf must not return two events of the same kind.
  return (
    <div className="grid gap-4">
      <WhereMap review={review} />
      {sidesOf(review).map(event => (
        <PlaceCard key={event.kind} event={event} />
      ))}
    </div>
  )
}

function PlaceCard({ event: { kind, at, where, source } }: { event: ReviewEvent }) {
  // Shared by both returns below. Just the part of placeWord before the first " · " is kept: "A ·
  // B" shows as "A", and a text without the separator shows whole.
  const head = (
    <p className="num flex justify-between gap-3">
      <span className="font-medium">
        {kind === 'in' ? 'Checked in' : 'Checked out'} at {onClock(at)}
      </span>
      {where && <span className="text-muted">{placeWord(where).split(' · ')[0]}</span>}
    </p>
  )
  // Past this check `where` is set, which the destructuring and the map link rely on.
  if (!where)
    return (
      <div className="rounded-lg border border-line p-3">
        {head}
        <p className="text-muted">
          {source ? `${placeWord(null, source)}, so no location.` : 'No location was shared.'}
        </p>
      </div>
    )
  const { lat, lng, place } = where
  return (
    <div className="rounded-lg border border-line p-3">
      {head}
      <p>{place || 'Area name not found'}</p>
      <p className="num mt-1 text-compact text-muted">{accuracySentence(where)}</p>
      <dl className="num mt-2 grid grid-cols-[auto_1fr] gap-x-4 gap-y-1 text-compact">
        <dt className="text-muted">Pin</dt>
        <dd className="select-all">
          {lat.toFixed(6)}, {lng.toFixed(6)}
        </dd>
        {placeTerms(where).map(([term, text]) => (
          <Fragment key={term}>
            <dt className="text-muted">{term}</dt>
            <dd>{text}</dd>
          </Fragment>
        ))}
      </dl>
      <a
        className="mt-2 inline-block font-medium text-compact text-violet-ink hover:underline"
        href={googleMapsLink(where)}
        target="_blank"
        rel="noreferrer"
      >
        Open in Google Maps
      </a>
    </div>
  )
}
