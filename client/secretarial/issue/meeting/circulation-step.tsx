/*
 * Asks for one of two things, depending on `isDecided`: a date for replies while the resolution is
 * still out, or the signatures and the date of passing once it is being recorded. Both are kept in
 * `draft.meeting` and written through `changeMeeting`. The two notes compare and inform; neither
 * changes the draft.
 */
import { joinNames } from '../../../../model/names'
import { isDecided } from '../../../../model/secretarial/issue/draft'
import { unsignedOf } from '../../../../model/secretarial/issue/unsigned'
import { Field } from '../../../ui/form/field'
import { NoteBox } from '../../../ui/note-box'
import { StepSection } from '../../../ui/step-section'
import { BookPeopleChips } from '../../book/book-people-chips'
import { DateField } from '../../book/date-field'
import type { DecisionEditing } from '../use-decision-editor'

/** By when the directors answer, or who of them signed. */
export function CirculationStep({ editing, step }: { editing: DecisionEditing; step: number }) {
  const { pack, view, changeMeeting, today } = editing
  // Cleared dates are stored as undefined, not as an empty string, and these defaults turn them
  // back into something the fields can show. `noticeDate` has no default on purpose: while it's
  // unset, the date fields get no lower limit.
  const { returnBy = '', passedOn = '', noticeDate, assent = [] } = pack.draft.meeting
  // Reaching this number is enough. If it is 3, two ticks bring up “Only 2 of the 3 needed
  // signatures” and the third removes it.
  const needed = view.signatureQuorum
  // Worked out from `view.b` and the event, without the ticks in `assent`. Ticking a director who
  // signed on paper therefore doesn't take the name out of this note.
  const { waiting } = unsignedOf(view.b, pack.draft.eventId)
  return (
    <StepSection step={step} title="Circulation" hint="Who signed, and when it passed.">
      {isDecided(pack.draft) ? (
        <>
          <Field
            label="Signed in assent by"
            hint={`Passes with at least ${needed} (the signature quorum in your Articles).`}
          >
            <BookPeopleChips
              people={view.directors}
              value={assent}
              onChange={ids => changeMeeting({ assent: ids })}
            />
          </Field>
          {waiting.length > 0 && (
            <NoteBox>
              {joinNames(waiting.map(({ name }) => name))} {waiting.length > 1 ? "haven't" : "hasn't"} signed
              here yet. Tick them only if they signed on paper.
            </NoteBox>
          )}
          <Field label="Passed on" hint="The date the last needed signature came in.">
            <DateField
              value={passedOn}
              min={noticeDate}
              max={today}
              onChange={day => changeMeeting({ passedOn: day || undefined })}
            />
          </Field>
          {assent.length < needed && (
            <NoteBox>
              Only {assent.length} of the {needed} needed signatures. It hasn't passed; wait for more, or let
              it lapse.
            </NoteBox>
          )}
        </>
      ) : (
        <Field label="Return by" hint="BSS-6: a date by which directors reply.">
          <DateField
            value={returnBy}
            min={noticeDate}
            onChange={day => changeMeeting({ returnBy: day || undefined })}
          />
        </Field>
      )}
    </StepSection>
  )
}
