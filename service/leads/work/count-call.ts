import type { ChangeCall } from '../../kernel/call'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'
import { CallDays, type StoredCall } from '../leads'

/** By hour of the day, how many calls were ever made and answered. */
export const PickupHours = kind<{ hours: [calls: number, answered: number][] }>('lead_pickup', { area: null })
export const pickupHours = single<{ hours: [number, number][] }>(PickupHours, 'pickup', {
  hours: Array.from({ length: 24 }, () => [0, 0]),
})

/** Adds a call to what is counted, or takes it out again with -1. */
export function countCall(call: ChangeCall, { day, by, hour, isReached }: StoredCall, more: 1 | -1) {
  const answered = isReached ? more : 0
  const id = `${day} ${by}`
  const known = call.records(CallDays).get(id) ?? { calls: 0, reached: 0 }
  call.records(CallDays).put({ id, day, by, calls: known.calls + more, reached: known.reached + answered })
  const hours = pickupHours
    .get(call)
    .hours.map(([calls, ok], at): [number, number] =>
      at === hour ? [calls + more, ok + answered] : [calls, ok],
    )
  pickupHours.save(call, { hours })
}
