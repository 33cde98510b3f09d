import { percentOf } from '../../../model/numbers'

/** Per cent of open work that is High or Urgent; 0 while that is no trouble yet. */
export const highShare = (high: number, open: number) =>
  open >= 8 && high > open / 2 ? percentOf(high, open) : 0
