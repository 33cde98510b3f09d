import { weekdayDate } from '../../../model/dates'
import type { CompanyHoliday } from '../../../model/time/holidays'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'

/** Before a day that is over becomes a working day: whoever stayed at home on it was absent then. */
export async function askAbsences({ id, day, name }: Pick<CompanyHoliday, 'id' | 'day' | 'name'>) {
  const { absent } = await rpc('time.holidays.preview', id)
  if (!absent) return true
  return ask({
    title: `Count ${weekdayDate(day)} as a working day?`,
    body: `${plural(absent, 'person was', 'people were')} at home for ${name}. Without it they were absent, which can cost them a day's pay.`,
    confirm: 'Count it as one',
    cancel: 'Keep the holiday',
    tone: 'danger',
  })
}
