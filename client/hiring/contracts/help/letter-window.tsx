/*
 * Switches one window between picking a letter and having it written. What was asked lives here,
 * above both views, so going back from a draft finds the kind and notes as they were.
 */
import { useState } from 'react'
import type { ContractDraft, ContractLibraryData } from '../../../../model/hiring/contracts'
import { AssistFrame } from './assist-frame'
import type { UseText } from './improve-flow'
import { LetterDraft } from './letter-draft'
import { LetterPicker } from './letter-picker'

interface LetterWindowProps {
  contract: ContractDraft
  library: ContractLibraryData
  onClose(): void
  onUse: UseText
}

/** Vexo writes a whole letter; nothing of it is in the contract until the person puts it there. */
export function LetterWindow({ contract, library, onClose, onUse }: LetterWindowProps) {
  // The kind is set from the start, so writing can begin without a click on a card. It should
  // match an id among the offered letters, or no card appears chosen.
  const [asked, setAsked] = useState({ kind: 'appointment', notes: '' })
  const [isWriting, setWriting] = useState(false)
  return (
    <AssistFrame title="Write a letter with Vexo" onClose={onClose}>
      {isWriting ? (
        <LetterDraft
          asked={asked}
          contract={contract}
          library={library}
          onUse={onUse}
          onBack={() => setWriting(false)}
        />
      ) : (
        <LetterPicker asked={asked} onChange={setAsked} onClose={onClose} onWrite={() => setWriting(true)} />
      )}
    </AssistFrame>
  )
}
