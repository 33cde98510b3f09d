/*
 * Offers the year in review as a wide button, for as long as `useYearToTell` doesn't turn the
 * current season down. A press calls `showYearReview`, so the story itself is not drawn from here.
 */
import { showYearReview, useYearToTell, yearReviewSeason } from '../../core/year-review'
import { HeldPlace } from '../../ui/held-place'
import { PagePreview } from '../../ui/page-preview'

/** On Home in December and in the first week of January. */
export function YearOffer() {
  const isOffered = useYearToTell(yearReviewSeason())
  // Only a plain false removes the offer. A looser test would return null for undefined as well,
  // and `HeldPlace`, which takes the same value as `until`, would never get to see it.
  if (isOffered === false) return null
  return (
    <HeldPlace until={isOffered}>
      <button
        type="button"
        onClick={showYearReview}
        className="no-hit mb-8 flex w-full items-center gap-4 rounded-lg border border-line bg-card p-3 pr-5 text-left transition-colors hover:bg-hover"
      >
        <PagePreview id="home" className="mx-0 w-[120px] shrink-0" />
        <span className="flex min-w-0 grow items-center justify-between gap-4 max-sm:flex-col max-sm:items-start max-sm:gap-1">
          <span>
            <span className="block font-semibold text-reading">Your year in review is ready</span>
            <span className="block text-muted text-sm">
              What you did this year, card by card. About a minute.
            </span>
          </span>
          <span className="shrink-0 font-medium text-compact text-violet-ink">See it</span>
        </span>
      </button>
    </HeldPlace>
  )
}
