/*
 * Builds the menu of things to do with a job, picking items by the saved job's status and by
 * whether the user may edit. Most items go straight to functions of the editor, such as act,
 * archive and leave. Closing and deleting ask first: closing through a promise, deleting through a
 * dialog that useRemoval supplies. On phones, PhoneItems puts saving and the primary action on
 * top.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { startTour } from '../../ui/tours'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useIsPhone } from '../../ui/use-media'
import { titleOf } from '../jobs/job-filters'
import { primaryAct } from './primary-act'
import type { JobEditor } from './use-job-editor'

/** What else can be done with a job; on phones also what its header has no room for. */
export function JobMenu({ editor, children }: { editor: JobEditor; children: ReactNode }) {
  const { saved, canEdit, leave, act, archive } = editor
  // Taken from the saved job, so unsaved edits don't change what is offered. An open or paused job
  // can be closed. A closed one with 12 applications can be archived but not deleted; a draft with
  // none can be deleted.
  const { status, archived, applications } = saved
  // The dialog is rendered beside the menu, not in it, because the menu's content unmounts when an
  // item is picked and would take the dialog along.
  const remove = useRemoval(editor)
  const isPhone = useIsPhone()
  const [open, setOpen] = useState(false)

  // ask resolves once the user has answered, and anything but a yes leaves the job as it is.
  const close = async () => {
    const isSure = await ask({
      title: `Close ${saved.title || 'this job'}?`,
      body: "New applications stop. People part-way through can't finish; decided applications stay as they are.",
      confirm: 'Close the job',
      tone: 'danger',
    })
    if (isSure) void act('close')
  }
  return (
    <>
      <DropdownMenu open={open} onOpenChange={setOpen}>
        <DropdownMenuTrigger asChild>{children}</DropdownMenuTrigger>
        <DropdownMenuContent align="end" className="w-56">
          {isPhone && canEdit && <PhoneItems editor={editor} />}
          {!isPhone && (
            <DropdownMenuItem onSelect={() => editor.guide.show('open')}>Hands-on guide</DropdownMenuItem>
          )}
          <DropdownMenuItem onSelect={startTour}>Tour this page</DropdownMenuItem>
          {canEdit && (
            <>
              <DropdownMenuSeparator />
              <DropdownMenuItem onSelect={() => act('duplicate')}>Copy as a new job</DropdownMenuItem>
              {(status === 'open' || status === 'paused') && (
                <DropdownMenuItem onSelect={close}>Close the job</DropdownMenuItem>
              )}
              {status === 'closed' && !archived && (
                <DropdownMenuItem onSelect={archive}>Archive</DropdownMenuItem>
              )}
              {(status === 'draft' || status === 'closed') && !applications && (
                <DropdownMenuItem className="text-bad" onSelect={remove.ask}>
                  {status === 'draft' ? 'Delete draft' : 'Delete job'}
                </DropdownMenuItem>
              )}
            </>
          )}
          <DropdownMenuSeparator />
          <DropdownMenuItem onSelect={leave}>Back to jobs</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {remove.dialog}
    </>
  )
}

/**
 * The caller shows these to phone users who can edit. Both items are off while busy, so a second
 * save or act can't be started from here meanwhile. A primary action that is held back stays
 * visible, with the reason added to its label.
 */
function PhoneItems({ editor }: { editor: JobEditor }) {
  const { isDirty, busy, save, act } = editor
  const primary = primaryAct(editor)
  return (
    <>
      <DropdownMenuItem disabled={!isDirty || busy} onSelect={save}>
        {isDirty ? 'Save' : 'Saved'}
      </DropdownMenuItem>
      <DropdownMenuItem disabled={primary.isHeldBack || busy} onSelect={() => act(primary.act)}>
        {primary.label}
        {primary.isHeldBack && ' (finish the checklist)'}
      </DropdownMenuItem>
      <DropdownMenuSeparator />
    </>
  )
}

/**
 * Gives the dialog to render and an ask that opens it. The wording has two versions, for a draft
 * and for a job that ran, all chosen by isDraft.
 */
function useRemoval({ saved, leaveForGood }: JobEditor) {
  const { ask, dialog } = useConfirmDelete()
  const isDraft = saved.status === 'draft'
  const name = titleOf(saved)
  return {
    dialog,
    ask: () =>
      ask({
        title: isDraft ? `Delete the draft “${name}”?` : `Delete “${name}”?`,
        body: `${isDraft ? 'It was never published.' : 'Nobody applied, so nothing else goes with it.'} Its form, steps and links go too.`,
        action: isDraft ? 'Delete draft' : 'Delete job',
        // Deletion is offered just for jobs without applications, and withApplicants false states
        // the same to the server.
        run: () => rpc('hiring.job.remove', saved.id, { withApplicants: false }),
        onDone() {
          toast.success(isDraft ? 'Draft deleted' : 'Job deleted')
          leaveForGood()
        },
      }),
  }
}
