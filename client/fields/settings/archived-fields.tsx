/*
 * Lists the archived fields of the draft in a fold below the others, each with a button to restore
 * it. It keeps no state: both the draft and restore come from useFieldsEditor, so a field leaves
 * this list when the draft no longer marks it as archived.
 */
import { Button } from '../../ui/button'
import { Disclosure } from '../../ui/form/disclosure'
import { FieldTypeIcon } from './field-type-icon'
import { useFieldsEditor } from './use-fields-editor'

export function ArchivedFields() {
  const { draft, restore } = useFieldsEditor()
  const archived = draft.fields.filter(field => field.archived)
  // With nothing archived, even the title of the fold is left out.
  if (!archived.length) return null
  return (
    <Disclosure
      className="mt-3"
      title={
        <>
          Archived <span className="num text-faint">{archived.length}</span>
        </>
      }
    >
      <ul>
        {archived.map(field => (
          <li key={field.id} className="flex items-center gap-2.5 py-1.5 text-sm">
            <FieldTypeIcon type={field.type} muted />
            <span className="min-w-0 grow truncate text-muted">{field.label || 'Name this field'}</span>
            <Button
              variant="outline"
              size="sm"
              aria-label={`Restore ${field.label}`}
              onClick={() => restore(field)}
            >
              Restore
            </Button>
          </li>
        ))}
      </ul>
      <p className="mt-1 text-muted text-xs">Archived fields keep their values.</p>
    </Disclosure>
  )
}
