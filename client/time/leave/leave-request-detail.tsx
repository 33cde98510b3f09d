import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { dayOfMoment, rangeWithYear, shortDate } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogFor } from '../../ui/dialog-for'
import { errorMessage } from '../../ui/form/error-message'
import { FileInput } from '../../ui/form/file-input'
import { FormModal } from '../../ui/form/form-modal'
import { useFileSaving } from '../../ui/form/use-file-saving'
import { useStep } from '../../ui/form/use-saving'
import { BackAtWorkDialog } from './back-at-work-dialog'
import { CancelLeaveButton } from './cancel-leave-button'
import { ChangeLeaveDatesDialog } from './change-leave-dates-dialog'
import { LeaveDecisionButtons } from './leave-decision-buttons'
import { LeaveStatusBadge } from './leave-status'
import { openLeaveDocument } from './open-document'

const LARGEST = 10 * 1024 * 1024

interface LeaveRequestDetailProps {
  id?: string
  onClose(): void
  onChanged(): void
}

/** One request with all that happened to it, and what can still be done. */
export const LeaveRequestDetail = ({ id, ...rest }: LeaveRequestDetailProps) => (
  <DialogFor value={id}>{(shown, open) => <RequestDialog {...rest} id={shown} open={open} />}</DialogFor>
)

function RequestDialog({
  id,
  open,
  onClose,
  onChanged,
}: Required<LeaveRequestDetailProps> & { open: boolean }) {
  const [changing, setChanging] = useState<'dates' | 'end'>()
  const load = async () => {
    try {
      return await rpc('time.leave.get', id)
    } catch (error) {
      toast.error(errorMessage(error))
      onClose()
      throw error
    }
  }
  const { data: request, reload, setData } = useLoaded(load, [id], { live: false })
  const update = (changed: LeaveRequest) => {
    setData(changed)
    onChanged()
  }
  const answered = () => {
    onChanged()
    onClose()
  }
  const change = {
    onClose: () => setChanging(undefined),
    onDone(changed: LeaveRequest) {
      setChanging(undefined)
      update(changed)
    },
  }
  return (
    <>
      <FormModal
        open={open && !changing}
        onClose={onClose}
        size="md"
        title={request ? titleOf(request) : 'Leave request'}
        desc={request && daysOfRequest(request)}
      >
        {request ? (
          <>
            <RequestFacts request={request} />
            <DocumentButtons request={request} onChange={update} />
            <DialogFooter>
              {request.canCancel && (
                <span className="sm:mr-auto">
                  <CancelLeaveButton
                    id={id}
                    request={request}
                    label="Cancel leave"
                    onDone={async () => {
                      await reload()
                      onChanged()
                    }}
                  />
                </span>
              )}
              {mayChangeDates(request) && (
                <Button variant="outline" onClick={() => setChanging('dates')}>
                  Change dates
                </Button>
              )}
              {request.canEnd && (
                <Button variant="outline" onClick={() => setChanging('end')}>
                  Back at work
                </Button>
              )}
              {request.canDecide ? (
                <LeaveDecisionButtons request={request} onChange={answered} />
              ) : (
                <Button onClick={onClose}>Done</Button>
              )}
            </DialogFooter>
          </>
        ) : (
          <div className="h-40" />
        )}
      </FormModal>
      {request && (
        <>
          <ChangeLeaveDatesDialog open={changing === 'dates'} {...change} request={request} />
          <BackAtWorkDialog open={changing === 'end'} {...change} request={request} />
        </>
      )}
    </>
  )
}

const titleOf = ({ mine, name, typeName }: LeaveRequest) =>
  `${mine ? 'Your' : `${firstName(name)}'s`} ${typeName.toLowerCase()}`

const daysOfRequest = ({ start, end, half, days }: LeaveRequest) =>
  `${rangeWithYear(start, end)}${half === 'none' ? '' : half === 'first' ? ', morning' : ', afternoon'} · ${daysText(days)}`

const isOpenRequest = ({ status }: LeaveRequest) => status === 'pending' || status === 'approved'

const mayChangeDates = (request: LeaveRequest) =>
  isOpenRequest(request) &&
  (request.mine || request.canCancel) &&
  !(request.status === 'approved' && request.started)

const DECIDERS = {
  approved: 'Approved by',
  rejected: 'Declined by',
  cancelled: 'Cancelled by',
  pending: 'Decided by',
}

function RequestFacts({ request }: { request: LeaveRequest }) {
  const { status, paid, createdAt, reason, decidedBy, cancelReason, note, wasApproved, taken, longInARow } =
    request
  const facts: [string, ReactNode][] = [
    ['Asked', shortDate(dayOfMoment(createdAt))],
    [
      'Until answered',
      status === 'pending' &&
        wasApproved &&
        `${rangeWithYear(wasApproved.start, wasApproved.end)} stays approved`,
    ],
    ['Taken', taken],
    ['Note', longInARow],
    ['Reason', reason],
    [DECIDERS[status], decidedBy],
    ['Why', status === 'cancelled' ? cancelReason : note],
  ]
  return (
    <>
      <p className="flex items-center gap-2 text-compact text-muted">
        <LeaveStatusBadge s={status} />
        {!paid && 'unpaid'}
      </p>
      <dl className="grid grid-cols-[7.5rem_1fr] gap-y-2 text-sm">
        {facts
          .filter(([, value]) => value)
          .map(([label, value]) => (
            <div key={label} className="contents">
              <dt className="text-muted">{label}</dt>
              <dd className="min-w-0 whitespace-pre-wrap break-words">{value}</dd>
            </div>
          ))}
      </dl>
    </>
  )
}

function DocumentButtons({
  request,
  onChange,
}: {
  request: LeaveRequest
  onChange(request: LeaveRequest): void
}) {
  const { id, hasFile } = request
  const { busy, step } = useStep()
  const { sent, saveFile } = useFileSaving()
  const attach = (file: File) =>
    step('attach', async () => {
      if (file.size > LARGEST) throw new Error('Attach a file of 10 MB or less.')
      const changed = await saveFile(file, sent => rpc('time.leave.attach', id, sent))
      toast.success('Document added.')
      onChange(changed)
    })
  return (
    <div className="flex flex-wrap gap-2 empty:hidden">
      {hasFile && (
        <Button variant="outline" size="sm" onClick={() => openLeaveDocument(id)}>
          Open the document
        </Button>
      )}
      {isOpenRequest(request) && (
        <Button asChild variant="outline" size="sm">
          <label className="cursor-pointer has-focus-visible:outline-2 has-focus-visible:outline-violet">
            {busy ? `Adding… ${sent}` : hasFile ? 'Replace the document' : 'Add a document'}
            <FileInput
              accept=".pdf,.png,.jpg,.jpeg,.webp,.doc,.docx"
              className="sr-only"
              onPick={([file]) => attach(file)}
            />
          </label>
        </Button>
      )}
    </div>
  )
}
