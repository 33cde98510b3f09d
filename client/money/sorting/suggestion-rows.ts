/*
 * Builds the two short texts of a suggestion row: its title and, unless it is preselected, the
 * reason to look closer.
 */
import { dayMonthShort } from '../../../model/dates'
import type { SortSuggestion } from '../../../model/money/sorting'
import { formatForeign, formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'

export function suggestionTitle({ kind, document, view }: SortSuggestion) {
  const { counterparty, amount_p, currency, date } = view
  const amount = Math.abs(amount_p)
  // A kind listed in KINDS wins over the document's type; an unlisted type becomes Document, and
  // no document means Bank line.
  const sort = KINDS[kind] ?? (document ? (DOC_CLASS_LABELS[document.type] ?? 'Document') : 'Bank line')
  // Falsy parts are filtered out, so an empty counterparty or a zero amount leaves no stray
  // separator.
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

const DOC_CLASS_LABELS: Record<string, string> = {
  ...{ bill: 'Receipt', invoice: 'Invoice', challan: 'Challan', bank_statement: 'Statement' },
  ...{ deal: 'Agreement', resolution: 'Resolution', share_paper: 'Share papers' },
}

/** Why somebody should look first; nothing where it is ready. */
export function suggestionConcern({ preselect, checks }: SortSuggestion) {
  if (preselect) return undefined
  // Only an explicit false counts as failed, so null is passed over.
  return checks.find(({ ok }) => ok === false)?.label ?? 'Check it before approving'
}
