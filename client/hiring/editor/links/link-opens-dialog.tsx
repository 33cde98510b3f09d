/*
 * Lets someone change which parts an existing link shows. The choice lives in a draft that
 * `LinkOpensOptions` edits, and it reaches the caller through `onSave` when the form is submitted.
 * The dialog closes after a save that answers true.
 */
import { useState } from 'react'
import { APPLICANT_SOURCES } from '../../../../model/hiring/application'
import type { Job } from '../../../../model/hiring/job'
import type { JobLink, LinkPart } from '../../../../model/hiring/link'
import { DialogForm } from '../../../ui/form/dialog-form'
import { FormModal } from '../../../ui/form/form-modal'
import { SourceBadge } from '../../kit/source-badge'
import { LinkOpensOptions } from './link-opens-options'

interface LinkOpensDialogProps {
  link: JobLink
  job: Job
  onSave(hide: LinkPart[]): Promise<boolean>
  onClose(): void
}

export function LinkOpensDialog({ link, job, onSave, onClose }: LinkOpensDialogProps) {
  // A draft taken from the link when the dialog mounts; closing without saving drops it.
  const [hide, setHide] = useState(link.hide)
  const [busy, setBusy] = useState(false)
  const save = async () => {
    setBusy(true)
    // A false answer keeps the dialog open with the draft intact. `onSave` has to resolve, since a
    // rejection would skip the line that clears `busy`.
    if (await onSave(hide)) return onClose()
    setBusy(false)
  }
  // An empty label is filtered out, so no stray separator follows the source's name.
  const name = [APPLICANT_SOURCES[link.source].label, link.label].filter(Boolean).join(' · ')
  return (
    <FormModal
      open
      onClose={() => !busy && onClose()}
      size="lg"
      title={
        <span className="flex items-center gap-2">
          <SourceBadge source={link.source} />
          What this link opens
        </span>
      }
      desc={`${name}. The link stays the same, so wherever it's shared opens the new way at once.`}
    >
      <DialogForm busy={busy} error="" onSave={save} onClose={onClose}>
        <LinkOpensOptions job={job} hide={hide} onChange={setHide} />
      </DialogForm>
    </FormModal>
  )
}
