/*
 * Shows the portfolio of projects one section at a time: active, finished or archived. What
 * useProjects has read is the shared source: ratedProjects picks and orders the projects of the
 * chosen section, and useGrowingList hands on the part to draw. Cards, timeline and archived rows
 * draw that part, while the strip above and the check for emptiness go by the whole section.
 * Opening a project leads to its own page, and restoring one saves it and reads the shared data
 * again, from which the sections are worked out anew.
 */
import { FolderKanban, Plus } from 'lucide-react'
import { type ReactNode, useMemo, useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Project } from '../../../model/projects/project'
import { useApp } from '../../core/app-context'
import { errorOr } from '../../core/error-texts'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { ChoiceTabs } from '../../ui/form/choice-tabs'
import { Card } from '../../ui/layout'
import { useGrowingList } from '../../ui/use-growing-list'
import { useKeptState } from '../../ui/use-kept-state'
import { useProjects } from '../data/use-projects'
import { ColorSquare } from '../glyphs/color-square'
import { EmptyCard } from '../glyphs/empty-card'
import { canManageProject } from '../lib/rights'
import type { ProjectsPageProps } from '../pages'
import { PortfolioStrip } from './portfolio-strip'
import { ProjectCard } from './project-card'
import { ProjectEditor } from './project-editor'
import { ProjectTimeline } from './project-timeline'
import { type ProjectSection, ratedProjects } from './rated-projects'

export function ProjectsPage({ params }: ProjectsPageProps) {
  const { boot, issues } = useProjects()
  const { go } = useApp()
  // The section is kept under this key, while the layout below is plain state that starts afresh
  // with each mount.
  const [section, setSection] = useKeptState<ProjectSection>('projects.list.show', 'active')
  // The view in the params decides the first layout only. A change of params.view while the page
  // stays mounted doesn't move it, and any value but 'timeline' means cards.
  const [layout, setLayout] = useState<'cards' | 'timeline'>(
    params.view === 'timeline' ? 'timeline' : 'cards',
  )
  const [isMaking, setMaking] = useState(false)
  // Hooks have to run in the same order on every render, so this one copes with a missing boot by
  // giving an empty list, and the early return waits until after the last hook.
  const rated = useMemo(
    () => (boot ? ratedProjects(boot.projects, section, boot.today) : []),
    [boot, section],
  )
  const { shown, end } = useGrowingList(rated)
  if (!boot) return null

  // Counted over all projects and not just the section shown, so the Archived choice has its
  // number from anywhere. At 0 the choice is left out.
  const archived = boot.projects.filter(project => project.archived).length
  // The editor gets this as onDone too, so a project that was just made opens by its id.
  const open = (id: string) => go('projects.project', { id })
  // False for anybody who isn't staff, which React draws as nothing. The same button is handed to
  // two places, and only one of them shows it at a time.
  const newProject = boot.me.staff && (
    <Button data-tour="pj-new" onClick={() => setMaking(true)}>
      <Plus /> New project
    </Button>
  )
  // With no active projects the button stands in the empty card and leaves the toolbar. In the
  // other two sections it stays in the toolbar, empty or not.
  const isEmpty = !rated.length
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center gap-2">
        <ChoiceTabs
          label="Show"
          tour="pj-show"
          value={section}
          onChange={setSection}
          options={[
            { id: 'active', label: 'Active' },
            { id: 'finished', label: 'Finished' },
            ...(archived ? [{ id: 'archived' as const, label: `Archived ${archived}` }] : []),
          ]}
        />
        {section !== 'archived' && (
          <ChoiceTabs
            label="Layout"
            tour="pj-layout"
            value={layout}
            onChange={setLayout}
            options={[
              { id: 'cards', label: 'Cards' },
              { id: 'timeline', label: 'Timeline' },
            ]}
          />
        )}
        {(!isEmpty || section !== 'active') && <span className="ml-auto">{newProject}</span>}
      </div>
      {isEmpty && <ProjectsEmpty section={section} action={newProject} />}
      {!isEmpty && section === 'active' && (
        <PortfolioStrip boot={boot} issues={issues} rated={rated} onOpen={open} />
      )}
      {!isEmpty && section === 'archived' && (
        <ArchivedProjects boot={boot} projects={shown.map(({ project }) => project)} onOpen={open} />
      )}
      {!isEmpty && section !== 'archived' && layout === 'timeline' && (
        <ProjectTimeline boot={boot} rated={shown} onOpen={open} />
      )}
      {!isEmpty && section !== 'archived' && layout === 'cards' && (
        <ul className="grid gap-3 md:grid-cols-2 xl:grid-cols-3">
          {shown.map(({ project, rating }) => (
            <li key={project.id} className="grid min-w-0">
              <ProjectCard boot={boot} project={project} rating={rating} onOpen={open} />
            </li>
          ))}
        </ul>
      )}
      {end}
      {isMaking && <ProjectEditor boot={boot} onClose={() => setMaking(false)} onDone={open} />}
    </>
  )
}

/**
 * Looked up by section, so a new ProjectSection needs its own entry here.
 */
const EMPTY = {
  active: {
    title: 'No active projects',
    body: 'A project gathers the work toward one outcome by a date, for example “Open a second office by March” or “Launch the new price list”.',
  },
  finished: {
    title: 'Nothing finished yet',
    body: 'When a project is marked done or cancelled it moves here, with its milestones, updates and items kept as they were.',
  },
  archived: {
    title: 'Nothing archived',
    body: 'Projects put away land here. They keep their items and can be restored at any time.',
  },
}

/**
 * The button is passed on for the active section only: a new project wouldn't fill the other two.
 */
const ProjectsEmpty = ({ section, action }: { section: ProjectSection; action: ReactNode }) => (
  <EmptyCard icon={FolderKanban} {...EMPTY[section]} action={section === 'active' && action} />
)

interface ArchivedProjectsProps {
  boot: ProjectsBoot
  projects: Project[]
  onOpen(id: string): void
}

/**
 * Lists archived projects with a way back for those who may manage them. A restored project leaves
 * the list through the reload, not by being removed here, and sectionOf then places it by its
 * status: one that is done turns up under Finished, not Active.
 */
function ArchivedProjects({ boot, projects, onOpen }: ArchivedProjectsProps) {
  const { reload } = useProjects()
  const restore = async ({ id, name }: Project) => {
    try {
      // Sends just the id and the one field that changes.
      await rpc('projects.project.save', { id, archived: false })
    } catch (error) {
      // On failure it ends here: nothing is read again, the row stays and Restore can be pressed
      // once more.
      toast.error(errorOr(error, "Couldn't restore it."))
      return
    }
    // Awaited so that the message comes after the lists were read again, not while the row still
    // waits to go.
    await reload()
    toast.success(`${name} is back.`)
  }
  return (
    <Card>
      <ul>
        {projects.map(project => (
          <li
            key={project.id}
            className="flex min-h-12 items-center gap-3 border-line border-t px-4 py-2 first:border-t-0"
          >
            <ColorSquare color={project.color} />
            <button
              type="button"
              data-vexo-outside=""
              {...peekLink('projects.project', { id: project.id })}
              onClick={() => onOpen(project.id)}
              className="hit min-w-0 truncate text-left font-medium text-sm hover:underline"
            >
              {project.name}
            </button>
            <span className="num ml-auto shrink-0 text-compact text-muted">
              {project.done} of {project.total} done
            </span>
            {canManageProject(boot, project) && (
              <Button size="sm" variant="outline" onClick={() => void restore(project)}>
                Restore
              </Button>
            )}
          </li>
        ))}
      </ul>
    </Card>
  )
}
