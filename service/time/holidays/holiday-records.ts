/*
 * Stores holidays by day, with the history that changedDays reads for moved ones.
 */
import type { CompanyHoliday } from '../../../model/time/holidays'
import { kind } from '../../kernel/store/kind'

export const Holidays = kind<Omit<CompanyHoliday, 'id'>>('holiday', {
  area: 'time',
  history: true,
  columns: ['day'],
  indexes: [['day']],
})
