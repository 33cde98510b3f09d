import { answerText } from '../answers'
import type { BookView } from '../book-view'
import { decidedEvents } from '../decided-events'

/** Of the board, at a meeting or by circulation. */
export const lastBoardDecisionDate = (view: BookView) =>
  decidedEvents(view).find(({ kind }) => kind === 'board' || kind === 'circular')?.date

/** Where the registered office moved last, and from which day it is there. */
export function lastOfficeMove(view: BookView) {
  const moves = decidedEvents(view).flatMap(({ date, data }) =>
    data.items
      .filter(({ key, passed }) => key === 'office-move' && passed !== false)
      .map(({ answers }) => ({
        address: answerText(answers, 'address'),
        from: answerText(answers, 'effective') || date,
      })),
  )
  return moves[0] ?? { address: '', from: '' }
}
