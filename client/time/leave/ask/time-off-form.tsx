/*
 * Collects a request for leave, or a record of leave for somebody else, and sends it. Kind, days
 * and the consent to unpaid days are combined on every render into one ask, which feeds both the
 * preview and the final request, so what is sent is what was previewed. Sending stays disabled
 * until the preview is current and ok. A change of kind or days withdraws the consent to unpaid
 * days.
 */
import { useState } from 'react'
import { addDays, todayBd } from '../../../../model/dates'
import type { FileData } from '../../../../model/kernel/files'
import { type CompanyDays, isOpen, type LeaveSpan } from '../../../../model/time/leave'
import type { LeaveAsk, LeaveStatus, TimePerson } from '../../../../model/time/leave-request'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { useFileSaving } from '../../../ui/form/use-file-saving'
import { useSaving } from '../../../ui/form/use-saving'
import { useTimeBoot } from '../../use-time-boot'
import { DaysPicker } from './days-picker'
import { DocumentPicker } from './document-picker'
import { KindPicker } from './kind-picker'
import { LeavePreviewBox } from './leave-preview-box'
import { useLeavePreview } from './use-leave-preview'

interface TimeOffFormProps {
  forPerson?: TimePerson
  startDay?: string
  onClose(): void
  onSent(status: LeaveStatus): void
}

export function TimeOffForm({ forPerson, startDay, onClose, onSent }: TimeOffFormProps) {
  const { boot } = useTimeBoot()
  const today = boot?.today ?? todayBd()
  const types = boot?.types.filter(({ active }) => active) ?? []
  // The search starts tomorrow, so the proposed day is never today, even when the company is open.
  const nextOpen = nextWorkingDay(addDays(today, 1), {
    weeklyOff: boot?.settings.weeklyOff ?? [],
    holidays: boot?.holidays ?? [],
  })
  const first = startDay ?? nextOpen

  // These starting values are read on the first render alone. A later change of the boot record or
  // of startDay doesn't move a choice already made.
  const [typeId, setTypeId] = useState(types[0]?.id ?? '')
  const [days, setDays] = useState<LeaveSpan>({ start: first, end: first, half: 'none' })
  const [restUnpaid, setRestUnpaid] = useState(false)
  const [reason, setReason] = useState('')
  const [file, setFile] = useState<File>()

  const type = types.find(({ id }) => id === typeId)
  // A half is offered for a single day of a kind that allows halves. Otherwise the ask says none,
  // though the earlier choice stays in state and returns with a single day.
  const offersHalf = days.start === days.end && Boolean(type?.halfDay)
  // An end before the start is lifted to the start: from 12 March to 10 March is asked as 12 March
  // alone. The optional fields are left out entirely when they don't apply.
  const ask: LeaveAsk = {
    typeId,
    start: days.start,
    end: days.end < days.start ? days.start : days.end,
    half: offersHalf ? days.half : 'none',
    ...(forPerson && { personId: forPerson.id }),
    ...(restUnpaid && { restUnpaid }),
  }
  // less pay was agreed to for these days alone
  const chooseDays = (chosen: LeaveSpan) => {
    setDays(chosen)
    setRestUnpaid(false)
  }
  // Without a known kind or a first day there is nothing to ask, so undefined goes in instead of a
  // half-filled ask.
  const {
    preview,
    error: previewError,
    isCurrent,
    retry,
  } = useLeavePreview(type && days.start ? ask : undefined)
  const saving = useSaving()
  const { sent, saveFile } = useFileSaving()
  // The file here is the stored file's data and hides the browser File held in state above. With
  // an attachment, saveFile is handed this function; without one it runs directly.
  const request = (file?: FileData) => rpc('time.leave.request', { ...ask, reason, file })
  const send = () =>
    saving.save(
      () => (file ? saveFile(file, request) : request()),
      ({ status }) => onSent(status),
    )

  // The button says "Take it" only for one's own leave of a kind approved by itself, when the
  // preview doesn't say it waits and no unpaid rest was agreed to.
  return (
    <DialogForm
      {...saving}
      label={
        forPerson
          ? 'Record leave'
          : type?.autoApprove && !preview?.waits && !restUnpaid
            ? 'Take it'
            : 'Send request'
      }
      busyLabel={`Sending… ${sent}`}
      disabled={!isCurrent || !preview?.ok}
      onSave={send}
      onClose={onClose}
    >
      <KindPicker
        types={types}
        value={typeId}
        onChange={id => {
          setTypeId(id)
          setRestUnpaid(false)
        }}
        leftOf={id => (forPerson ? undefined : boot?.me.balances.find(one => one.typeId === id)?.left)}
      />
      <DaysPicker
        days={days}
        onChange={chooseDays}
        today={today}
        nextOpen={nextOpen}
        offersHalf={offersHalf}
      />
      {type && (
        <LeavePreviewBox
          preview={preview}
          error={previewError}
          ask={ask}
          retry={retry}
          onShorten={end => chooseDays({ ...days, end })}
          onRestUnpaid={() => setRestUnpaid(true)}
        />
      )}
      <Field
        label={forPerson ? 'Note (optional)' : 'Reason (optional)'}
        hint={!forPerson && 'A few words help your manager say yes quickly.'}
      >
        <FormTextArea
          rows={2}
          value={reason}
          onChange={setReason}
          maxLength={1000}
          placeholder={type?.code === 'SL' ? "Fever, doctor's visit…" : 'Family event, trip…'}
        />
      </Field>
      <DocumentPicker file={file} onChange={setFile} needed={Boolean(type?.needsDoc)} />
    </DialogForm>
  )
}

/** This day or the next on which the company is open; after two weeks the search ends. */
function nextWorkingDay(day: string, company: CompanyDays) {
  let next = day
  // Days 0 to 13 from the start are tested. If all are closed, the day 14 later comes back
  // untested, so a company with no open days can't cause an endless loop.
  for (let moves = 0; moves < 14 && !isOpen(next, company); moves++) next = addDays(next, 1)
  return next
}
