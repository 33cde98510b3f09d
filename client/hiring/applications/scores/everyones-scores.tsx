/*
 * Puts the viewer's own review and those of the others side by side, with their average and a hint
 * where they disagree. As long as reviews are held back it shows only how many there are, and
 * without reviews from others it shows nothing, even if the viewer has scored. The average and the
 * hint are taken from the same list that is drawn below them.
 */
import { ChevronDown } from 'lucide-react'
import type { RubricCriterion } from '../../../../model/hiring/job'
import type { ApplicationDetail, CandidateReview } from '../../../../model/hiring/review'
import { scoreOutOfFive } from '../../../../model/hiring/scores'
import { sumOf } from '../../../../model/numbers'
import { AnimatedNumber } from '../../../ui/animated-number'
import { Fold } from '../../../ui/form/fold'
import { GivenScores } from './given-scores'

/** The scores of all side by side, once whoever looks has given theirs. */
export function EveryonesScores({ review }: { review: ApplicationDetail }) {
  const { othersHidden, reviews, myReview, job } = review
  // This has to come before the check for an empty list, which would otherwise swallow the notice
  // when the held back reviews are the only ones.
  if (othersHidden > 0)
    return (
      <p
        data-tour="hv-others"
        className="rounded-lg border border-line-strong border-dashed px-4 py-3 text-muted text-sm"
      >
        <strong>{othersHidden}</strong> other review{othersHidden === 1 ? '' : 's'} show once you save yours.
      </p>
    )
  if (!reviews.length) return null
  // One's own review goes first and stays the same object, since the rows compare by identity to
  // write "You" instead of a name. The list can't be empty here, so the average never divides by
  // zero: totals of 60 and 80 give 70, which reads 3.5.
  const all = [...(myReview ? [myReview] : []), ...reviews]
  const apart = linesApart(job.criteria, all)
  return (
    <section data-tour="hv-others" className="rounded-lg border border-line bg-card p-4 md:p-5">
      <Fold
        defaultOpen
        buttonClassName="no-hit w-full gap-2"
        contentClassName="grid gap-4 pt-3"
        head={
          <>
            <span className="font-semibold text-base">Everyone's scores</span>
            <span className="num ml-auto text-compact text-muted">
              <AnimatedNumber
                value={Number(scoreOutOfFive(sumOf(all, ({ total }) => total) / all.length))}
                format={oneDecimal}
              />{' '}
              avg · {all.length}
            </span>
            <ChevronDown className="size-4 text-faint transition-transform group-aria-expanded:rotate-180" />
          </>
        }
      >
        {apart.length > 0 && (
          <p className="rounded-md bg-warn-soft px-3 py-2 text-sm text-warn">
            2+ points apart on {apart.join(', ')}. Worth a quick talk.
          </p>
        )}
        {all.map(one => (
          <article
            key={`${one.reviewerId} ${one.stepId}`}
            aria-label={one.reviewer}
            className="grid gap-2 border-line border-t pt-3 first:border-t-0 first:pt-0"
          >
            <p className="flex items-center gap-2 font-medium text-sm">
              {one === myReview ? 'You' : one.reviewer}
              <span className="num ml-auto">{scoreOutOfFive(one.total)}</span>
            </p>
            <GivenScores review={one} criteria={job.criteria} />
          </article>
        ))}
      </Fold>
    </section>
  )
}

/**
 * A plain number shows no trailing zero, so an average of 4 is written as 4.0 here.
 */
const oneDecimal = (value: number) => value.toFixed(1)

/** Lines on which reviewers are two points apart or more; who left one out says nothing about it. */
export const linesApart = (criteria: RubricCriterion[], reviews: Pick<CandidateReview, 'scores'>[]) =>
  criteria
    .filter(({ id }) => {
      // A missing score turns into an empty list, which flatMap drops, so it doesn't count as 0. A
      // single score can't differ from anything. For 2, 3 and 4 the gap is 4 - 2 = 2, and the line
      // is named.
      const given = reviews.flatMap(({ scores }) => scores[id] ?? [])
      return given.length > 1 && Math.max(...given) - Math.min(...given) >= 2
    })
    .map(({ t }) => t)
