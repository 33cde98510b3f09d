export { helpWithFiling } from './skills/filing-act-skills'
export { depositTask, filingsDue, filingTasks } from './tasks/filing-tasks'
export { followPayments } from './tasks/paid-tasks'
export { attachVatRegisters, vatReturnTask } from './tasks/vat-return'
