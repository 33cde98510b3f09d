export { shareMoneyToAllot } from './owners/founder-money'
export { rateOn } from './rates/rates'
export { booksSoFar } from './setup/books-so-far'
export { salaryTaxDeposits } from './tax/salary-tax-deposits'
