/*
 * Records a punch together with the place it was made from, and answers the state of that day.
 * Where locations are switched on, the fix has to pass its checks and is compared with the
 * person's places and earlier pins before anything is recorded; the review is asked for
 * afterwards. The order matters, because judging the way out needs the day's attendance as it was
 * before this punch.
 */
import { addDays } from '../../../model/dates'
import type { PunchDirection } from '../../../model/time/punch'
import { EXACT_FIX, mayBeApproximate } from '../../../model/time/punch-position'
import type { LocationFix } from '../../../model/time/where'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { judgePunchPlace } from '../places/judge-punch-place'
import { missingPlaces } from '../places/own-places'
import { reviewLater } from '../reviews/review-jobs'
import { timeSettings } from '../settings'
import { Attendances, marksOf } from './attendance-records'
import { attendanceOn, punch, workdayNow } from './punch'
import { punchState } from './punch-state'

/**
 * In milliseconds. A fix of exactly five minutes still passes, and one without an age counts as
 * new.
 */
const OLDEST_FIX = 5 * 60_000

/** A punch from where the person is; answers their day as it stands then. */
export function punchFrom(
  call: ChangeCall,
  direction: PunchDirection,
  fix: LocationFix | null,
  { via = false } = {},
) {
  const where = timeSettings(call).locationOn ? placeOfPunch(call, direction, fix) : undefined
  // Without a place there is nothing to attach via to, so it is dropped.
  const day = punch(call, direction, where && { ...where, via })
  reviewLater(call, call.me.id, day)
  return punchState(call, day) ?? refuse('No attendance is recorded for you.')
}

function placeOfPunch(call: ChangeCall, direction: PunchDirection, fix: LocationFix | null) {
  const personId = call.me.id
  // Names one missing place at a time; the next one comes up when that is set.
  const [missing] = missingPlaces(call, personId)
  if (missing) refuse(`Set your ${missing} location first.`)
  if (!fix) return refuse('Your location is missing. Allow it for VexoKX and try again.')
  if ((fix.age ?? 0) > OLDEST_FIX) refuse('That location is too old by now. Try again.')
  const { acc, approx } = fix
  // A coarse fix passes only if it is marked as approximate and the settings allow that for this
  // direction.
  const isEnough = acc <= EXACT_FIX || (approx && mayBeApproximate(direction, { ...timeSettings(call), acc }))
  if (!isEnough)
    refuse(`Your location is only accurate to ${Math.round(acc)} m here. Use your phone instead.`)
  const day = workdayNow(call, personId, direction)
  // Only the way out has an arrival to be compared with; on the way in, the place is judged by
  // itself.
  const cameIn = direction === 'out' && attendanceOn(call, personId, day)
  return {
    ...judgePunchPlace(call, personId, fix, cameIn ? cameIn.in.where : undefined),
    repeats: earlierDayAt(call, fix, { personId, day }),
  }
}

const DAYS_COMPARED = 31

/**
 * No phone finds the same pin twice, to the last decimal it gives; fewer would meet by chance. A computer, which knows the
 * networks around it, does.
 */
function earlierDayAt(
  call: ReadCall,
  { lat, lng, dev, approx }: LocationFix,
  { personId, day }: { personId: string; day: string },
) {
  if (dev !== 'phone' || approx) return undefined
  // Searches the 31 days before, newest first, so the answer is the latest match. The day itself
  // is left out: for 4 March it covers 1 February to 3 March. Both coordinates have to be equal,
  // and marks without a place never match.
  return call
    .records(Attendances)
    .find(
      { personId, day: { from: addDays(day, -DAYS_COMPARED), to: addDays(day, -1) } },
      { by: 'day', down: true },
    )
    .find(earlier => marksOf(earlier).some(({ mark }) => mark.where?.lat === lat && mark.where.lng === lng))
    ?.day
}
