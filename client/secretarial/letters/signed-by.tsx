/*
 * Lets somebody choose who signs from those whom letterSigners finds in the book. When it finds
 * nobody, a note with a button takes the place of the picker. Both ways of adding a director open
 * the same sheet, and saving there chooses the new person and has the book read again.
 */
import { useState } from 'react'
import { letterSigners } from '../../../model/secretarial/official-letters/letter-paper'
import { ActionButton } from '../../ui/form/action-button'
import { Field } from '../../ui/form/field'
import { NoteBox } from '../../ui/note-box'
import { PersonField } from '../../ui/pickers/person-field'
import { AddDirectorSheet } from '../book/add-director-sheet'
import type { LetterFormProps } from './letter-form'

/** Who signs the letter; a company whose book names nobody yet begins here. */
export function SignedBy({ inHand: { letter }, writing, view, onPerson, onBook }: LetterFormProps) {
  const [isAdding, setAdding] = useState(false)
  const signers = letterSigners(view)
  const add = () => setAdding(true)
  // Changes the signer alone; the rest of the letter stays as it is.
  const sign = (signerId: string) => writing.change({ signerId })
  return (
    <>
      {signers.length ? (
        <Field label="Signed by" hint="A director or the company secretary, from the company book.">
          <PersonField
            people={signers.map(({ id, name }) => ({ id, name, title: view.designation(id) }))}
            value={letter.signerId}
            placeholder="Choose"
            addSomeone={{ label: 'Add a director…', onChoose: add }}
            onChange={sign}
          />
        </Field>
      ) : (
        <NoteBox>
          <p className="mb-2">
            No directors are in the company book yet, so no one can sign. Add the directors once; every
            letter, resolution and register uses them.
          </p>
          <ActionButton onClick={add}>Add a director</ActionButton>
        </NoteBox>
      )}
      <AddDirectorSheet
        open={isAdding}
        view={view}
        today={view.today}
        onPerson={onPerson}
        onDone={holderId => {
          // The present view doesn't know this person yet, so the paper falls back to another
          // signer for now. The id stays on the letter and counts once the book shows them among
          // the signers.
          sign(holderId)
          // Until the book is read again, the picker can't offer the new director.
          onBook()
        }}
        onClose={() => setAdding(false)}
      />
    </>
  )
}
