/*
 * Edits values that are picked from a field's choices, one with SelectEditor or several with
 * MultiEditor. Both get their list from useChoices, which also lets people add a choice when the
 * caller passes `addOption`. A single pick updates the draft and commits it right away, while
 * toggling chips changes the draft only.
 */
import { Check, Plus } from 'lucide-react'
import { useState } from 'react'
import { FilterChip } from '../../ui/form/filter-chip'
import { NativeSelect } from '../../ui/form/native-select'
import { ADD_OWN_VALUE, useAddOwnOption } from '../../ui/form/use-add-own-option'
import { FORM_ENTRY } from '../../ui/input'
import type { FieldEditorProps } from './field-editor-props'

/** Picking an entry saves it. */
export function SelectEditor(props: FieldEditorProps) {
  const { f, draft, setDraft, onCommit, id } = props
  // The choice is passed to onCommit directly, since the draft in props doesn't change until the
  // next render.
  const choose = (choice: string) => {
    setDraft(choice)
    onCommit?.(choice)
  }
  const { choices, own } = useChoices(props, choose)
  // A value that has left the choices gets an option of its own, so the select can still show it.
  const chosen = String(draft)
  return (
    <>
      <NativeSelect
        id={id}
        aria-label={f.label}
        aria-required={f.required}
        value={chosen}
        onChange={value => own.pick(value) || choose(value)}
        className={FORM_ENTRY}
      >
        <option value="">{f.required ? 'Choose…' : 'Not added'}</option>
        {chosen && !choices.includes(chosen) && <option value={chosen}>{chosen} (no longer a choice)</option>}
        {choices.map(choice => (
          <option key={choice}>{choice}</option>
        ))}
        {own.option}
      </NativeSelect>
      {own.editor}
    </>
  )
}

export function MultiEditor(props: FieldEditorProps) {
  const { f, draft, setDraft, id } = props
  // Turns either form of draft into a list: 'A' becomes ['A'], and ['A', 'B'] stays as it is.
  const chosen = [draft].flat()
  const { choices, own } = useChoices(props, choice => setDraft([...chosen, choice]))
  // Switching on filters `choices` rather than appending, so the result follows their order: with
  // A, B, C on offer and C chosen, clicking A gives A, C. Switching off just leaves the choice
  // out.
  const toggle = (choice: string) =>
    setDraft(
      chosen.includes(choice)
        ? chosen.filter(other => other !== choice)
        : choices.filter(other => other === choice || chosen.includes(other)),
    )
  return (
    <>
      <div id={id} role="group" aria-label={f.label} className="flex flex-wrap gap-1.5">
        {choices.map(choice => (
          <FilterChip key={choice} on={chosen.includes(choice)} onClick={() => toggle(choice)}>
            {chosen.includes(choice) && <Check className="size-3.5" aria-hidden="true" />}
            {choice}
          </FilterChip>
        ))}
        {own.option && !own.open && (
          <button
            type="button"
            onKeyDown={event => event.key === 'Enter' && event.stopPropagation()}
            onClick={() => own.pick(ADD_OWN_VALUE)}
            className="hit inline-flex h-8 items-center gap-1 rounded-full border border-line-strong border-dashed px-3 text-compact text-muted hover:bg-hover"
          >
            <Plus className="size-3.5" aria-hidden="true" />
            Add your own
          </button>
        )}
      </div>
      {own.editor}
    </>
  )
}

/** The field's choices with those added here, which its definition doesn't know yet. */
function useChoices({ f, addOption }: FieldEditorProps, onAdded: (choice: string) => void) {
  // Remembers additions locally so that they show before the field's definition includes them.
  const [added, setAdded] = useState<string[]>([])
  const own = useAddOwnOption<string>({
    what: 'choice',
    enabled: Boolean(addOption),
    // The answer of addOption is used rather than the typed text, as it may be kept in another
    // form.
    add: async text => (await addOption?.(text)) ?? text,
    onAdded(choice) {
      setAdded([...added, choice])
      onAdded(choice)
    },
  })
  // The Set drops repeats once the definition catches up: options A, B with B added still give A,
  // B.
  return { choices: [...new Set([...f.options, ...added])], own }
}
