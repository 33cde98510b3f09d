import { monthLater } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'

/**
 * The month after somebody left who came back in a later one, by a month's sheet, or nothing: whatever belonged to earlier months
 * was settled as they left, and is neither paid nor kept back again.
 */
export function backSince(call: ReadCall, month: string) {
  const { byId } = everyone(call)
  return (person: string) => {
    const { formerStays = [], startDate = '' } = byId.get(person) ?? {}
    const ends = formerStays.flatMap(({ to }, place) => {
      const { from } = formerStays[place + 1] ?? { from: startDate }
      return to && to.slice(0, 7) < from.slice(0, 7) ? monthLater(to, 1) : []
    })
    return ends.findLast(next => next <= month) ?? ''
  }
}
