import { type Occurrence, periodName } from '../../../model/compliance/due-dates'
import { monthLater, quarterStart } from '../../../model/dates'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rule } from '../rules/rules'
import { Tasks } from './task-records'

/** The same duty by the month, and by the quarter. */
const PAIRS = [
  ['OB-004', 'OB-003'],
  ['OB-005', 'OB-042'],
]

/** Whoever filed for a quarter isn't asked for its months, should those turn out to be due instead; nor the other way round. */
export function doneOtherwise(call: ReadCall) {
  const doneOf = remembered((rid: string) => {
    const closed = call.records(Tasks).find({ rid, isOpen: false })
    return new Set(closed.flatMap(({ per, st }) => (st === 'Done' ? per : [])))
  })
  return ({ id }: Rule, { key, last }: Occurrence) => {
    const pair = PAIRS.find(pair => pair.includes(id))
    if (!pair) return false
    const done = doneOf(pair.find(other => other !== id) ?? '')
    const isDone = (day: string) =>
      done.has(periodName('M', day)) || done.has(periodName('Q', quarterStart(day)))
    let month = key
    while (month <= last.slice(0, 7) && isDone(`${month}-01`)) month = monthLater(month, 1)
    return month > last.slice(0, 7)
  }
}
