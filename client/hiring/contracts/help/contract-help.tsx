/*
 * Joins the assistant to the contract editor: a button opens either the improvement flow or the
 * letter window, and whichever finishes hands its text to `replaceText`. Both work on the current
 * draft, which this component changes only once a result is used.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { AssistAction } from '../../../../model/hiring/contract-help'
import type { ContractLibraryData } from '../../../../model/hiring/contracts'
import type { ContractEditing } from '../use-contract-editor'
import { ImproveButton } from './improve-button'
import { ImproveFlow, type UseText } from './improve-flow'
import { LetterWindow } from './letter-window'

interface ContractHelpProps {
  editing: ContractEditing
  library: ContractLibraryData
}

/** Vexo in the contract editor: it looks through the text, or writes a letter, and the person puts it in. */
export function ContractHelp({ editing: { draft, replaceText }, library }: ContractHelpProps) {
  // One value for all states: undefined shows no window, 'letter' the letter window, and an array
  // the improvement flow with those actions. The two windows therefore can't be open together.
  const [shown, setShown] = useState<AssistAction[] | 'letter'>()
  const close = () => setShown(undefined)
  // Takes the message first and returns the handler, so both windows share the same steps: replace
  // the text, close, then say so.
  const use =
    (said: string): UseText =>
    ({ doc, kind }) => {
      replaceText(doc, kind)
      close()
      toast.success(said)
    }
  return (
    <>
      <ImproveButton onRun={setShown} onWrite={() => setShown('letter')} />
      {shown === 'letter' && (
        <LetterWindow
          contract={draft}
          library={library}
          onClose={close}
          onUse={use('The letter is in the editor. Undo brings back what was there.')}
        />
      )}
      {Array.isArray(shown) && (
        <ImproveFlow
          contract={draft}
          actions={shown}
          library={library}
          onClose={close}
          onUse={use('Done. Your text is one tap away under Undo.')}
        />
      )}
    </>
  )
}
