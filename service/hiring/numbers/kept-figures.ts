import { todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { People } from '../../people'
import { Applications } from '../applications/applications'
import { Reviews } from '../applications/reviews'
import { Calls } from '../calls/calls'
import { Jobs } from '../jobs/jobs'
import { seenOfJobs } from '../sight'
import type { Asked } from './applicants'
import { CountedAnswers } from './counted-answers'

const known = keptWhile(
  [Applications, Reviews, Calls, Jobs, CountedAnswers, People],
  () => new Map<string, { found: unknown; onboarded: unknown }>(),
)
const MOST_KEPT = 40

/** What was counted stands for all who see the same applications, until something of it changes, or the day does. */
export function keptFigures<Found>(
  call: ReadCall,
  name: string,
  asked: Asked,
  count: (call: ReadCall, asked: Asked) => Found,
): Found {
  const kept = known(call)
  const key = JSON.stringify([name, seenOfJobs(call), todayBd(call.now), asked])
  // the same until a plan changes
  const onboarded = call.modules.onboarded?.(call)
  const before = kept.get(key)
  if (before && before.onboarded === onboarded) return before.found as Found
  if (kept.size >= MOST_KEPT) kept.clear()
  const found = count(call, asked)
  kept.set(key, { found, onboarded })
  return found
}
