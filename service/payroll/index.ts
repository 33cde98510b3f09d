export { approvedMonths, approvedSalaries, approvedVersion } from './months/approved-salaries'
