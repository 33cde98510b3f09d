import { addDays, longDayText, monthEnd, monthYear } from '../../../model/dates'
import { isOpen } from '../../../model/time/leave'
import type { Work } from '../../kernel/skill'

/** The last day on which a month's salaries may be paid, by the company's own week and holidays. */
export async function payDay(work: Work, month: string) {
  const end = monthEnd(`${month}-01`)
  const { settings } = await work.ask('time.boot')
  const holidays = await work.ask('time.holidays.list', Number(addDays(end, 1).slice(0, 4)))
  const days = Array.from({ length: MOST_AHEAD }, (_, after) => addDays(end, after + 1))
  return days.filter(day => isOpen(day, { ...settings, holidays }))[WORKING_DAYS - 1]
}

const WORKING_DAYS = 7
/** A festival closes a factory for a week or two. */
const MOST_AHEAD = 40

/** "The salary of November 2026 was to be paid by Tue 8 Dec 2026: …" */
export async function payDayText(work: Work, month: string) {
  const day = await payDay(work, month)
  if (!day) return PAYDAY
  const isOver = day < work.today
  return `The salary of ${monthYear(month)} ${isOver ? 'was' : 'is'} to be paid by **${longDayText(day)}**${isOver ? ', which is past' : ''}: by law, within seven working days after the month ends.`
}

export const PAYDAY =
  'Everybody is to be paid within seven working days after the month ends: that is the law.'
