/*
 * Stores a bank or wallet statement as the evidence of one month for one money place. The dialog
 * wraps a form that collects the month, the file and, depending on the kind of place, either a
 * printed closing balance or a tick that private lines were hidden. Saving goes through
 * saveWithFile, which hands the sent file to the acc.place.statement call together with those
 * details. The dialog closes only from the success callback or when the user dismisses it.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { monthStart, monthYear, todayBd } from '../../../model/dates'
import type { MoneyPlace } from '../../../model/money/place'
import { poisha } from '../../../model/poisha'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { readBalance } from '../kit/read-balance'

/**
 * Just the three parts of a place the dialog needs: id for the call, kind to choose the text and
 * fields, currency for the balance label.
 */
interface StatementUploadDialogProps {
  place: Pick<MoneyPlace, 'id' | 'kind' | 'currency'>
  open: boolean
  onClose(): void
}

/** The statement of a month, kept as its evidence. */
export const StatementUploadDialog = ({ place, open, onClose }: StatementUploadDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title={translate('place.statementUpload')}
    desc={
      place.kind === 'personal'
        ? 'The holder may hide lines that have nothing to do with the company before uploading. It is never sent to an AI.'
        : 'Kept as evidence for the month. It is never sent to an AI.'
    }
  >
    <StatementForm place={place} onClose={onClose} />
  </FormModal>
)

/**
 * The current month counts as one of these, so the oldest choice lies 23 months back.
 */
const MONTHS_BACK = 24

/**
 * Builds the value and label pairs for the month select, newest first. In March 2025 the values
 * run from 2025-03 for ago 0 down to 2023-04 for ago 23.
 */
const lastMonths = () =>
  Array.from({ length: MONTHS_BACK }, (_, ago) => {
    const month = monthStart(todayBd(), -ago)
    // The first seven characters keep year and month and drop the day, the same form the month
    // state starts with, so the current month is found among the options.
    return [month.slice(0, 7), monthYear(month)] as const
  })

/**
 * A personal place gets the redaction toggle and no balance field, so its typed text stays empty
 * and cannot block the button. For other places the toggle is missing and redacted goes out as
 * false.
 */
function StatementForm({ place, onClose }: Pick<StatementUploadDialogProps, 'place' | 'onClose'>) {
  const [month, setMonth] = useState(todayBd().slice(0, 7))
  const [file, setFile] = useState<File>()
  const [typed, setTyped] = useState('')
  const [redacted, setRedacted] = useState(false)
  const saving = useSaving()
  const balance = readBalance(typed)
  // The balance is optional, so an empty field is fine; only text that readBalance could not read
  // blocks saving. A balance of 0 is a real value, which is why both this test and the call
  // compare with undefined instead of testing for truth.
  const isWrong = Boolean(typed) && balance === undefined
  return (
    <DialogForm
      {...saving}
      label="Store"
      busyLabel="Storing…"
      disabled={!file || isWrong}
      onClose={onClose}
      onSave={() =>
        file &&
        saving.save(
          () =>
            saveWithFile(file, sent =>
              rpc('acc.place.statement', place.id, month, sent, {
                ...(balance !== undefined && { closing_p: poisha(balance) }),
                redacted,
              }),
            ),
          () => {
            // Runs as the second callback of saving.save, with the file and details already handed
            // to the first.
            toast.success('Statement stored')
            onClose()
          },
        )
      }
    >
      <Field label="Month">
        <FormSelect value={month} onChange={next => setMonth(next || month)} options={lastMonths()} />
      </Field>
      <Field label="Statement (PDF or photo)">
        <FileChoice
          file={file}
          onChoose={setFile}
          accept="application/pdf,image/*"
          placeholder="Choose a file"
        />
      </Field>
      {place.kind === 'personal' && (
        <ToggleRow label="Lines unrelated to the company were hidden" on={redacted} onChange={setRedacted} />
      )}
      {place.kind !== 'personal' && (
        <Field
          label={`Closing balance printed on it${place.currency === 'BDT' ? '' : ` (${place.currency})`}`}
          optional
          hint="The books are held against it."
          error={isWrong ? 'Write an amount, like 12,500.50 or −300.' : undefined}
        >
          <FormInput value={typed} onChange={setTyped} placeholder="0.00" data-vexo-money="" />
        </Field>
      )}
    </DialogForm>
  )
}
