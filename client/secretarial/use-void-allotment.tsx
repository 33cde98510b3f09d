/*
 * Voids one line of the share register after the user has given a reason and typed the word asked
 * for. The line's own numbers word the dialog, the id and the reason go to the server, and the
 * book is then reloaded so the page shows the new state. The dialog is handed back as `voidDialog`
 * for the caller to render.
 */
import type { BookHolding } from '../../model/secretarial/book'
import { groupIN } from '../../model/secretarial/phrases'
import { rpc } from '../core/rpc'
import { useBook } from './use-book'
import { useReasonConfirm } from './use-reason-confirm'

/** Takes shares out of the register that should never have been in it; for the owners. */
export function useVoidAllotment() {
  const { view, reload } = useBook()
  const { confirm, dialog } = useReasonConfirm()
  const voidAllotment = (line: BookHolding) => {
    // `subscriber` chooses the title and the last effect listed; the call to the server is the
    // same either way.
    const { id, from, to, certNo, subscriber } = line
    const holder = view.name(line.holderId)
    const shares = groupIN(line.shares)
    confirm({
      title: subscriber ? 'Void this holding' : 'Void this allotment',
      about: `${holder}: ${shares} shares, nos. ${groupIN(from)} to ${groupIN(to)}, certificate ${certNo}`,
      will: [
        `Cancel certificate ${certNo}`,
        `Take these ${shares} shares out of ${holder}'s holding and the issued capital`,
        "Reverse its entry in Money's books (the original entry and the reversal both stay)",
        subscriber
          ? 'Let you record the holding again with the right holder or numbers, if no shares have moved since'
          : 'Leave the decision and its minutes as they are: record a new decision if the shares go to someone else',
      ],
      kept: 'Nothing is deleted. The line stays struck through with your reason, and the certificate number is never given again.',
      placeholder: 'Typed 40,000 shares instead of 4,000',
      typeToConfirm: 'void',
      action: 'Void it',
      // Only the id and the reason are sent, so the names and numbers in the dialog are for
      // reading and have no say in what is voided.
      run: reason => rpc('cosec.allotment.void', id, reason),
      done: 'Voided. The line stays in the register, struck through, and its certificate is cancelled.',
      onDone: reload,
    })
  }
  return { voidAllotment, voidDialog: dialog }
}
