/*
 * Lists the documents sent so far, each with a link that opens a form for withdrawing it. The
 * chosen document is kept in state and feeds the dialog, which sends its id with the typed reason
 * to the server. Once that is done, the caller is told through onChanged, and the dialog closes by
 * clearing the choice.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, shortDate } from '../../../model/dates'
import type { SentPayDoc } from '../../../model/payroll/pay-documents'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { ReasonForm } from '../../ui/form/reason-form'

/** What went out already: one that was wrong is withdrawn before another follows. */
export function SentDocuments({ sent, onChanged }: { sent: SentPayDoc[]; onChanged(): void }) {
  // The document whose withdrawal is being asked about, not one that is withdrawn already.
  // Undefined means that none is chosen.
  const [withdrawn, setWithdrawn] = useState<SentPayDoc>()
  const close = () => setWithdrawn(undefined)
  return (
    <>
      {sent.map(document => (
        <p key={document.id} className="mt-4 text-compact text-muted">
          {document.title}, sent on {shortDate(dayOfMoment(document.at))}.{' '}
          <LinkButton onClick={() => setWithdrawn(document)}>Withdraw it…</LinkButton>
        </p>
      ))}
      <DialogFor value={withdrawn}>
        {({ id, title }, open) => (
          <FormModal
            open={open}
            onClose={close}
            title={`Withdraw ${title}?`}
            desc="It was issued to the employee, so it's withdrawn, not deleted: it moves to Documents › Withdrawn with your name, the time and the reason, and the employee is told a corrected one follows. Send the corrected one from the salary sheet."
          >
            <ReasonForm
              placeholder="Wrong basic salary; the corrected slip follows"
              label="Withdraw it"
              busyLabel="Withdrawing…"
              cancel="Keep it"
              destructive
              run={reason => rpc('legacy:apiPayDocVoid', id, reason)}
              onDone={() => {
                // The list is the caller's and isn't touched here, so without onChanged the
                // withdrawn document would stay in it.
                toast.success("Withdrawn. It's kept in Documents › Withdrawn, and the employee is told.")
                onChanged()
              }}
              onClose={close}
            />
          </FormModal>
        )}
      </DialogFor>
    </>
  )
}
