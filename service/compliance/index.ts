export { depositTask, filingsDue, filingTasks } from './tasks/filing-tasks'
