/*
 * Draws the controls that decide which pack is shown and for what time, holding no state of its
 * own. Each control passes a whole new choice to onChange, a copy of the current one with its own
 * answer changed. How the pack says when (month, day or dates) and whether 'picked' is chosen
 * decide which further controls appear.
 */
import { todayBd } from '../../../../model/dates'
import { PACKS, type PackKind } from '../../../../model/money/packs'
import { Field } from '../../../ui/form/field'
import { NativeSelect } from '../../../ui/form/native-select'
import { DateInput } from '../../../ui/inputs/date-input'
import { monthChoices, type PackChoice, WHEN } from './pack-choice'

interface PackFiltersProps {
  choice: PackChoice
  onChange(choice: PackChoice): void
}

/**
 * A new pack also puts when back to 'usual', because the options differ: a dates pack has no
 * 'other', so keeping it would leave the select on a value it doesn't list. Month and days are
 * carried over.
 */
export function PackFilters({ choice, onChange }: PackFiltersProps) {
  const { kind, when, month, from, to } = choice
  const { over } = PACKS[kind]
  const today = todayBd()
  // An empty day from a date input is dropped, so from and to keep their last full date. A day
  // pack and a dates pack share the same to.
  const isPicked = when === 'picked'
  return (
    <div
      data-tour="pack-when"
      className="mb-6 flex flex-wrap items-end gap-3 *:min-w-44 max-sm:grid max-sm:grid-cols-2 max-sm:*:min-w-0"
    >
      <div data-tour="pack-kind" className="max-sm:col-span-2">
        <Choice
          label="Pack"
          value={kind}
          items={Object.entries(PACKS).map(([id, { label }]) => [id, label])}
          onChange={next => onChange({ ...choice, kind: next as PackKind, when: 'usual' })}
        />
      </div>
      <Choice
        label="When"
        value={when}
        items={Object.entries(WHEN[over])}
        onChange={next => onChange({ ...choice, when: next as PackChoice['when'] })}
      />
      {isPicked && over === 'month' && (
        <Choice
          label="Month"
          value={month}
          items={monthChoices(today)}
          onChange={next => onChange({ ...choice, month: next })}
        />
      )}
      {isPicked && over === 'dates' && (
        <Field label="From">
          <DateInput
            settled
            max={to}
            value={from}
            onChange={day => day && onChange({ ...choice, from: day })}
          />
        </Field>
      )}
      {isPicked && over !== 'month' && (
        <Field label={over === 'day' ? 'As at' : 'To'}>
          <DateInput
            settled
            max={today}
            value={to}
            onChange={day => day && onChange({ ...choice, to: day })}
          />
        </Field>
      )}
    </div>
  )
}

interface ChoiceProps {
  label: string
  value: string
  /**
   * The value doubles as the option's key, so it must be unique within a list.
   */
  items: readonly (readonly [value: string, label: string])[]
  onChange(value: string): void
}

const Choice = ({ label, value, items, onChange }: ChoiceProps) => (
  <Field label={label}>
    <NativeSelect value={value} onChange={onChange}>
      {items.map(([id, text]) => (
        <option key={id} value={id}>
          {text}
        </option>
      ))}
    </NativeSelect>
  </Field>
)
