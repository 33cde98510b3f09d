export { depositTask, filingTasks } from './tasks/filing-tasks'
