import { useSyncExternalStore } from 'react'
import { FIRST_FILTER, settledFilter, type TaskFilter } from '../../../model/compliance/task-views'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { personalStorage } from '../../core/personal-storage'

const KEY = 'kx_f'

let filter: TaskFilter | undefined
const changes = listeners()
onIdentityChange(() => {
  filter = undefined
})

/** How the list of tasks is narrowed; it stays so until somebody changes it. */
export const useTaskFilter = () => useSyncExternalStore(changes.add, taskFilter)

const taskFilter = () => {
  filter ??= { ...FIRST_FILTER, ...personalStorage.get<Partial<TaskFilter>>(KEY) }
  return filter
}

/** Names what was chosen, as that wins where two choices don't go together. */
export function setTaskFilter(next: Partial<TaskFilter>, chosen?: keyof TaskFilter) {
  filter = settledFilter({ ...taskFilter(), ...next }, chosen)
  personalStorage.set(KEY, filter)
  changes.tell()
}

/** Shows just these, whatever was looked for before. */
export const showTasks = (next: Partial<TaskFilter>) => setTaskFilter({ ...FIRST_FILTER, ...next })
