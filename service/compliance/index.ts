export { depositTask, filingsDue, filingTasks } from './tasks/filing-tasks'
export { attachVatRegisters, vatReturnTask } from './tasks/vat-return'
