/*
 * Shows the person's punch state for the day and sends the next punch from it. The day comes from
 * the shared time boot, while one usePunch call in the card holds the running punch, the position
 * and the places. Buttons, place rows, place dialog and trouble dialog all work on that one state,
 * so a punch that fails for want of a position can be tried again from the dialog. The buttons
 * offered follow from the day's in, out, break and mayBeginNext values.
 */
import { useRef } from 'react'
import { durationText } from '../../../model/durations'
import type { HomePlaces } from '../../../model/time/places'
import type { PunchDirection, PunchState } from '../../../model/time/punch'
import { findingLabel } from '../../core/location-fix'
import { onClock } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { HeldPlace } from '../../ui/held-place'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { dayStatusOf } from '../day-status'
import { PlaceRows } from '../places/place-rows'
import { PlaceSetterDialog } from '../places/place-setter-dialog'
import { useTime } from '../use-time-boot'
import { breakMinutesNow, clockNow, minutesSinceDhaka } from './day-so-far'
import { ForgotCheckOutNote } from './forgot-check-out-note'
import { LocationTroubleDialog } from './location-trouble-dialog'
import { usePunch } from './use-punch'
import { useTick } from './use-tick'

/** Where a person checks in, goes on a break, comes back and checks out. */
export function CheckInCard() {
  const { me, settings } = useTime().boot
  const { punch: day } = me
  const punching = usePunch()
  const { position, places, setting, setSetting } = punching
  const dayLine = useRef<HTMLParagraphElement>(null)
  // The hooks stand above the early return for a missing day, as React needs the same hooks in the
  // same order at every render. The tick is there for the clock and the "so far" minutes, which
  // are worked out while rendering.
  useTick(30_000)
  if (!day) return null

  // not the next button, which a second press of Enter would check out with
  const press = async (direction: PunchDirection) => {
    await punching.punch(direction)
    // A pressed button that is disabled or leaves the row can drop the focus to the body. Only
    // then does the day line take it, so a focus that has gone elsewhere, such as into a dialog,
    // stays where it is.
    if (document.activeElement === document.body) dayLine.current?.focus()
  }
  return (
    <Card tour="time-checkin" className="flex flex-col gap-1 p-5">
      <p className="num text-muted text-sm">
        {[day.shift, day.start && onClock(`${day.start}–${day.end}`)].filter(Boolean).join(' · ')}
      </p>
      <p className="num font-semibold text-4xl tracking-tight">{clockNow()}</p>
      <p ref={dayLine} tabIndex={-1} className="num min-h-5 text-sm">
        <DaySoFar day={day} />
      </p>
      <PunchButtons day={day} {...punching} punch={press} />
      {settings.locationOn && (
        <p className="mt-1 text-compact text-muted">
          {position.willAsk
            ? 'Your browser asks once for your location: pick Allow'
            : 'Your exact location is saved with it'}
        </p>
      )}
      {day.stale && <ForgotCheckOutNote key={day.stale.day} open={day.stale} />}
      {settings.locationOn && (
        <HeldPlace until={places}>
          <div className="mt-3 border-line border-t pt-1">
            <PlaceRows
              places={places ?? NO_PLACES}
              onSet={kind => setSetting({ kind })}
              onChange={punching.readPlaces}
            />
          </div>
        </HeldPlace>
      )}
      {places && (
        <PlaceSetterDialog
          kind={setting?.kind}
          direction={setting?.direction}
          places={places}
          onClose={() => setSetting(undefined)}
          onSaved={punching.placeSaved}
        />
      )}
      <TroubleWithLocation {...punching} />
    </Card>
  )
}

/**
 * Gives PlaceRows a complete object until the real places have come. The setter dialog never gets
 * these: it is drawn only once places is there.
 */
const NO_PLACES: HomePlaces = {
  home: null,
  office: null,
  request: null,
  officeRequest: null,
  required: [],
  needApproval: [],
  approvers: 'owners',
}

type Punching = ReturnType<typeof usePunch>

function TroubleWithLocation({ position, punch }: Pick<Punching, 'position' | 'punch'>) {
  const { reload } = useTime()
  const { trouble, endTrouble, canUseRough } = position
  // The trouble is ended first, which lets the dialog close before the new punch. Its direction is
  // still at hand, because trouble is the value of this render and doesn't change when the state
  // does.
  const again = (options?: { rough: boolean }) => {
    endTrouble()
    if (trouble) void punch(trouble.dir, options)
  }
  return (
    <LocationTroubleDialog
      trouble={trouble}
      onClose={endTrouble}
      onTryAgain={() => again()}
      onDoneOnPhone={() => {
        // No punch is sent here, as the phone has already finished it. The boot is only read again
        // so that the card shows the new day.
        endTrouble()
        void reload()
      }}
      onUseApproximate={canUseRough ? () => again({ rough: true }) : undefined}
    />
  )
}

/** What the day came to until now, in a line. */
function DaySoFar({ day }: { day: PunchState }) {
  // The order of the cases matters. A day left open since yesterday comes first, since it also has
  // a check-in and would otherwise read as today's. The status counts only where nobody checked
  // in, so work on a holiday still shows its hours. A breakAllow of 0 means no allowance is shown:
  // with 60 allowed, 65 minutes taken is a warning, and 60 is not yet.
  const { in: came, out, onBreak, breakSince, breakMin, breakAllow = 0, workedMin, lateMin, status } = day
  if (day.mayBeginNext) return `Still checked in since yesterday at ${onClock(came)}.`
  if (came && out) return onClock(`In at ${came}, out at ${out} · ${durationText(workedMin)}`)
  if (onBreak) {
    const taken = breakMinutesNow(day)
    return (
      <span className={mergeClasses(breakAllow > 0 && taken > breakAllow && 'text-warn')}>
        On a break since {onClock(breakSince ?? '')} · {durationText(taken)}
        {breakAllow > 0 && ` of ${durationText(breakAllow)} today`}
      </span>
    )
  }
  if (came)
    return (
      <>
        Checked in at {onClock(came)} · {durationText(minutesSinceDhaka(came))} so far
        {lateMin > 0 && <span className="text-warn"> · {durationText(lateMin)} late</span>}
        {breakMin > 0 && ` · break ${durationText(breakMin)}`}
      </>
    )
  if (status === 'holiday' || status === 'off' || status === 'leave')
    return `${dayStatusOf(status).label} today.`
  return "You haven't checked in today."
}

function PunchButtons({
  day,
  busy,
  punch,
  position: { acc },
}: Pick<Punching, 'busy' | 'punch' | 'position'> & { day: PunchState }) {
  // While a punch runs, all buttons are disabled, but only the one that isn't quiet changes its
  // words: to the accuracy found so far, if there is one, or else to the busy words.
  const button = (direction: PunchDirection, words: string, quiet = false) => (
    <Button
      size="lg"
      variant={quiet ? 'outline' : 'default'}
      className="max-sm:flex-1"
      disabled={Boolean(busy)}
      onClick={() => void punch(direction)}
    >
      {quiet || !busy ? words : acc !== undefined ? findingLabel(acc) : busyWords(direction, busy)}
    </Button>
  )
  // Checked in and not yet out. After in 09:00 and out 13:00 this is false, so the button reads
  // "Back at work" and sends 'in' again. During a break, or with yesterday still open, "Check out"
  // turns quiet and leaves the lead to the button before it.
  const isIn = day.in && !day.out
  return (
    <div className="mt-4 flex flex-wrap items-center gap-2">
      {!isIn && button('in', day.out ? 'Back at work' : 'Check in')}
      {isIn && day.mayBeginNext && button('in', 'Check in for today')}
      {isIn && day.onBreak && button('back', 'End break')}
      {isIn && button('out', 'Check out', day.onBreak || day.mayBeginNext)}
      {isIn && !day.onBreak && !day.mayBeginNext && button('break', 'Start break', true)}
    </div>
  )
}

/** The first button of the row tells of any of them. */
function busyWords(direction: PunchDirection, busy: PunchDirection) {
  // If "Start break" is pressed, the loud button is "Check out" with busy set to 'break'. It then
  // says "Working…", as "Checking out…" would be untrue.
  if (direction !== busy || direction === 'back') return 'Working…'
  return direction === 'in' ? 'Checking in…' : 'Checking out…'
}
