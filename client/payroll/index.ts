export { SalaryTdsFileNote } from './task/salary-tds-file-note'
export { TaskSalaryPanel } from './task/task-salary-panel'
export { TdsRulesView } from './tax-rules/tds-rules-view'
export { rulesOfYear, useTdsRules } from './tax-rules/use-tds-rules'
