export { shareMoneyToAllot } from './owners/founder-money'
export { salaryTaxDeposits } from './tax/salary-tax-deposits'
