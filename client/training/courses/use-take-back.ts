/*
 * Picks between an undo toast and a confirmation, depending on whether the person has begun.
 * Either way the id ends up in `gone`, which the caller must filter by, and the caller must also
 * render `dialog`.
 */
import { toast } from 'sonner'
import type { CourseHolder, CourseSummary } from '../../../model/training/methods'
import { rpc } from '../../core/rpc'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { useConfirmDelete } from '../../ui/use-confirm-step'

/** Takes a course back from somebody; whoever has begun is asked about first. */
export function useTakeBack({ title }: CourseSummary, onDone: () => void) {
  const { gone, hide, show } = useHiddenSet()
  const { ask, dialog } = useConfirmDelete()

  const takeBack = ({ id, name, status, attempts, startedAt }: CourseHolder) => {
    const run = () => rpc('training.unassign', id)
    // All three must show no start; a single attempt is enough to bring up the question.
    if (status === 'Assigned' && !attempts && !startedAt)
      return undoToast({
        done: `“${title}” taken back from ${name}`,
        hide: () => hide(id),
        restore: () => show(id),
        run,
        onDone,
      })
    ask({
      title: `Take “${title}” back from ${name}?`,
      body: `They have started it (${status.toLowerCase()}). It leaves their learning, reminders and overdue counts.`,
      kept: 'Their answers and any reviews are kept with the record. You can give it to them again later.',
      action: 'Take it back',
      run,
      // Hides the person now, since nothing was hidden while asking.
      onDone() {
        hide(id)
        toast.success('Taken back. Their answers are kept.')
        onDone()
      },
    })
  }
  return { takeBack, gone, dialog }
}
