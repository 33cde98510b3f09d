import { useState } from 'react'
import { toast } from 'sonner'
import { toTenth } from '../../../model/numbers'
import { isCounted, type LeaveBalance } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { ColorDot } from '../../ui/color-dot'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { PersonField } from '../../ui/pickers/person-field'
import { useTimeBoot } from '../use-time-boot'
import { readDays } from './balance-days'

interface LeaveBalancesSheetProps {
  open: boolean
  canAdjust: boolean
  onClose(): void
  onDone(): void
}

/** Anyone's balances, which administrators can change with a reason. */
export function LeaveBalancesSheet({ open, onClose, canAdjust, onDone }: LeaveBalancesSheetProps) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title="Leave balances"
      desc={
        canAdjust
          ? "See anyone's balance, and add or take away days (for example an opening balance)."
          : 'See the balances of the people you manage.'
      }
    >
      <Balances canAdjust={canAdjust} onClose={onClose} onDone={onDone} />
    </FormModal>
  )
}

function Balances({ canAdjust, onClose, onDone }: Omit<LeaveBalancesSheetProps, 'open'>) {
  const { data: people, error, reload } = useLoaded(() => rpc('time.people'))
  const [person, setPerson] = useState('')
  return (
    <>
      <Field label="Who" error={people ? undefined : error}>
        <PersonField
          people={people ?? []}
          placeholder={people || error ? 'Choose a person' : 'Loading…'}
          value={person}
          onChange={setPerson}
        />
      </Field>
      {!people && error && (
        <Button variant="outline" size="sm" className="w-fit" onClick={reload}>
          Try again
        </Button>
      )}
      {person ? (
        <PersonBalances
          key={person}
          person={person}
          canAdjust={canAdjust}
          onClose={onClose}
          onDone={onDone}
        />
      ) : (
        <DialogFooter>
          <Button variant="outline" onClick={onClose}>
            Close
          </Button>
        </DialogFooter>
      )}
    </>
  )
}

function PersonBalances({
  person,
  canAdjust,
  onClose,
  onDone,
}: Omit<LeaveBalancesSheetProps, 'open'> & { person: string }) {
  const { boot } = useTimeBoot()
  const { data, error: failure, setData } = useLoaded(() => rpc('time.balances', person, 0), [person])
  const [kind, setKind] = useState('')
  const [days, setDays] = useState('')
  const [reason, setReason] = useState('')
  const { busy, error, save } = useSaving()
  const change = readDays(days)
  const kinds = boot?.types.filter(type => type.active && isCounted(type)) ?? []
  const adjust = () =>
    save(
      () => rpc('time.balance.adjust', person, kind, change ?? 0, reason.trim()),
      changed => {
        setData({ balances: changed })
        setDays('')
        setReason('')
        toast.success("Balance changed. It's logged with your reason.")
        onDone()
      },
    )

  return (
    <>
      {failure ? <FormError error={failure} /> : <BalancesCard balances={data?.balances} />}
      {canAdjust && (
        <fieldset className="grid gap-4 border-line border-t pt-4">
          <legend className="sr-only">Change a balance</legend>
          <p className="font-semibold text-sm" aria-hidden="true">
            Change a balance
          </p>
          <div className="grid gap-4 sm:grid-cols-2">
            <Field label="Kind of leave">
              <FormSelect
                value={kind}
                onChange={setKind}
                placeholder="Choose"
                options={kinds.map(({ id, name }) => [id, name] as const)}
              />
            </Field>
            <Field label="Days" hint="Days to add. A minus number takes days away, for example -2 or 1.5.">
              <FormInput value={days} onChange={setDays} inputMode="decimal" placeholder="e.g. 3 or -1.5" />
            </Field>
          </div>
          <Field label="Why" hint="Kept in the log, for example: opening balance from the old register.">
            <FormInput value={reason} onChange={setReason} maxLength={500} />
          </Field>
        </fieldset>
      )}
      <DialogFooter error={error}>
        <Button variant="outline" onClick={onClose}>
          Close
        </Button>
        {canAdjust && (
          <Button disabled={busy || !kind || change === undefined || !reason.trim()} onClick={adjust}>
            {busy ? 'Saving…' : 'Change balance'}
          </Button>
        )}
      </DialogFooter>
    </>
  )
}

function BalancesCard({ balances }: { balances?: LeaveBalance[] }) {
  if (!balances?.length)
    return (
      <Card className="px-4 py-3 text-muted text-sm">
        {balances ? 'No leave types with a balance.' : 'Loading…'}
      </Card>
    )
  return (
    <Card>
      <ul>
        {balances.map(({ typeId, name, color, granted, carried, adjusted, taken, pending, left }) => (
          <li
            key={typeId}
            className="flex items-center gap-3 border-line border-t px-4 py-2.5 first:border-t-0"
          >
            <ColorDot color={color} />
            <span className="min-w-0 grow text-sm">
              {name}
              <span
                className="num block text-compact text-muted"
                title="Given this year · carried · changed by hand · taken · waiting"
              >
                {daysText(granted + carried)}
                {adjusted !== 0 && `${adjusted > 0 ? ' + ' : ' − '}${toTenth(Math.abs(adjusted))}`}
                {` · ${daysText(taken)} taken`}
                {pending !== 0 && ` · ${daysText(pending)} waiting`}
              </span>
            </span>
            <strong className="num font-semibold text-sm">
              {left === null ? 'No limit' : daysText(left)}
            </strong>
          </li>
        ))}
      </ul>
    </Card>
  )
}
