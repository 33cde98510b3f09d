/*
 * Narrows the tasks from the boot data by two things: the stored task filter and a range of due
 * dates that lives only in this hook. One inner function does the narrowing both for the list and
 * for the count of a view, so a count matches the list that its view would show. The callbacks
 * write to the stored filter, to the local range, or to both.
 */
import { useState } from 'react'
import { FIRST_FILTER, filterTasks, type TaskView } from '../../../model/compliance/task-views'
import { type DateRange, inRange, rangeFromPreset } from '../../core/date-ranges'
import { setTaskFilter, useTaskFilter } from '../data/task-filter'
import { useCompliance } from '../data/use-compliance'

const ANY_DATE = rangeFromPreset('all')

export type ListedTasks = ReturnType<typeof useListedTasks>

/** The tasks that pass the filters, backlog first and then by their day; what is done is newest first. */
export function useListedTasks() {
  const { boot, nameOf } = useCompliance()
  const kept = useTaskFilter()
  const [due, setDue] = useState<DateRange>(ANY_DATE)
  const { tasks, cats, team, me, today } = boot

  // an area or a person that is gone would leave the list empty for good
  const isKnown = ['all', 'me', 'none', ...team.map(({ id }) => id)].includes(kept.who)
  // The fallback holds for this render only: the stored filter isn't rewritten. With a stored cat
  // of 'Rent' and no 'Rent' in cats, the list is filtered with 'all'.
  const filter = { ...kept, ...(!cats.includes(kept.cat) && { cat: 'all' }), ...(!isKnown && { who: 'all' }) }
  const looker = { me: me.id, today, nameOf }
  const passing = (time: TaskView) =>
    filterTasks(tasks, { ...filter, time }, looker).filter(task => inRange(task.due, due))
  // The filter above returned a new array, so sorting it here and reversing it below leave boot's
  // own tasks in their order.
  const listed = passing(filter.time).sort(
    (one, other) => Number(other.backlog) - Number(one.backlog) || (one.due < other.due ? -1 : 1),
  )

  // The view (time) isn't among these, so changing the view alone never counts as narrowing.
  const startsWith = { cat: 'all', who: 'all', st: 'open', q: '' } as const
  const clear = () => {
    setTaskFilter(startsWith)
    setDue(ANY_DATE)
  }
  return {
    tasks: filter.time === 'done' ? listed.reverse() : listed,
    filter,
    due,
    setDue,
    // Swaps only the view; area, person, search and dates stay as they are for the list.
    countOf: (view: TaskView) => passing(view).length,
    isNarrowed:
      due.preset !== 'all' ||
      Object.entries(startsWith).some(([name, first]) => filter[name as keyof typeof filter] !== first),
    clear,
    showEverything() {
      clear()
      setTaskFilter({ ...FIRST_FILTER, time: 'all' })
    },
  }
}
