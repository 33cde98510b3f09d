/*
 * Shows owners the page on which access is set, and everybody else a note to ask an owner. One
 * board from useAccess feeds the tabs, the person sheet and the dialogs, while work visibility is
 * loaded apart from it. Filters, ticks and whatever is opened are held here, above the tabs, so
 * they outlast a change of tab and one tab can lead into another. Changes made in the tabs and the
 * bulk dialog come back as a reload of the board; the sheet and NeedsYou go through save.
 */
import { Eye } from 'lucide-react'
import { useState } from 'react'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { LinkButton } from '../../ui/form/link-button'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Tabs } from '../../ui/tabs'
import './access-tour'
import { BulkAccessDialog, type BulkPick } from './bulk-access-dialog'
import { DepartmentsTab } from './departments/departments-tab'
import { type AccessFilters, NO_FILTERS } from './find-people'
import { NeedsYou } from './needs-you'
import { PeopleTab } from './people-tab'
import { PersonAccessSheet } from './person-access-sheet'
import { BUILTIN_ROLES } from './roles'
import { RolesTab } from './roles-tab'
import { useAccess } from './use-access'
import { ViewAsPicker } from './view-as-picker'
import { WorkVisibilityTab } from './visibility/work-visibility-tab'

const TITLE = 'Roles and access'

/** Where owners decide who can open and do what. */
export function AccessPage({ params }: PageProps) {
  // The hooks that load sit in OwnersPage, so for anybody else they never run. They couldn't
  // simply follow this return in the same component, as React needs the same hooks on each render.
  if (useApp().role === 'owner') return <OwnersPage tab={params.tab} />
  return (
    <Page width="read">
      <PageHeader title={TITLE} desc="Only owners can change who sees what. Ask an owner." />
    </Page>
  )
}

function OwnersPage({ tab = 'people' }: { tab: string | undefined }) {
  // Board and error can both be there. An error without a board takes the place of the content;
  // with one it is a line above it, and the board already loaded stays usable.
  const { board, error, reload, busyPerson, save } = useAccess()
  // Until this has data, the Work visibility tab and its panel are left out; the rest of the page
  // needs only the board.
  const { data: visibility, reload: reloadVisibility } = useLoaded(() => rpc('projects.visibility'))
  // The tab from the params is just the starting one: useState ignores a later value for as long
  // as the page stays mounted.
  const [view, setView] = useState(tab)
  const [filters, setFilters] = useState(NO_FILTERS)
  // Replaced by another set at each change and never altered in place, since React redraws only
  // for a new object.
  const [picks, setPicks] = useState<ReadonlySet<string>>(new Set())
  // An empty id stands for nobody: the sheet is rendered along with the board, and closing it sets
  // this back.
  const [opened, setOpened] = useState('')
  const [bulk, setBulk] = useState<BulkPick>()
  // An object, so that closed (undefined) differs from open with an empty role, which is what the
  // header's button asks for. The Roles tab opens it with a role already given.
  const [viewAs, setViewAs] = useState<{ role: string }>()

  // Leads from a department or a role to the people in it. It starts from NO_FILTERS, so what was
  // filtered before doesn't narrow the list: after a filter on role p1, { department: 'Sales' }
  // shows all of Sales and not just those on p1.
  const showPeople = (filter: Partial<AccessFilters>) => {
    setFilters({ ...NO_FILTERS, ...filter })
    setView('people')
  }

  return (
    <Page>
      <PageHeader
        title={TITLE}
        desc="Decide who sees what: for one person, a few people, or a whole department. Then view as them to check."
        info="Everyone sees only what their role, Leads and Compliance access allow; the rest is hidden from them, not just locked."
        actions={
          board && (
            <Button variant="outline" onClick={() => setViewAs({ role: '' })}>
              <Eye />
              View as…
            </Button>
          )
        }
      />
      {!board && <NotLoaded title="The team didn't load" rows={6} error={error} retry={reload} />}
      {board && (
        <>
          {error && (
            <p role="alert" className="mb-4 text-bad text-sm">
              {error} <LinkButton onClick={reload}>Try again</LinkButton>
            </p>
          )}
          <NeedsYou board={board} busyPerson={busyPerson} save={save} />
          <Tabs
            id="access-view"
            label="Show"
            className="mb-4"
            value={view}
            onChange={setView}
            tabs={[
              { id: 'people', label: 'People', count: board.people.length },
              { id: 'departments', label: 'Departments', count: board.departments.length },
              { id: 'roles', label: 'Roles', count: BUILTIN_ROLES.length + board.roles.profiles.length },
              ...(visibility
                ? [{ id: 'visibility', label: 'Work visibility', count: visibility.teams.length }]
                : []),
            ]}
          />
          {view === 'people' && (
            <PeopleTab
              board={board}
              filters={filters}
              onFilter={setFilters}
              picks={picks}
              onPick={setPicks}
              busyPerson={busyPerson}
              onOpen={setOpened}
              onSetAccess={setBulk}
            />
          )}
          {view === 'departments' && (
            <DepartmentsTab
              board={board}
              onChanged={reload}
              onSetAccess={setBulk}
              onSeePeople={department => showPeople({ department })}
            />
          )}
          {view === 'roles' && (
            <RolesTab
              board={board}
              onChanged={reload}
              onViewAs={role => setViewAs({ role })}
              onSeePeople={role => showPeople({ role })}
            />
          )}
          {view === 'visibility' && visibility && (
            <WorkVisibilityTab
              visibility={visibility}
              profiles={board.roles.profiles}
              onChanged={() => Promise.all([reloadVisibility(), reload()])}
            />
          )}
          <PersonAccessSheet
            board={board}
            teams={visibility?.teams}
            id={opened}
            busyPerson={busyPerson}
            save={save}
            onClose={() => setOpened('')}
          />
          <DialogFor value={bulk}>
            {(pick, open) => (
              <BulkAccessDialog
                open={open}
                {...pick}
                profiles={board.roles.profiles}
                onClose={() => setBulk(undefined)}
                onDone={() => {
                  // The ticks go along with the dialog, also where it was opened from the
                  // Departments tab. The reload isn't awaited, so the dialog closes first and the
                  // old board stays until the new one has come.
                  setBulk(undefined)
                  setPicks(new Set())
                  void reload()
                }}
              />
            )}
          </DialogFor>
          <DialogFor value={viewAs}>
            {({ role }, open) => (
              <ViewAsPicker open={open} board={board} role={role} onClose={() => setViewAs(undefined)} />
            )}
          </DialogFor>
        </>
      )}
    </Page>
  )
}
