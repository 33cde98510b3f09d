/*
 * Edits who chairs and, once the draft counts as decided, who was there. General meetings ask for
 * members and proxies, other kinds for directors. Each field sends only its own part through
 * `changeMeeting` and is drawn again from the draft, so ticking the directors present also changes
 * who can be picked as chair. The notes about a quorum only inform; they hold nothing back here.
 */
import type { BookView } from '../../../../model/secretarial/book-view'
import { isDecided, isGeneral } from '../../../../model/secretarial/issue/draft'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { NoteBox } from '../../../ui/note-box'
import { BookPeopleChips } from '../../book/book-people-chips'
import type { DecisionEditing } from '../use-decision-editor'

export function AttendanceFields({ editing }: { editing: DecisionEditing }) {
  const { pack, changeMeeting } = editing
  return (
    <>
      <ChairField editing={editing} />
      {isDecided(pack.draft) && (
        <>
          {isGeneral(pack.draft.kind) ? (
            <MembersPresent editing={editing} />
          ) : (
            <DirectorsPresent editing={editing} />
          )}
          <Field label="In attendance" optional hint="The auditor, advisers, invitees.">
            <FormInput
              value={pack.draft.meeting.attending ?? ''}
              placeholder="Nasrin Akter, auditor (item 4)"
              onChange={attending => changeMeeting({ attending })}
            />
          </Field>
        </>
      )}
    </>
  )
}

function ChairField({ editing }: { editing: DecisionEditing }) {
  const { pack, view, changeMeeting } = editing
  const { draft } = pack
  // The saved `chairId` may be empty or belong to somebody who can't be picked now. The select
  // then gets an extra “Choose” option that carries this very value, so it doesn't appear to have
  // settled on the first name in the list.
  const { chairId = '', present = [] } = draft.meeting
  const { chair, directors } = view
  const isBoardDecided = draft.kind === 'board' && isDecided(draft)
  // In a decided board meeting only those present can chair: of directors A, B and C with A and C
  // ticked, the list offers A and C. Before that, and for general meetings, every director is
  // offered.
  const eligible = isBoardDecided ? directors.filter(({ id }) => present.includes(id)) : directors
  // Counts as true wherever presence isn't asked for. In a decided board meeting with the Chairman
  // present, the select is locked, as there is nothing to choose; untick the Chairman and it opens
  // for an election among the others.
  const isChairmanHere = !isBoardDecided || Boolean(chair && present.includes(chair.id))
  return (
    <Field
      label="Chair"
      hint={isGeneral(draft.kind) ? 'Usually the Chairman of the Board.' : whoChairs(view, isChairmanHere)}
    >
      <NativeSelect
        value={chairId}
        disabled={isBoardDecided && Boolean(chair) && isChairmanHere}
        onChange={id => changeMeeting({ chairId: id })}
      >
        {!eligible.some(({ id }) => id === chairId) && <option value={chairId}>Choose</option>}
        {eligible.map(({ id, name }) => (
          <option key={id} value={id}>
            {name}
            {id === chair?.id && ' (Chairman)'}
          </option>
        ))}
      </NativeSelect>
    </Field>
  )
}

function whoChairs({ chair }: BookView, isHere: boolean) {
  // Comes first, since both texts below need a name. `isHere` is false as well when there's no
  // Chairman, and would give the wrong reason.
  if (!chair) return "There's no Chairman yet: the directors present elect one of themselves to chair."
  return isHere
    ? `${chair.name} is the Chairman, so ${chair.name} chairs and signs the minutes.`
    : `${chair.name}, the Chairman, isn't present: the directors present elect one of themselves.`
}

function DirectorsPresent({ editing: { pack, view, changeMeeting } }: { editing: DecisionEditing }) {
  // A list that was never set counts as nobody, so the note on the quorum shows from the start if
  // the quorum is above zero.
  const { present = [] } = pack.draft.meeting
  return (
    <>
      <Field label="Present" hint={`Quorum: ${view.quorum}. The others are recorded as on leave of absence.`}>
        <BookPeopleChips
          people={view.directors}
          value={present}
          onChange={ids => changeMeeting({ present: ids })}
        />
      </Field>
      <QuorumNote present={present.length} quorum={view.quorum} />
    </>
  )
}

/**
 * Meeting the quorum exactly is enough: with a quorum of 2, one present brings up the note and two
 * don't.
 */
const QuorumNote = ({ present, quorum }: { present: number; quorum: number }) =>
  present < quorum && (
    <NoteBox>Fewer than the quorum ({quorum}). A meeting without a quorum can't decide anything.</NoteBox>
  )

function MembersPresent({ editing: { pack, view, changeMeeting } }: { editing: DecisionEditing }) {
  // Proxies are picked from the members ticked above, so `proxies` is meant as a part of `members`
  // and not as an addition to it. The count for the quorum walks `members`, so a proxy id that
  // isn't among them changes nothing. With members A, B and C, and C by proxy, two count; a
  // `gmQuorum` of 2 is met, one of 3 isn't.
  const { members = [], proxies = [] } = pack.draft.meeting
  return (
    <>
      <Field label="Members present" hint={`Quorum: ${view.gmQuorum} members (Act s.85(2)).`}>
        <BookPeopleChips
          people={view.members}
          value={members}
          onChange={ids => changeMeeting({ members: ids })}
        />
      </Field>
      <Field label="Of whom by proxy" optional>
        <BookPeopleChips
          people={view.members.filter(({ id }) => members.includes(id))}
          value={proxies}
          onChange={ids => changeMeeting({ proxies: ids })}
        />
      </Field>
      {/* proxies vote, but only those who are there in person make a quorum */}
      <QuorumNote present={members.filter(id => !proxies.includes(id)).length} quorum={view.gmQuorum} />
    </>
  )
}
