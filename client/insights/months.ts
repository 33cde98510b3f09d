import { monthAbbr } from '../../model/dates'

/** "Mar ’25" */
export const monthTick = (month: string) => `${monthAbbr(month)} ’${month.slice(2, 4)}`
