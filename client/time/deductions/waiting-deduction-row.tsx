import { shortDay } from '../../../model/dates'
import type { WaitingRowProps } from '../../core/client-module'
import { DeductionCard } from './deduction-card'

/** Time that a manager wants to take off somebody's day. */
export const WaitingDeductionRow = ({ record, onDone }: WaitingRowProps<'time.deduction'>) => (
  <li className="border-line border-t px-4 py-3 first:border-t-0">
    <DeductionCard
      deduction={record}
      head={`${record.name}, ${shortDay(record.day, true)}`}
      onChanged={onDone}
    />
  </li>
)
