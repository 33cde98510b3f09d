import type { Challan } from '../../../model/payroll/pay-year'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

/** Where the company deposited a month's tax, as somebody typed it with the salaries. */
export const Challans = kind<Challan & { month: string }>('pay_challan', {
  area: 'payroll',
  history: true,
  columns: ['month'],
  indexes: [['month']],
})

/** One that was emptied says nothing. */
export const typedChallans = (call: ReadCall, month: { from: string; to: string }) =>
  call
    .records(Challans)
    .find({ month }, { by: 'month' })
    .filter(({ no, date }) => no || date)
