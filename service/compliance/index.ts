export { knownAnswers } from './known-answers'
export { obligation } from './library/library'
export { type Finding, suggest, switchOn, takeBack } from './research/suggest'
export { forgetSwitch } from './rules/change-rules'
export { answeredSalaries, answeredVat, setupAnswers } from './settings'
export {
  changePapers,
  changePays,
  changeVatReturns,
  changeVatStanding,
  mayAnswer,
  startTracking,
} from './setup'
export { helpWithFiling } from './skills/filing-act-skills'
export { WAS_IT_FILED, WHEN_TO_PAY } from './skills/filing-skills'
export { filingLine, filingLink } from './skills/filing-words'
export { filingsOf } from './skills/find-filing'
export { linesOn, withheldByLedger } from './skills/withheld-by-ledger'
export { depositTask, filingsDue, filingTasks, salariesTask } from './tasks/filing-tasks'
export { noteMissed } from './tasks/missed-tasks'
export { followPayments, paidOtherwise } from './tasks/paid-tasks'
export { finishTask, provenTasks } from './tasks/proven-tasks'
export { attachEtdsFiles } from './tasks/salary-files'
export { Tasks } from './tasks/task-records'
export { attachVatRegisters, vatFiledAt, vatReturnDays, vatReturnTask } from './tasks/vat-return'
export { vatReturnTurns } from './vat-return-turns'
