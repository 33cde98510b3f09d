/*
 * Lists VAT records as rows that open on a click, with the proof chips under each row. The chips
 * stand outside the row's button, because a button can't hold other buttons. A click hands the
 * whole record to the caller, and the list itself doesn't keep which one is open. RecordRow puts
 * the facts of a record into words, and Standing boils its flags and missing details down to one
 * badge.
 */
import { shortDay } from '../../../model/dates'
import type { VatRecord } from '../../../model/money/vat'
import { formatMoney } from '../../../model/money-text'
import { Badge } from '../../ui/badge'
import { EmptyState } from '../../ui/states'
import { useGrowingList } from '../../ui/use-growing-list'
import { useIsPhone } from '../../ui/use-media'
import { type OpensProofs, VatProofChips } from './vat-proof-chips'

interface VatRecordListProps extends OpensProofs {
  records: VatRecord[]
  empty: string
  onOpen(record: VatRecord): void
}

/** The purchases or the sales of a month. */
export function VatRecordList({ records, empty, onOpen, ...proofs }: VatRecordListProps) {
  // Called ahead of the check for an empty list, since hooks must run in the same order on each
  // render.
  const { shown, end } = useGrowingList(records)
  if (!records.length) return <EmptyState compact title={empty} />
  return (
    <>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {shown.map(record => (
          <li key={record.id}>
            <button
              type="button"
              onClick={() => onOpen(record)}
              className="flex w-full items-center gap-4 px-4 py-3 text-left text-sm hover:bg-hover"
            >
              <RecordRow record={record} />
            </button>
            <VatProofChips proofs={record.proofs} {...proofs} className="px-4 pb-3" />
          </li>
        ))}
      </ul>
      {end}
    </>
  )
}

/**
 * The 6.10 mark is fitted to the screen: a phone has it as a short word among the facts, while a
 * wider screen spells out the limit there and adds a badge.
 */
function RecordRow({ record }: { record: VatRecord }) {
  const isPhone = useIsPhone()
  const { side, cp_name, number, big, value_p, vat_p } = record
  // Facts that don't apply are falsy and drop out before the join, so no stray dots are left. A
  // record without an issue date shows the date of its entry. A purchase added by hand under
  // reverse charge reads as its day, "added by hand" and "reverse charge".
  const facts = [
    shortDay(record.issued_on ?? record.entry_date),
    big && (isPhone ? '6.10' : 'above Tk 2 lakh (6.10)'),
    record.source === 'manual' ? 'added by hand' : `entry ${record.journal_no}`,
    record.reverse_charge && 'reverse charge',
    record.kind === 'credit_note' && 'credit note',
  ]
  return (
    <>
      <span className="min-w-0 grow">
        <span className="block font-medium sm:truncate">
          {cp_name || (side === 'purchase' ? 'No supplier name yet' : 'No buyer name yet')}
          {number && <span className="font-normal text-muted"> · {number}</span>}
        </span>
        <span className="block text-compact text-muted">{facts.filter(Boolean).join(' · ')}</span>
      </span>
      <span className="flex shrink-0 items-center gap-4 max-sm:flex-col max-sm:items-end max-sm:gap-1.5">
        <span data-vexo-money="" className="num text-right">
          <span className="block font-medium">{formatMoney(value_p, { decimals: 2 })}</span>
          <span className="block text-compact text-muted">VAT {formatMoney(vat_p, { decimals: 2 })}</span>
        </span>
        <span className="flex justify-end gap-2 sm:w-40">
          {big && !isPhone && <Badge tone="info">6.10</Badge>}
          <Standing record={record} />
        </span>
      </span>
    </>
  )
}

/**
 * Flags go before missing details: a record with one flag and two missing details says "Check
 * VAT", not "2 missing". Ready needs both lists to be empty.
 */
function Standing({ record: { flags, missing } }: { record: VatRecord }) {
  if (flags.length) return <Badge tone="bad">Check VAT</Badge>
  if (missing.length) return <Badge tone="warn">{missing.length} missing</Badge>
  return <Badge tone="good">Ready</Badge>
}
