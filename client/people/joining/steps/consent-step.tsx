/*
 * Welcomes a joiner, lists the steps ahead and asks for agreement to how their details are used.
 * The tick lives in this component alone: until it is set, `StepForm` gets a text saying what is
 * missing, and `onAgree` is called without a value. Somebody who comes back sees finished steps
 * checked off and a button that speaks of carrying on.
 */
import { Check, Lock } from 'lucide-react'
import { useState } from 'react'
import { shortDate } from '../../../../model/dates'
import { joinSteps } from '../../../../model/people/join-steps'
import type { Joiner } from '../../../../model/people/joining'
import { Disclosure } from '../../../ui/form/disclosure'
import { StepForm } from './step-form'
import { TickBox } from './tick-box'

/** What somebody agrees to before they give any detail. */
export function ConsentStep({ joiner, onAgree }: { joiner: Joiner; onAgree(): void }) {
  // `step` here only picks the button's wording: above 0 it says 'carry on' instead of 'start'.
  const { company, start, step, data } = joiner
  // Without a title the function stands in. When both are empty the whole opening sentence is left
  // out, start date included.
  const role = joiner.title || joiner.fn
  // Starts from the consent already on record, so somebody who agreed before finds the box ticked.
  // Later changes to `joiner` don't move it, as the value is read on the first render only.
  const [agreed, setAgreed] = useState(joiner.consent)
  // With no title, the function 'Sales' and no start date, the opening reads 'As Sales. '; a date
  // adds ', starting …' before the full stop. In the list, `step` is the entry being drawn and
  // hides the outer number. Whether an entry is done comes from `data` under 's' plus its place,
  // so the first looks at `s0`, while the number shown is place plus one. The list is hidden on
  // large screens.
  return (
    <>
      <header className="mb-8">
        <p className="font-medium text-sm text-violet-ink">Welcome aboard</p>
        <h1 className="mt-1 font-semibold text-2xl tracking-[-0.02em]">
          Let's get you ready to join {company.name}
        </h1>
        <p className="mt-2 text-muted text-reading">
          {role && `As ${role}${start && `, starting ${shortDate(start)}`}. `}
          Four short steps on your phone, about ten minutes. You can stop and come back: each step saves.
        </p>
      </header>
      <StepForm
        label={step > 0 ? 'Agree and carry on' : 'Agree and start'}
        missing={agreed ? undefined : 'Tick that you agree.'}
        onNext={onAgree}
      >
        <ol className="grid gap-2 text-sm lg:hidden">
          {joinSteps(joiner.contract).map((step, place) => (
            <li key={step.title} className="flex items-center gap-3">
              <span className="num grid size-6 place-items-center rounded-full bg-surface text-muted text-xs">
                {data[`s${place}` as keyof Joiner['data']] ? (
                  <Check className="size-3.5 text-good" aria-label="Done" />
                ) : (
                  place + 1
                )}
              </span>
              {step.title}
            </li>
          ))}
        </ol>
        <section className="rounded-lg border border-line bg-card p-5 text-muted text-sm">
          <h2 className="mb-2 flex items-center gap-2 font-semibold text-base text-foreground">
            <Lock className="size-4" aria-hidden="true" />
            How {company.name} uses your details
          </h2>
          <p className="mb-3">
            {company.legalName || company.name} collects what it needs to employ and pay you: your identity,
            contact and family details, payout account and tax number. Your NID, date of birth, bank details
            and TIN are kept in a separate locked file that only the owners and the People admin can open, and
            every time someone opens them it is logged.
          </p>
          <Disclosure title="How long it's kept">
            While you work here, and for as long as tax law needs after you leave. You can ask to see or
            correct your data at any time. This follows the Personal Data Protection Act 2026.
          </Disclosure>
        </section>
        <TickBox on={agreed} onChange={setAgreed}>
          I have read this and agree to {company.name} using my details this way.
        </TickBox>
      </StepForm>
    </>
  )
}
