import { accountOf } from '../../../model/money/chart'

/** Costs beside a purchase: tax that the company bears for the supplier, and differences of rates. */
const ON_NO_BILL = ['6150', '7030']

/** Whether what stands on an account was bought: a cost, or something that is kept, held in stock or paid ahead. */
export const isBought = (account: string) =>
  (accountOf(account)?.type === 'expense' && !ON_NO_BILL.includes(account)) ||
  /^(10|1220|1350|1410)/.test(account)
