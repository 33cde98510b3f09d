/*
 * Shows one project as a page, with its header and menu, the archived notice, the head, and tabs
 * for overview and items. The id and the tab come from the page params, so switching tabs or
 * opening a milestone means setting new params. useProjects gives the shared data and useProject
 * the project with its save and refresh, which are handed down to the menu, overview and editor.
 * Until all of it is there, a skeleton or an error takes the place of the page.
 */
import { ChevronLeft } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import { findById } from '../../core/find-by-id'
import { usePresence } from '../../core/presence'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { PresenceAvatars } from '../../ui/presence'
import { RecordTitle } from '../../ui/record-title'
import { Skeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { TourButton } from '../../ui/tour-button'
import { useProjects } from '../data/use-projects'
import { ColorSquare } from '../glyphs/color-square'
import { ItemRowsSkeleton } from '../glyphs/item-rows-skeleton'
import { itemsParams } from '../lib/view-params'
import type { ProjectsPageProps } from '../pages'
import { ProjectEditor } from './project-editor'
import { ProjectHead } from './project-head'
import { ProjectItems } from './project-items'
import { ProjectMenu } from './project-menu'
import { ProjectOverview } from './project-overview'
import { useProject } from './use-project'

export function ProjectPage({ params, setParams }: ProjectsPageProps) {
  // Without an id in the params the hooks below still need a string, hence the empty default.
  const { id = '', tab } = params
  const { boot, issues } = useProjects()
  const { back } = useApp()
  const { project, error, reload, refresh, save } = useProject(id)
  const presence = usePresence(`project:${id}`)
  const [isEditing, setEditing] = useState(false)
  // Shared by the back buttons, by archiving and by deletion, so they all end in the same way.
  // 'projects.list' names the page to go to.
  const leave = () => back('projects.list')

  // Tested before the missing data: after a failed load there may be no project, and the skeleton
  // would then stay in place of the error. Both early returns come after the hooks, which React
  // needs to run in the same order on each render.
  if (error)
    return (
      <>
        <ErrorState title="Couldn't open this project" error={error} retry={reload} />
        <p className="text-center">
          <Button variant="outline" onClick={leave}>
            Back
          </Button>
        </p>
      </>
    )
  if (!boot || !project || !issues) return <Coming />

  // The entry in the shared list comes first, and the project's own flag counts only when the list
  // has no such entry or flag. With ?? a false from the list is kept; || would pass over it and
  // take the project's flag.
  const isArchived = findById(boot.projects, id)?.archived ?? project.archived
  // Serves both directions. Archiving saves, shows the toast and leaves; restoring saves and stays
  // on the page.
  const archive = async (archived: boolean) => {
    // The save comes first in the test, so it runs in both cases. A save that gives false ends
    // here, without a toast and without leaving.
    if (!(await save({ archived })) || !archived) return
    toast.success('Archived. Find it under Projects › Archived.')
    leave()
  }
  // Opens the items tab narrowed to one milestone. The params are built anew and not spread from
  // the old ones, so filters set earlier don't mix in. done comes after the view and so wins over
  // a value from it; 'all' is there to let finished items show as well.
  const seeMilestone = (milestone: string) => {
    const view = itemsParams({ conds: [{ f: 'milestone', op: 'is', v: [milestone] }] })
    setParams({ id, tab: 'items', ...view, done: 'all' })
  }
  // A tab value other than 'items' counts as the overview. Going to the items keeps the other
  // params, while going back to the overview keeps just the id and so drops the filters.
  // ProjectItems is mounted for its tab alone; the overview is merely hidden, which keeps a
  // half-written update or an open milestone form alive.
  return (
    <>
      <RecordTitle t={project.name} />
      <header className="mb-4 flex min-h-9 items-center gap-2">
        <Button size="sm" variant="ghost" className="-ml-2 px-2 max-sm:hidden" onClick={leave}>
          <ChevronLeft /> Back
        </Button>
        <ColorSquare color={project.color} className="size-4" />
        <h1 data-hero-to="" data-vexo-outside="" className="min-w-0 font-semibold text-xl tracking-[-0.01em]">
          {project.name}
        </h1>
        <TourButton compact />
        <PresenceAvatars people={presence.people} />
        <span className="ml-auto shrink-0">
          {project.canManage ? (
            <ProjectMenu
              project={project}
              isArchived={isArchived}
              onEdit={() => setEditing(true)}
              onMark={status => void save({ status })}
              onArchive={archive}
              onDeleted={leave}
            />
          ) : (
            <span className="text-muted text-xs max-sm:hidden">
              Its lead, the team lead or an owner changes it
            </span>
          )}
        </span>
      </header>
      {isArchived && (
        <p className="mb-4 flex items-center gap-2 rounded-md bg-surface px-3 py-2 text-sm">
          This project is archived. It doesn't show in lists.
          {project.canManage && <LinkButton onClick={() => void archive(false)}>Restore</LinkButton>}
        </p>
      )}
      <ProjectHead boot={boot} project={project} />
      <div data-tour="pp-tabs" className="mt-6 mb-5">
        <Tabs
          variant="underline"
          label="Project"
          value={tab === 'items' ? 'items' : 'overview'}
          onChange={next => setParams(next === 'items' ? { ...params, tab: 'items' } : { id })}
          tabs={[
            { id: 'overview', label: 'Overview' },
            { id: 'items', label: `Items · ${project.total}` },
          ]}
        />
      </div>
      {tab === 'items' && (
        <ProjectItems boot={boot} issues={issues} project={project} params={params} setParams={setParams} />
      )}
      {/* stays, so that somebody can look at the items and go on with an update */}
      <div hidden={tab === 'items'}>
        <ProjectOverview
          boot={boot}
          project={project}
          refresh={refresh}
          onSave={save}
          onMilestone={seeMilestone}
        />
      </div>
      {isEditing && (
        <ProjectEditor
          boot={boot}
          project={project}
          onClose={() => setEditing(false)}
          onDone={() => void refresh()}
        />
      )}
    </>
  )
}

/**
 * Roughly follows the page's layout of title, head and item rows, so that less jumps when the data
 * arrives.
 */
const Coming = () => (
  <div aria-busy="true" className="grid gap-5">
    <Skeleton className="h-7 w-1/2" />
    <Skeleton className="h-32 rounded-lg" />
    <ItemRowsSkeleton n={5} />
  </div>
)
