/*
 * Shows a floating toolbar while something is picked, and applies one change to all of it. A
 * picker hands its choice to the matching action together with the picked ids, and a truthy answer
 * calls onDone, which lets go of the selection. Labels go their own way: they are compared with
 * what the picked items share, and the selection stays.
 */
import { Archive, CalendarDays, CircleDashed, FolderInput, Signal, Tag, UserRound, X } from 'lucide-react'
import type { ComponentType, ReactNode } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { Button } from '../../ui/button'
import { useProjects } from '../data/use-projects'
import { AssigneePicker } from '../pickers/assignee-picker'
import { DueDatePicker } from '../pickers/due-date-picker'
import { LabelsPicker } from '../pickers/labels-picker'
import { PriorityPicker } from '../pickers/priority-picker'
import { ProjectPicker } from '../pickers/project-picker'
import { StatusPicker } from '../pickers/status-picker'
import type { ItemActions } from './use-item-actions'

interface BulkBarProps {
  /**
   * Tells who is looking, as the bar is for staff, and what day today is for the due dates.
   */
  boot: ProjectsBoot
  /**
   * An empty list hides the bar.
   */
  ids: string[]
  actions: ItemActions
  /** after a change that was saved, and to let go of them */
  onDone(): void
}

/** Changes everything that is picked. After a refusal it stays picked, for another try. */
export function BulkBar({ boot, ids, actions, onDone }: BulkBarProps) {
  const { issues } = useProjects()
  // Has to come after useProjects, because React needs the same hooks to run on every render, also
  // when nothing is shown.
  if (!ids.length || !boot.me.staff) return null
  // Ties an action to the picked ids: then(actions.status) gives the picker a function that takes
  // a status and calls actions.status(ids, status). Archive has no value to choose, so it passes
  // undefined. The comma in <Value,> keeps TSX from reading the type parameter as a tag.
  const then =
    <Value,>(act: (ids: string[], value: Value) => Promise<unknown>) =>
    async (value: Value) => {
      // Success is judged by the resolved value, so an action that resolves to undefined would
      // leave the selection in place even after a save.
      if (await act(ids, value)) onDone()
    }
  // Used twice: as the value the labels picker starts from, and as the "before" that
  // actions.labels gets beside the new choice. That call isn't wrapped in then, so several labels
  // can be set one after another without losing the selection.
  const common = actions.labelsValue(ids)
  return (
    <div className="pointer-events-none sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-20 mt-4 flex justify-center">
      <div
        role="toolbar"
        aria-label="Change what is picked"
        className="vkx-fade-in quiet-scroll pointer-events-auto flex max-w-full items-center gap-0.5 overflow-x-auto rounded-lg border border-line bg-card p-1.5 shadow-float"
      >
        <span role="status" className="num whitespace-nowrap px-2.5 text-sm">
          {ids.length} picked
        </span>
        <StatusPicker
          trigger={<BarButton icon={CircleDashed}>Status</BarButton>}
          states={actions.statesFor(ids)}
          onPick={then(actions.status)}
        />
        <AssigneePicker
          trigger={<BarButton icon={UserRound}>Assign</BarButton>}
          boot={boot}
          issues={issues}
          onPick={then(actions.assignee)}
        />
        <PriorityPicker
          trigger={<BarButton icon={Signal}>Priority</BarButton>}
          onPick={then(actions.priority)}
        />
        <LabelsPicker
          trigger={<BarButton icon={Tag}>Labels</BarButton>}
          boot={boot}
          value={common}
          onPick={labels => actions.labels(ids, common, labels)}
        />
        <DueDatePicker
          trigger={<BarButton icon={CalendarDays}>Due</BarButton>}
          today={boot.today}
          onPick={then(actions.due)}
        />
        <ProjectPicker
          trigger={<BarButton icon={FolderInput}>Project</BarButton>}
          boot={boot}
          onPick={then(actions.project)}
        />
        <button type="button" onClick={() => void then(ids => actions.archive(ids))(undefined)}>
          <BarButton icon={Archive}>Archive</BarButton>
        </button>
        <Button
          variant="ghost"
          size="icon"
          aria-label="Clear the selection (Esc)"
          title="Clear (Esc)"
          onClick={onDone}
          className="size-8"
        >
          <X />
        </Button>
      </div>
    </div>
  )
}

/** Looks like a button; the picker around it is one. */
const BarButton = ({
  icon: Icon,
  children,
}: {
  /**
   * Has to accept className, through which the size and the muted colour are set.
   */
  icon: ComponentType<{ className?: string }>
  children: ReactNode
}) => (
  <span className="flex h-8 items-center gap-1.5 whitespace-nowrap rounded-md px-2.5 font-medium text-xs hover:bg-hover max-sm:h-10">
    <Icon className="size-3.5 text-muted" />
    {children}
  </span>
)
