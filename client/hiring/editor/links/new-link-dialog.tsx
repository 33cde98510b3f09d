/*
 * Collects a name, an amount spent and the parts to hide for a new link of one source, then passes
 * them on in a single `onMake` call. The fields are local drafts, and `LinkOpensOptions` edits the
 * hidden parts with its preview. A true answer closes the dialog; a false one leaves it open with
 * the entries still there.
 */
import { useState } from 'react'
import { APPLICANT_SOURCES, type ApplicantSource } from '../../../../model/hiring/application'
import type { Job } from '../../../../model/hiring/job'
import type { LinkPart } from '../../../../model/hiring/link'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { NumberInput } from '../../../ui/form/number-input'
import { TipField } from '../../../ui/form/tip-field'
import { InfoTip } from '../../../ui/info-tip'
import { SourceBadge } from '../../kit/source-badge'
import { LinkOpensOptions } from './link-opens-options'
import type { NewLink } from './use-links'

interface NewLinkDialogProps {
  source: ApplicantSource
  /** how many links of this source run */
  others: number
  job: Job
  /**
   * Answers whether the link was made. It should resolve to false on failure, not reject, so that
   * `make` can clear `busy`.
   */
  onMake(link: NewLink): Promise<boolean>
  onClose(): void
}

export function NewLinkDialog({ source, others, job, onMake, onClose }: NewLinkDialogProps) {
  // Renamed because `label` below is the name being typed, while this is the source's own.
  const { label: name } = APPLICANT_SOURCES[source]
  // The first link of a source starts unnamed; with 2 running, the suggestion is the source's name
  // followed by 3. It is worked out at mount, so a later change of `others` doesn't overwrite what
  // was typed.
  const [label, setLabel] = useState(others ? `${name} ${others + 1}` : '')
  // Undefined means nothing was entered, which lets the placeholder show; `make` sends it as 0.
  const [spend, setSpend] = useState<number>()
  // Nothing is hidden at first, so a link made without touching the switches shows every part the
  // job has.
  const [hide, setHide] = useState<LinkPart[]>([])
  const [busy, setBusy] = useState(false)
  const make = async () => {
    setBusy(true)
    // The name is optional, so a blank or all-space entry goes out as an empty string. Closing
    // comes first on success and returns, so `busy` is reset just for another try.
    if (await onMake({ source, label: label.trim(), spend: spend ?? 0, hide })) return onClose()
    setBusy(false)
  }
  return (
    <FormModal
      open
      onClose={onClose}
      size="lg"
      title={
        <span className="flex items-center gap-2">
          <SourceBadge source={source} />
          {name} link
        </span>
      }
      desc="Counted separately from your other links."
    >
      <DialogForm busy={busy} error="" label="Make link" busyLabel="Making…" onSave={make} onClose={onClose}>
        <Field label="Name" optional>
          <FormInput
            value={label}
            maxLength={40}
            placeholder={source === 'facebook' ? 'e.g. Boosted post, Oct' : 'e.g. Main post'}
            onChange={setLabel}
          />
        </Field>
        <TipField
          label="Money spent (optional)"
          tip="For paid ads and boosts. Analytics shows cost per applicant and per hire."
        >
          <NumberInput
            grouped
            step={1}
            max={999_999_999}
            prefix="৳"
            placeholder="0"
            value={spend}
            onChange={setSpend}
          />
        </TipField>
        <div>
          <p className="mb-2 flex items-center gap-1 font-medium text-compact">
            What the link opens
            <InfoTip>
              You can change this later. The link stays the same, so a link already on your website opens the
              new way at once.
            </InfoTip>
          </p>
          {source === 'website' && !hide.includes('details') && (
            <p className="mb-2 text-compact text-muted">
              For an Apply button on a page that already describes the role, turn off the job details page.
            </p>
          )}
          <LinkOpensOptions job={job} hide={hide} onChange={setHide} />
        </div>
      </DialogForm>
    </FormModal>
  )
}
