import { todayBd, weekdayDate } from '../../../model/dates'
import type { CompanyHoliday } from '../../../model/time/holidays'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'

/** Before a day that has come becomes a working day: whoever stays at home on it is absent then. */
export async function askAbsences({ id, day, name }: Pick<CompanyHoliday, 'id' | 'day' | 'name'>) {
  const { absent } = await rpc('time.holidays.preview', id)
  if (!absent) return true
  return ask({
    title: `Count ${weekdayDate(day)} as a working day?`,
    body:
      day === todayBd()
        ? `${plural(absent, 'person is', 'people are')} at home for ${name}. Without it, whoever doesn't come today is absent, which can cost them a day's pay.`
        : `${plural(absent, 'person was', 'people were')} at home for ${name}. Without it they were absent, which can cost them a day's pay.`,
    confirm: 'Count it as one',
    cancel: 'Keep the holiday',
    tone: 'danger',
  })
}
