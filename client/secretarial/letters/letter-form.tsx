/*
 * Lays out the form for a letter in numbered steps: the chosen document, its questions, and then
 * what depends on its sort. With spec.notice set there is one more step, for the letterhead;
 * otherwise there are two, for the envelope with the look and for the signatures. The props pass
 * down whole, and changes to the letter go back through writing, which yields a new inHand for the
 * next render.
 */
import { Clock } from 'lucide-react'
import type { LetterSpec } from '../../../model/secretarial/official-letters/official-letter'
import { ActionButton } from '../../ui/form/action-button'
import { NoteBox } from '../../ui/note-box'
import { StepSection } from '../../ui/step-section'
import { DecisionField } from '../book/decision-field'
import { useAddPerson } from '../book/use-add-person'
import { LetterheadPanel } from '../issue/letterhead-panel'
import { LookFields } from '../issue/look-fields'
import { SignaturesStep } from '../issue/signatures-step'
import { LetterEnvelope } from './letter-envelope'
import type { LetterFormProps } from './letter-form-props'

/** Everything that the letter needs to know. */
export function LetterForm(props: LetterFormProps) {
  const { inHand, writing, view, look, onPictures } = props
  // The spec is fixed by the template, but the paper is made anew from the answers, so the
  // signatures step follows them.
  const { spec, paper } = inHand
  // A public notice gets the letterhead panel alone. LookFields, which adds the seal, and the
  // signatures step are left to the other branch because nobody signs or seals such a notice.
  return (
    <>
      <StepSection step={1} title="Document">
        <ChosenLetter letter={spec} onChange={writing.chooseAgain} />
      </StepSection>
      <StepSection
        step={2}
        title="Details"
        hint="Filled in from the company book where it can be. Check each one."
      >
        <Questions {...props} />
      </StepSection>
      {spec.notice ? (
        <StepSection step={3} title="Notice" hint="Printed as a public notice.">
          <LetterheadPanel view={view} letterhead={look.letterhead} onSaved={onPictures} />
        </StepSection>
      ) : (
        <>
          <StepSection step={3} title="Letter" hint="Who it goes to, and who signs it.">
            <LetterEnvelope {...props} />
            <LookFields {...look} view={view} onPictures={onPictures} />
          </StepSection>
          <SignaturesStep step={4} papers={[paper]} signing={look.signing} />
        </>
      )}
    </>
  )
}

/**
 * Change only reopens the list. The answers stay in useLetter, so picking the same letter again
 * brings them back.
 */
const ChosenLetter = ({ letter, onChange }: { letter: LetterSpec; onChange(): void }) => (
  <>
    <div className="flex items-center gap-3 rounded-md border border-line px-4 py-3">
      <div className="min-w-0 grow">
        <p className="font-medium text-sm">{letter.name}</p>
        <p className="text-compact text-muted">{letter.desc}</p>
      </div>
      {/* the list that was here may have been scrolled down */}
      <ActionButton autoFocus onClick={onChange}>
        Change
      </ActionButton>
    </div>
    {letter.clock && (
      <NoteBox tone="violet">
        <Clock aria-hidden="true" className="-mt-0.5 mr-1.5 inline size-4" />
        {letter.clock}
      </NoteBox>
    )}
    {letter.review && <NoteBox>{letter.review}</NoteBox>}
  </>
)

/**
 * The questions are filtered against the current answers on each render, so one answer can show or
 * hide another question. Hiding a question doesn't remove its answer from the letter.
 */
function Questions({ inHand: { spec, letter }, writing, view, onPerson }: LetterFormProps) {
  // The questions share one sheet, which is placed once after them.
  const { addPerson, personSheet } = useAddPerson(onPerson)
  return (
    <>
      {spec.asks
        .filter(({ show }) => !show || show(letter.answers))
        .map(question => (
          <DecisionField
            key={question.key}
            q={question}
            value={letter.answers[question.key]}
            onChange={value => writing.answer(question.key, value)}
            view={view}
            onAddPerson={addPerson}
          />
        ))}
      {personSheet}
    </>
  )
}
