/*
 * Shows the draft fields under their section names and turns the selected one into a working
 * input. The fields come from the shared editor; with one selected, the list narrows to that
 * field's section. What is typed while trying a field stays in the local state of TriedField and
 * never reaches the shared draft, so trying a field can't count as a change to save.
 */
import { useState } from 'react'
import { hasChoices } from '../../../model/fields/custom-field'
import { formatFieldValue } from '../../../model/fields/field-value'
import { inUse } from '../../../model/fields/limits'
import { groupBy } from '../../../model/group-by'
import { Badge } from '../../ui/badge'
import { TitledCard } from '../../ui/titled-card'
import { fromFieldDraft, toFieldDraft } from '../values/field-draft'
import { FieldValueEditor } from '../values/field-value-editor'
import { FieldValueView } from '../values/field-value-view'
import type { DraftField } from './field-drafts'
import { useFieldsEditor } from './use-fields-editor'

/** The fields as the company's people will see them; the selected one can be tried. */
export function FieldPreview() {
  const { entity, draft, selected } = useFieldsEditor()
  // With nothing selected each field in use is shown; selecting one keeps its neighbours from the
  // same section, so it is still seen in context.
  const fields = inUse(draft.fields).filter(({ section }) => !selected || section === selected.section)
  const where = entity === 'person' ? "On a person's profile" : 'On a lead'
  return (
    <TitledCard
      title="Preview"
      action={<span className="text-muted text-xs">{selected ? 'Try it. Nothing is saved.' : where}</span>}
    >
      {!fields.length && (
        <p className="text-muted text-sm">Fields you add show up here, as your team will see them.</p>
      )}
      <div className="grid gap-4">
        {[...groupBy(fields, ({ section }) => section)].map(([section, own]) => (
          <div key={section} className="grid gap-3">
            <h3 className="font-medium text-faint text-xs">{section}</h3>
            {own.map(field =>
              field.id === selected?.id ? (
                // what was tried belongs to the kind of answer
                <TriedField key={JSON.stringify([field.id, field.type, field.options])} field={field} />
              ) : (
                <div key={field.id} className="text-sm">
                  <p className="text-muted">{labelOf(field)}</p>
                  <FieldValueView f={field} />
                </div>
              ),
            )}
          </div>
        ))}
      </div>
    </TitledCard>
  )
}

function TriedField({ field }: { field: DraftField }) {
  // Read once, when the component mounts, and starts empty because no value is passed. The key
  // given by FieldPreview holds id, type and options, so changing one of these starts over, while
  // editing the label or help text keeps what was typed.
  const [draft, setDraft] = useState(toFieldDraft(field))
  // Blank input gives null, which mutes the badge for the leads list.
  const value = fromFieldDraft(field, draft)
  // A type with choices can't be tried until it has at least one option.
  const isReady = !hasChoices(field.type) || field.options.length > 0
  return (
    <div className="grid gap-1.5 text-sm">
      <p className="font-medium">{labelOf(field)}</p>
      {isReady ? (
        <FieldValueEditor f={field} draft={draft} setDraft={setDraft} />
      ) : (
        <p className="text-muted">Add a choice to try it.</p>
      )}
      {field.help && <p className="text-compact text-muted">{field.help}</p>}
      {field.listed && (
        <div className="mt-2 rounded-md border border-line p-3">
          <p className="mb-2 text-muted text-xs">On the leads list</p>
          <Badge className={value === null ? 'text-muted' : 'text-foreground'}>
            {formatFieldValue(field, value) || labelOf(field)}
          </Badge>
        </div>
      )}
    </div>
  )
}

/**
 * An unnamed required field reads "Name this field *".
 */
const labelOf = ({ label, required }: DraftField) => `${label || 'Name this field'}${required ? ' *' : ''}`
