/*
 * Asks for the company's tax number and how it stands with VAT, and for the BIN and its starting
 * day only when the company is registered. The VAT choice steers the step: it shows or hides those
 * two entries, decides whether the BIN is checked, and must be made before Continue opens. All
 * entries live in one form, which `answer` receives whole.
 */
import { useState } from 'react'
import { isDay } from '../../../model/dates'
import type { VatAnswer } from '../../../model/setup/setup'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { AnswerButtons } from '../flow/answer-buttons'
import { ChoiceCards } from '../flow/choice-cards'
import type { StepProps } from '../flow/step-props'

/**
 * Typed by `VatAnswer`, so an answer added to the model won't compile until it has its words here.
 */
const VAT: Record<VatAnswer, { title: string; desc: string }> = {
  registered: { title: 'Registered for VAT', desc: 'We have a BIN and file VAT returns.' },
  enlisted: {
    title: 'Turnover tax (enlisted)',
    desc: 'Smaller turnover: a simple tax on sales, no input credit.',
  },
  not_registered: { title: 'Not registered', desc: 'Below the threshold, or not needed yet.' },
  applied: { title: 'Applied, waiting', desc: "We'll remind you to add the BIN when it comes." },
}

export function TaxNumbers({ state: { company, today }, saved, busy, answer }: StepProps) {
  const { 'e-TIN': tin = '', 'VAT BIN': bin = '', 'VAT registered from': vatFrom = '' } = company.fields
  // `vat` may start undefined, when nothing was saved, and then no card is chosen. The BIN and its
  // day stay in the form when another card is picked, so going back to 'registered' shows them
  // again.
  const [form, setForm] = useState({
    ...{ tin, bin, vat: saved.vat },
    vat_from: isDay(vatFrom) ? vatFrom : '',
  })
  const set = (part: Partial<typeof form>) => setForm({ ...form, ...part })
  const { vat } = form
  // The BIN counts only for 'registered'; with another choice its entry is hidden, and an error
  // there would shut Continue with nothing to correct.
  const isWrong = vat === 'registered' && !isBin(form.bin)
  return (
    <>
      <Field
        label="e-TIN"
        hint="The company's 12-digit tax number. Leave it empty if you haven't got it yet."
      >
        <FormInput
          inputMode="numeric"
          placeholder="123456789012"
          value={form.tin}
          onChange={typed => set({ tin: typed.replaceAll(/\D/g, '').slice(0, 12) })}
        />
      </Field>
      <LabelledField label="VAT" isSmall>
        <ChoiceCards label="VAT" isPaired choices={VAT} value={vat} onChange={vat => set({ vat })} />
      </LabelledField>
      {vat === 'registered' && (
        <div className="grid gap-5 sm:grid-cols-2">
          <Field
            label="BIN"
            hint="13 digits, like 000123456-0101."
            error={isWrong ? 'A BIN has 13 digits.' : undefined}
          >
            <FormInput
              inputMode="numeric"
              placeholder="000123456-0101"
              maxLength={20}
              value={form.bin}
              onChange={bin => set({ bin })}
            />
          </Field>
          <Field label="Registered from">
            <DateInput value={form.vat_from} max={today} onChange={vat_from => set({ vat_from })} />
          </Field>
        </div>
      )}
      <AnswerButtons
        label="Continue"
        disabled={!vat || isWrong}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', form)}
      />
    </>
  )
}

/**
 * Empty passes, as the BIN may be left for later. Spaces and hyphens are dropped for the test
 * only: '000123456-0101' becomes '0001234560101', 13 digits, and passes, while the form keeps it
 * as typed.
 */
const isBin = (typed: string) => !typed || /^\d{13}$/.test(typed.replaceAll(/[\s-]/g, ''))
