/*
 * Shows one record's custom fields by section and decides who may change them. The outer component
 * keys the inner one by entity and id, so another record starts with no open row, draft or error
 * left from the last. The inner one reads through useRecordFields and hands that one store to each
 * editable row, which is how the rows agree on which of them is open. The same content then goes
 * into a card or a plain block.
 */
import { outranks } from '../../../model/access'
import type { CustomFieldDef, FieldEntity } from '../../../model/fields/custom-field'
import { inUse } from '../../../model/fields/limits'
import { groupBy } from '../../../model/group-by'
import { useApp } from '../../core/app-context'
import { RpcError } from '../../core/rpc'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import { Skeleton } from '../../ui/skeletons'
import { TitledCard } from '../../ui/titled-card'
import { useRecordFields } from './use-record-fields'
import { EditableValueRow, ValueRow } from './value-row'

interface CustomFieldsPanelProps {
  entity: FieldEntity
  /** the record's */
  id: string
  /**
   * On by default, but it can only take editing away: the service's canEdit has to agree.
   */
  editable?: boolean
  title?: string
  /** a card of its own, or a block for side columns */
  variant?: 'surface' | 'plain'
  className?: string
}

/** Whoever may not know of the record sees no panel. */
const HIDING = ['forbidden', 'notfound', 'unknown']

/** What the company's own fields say about a record, changed one at a time where they stand. */
export const CustomFieldsPanel = (props: CustomFieldsPanelProps) => (
  <RecordPanel key={`${props.entity}:${props.id}`} {...props} />
)

function RecordPanel({
  entity,
  id,
  editable = true,
  title = 'More details',
  variant = 'surface',
  className,
}: CustomFieldsPanelProps) {
  const { role, allows, go } = useApp()
  const fields = useRecordFields(entity, id)
  const { data, error, notLoaded } = fields
  // Both the rank and the access to the settings page are needed. An admin counts as outranking
  // "admin" here.
  const manages = outranks(role, 'admin') && allows('settings.fields')
  const settings = (label: string) => <LinkButton onClick={() => go('settings.fields')}>{label}</LinkButton>
  // Stands after the hooks, which React needs in the same order on each render. Other failures go
  // on and show their message.
  if (notLoaded instanceof RpcError && HIDING.includes(notLoaded.code)) return null

  // Before the data is in, this is empty too, so the note about no fields checks data as well as
  // the size.
  const sections = groupBy(inUse(data?.defs ?? []), ({ section }) => section)
  const isPlain = variant === 'plain'
  const row = (field: CustomFieldDef) =>
    editable && data?.canEdit ? (
      <EditableValueRow key={field.id} entity={entity} field={field} store={fields} manages={manages} />
    ) : (
      <ValueRow key={field.id} field={field} value={data?.values[field.id]} />
    )

  // A plain block with a single section leaves out its heading, as the block has a title already.
  // From two sections on, headings are shown and a wide container gets two columns.
  const content = (
    <>
      {!data && !error && (
        <div role="status" aria-busy="true" className="space-y-4 py-2">
          <span className="sr-only">Loading</span>
          <Skeleton className="h-3.5 w-3/5" />
          <Skeleton className="h-3.5 w-2/5" />
        </div>
      )}
      {error !== undefined && (
        <p role="alert" className="py-2 text-muted text-sm">
          {error}
        </p>
      )}
      {data && sections.size === 0 && (
        <p className="py-2 text-muted text-sm">No custom fields yet. {manages && settings('Add fields')}</p>
      )}
      <div className="@container">
        <div className={mergeClasses('grid gap-x-12 gap-y-3', sections.size > 1 && '@3xl:grid-cols-2')}>
          {[...sections].map(([section, own]) => (
            <div key={section}>
              {(!isPlain || sections.size > 1) && (
                <h3 className="py-1 font-medium text-faint text-xs">{section}</h3>
              )}
              <dl className="text-sm">{own.map(row)}</dl>
            </div>
          ))}
        </div>
      </div>
    </>
  )
  if (isPlain)
    return (
      <section className={mergeClasses('border-line border-t pt-5', className)}>
        <h2 className="mb-2 font-semibold text-base">{title}</h2>
        {content}
      </section>
    )
  // With no sections there is no action in the title, because the note inside the card already
  // offers the link to the settings.
  return (
    <TitledCard
      title={title}
      action={manages && sections.size > 0 && settings('Change fields')}
      className={className}
    >
      {content}
    </TitledCard>
  )
}
