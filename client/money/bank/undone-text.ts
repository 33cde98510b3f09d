import { plural } from '../../../model/words'
import { translate } from '../../core/strings'

/** What became of lines that were undone; in a closed month somebody approves that first. */
export const undoneText = (count: number, { waits }: { waits: number }) =>
  waits
    ? `Undoing ${plural(waits, 'line')} waits for approval, as the month is closed.`
    : count > 1
      ? 'Undone. The lines are back in To review.'
      : translate('money.bank.undo.done')
