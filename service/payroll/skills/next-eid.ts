import { longDayText } from '../../../model/dates'
import type { Work } from '../../kernel/skill'
import { isEid } from '../months/festival-note'

/** The festival for which most get their bonus next, with its day; nothing where no holidays are entered. */
export async function nextEid(work: Work) {
  const years = [0, 1].map(later => Number(work.today.slice(0, 4)) + later)
  const lists = await Promise.all(years.map(year => work.ask('time.holidays.list', year)))
  const eid = lists
    .flat()
    .toSorted((one, other) => one.day.localeCompare(other.day))
    .find(({ day, name }) => day >= work.today && isEid(name))
  return (
    eid && { ...eid, text: `${eid.name} is ${eid.estimate ? 'expected ' : ''}on **${longDayText(eid.day)}**` }
  )
}
