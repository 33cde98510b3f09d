/*
 * Edits the selected field. The form keeps no copy of the values: each input calls change, the
 * shared draft takes it, and the new value returns through the field prop. That is why there is no
 * submit button, and why closing the form loses nothing. Local state is limited to whether the
 * name was empty at first and whether a new section is being named.
 */
import { Lock } from 'lucide-react'
import { type ReactNode, useEffect, useId, useState } from 'react'
import { hasChoices } from '../../../model/fields/custom-field'
import { LONGEST, MAX_LISTED_FIELDS } from '../../../model/fields/limits'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { NativeSelect } from '../../ui/form/native-select'
import { InfoTip } from '../../ui/info-tip'
import { FORM_ENTRY } from '../../ui/input'
import { Switch } from '../../ui/switch'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { FIELD_TYPES_BY_KEY } from '../field-types'
import { ChoicesEditor } from './choices-editor'
import { canList, type DraftField } from './field-drafts'
import { FieldTypeIcon } from './field-type-icon'
import { NewSectionForm } from './new-section-form'
import { useFieldsEditor } from './use-fields-editor'

/** Everything about the selected field; each change is the draft's at once. */
export function FieldForm({ field }: { field: DraftField }) {
  // change and drop are called without an id, so they rely on the editor's selection. field must
  // be the selected field, which is what both callers pass.
  const { entity, draft, mistakes, change, drop } = useFieldsEditor()
  // type shapes the rest of the form as well: hasChoices decides whether the choices editor is
  // there, and the part of the type's example before the first colon becomes the placeholder of
  // the name.
  const { label, type, help, required, listed, fresh } = field
  const form = useFocusHeir<HTMLElement>()
  // Settled once, at mount. If it followed label, emptying the name later would run the effect
  // again. The callers key the form by field id, so another field gets its own answer.
  const [isNameless] = useState(!label)
  // A field without a name gets the cursor in the form's first input straight away; one that has a
  // name leaves the focus alone.
  useEffect(() => {
    if (isNameless) form.current?.querySelector('input')?.focus()
  }, [isNameless, form])
  // Blocks switching on, never off. With two fields listed, which is the limit, a third finds its
  // switch disabled, while the two can still be switched off to make room.
  const full = !listed && !canList(draft.fields)

  return (
    <section
      ref={form}
      aria-label="Edit field"
      className="grid gap-4 lg:rounded-lg lg:border lg:border-line lg:bg-card lg:p-5"
    >
      <TypeHead field={field} />
      <Field label="Field name" error={mistakes[field.id]}>
        <FormInput
          value={label}
          onChange={text => change({ label: text })}
          maxLength={LONGEST.label}
          placeholder={FIELD_TYPES_BY_KEY[type].example.split(':')[0]}
        />
      </Field>
      {hasChoices(type) && (
        <ChoicesEditor options={field.options} onChange={options => change({ options })} />
      )}
      <SectionField section={field.section} />
      <Field label="Help text" optional>
        <FormInput
          value={help}
          onChange={text => change({ help: text })}
          maxLength={LONGEST.help}
          placeholder="Shown when someone fills it in"
        />
      </Field>
      <div className="divide-y divide-line rounded-lg border border-line">
        <FieldSwitchRow
          label="Required"
          tip='Shows "Needs filling in" until someone adds it, and it can’t be cleared.'
          on={required}
          onChange={on => change({ required: on })}
        />
        {entity === 'lead' && (
          <FieldSwitchRow
            label="Show on the leads list"
            tip={
              full
                ? `Up to ${MAX_LISTED_FIELDS} fields can show on the list. Switch one off first.`
                : 'A small chip under each lead, so callers see it at a glance.'
            }
            on={listed}
            disabled={full}
            onChange={on => change({ listed: on })}
          />
        )}
      </div>
      <footer className="flex items-center gap-3 text-muted text-xs">
        <span className="grow">{fresh ? 'Not saved yet.' : 'Archiving keeps every value.'}</span>
        <Button variant="ghost" size="sm" className="text-bad" onClick={drop}>
          {fresh ? 'Remove' : 'Archive'}
        </Button>
      </footer>
    </section>
  )
}

/**
 * Only a fresh field can change its type; a saved one shows the lock and the explanation.
 */
function TypeHead({ field: { type, fresh } }: { field: DraftField }) {
  const { pick } = useFieldsEditor()
  const { label, example } = FIELD_TYPES_BY_KEY[type]
  return (
    <header className="flex items-center gap-3">
      <FieldTypeIcon type={type} />
      <div className="min-w-0 grow">
        <p className="font-medium text-sm">{label}</p>
        <p className="truncate text-muted text-xs">{example}</p>
      </div>
      {fresh ? (
        <Button variant="outline" size="sm" onClick={() => pick('change')}>
          Change type
        </Button>
      ) : (
        <span className="flex shrink-0 items-center gap-1 text-muted text-xs">
          <Lock className="size-3.5" aria-hidden="true" />
          Type is fixed
          <InfoTip label="Why the type is fixed">
            A field's type can't change once saved. Archive it and add a new one.
          </InfoTip>
        </span>
      )}
    </header>
  )
}

/**
 * Shares the select with real section names, so it must not equal one. The leading NUL character
 * sets it apart: a section that is simply called "new" remains an ordinary choice.
 */
const NEW_SECTION = '\0new'

function SectionField({ section }: { section: string }) {
  const { draft, change, addSection } = useFieldsEditor()
  // While true, the select gives way to the name form. Closing that form brings the select back
  // with the section unchanged, unless a name was added.
  const [naming, setNaming] = useState(false)
  const id = useId()
  return (
    <div className="grid gap-1.5">
      <label htmlFor={id} className="font-medium text-compact">
        Section
      </label>
      {naming ? (
        <NewSectionForm
          placeholder="e.g. Family"
          onAdd={name => {
            // The section has to be in draft.sections for the field to have somewhere to go. The
            // select's options and the boxes of the list are built from that array, and a field
            // whose section isn't in it would appear under none of them.
            addSection(name)
            change({ section: name })
          }}
          onClose={() => setNaming(false)}
        />
      ) : (
        <NativeSelect
          id={id}
          value={section}
          onChange={value => (value === NEW_SECTION ? setNaming(true) : change({ section: value }))}
          className={FORM_ENTRY}
        >
          {draft.sections.map(name => (
            <option key={name}>{name}</option>
          ))}
          <option value={NEW_SECTION}>New section…</option>
        </NativeSelect>
      )}
    </div>
  )
}

/**
 * The row holds no state: on comes from the field, and onChange reports the wish for a new value.
 */
interface FieldSwitchRowProps {
  label: string
  tip: ReactNode
  on: boolean
  disabled?: boolean
  onChange(on: boolean): void
}

function FieldSwitchRow({ label, tip, on, disabled, onChange }: FieldSwitchRowProps) {
  // Ties the label to the switch, so a click on the text toggles it too. The tip stands outside
  // the label, so opening it doesn't toggle anything.
  const id = useId()
  return (
    <div className="flex items-center gap-1 px-3.5 py-2.5 text-sm">
      <label htmlFor={id}>{label}</label>
      <InfoTip label={`About ${label.toLowerCase()}`}>{tip}</InfoTip>
      <span className="grow" />
      <Switch id={id} checked={on} disabled={disabled} onCheckedChange={onChange} />
    </div>
  )
}
