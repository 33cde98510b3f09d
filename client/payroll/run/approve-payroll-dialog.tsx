/*
 * Shows a month's totals, warnings and open questions in a sheet, saves the answers and then locks
 * the month. Answers are kept here while the sheet is mounted, and are judged again on each render
 * to set the totals, the button and its label. A press saves the answers first, as that gives the
 * sequence number which the approval must carry. The number moves on by a saved answer or after a
 * conflict, but not when a newer run merely arrives, so nobody approves what they haven't looked
 * at.
 */
import { useLayoutEffect, useRef, useState } from 'react'
import { dayMonthShort, monthYear } from '../../../model/dates'
import { formatMoney, formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { AccruedSalaries, PayrollRun } from '../../../model/payroll/payroll-run'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { asSent } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { celebrate } from '../../core/celebrate'
import { RpcError, rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { DialogFor } from '../../ui/dialog-for'
import { FormError } from '../../ui/form/form-error'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { NoteBox } from '../../ui/note-box'
import { refresh } from '../salary/salary-store'
import { answersToSend, firstApprovalAnswers, judgeAnswers, taxChange } from './approval-answers'
import { ApprovalQuestions } from './approval-questions'

interface ApprovePayrollDialogProps {
  open: boolean
  month: string
  /**
   * Without a run there is nothing to show, even when `open` is set.
   */
  run: PayrollRun | undefined
  lines: SheetLine[]
  /**
   * Has to reckon from the line it is given, bonus split included: it is asked once as the line is
   * and once with the typed answers, and the difference goes into the totals.
   */
  suggestTax(line: SheetLine): number
  onClose(): void
  /**
   * Gets the text that `approve` returns, also when answers were saved without an approval.
   */
  onDone(message: string): void
}

/** Asks what the accounts need to know of a month, and locks it. */
export const ApprovePayrollDialog = ({ open, run, ...props }: ApprovePayrollDialogProps) => (
  <DialogFor value={open ? run : undefined}>
    {(shown, isOpen) => <Approval {...props} run={shown} open={isOpen} />}
  </DialogFor>
)

function Approval({
  open,
  month,
  run,
  lines,
  suggestTax,
  onClose,
  onDone,
}: ApprovePayrollDialogProps & { run: PayrollRun }) {
  // Blockers name people by id, so lines are looked up rather than searched for each one.
  const known = new Map(lines.map(line => [line.id, line]))
  // Filled in once, from the first run. A newer run doesn't reset it, so a refresh after a
  // conflict keeps what was typed.
  const [answers, setAnswers] = useState(() => firstApprovalAnswers(run, known))
  // what was saved by an attempt that failed later on counts as seen
  const seq = useRef(run.seq)
  // The number of the run on the screen, which may be ahead of `seq`. It is a ref because
  // `submitApproval` goes on after a refresh with the `run` of the render in which it was pressed,
  // and would read the old number there.
  const newest = useRef(run.seq)
  useLayoutEffect(() => {
    newest.current = run.seq
  }, [run.seq])
  const { busy, error, save } = useSaving()
  const { can, blockers } = run
  // A wrong answer stops every kind of save. An open one stops only an approval, so part of the
  // answers can be saved by somebody who may not approve.
  const left = judgeAnswers(run, answers, known)
  // The run's totals don't know the answers typed here, so the difference is worked out on the
  // spot: 3000 of a bonus turned into an advance, at a tenth, gives -300.
  const taxedMore = taxChange(run, answers, known, suggestTax)
  const name = monthYear(month)
  // who turns out to be one person has another line then, which nobody has seen yet
  const becomeOne = Object.values(answers.person).some(person => person !== 'others')
  // False still lets answers be saved; the press then ends before the lock.
  const approves = can.allowed && !becomeOne

  async function submitApproval() {
    try {
      // The `await` is needed: a bare return would hand on the promise, and its failure would pass
      // by the catch below.
      return await approve()
    } catch (failure) {
      // Other failures leave the number alone, as they don't say that the month has changed.
      if (failure instanceof RpcError && failure.code === 'conflict') {
        // told to look at it again, they press again for what they see then
        await refresh()
        // Never goes back. If saved answers gave 8 and the screen still has 7, it stays 8; if the
        // refresh brought 9, the next press sends 9.
        seq.current = Math.max(seq.current, newest.current)
      }
      // Thrown on so that the sheet shows the error and `onDone` isn't called. The approval isn't
      // tried again by itself.
      throw failure
    }
  }
  // The text it returns is the message for `onDone`. If the lock fails after the answers went
  // through, they stay saved and the next press sends them again under the newer number.
  async function approve() {
    if (blockers.length) await saveApprovalAnswers()
    if (!approves)
      return `Answers saved.${becomeOne ? ' Where both were paid, what was typed is off this month: add any bonus to the colleague’s line.' : ''}`
    // Reads the ref only now, after the answers may have moved it on.
    const { self } = await rpc('payroll.approve', month, seq.current)
    celebrate({
      title: `${name} salary approved`,
      sub: 'Locked for the month. Pay slips and the bank file are ready.',
      page: 'compliance.salary',
    })
    return `${name} is approved and locked${self ? ' (recorded as self-approved)' : ''}.`
  }
  async function saveApprovalAnswers() {
    const said = answersToSend(run, answers).map(asSent)
    // Sends the number that was last seen and keeps the one that comes back. The usual fund goes
    // along for the whole month, beside the answers for each person.
    seq.current = (await rpc('payroll.classify', month, said, answers.fund, seq.current)).seq
  }
  // Names what the press will do: with blockers it does both steps, without them only the lock,
  // and where `approves` is false only the saving.
  const label = approves
    ? blockers.length
      ? 'Save answers and approve'
      : 'Approve and lock'
    : 'Save answers'
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      title={can.allowed ? `Approve ${name}` : `${name}: before it's approved`}
      desc={
        can.allowed
          ? 'Once approved, the month is locked. Changing it later needs a reopen with a reason.'
          : can.why
      }
      footer={
        <div className="flex w-full flex-wrap items-center justify-end gap-3">
          <FormError error={error} />
          <p
            className={mergeClasses(
              'text-compact text-muted',
              (left.isWrong || left.open > 0) && 'text-warn',
            )}
          >
            {left.isWrong
              ? "Some answers don't add up."
              : left.open
                ? `${left.open} still to answer.`
                : can.allowed && 'Ready to approve.'}
          </p>
          {(can.allowed || blockers.length > 0) && (
            <Button
              className="max-sm:w-full"
              disabled={busy || left.isWrong || (approves && left.open > 0)}
              onClick={() => save(submitApproval, onDone)}
            >
              {busy ? (approves ? 'Approving…' : 'Saving…') : label}
            </Button>
          )}
        </div>
      }
    >
      <div className="grid gap-6 pt-5">
        <Totals run={run} taxedMore={taxedMore} />
        <PaidTooLong lines={lines} />
        {run.less && <LessThanHad less={run.less} month={name} />}
        {run.accrued && <Accrued accrued={run.accrued} month={name} />}
        {can.self && (
          <NoteBox tone="violet">
            You prepared this month and no one else has salary access, so you approve it yourself. It is
            recorded as self-approved.
          </NoteBox>
        )}
        <ApprovalQuestions run={run} lines={known} answers={answers} onChange={setAnswers} />
        {!blockers.length && can.allowed && (
          <p className="text-sm">
            Everything is answered. Approving stores each person's take-home and cost department for this
            month.
          </p>
        )}
      </div>
    </PanelSheet>
  )
}

/** Nobody finds them among hundreds of rows, and no later month takes it off. */
function PaidTooLong({ lines }: { lines: SheetLine[] }) {
  // Only lines with `left` are named, each with the last day and the pay due until then, so the
  // amount to correct to is at hand.
  const leaving = lines.flatMap(({ name, left }) =>
    left ? [`${name} (last day ${dayMonthShort(left.day)}, ${formatTaka(left.pay)} until then)`] : [],
  )
  if (!leaving.length) return null
  return <NoteBox tone="warn">Paid for longer than they stay: {joinNames(leaving)}.</NoteBox>
}

/** Such as a bonus that was forgotten on a sheet which was made anew. */
function LessThanHad({ less, month }: { less: NonNullable<PayrollRun['less']>; month: string }) {
  // With seven people, five are named and the other two are counted. The sum in the note still
  // covers all seven.
  const [first, others] = [less.slice(0, MOST_NAMED), less.slice(MOST_NAMED)]
  const named = first.map(({ name, amount }) => `${name} (${formatTaka(amount)})`)
  return (
    <NoteBox tone="warn">
      Less than they got for {month} already:{' '}
      {joinNames([...named, ...(others.length ? [plural(others.length, 'other')] : [])])}. Their next pay
      keeps {formatTaka(sumOf(less, ({ amount }) => amount))} back.
    </NoteBox>
  )
}

/**
 * Stands below its use, which works because the component reads it when it renders, after the
 * module has loaded.
 */
const MOST_NAMED = 5

/** The books don't know that both are the same salaries. */
function Accrued({ accrued: { amount, entries }, month }: { accrued: AccruedSalaries; month: string }) {
  // Only tells of the entries; nothing is booked or held back by it, and the month can still be
  // approved.
  return (
    <NoteBox tone="warn">
      The books have {formatMoney(amount, { decimals: 0 })} as salaries of {month} already, by journal{' '}
      {joinNames(entries)}. Approving the month adds its salaries to that cost. To count them once, write a
      journal in Month-end that takes {entries.length > 1 ? 'those' : 'that one'} back.
    </NoteBox>
  )
}

function Totals({ run: { totals }, taxedMore }: { run: PayrollRun; taxedMore: number }) {
  // These come from the run as it was loaded. Of them, only tax and take-home are adjusted for the
  // answers: with -300 the TDS shows 300 less and the take-home 300 more, while cash pay stays.
  const { people, cash, tax, net, pfe, loan } = totals
  // An amount of 0 is falsy and drops out. TDS is always in the list, so a length of 1 means that
  // the tiles explain themselves and the sentence below is left out.
  const less = [
    'TDS',
    pfe && `PF (employee) ${formatTaka(pfe)}`,
    loan && `loan repayments ${formatTaka(loan)}`,
  ].filter(Boolean)
  return (
    <div>
      <StatTiles
        className="xl:grid-cols-2"
        items={[
          { label: 'People', value: people },
          { label: 'Cash pay', value: formatTaka(cash) },
          { label: 'TDS', value: formatTaka(tax + taxedMore) },
          { label: 'Take-home', value: formatTaka(net - taxedMore) },
        ]}
      />
      {less.length > 1 && (
        <p className="mt-2 text-compact text-muted">Take-home is cash pay less {less.join(', ')}.</p>
      )}
    </div>
  )
}
