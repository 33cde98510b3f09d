/*
 * Asks how often VAT returns are filed and with which division, but only of a company whose fields
 * say it is registered. Any other company gets a short note, and its Continue answers 'na' with no
 * data.
 */
import { useState } from 'react'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'
import { ToldBox } from '../flow/told-box'

/**
 * `as const` keeps the first words as exact literals, so the choice isn't widened to any string.
 */
const TURNS = [
  ['monthly', 'Monthly'],
  ['quarterly', 'Quarterly'],
] as const

export function VatReturns({ state: { company }, saved, busy, answer }: StepProps) {
  // Both states must stay above the early return: React needs the same hooks in the same order on
  // each render, even if the registration changes meanwhile.
  const [returns, setReturns] = useState(saved.returns ?? 'monthly')
  const [division, setDivision] = useState(company.fields['VAT division'] ?? '')
  if (company.fields['VAT registered'] !== 'Yes')
    return (
      <>
        <ToldBox>You're not registered for VAT, so there are no VAT returns to track.</ToldBox>
        <AnswerButtons label="Continue" busy={busy} answer={answer} onAnswer={() => answer('na')} />
      </>
    )
  return (
    <>
      <LabelledField
        label="VAT returns are filed"
        hint="Mushak 9.1 is due by the 15th after each period. Check with your VAT adviser if unsure."
        isSmall
      >
        <ChoicePills label="VAT returns" items={TURNS} value={returns} onChange={setReturns} />
      </LabelledField>
      <Field label="VAT division or circle">
        <FormInput
          maxLength={120}
          placeholder="e.g. Gulshan Division, Dhaka North"
          value={division}
          onChange={setDivision}
        />
      </Field>
      <AnswerButtons
        label="Continue"
        others={['later']}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', { returns, division })}
      />
    </>
  )
}
