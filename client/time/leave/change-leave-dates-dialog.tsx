/*
 * Changes the kind, dates or reason of a leave request that exists already. The dialog says
 * beforehand what the change will lead to, which depends on the status and on whose leave it is.
 * The form starts from the request's own values, sends the full set of fields, and hands the
 * changed request to onDone.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { useTimeBoot } from '../use-time-boot'

interface ChangeLeaveDatesDialogProps {
  open: boolean
  request: LeaveRequest
  onClose(): void
  onDone(changed: LeaveRequest): void
}

export function ChangeLeaveDatesDialog({ open, request, ...form }: ChangeLeaveDatesDialogProps) {
  const { status, mine, name } = request
  return (
    <FormModal
      open={open}
      onClose={form.onClose}
      size="md"
      title="Change the dates"
      desc={
        status !== 'approved'
          ? 'Whoever approves it sees the new dates.'
          : mine
            ? 'Approved leave you change waits for approval again.'
            : `${firstName(name)} is told about the change.`
      }
    >
      <ChangeForm request={request} {...form} />
    </FormModal>
  )
}

function ChangeForm({ request, onClose, onDone }: Omit<ChangeLeaveDatesDialogProps, 'open'>) {
  const { boot } = useTimeBoot()
  const [typeId, setTypeId] = useState(request.typeId)
  // Start and end are kept just as picked, even when they cross; the order is put right only in
  // what is sent.
  const [start, setStart] = useState(request.start)
  const [end, setEnd] = useState(request.end)
  const [reason, setReason] = useState(request.reason)
  const saving = useSaving()
  // A kind no longer active stays in the list if the request already has it. Without that, the
  // select would have no option for its current value.
  const types = boot?.types.filter(({ id, active }) => active || id === request.typeId) ?? []
  // With 12 March as first day and 10 March as last, the request is sent for 12 March alone.
  const last = end < start ? start : end
  // A half survives only while the leave is a single day. Stretching a morning on 12 March to 13
  // March sends none, so both count as full days.
  const changes = {
    typeId,
    start,
    end: last,
    half: start === last ? request.half : ('none' as const),
    reason,
  }
  const save = () =>
    saving.save(
      () => rpc('time.leave.amend', request.id, changes),
      changed => {
        // The request prop still holds the status from before the change, so comparing it with the
        // answer shows whether one's own approved leave went back to waiting.
        const waitsAgain = changed.status === 'pending' && request.mine && request.status === 'approved'
        toast.success(waitsAgain ? 'Changed. It waits for approval again.' : 'Changed.')
        onDone(changed)
      },
    )

  // The choice of kind appears only when there is more than one. If the select hands back nothing,
  // the request's original kind is put back, so a kind is still sent.
  return (
    <DialogForm {...saving} disabled={!start} onSave={save} onClose={onClose}>
      {types.length > 1 && (
        <Field label="Kind">
          <FormSelect
            value={typeId}
            onChange={id => setTypeId(id || request.typeId)}
            options={types.map(({ id, name }) => [id, name] as const)}
          />
        </Field>
      )}
      <div className="grid grid-cols-2 gap-3">
        <Field label="First day">
          <DateInput value={start} onChange={setStart} />
        </Field>
        <Field label="Last day">
          <DateInput value={end} onChange={setEnd} />
        </Field>
      </div>
      <Field label="Reason (optional)">
        <FormTextArea rows={2} value={reason} onChange={setReason} maxLength={1000} />
      </Field>
    </DialogForm>
  )
}
