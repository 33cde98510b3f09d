export { approvedMonths, approvedSalaries } from './months/approved-salaries'
