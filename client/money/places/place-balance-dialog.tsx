/*
 * Records what an account held on a chosen day, in one of two ways. For a personal account the
 * holder only picks the day and acc.place.confirm is called without an amount. For other kinds the
 * typed balance goes to acc.assertion.add, to be compared with the books. The dialog settles which
 * way applies and the form follows it for its fields, its checks and its call.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import { isCashBox, type PlaceDetail } from '../../../model/money/place'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { readBalance } from '../kit/read-balance'

interface PlaceBalanceDialogProps {
  place: PlaceDetail['place']
  open: boolean
  onClose(): void
}

/** What a statement says the account held; the holder of an own account agrees to what the books say. */
export function PlaceBalanceDialog({ place, open, onClose }: PlaceBalanceDialogProps) {
  const isOwn = place.kind === 'personal'
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={isOwn ? translate('place.confirm') : 'Statement balance'}
      desc={
        isOwn
          ? 'You confirm that your account held this balance for the company on the day.'
          : 'The balance printed on the statement on that day, or what was counted. The books are held against it.'
      }
    >
      <BalanceForm place={place} isOwn={isOwn} onClose={onClose} />
    </FormModal>
  )
}

/**
 * Save needs a day, and for accounts that are not personal also a readable balance. That check
 * means the fallback to 0 in the call is not reached through the enabled button; it satisfies the
 * type.
 */
function BalanceForm({
  place,
  isOwn,
  onClose,
}: Pick<PlaceBalanceDialogProps, 'place' | 'onClose'> & { isOwn: boolean }) {
  // cash is counted today, while a statement ends with its last line
  const [day, setDay] = useState((!isCashBox(place.kind) && place.last_entry) || todayBd())
  // Kept as raw text so that a half-typed amount, such as a lone minus sign, stays in the field.
  const [typed, setTyped] = useState('')
  const saving = useSaving()
  // Parsed anew on each render; undefined means unreadable. A typed 0 is a real balance and can be
  // saved, which is why the checks compare with undefined and not for truthiness.
  const balance = readBalance(typed)
  return (
    <DialogForm
      {...saving}
      label={isOwn ? 'Confirm' : 'Save'}
      disabled={!day || (!isOwn && balance === undefined)}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () =>
            isOwn
              ? rpc('acc.place.confirm', place.id, day)
              : rpc('acc.assertion.add', { place_id: place.id, as_of: day, balance_p: balance ?? 0 }),
          () => {
            // The toast comes before closing, and both run only once the call has succeeded.
            toast.success(isOwn ? translate('holder.confirmed') : 'Saved')
            onClose()
          },
        )
      }
    >
      <Field label="On">
        <DateInput value={day} max={todayBd()} onChange={setDay} />
      </Field>
      {!isOwn && (
        <Field
          label="Balance (৳)"
          error={typed && balance === undefined ? 'Write an amount, like 12,500.50 or −300.' : undefined}
        >
          <FormInput
            inputMode="text"
            value={typed}
            placeholder="0.00"
            data-vexo-money=""
            onChange={setTyped}
          />
        </Field>
      )}
    </DialogForm>
  )
}
