/*
 * Shows the people who have a course with their status and facts, and offers the changes the
 * viewer may make. `Holders` loads the people and owns the list; each `HolderRow` reports clicks
 * up, and `Holders` answers by opening a form below the list or starting a take-back. The three
 * changes update the list differently: a new date is patched into the loaded row, a granted try
 * loads the list again, and a person taken back is hidden by id.
 */
import { Award, MoreHorizontal } from 'lucide-react'
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import type { CourseHolder, CourseSummary } from '../../../model/training/methods'
import type { AssignmentState } from '../../../model/training/progress'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { FormModal } from '../../ui/form/form-modal'
import { Card } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { EmptyState, ErrorState } from '../../ui/states'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useGrowingList } from '../../ui/use-growing-list'
import { DueForm, TryForm } from './holder-forms'
import { useTakeBack } from './use-take-back'

interface HoldersDialogProps {
  course: CourseSummary | undefined
  onClose(): void
  /**
   * Runs after a course is taken back, which alters the counts in the parent's list. Date changes
   * and extra tries don't call it.
   */
  onChange(): void
}

/** Who has a course, how they do, and what can be changed for each. */
export const HoldersDialog = ({ course, onClose, onChange }: HoldersDialogProps) => (
  <DialogFor value={course}>
    {(shown, open) => <Holders course={shown} open={open} onClose={onClose} onChange={onChange} />}
  </DialogFor>
)

/** What is being changed for one of them. */
type Changing = { holder: CourseHolder; lesson?: CourseHolder['coaching'][number] }

/**
 * The intersection type narrows `course` to a defined one, so it can be read here without checks.
 */
function Holders({
  course,
  open,
  onClose,
  onChange,
}: HoldersDialogProps & { course: CourseSummary; open: boolean }) {
  // Keyed by course id, so a different course fetches its own people.
  const { data, setData, error, reload } = useLoaded(() => rpc('training.holders', course.id), [course.id])
  // One form at a time: without a `lesson` it is the due date form, with one it is the form for
  // another try. The due form is keyed by holder, so choosing another person starts it with their
  // date.
  const [changing, setChanging] = useState<Changing>()
  const { takeBack, gone, dialog } = useTakeBack(course, onChange)
  // Undefined until the data arrives, which tells loading apart from an empty list. People in
  // `gone` are filtered out before the count, so with 12 loaded and 1 taken back the description
  // says 11.
  const holders = data?.filter(({ id }) => !gone.has(id))
  // A hook has to run on every render, even before there are holders; hence the empty array.
  const { shown, end } = useGrowingList(holders ?? [])
  const closeForm = () => setChanging(undefined)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      title={`Who has “${course.title}”`}
      desc={holders && plural(holders.length, 'person', 'people')}
      footer={
        <Button variant="outline" onClick={onClose}>
          Close
        </Button>
      }
    >
      {!holders &&
        (error ? <ErrorState compact error={error} retry={reload} /> : <Loading label="Loading" />)}
      {holders?.length === 0 && (
        <EmptyState
          compact
          title="Nobody has it yet"
          body="Assign it to people, a function or a job title."
        />
      )}
      {holders && holders.length > 0 && (
        <Card>
          <div className="quiet-scroll max-h-[46dvh] overflow-y-auto">
            <ul>
              {shown.map(holder => (
                <HolderRow
                  key={holder.id}
                  holder={holder}
                  onDue={() => setChanging({ holder })}
                  onTry={lesson => setChanging({ holder, lesson })}
                  onTakeBack={() => takeBack(holder)}
                />
              ))}
            </ul>
            {end}
          </div>
        </Card>
      )}
      {changing && !changing.lesson && (
        <DueForm
          key={changing.holder.id}
          holder={changing.holder}
          onClose={closeForm}
          onSaved={due =>
            setData(now => now?.map(one => (one.id === changing.holder.id ? { ...one, due } : one)))
          }
        />
      )}
      {changing?.lesson && (
        <TryForm
          key={changing.lesson.lessonId}
          holder={changing.holder}
          lesson={changing.lesson}
          onClose={closeForm}
          onSaved={reload}
        />
      )}
      {dialog}
    </FormModal>
  )
}

/**
 * States left out have no class of their own and take the muted colour of the line around them.
 */
const HOLDER_STATUS_TONES: Partial<Record<AssignmentState, string>> = {
  Passed: 'text-good',
  'Pending review': 'text-violet-ink',
  Failed: 'text-bad',
  'Sent back': 'text-warn',
  'Needs coaching': 'text-bad',
}

interface HolderRowProps {
  holder: CourseHolder
  onDue(): void
  /**
   * Gets the lesson because a person can have used up their tries in several, each with its own
   * button.
   */
  onTry(lesson: CourseHolder['coaching'][number]): void
  onTakeBack(): void
}

function HolderRow({ holder, onDue, onTry, onTakeBack }: HolderRowProps) {
  const { go } = useApp()
  // Separate permissions: `canGrant` allows extra tries, `canChange` opens the menu for the date
  // and taking back. That menu is also withheld when the course came from an onboarding plan.
  const { name, status, score, due, fromPlan, assignedBy, coaching, canGrant, canChange, certificate } =
    holder
  // The plan wins when a giver is set too; with neither, the value is falsy and drops out below.
  const origin = fromPlan ? 'from their onboarding plan' : assignedBy && `given by ${assignedBy}`
  // Tests `score` against null so that a 0 still shows as “0%”. Missing facts are falsy and
  // filtered out: a score of 85, no due date and a plan give “ · 85% · from their onboarding plan”
  // after the status.
  const facts = [score !== null && `${score}%`, due && `due ${shortDay(due)}`, origin].filter(Boolean)
  return (
    <li className="flex items-start gap-3 border-line border-t px-4 py-3 first:border-t-0">
      <div className="min-w-0 grow">
        <p className="font-medium text-sm">{name}</p>
        <p className="num text-compact text-muted">
          <span className={HOLDER_STATUS_TONES[status]}>{status}</span>
          {facts.map(fact => ` · ${fact}`)}
        </p>
        {coaching.length > 0 && (
          <p className="text-bad text-compact">Tries used up: {coaching.map(({ t }) => t).join(', ')}</p>
        )}
        {canGrant && coaching.length > 0 && (
          <div className="mt-2 flex flex-wrap gap-2">
            {coaching.map(lesson => (
              <Button key={lesson.lessonId} variant="outline" size="sm" onClick={() => onTry(lesson)}>
                One more try{coaching.length > 1 && `: ${lesson.t}`}
              </Button>
            ))}
          </div>
        )}
      </div>
      {certificate && (
        <Button variant="outline" size="sm" onClick={() => go('training.certificate', { id: certificate })}>
          <Award />
          Certificate
        </Button>
      )}
      {canChange && !fromPlan && (
        <DropdownMenu>
          <DropdownMenuTrigger aria-label={`Options for ${name}`} className={ICON_BUTTON}>
            <MoreHorizontal />
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={onDue}>Change due date</DropdownMenuItem>
            <DropdownMenuItem className="text-bad" onSelect={onTakeBack}>
              Take it back
            </DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      )}
    </li>
  )
}
