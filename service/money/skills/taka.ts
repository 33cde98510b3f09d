import { formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'

/** To the poisha, where there are any. */
export const taka = (amount: Poisha) => formatMoney(amount, { decimals: amount % 100 ? 2 : 0 })
