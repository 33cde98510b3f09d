/*
 * Takes a file off its task in one of two ways and offers an undo. If the task is open or not
 * found, the call goes out at once; if it is closed, a dialog asks for a reason first. Whoever
 * uses the hook must render the returned dialog, or that question is never seen. Both ways end in
 * the same toast, whose button restores the file by its id.
 */
import { toast } from 'sonner'
import type { ComplianceFile } from '../../../model/compliance/boot'
import { isTaskOpen } from '../../../model/compliance/task'
import { rpc } from '../../core/rpc'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { saved, saveOr } from '../data/save'
import { useCompliance } from '../data/use-compliance'

/** Takes a file off its task, with a way back; one of a closed task is part of its record, so somebody says why. */
export function useRemoveFile() {
  const { tasks } = useCompliance().boot
  const { ask, dialog } = useConfirmWithReason()

  async function remove(file: ComplianceFile) {
    const task = tasks.find(({ id }) => id === file.task)
    if (!task || isTaskOpen(task)) {
      // The reason is sent empty here, and the toast with the undo comes only when saveOr reports
      // success.
      if (await saveOr('Not removed', () => rpc('legacy:apiKxFileDelete', file.id, ''))) sayRemoved(file)
      return
    }
    ask({
      title: `Remove ${file.doc || file.name}?`,
      body: `“${task.t}” is closed, so this file is part of its record. It leaves the task, but a copy is kept: anyone with “Remove anyone's files” can put it back later. Upload the right one after.`,
      action: 'Remove it',
      cancel: 'Keep it',
      needReason: true,
      placeholder: 'Wrong challan; the right one is uploaded',
      tone: 'warn',
      run: reason => saved(rpc('legacy:apiKxFileDelete', file.id, reason)),
      onDone: () => sayRemoved(file),
    })
  }
  return { remove, dialog }
}

/**
 * The undo is on offer for 7000 ms, which is seven seconds.
 */
const sayRemoved = ({ id, name }: ComplianceFile) =>
  toast(`Removed ${name}.`, { duration: 7000, action: { label: 'Undo', onClick: () => void restore(id) } })

async function restore(id: string) {
  if (await saveOr('Could not put it back', () => rpc('legacy:apiKxFileRestore', id)))
    toast.success('Put back.')
}
