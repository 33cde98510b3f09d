/*
 * Loads one review by id and shows it in a dialog to either its reviewer or the person it is
 * about. What happened stands in one column, what is unusual, the status and the conversation in
 * the other, and the actions for that reader come below. `isReviewer` settles which side is drawn,
 * in the title as well as in the parts and actions. An action returns the next review through
 * `changed`, or asks for a fresh load through `reload`.
 */
import { Check, Eye, FileText, type LucideIcon, MessageCircle, MessageCircleQuestionMark } from 'lucide-react'
import { Fragment } from 'react'
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import {
  type CheckInReview,
  flagLabel,
  type ReviewStatus,
  reviewedTimeText,
} from '../../../model/time/reviews'
import { upperFirst } from '../../../model/words'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Dot } from '../../ui/dot'
import { FormModal } from '../../ui/form/form-modal'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { Deducted } from '../deductions/deducted'
import { ExplainBox } from './actions/explain-box'
import { ReviewerActions } from './actions/reviewer-actions'
import { Conversation } from './conversation'
import { DayEvents } from './day-events'
import { DayPlaces } from './day-places'
import { ReasonChip } from './reason-chip'
import { ReviewPart } from './review-part'
import { isReviewer, ownTitle, REVIEW_LEVEL_LABELS, statusWords } from './review-words'
import { ReviewedPlaces } from './reviewed-places'
import { TimeTakenOff } from './time-taken-off'

/**
 * `onChanged` is optional because a review opened on its own page has no list around it to
 * refresh.
 */
interface ReviewDialogProps {
  id: string
  onClose(): void
  onChanged?(): void
}

/** A day, a week or a month that broke a rule: what happened, what was said, and what its reader can do next. */
export function ReviewDialog({ id, onClose, onChanged }: ReviewDialogProps) {
  // The id is the dependency, so another id means another load. Until `review` is there, the
  // dialog has a general title and `NotLoaded` in its body, with the error and a retry.
  const { data: review, error, reload, setData } = useLoaded(() => rpc('time.reviews.get', id), [id])
  // The action hands over the whole next review, so the dialog can show it without asking for it
  // again; the opener is told afterwards.
  const changed = (next: CheckInReview) => {
    setData(next)
    onChanged?.()
  }
  // The person gets no "What's unusual" part, so for a week or a month the review's reason is
  // written above the days instead. `ExplainBox` is keyed by the status: when that changes, React
  // mounts a new box and whatever state the old one held is gone.
  return (
    <FormModal
      open
      onClose={onClose}
      size="xl"
      title={review ? <ReviewTitle review={review} /> : 'Check-in review'}
      desc={review && isReviewer(review) && <WhoseDay review={review} />}
    >
      {!review && (
        <NotLoaded compact title="Couldn't open this review" rows={4} error={error} retry={reload} />
      )}
      {review && (
        <>
          {/* on a phone what is unusual comes before the day, and what was said after it; elsewhere the shorter
          column stays in sight */}
          <div className="grid items-start gap-x-10 gap-y-6 md:grid-cols-[5fr_7fr]">
            <div className="top-0 grid gap-6 *:max-md:order-1 max-md:contents md:sticky">
              {review.period === 'day' ? (
                <>
                  <ReviewPart title="The day">
                    <HoursLine review={review} />
                    <DayEvents day={review} />
                  </ReviewPart>
                  <ReviewPart title="Where">
                    {review.mismatch ? <ReviewedPlaces review={review} /> : <DayPlaces day={review} />}
                  </ReviewPart>
                </>
              ) : (
                <ReviewPart title="The days">
                  {!isReviewer(review) && <p className="num mb-3">{review.reason}</p>}
                  <DayList review={review} />
                </ReviewPart>
              )}
            </div>
            <div className="top-0 grid gap-6 max-md:contents md:sticky">
              {isReviewer(review) && <Unusual review={review} />}
              <ReviewPart title="Status">
                <Status review={review} />
              </ReviewPart>
              {review.can.deduct && <TimeTakenOff review={review} onChanged={reload} />}
              <ReviewPart title="Conversation" className="max-md:order-2">
                <Conversation review={review} />
              </ReviewPart>
            </div>
          </div>
          {isReviewer(review) ? (
            <ReviewerActions review={review} onChanged={changed} onReload={reload} />
          ) : (
            <ExplainBox key={review.status} review={review} onChanged={changed} onReload={reload} />
          )}
        </>
      )}
    </FormModal>
  )
}

/**
 * The reviewer needs to know whose review it is; the person reads which day, week or month it
 * concerns.
 */
const ReviewTitle = ({ review }: { review: CheckInReview }) => (
  <span className="flex items-center gap-3">
    <Avatar id={review.personId} name={review.name} size={40} />
    {isReviewer(review) ? review.name : ownTitle(review)}
  </span>
)

function WhoseDay({ review }: { review: CheckInReview }) {
  const { title, level, left } = review
  const { label, ink } = REVIEW_LEVEL_LABELS[level]
  // An empty job title is filtered out, so the line does not start with a stray separator.
  return (
    <span className="num flex flex-wrap items-center gap-x-2">
      {[title, upperFirst(reviewedTimeText(review))].filter(Boolean).join(' · ')}
      <span className={mergeClasses('flex items-center gap-1.5', ink)}>
        <Dot />
        {label}
      </span>
      {left && <span>They've left</span>}
    </span>
  )
}

function HoursLine({ review }: { review: CheckInReview }) {
  const { workedMin, deductedMin, why } = review.hours
  // Hidden from the person, and when both numbers are zero. With 0 minutes worked and 30 deducted
  // the line still shows, so a deduction is not lost.
  if (!isReviewer(review) || workedMin + deductedMin === 0) return null
  return (
    <p className="num mb-3">
      Worked {durationText(workedMin)} <Deducted min={deductedMin} why={why} />
    </p>
  )
}

/** What a week or a month rests on. */
function DayList({ review: { days, period } }: { review: CheckInReview }) {
  // Only weeks and months get here, so `period` fits the sentence as it stands.
  if (!days.length) return <p className="text-muted">No check-ins in this {period}.</p>
  return (
    <dl className="num grid grid-cols-[auto_1fr] gap-x-4 gap-y-1.5">
      {days.map(({ day, text }) => (
        <Fragment key={day}>
          <dt className="text-muted">{shortDay(day, true)}</dt>
          <dd>{onClock(text)}</dd>
        </Fragment>
      ))}
    </dl>
  )
}

function Unusual({ review: { reasons = [], reason } }: { review: CheckInReview }) {
  // Serious reasons go first: for a `warn` before a `serious` the result is 1 - 0 = 1, which swaps
  // them. Equal levels give 0 and keep their order, since the sort is stable. `toSorted` copies,
  // so the loaded review is not reordered.
  const ordered = reasons.toSorted(
    (one, other) => Number(other.level === 'serious') - Number(one.level === 'serious'),
  )
  const [first] = ordered
  // A single reason that still holds and was not late is told by its chip and the review's own
  // sentence. With several, or with one that is cleared or late, a list is needed to strike it
  // through or carry the badge.
  const isOneThing = ordered.length === 1 && !first?.cleared && !first?.late
  return (
    <ReviewPart title="What's unusual">
      <p className="flex flex-wrap gap-1.5">
        {ordered.map(each => (
          <ReasonChip key={each.key} reason={each} />
        ))}
      </p>
      {isOneThing ? (
        <p className="num mt-2">{onClock(reason)}</p>
      ) : (
        <ul className="num mt-2 grid gap-1">
          {ordered.map(each => (
            <li key={each.key} className={mergeClasses(each.cleared && 'text-muted line-through')}>
              <strong className="font-medium">{flagLabel(each)}</strong>
              {each.late && <Badge className="mx-1.5">After it was recorded</Badge>}
              {each.facts.length > 0 && `: ${onClock(each.facts.join(' · '))}`}
            </li>
          ))}
        </ul>
      )}
      <p className="mt-2 flex items-center gap-1.5 text-compact text-muted">
        <FileText aria-hidden="true" className="size-3.5" />
        From your attendance rules
      </p>
    </ReviewPart>
  )
}

/**
 * Typed by `ReviewStatus`, so a new status does not compile until it has an icon.
 */
const STATUS_ICONS: Record<ReviewStatus, LucideIcon> = {
  open: Eye,
  asked: MessageCircleQuestionMark,
  replied: MessageCircle,
  dismissed: Check,
  recorded: FileText,
}

/**
 * The words depend on the reader, the icon only on the status. An open review alone gets the
 * filled circle.
 */
function Status({ review }: { review: CheckInReview }) {
  const { headline, line } = statusWords(review)
  const Icon = STATUS_ICONS[review.status]
  return (
    <div className="num flex gap-3">
      <span
        aria-hidden="true"
        className={mergeClasses(
          'grid size-9 shrink-0 place-items-center rounded-full bg-surface text-muted [&>svg]:size-4',
          review.status === 'open' && 'bg-primary text-on-primary',
        )}
      >
        <Icon />
      </span>
      <div>
        <p className="font-medium">{headline}</p>
        <p className="text-muted">{line}</p>
      </div>
    </div>
  )
}
