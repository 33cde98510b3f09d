/*
 * Renders one waiting approval as a list item: its wording, its journal lines and the two answers
 * to it. The record's kind picks an entry from a table that holds the server calls and texts, so
 * the row handles the three kinds with the same code. Approving goes through a toast that can be
 * undone, while declining first asks for a reason in a dialog. Both paths set the same answered
 * flag, which disables the buttons, and both pass on onDone.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import { monthYear, shortDate } from '../../../model/dates'
import type { MoneyApproval } from '../../../model/money/close'
import type { EntryLine } from '../../../model/money/entry'
import { formatForeign } from '../../../model/money-text'
import { totalOf } from '../../../model/poisha'
import type { WaitingRowProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { focusAfterRemove } from '../../ui/focus-restore'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { MetaLine } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { undoToast } from '../../ui/undo-toast'
import { MoneyAmount } from '../kit/money-amount'

/**
 * Keyed by the record's kind. A new kind needs a full entry here, because the row reads all of
 * these fields without a fallback. The spreads merge into one flat object per kind, so label,
 * done, no, question and declined sit beside approve and decline.
 */
const WAYS = {
  manual: {
    approve: (id: string) => rpc('acc.manual.approve', id),
    decline: (id: string, why: string) => rpc('acc.manual.decline', id, why),
    ...{ label: 'Approve', done: 'Approved. It is posted in a few seconds.' },
    ...{ no: 'Decline', question: 'Why are you declining it?', declined: 'Declined.' },
  },
  closed: {
    approve: (id: string) => rpc('acc.review.approve', id),
    decline: (id: string, why: string) => rpc('acc.review.discard', id, why),
    ...{ label: 'Approve', done: 'Approved. It is posted in a few seconds.' },
    ...{ no: 'Discard', question: 'Why discard this entry?', declined: 'Entry discarded.' },
  },
  reopen: {
    approve: (id: string) => rpc('acc.period.reopenApprove', id),
    decline: (id: string, why: string) => rpc('acc.period.reopenDecline', id, why),
    ...{ label: 'Approve reopening', done: 'Approved. The month opens in a few seconds.' },
    ...{ no: 'Decline', question: 'Why does it stay closed?', declined: 'The month stays closed.' },
  },
}

/** An entry or the reopening of a month that needs a second person. */
export function MoneyApprovalRow({ record, onDone }: WaitingRowProps<'money.approval'>) {
  // waits serves as flag and text at once: when set, it blocks the approve button and ends the
  // note beside it. Declining stays possible, so somebody can still withdraw an entry they can't
  // approve themselves.
  const { id, kind, lines, waits, by } = record
  // Links the data-focus attribute of the row's heading to the focusAfterRemove call in declined.
  // Both must carry the same id.
  const row = useId()
  const way = WAYS[kind]
  const [declining, setDeclining] = useState(false)
  const [answered, setAnswered] = useState(false)
  // Nothing is sent from here directly. The server call is handed over as run, and hide and
  // restore switch answered on and off, so an undone approval leaves the buttons usable again.
  const approve = () =>
    undoToast({
      done: way.done,
      hide: () => setAnswered(true),
      restore: () => setAnswered(false),
      run: () => way.approve(id),
      onDone,
    })
  // Handed to the reason form as its onDone; the decline call itself is the form's run. The focus
  // is dealt with before onDone tells the parent, which may then take the row out of the list.
  const declined = () => {
    setAnswered(true)
    toast.success(way.declined)
    focusAfterRemove(row)
    onDone()
  }
  return (
    <li data-item="" className="grid gap-3 border-line border-t px-4 py-4 first:border-t-0">
      <div data-focus={row} tabIndex={-1} className="flex flex-wrap items-start gap-x-4 gap-y-2 text-sm">
        <Words record={record} />
        {kind !== 'reopen' && <MoneyAmount p={record.amount_p} decimals={2} strong />}
      </div>
      {lines.length > 0 && <JournalLinesTable lines={lines} />}
      <div className="flex flex-wrap items-center justify-end gap-2">
        {waits && <p className="mr-auto basis-60 text-compact text-muted">{ownNote(kind, waits)}</p>}
        <Button variant="ghost" size="sm" disabled={answered} onClick={() => setDeclining(true)}>
          {way.no} with a reason
        </Button>
        <Button haptic variant="outline" size="sm" disabled={answered || Boolean(waits)} onClick={approve}>
          {way.label}
        </Button>
      </div>
      <FormModal open={declining} onClose={() => setDeclining(false)} title={`${way.no} it?`}>
        <ReasonForm
          question={way.question}
          hint={`${by} sees it.`}
          label={way.no}
          destructive
          maxLength={300}
          run={why => way.decline(id, why)}
          onDone={declined}
          onClose={() => setDeclining(false)}
        />
      </FormModal>
    </li>
  )
}

/**
 * The first sentence depends on whether a reopening or an entry waits, and the text from the
 * record follows it unchanged.
 */
const ownNote = (kind: MoneyApproval['kind'], waits: string) =>
  `${kind === 'reopen' ? 'A second person approves a reopen you asked for.' : 'Someone else approves what you wrote.'} ${waits}`

/**
 * For a reopening, date names the month and memo is the reason, which is shown in quotes on its
 * own line. For an entry, date is a day and memo is optional.
 */
function Words({ record: { kind, what, date, by, memo, replaces } }: { record: MoneyApproval }) {
  if (kind === 'reopen')
    return (
      <p className="min-w-0 grow basis-56">
        <span className="font-medium">Reopen {monthYear(date)}</span> · asked by {by}
        <OutsideText className="block text-compact text-muted italic">“{memo}”</OutsideText>
      </p>
    )
  // Shared by the manual and closed kinds. When the entry replaces another, the old number and
  // amount are shown too, so the approver can compare them with the new amount at the right of the
  // row.
  return (
    <p className="min-w-0 grow basis-56">
      <span className="font-medium">{what}</span> · {shortDate(date)}
      <span className="block text-compact text-muted">
        Written by {by}
        {replaces && (
          <>
            {' '}
            in place of {replaces.no} (<MoneyAmount p={replaces.amount_p} decimals={2} />)
          </>
        )}
        {kind === 'closed' && ', waiting because its month’s books are closed'}
        {memo && <OutsideText> · “{memo}”</OutsideText>}
      </span>
    </p>
  )
}

/**
 * Gives false instead of a text when the line is in BDT or its foreign amount is zero, so the rate
 * appears only where there is a foreign amount to go with it.
 */
const foreignText = ({ cur, cur_amount_p, rate }: Pick<EntryLine, 'cur' | 'cur_amount_p' | 'rate'>) =>
  cur !== 'BDT' && cur_amount_p > 0 && `${formatForeign(cur, cur_amount_p)} at ${rate}`

/**
 * Starts unfolded, so the approver sees the lines without asking for them. The rows are keyed by
 * their position because the same account can occur twice in one entry, and the list isn't
 * reordered here.
 */
function JournalLinesTable({ lines }: Pick<MoneyApproval, 'lines'>) {
  const [shown, setShown] = useState(true)
  // Adds up one side. Debit lines of 1000 and 200 with one credit line of 1200 give 1200 for D and
  // 1200 for C, which the footer shows under their columns.
  const sideOf = (dc: 'D' | 'C') =>
    totalOf(
      lines.filter(line => line.dc === dc),
      ({ amount_p }) => amount_p,
    )
  return (
    <div>
      <button
        type="button"
        aria-expanded={shown}
        className="text-compact text-muted underline-offset-2 hover:underline"
        onClick={() => setShown(!shown)}
      >
        {shown ? 'Hide the lines' : `View the ${lines.length} lines`}
      </button>
      {shown && (
        <table data-vexo-money="" className="mt-2 w-full text-compact">
          <thead className="text-left text-muted">
            <tr>
              <th className="py-1.5 font-normal">Account</th>
              <th className="py-1.5 text-right font-normal">Debit</th>
              <th className="py-1.5 text-right font-normal">Credit</th>
            </tr>
          </thead>
          <tbody>
            {lines.map(({ code, label, dc, amount_p, ...line }, place) => (
              <tr key={place} className="border-line border-t align-top">
                <td className="py-1.5 pr-2">
                  <span className="text-muted">{code}</span> {label}
                  <MetaLine items={[line.party, foreignText(line), line.text]} />
                </td>
                <td className="py-1.5 text-right">
                  {dc === 'D' && <MoneyAmount p={amount_p} decimals={2} />}
                </td>
                <td className="py-1.5 pl-3 text-right">
                  {dc === 'C' && <MoneyAmount p={amount_p} decimals={2} />}
                </td>
              </tr>
            ))}
          </tbody>
          <tfoot className="font-medium">
            <tr className="border-line border-t">
              <td className="py-1.5">Total</td>
              <td className="py-1.5 text-right">
                <MoneyAmount p={sideOf('D')} decimals={2} />
              </td>
              <td className="py-1.5 pl-3 text-right">
                <MoneyAmount p={sideOf('C')} decimals={2} />
              </td>
            </tr>
          </tfoot>
        </table>
      )}
    </div>
  )
}
