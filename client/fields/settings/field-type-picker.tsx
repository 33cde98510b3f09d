/*
 * Shows one dialog for two jobs, adding a field or changing the type of the selected one. The
 * editor's `picking` decides whether it is open and which job it does, and closing it sets that
 * back to undefined. Clicking a card hands the type or the example set to the editor, which closes
 * the dialog itself, so the cards only report the click.
 */
import type { ReactNode } from 'react'
import { FormModal } from '../../ui/form/form-modal'
import { FIELD_TYPES } from '../field-types'
import { FIELD_EXAMPLE_SETS, labelsOf } from './example-sets'
import { FieldTypeIcon } from './field-type-icon'
import { useFieldsEditor } from './use-fields-editor'

export function FieldTypePicker() {
  const { entity, picking, pick, add, changeType, takeExample } = useFieldsEditor()
  // Sets belong to one kind of record, so only those for the entity on show are offered, and none
  // while a type is being changed.
  const examples = picking === 'add' ? FIELD_EXAMPLE_SETS.filter(set => set.entity === entity) : []
  // When nothing is being picked this falls to `add`, which has no effect as the dialog is closed
  // then.
  const choose = picking === 'change' ? changeType : add
  return (
    <FormModal
      open={Boolean(picking)}
      onClose={() => pick(undefined)}
      title={picking === 'change' ? 'Change the type' : 'Add a field'}
      desc="What kind of answer does it hold?"
      wide
    >
      <div className="grid grid-cols-2 gap-2 sm:grid-cols-3">
        {FIELD_TYPES.map(({ t, label, example }) => (
          <PickCard
            key={t}
            icon={<FieldTypeIcon type={t} />}
            title={label}
            line={example}
            onClick={() => choose(t)}
          />
        ))}
      </div>
      {examples.length > 0 && (
        <section>
          <h3 className="mb-2 font-medium text-compact">Or start from an example</h3>
          <div className="grid gap-2 sm:grid-cols-2">
            {examples.map(set => (
              <PickCard
                key={set.id}
                icon={<set.icon className="size-5 text-muted" aria-hidden="true" />}
                title={set.name}
                line={labelsOf(set)}
                onClick={() => takeExample(set)}
              />
            ))}
          </div>
        </section>
      )}
    </FormModal>
  )
}

interface PickCardProps {
  icon: ReactNode
  title: string
  line: string
  onClick(): void
}

/**
 * Serves both the types and the example sets, which differ only in icon and texts.
 */
const PickCard = ({ icon, title, line, onClick }: PickCardProps) => (
  <button
    type="button"
    onClick={onClick}
    className="no-hit flex flex-col items-start gap-2 rounded-lg border border-line p-3 text-left transition-colors hover:border-line-strong hover:bg-hover"
  >
    {icon}
    <span className="min-w-0 max-w-full">
      <span className="block font-medium text-sm">{title}</span>
      <span className="block break-words text-muted text-xs">{line}</span>
    </span>
  </button>
)
