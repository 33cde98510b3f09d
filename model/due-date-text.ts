import { longDayText, shortDay } from './dates'

/** "Sun 3 Mar", with the year where it isn't this one */
export const dueDateText = (day: string, today: string) =>
  day.slice(0, 4) === today.slice(0, 4) ? shortDay(day, true) : longDayText(day)

/** "due Sun 3 Mar", "was due Sun 3 Mar" */
export const dueText = (day: string, today: string) =>
  `${day < today ? 'was due' : 'due'} ${dueDateText(day, today)}`
