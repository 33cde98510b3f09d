export { shareMoneyToAllot } from './owners/founder-money'
export { rateOn } from './rates/rates'
export { salaryTaxDeposits } from './tax/salary-tax-deposits'
