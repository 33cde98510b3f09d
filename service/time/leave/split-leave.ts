import { daysOf } from '../../../model/dates'
import type { LeavePreview, LeaveSplit } from '../../../model/time/leave-request'
import type { ReadCall } from '../../kernel/call'
import { workdays } from '../calendar'
import { leaveTypes } from './leave-types'
import { type Wish, weighLeave } from './weigh-leave'

/** What leave would cost and, where too little of its kind is left, the ways out. */
export function previewLeave(
  call: ReadCall,
  { restUnpaid, ...wish }: Wish & { restUnpaid?: boolean | undefined },
): LeavePreview {
  const { type: _type, span: _span, isShort, ...preview } = weighLeave(call, wish)
  const split = isShort ? splitLeave(call, wish) : undefined
  if (split && newYearPays(call, wish))
    preview.warnings.push('The new year has days of its own: ask for those from 1 January separately.')
  if (!restUnpaid || !split?.unpaid) return { ...preview, ...(split && { split }) }
  const after = split.covered ? weighLeave(call, { ...wish, ...split.covered }).after : null
  return { ...preview, ok: true, after, warnings: [], split }
}

/** Divides leave that is longer than what is left of its kind. */
export function splitLeave(call: ReadCall, wish: Wish): LeaveSplit | undefined {
  const { isShort, span } = weighLeave(call, wish)
  if (!isShort) return
  const days = daysOf(span.start, span.end).filter(workdays(call)(wish.personId))
  const first = (count: number) => ({ ...wish, ...span, end: days[count - 1] as string })
  const enough = mostThat(days.length, count => weighLeave(call, first(count)).ok)
  const kind = leaveTypes(call).find(
    ({ active, paid, rule, needsDoc }) => active && !paid && rule === 'none' && !needsDoc,
  )
  const rest = { ...span, start: days[enough] as string, typeId: kind?.id ?? '' }
  const unpaid = kind && !newYearPays(call, wish) ? weighLeave(call, { ...wish, ...rest }) : undefined
  return {
    ...(enough > 0 && { covered: { ...span, end: first(enough).end, typeId: wish.typeId, days: enough } }),
    ...(unpaid?.ok && { unpaid: { ...rest, days: unpaid.days } }),
  }
}

/** Days from January on are covered by what the next year gives, however little is left of this one. */
function newYearPays(call: ReadCall, wish: Wish) {
  const start = `${wish.end.slice(0, 4)}-01-01`
  return wish.start < start && weighLeave(call, { ...wish, start }).ok
}

/** The largest number below the limit that fits, where all smaller ones fit too. */
function mostThat(limit: number, fits: (count: number) => boolean) {
  let [enough, tooMany] = [0, limit]
  while (tooMany - enough > 1) {
    const middle = Math.floor((enough + tooMany) / 2)
    if (fits(middle)) enough = middle
    else tooMany = middle
  }
  return enough
}
