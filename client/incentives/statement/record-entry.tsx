/*
 * A small form for recording a score or a count against one of the statement's inputs. The chosen
 * input decides the labels, the target shown and which scheme and part the entry is saved under.
 * After saving, the returned statement goes to `onChange`, and value and note are cleared while
 * the chosen input stays, ready for the next entry.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { useSaving } from '../../ui/form/use-saving'
import { FORM_ENTRY } from '../../ui/input'
import type { EntriesProps } from './entries-props'

/** A line in which a score, or how often something happened, is written down. */
export function RecordEntry({ statement: { id, month, inputs }, onChange }: EntriesProps) {
  const [chosen, setChosen] = useState('')
  const [value, setValue] = useState<number>()
  const [note, setNote] = useState('')
  const { busy, error, save } = useSaving()
  // Nothing is chosen at first, so the first input applies. The same fallback helps when a new
  // statement no longer has the chosen one. With no inputs there is nothing to record and the form
  // is left out; that return must stay below the hooks, which have to run on each render.
  const input = inputs.find(input => keyOf(input) === chosen) ?? inputs[0]
  if (!input) return null
  const { kind, scheme, part, target } = input
  const isEvent = kind === 'event'

  const record = (value: number) =>
    save(
      () => rpc('inc.entry.save', { month, name: id, kind, scheme, part, value, note }),
      statement => {
        onChange(statement)
        setValue(undefined)
        setNote('')
        toast.success('Recorded')
      },
    )
  return (
    <form
      noValidate
      data-tour="st-scores"
      className="grid items-end gap-3 p-4 sm:grid-cols-[minmax(0,1.3fr)_8rem_minmax(0,1fr)_auto]"
      onSubmit={event => {
        event.preventDefault()
        // Compares with undefined because 0 is a real score and must be recordable.
        if (value !== undefined && !busy) record(value)
      }}
    >
      <Field label="What">
        <NativeSelect className={FORM_ENTRY} value={keyOf(input)} onChange={setChosen}>
          {inputs.map(input => (
            <option key={keyOf(input)} value={keyOf(input)}>
              {input.name} ({input.schemeName})
            </option>
          ))}
        </NativeSelect>
      </Field>
      <Field label={(isEvent ? 'How many' : 'Score') + (target === undefined ? '' : ` (target ${target})`)}>
        <NumberInput className="h-11 sm:h-10" value={value} onChange={setValue} />
      </Field>
      <Field label="Note">
        <FormInput
          maxLength={500}
          value={note}
          onChange={setNote}
          placeholder={isEvent ? 'Which milestone or person' : 'Source, e.g. survey'}
        />
      </Field>
      <Button type="submit" className="h-11 sm:h-10" disabled={busy || value === undefined}>
        Record
      </Button>
      <div className="empty:hidden sm:col-span-full">
        <FormError error={error} />
      </div>
    </form>
  )
}

/**
 * A part is told apart by its scheme as well: part `a` of scheme `s1` gives `s1.a`, so the same
 * part name in two schemes makes two options.
 */
const keyOf = ({ scheme, part }: { scheme: string; part: string }) => `${scheme}.${part}`
