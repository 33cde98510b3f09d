/*
 * Shows the points of the agreement, takes the joiner's consent and typed name, and has a signing
 * code mailed. Once the service answers with the address it was sent to, the same component shows
 * the form for the code instead. Consent, name and that address are one state kept for the tab, so
 * a reload comes back to the same place.
 */
import { Check } from 'lucide-react'
import { agreementPoints, type Joiner } from '../../../../model/people/joining'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { useSaving } from '../../../ui/form/use-saving'
import { CodeForm } from './code-form'
import { StepForm } from './step-form'
import { missingToSign } from './step-rules'
import { TickBox } from './tick-box'
import type { JoinApi } from './use-join-api'
import { useTabState } from './use-tab-state'

interface SignStepProps {
  join: JoinApi
  joiner: Joiner
  onBack(): void
  /**
   * Not called in this component; it's handed to CodeForm, which takes over after the code is
   * mailed.
   */
  onSent(): void
}

/** The agreement, signed with a code that only the joiner gets. */
export function SignStep({ join, joiner, onBack, onSent }: SignStepProps) {
  const { company, email, saved } = joiner
  // a phone may drop the page while one reads the mail with the code
  const [signing, setSigning] = useTabState(`join.${join.keptAs}.sign`, {
    agreed: false,
    name: '',
    sentTo: '',
  })
  const { agreed, name, sentTo } = signing
  // Merges into the latest state, not the one of the render that made the call: the address
  // arrives after a wait, and must not undo what was changed in the meantime.
  const change = (part: Partial<typeof signing>) => setSigning(now => ({ ...now, ...part }))
  const saving = useSaving()
  // Storing the address is what moves on to the code form. If the call fails, sentTo stays empty
  // and the agreement stays on screen.
  const mailCode = () =>
    saving.save(
      () => join.call('join.code'),
      ({ to }) => change({ sentTo: to }),
    )

  // A filled sentTo is the only switch between the two views. Going back empties just that, so the
  // tick and the name are still there, and the next submit mails a code again.
  if (sentTo)
    return (
      <CodeForm
        join={join}
        name={name}
        sentTo={sentTo}
        onBack={() => change({ sentTo: '' })}
        onSent={onSent}
      />
    )
  return (
    <StepForm
      {...saving}
      label="Email me a signing code"
      missing={missingToSign(joiner, agreed, name)}
      onBack={onBack}
      onNext={mailCode}
    >
      <section className="rounded-lg border border-line bg-card p-5 text-sm">
        <h2 className="mb-3 font-semibold text-base">You are agreeing to</h2>
        <ul className="grid gap-2">
          {agreementPoints(company).map(point => (
            <li key={point} className="flex gap-2">
              <Check className="mt-0.5 size-4 shrink-0 text-good" aria-hidden="true" />
              {point}
            </li>
          ))}
        </ul>
        <p className="mt-4 border-line border-t pt-4 text-muted">
          The People admin sends you the full documents to keep. Signing here, with a code sent to {email},
          counts as your signature.
        </p>
      </section>
      <TickBox on={agreed} onChange={agreed => change({ agreed })}>
        I have read and agree to these.
      </TickBox>
      <Field
        label="Type your full name, as on your NID"
        hint={saved.legalName && `Type it as saved: ${saved.legalName}`}
      >
        <FormInput value={name} onChange={name => change({ name })} autoComplete="name" />
      </Field>
    </StepForm>
  )
}
