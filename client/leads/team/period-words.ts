import { type DateRange, rangeLabel } from '../../core/date-ranges'

/** A period inside a sentence, such as "during this week". */
export function periodWords(range: DateRange) {
  const { preset } = range
  if (preset === 'today' || preset === 'yesterday') return preset
  if (preset === 'all') return 'at any time'
  if (preset === 'fy') return 'this financial year'
  if (preset === 'lastmonth') return 'last month'
  return `during ${rangeLabel(range).replace(/^(Last|This)/, word => word.toLowerCase())}`
}
