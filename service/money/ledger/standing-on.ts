import { addDays } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { Journals } from './ledger-records'

/** Which of these entries the books held on a day: what was undone later still stood then. */
export function standingOn(call: ReadCall, entries: string[], day: string) {
  const journals = call.records(Journals)
  const posted = journals.pick({ id: { in: entries }, posted: { from: 1 }, date: { to: day } }, [
    'reversedBy',
  ])
  const undone = posted.flatMap(([, reversedBy]) => reversedBy || [])
  const undoneLater = new Set(
    journals.pick({ id: { in: undone }, date: { from: addDays(day, 1) } }, ['date']).map(([id]) => id),
  )
  return new Set(
    posted.filter(([, reversedBy]) => !reversedBy || undoneLater.has(reversedBy)).map(([id]) => id),
  )
}
