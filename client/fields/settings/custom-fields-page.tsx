/*
 * Lets permitted roles edit custom fields as drafts and shows everyone else an explanation. One
 * request per kind of record loads its definitions, which become drafts and feed the editor state
 * that Editor creates. Editor shares that state through context, and the header buttons, tabs,
 * columns, type picker and save bar read it from there, so they have to be rendered inside its
 * provider. Edits stay in the drafts until they are saved.
 */
import { ChevronDown, Plus } from 'lucide-react'
import { outranks } from '../../../model/access'
import type { FieldEntity } from '../../../model/fields/custom-field'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { LoadErrorBlock } from '../../ui/form/load-error-block'
import { LoadingBlock } from '../../ui/form/loading-block'
import { useLeaveGuard } from '../../ui/leave-guard'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { EditingColumns } from './editing-columns'
import { FIELD_EXAMPLE_SETS, labelsOf } from './example-sets'
import { draftOf } from './field-drafts'
import { FieldTypePicker } from './field-type-picker'
import { SaveBar } from './save-bar'
import './tour'
import { type FieldDrafts, FieldsEditorContext, useEditorState, useFieldsEditor } from './use-fields-editor'

/**
 * Spread into both the error view and the editor, so the heading is the same whether or not
 * loading succeeds.
 */
const ABOUT = { title: 'Custom fields', desc: 'What your business tracks about people and leads.' }

/** Where owners and People admins decide what everyone fills in about each record. */
export function CustomFieldsPage() {
  const { role } = useApp()
  // The check sits above LoadedPage so that for other roles it never mounts and no definitions are
  // requested.
  if (outranks(role, 'admin')) return <LoadedPage />
  return (
    <Page width="read">
      <EmptyState
        title="Only owners and the People admin can change custom fields"
        body="Custom fields decide what everyone fills in about people and leads. Ask an owner if you need a new one."
      />
    </Page>
  )
}

function LoadedPage() {
  // Without auth, or without fields in its boot data, the list is empty and loadDrafts sends no
  // request.
  const entities = useAuth()?.boot.fields ?? []
  const { data, error, reload } = useLoaded(() => loadDrafts(entities), [], { live: false })
  // data is tested before error: once there are drafts, the editor stays mounted even if an error
  // is set as well. The error block, with its retry, appears only while there is nothing to edit.
  return (
    <Page width="dash">
      {data ? (
        <Editor drafts={data} />
      ) : error ? (
        <>
          <PageHeader {...ABOUT} />
          <LoadErrorBlock error={error} retry={reload} />
        </>
      ) : (
        <LoadingBlock label="Loading custom fields" />
      )}
    </Page>
  )
}

/**
 * The requests start together and are awaited as one. For ['person', 'lead'] the result is an
 * object with a draft under person and another under lead.
 */
async function loadDrafts(entities: FieldEntity[]): Promise<FieldDrafts> {
  const loaded = entities.map(async entity => {
    const { defs } = await rpc('fields.defs', entity)
    // The tuple type lets Object.fromEntries see a key and a draft; as a plain array its result
    // would lose its type.
    return [entity, draftOf(defs)] as const
  })
  // One failed request rejects the whole load, so the editor never opens with one kind of record
  // missing.
  return Object.fromEntries(await Promise.all(loaded))
}

/**
 * Keyed by FieldEntity, so a new kind of record doesn't compile until it has its own text here.
 */
const FIRST_USE: Record<FieldEntity, { title: string; body: string }> = {
  person: {
    title: 'No custom fields for people yet',
    body: "Add the things your business tracks that VexoKX doesn't, like a uniform size or a shift. Nothing shows to your team until you save.",
  },
  lead: {
    title: 'No custom fields for leads yet',
    body: "Add the things your business tracks that VexoKX doesn't, like a budget or a preferred area. Nothing shows to your team until you save.",
  },
}

/**
 * The save bar also stays while saving is true, even if the draft no longer differs. On first use
 * the header has no buttons, because the empty state brings its own.
 */
function Editor({ drafts }: { drafts: FieldDrafts }) {
  const editor = useEditorState(drafts)
  const { entity, entities, draft, saving, isChanged } = editor
  // Asks about all the entities, not just the open tab, so leaving is also guarded when the
  // unsaved change is on the other one.
  useLeaveGuard(entities.some(isChanged))
  // draft.fields also holds archived fields. Someone who archived everything therefore still gets
  // the columns and not the first-use text.
  const isFirstUse = !draft.fields.length && !isChanged()
  return (
    <FieldsEditorContext value={editor}>
      <PageHeader
        {...ABOUT}
        info="They show on every profile or lead, and anyone allowed to change that record can fill them in."
        actions={
          !isFirstUse && (
            <>
              <ExamplesMenu />
              <AddFieldButton />
            </>
          )
        }
      />
      {entities.length > 1 && <EntityTabs />}
      {isFirstUse ? <EmptyState {...FIRST_USE[entity]} action={<AddFieldButton />} /> : <EditingColumns />}
      <FieldTypePicker />
      {(isChanged() || saving) && <SaveBar />}
    </FieldsEditorContext>
  )
}

/**
 * Stands in the header or in the empty state; isFirstUse makes sure it is never in both.
 */
function AddFieldButton() {
  const { pick } = useFieldsEditor()
  return (
    <Button data-tour="cf-add" onClick={() => pick('add')}>
      <Plus />
      Add a field
    </Button>
  )
}

/**
 * Offers the sets made for the open tab: with lead these are the real estate and e-commerce ones,
 * with person the other four.
 */
function ExamplesMenu() {
  const { entity, takeExample } = useFieldsEditor()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="outline" data-tour="cf-examples">
          Examples
          <ChevronDown />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" className="max-w-80">
        <DropdownMenuLabel>Start from an example</DropdownMenuLabel>
        {FIELD_EXAMPLE_SETS.filter(set => set.entity === entity).map(set => (
          <DropdownMenuItem key={set.id} onSelect={() => takeExample(set)} className="items-start">
            <set.icon className="mt-0.5" />
            <span>
              {set.name}
              <span className="block text-muted text-xs">{labelsOf(set)}</span>
            </span>
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

const TAB_LABELS: Record<FieldEntity, string> = { person: 'People', lead: 'Leads' }

function EntityTabs() {
  // The dot marks a changed tab that isn't open; for the open one the save bar already tells.
  // After editing a lead field and switching to People, Leads carries the dot. The cast in
  // onChange holds because the tab ids are taken from entities.
  const { entity, entities, countOf, isChanged, show } = useFieldsEditor()
  return (
    <div data-tour="cf-tabs" className="mb-6">
      <Tabs
        label="Fields for"
        value={entity}
        onChange={id => show(id as FieldEntity)}
        tabs={entities.map(id => ({
          id,
          count: countOf(id),
          label: (
            <>
              {TAB_LABELS[id]}
              {id !== entity && isChanged(id) && (
                <span className="size-1.5 rounded-full bg-violet">
                  <span className="sr-only">, unsaved changes</span>
                </span>
              )}
            </>
          ),
        }))}
      />
    </div>
  )
}
