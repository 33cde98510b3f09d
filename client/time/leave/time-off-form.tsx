/*
 * Collects the kind, days, reason and document of a leave, for the signed-in person or for
 * somebody else, and sends them. Kind and days form one ask, which goes to the preview and then,
 * with reason and file added, to the request itself, so what is sent is what was previewed.
 * Sending waits for a preview that is ok and belongs to the ask as it stands now. The server's
 * answer carries the status, which is handed to onSent.
 */
import { Paperclip, X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, dayMonthShort, todayBd } from '../../../model/dates'
import type { FileData } from '../../../model/kernel/files'
import { isOpen, type LeaveSpan, type LeaveType } from '../../../model/time/leave'
import type { LeaveStatus, TimePerson } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { fileToB64 } from '../../core/files'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { errorMessage } from '../../ui/form/error-message'
import { Field } from '../../ui/form/field'
import { FilterChip } from '../../ui/form/filter-chip'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { Tabs } from '../../ui/tabs'
import { ColorDot } from '../color-dot'
import { useTimeBoot } from '../use-time-boot'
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
  // Without a boot the form still renders: today comes from todayBd, and kinds, days off and
  // holidays are empty lists.
  const today = boot?.today ?? todayBd()
  const types = boot?.types.filter(({ active }) => active) ?? []
  const company = { weeklyOff: boot?.settings.weeklyOff ?? [], holidays: boot?.holidays ?? [] }
  // The search begins tomorrow, so today is never the suggested day, even when the company is
  // open.
  const nextOpen = nextWorkingDay(addDays(today, 1), company)

  const [typeId, setTypeId] = useState(types[0]?.id ?? '')
  // A given startDay fills both ends, so the form opens on a single day. These are starting
  // values: a startDay that changes later doesn't move the dates.
  const [from, setFrom] = useState(startDay ?? nextOpen)
  const [to, setTo] = useState(startDay ?? nextOpen)
  const [half, setHalf] = useState<LeaveSpan['half']>('none')
  const [reason, setReason] = useState('')
  const [file, setFile] = useState<FileData>()

  const type = types.find(({ id }) => id === typeId)
  // A half needs a single day and a kind that allows it. The picked half stays in state when the
  // range grows, while the ask then says 'none'; going back to one day brings the earlier pick
  // back.
  const offersHalf = from === to && Boolean(type?.halfDay)
  // An end before the start is read as the start: from 2026-12-10 to 2026-12-08 asks for the 10th
  // alone. Plain string comparison works because ISO days sort by date. An emptied end field sorts
  // first and so gives one day as well.
  const ask = {
    typeId,
    start: from,
    end: to < from ? from : to,
    half: offersHalf ? half : ('none' as const),
    ...(forPerson && { personId: forPerson.id }),
  }
  // Without a known kind or a start there is nothing to ask. The hook compares asks by their JSON,
  // so building a new object on each render doesn't ask again.
  const { preview, error: previewError, isCurrent, retry } = useLeavePreview(type && from ? ask : undefined)
  const { busy, error, save } = useSaving()

  // Sets both ends together, for the chips and for the From field. That field drags the end along
  // when it would fall behind: with 10 to 12 chosen, moving From to 15 gives 15 to 15, while
  // moving it to 11 keeps the 12.
  const choose = (start: string, end: string) => {
    setFrom(start)
    setTo(end)
  }
  // Label, first day and last day. A week is seven calendar days with both ends counted, so a
  // start on the 14th ends on the 20th, whatever closed days lie between. A chip lights up when
  // both dates match, also when they were typed by hand.
  const chips = [
    [
      nextOpen === addDays(today, 1) ? 'Tomorrow' : `Next working day (${dayMonthShort(nextOpen)})`,
      nextOpen,
      nextOpen,
    ],
    ['Today', today, today],
    ['A week', nextOpen, addDays(nextOpen, 6)],
  ] as const

  // The balances in the boot are those of the signed-in person, so the cards get none when the
  // leave is for somebody else. The last button is named by what it leads to: recording for
  // another, taking a kind that approves itself, or sending a request.
  return (
    <>
      <fieldset>
        <legend className="mb-1.5 font-medium text-compact">What kind of leave</legend>
        <div className="grid gap-2 sm:grid-cols-2">
          {types.map(one => (
            <KindCard
              key={one.id}
              type={one}
              left={
                forPerson ? undefined : boot?.me.balances.find(balance => balance.typeId === one.id)?.left
              }
              chosen={one.id === typeId}
              onChoose={() => setTypeId(one.id)}
            />
          ))}
        </div>
      </fieldset>

      <div className="grid gap-3">
        <div className="flex flex-wrap gap-2">
          {chips.map(([label, start, end]) => (
            <FilterChip key={label} on={from === start && to === end} onClick={() => choose(start, end)}>
              {label}
            </FilterChip>
          ))}
        </div>
        <div className="grid grid-cols-2 gap-3">
          <Field label="From">
            <FormInput type="date" value={from} onChange={day => choose(day, to < day ? day : to)} />
          </Field>
          <Field label="To">
            <FormInput type="date" value={to} min={from} onChange={setTo} />
          </Field>
        </div>
        {offersHalf && (
          <Tabs
            role="radiogroup"
            label="How much of the day"
            stretch
            tabs={[
              { id: 'none', label: 'Full day' },
              { id: 'first', label: 'Morning' },
              { id: 'second', label: 'Afternoon' },
            ]}
            value={half}
            onChange={id => setHalf(id as typeof half)}
          />
        )}
      </div>

      <LeavePreviewBox preview={preview} error={previewError} ask={ask} retry={retry} />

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
      <DialogFooter error={error}>
        <Button variant="outline" onClick={onClose}>
          Cancel
        </Button>
        <Button
          disabled={busy || !isCurrent || !preview?.ok}
          onClick={() =>
            save(
              () => rpc('time.leave.request', { ...ask, reason, file }),
              ({ status }) => onSent(status),
            )
          }
        >
          {busy ? 'Sending…' : forPerson ? 'Record leave' : type?.autoApprove ? 'Take it' : 'Send request'}
        </Button>
      </DialogFooter>
    </>
  )
}

interface KindCardProps {
  type: LeaveType
  /**
   * Null or undefined means there is no balance to show, which is not the same as 0 days left.
   */
  left?: number | null
  chosen: boolean
  onChoose(): void
}

function KindCard({ type, left, chosen, onChoose }: KindCardProps) {
  const { name, color, rule, amount, paid } = type
  // A known balance comes first, 0 included, and an overdrawn one of -2 is shown as 0 days.
  // Without a balance, a kind limited per request shows that limit, and for the others being paid
  // or not decides the words.
  const line =
    left != null
      ? `${daysText(Math.max(0, left))} left`
      : rule === 'per_request'
        ? `Up to ${daysText(amount)}`
        : paid
          ? 'No limit'
          : 'Unpaid'
  // The radio is hidden from sight but still takes focus, so the keyboard works and the card draws
  // the focus ring for it. The shared name makes the cards one group, and the label makes the
  // whole card clickable.
  return (
    <label
      className={mergeClasses(
        'flex cursor-pointer items-center gap-2.5 rounded-md border border-line-strong px-3 py-2.5 transition-colors hover:bg-hover',
        'has-focus-visible:outline-2 has-focus-visible:outline-violet has-focus-visible:outline-offset-2',
        chosen && 'border-violet bg-violet-soft hover:bg-violet-soft',
      )}
    >
      <input type="radio" name="kind-of-leave" className="sr-only" checked={chosen} onChange={onChoose} />
      <ColorDot color={color} />
      <span className="min-w-0 grow text-sm">{name}</span>
      <span className="num shrink-0 text-compact text-muted">{line}</span>
    </label>
  )
}

interface DocumentPickerProps {
  file?: FileData
  /**
   * Called without a file, it removes the chosen one.
   */
  onChange(file?: FileData): void
  needed: boolean
}

function DocumentPicker({ file, onChange, needed }: DocumentPickerProps) {
  // A chosen file takes the place of the picker, so it has to be removed before another can be
  // picked.
  if (file)
    return (
      <span className="flex w-fit items-center gap-2 rounded-md bg-surface py-1 pr-1 pl-3 text-compact">
        <Paperclip className="size-3.5 text-muted" aria-hidden="true" />
        <span className="max-w-64 truncate">{file.name}</span>
        <Button
          variant="ghost"
          size="icon"
          className="size-7"
          aria-label="Remove file"
          onClick={() => onChange()}
        >
          <X />
        </Button>
      </span>
    )
  return (
    <label className="hit flex w-fit cursor-pointer items-center gap-1.5 rounded-sm font-medium text-compact text-violet-ink hover:underline has-focus-visible:outline-2 has-focus-visible:outline-violet">
      <Paperclip className="size-3.5" aria-hidden="true" />
      {needed ? 'Attach the document (needed)' : 'Attach a document'}
      <input
        type="file"
        accept="image/*,application/pdf"
        className="sr-only"
        onChange={async event => {
          // Closing the file dialog without a choice leaves this undefined, and nothing changes.
          const [chosen] = event.target.files ?? []
          // Browsers fire no change event for the same file twice unless the input is emptied.
          // This has to follow the read above, because emptying the input also empties its file
          // list.
          event.target.value = ''
          // A file that can't be read ends in a toast and isn't attached.
          if (chosen) await fileToB64(chosen).then(onChange, error => toast.error(errorMessage(error)))
        }}
      />
    </label>
  )
}

/** This day or the next on which the company is open; after two weeks the search ends. */
function nextWorkingDay(day: string, company: Parameters<typeof isOpen>[1]) {
  let next = day
  // The limit keeps a calendar with no open day from looping forever. After 14 moves the day
  // reached is returned without a check, so the result may still be a closed day.
  for (let moves = 0; moves < 14 && !isOpen(next, company); moves++) next = addDays(next, 1)
  return next
}
