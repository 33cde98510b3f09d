export { approvedMonths, approvedSalaries, approvedVersion, keepsSalaries } from './months/approved-salaries'
