/*
 * Edits the details that a letter asks for: their label, type, choices and whether they may stay
 * blank. The list belongs to the parent, and a change goes up as a new array. AskedDetail reports
 * just the fields that changed, and AskedDetails merges them into the ask with that key. Choices
 * is the one part with text of its own.
 */
import { Trash2 } from 'lucide-react'
import { useId, useState } from 'react'
import { ASK_TYPES, type LetterAsk } from '../../../../model/letters/letter'
import { withNewAsk } from '../../../../model/letters/template-draft'
import { listed } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { Checkbox } from '../../../ui/checkbox'
import { FormInput } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { NativeSelect } from '../../../ui/form/native-select'
import { StepSection } from '../../../ui/step-section'

interface AskedDetailsProps {
  asks: LetterAsk[]
  onChange(asks: LetterAsk[]): void
}

/** What whoever makes the letter has to tell. */
export function AskedDetails({ asks, onChange }: AskedDetailsProps) {
  // Finds the ask by its key, so keys have to be unique: two alike would change, and be removed,
  // together. A new label leaves the key alone, so a {key} already in the wording still points to
  // the same detail.
  const change = (key: string, changes: Partial<LetterAsk>) =>
    onChange(asks.map(ask => (ask.key === key ? { ...ask, ...changes } : ask)))
  return (
    <StepSection
      title="Asked when it's made"
      hint="Details only a person can give (dates, a destination). Each shows in the editor's Detail list. A detail typed as {like this} that isn't known becomes one."
      aside={<LinkButton onClick={() => onChange(withNewAsk(asks))}>Add</LinkButton>}
    >
      {asks.map(ask => (
        <AskedDetail
          key={ask.key}
          ask={ask}
          onChange={changes => change(ask.key, changes)}
          onRemove={() => onChange(asks.filter(({ key }) => key !== ask.key))}
        />
      ))}
    </StepSection>
  )
}

interface AskedDetailProps {
  ask: LetterAsk
  /**
   * Just the changed fields; the others stay as they are.
   */
  onChange(changes: Partial<LetterAsk>): void
  onRemove(): void
}

function AskedDetail({ ask, onChange, onRemove }: AskedDetailProps) {
  // An ask may come without choices or the optional mark. The empty list lets a detail that was
  // just turned into a choice start with a blank Choices field.
  const { key, label, type, options = [], optional = false } = ask
  // Ties the label to its own checkbox, as several details stand on one page.
  const optionalId = useId()
  return (
    <div className="grid gap-2.5 rounded-md border border-line p-3">
      <FormInput aria-label="Detail" maxLength={80} value={label} onChange={label => onChange({ label })} />
      <div className="flex gap-2">
        <div className="grow">
          <NativeSelect
            aria-label={`Type of ${label}`}
            value={type}
            onChange={next => onChange(typed(next as LetterAsk['type'], options))}
          >
            {Object.entries(ASK_TYPES).map(([id, name]) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </NativeSelect>
        </div>
        <Button variant="ghost" size="icon" aria-label={`Remove ${label}`} onClick={onRemove}>
          <Trash2 />
        </Button>
      </div>
      {type === 'select' && <Choices options={options} onChange={options => onChange({ options })} />}
      <div className="flex items-center gap-2 text-compact">
        <Checkbox
          id={optionalId}
          checked={optional}
          onCheckedChange={checked => onChange({ optional: checked === true })}
        />
        <label htmlFor={optionalId} className="min-w-0 grow">
          Optional: left blank, its sentence is left out
        </label>
        <code className="max-w-1/2 shrink-0 break-all text-muted text-xs">{`{${key}}`}</code>
      </div>
    </div>
  )
}

/** Only a choice has choices. */
const typed = (type: LetterAsk['type'], options: string[]): Partial<LetterAsk> => ({
  type,
  options: type === 'select' ? options : undefined,
})

/** Keeps the typed text, in which a comma may still wait for its choice. */
function Choices({ options, onChange }: { options: string[]; onChange(options: string[]): void }) {
  // Read from the options once, when the field appears. It appears only for a choice, and changing
  // to another type clears the options: 'A, B' turned into another type and back starts blank.
  const [text, setText] = useState(options.join(', '))
  return (
    <FormInput
      aria-label="Choices"
      placeholder="Choices, separated by commas"
      value={text}
      onChange={typed => {
        // The field shows this text and not the options joined again, which could change it under
        // the cursor.
        setText(typed)
        // The parent gets the list on each change, so the preview and Save have it without leaving
        // the field first.
        onChange(listed(typed))
      }}
    />
  )
}
