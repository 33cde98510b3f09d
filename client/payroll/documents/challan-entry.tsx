import { monthYear, periodText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormRow } from '../../ui/form/form-row'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import type { TypedChallans } from './use-typed-challans'

interface ChallanEntryProps {
  isCertificate: boolean
  /** whose certificate it is */
  name: string
  challans: TypedChallans
}

/** Where the tax of each month was deposited: typed once, for every document of the company. */
export function ChallanEntry({ isCertificate, name, challans }: ChallanEntryProps) {
  const { months, missing, isChanged, problem, type } = challans
  const { busy, error, save } = useSaving()
  if (!months.length)
    return isCertificate ? (
      <p className="mt-4 text-muted text-sm">
        No tax was deducted from {name || 'them'} in this income year, so there is no deposit to show.
      </p>
    ) : null
  return (
    <FormRow
      label={
        isCertificate ? 'Where the tax was deposited' : `Tax deposit for ${monthYear(months[0]?.m ?? '')}`
      }
      tour="doc-ch"
      info={`${isCertificate ? '' : 'Not deposited yet? Leave it empty and the slip leaves it off. '}Copy it from the challan receipt. It is saved for the whole company, so every slip and certificate for that month fills itself in.`}
    >
      {isCertificate && missing > 0 && (
        <p className="mb-2 text-compact text-muted">
          <b className="font-medium text-bad">
            {missing} of {plural(months.length, 'month')} not recorded yet.
          </b>{' '}
          Until each month has its challan number and date, the certificate is an unsigned draft and can't be
          emailed: signing before the tax is deposited makes the signer personally liable (s.144).
        </p>
      )}
      <ul className="grid gap-2">
        {months.map(({ m, tax, no, date }) => (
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
                value={no}
                onChange={no => type(m, { no })}
              />
            </span>
            <span className="w-44">
              <DateInput
                aria-label={`Challan date, ${monthYear(m)}`}
                value={date}
                onChange={date => type(m, { date })}
              />
            </span>
          </li>
        ))}
      </ul>
      {isChanged && (
        <div className="mt-2 flex items-center gap-3">
          <Button
            size="sm"
            variant="outline"
            disabled={busy || problem !== ''}
            onClick={() => save(challans.save, () => {})}
          >
            {busy ? 'Saving…' : 'Save the deposit'}
          </Button>
          <FormError error={problem || error} />
        </div>
      )}
    </FormRow>
  )
}
