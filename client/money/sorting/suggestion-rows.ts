import { dayMonthShort } from '../../../model/dates'
import type { SortSuggestion } from '../../../model/money/sorting'
import { formatForeign, formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'

/** What is approved together: one proposal, or all that one paper proves. */
export interface SuggestionRow {
  key: string
  /** speaks for the others */
  first: SortSuggestion
  items: SortSuggestion[]
}

export function rowsOf(items: SortSuggestion[]): SuggestionRow[] {
  const rows = new Map<string, SuggestionRow>()
  for (const item of items) {
    const key = item.kind === 'proof' && item.document ? `doc:${item.document.id}` : item.id
    const row = rows.get(key)
    if (row) row.items.push(item)
    else rows.set(key, { key, first: item, items: [item] })
  }
  return [...rows.values()]
}

export function titleOf({ kind, document, view }: SortSuggestion) {
  const { counterparty, amount_p, currency, date } = view
  const amount = Math.abs(amount_p)
  const sort = KINDS[kind] ?? (document ? (PAPERS[document.type] ?? 'Document') : 'Bank line')
  return [
    ...[sort, counterparty],
    amount &&
      (currency === 'BDT'
        ? formatMoney(poisha(amount), { decimals: amount % 100 ? 2 : 0 })
        : formatForeign(currency, amount)),
    date && dayMonthShort(date),
  ]
    .filter(Boolean)
    .join(' · ')
}

const KINDS: Partial<Record<SortSuggestion['kind'], string>> = {
  ...{ comp_task: 'Compliance', tranche: "Director's tranche" },
}

const PAPERS: Record<string, string> = {
  ...{ bill: 'Receipt', invoice: 'Invoice', challan: 'Challan', bank_statement: 'Statement' },
  deal: 'Agreement',
}

export const proofLineOf = ({ first, items }: SuggestionRow) =>
  items.length === 1
    ? first.view.what
    : `Proof for ${items.map(({ target }) => target.split(':')[0]).join(' and ')}`

/** Why somebody should look first; nothing where it is ready. */
export function concernOf({ items }: SuggestionRow) {
  if (items.every(({ preselect }) => preselect)) return undefined
  const failed = items.flatMap(({ checks }) => checks).find(({ ok }) => ok === false)
  return failed?.label ?? 'Check it before approving'
}
