import { addDays, monthsAfter, shortDate } from '../../model/dates'
import { gratuityBy } from '../../model/grades/linked-pay'
import type { PersonGrade } from '../../model/grades/person-grade'
import { formatTaka } from '../../model/money-text'
import { plural } from '../../model/words'

interface Served {
  basic: number
  /** their first day, as far as it is known */
  start: string
  today: string
  /** once they leave, or have left */
  lastDay?: string
  /** nothing for whoever asks */
  name?: string | undefined
  /** whether their level has none */
  isOff?: boolean
}

/** As somebody's grade tells it; nothing where no pay of theirs is known. */
export const servedBy = ({ person, money }: PersonGrade, today: string): Served | undefined =>
  money && {
    ...{ basic: money.split.basic, start: person.startDate, today },
    isOff: !money.linked.gratuityPerYear,
  }

const FROM_WHEN_ON =
  'Gratuity is due from the first full year of service on: 30 days’ basic for each year, and 45 from ten years on.'

/** After how long gratuity is due, and what it would come to by now for whoever is asked about. */
export function gratuityTold(served?: Served) {
  if (!served) return FROM_WHEN_ON
  const { basic, start, today, lastDay, name, isOff } = served
  if (isOff)
    return `No gratuity goes with ${name ? `${name}’s` : 'your'} grade. What the law gives for years of service is due all the same.`
  const { years, aYear, total } = gratuityBy(lastDay ? addDays(lastDay, 1) : today, start, basic)
  const when = lastDay
    ? `With ${name ? `${name}’s` : 'your'} last day, ${shortDate(lastDay)}, gratuity is`
    : `If ${name ?? 'you'} left today, gratuity would be`
  if (years > 0)
    return `${when} **${formatTaka(total)}**: ${formatTaka(aYear)} for each of ${plural(years, 'full year')}. ${FROM_WHEN_ON}`
  if (lastDay) return `${FROM_WHEN_ON} ${name ? `${name} was` : 'You were'} here for less.`
  const first = start
    ? `The first is full on ${shortDate(monthsAfter(start, 12))}, and brings`
    : 'A year brings'
  return `${FROM_WHEN_ON} ${first} ${name ?? 'you'} **${formatTaka(aYear)}**.`
}
