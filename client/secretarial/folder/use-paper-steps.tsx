/*
 * Runs the two changes a paper in the folder can go through, renaming and withdrawing. A row calls
 * `begin`, which either remembers the paper for the rename dialog or asks for a reason to withdraw
 * it. The owner has to render `dialogs`, or `begin` shows nothing; each change that succeeds ends
 * in `onChanged`.
 */
import { useState } from 'react'
import type { BookPaper } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { useReasonConfirm } from '../use-reason-confirm'
import { RenamePaperDialog } from './rename-paper-dialog'

export interface PaperStep {
  what: 'rename' | 'withdraw'
  paper: BookPaper
}

/** The changes of one paper; their `dialogs` stand beside the list. */
export function usePaperSteps(onChanged: () => void) {
  // The paper being renamed doubles as the dialog's open state: undefined means closed.
  const [renamed, rename] = useState<BookPaper>()
  const { confirm, dialog } = useReasonConfirm()

  // A paper without a number is named by its title alone, and the second promise then speaks of
  // the mark in Documents instead of the number.
  const withdraw = ({ id, title, ref, kind }: BookPaper) =>
    confirm({
      title: 'Withdraw this paper',
      about: ref ? `${title} (${ref})` : title,
      will: [
        'Take it out of the company folder',
        ref
          ? `Withdraw its number ${ref}, which is never given to another paper`
          : 'Mark it withdrawn in Documents, with your name, the time and the reason',
      ],
      kept: 'Nothing is deleted: the file stays in Documents › Withdrawn. Add the right paper again if one is needed.',
      placeholder:
        kind === 'register' ? 'Saved before the last allotment was recorded' : "Wrong year's receipt",
      action: 'Withdraw it',
      run: reason => rpc('cosec.doc.withdraw', id, reason),
      done: "Withdrawn. It's kept in Documents › Withdrawn.",
      onDone: onChanged,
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
