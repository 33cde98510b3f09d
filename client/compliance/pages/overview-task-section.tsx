import { useState } from 'react'
import type { ComplianceTask } from '../../../model/compliance/task'
import { LinkButton } from '../../ui/form/link-button'
import { EmptyNote, GroupHeading } from '../kit/group-heading'
import { TaskList } from '../kit/task-row'

interface OverviewTaskSectionProps {
  title: string
  tour: string
  tasks: ComplianceTask[]
  empty: string
  /** where the whole list is, for one that's too long to unfold here */
  onAll?(): void
}

const SHOWN = 5
const MOST_UNFOLDED = 12

/** The first few of a list; the others wait behind a button. */
export function OverviewTaskSection({ title, tour, tasks, empty, onAll }: OverviewTaskSectionProps) {
  const [isOpen, setOpen] = useState(false)
  const hidden = isOpen ? 0 : tasks.length - SHOWN
  return (
    <section className="mb-8">
      <GroupHeading title={title} count={tasks.length || undefined} tour={tour} />
      {tasks.length ? (
        <TaskList tasks={isOpen ? tasks : tasks.slice(0, SHOWN)} />
      ) : (
        <EmptyNote>{empty}</EmptyNote>
      )}
      {hidden > 0 && (
        <p className="mt-3 text-compact">
          <LinkButton onClick={onAll && tasks.length > MOST_UNFOLDED ? onAll : () => setOpen(true)}>
            Show {hidden} more
          </LinkButton>
        </p>
      )}
    </section>
  )
}
