import { FileText } from 'lucide-react'
import { Fragment, type ReactNode } from 'react'
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import { type CheckInReview, flagLabel, reviewedTimeText } from '../../../model/time/reviews'
import { upperFirst } from '../../../model/words'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { FormModal } from '../../ui/form/form-modal'
import { useAsyncData } from '../../ui/form/use-async-data'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { Deducted } from '../deductions/deducted'
import { DeductionCard } from '../deductions/deduction-card'
import { DayEvents } from './day-events'
import { ExplainBox } from './explain-box'
import { Dot, ReasonChip } from './reason-chip'
import { isReviewer, ownTitle, REVIEW_LEVELS, stampDay, stampDayTime, statusWords } from './review-words'
import { ReviewedPlaces } from './reviewed-places'
import { ReviewerActions } from './reviewer-actions'

interface ReviewDialogProps {
  id: string
  onClose(): void
  onChanged?(): void
}

/** A day, a week or a month that broke a rule: what happened, what was said, and what its reader can do next. */
export function ReviewDialog({ id, onClose, onChanged }: ReviewDialogProps) {
  const { data: review, error, reload, setData } = useAsyncData(() => rpc('time.reviews.get', id), [id])
  useAreaRefresh(reload)
  const changed = (next: CheckInReview) => {
    setData(next)
    onChanged?.()
  }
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
          <div className="grid gap-x-10 gap-y-6 md:grid-cols-[5fr_7fr]">
            <div className="grid content-start gap-6 max-md:order-last">
              {review.period === 'day' ? (
                <Part title="The day">
                  <HoursLine review={review} />
                  <DayEvents review={review} />
                </Part>
              ) : (
                <Part title="The days">
                  {!isReviewer(review) && <p className="num mb-3">{review.reason}</p>}
                  <DayList review={review} />
                </Part>
              )}
              {review.mismatch && (
                <Part title="Where">
                  <ReviewedPlaces review={review} />
                </Part>
              )}
            </div>
            <div className="grid content-start gap-6">
              {isReviewer(review) && <Unusual review={review} />}
              <Part title="Status">
                <Status review={review} />
              </Part>
              {review.can.deduct && <TimeTakenOff review={review} onChanged={reload} />}
              <Part title="Conversation">
                <Conversation review={review} />
              </Part>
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

const ReviewTitle = ({ review }: { review: CheckInReview }) => (
  <span className="flex items-center gap-3">
    <Avatar id={review.personId} name={review.name} size={40} />
    {isReviewer(review) ? review.name : ownTitle(review)}
  </span>
)

function WhoseDay({ review }: { review: CheckInReview }) {
  const { title, level, left } = review
  const { label, ink } = REVIEW_LEVELS[level]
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

const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="text-sm">
    <h3 className="mb-2 font-medium text-compact text-muted">{title}</h3>
    {children}
  </section>
)

function HoursLine({ review }: { review: CheckInReview }) {
  const { workedMin, deductedMin, why } = review.hours
  if (!isReviewer(review) || workedMin + deductedMin === 0) return null
  return (
    <p className="num mb-3">
      Worked {durationText(workedMin)} <Deducted min={deductedMin} why={why} />
    </p>
  )
}

/** What a week or a month rests on. */
function DayList({ review: { days, period } }: { review: CheckInReview }) {
  if (!days.length) return <p className="text-muted">No check-ins in this {period}.</p>
  return (
    <dl className="num grid grid-cols-[auto_1fr] gap-x-4 gap-y-1.5">
      {days.map(({ day, text }) => (
        <Fragment key={day}>
          <dt className="text-muted">{shortDay(day, true)}</dt>
          <dd>{text}</dd>
        </Fragment>
      ))}
    </dl>
  )
}

function Unusual({ review: { reasons = [], reason } }: { review: CheckInReview }) {
  const ordered = reasons.toSorted(
    (one, other) => Number(other.level === 'serious') - Number(one.level === 'serious'),
  )
  const isSettled = reasons.every(({ cleared }) => cleared)
  return (
    <Part title="What's unusual">
      <p className="flex flex-wrap gap-1.5">
        {ordered.map(each => (
          <ReasonChip key={each.key} reason={each} />
        ))}
      </p>
      <p className={mergeClasses('num mt-2', isSettled && 'text-muted line-through')}>{reason}</p>
      {isSettled && <p className="mt-1">None of it holds any more.</p>}
      {ordered
        .filter(({ late }) => late)
        .map(each => (
          <p key={each.key} className="text-compact text-muted">
            {flagLabel(each)}: found after it was recorded
          </p>
        ))}
      <p className="mt-2 flex items-center gap-1.5 text-compact text-muted">
        <FileText aria-hidden="true" className="size-3.5" />
        From your attendance rules
      </p>
    </Part>
  )
}

function Status({ review }: { review: CheckInReview }) {
  const { headline, line } = statusWords(review)
  return (
    <div className="num">
      <p className="font-medium">{headline}</p>
      <p className="text-muted">{line}</p>
    </div>
  )
}

interface TimeTakenOffProps {
  review: CheckInReview
  onChanged(): Promise<void>
}

function TimeTakenOff({ review: { personId, day, hours }, onChanged }: TimeTakenOffProps) {
  const { data, reload } = useAsyncData(
    () => rpc('time.deductions.context', personId, day),
    [personId, day, hours.deductedMin],
  )
  useAreaRefresh(reload)
  if (!data?.items.length) return null
  return (
    <Part title="Time taken off">
      <div className="grid gap-3">
        {data.items.map(item => (
          <DeductionCard key={item.id} deduction={item} onChanged={() => void onChanged()} />
        ))}
      </div>
    </Part>
  )
}

function Conversation({ review }: { review: CheckInReview }) {
  const { thread, name } = review
  const own = isReviewer(review) ? 'reviewer' : 'person'
  if (!thread.length)
    return (
      <p className="text-muted">
        {isReviewer(review)
          ? `No messages yet. Ask ${givenName(name)} for an explanation and their reply lands here.`
          : 'No messages yet. Your explanation lands here, and your reviewer answers in the same place.'}
      </p>
    )
  return (
    <ol className="grid gap-3">
      {thread.map(({ id, role, author, at, text }) =>
        role === 'system' ? (
          <li key={id} className="num text-center text-compact text-muted">
            {text} · {stampDay(at)}
          </li>
        ) : (
          <li key={id} className={mergeClasses('grid max-w-[88%] gap-1', role === own && 'justify-self-end')}>
            <p className={mergeClasses('num text-compact text-muted', role === own && 'text-right')}>
              {author} · {stampDayTime(at)}
            </p>
            <p
              className={mergeClasses(
                'whitespace-pre-line rounded-lg border border-line px-3 py-2',
                role === own && 'border-transparent bg-primary text-on-primary',
              )}
            >
              {text}
            </p>
          </li>
        ),
      )}
    </ol>
  )
}
