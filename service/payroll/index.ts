export { typedChallans } from './documents/challan-records'
export {
  approvedDues,
  approvedMonths,
  approvedNets,
  approvedSalaries,
  approvedVersion,
  approvedVersions,
  keepsSalaries,
  type SalaryCost,
} from './months/approved-salaries'
export { isToldApart } from './months/commission-apart'
export { savedMonths, sheetPay, sheetTotals } from './months/sheet-pay'
export { costBearers } from './profiles/cost-allocation'
export { holdsSalaries } from './profiles/holds-salaries'
export { paysAnybody } from './profiles/pays-anybody'
export { startOnPay } from './profiles/start-on-pay'
export { payDay } from './skills/pay-day'
export { payOffice } from './skills/pay-office'
