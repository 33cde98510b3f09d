/*
 * Offers a link that opens a small dialog, where the typed reason goes to the server. Whether it
 * is open is kept here, so SetupNotice can place it without any props.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { ReasonForm } from '../../ui/form/reason-form'

/** Asked once setup has been open for 90 days. */
export function SetupReasonPrompt() {
  const [open, setOpen] = useState(false)
  return (
    <>
      <LinkButton onClick={() => setOpen(true)}>Say why</LinkButton>
      <FormModal open={open} onClose={() => setOpen(false)} title="Why setup is still open">
        <ReasonForm
          question="Why is it still open?"
          placeholder="e.g. waiting for the FY2025-26 audit"
          label="Save"
          maxLength={500}
          run={text => rpc('acc.setup.reason', text)}
          onDone={() => toast.success('Thanks')}
          onClose={() => setOpen(false)}
        />
      </FormModal>
    </>
  )
}
