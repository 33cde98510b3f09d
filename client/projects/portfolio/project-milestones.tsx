/*
 * Draws the milestones of a project as a vertical line of dots, each with its name, counts, date
 * and progress bar, and lets managers add, change and remove them. One piece of state says which
 * form is open, so a row turns into its own form in place and a new one opens below the list.
 * Removal hides the row first and leaves the deletion to the undo toast, after which the project
 * is fetched again. Opening a milestone is left to the caller, which gets its id.
 */
import { Ellipsis, Plus } from 'lucide-react'
import { useState } from 'react'
import type { Milestone, ProjectDetail } from '../../../model/projects/project'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { formatDay } from '../lib/day-words'
import { MilestoneForm } from './milestone-form'
import { SectionHeading } from './section-heading'

interface ProjectMilestonesProps {
  project: ProjectDetail
  /**
   * Compared with a milestone's target as text, so both need the same form and one that sorts by
   * date, with the year first, then month and day.
   */
  today: string
  refresh(): Promise<void>
  /** shows its items */
  onOpen(id: string): void
}

/**
 * The rows come straight from the project prop and no copy is kept here, so a change shows up once
 * refresh has brought a new project.
 */
export function ProjectMilestones({ project, today, refresh, onOpen }: ProjectMilestonesProps) {
  // canManage gates the Add button and the row menus. Opening a milestone to see its items stays
  // possible without it.
  const { id: projectId, milestones, canManage } = project
  /** the id of the one that is changed, or `new` */
  const [form, setForm] = useState('')
  // Ids of rows that are hidden while their removal can still be undone. The project prop goes on
  // holding them in the meantime.
  const { gone, hide, show } = useHiddenSet()
  // The hint for an empty list tests this filtered list too, so it appears as soon as the last row
  // is hidden, not when the server has deleted it.
  const shown = milestones.filter(({ id }) => !gone.has(id))
  const close = () => setForm('')
  // Hiding and restoring work on the id alone. Undo therefore puts the row back in its old place
  // with its old data, since project.milestones was not touched.
  const remove = ({ id, name }: Milestone) =>
    undoToast({
      done: `Milestone “${name}” removed. Its items stay in the project.`,
      hide: () => hide(id),
      restore: () => show(id),
      run: () => rpc('projects.milestone.delete', id),
      onDone: () => void refresh(),
    })
  // Shared by the form for a new milestone and the one inside a row. What tells them apart is the
  // milestone prop, which is passed just for a row.
  const formProps = { projectId, refresh, onClose: close }
  return (
    <section data-tour="pp-milestones" aria-label="Milestones">
      <SectionHeading title="Milestones" note="checkpoints on the way">
        {canManage && !form && (
          <Button size="sm" variant="outline" onClick={() => setForm('new')}>
            <Plus /> Add
          </Button>
        )}
      </SectionHeading>
      {!shown.length && !form && (
        <p className="text-muted text-sm">
          Split the project into 3 to 6 checkpoints. Progress is easier to see, and to keep up.
        </p>
      )}
      <ol>
        {shown.map(milestone => (
          <li key={milestone.id} data-item="" className="group/step relative flex items-start gap-3 pl-6">
            <Dot milestone={milestone} today={today} />
            {form === milestone.id ? (
              <MilestoneForm {...formProps} milestone={milestone} />
            ) : (
              <>
                <MilestoneLine milestone={milestone} today={today} onOpen={() => onOpen(milestone.id)} />
                {canManage && (
                  <MilestoneMenu
                    milestone={milestone}
                    onEdit={() => setForm(milestone.id)}
                    onOpen={() => onOpen(milestone.id)}
                    onRemove={() => remove(milestone)}
                  />
                )}
              </>
            )}
          </li>
        ))}
      </ol>
      {form === 'new' && (
        <div className="pt-2">
          <MilestoneForm {...formProps} />
        </div>
      )}
    </section>
  )
}

/**
 * Late means that the day is over and the work isn't. The target day itself still counts as in
 * time, an empty target is never late, and missing progress counts as 0. With today 2030-05-10, a
 * target of 2030-05-09 at 80% is late; at 100%, or with a target of 2030-05-10, it is not.
 */
const isLate = ({ target, progress }: Milestone, today: string) =>
  target !== '' && target < today && (progress || 0) < 100

/** On the line that leads from one to the next. */
const Dot = ({ milestone, today }: { milestone: Milestone; today: string }) => (
  <>
    <span
      aria-hidden="true"
      className="absolute top-0 bottom-0 left-[5px] w-px bg-line-strong group-first/step:top-5 group-last/step:bottom-auto group-last/step:h-5 group-only/step:hidden"
    />
    <span
      aria-hidden="true"
      className={mergeClasses(
        'absolute top-[15px] left-0 size-[11px] rounded-full border-2 bg-background',
        milestone.progress >= 100
          ? 'border-(--st-good) bg-good'
          : isLate(milestone, today)
            ? 'border-(--st-critical)'
            : 'border-violet',
      )}
    />
  </>
)

/**
 * The caller binds the milestone into onOpen, so the line calls it without an id.
 */
interface MilestoneLineProps {
  milestone: Milestone
  today: string
  onOpen(): void
}

/**
 * The whole line is one button, which is why the menu sits beside it and not within: a button may
 * not hold another. The date turns to the bad colour by the same isLate test as the dot, so the
 * two agree.
 */
function MilestoneLine({ milestone, today, onOpen }: MilestoneLineProps) {
  // progress is taken as given and not worked out from done and total. It sets the spoken label,
  // the bar's width and its colour, which changes to good from 100 on. The track clips its
  // content, so the bar can't stick out.
  const { name, done, total, target, progress } = milestone
  return (
    <button
      type="button"
      title="See its items"
      onClick={onOpen}
      className="no-hit -ml-1 min-w-0 grow rounded-md px-2 py-2.5 text-left hover:bg-hover"
    >
      <span className="flex items-baseline gap-3">
        <OutsideText className="min-w-0 grow truncate font-medium text-sm">{name}</OutsideText>
        <span className="num shrink-0 text-muted text-xs max-sm:hidden">
          {done}/{total}
        </span>
        {target && (
          <span
            className={mergeClasses(
              'num min-w-14 shrink-0 text-right text-xs',
              isLate(milestone, today) ? 'text-bad' : 'text-muted',
            )}
          >
            {formatDay(target)}
          </span>
        )}
      </span>
      <span
        role="img"
        aria-label={`${progress}% done`}
        className="mt-1.5 block h-1.5 overflow-hidden rounded-full bg-[hsl(var(--chart-track))]"
      >
        <span
          className={mergeClasses('block h-full rounded-full', progress >= 100 ? 'bg-good' : 'bg-(--c1)')}
          style={{ width: `${progress}%` }}
        />
      </span>
    </button>
  )
}

interface MilestoneMenuProps {
  milestone: Milestone
  onEdit(): void
  onOpen(): void
  onRemove(): void
}

/**
 * The name goes into the label and the tooltip, so that the menus of several rows can be told
 * apart without seeing the row. onRemove asks nothing first, because the removal can be undone
 * from the toast.
 */
const MilestoneMenu = ({ milestone: { id, name }, onEdit, onOpen, onRemove }: MilestoneMenuProps) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button
        size="icon"
        variant="ghost"
        data-focus={id}
        aria-label={`More for ${name}`}
        title={`More for ${name}`}
        className="mt-1 size-8 text-muted"
      >
        <Ellipsis />
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={onEdit}>Rename or change the date</DropdownMenuItem>
      <DropdownMenuItem onSelect={onOpen}>See its items</DropdownMenuItem>
      <DropdownMenuSeparator />
      <DropdownMenuItem onSelect={onRemove} className="text-bad">
        Remove
      </DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
