/*
 * Renders the "More" menu of a project: edit, a change to another status, archive or restore, and
 * delete. The menu itself carries out just the deletion; the other choices go to the caller
 * through callbacks, which do the saving. Deletion first passes through a confirm step, whose
 * dialog is drawn beside the menu and not inside it.
 */
import { Ellipsis } from 'lucide-react'
import {
  PROJECT_STATUS_LABELS,
  type ProjectDetail,
  type ProjectStatus,
} from '../../../model/projects/project'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useProjects } from '../data/use-projects'

interface ProjectMenuProps {
  project: ProjectDetail
  isArchived: boolean
  onEdit(): void
  onMark(status: ProjectStatus): void
  /**
   * `yes` is the state that is wanted, not the present one: for an archived project the menu
   * passes false, which restores it.
   */
  onArchive(yes: boolean): void
  onDeleted(): void
}

/**
 * Object.entries types its keys as plain strings, so the cast gives back the status type that
 * onMark takes. The menu entries follow the key order of the labels.
 */
const STATUSES = Object.entries(PROJECT_STATUS_LABELS) as [ProjectStatus, string][]

export function ProjectMenu({ project, isArchived, onEdit, onMark, onArchive, onDeleted }: ProjectMenuProps) {
  const { id, name, status, canDelete } = project
  const { reload } = useProjects()
  const deleting = useConfirmDelete()
  const askToDelete = () =>
    deleting.ask({
      title: `Delete ${name}?`,
      body: 'The project, its milestones and updates go. Its items stay, without a project.',
      action: 'Delete project',
      run: () => rpc('projects.project.delete', id),
      onDone() {
        // The reload isn't awaited, so onDeleted runs at once and the caller can leave the page
        // while the fresh data is still on its way.
        void reload()
        onDeleted()
      },
    })
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button size="icon" variant="ghost" aria-label="More" title="More">
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={onEdit}>Edit details</DropdownMenuItem>
          {STATUSES.filter(([own]) => own !== status).map(([own, label]) => (
            <DropdownMenuItem key={own} onSelect={() => onMark(own)}>
              Mark {label.toLowerCase()}
            </DropdownMenuItem>
          ))}
          <DropdownMenuItem onSelect={() => onArchive(!isArchived)}>
            {isArchived ? 'Restore' : 'Archive'}
          </DropdownMenuItem>
          {canDelete && (
            <>
              <DropdownMenuSeparator />
              <DropdownMenuItem onSelect={askToDelete} className="text-bad">
                Delete
              </DropdownMenuItem>
            </>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      {deleting.dialog}
    </>
  )
}
