/*
 * Lays out one person's day as a column of blocks: the plan, what happened, leave, a check-in
 * review, celebrations and further actions. A block with nothing to tell is left out. The loaded
 * day decides what appears, through its data and through flags for what the viewer may do. Changes
 * made in the leave, review, birthday and deduction parts all report through one callback, so the
 * owner can load the day again; navigation goes out through the other callbacks.
 */
import { type ReactNode, useState } from 'react'
import { durationText } from '../../../../model/durations'
import { spanText } from '../../../../model/time/pattern-words'
import type { DayAttendance, PersonDay, PlanKind } from '../../../../model/time/schedule'
import type { Arrangement } from '../../../../model/time/work-pattern'
import type { Go } from '../../../core/app-context'
import { onClock } from '../../../core/own-clock'
import { Avatar } from '../../../ui/avatar'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { DeductSheet } from '../../deductions/deduct-sheet'
import { Deducted } from '../../deductions/deducted'
import { ReviewDialog } from '../../reviews/review-dialog'
import { placeWord } from '../../reviews/review-words'
import { ATTENDANCE_LABELS, awayText, markLabel } from '../cell-wording'
import { longDay } from '../long-day'
import { AttendanceIcon, MarkIcon } from '../marks'
import { windowText } from '../windows'
import { BirthdaySharing } from './birthday-sharing'
import { LeaveDecidePanel } from './leave-decide-panel'

/**
 * Typed as a full record, so an arrangement added to the model fails type checking here until it
 * has words.
 */
const ARRANGEMENT_WORDS: Record<Arrangement, string> = {
  fixed: 'Same hours on set days',
  rotating: 'Shifts that rotate',
  flex_day: 'Set hours a day, any time',
  weekly: 'Hours a week, any time',
  output: 'Paid for results',
  none: 'Not tracked',
}

interface PersonDayPanelProps {
  day: PersonDay
  onChanged(): void
  onOpenPerson(person: string): void
  onAsk(date: string): void
  go: Go
}

/** Everything about one person's day, and what the viewer can do next. */
export function PersonDayPanel({ day, onChanged, onOpenPerson, onAsk, go }: PersonDayPanelProps) {
  const { person, actual, review, leave, marks, self, canAsk, canMonth, canPattern, canDeduct } = day
  // The deduction sheet stays mounted and is opened by this flag, while the review dialog is
  // mounted only when its own flag is set.
  const [deducting, setDeducting] = useState(false)
  const [reviewing, setReviewing] = useState(false)
  // Each leave panel's key joins id and status, so a request that has been answered gets a new
  // panel without the half-typed reason or open form of the old one. The deduction is tied to a
  // review only when that review covers a single day; for other periods no review id is passed.
  // Its button also needs a check-out on the day.
  return (
    <div className="grid gap-6">
      <header className="flex items-center gap-3 pr-8">
        <Avatar id={person.id} name={person.name} size={44} />
        <div className="min-w-0">
          <p className="truncate font-semibold text-lg leading-tight">{person.name}</p>
          <p className="truncate text-muted text-sm">
            {[person.title, person.team].filter(Boolean).join(' · ')}
          </p>
        </div>
      </header>
      <p className="num flex flex-wrap items-center gap-2 text-sm">
        <Badge>{longDay(day.day)}</Badge>
        <span className="text-muted">{dayNote(day)}</span>
      </p>

      <Block title="Plan">
        <Plan day={day} />
      </Block>
      {actual && hasHappened(actual) && (
        <Block title="What happened">
          <WhatHappened actual={actual} />
        </Block>
      )}
      {leave.length > 0 && (
        <Block title="Leave">
          <div className="grid gap-2">
            {leave.map(entry => (
              <LeaveDecidePanel key={entry.id + entry.status} leave={entry} onChanged={onChanged} go={go} />
            ))}
          </div>
        </Block>
      )}
      {review && (
        <Block title="Check-in review">
          <p className="text-sm">{onClock(review.text) || 'A check-in rule raised a flag.'}</p>
          <Button variant="outline" className="mt-2" onClick={() => setReviewing(true)}>
            Open review
          </Button>
          {reviewing && (
            <ReviewDialog id={review.id} onClose={() => setReviewing(false)} onChanged={onChanged} />
          )}
        </Block>
      )}
      {marks.length > 0 && (
        <Block title="Celebrations">
          {marks.map(mark => (
            <p key={mark.k} className="flex items-center gap-2 text-sm">
              <MarkIcon kind={mark.k} size={16} />
              {markLabel(mark)}
            </p>
          ))}
        </Block>
      )}
      {self && <BirthdaySharing shared={self.bday} born={self.born} onChanged={onChanged} />}
      <Block title="More">
        <div className="flex flex-wrap gap-2">
          {canAsk && (
            <Button variant="outline" onClick={() => onAsk(day.day)}>
              Ask for time off
            </Button>
          )}
          <Button variant="outline" onClick={() => onOpenPerson(person.id)}>
            {self ? 'My month' : 'Their month'}
          </Button>
          {canMonth && (
            <Button
              variant="outline"
              onClick={() => go('time.attendance', { month: day.day.slice(0, 7), p: person.id })}
            >
              Month sheet
            </Button>
          )}
          {canPattern && (
            <Button variant="outline" onClick={() => go('time.setup', { s: 'patterns', p: person.id })}>
              Change pattern
            </Button>
          )}
          {canDeduct && actual?.out && (
            <Button variant="outline" onClick={() => setDeducting(true)}>
              Deduct time
            </Button>
          )}
        </div>
      </Block>
      <DeductSheet
        open={deducting}
        personId={person.id}
        day={day.day}
        reviewId={review?.period === 'day' ? review.id : undefined}
        onClose={() => setDeducting(false)}
        onDone={onChanged}
      />
    </div>
  )
}

/**
 * The first match wins, so a holiday is named even on a day before the person joined or after they
 * left. A plain working day gives an empty note.
 */
function dayNote({ holiday, plan, off }: PersonDay) {
  if (holiday) return `Holiday · ${holiday}`
  if (plan.kind === 'pre') return 'Not joined yet'
  if (plan.kind === 'post') return 'Has left'
  return off ? 'Day off' : ''
}

/**
 * Someone with peer scope gets the shorter colleague's version, before pattern, expected time or
 * breaks are read.
 */
function Plan({ day }: { day: PersonDay }) {
  const { scope, plan } = day
  if (scope === 'peer') return <ColleaguesPlan day={day} />
  const hours = windowText(plan.window)
  const { pattern, arrangement, source, expectedMin, breakMin, breakWindow, weekMin, summary } = plan
  // Values that are zero or absent may stand here, since the list drops them when it draws. A
  // break of 30 reads "30 min", with its time span after a comma when there is one.
  const facts: Fact[] = [
    ['Hours', hours],
    ['Expected', expectedMin && durationText(expectedMin)],
    ['Break', breakMin && `${breakMin} min${breakWindow ? `, ${onClock(spanText(breakWindow))}` : ''}`],
    ['A week', weekMin && durationText(weekMin)],
  ]
  return (
    <>
      <p className="font-medium text-sm">{pattern ?? 'No pattern'}</p>
      {arrangement && (
        <p className="text-compact text-muted">
          {[ARRANGEMENT_WORDS[arrangement], source].filter(Boolean).join(' · ')}
        </p>
      )}
      <Facts facts={facts} />
      {summary && <p className="mt-2 text-compact text-muted">{onClock(summary)}</p>}
    </>
  )
}

/**
 * Used when a plan has no window of hours. Kinds that aren't listed fall through to "Not
 * scheduled".
 */
const WITHOUT_HOURS: Partial<Record<PlanKind, string>> = {
  flex: 'Flexible hours',
  off: 'Not working',
  hol: 'Holiday',
}

/** When a colleague works, or that they are away; why is theirs to tell. */
function ColleaguesPlan({ day: { plan, away } }: { day: PersonDay }) {
  // On a day off or a holiday the absences are ignored, so the plan's own words stand alone.
  const isFree = plan.kind === 'off' || plan.kind === 'hol'
  const spans = isFree ? [] : away
  // An absence without hours takes the whole day, and the planned hours are then hidden. One with
  // hours leaves them in place below it, muted.
  const isAllAway = spans.some(({ h }) => !h)
  return (
    <div className="num text-sm">
      {spans.map(span => (
        <p key={span.h ?? 'day'}>{awayText(span)}</p>
      ))}
      {!isAllAway && (
        <p className={spans.length ? 'text-muted' : undefined}>
          {windowText(plan.window) || WITHOUT_HOURS[plan.kind] || 'Not scheduled'}
        </p>
      )}
    </div>
  )
}

/**
 * The day's attendance with its empty case removed, so the code below needs no further null
 * checks.
 */
type Actual = NonNullable<PersonDay['actual']>

/**
 * Decides whether the block appears at all. A status of none hides it; otherwise a check-in is
 * needed, except for absent and upcoming, which have something to say without one.
 */
const hasHappened = ({ status, in: came }: Actual) =>
  status !== 'none' && Boolean(came || status === 'absent' || status === 'upcoming')

function WhatHappened({ actual }: { actual: Actual }) {
  // The check-in is renamed because "in" is a reserved word and can't name a variable.
  const {
    status,
    in: came,
    out,
    lateMin,
    breaks,
    workedMin,
    deductedMin,
    deductWhy,
    overtimeMin,
    where,
  } = actual
  // The status line appears only for a status that has a label, and that test is what justifies
  // the casts inside it. The worked row also appears at zero minutes if time was deducted, so that
  // a deduction which used up the whole day still shows.
  return (
    <>
      {status in ATTENDANCE_LABELS && (
        <p className="flex items-center gap-2 font-medium text-sm">
          <AttendanceIcon status={status as DayAttendance} />
          {ATTENDANCE_LABELS[status as DayAttendance]}
          {lateMin > 0 && `, ${lateMin} min`}
        </p>
      )}
      <Facts
        facts={[
          ['Checked in', onClock(came)],
          ['Checked out', onClock(out)],
          ...breaks.map(([from, to], place): Fact => {
            // The label stands on the first row alone. Breaks of 10:00 to 10:15 and an unfinished
            // one from 14:00 give "Breaks 10:00–10:15", then "14:00–now" under an empty label.
            const label = breaks.length > 1 ? 'Breaks' : 'Break'
            return [place ? '' : label, onClock(`${from}–${to || 'now'}`)]
          }),
          [
            'Worked',
            (workedMin > 0 || deductedMin > 0) && (
              <>
                {durationText(workedMin)} <Deducted min={deductedMin} why={deductWhy} />
              </>
            ),
          ],
          ['Overtime', overtimeMin && durationText(overtimeMin)],
          ['Where', where && placeWord(where)],
        ]}
      />
    </>
  )
}

/**
 * The value can be any node, including false, zero or empty text, which lets callers write a
 * condition inline instead of building the list step by step.
 */
type Fact = [label: string, value: ReactNode]

/**
 * Filtering comes first, because React would print a bare 0. Rows are keyed by position, since the
 * label can be empty on several of them. The wrapper's "contents" class lets term and value sit
 * directly in the two-column grid.
 */
const Facts = ({ facts }: { facts: Fact[] }) => (
  <dl className="num mt-2 grid grid-cols-[6rem_1fr] gap-y-1 text-sm">
    {facts
      .filter(([, value]) => value)
      .map(([label, value], place) => (
        <div key={place} className="contents">
          <dt className="text-muted">{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
  </dl>
)

/**
 * Gives the panel's sections the same heading and spacing.
 */
const Block = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h3 className="mb-1.5 font-medium text-compact text-muted">{title}</h3>
    {children}
  </section>
)
