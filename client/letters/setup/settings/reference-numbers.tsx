/*
 * Edits how a reference is put together, with an example that follows the typing, and lets a
 * company set the next number for one kind of letter. ReferenceNumbers keeps no state: a change in
 * a field makes a complete new style for the parent, which comes back as a prop and redraws the
 * example. PaperNumbering keeps its own choice and number and sends them itself, apart from the
 * dialog's Save.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LetterTemplate, ReferenceStyle } from '../../../../model/letters/letter'
import { exampleReference } from '../../../../model/letters/reference'
import { codeText } from '../../../../model/letters/template-draft'
import { rpc } from '../../../core/rpc'
import { ActionButton } from '../../../ui/form/action-button'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { useStep } from '../../../ui/form/use-saving'
import { SettingsBlock } from './settings-block'

interface ReferenceNumbersProps {
  refStyle: ReferenceStyle
  /**
   * Gets the complete style, not just the field that changed.
   */
  onChange(refStyle: ReferenceStyle): void
  templates: LetterTemplate[]
}

export function ReferenceNumbers({ refStyle, onChange, templates }: ReferenceNumbersProps) {
  const { pattern, co, digits } = refStyle
  // Starts from the current style, so typing a pattern keeps the company and the digits.
  const set = (changes: Partial<ReferenceStyle>) => onChange({ ...refStyle, ...changes })
  return (
    <SettingsBlock
      title="Reference numbers"
      text="Every document gets its own, never used twice. Each kind of letter counts on its own, from 1 each year (with {TYPE} and {YYYY} in the pattern)."
    >
      <Field
        label="Pattern"
        hint="{CO} {TYPE} {YYYY} {MM} {SEQ}"
        error={
          pattern.includes('{SEQ}') ? undefined : 'Without {SEQ}, two letters would get the same number.'
        }
      >
        <FormInput value={pattern} maxLength={80} onChange={pattern => set({ pattern })} />
      </Field>
      <div className="grid grid-cols-[1fr_96px] gap-3">
        <Field label="Company">
          <FormInput value={co} onChange={typed => set({ co: codeText(typed, LONGEST_COMPANY) })} />
        </Field>
        <Field label="Digits">
          <FormInput
            inputMode="numeric"
            value={String(digits)}
            // so that the next digit takes the place of this one
            onFocus={event => event.target.select()}
            onChange={typed => set({ digits: digitsIn(typed) })}
          />
        </Field>
      </div>
      <p className="text-compact text-muted">
        A first NOC looks like <b className="font-medium text-foreground">{exampleReference(refStyle)}</b>
      </p>
      <PaperNumbering templates={templates.filter(({ hidden }) => !hidden)} />
    </SettingsBlock>
  )
}

/**
 * The limit given to codeText as the company is typed. It may stand below the component, since it
 * is read only on a change, when the module has long run.
 */
const LONGEST_COMPANY = 12

/**
 * Drops whatever isn't a digit, then keeps the result from 1 to 6. An empty field or a 0 becomes 1
 * through the fallback, '4a' gives 4 and '12' gives 6. The field is therefore never blank: a 5
 * typed behind a 4 would read as 45 and end up as 6, which is why its text is selected on focus.
 */
const digitsIn = (typed: string) => Math.min(Math.max(Number(typed.replaceAll(/\D/g, '')) || 1, 1), 6)

/** Goes on with the numbers that a company gave on paper; kept at once. */
function PaperNumbering({ templates }: { templates: LetterTemplate[] }) {
  // The list arrives without the hidden templates, so the travel letter may be missing from it;
  // then the first one left is preselected. With no templates at all there is no first, and the
  // choice starts empty.
  const first = templates.find(({ key }) => key === 'noc-travel') ?? templates[0]
  const [chosen, setChosen] = useState(first?.key ?? '')
  // Kept as text rather than a number, so that it can be blank, which is what disables Set.
  const [next, setNext] = useState('')
  const { busy, step } = useStep()
  const seed = () =>
    step('seed', async () => {
      // The field lets through at most six digits, so this is a whole number: '0042' goes out as
      // 42. The toast shows the number from the answer, not the typed one.
      const answer = await rpc('docs.refs.seed', chosen, Number(next))
      toast.success(`The next one is ${answer.next}.`)
      // Reached only when the request succeeds; after a failure the typed number is still there to
      // try again.
      setNext('')
    })
  return (
    <div className="border-line border-t pt-3">
      <p className="font-medium text-compact">Carry on your paper numbering</p>
      <p className="text-compact text-muted">For one kind of letter, this year. It saves at once.</p>
      <div className="mt-2 flex gap-2">
        <div className="min-w-0 grow">
          <NativeSelect aria-label="Kind of letter" value={chosen} onChange={setChosen}>
            {templates.map(({ key, name }) => (
              <option key={key} value={key}>
                {name}
              </option>
            ))}
          </NativeSelect>
        </div>
        <FormInput
          aria-label="Next no."
          placeholder="Next no."
          inputMode="numeric"
          className="w-24 shrink-0"
          value={next}
          onChange={typed => setNext(typed.replaceAll(/\D/g, '').slice(0, 6))}
          onKeyDown={event => {
            // Enter in here isn't the dialog's Save
            if (event.key !== 'Enter') return
            // Comes before the check for a number, so Enter in a blank field does nothing rather
            // than submit the form around it.
            event.preventDefault()
            if (next) void seed()
          }}
        />
        <ActionButton className="h-10" disabled={!next || Boolean(busy)} onClick={seed}>
          Set
        </ActionButton>
      </div>
    </div>
  )
}
