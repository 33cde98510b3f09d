/*
 * Says above the form whether an undone event is being fixed or the decisions of an event are
 * being recorded.
 */
import type { CosecEvent } from '../../../model/secretarial/book'
import { NoteBox } from '../../ui/note-box'

/** What became of this event so far. */
export const EventNote = ({ event: { kind, title, status } }: { event: CosecEvent }) => {
  // A circular's title stays as written; others are lowercased to read on within the sentence.
  const name = kind === 'circular' ? title : title.toLowerCase()
  return (
    <NoteBox tone="violet" className="mb-6">
      {status === 'undone'
        ? `Fixing the ${name} that was undone. Correct anything, then record it again: the corrected papers keep their numbers and replace the withdrawn ones in Documents.`
        : `Recording the decisions of the ${name}. Change anything that went differently.`}
    </NoteBox>
  )
}
