import type { TaskFilter } from '../../../model/compliance/task-views'
import { useApp } from '../../core/app-context'
import { showTasks } from '../data/task-filter'

/** Every count leads to what it counts. */
export function useOpenList() {
  const { go } = useApp()
  return (filter: Partial<TaskFilter>) => {
    showTasks(filter)
    go('compliance.tasks')
  }
}
