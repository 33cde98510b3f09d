/*
 * Asks a VAT-registered or enlisted company what it supplies, and tells any other that VAT doesn't
 * concern it. Which of the two appears depends on the tax answer given under company basics. The
 * kind is saved twice, first in the VAT profile and then as the setup answer, in that order, so
 * that the question isn't marked done if the profile couldn't be saved.
 */
import { useState } from 'react'
import { type SupplyAnswer, setupStepData } from '../../../model/setup/setup'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { AnswerButtons } from '../flow/answer-buttons'
import { ChoiceCards } from '../flow/choice-cards'
import type { StepProps } from '../flow/step-props'
import { ToldBox } from '../flow/told-box'

const KINDS: Record<SupplyAnswer['kind'], { title: string; desc: string }> = {
  service: { title: 'Services', desc: 'Work, software or subscriptions.' },
  trader: { title: 'Trader', desc: 'We buy and resell goods without changing them.' },
  manufacturer: { title: 'Manufacturer', desc: 'We make or process goods.' },
  mixed: { title: 'A mix', desc: 'More than one of these.' },
}

export function VatSupply({ state, saved, busy, answer }: StepProps) {
  // Undefined while the tax question is unanswered, which leads to the same branch as not being
  // registered.
  const { vat } = setupStepData(state, 'basics', 'tax')
  const [kind, setKind] = useState(saved.kind ?? 'service')
  // Stands above the early return because React needs the same hooks in the same order on each
  // render.
  const { busy: saving, step } = useStep()
  // Also narrows `vat` to the two values that the profile request below sends as its status.
  // Continue saves "not applicable" here, without touching the profile.
  if (vat !== 'registered' && vat !== 'enlisted')
    return (
      <>
        <ToldBox>
          You're not registered for VAT, so entries carry no VAT. Withholding tax on salaries, rent and
          suppliers is still worked out for you.
        </ToldBox>
        <AnswerButtons label="Continue" busy={busy} answer={answer} onAnswer={() => answer('na')} />
      </>
    )
  const save = async () => {
    // an exemption that somebody entered stays
    const isSaved = await step('profile', () => rpc('acc.vat.profile', { status: vat, kind }))
    // Stored with the answer as well, so that `saved.kind` selects the same card when the question
    // is opened again.
    if (isSaved) await answer('done', { kind })
  }
  return (
    <>
      <LabelledField
        label="How does the company supply?"
        hint="It decides which VAT registers you keep: purchases and sales (6.1 and 6.2), or the trader's combined register (6.2.1)."
        isSmall
      >
        <ChoiceCards
          label="How does the company supply?"
          isPaired
          choices={KINDS}
          value={kind}
          onChange={setKind}
        />
      </LabelledField>
      <AnswerButtons
        label="Continue"
        others={['later']}
        busy={busy || Boolean(saving)}
        answer={answer}
        note="Rates start from the law's defaults; your accountant can check each one."
        onAnswer={save}
      />
    </>
  )
}
