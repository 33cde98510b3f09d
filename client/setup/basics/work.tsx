/*
 * Asks what the company sells, how many people it employs and what it pays for. Each of the three
 * has its own state, started from the saved answer or the company's fields, and they are joined
 * into one flat answer on Continue. At least one kind of sale must be chosen. The payroll entry is
 * kept as digits in a string while typing and becomes a number only when sent, so an empty one is
 * sent as 0.
 */
import { useState } from 'react'
import type { Sells } from '../../../model/money/setup'
import { Checkbox } from '../../ui/checkbox'
import { Field } from '../../ui/form/field'
import { FilterChip } from '../../ui/form/filter-chip'
import { FormInput } from '../../ui/form/form-entries'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

/**
 * Its order is the order of the chips, and its type asks for words for every kind in `Sells`.
 */
const SOLD: Record<Sells, string> = {
  services: 'Services',
  software: 'Software',
  goods: 'Goods',
  cod: 'Goods by courier, cash on delivery',
}

/**
 * The keys are also those of the `pays` state, which the checkboxes look up by them; a line added
 * here needs a starting value there too.
 */
const PAID = {
  salaries: 'Salaries',
  rent: 'Rent for an office or shop',
  suppliers: 'Suppliers and contractors',
} as const

export function Work({ state: { company }, saved, busy, answer }: StepProps) {
  const { fields } = company
  // 'services' is chosen only when nothing was saved; a saved empty list stays empty and keeps
  // Continue shut.
  const [sells, setSells] = useState<Sells[]>(saved.sells ?? ['services'])
  const [employees, setEmployees] = useState(fields.Employees ?? '')
  // The defaults differ: salaries and rent are ticked only by a stored 'Yes', while suppliers are
  // ticked unless 'No' is stored, so a company without these fields starts with suppliers alone.
  const [pays, setPays] = useState({
    salaries: fields['Pays salaries'] === 'Yes',
    rent: fields['Pays rent'] === 'Yes',
    suppliers: fields['Pays suppliers'] !== 'No',
  })
  // Makes a new array each time, since React skips a state that is the same object. From
  // ['services'], toggling 'goods' gives ['services', 'goods'], and toggling 'services' then
  // leaves ['goods'].
  const toggle = (kind: Sells) =>
    setSells(sells.includes(kind) ? sells.filter(one => one !== kind) : [...sells, kind])
  return (
    <>
      <LabelledField
        label="What the company sells"
        hint="Pick all that fit. It decides the accounts your books start with."
        isSmall
      >
        <div className="flex flex-wrap gap-2">
          {(Object.entries(SOLD) as [Sells, string][]).map(([kind, words]) => (
            <FilterChip key={kind} on={sells.includes(kind)} onClick={() => toggle(kind)}>
              {words}
            </FilterChip>
          ))}
        </div>
      </LabelledField>
      <Field label="People on the payroll" hint="A rough number is fine.">
        <FormInput
          inputMode="numeric"
          placeholder="0"
          className="max-w-40"
          value={employees}
          onChange={typed => setEmployees(typed.replaceAll(/\D/g, '').slice(0, 7))}
        />
      </Field>
      <LabelledField label="The company pays" isSmall>
        <div className="grid gap-1">
          {(Object.entries(PAID) as [keyof typeof PAID, string][]).map(([kind, words]) => (
            // biome-ignore lint/a11y/noLabelWithoutControl: the box inside is one
            <label key={kind} className="flex min-h-9 items-center gap-3 text-sm">
              <Checkbox
                checked={pays[kind]}
                onCheckedChange={isPaid => setPays({ ...pays, [kind]: isPaid === true })}
              />
              {words}
            </label>
          ))}
        </div>
        <p className="mt-1 text-compact text-muted">
          Paying people means tax to deduct and deposit: we'll put those deadlines on your calendar.
        </p>
      </LabelledField>
      <AnswerButtons
        label="Continue"
        disabled={!sells.length}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', { sells, employees: Number(employees), ...pays })}
      />
    </>
  )
}
