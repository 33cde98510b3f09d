/*
 * Shows the amounts withheld from others, in one card per group, and the list of deposits made.
 * Withholding and Deposits each build a line of text per entry and share EntryRows and EntryRow
 * for the look and the click. Both render nothing when their list is empty, and both hand the
 * journal_id of a pressed row to onEntry.
 */
import type { ReactNode } from 'react'
import { shortDate, shortDay } from '../../../model/dates'
import type { TaxSummary, WithholdingGroup } from '../../../model/money/tax'
import type { Poisha } from '../../../model/poisha'
import { translate } from '../../core/strings'
import { TitledCard } from '../../ui/titled-card'
import { MoneyAmount } from '../kit/money-amount'

/**
 * Limits the rows in a withholding card, not the deposits. Of 12 rows the first 8 are shown, so
 * the order in which they arrive decides which ones are seen. The three figures above them come
 * from the group itself and don't change with this number.
 */
const MOST_ROWS = 8

interface WithholdingProps {
  groups: WithholdingGroup[]
  onEntry(id: string): void
}

/** What the company kept from others, and how much of it the government still waits for. */
export function Withholding({ groups, onEntry }: WithholdingProps) {
  if (!groups.length) return null
  // The text of a row is joined from the parts that exist. Without challans the join gives an
  // empty string, which the filter removes, so no separator is left hanging at the end. A row
  // without a party shows its number instead.
  return (
    <section data-tour="tax-withholding">
      <h2 className="mb-3 font-semibold text-base">{translate('tax.withholding')}</h2>
      <div className="grid grid-cols-1 gap-4 lg:grid-cols-2">
        {groups.map(({ key, label, deducted_p, deposited_p, to_deposit_p, rows }) => (
          <TitledCard key={key} title={label}>
            <dl className="mb-3 flex flex-wrap gap-x-8 gap-y-3">
              <Figure label={translate('tax.deducted')} amount={deducted_p} />
              <Figure label={translate('tax.depositedShort')} amount={deposited_p} />
              <Figure label={translate('tax.toDeposit')} amount={to_deposit_p} strong />
            </dl>
            <EntryRows>
              {rows.slice(0, MOST_ROWS).map(({ journal_id, date, party, no, challans, amount_p }) => (
                <EntryRow
                  key={journal_id}
                  text={[shortDay(date), party || no, challans.join(', ')].filter(Boolean).join(' · ')}
                  amount={amount_p}
                  onOpen={() => onEntry(journal_id)}
                />
              ))}
            </EntryRows>
          </TitledCard>
        ))}
      </div>
    </section>
  )
}

export function Deposits({
  deposits,
  onEntry,
}: Pick<TaxSummary, 'deposits'> & Pick<WithholdingProps, 'onEntry'>) {
  if (!deposits.length) return null
  // The deposits are listed in full, and with shortDate where the withholding rows use shortDay.
  // An empty what or challan drops out of the text together with its separator.
  return (
    <TitledCard title={translate('tax.deposited')}>
      <EntryRows>
        {deposits.map(({ journal_id, date, what, challan, amount_p }) => (
          <EntryRow
            key={journal_id}
            text={[shortDate(date), what, challan].filter(Boolean).join(' · ')}
            amount={amount_p}
            onOpen={() => onEntry(journal_id)}
          />
        ))}
      </EntryRows>
    </TitledCard>
  )
}

/**
 * Renders a dt and dd pair, so it has to stand inside a dl, as it does in Withholding.
 */
export const Figure = ({
  label,
  amount,
  strong = false,
}: {
  label: string
  amount: Poisha
  strong?: boolean
}) => (
  <div>
    <dt className="text-compact text-muted">{label}</dt>
    <dd>
      <MoneyAmount p={amount} strong={strong} />
    </dd>
  </div>
)

const EntryRows = ({ children }: { children: ReactNode }) => (
  <ul className="divide-y divide-line">{children}</ul>
)

/**
 * The text gives way and is cut off when the row gets narrow, so the amount beside it keeps its
 * room.
 */
const EntryRow = ({ text, amount, onOpen }: { text: string; amount: Poisha; onOpen(): void }) => (
  <li>
    <button
      type="button"
      onClick={onOpen}
      className="flex w-full justify-between gap-4 py-2 text-left text-sm hover:bg-hover"
    >
      <span className="min-w-0 truncate">{text}</span>
      <MoneyAmount p={amount} decimals={2} />
    </button>
  </li>
)
