/*
 * Shows what happened to a month's payroll, entry by entry, in a side sheet. The entries are
 * loaded by month and drawn in the order the server sends them. Each one names who did what and
 * when, then lists its changes per person, where a missing `before` or `after` stands for a line
 * that was added or taken away. Field names become labels and values become text in two lookups at
 * the end, which also cope with fields they don't know.
 */
import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import type { PayChange, PayHistoryEntry } from '../../../model/payroll/payroll-run'
import { PAY_HEADS, type PayHead } from '../../../model/payroll/salary-line'
import { ownDateTime } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { NotLoaded } from '../../ui/not-loaded'

interface PayHistoryDialogProps {
  open: boolean
  month: string
  onClose(): void
}

/** Every save, answer, approval, reopening and void of a month. */
export const PayHistoryDialog = ({ open, month, onClose }: PayHistoryDialogProps) => (
  <PanelSheet
    open={open}
    onClose={onClose}
    wide
    title={`${monthYear(month)}: history`}
    desc="Every save, answer, approval, reopening and void, newest first. Amounts are as they were."
  >
    <Entries month={month} />
  </PanelSheet>
)

function Entries({ month }: { month: string }) {
  // Month is the dependency, so another month loads its own history. Until there is data, the same
  // placeholder covers both loading and failure, with a retry.
  const { data, error, reload } = useLoaded(() => rpc('payroll.history', month), [month])
  if (!data) return <NotLoaded error={error} retry={reload} rows={4} />
  if (!data.items.length)
    return (
      <p className="py-6 text-muted text-sm">
        Nothing recorded for this month yet. Months saved before approvals existed start their history with
        the next save.
      </p>
    )
  return (
    <ul className="grid gap-3 pt-5">
      {data.items.map(entry => (
        <Entry key={entry.id} entry={entry} />
      ))}
    </ul>
  )
}

/**
 * Typed by the action itself, so a new kind of action doesn't compile until it has its words here.
 */
const PAY_HISTORY_ACTIONS: Record<PayHistoryEntry['action'], string> = {
  save: 'saved the sheet',
  classify: 'said what bonuses and contributions were',
  approve: 'approved and locked it',
  reopen: 'reopened it',
  void: 'voided it',
  request: 'asked for approval',
  files: 'made the eTDS files',
}
/**
 * Changes drawn per entry. With 75 changes, 60 are listed and the last row says "and 15 more".
 */
const MOST_SHOWN = 60

/**
 * "Nothing changed" is said for saves only, because the other actions are worth an entry without
 * changing a line. The run number appears from the second run on.
 */
function Entry({ entry: { by, action, self, run, at, reason, changes } }: { entry: PayHistoryEntry }) {
  return (
    <li className="rounded-lg border border-line px-4 py-3 text-sm">
      <p className="flex flex-wrap items-center gap-2">
        <span>
          <b className="font-medium">{by || 'Someone'}</b> {PAY_HISTORY_ACTIONS[action]}
        </span>
        {self && <Badge tone="warn">Self-approved</Badge>}
        {run > 1 && <Badge>Run {run}</Badge>}
        <span className="num ml-auto text-compact text-muted">{ownDateTime(at)}</span>
      </p>
      {reason && <p className="mt-1">“{reason}”</p>}
      {action === 'save' && !changes.length && <p className="mt-1 text-muted">Nothing changed.</p>}
      {changes.length > 0 && (
        <ul className="mt-2 grid gap-1.5 text-compact">
          {changes.slice(0, MOST_SHOWN).map((change, place) => (
            <PayHistoryChange key={place} change={change} isVoid={action === 'void'} />
          ))}
          {changes.length > MOST_SHOWN && (
            <li className="text-muted">and {changes.length - MOST_SHOWN} more</li>
          )}
        </ul>
      )}
    </li>
  )
}

/**
 * The order of the checks matters: past the first two returns both sides exist, so their fields
 * can be compared. A line that went away in a void reads as voided and kept, elsewhere as removed.
 */
function PayHistoryChange({ change, isVoid }: { change: PayChange; isVoid: boolean }) {
  const { name, tin, before, after } = change
  const who = <b className="font-medium">{name}</b>
  if (!before) return <li>{who} added</li>
  if (!after)
    return (
      <li>
        {who} {isVoid ? 'voided (kept, read-only)' : 'removed'}
        {before.basic !== undefined && ` (basic ${valueText('basic', before.basic)})`}
      </li>
    )
  // Takes the fields of both sides, so one that exists on only one of them is still compared.
  // Comparing as text makes 500 equal to "500" and a missing value equal to an empty one, which
  // keeps differences of mere storage out of the list.
  const fields = [...new Set([...Object.keys(before), ...Object.keys(after)])].filter(
    field => String(before[field] ?? '') !== String(after[field] ?? ''),
  )
  return (
    <li>
      {who}
      {tin && ' · TIN changed'}
      {fields.map(field => (
        <span key={field} className="num block text-muted">
          {PAY_CHANGE_LABELS[field] ?? PAY_HEADS[field as PayHead]?.label ?? field}:{' '}
          {valueText(field, before[field])} → {valueText(field, after[field])}
        </span>
      ))}
    </li>
  )
}

/**
 * Looked up before the pay heads, so a label here wins over the one in PAY_HEADS. A field found in
 * neither is shown under its raw key.
 */
const PAY_CHANGE_LABELS: Record<string, string> = {
  name: 'Name',
  tax: 'TDS',
  pfe: 'PF (employee)',
  loan: 'Loan repayment',
  cm: 'Comment',
  bonus_fest: 'Festival bonus',
  bonus_perf: 'Performance bonus',
  bonus_comm: 'Commission',
  bonus_other: 'Arrear, leave pay or overtime',
  bonus_adv: 'Salary advance',
  bonus_unc: 'Bonus not said yet',
  apart: 'Commission paid by itself',
  pf_pf: 'Employer PF (provident fund)',
  pf_gf: 'Employer PF (gratuity fund)',
}

/**
 * Only missing or empty values become a dash; 0 is a real amount and is formatted as money. Text
 * passes through unchanged, and so does a name, even if it was stored as a number.
 */
function valueText(field: string, value: string | number | undefined) {
  if (value === undefined || value === '') return '—'
  return typeof value === 'number' && field !== 'name' ? formatTaka(value) : String(value)
}
