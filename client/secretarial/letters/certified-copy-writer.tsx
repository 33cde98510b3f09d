/*
 * Writes a certified copy of one item of a recorded event. The paper is made from the book as it
 * stands today, its text can be changed by hand, and LetterWorkplace gets paper, wording and
 * request together. The look holds the signing plan too, so the fields and the signatures step
 * work on the same state.
 */
import { useMemo, useState } from 'react'
import type { CosecEvent } from '../../../model/secretarial/book'
import { bookView } from '../../../model/secretarial/book-view'
import { certifiedCopyPaper } from '../../../model/secretarial/official-letters/letter-paper'
import { ordinal, paperDate } from '../../../model/secretarial/phrases'
import { NoteBox } from '../../ui/note-box'
import { StepSection } from '../../ui/step-section'
import { type HandEdit, wordingOf } from '../issue/wording'
import type { EditorProps } from '../late-editors'
import { LetterWorkplace } from './letter-workplace'
import { LookFields } from './look-fields'
import { SignaturesStep } from './signatures-step'
import { useLook } from './use-look'

/**
 * The item to copy takes the place of the usual start; the rest of the editor's props are passed
 * on to the workplace.
 */
interface CertifiedCopyWriterProps extends Omit<EditorProps<unknown>, 'start'> {
  copyOf: { event: CosecEvent; item: number }
}

export function CertifiedCopyWriter({ copyOf: { event, item }, ...editor }: CertifiedCopyWriterProps) {
  const { book, today, onRetryPictures } = editor
  const view = useMemo(() => bookView(book, today), [book, today])
  const look = useLook(view)
  const [edit, setEdit] = useState<HandEdit>()
  // The request names the event by id and the item by number; the whole event is needed here only
  // for the note.
  const copyOf = { event: event.id, item }
  // Made anew at each render, which does an edit no harm: whether it is outdated depends on
  // comparing the drafted texts, not the objects.
  const copy = certifiedCopyPaper(copyOf, view)
  return (
    <LetterWorkplace
      {...editor}
      title="Certified copy"
      view={view}
      look={look}
      letter={{ ...copy, request: { copyOf }, wording: wordingOf(copy.paper.text, edit, setEdit) }}
      side={
        <>
          <StepSection
            step={1}
            title="Certified copy"
            hint="A true copy of one resolution, for a bank or an authority."
          >
            <NoteBox tone="violet">
              A certified copy of a resolution from the {decidedAt(event)} of {paperDate(event.date)}. Two
              directors (or a director and the secretary) sign it (Act s.225).
            </NoteBox>
            <LookFields view={view} look={look} onPictures={onRetryPictures} />
          </StepSection>
          <SignaturesStep step={2} paper={copy.paper} signing={look.signing} />
        </>
      }
    />
  )
}

const MEETINGS = { board: 'board meeting', agm: 'AGM', egm: 'EGM', letter: 'letter' }

/**
 * A circular has no meeting to name, so it is told apart first and goes by its number: number 4
 * reads "Resolution by Circulation No. 4". The other kinds put an ordinal before their name in
 * MEETINGS.
 */
const decidedAt = ({ kind, no }: CosecEvent) =>
  kind === 'circular' ? `Resolution by Circulation No. ${no}` : `${ordinal(no)} ${MEETINGS[kind]}`
