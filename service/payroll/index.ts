export { typedChallans } from './documents/challan-records'
export { approvedMonths, approvedSalaries, approvedVersion, keepsSalaries } from './months/approved-salaries'
