import { addMinutesDhaka, dhakaMs, isCallOver } from '../../../../model/hiring/call-times'
import type { InterviewCall } from '../../../../model/hiring/calls'

type Booked = Pick<InterviewCall, 'id' | 'startsAt' | 'minutes' | 'status'>

/** Every half hour from 9 am to 7:30 pm. */
const CALL_SLOTS = Array.from({ length: 22 }, (_, at) =>
  addMinutesDhaka('2000-01-01T09:00', at * 30).slice(11),
)

/** Applicants need a moment to read their invitation. */
const SOONEST = 30 * 60_000

interface Wanted {
  day: string
  minutes: number
  /** calls that are known of, in any order */
  calls: Booked[]
  /** the one that is moved takes no room */
  moving?: string | undefined
}

/** The times of a day at which a call can begin. Two at once are only pointed out: they may have other people. */
export const slotsOf = ({ day, minutes, calls, moving }: Wanted, now: number) =>
  CALL_SLOTS.map(time => {
    const startsAt = `${day}T${time}`
    const endsAt = addMinutesDhaka(startsAt, minutes)
    return {
      time,
      isTooSoon: dhakaMs(startsAt) < now + SOONEST,
      isTaken: calls.some(
        call =>
          call.id !== moving &&
          call.status !== 'cancelled' &&
          startsAt < addMinutesDhaka(call.startsAt, call.minutes) &&
          endsAt > call.startsAt,
      ),
    }
  })

/** Calls that somebody among those to be invited has before them already. */
export const callsBefore = <Call extends Booked & Pick<InterviewCall, 'people'>>(
  { calls, moving }: { calls: Call[]; moving?: string | undefined },
  { id }: { id: string },
  now: number,
) =>
  calls.filter(
    call =>
      call.id !== moving &&
      call.status !== 'cancelled' &&
      !isCallOver(call, now) &&
      call.people.some(({ applicationId }) => applicationId === id),
  )
