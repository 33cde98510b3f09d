import type { PaperSpec } from '../../../model/secretarial/paper-spec'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { StepSection } from '../../ui/step-section'
import { isRecording } from './decision-draft'
import { EventNote } from './event-note'
import { DecisionsStep } from './items/decisions-step'
import { LetterheadPanel } from './letterhead-panel'
import { CirculationStep } from './meeting/circulation-step'
import { MeetingStep } from './meeting/meeting-step'
import { MissingDirectors } from './meeting/missing-directors'
import { WhenStep } from './meeting/when-step'
import { AfterIssue } from './pack/after-issue'
import { DocumentsStep } from './pack/documents-step'
import type { ChosenPapers } from './pack/use-chosen-papers'
import type { DecisionEditing } from './use-decision-editor'
import type { ChosenLetterhead } from './use-letterhead-choice'
import type { SigningPlan } from './use-signing-plan'
import { WhoSigns } from './who-signs'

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
  const first = isRecording(draft) ? 1 : 2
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
          <LetterheadPanel view={view} letterhead={letterhead} onSaved={onPictures} />
          {view.b.seal && (
            <ToggleRow
              label="Company seal"
              hint="On certified copies, certificates and letters. Optional since 2020."
              on={seal}
              onChange={setSeal}
            />
          )}
        </DocumentsStep>
        <StepSection
          step={first + 3}
          title="Signatures"
          hint="You sign as you issue. Everyone else is asked to e-sign."
        >
          <ToggleRow
            label="Signatures in VexoKX"
            hint={
              signing.asks
                ? "Each signer gets it in My work, reads it and signs. It's ready once all have signed; you'll be told."
                : 'Signature lines stay blank, to sign in ink.'
            }
            on={signing.asks}
            onChange={signing.setAsks}
          />
          <WhoSigns papers={papers.chosen} signing={signing} />
        </StepSection>
        <AfterIssue pack={pack} />
      </div>
    </>
  )
}
