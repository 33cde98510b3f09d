/*
 * Lays out the form beside the letter: notices first, then numbered steps for recipients, details
 * and signatory, and the rarer options folded away at the end. It holds no state of its own.
 * Choices are changed through the draft's `set`, recipients through `setPeople`, and what follows
 * from them, such as the missing details and the signatory in force, is read back from the
 * composer. Steps with nothing to ask are left out, and the numbering closes up.
 */
import type { LetterAudience, LetterLibrary, Signatory } from '../../../model/letters/letter'
import type { LetterheadDrift } from '../../../model/letters/letterhead'
import { LONGEST_SENT_NOTE } from '../../../model/letters/sending'
import { firstName } from '../../../model/names'
import { INK_ON_SCREEN } from '../../signing'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { MoreOptions } from '../../ui/form/more-options'
import { RadioCard } from '../../ui/form/radio-card'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { StepSection } from '../../ui/step-section'
import { AddressNotice } from '../drift/address-notice'
import { LetterheadDriftNotice } from '../drift/letterhead-drift-notice'
import { LetterDetails } from './letter-details'
import { RecipientsStep } from './recipients-step'
import type { Composer } from './use-composer'
import type { Choices, useDraft } from './use-draft'

interface LetterFormProps {
  library: LetterLibrary
  audience: LetterAudience
  /**
   * What the requester wrote. It is shown with its line breaks and can't be changed here.
   */
  brief: string | undefined
  /**
   * Undefined when there is no drift or once the question about it is settled, and then the notice
   * goes too.
   */
  drift: LetterheadDrift | undefined
  draft: ReturnType<typeof useDraft>
  choices: Choices
  composer: Composer
}

/** Everything that a letter needs to know, in the order in which people think of it. */
export function LetterForm({ library, audience, brief, drift, draft, choices, composer }: LetterFormProps) {
  // The recipients are kept in the draft next to the choices, not within them, so they have a
  // setter of their own.
  const { people, setPeople, set } = draft
  const { template } = choices
  // The signatory is taken from the composer and not from the choices: `choices.signerId` may be
  // empty, and the composer has already put the default signatory in its place. Reading the
  // choices here would leave no card marked until somebody clicks one.
  const { typed, signerId } = composer
  // beside the signatories, “them” would be the company's side
  const [first, ...others] = audience.people.filter(({ id }) => people.includes(id))
  // The name is used only when exactly one person is chosen. With one called Mina Roy the toggle
  // can address her by first name; with none or with three it reads "Ask whoever gets it to sign
  // in the app".
  const addressees = first && !others.length ? firstName(first.name) : 'whoever gets it'
  // Counts questions and missing details together. With 0 questions, 1 missing detail of a person
  // and 0 of the company the sum is 1, so Details is step 2 and the signatories become step 3.
  // With a sum of 0 they move up to step 2.
  const hasDetails = template.asks.length + typed.people.length + typed.company.length > 0
  return (
    <>
      <AddressNotice />
      {drift && <LetterheadDriftNotice drift={drift} className="mb-6" />}
      {brief && (
        <div role="note" className="mb-6 rounded-md bg-surface p-3 text-sm">
          <p className="mb-1 font-medium">What they asked for</p>
          <p className="whitespace-pre-line">{brief}</p>
        </div>
      )}
      <StepSection step={1} title="Who it's for" hint="One person, or several: each gets their own copy.">
        <RecipientsStep everybody={audience.people} chosen={people} onChange={setPeople} />
      </StepSection>
      {hasDetails && (
        <StepSection step={2} title="Details" hint="What this letter needs to say.">
          <LetterDetails choices={choices} composer={composer} onChange={set} />
        </StepSection>
      )}
      {audience.signatories.length > 0 && (
        <StepSection step={hasDetails ? 3 : 2} title="Signed by">
          <div role="radiogroup" aria-label="Signed by" className="grid gap-2">
            {audience.signatories.map(signatory => (
              <RadioCard
                key={signatory.id}
                on={signatory.id === signerId}
                onClick={() => set({ signerId: signatory.id })}
                title={signatory.name}
                desc={<SignatureNote signatory={signatory} />}
              />
            ))}
            <RadioCard
              on={signerId === 'me'}
              onClick={() => set({ signerId: 'me' })}
              title="You"
              desc={audience.signer.name}
            />
          </div>
        </StepSection>
      )}
      {template.opts.sign && (
        <div className="mb-6">
          <ToggleRow
            label={`Ask ${addressees} to sign in the app`}
            hint="The signed copy is filed for you. What you only issue and download is signed on paper."
            on={choices.toSign}
            onChange={on => set({ toSign: on })}
          />
        </div>
      )}
      <MoreOptions openLabel="Fewer options">
        <LetterOptions library={library} choices={choices} onChange={set} />
      </MoreOptions>
    </>
  )
}

/**
 * Shows the stored signature if there is one. Without an image the note says that this person
 * signs by hand, so the choice is still offered.
 */
const SignatureNote = ({ signatory: { title, image } }: { signatory: Signatory }) => (
  <span className="flex items-center gap-3">
    {title}
    {image ? <img src={image} alt="Their signature" className={`h-7 ${INK_ON_SCREEN}`} /> : 'Signs by hand'}
  </span>
)

interface LetterOptionsProps {
  library: LetterLibrary
  choices: Choices
  onChange(changes: Partial<Choices>): void
}

/**
 * Changes reach the draft one key at a time, so toggling one option leaves the others as they
 * were. The question about confirming is hidden while a signature is asked for, but `needsAck`
 * keeps its value and shows again when `toSign` is turned off.
 */
function LetterOptions({ library, choices, onChange }: LetterOptionsProps) {
  // `seal` is the wish, not the outcome: it may be true in a library that has no seal. The toggle
  // therefore combines it with `library.seal`, as the workplace does when it issues.
  const { seal, needsAck, notify, toSign, subject, note } = choices
  return (
    <div className="grid gap-3">
      <ToggleRow
        label="Company seal"
        hint={library.seal ? 'Beside the signature.' : 'Add the seal in Letter settings first.'}
        on={seal && Boolean(library.seal)}
        disabled={!library.seal}
        onChange={on => onChange({ seal: on })}
      />
      {!toSign && (
        <ToggleRow
          label="Ask them to confirm"
          hint="They press I've read this; you see who did."
          on={needsAck}
          onChange={on => onChange({ needsAck: on })}
        />
      )}
      <ToggleRow
        label="Bell and email"
        hint="Off: it goes in their documents quietly."
        on={notify}
        onChange={on => onChange({ notify: on })}
      />
      {library.canEdit && (
        <Field label="Subject">
          <FormInput value={subject} maxLength={160} onChange={next => onChange({ subject: next })} />
        </Field>
      )}
      <Field label="Message with it" optional>
        <FormTextArea
          rows={2}
          value={note}
          maxLength={LONGEST_SENT_NOTE}
          placeholder="Please sign and return a copy."
          onChange={next => onChange({ note: next })}
        />
      </Field>
    </div>
  )
}
