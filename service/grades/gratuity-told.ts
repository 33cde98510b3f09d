import { monthsAfter, shortDate } from '../../model/dates'
import { isLongServing, linkedPay } from '../../model/grades/linked-pay'
import { formatTaka } from '../../model/money-text'
import { plural } from '../../model/words'

interface Served {
  basic: number
  /** their first day, as far as it is known */
  start: string
  today: string
  /** nothing for whoever asks */
  name?: string | undefined
}

const FROM_WHEN_ON =
  'Gratuity is due from the first full year of service on: 30 days’ basic for each year, and 45 from ten years on.'

/** After how long gratuity is due, and what it would come to by now for whoever is asked about. */
export function gratuityTold(served?: Served) {
  if (!served) return FROM_WHEN_ON
  const { basic, start, today, name } = served
  const aYear = linkedPay(basic, { pf: false, pfPct: null }, isLongServing(start, today)).gratuityPerYear
  const years = start
    ? Number(today.slice(0, 4)) - Number(start.slice(0, 4)) - (start.slice(5) > today.slice(5) ? 1 : 0)
    : 0
  if (years > 0)
    return `If ${name ?? 'you'} left today, gratuity would be **${formatTaka(years * aYear)}**: ${formatTaka(aYear)} for each of ${plural(years, 'full year')}. ${FROM_WHEN_ON}`
  const first = start
    ? `The first is full on ${shortDate(monthsAfter(start, 12))}, and brings`
    : 'A year brings'
  return `${FROM_WHEN_ON} ${first} ${name ?? 'you'} **${formatTaka(aYear)}**.`
}
