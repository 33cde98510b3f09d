import { monthLater } from '../../../model/dates'

/** The months around one in which something may begin: those after every locked month. */
export function openMonthChoices(month: string, locked: string[], back = 3, ahead = 12) {
  return Array.from({ length: back + ahead + 1 }, (_, at) => monthLater(month, at - back)).filter(choice =>
    locked.every(closed => closed < choice),
  )
}
