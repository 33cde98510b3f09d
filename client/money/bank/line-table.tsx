/*
 * Lists bank lines in a table where each can be handled alone or ticked and accepted with others.
 * LineTable keeps the ticks as ids and works out the ticked lines and the state of the header box
 * from them on each render. Row holds no state: it reports its tick upwards and passes its other
 * steps straight to `steps`. Lines without a suggestion can't be ticked, since there is nothing to
 * accept on them.
 */
import { useState } from 'react'
import { shortDay } from '../../../model/dates'
import type { BankLine } from '../../../model/money/bank-review'
import { translate } from '../../core/strings'
import { toggled } from '../../core/toggled'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { passFocusOn } from '../../ui/pass-focus-on'
import { Spinner } from '../../ui/spinner'
import { LineAmount } from './line-amount'
import { LineMenu } from './line-menu'
import type { LineSteps } from './line-steps'
import { SaleVat } from './sale-vat'
import { ConfidenceBadge } from './suggestion'

interface LineTableProps {
  lines: BankLine[]
  steps: LineSteps
  onAcceptAll(lines: BankLine[]): Promise<void>
}

/** Many lines at a glance; what is ticked is accepted together. */
export function LineTable({ lines, steps, onAcceptAll }: LineTableProps) {
  // May still hold ids of lines that have since left the list, so it is never counted directly.
  const [picked, setPicked] = useState<string[]>([])
  const [busy, setBusy] = useState(false)
  const suggested = lines.filter(({ suggestion }) => suggestion).map(({ id }) => id)
  // Filtering `lines` drops the ids that are gone and keeps the order of the table. With a and b
  // picked and b accepted on its own, only a is left and the button counts 1.
  const ticked = lines.filter(({ id }) => picked.includes(id))
  // The length is tested because `every` is true for an empty list, and a table without
  // suggestions would then show its header box as ticked.
  const isWhole = suggested.length > 0 && suggested.every(id => picked.includes(id))
  // The button stays disabled until onAcceptAll is through, so the same lines aren't sent twice.
  // Clearing the ticks comes last and covers all of them, also those made while it was running.
  const acceptAll = async () => {
    setBusy(true)
    await onAcceptAll(ticked)
    setBusy(false)
    setPicked([])
  }
  // The header box has three states. With three suggested lines among five, one tick makes it
  // indeterminate, and clicking it then picks all three. Only when all three are picked does a
  // click clear them. The button below appears with the first ticked line.
  return (
    <>
      <div className="overflow-clip rounded-lg border border-line bg-card">
        <table className="w-full table-fixed text-left text-sm">
          <thead className="bg-surface text-compact text-muted">
            <tr>
              <th scope="col" className="w-11 px-4 py-2">
                <Checkbox
                  aria-label="Select all with a suggestion"
                  checked={isWhole || (ticked.length > 0 && 'indeterminate')}
                  disabled={!suggested.length}
                  onCheckedChange={() => setPicked(isWhole ? [] : suggested)}
                />
              </th>
              <th scope="col" className="w-16 px-2 py-2 font-medium">
                {translate('money.bank.date')}
              </th>
              <th scope="col" className="px-2 py-2 font-medium">
                {translate('money.bank.description')}
              </th>
              <th scope="col" className="w-33 px-2 py-2 text-right font-medium">
                {translate('money.bank.amount')}
              </th>
              <th scope="col" className="w-[26%] px-4 py-2 font-medium">
                {translate('money.bank.suggestion')}
              </th>
              <th scope="col" className="w-49">
                <span className="sr-only">Steps</span>
              </th>
            </tr>
          </thead>
          <tbody>
            {lines.map(line => (
              <Row
                key={line.id}
                line={line}
                steps={steps}
                isPicked={picked.includes(line.id)}
                onToggle={() => setPicked(toggled(picked, line.id))}
              />
            ))}
          </tbody>
        </table>
      </div>
      {ticked.length > 0 && (
        <div className="sticky bottom-4 mt-4 flex justify-center">
          <Button size="lg" className="shadow-float" disabled={busy} onClick={acceptAll}>
            {busy && <Spinner />}
            {translate('money.bank.acceptAll', { n: ticked.length })}
          </Button>
        </div>
      )}
    </>
  )
}

/**
 * The tick is handed in because the header box and the shared button need to know of it too.
 */
interface RowProps {
  line: BankLine
  steps: LineSteps
  isPicked: boolean
  onToggle(): void
}

function Row({ line, steps, isPicked, onToggle }: RowProps) {
  const { value_date, description, ref, place_name, amount_p, currency, suggestion } = line
  const { onAccept, onPick, onVat, onLeaveOut } = steps
  // Accepting from a row passes no `always`, so unlike on the cards no rule can be made here. The
  // description gives way to the reference when it is blank, and to a dash when both are. Its
  // title joins whichever of the two there are, so the full text can be read where the cell cuts
  // it off.
  return (
    <tr ref={passFocusOn} className={mergeClasses('border-line border-t', isPicked && 'bg-violet-soft')}>
      <td className="px-4 py-2.5">
        <Checkbox
          aria-label={`Select ${description}`}
          checked={isPicked}
          disabled={!suggestion}
          onCheckedChange={onToggle}
        />
      </td>
      <td className="whitespace-nowrap px-2 py-2.5 text-muted">{shortDay(value_date)}</td>
      <td className="px-2 py-2.5">
        <OutsideText className="block truncate" title={[description, ref].filter(Boolean).join(' · ')}>
          {description || ref || '—'}
        </OutsideText>
        <span className="block truncate text-compact text-muted">{place_name}</span>
      </td>
      <td className="px-2 py-2.5 text-right">
        <LineAmount amount={amount_p} currency={currency} signed strong />
      </td>
      <td className="px-4 py-2.5" title={suggestion?.reason}>
        {suggestion ? (
          <span className="grid grid-cols-1 gap-1.5">
            <span className="flex items-center gap-2">
              <ConfidenceBadge confidence={suggestion.confidence} />
              <span className="min-w-0 truncate">{suggestion.proposal.label}</span>
            </span>
            <SaleVat line={line} onChange={onVat} />
          </span>
        ) : (
          <span className="text-muted">—</span>
        )}
      </td>
      <td className="py-2.5 pr-3">
        <span className="flex items-center justify-end gap-1.5">
          <Button size="sm" variant={suggestion ? 'ghost' : 'outline'} onClick={() => onPick(line)}>
            {translate(suggestion ? 'money.bank.change' : 'money.bank.pickShort')}
          </Button>
          {suggestion && (
            <Button size="sm" onClick={() => onAccept(line)}>
              {translate('money.bank.accept')}
            </Button>
          )}
          {onLeaveOut && <LineMenu line={line} onLeaveOut={onLeaveOut} />}
        </span>
      </td>
    </tr>
  )
}
