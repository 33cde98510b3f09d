/*
 * Turns the stored changes of a task into sentences for its history. `taskHistory` walks the past
 * from the oldest change, has `changesInWords` look up the fields in `TOLD`, and turns the list
 * round at the end.
 */
import type { TaskHistoryEntry } from '../../../model/compliance/boot'
import { longDayText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { type Task, Tasks } from './task-records'

/** Every change of a task in words, newest first. */
export function taskHistory(call: ReadCall, id: string): TaskHistoryEntry[] {
  const { nameOf } = everyone(call)
  return call
    .records(Tasks)
    .past(id)
    .flatMap(({ at, by, why, changes }, place) => {
      // The first record is the task's creation, whose fields aren't told one by one.
      const told = place ? changesInWords(changes, nameOf) : ['Added']
      // A change of nothing but fields that `TOLD` leaves out, such as `followers`, gives no
      // entry.
      if (!told.length) return []
      return { at, who: nameOf(by ?? ''), t: `${told.join('. ')}${why ? `: ${why}` : ''}` }
    })
    .reverse()
}

type Changes = { [Name in keyof Task]?: [before: Task[Name] | null, after: Task[Name] | null] }

/**
 * Sentences come in the order of `TOLD`, not in that of the changes.
 */
const changesInWords = (changes: Changes, nameOf: (id?: string) => string) =>
  Object.entries(TOLD).flatMap(([field, tell]) => {
    const change = changes[field as keyof Task]
    return change ? tell(change[1] as never, nameOf) : []
  })

const TOLD: { [Name in keyof Task]?: (after: Task[Name] | null, nameOf: (id?: string) => string) => string } =
  {
    st: state => `Status: ${state}`,
    owner: (owner, nameOf) => (owner ? `Given to ${nameOf(owner)}` : 'Owner removed'),
    due: due => `Due date: ${longDayText(due ?? '')}`,
    t: title => `Renamed to “${title}”`,
    cat: area => `Area: ${area}`,
    note: note => (note ? `Note: ${note}` : 'Note removed'),
    proof: link => (link ? `Link: ${link}` : 'Link removed'),
    // Compared with null, so that an amount of 0 is still told as paid.
    amt: amount => (amount == null ? 'Amount removed' : `Amount paid: ${formatTaka(amount)}`),
    details: () => 'Description changed',
    // Counts the steps ticked after the change, not those added by it: from two to three reads “3
    // steps ticked”.
    sd: steps => `${plural(steps?.length ?? 0, 'step')} ticked`,
  }
