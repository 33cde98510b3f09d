import { type MoneyEntryStart, raise } from '../../core/app-events'

/** Opens the form that records money over the page. */
export const openMoneyEntry = (start: MoneyEntryStart) => raise('vkx:money', start)
