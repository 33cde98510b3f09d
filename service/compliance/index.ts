export { filingTasks } from './tasks/filing-tasks'
