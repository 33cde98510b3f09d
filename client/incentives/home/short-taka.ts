import { shortNumber } from '../../../model/numbers'

/** For the axis of a chart. */
export const shortTaka = (amount: number) => `৳${shortNumber(amount)}`
