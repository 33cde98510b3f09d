/*
 * Warns when a board decision has fewer than two directors in the book to rest on, and opens a
 * sheet to add one. The new director's id joins the lists the draft already keeps, then the editor
 * is asked to reload.
 */
import { useState } from 'react'
import { isGeneral } from '../../../../model/secretarial/issue/draft'
import { LinkButton } from '../../../ui/form/link-button'
import { NoteBox } from '../../../ui/note-box'
import { AddDirectorSheet } from '../../book/add-director-sheet'
import type { DecisionEditing } from '../use-decision-editor'

/** Where the book has no board to decide yet: one is recorded from here. */
export function MissingDirectors({ editing }: { editing: DecisionEditing }) {
  const { draft, changeMeeting, view, today, onPerson, reload } = editing
  const [isAdding, setAdding] = useState(false)
  const { directors } = view
  const isBoard = !isGeneral(draft.kind)
  const { present, assent } = draft.meeting
  // The sheet stands outside the condition, so it isn't torn out when the second director makes
  // the note disappear.
  return (
    <>
      {isBoard && directors.length < 2 && (
        <NoteBox className="mb-6">
          {directors.length
            ? 'Only one director is in the company book. A private company needs at least two (Act s.90(2)), and the board needs a quorum.'
            : 'No directors are in the company book yet, so there is no board to decide or sign.'}{' '}
          <LinkButton onClick={() => setAdding(true)}>Add a director</LinkButton>
        </NoteBox>
      )}
      <AddDirectorSheet
        open={isAdding}
        view={view}
        today={today}
        onPerson={onPerson}
        onDone={id => {
          // Only lists that are already set grow: `['a']` becomes `['a', id]`, while an unset one
          // stays unset. Starting one here would record the new director as the only one present
          // or in assent.
          changeMeeting({
            ...(present && { present: [...present, id] }),
            ...(assent && { assent: [...assent, id] }),
          })
          reload()
        }}
        onClose={() => setAdding(false)}
      />
    </>
  )
}
