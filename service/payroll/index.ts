export {
  approvedMonths,
  approvedNets,
  approvedSalaries,
  approvedVersion,
  keepsSalaries,
} from './months/approved-salaries'
