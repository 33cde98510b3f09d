import { plural } from '../../../model/words'

/** What became of lines that were undone; in a closed month somebody approves that first. */
export const undoneText = (count: number, { waits }: { waits: number }) =>
  waits
    ? `Undoing ${plural(waits, 'line')} waits for approval, as the month is closed.`
    : `Undone. The ${count > 1 ? 'lines are' : 'line is'} back in To review.`
