export { SalaryTdsFileNote } from './task/salary-tds-file-note'
export { TaskSalaryPanel } from './task/task-salary-panel'
export { TdsRulesView } from './tax-rules/tds-rules-view'
export { rulesOfYear, useTaxRules } from './tax-rules/use-tax-rules'
