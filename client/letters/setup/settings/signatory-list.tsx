/*
 * Shows a row for each signatory, and a blank one below them while somebody is being added. The
 * list itself belongs to the parent: a row passes up the complete list it got from the server,
 * which then returns as a prop.
 */
import { useState } from 'react'
import type { LetterLibrary, Signatory } from '../../../../model/letters/letter'
import { LinkButton } from '../../../ui/form/link-button'
import { SettingsBlock } from './settings-block'
import { SignatoryRow } from './signatory-row'

interface SignatoryListProps {
  library: Pick<LetterLibrary, 'templates' | 'groups'>
  signatories: Signatory[]
  onChanged(signatories: Signatory[]): void
}

/**
 * The link to add one shows with 7 signatories and is gone with 8.
 */
const MOST = 8

export function SignatoryList({ library, signatories, onChanged }: SignatoryListProps) {
  // Also takes the link away, so there is one unsaved row at a time.
  const [isAdding, setAdding] = useState(false)
  return (
    <SettingsBlock
      title="Signatories"
      text="Who signs the company's letters, and which letters each signs unless someone picks another."
      action={
        !isAdding &&
        signatories.length < MOST && (
          <span className="text-compact">
            <LinkButton onClick={() => setAdding(true)}>Add a signatory</LinkButton>
          </span>
        )
      }
    >
      {signatories.map(signatory => (
        <SignatoryRow key={signatory.id} signatory={signatory} library={library} onChanged={onChanged} />
      ))}
      {isAdding && <SignatoryRow library={library} onChanged={onChanged} onClose={() => setAdding(false)} />}
    </SettingsBlock>
  )
}
