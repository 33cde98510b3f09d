import { addDays, daysOf, monthStart, todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { timeSettings } from '../settings'
import { type Attendance, Attendances, type Mark, marksOf } from './attendance-records'
import { AttendanceImports, ImportShares } from './import-records'

/** Each night the positions go that are older than the company keeps them; the times stay. */
export const forgetPositions = job<{ from: string }>('time.forget_positions', {
  always: true,
  run(call, { from }) {
    const to = lastForgotten(call)
    const oldest = call.records(Attendances).first({ day: { from, to } }, { by: 'day' })?.day
    // by days: years of them go when the company shortens what it keeps
    if (oldest) call.inSteps(forgetPositionsOf, daysOf(oldest, to), { key: to })
    forgetImports(call)
    forgetPositionsLater(call, from > to ? from : to)
  },
})

/** A day, and from whom on: nobody's save waits for ten thousand. */
export const forgetPositionsOf = job<string>('time.forget_positions_of', {
  always: true,
  run(call, place) {
    const [day = '', from = ''] = place.split(' ')
    const some = call
      .records(Attendances)
      .find({ day, personId: { from } }, { by: 'personId', limit: AT_ONCE })
    for (const attendance of some)
      if (marksOf(attendance).some(({ mark }) => mark.where))
        call.records(Attendances).save(withoutPositions(attendance))
    if (some.length === AT_ONCE)
      call.later(forgetPositionsOf, `${day} ${some.at(-1)?.personId}`, { key: day })
  },
})

const AT_ONCE = 200

/** `from` is the day until which they are gone already. */
export function forgetPositionsLater(call: ChangeCall, from = '') {
  const at = new Date(`${addDays(todayBd(call.now), 1)}T02:00:00+06:00`)
  call.later(forgetPositions, { from }, { at, key: 'nightly' })
}

/** Nobody undoes them any more, and the days that they replaced stand in them with every position. */
function forgetImports(call: ChangeCall) {
  const at = { to: addDays(todayBd(call.now), -UNDONE_WITHIN) }
  for (const { id } of call.records(AttendanceImports).find({ at }))
    call.records(AttendanceImports).remove(id)
  for (const { id } of call.records(ImportShares).find({ at })) call.records(ImportShares).remove(id)
}

const UNDONE_WITHIN = 30

function lastForgotten(call: ChangeCall) {
  const yesterday = addDays(todayBd(call.now), -1)
  const month = monthStart(yesterday, -timeSettings(call).locationLogMonths)
  return month.slice(0, 8) + yesterday.slice(8)
}

function withoutPositions({ in: came, out, breaks, ...rest }: Rec<Attendance>): Rec<Attendance> {
  const bare = ({ where: _where, ...mark }: Mark): Mark => mark
  return {
    ...rest,
    in: bare(came),
    out: out && bare(out),
    breaks: breaks.map(({ from, to }) => ({ from: bare(from), to: to && bare(to) })),
  }
}
