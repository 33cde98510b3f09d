import { daysBetween } from '../../../model/dates'
import type { NumberedKind } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'

const TIME_TO_MEET = 75
const LONGEST_GAP = 90

/** How long ago the board met, once it should meet again. */
export function boardGap(view: BookView) {
  const last = lastHeld(view, 'board')
  const days = last ? daysBetween(last, view.today) : 0
  return days > TIME_TO_MEET ? { days, isLate: days > LONGEST_GAP } : undefined
}

/** The day of the latest meeting of a kind; neither one that was called off nor one that is to come. */
export const lastHeld = ({ b: { events } }: BookView, wanted: NumberedKind) =>
  events
    .filter(({ kind, status }) => kind === wanted && status !== 'void' && status !== 'called')
    .map(({ date }) => date)
    .sort()
    .at(-1)
