import { useState } from 'react'
import { toast } from 'sonner'
import type { BookPaper } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { Effects } from '../../ui/effects'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { RenamePaperDialog } from './rename-paper-dialog'

export interface PaperStep {
  what: 'rename' | 'withdraw'
  paper: BookPaper
}

/** The changes of one paper; their `dialogs` stand beside the list. */
export function usePaperSteps(onChanged: () => void) {
  const [renamed, rename] = useState<BookPaper>()
  const { ask, dialog } = useConfirmWithReason()

  const withdraw = ({ id, title, ref, kind }: BookPaper) =>
    ask({
      title: 'Withdraw this paper',
      body: (
        <div className="grid gap-3">
          <p>{ref ? `${title} (${ref})` : title}</p>
          <Effects
            title="This will"
            items={[
              'Take it out of the company folder',
              ref
                ? `Withdraw its number ${ref}, which is never given to another paper`
                : 'Mark it withdrawn in Documents, with your name, the time and the reason',
            ]}
          />
        </div>
      ),
      kept: 'Nothing is deleted: the file stays in Documents › Withdrawn. Add the right paper again if one is needed.',
      placeholder:
        kind === 'register' ? 'Saved before the last allotment was recorded' : "Wrong year's receipt",
      cancel: 'Keep it',
      action: 'Withdraw it',
      run: reason => rpc('cosec.doc.withdraw', id, reason),
      onDone: () => {
        toast.success("Withdrawn. It's kept in Documents › Withdrawn.")
        onChanged()
      },
    })

  return {
    begin: ({ what, paper }: PaperStep) => (what === 'rename' ? rename(paper) : withdraw(paper)),
    dialogs: (
      <>
        <DialogFor value={renamed}>
          {(paper, open) => (
            <RenamePaperDialog
              paper={paper}
              open={open}
              onClose={() => rename(undefined)}
              onDone={onChanged}
            />
          )}
        </DialogFor>
        {dialog}
      </>
    ),
  }
}
