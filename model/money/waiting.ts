import type { MoneyApproval } from './close'

export interface MoneyWaiting {
  /** an entry or the reopening of a month, which a second person approves */
  'money.approval': MoneyApproval
}
