import { useState } from 'react'
import { monthYear, periodText, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { checkChallans, cleanChallan } from '../../../model/payroll/documents/challans'
import type { Deposit } from '../../../model/payroll/pay-documents'
import type { Challan } from '../../../model/payroll/pay-year'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormRow } from '../../ui/form/form-row'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'

interface ChallanEntryProps {
  isCertificate: boolean
  /** whose certificate it is */
  name: string
  deposits: Deposit[]
  onSaved(): void
}

/** Where the tax of each month was deposited: typed once, for every document of the company. */
export function ChallanEntry({ isCertificate, name, deposits, onSaved }: ChallanEntryProps) {
  const [typed, setTyped] = useState<Record<string, Challan & { was: Challan }>>({})
  const { busy, error, save } = useSaving()
  const taxed = deposits.filter(({ tax }) => tax > 0)
  if (!taxed.length)
    return isCertificate ? (
      <p className="mt-4 text-muted text-sm">
        No tax was deducted from {name || 'them'} in this income year, so there is no deposit to show.
      </p>
    ) : null
  const changes = taxed.flatMap(({ m, no, date }) => {
    const entry = typed[m]
    if (!entry) return []
    const next = cleanChallan(entry)
    return next.no !== no || next.date !== date ? [{ m, ...next, was: entry.was }] : []
  })
  const problem = checkChallans(changes, todayBd())
  const missing = taxed.filter(({ no, date }) => !no || !date).length
  const keep = () =>
    save(
      () => rpc('legacy:apiPayChallanSave', changes),
      () => {
        setTyped({})
        onSaved()
      },
    )
  return (
    <FormRow
      label={
        isCertificate ? 'Where the tax was deposited' : `Tax deposit for ${monthYear(taxed[0]?.m ?? '')}`
      }
      tour="doc-ch"
      info={`${isCertificate ? '' : 'Not deposited yet? Leave it empty and the slip leaves it off. '}Copy it from the challan receipt. It is saved for the whole company, so every slip and certificate for that month fills itself in.`}
    >
      {isCertificate && missing > 0 && (
        <p className="mb-2 text-compact text-muted">
          <b className="font-medium text-bad">
            {missing} of {plural(taxed.length, 'month')} not recorded yet.
          </b>{' '}
          Until each month has its challan number and date, the certificate is an unsigned draft and can't be
          emailed: signing before the tax is deposited makes the signer personally liable (s.144).
        </p>
      )}
      <ul className="grid gap-2">
        {taxed.map(({ m, tax, ...known }) => {
          const shown = typed[m] ?? known
          const type = (part: Partial<Challan>) =>
            setTyped(all => {
              const was = all[m]?.was ?? { no: known.no, date: known.date }
              return { ...all, [m]: { no: shown.no, date: shown.date, was, ...part } }
            })
          return (
            <li key={m} className="flex flex-wrap items-center gap-2">
              {isCertificate && (
                <span className="num w-24 text-sm">
                  {periodText(m)}
                  <span className="block text-compact text-muted">{formatTaka(tax)} TDS</span>
                </span>
              )}
              <span className="min-w-40 grow">
                <FormInput
                  aria-label={`Challan number, ${monthYear(m)}`}
                  placeholder="Challan no."
                  maxLength={120}
                  spellCheck={false}
                  value={shown.no}
                  onChange={no => type({ no })}
                />
              </span>
              <span className="w-44">
                <DateInput
                  aria-label={`Challan date, ${monthYear(m)}`}
                  value={shown.date}
                  onChange={date => type({ date })}
                />
              </span>
            </li>
          )
        })}
      </ul>
      {changes.length > 0 && (
        <div className="mt-2 flex items-center gap-3">
          <Button size="sm" variant="outline" disabled={busy || problem !== ''} onClick={keep}>
            {busy ? 'Saving…' : 'Save the deposit'}
          </Button>
          <FormError error={problem || error} />
        </div>
      )}
    </FormRow>
  )
}
