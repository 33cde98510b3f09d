/*
 * Puts the steps of the form in order and numbers them. It keeps no state itself: the steps work
 * on the editing object, the chosen papers and the signing plan that the editor hands in. Which
 * steps appear depends on the kind of decision, on whether an event is being recorded, and on
 * whether the pack has any papers.
 */
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { isRecording } from './decision-draft'
import { EventNote } from './event-note'
import { DecisionsStep } from './items/decisions-step'
import { LookFields } from './look-fields'
import { CirculationStep } from './meeting/circulation-step'
import { MeetingStep } from './meeting/meeting-step'
import { MissingDirectors } from './meeting/missing-directors'
import { WhenStep } from './meeting/when-step'
import { AfterIssue } from './pack/after-issue'
import { DocumentsStep } from './pack/documents-step'
import type { ChosenPapers } from './pack/use-chosen-papers'
import { SignaturesStep } from './signatures-step'
import type { DecisionEditing } from './use-decision-editor'
import type { ChosenLetterhead } from './use-letterhead-choice'
import type { SigningPlan } from './use-signing-plan'
import { useWorkToKeep } from './use-work-to-keep'

interface DecisionFormProps {
  editing: DecisionEditing
  papers: ChosenPapers
  letterhead: ChosenLetterhead
  signing: SigningPlan
  /** of the meeting step */
  endAsked: number
  onShow(paper: PaperSpec): void
  /** reads the letterhead again */
  onPictures(): Promise<unknown>
}

/** Everything that the papers need to know, in the order in which people think of it. */
export function DecisionForm(props: DecisionFormProps) {
  const { editing, papers, letterhead, signing, endAsked, onShow, onPictures } = props
  const { draft, view, seal, setSeal, pack } = editing
  // The number of the decisions step; the later ones count on from it. When recording, the step on
  // time is left out, so decisions, meeting, documents and signatures are 1, 2, 3 and 4. Otherwise
  // the step on time is 1 and they become 2, 3, 4 and 5.
  const first = isRecording(draft) ? 1 : 2
  // Has to follow the current state of the draft. The view of the issued result calls the same
  // hook with false, as nothing is left to keep by then.
  useWorkToKeep(editing.isChanged)
  return (
    <>
      <MissingDirectors editing={editing} />
      {draft.event && <EventNote event={draft.event} />}
      <div>
        {first > 1 && <WhenStep editing={editing} step={1} />}
        <DecisionsStep editing={editing} step={first} />
        {draft.kind === 'circular' ? (
          <CirculationStep editing={editing} step={first + 1} />
        ) : (
          <MeetingStep editing={editing} step={first + 1} asked={endAsked} />
        )}
        <DocumentsStep step={first + 2} papers={papers} onShow={onShow}>
          <LookFields
            view={view}
            letterhead={letterhead}
            seal={seal}
            setSeal={setSeal}
            onPictures={onPictures}
          />
        </DocumentsStep>
        {pack.papers.length > 0 && (
          <SignaturesStep step={first + 3} papers={papers.chosen} signing={signing} />
        )}
        <AfterIssue pack={pack} />
      </div>
    </>
  )
}
