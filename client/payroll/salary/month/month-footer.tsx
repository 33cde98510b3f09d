/*
 * Shows at the foot of the sheet what the month waits for, with the buttons that move it on. All
 * of that is derived on each render from the salary store: whether the month is wholly read,
 * saved, locked or waiting for approval. Rows that need fixing hold back the eTDS files and not
 * the approval. Saving goes to the store from here, whereas approving and reopening are handed to
 * the parent.
 */
import { toast } from 'sonner'
import { monthYear } from '../../../../model/dates'
import type { PayrollRun } from '../../../../model/payroll/payroll-run'
import { plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { LinkButton } from '../../../ui/form/link-button'
import { useStep } from '../../../ui/form/use-saving'
import { isDirty, isWhole, type Salary, saveMonth, useSalaryPage } from '../salary-store'
import { needsFixing, repeatedTins } from '../sheet-figures'
import { hasFiles } from './status-line'

interface MonthFooterProps {
  /** only the rows that need fixing are on the screen */
  showsToFix: boolean
  /**
   * True narrows the sheet to the rows that need fixing, false brings back all of them.
   */
  onToFix(only: boolean): void
  onApprove(): void
  onReopen(): void
}

/** Says what the month needs next, and does it. */
export function MonthFooter({ showsToFix, onToFix, onApprove, onReopen }: MonthFooterProps) {
  const salary = useSalaryPage()
  const { answer, lines, busy } = salary
  const run = answer?.run
  const repeated = repeatedTins(lines)
  const toFix = lines.filter(line => needsFixing(line, repeated)).length
  // A month that isn't wholly read counts as busy, so it can't be saved, approved or made into
  // files from a part of its lines.
  const isBusy = busy !== '' || !isWhole(salary)
  const isLocked = run?.status === 'approved'
  const isSaved = answer?.saved && !isDirty(salary)
  // Unsaved changes end the waiting: after one keystroke in a draft, Approve gives way to Save, so
  // what gets approved is what was saved.
  const waits = isSaved && run && (run.status === 'draft' || run.status === 'reopened')
  // The run is passed on only while it waits; otherwise `nextText` would speak of approval for a
  // month that isn't ready for it.
  const { text, tone } = isLocked ? lockedText(salary) : nextText(salary, waits ? run : undefined)
  // One main button at most, picked in this order: Approve if this user may, else the questions if
  // there are any, else Save unless the month is locked. The first two both call `onApprove`.
  // Asking for approval can stand beside them, for those who may not approve and may ask.
  return (
    <div
      data-tour="sal-save"
      className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-6 flex flex-wrap items-center justify-end gap-2 rounded-lg border border-line bg-card py-2.5 pr-2.5 pl-4 shadow-float max-sm:pr-4 max-sm:[&>button]:w-full"
    >
      <div role="status" className="mr-auto text-sm">
        <p className={tone}>{text}</p>
        {toFix > 0 && (
          <p>
            <span className="text-bad">
              eTDS files: {plural(toFix, 'row needs', 'rows need')} fixing first (marked in red).
            </span>{' '}
            <LinkButton onClick={() => onToFix(!showsToFix)}>
              {showsToFix ? 'Show all' : 'Show them'}
            </LinkButton>
          </p>
        )}
      </div>
      {isLocked && run?.can.reopen && (
        <Button variant="outline" onClick={onReopen}>
          Reopen
        </Button>
      )}
      <Button
        variant="outline"
        disabled={isBusy || toFix > 0}
        onClick={() => saveMonth(true)}
        className="max-sm:order-last"
      >
        {makeLabel(salary, isLocked)}
      </Button>
      {waits && !run.can.allowed && run.can.ask && <AskForApproval />}
      {waits && run.can.allowed ? (
        <Button disabled={isBusy} onClick={onApprove}>
          Approve…
        </Button>
      ) : waits && run.blockers.length > 0 ? (
        <Button variant="outline" disabled={isBusy} onClick={onApprove}>
          Answer questions
        </Button>
      ) : (
        !isLocked && (
          <Button disabled={isBusy || !isDirty(salary)} onClick={() => saveMonth()}>
            {busy === 'save' ? 'Saving…' : 'Save'}
          </Button>
        )
      )}
    </div>
  )
}

/**
 * The order matters: work under way is named first, then whether files exist. Only with no files
 * does the lock decide, since a locked month has nothing to save.
 */
function makeLabel({ busy, answer }: Salary, isLocked: boolean) {
  if (busy === 'make') return 'Making the files…'
  if (answer?.files.length) return 'Make the eTDS files again'
  return isLocked ? 'Make the eTDS files' : 'Save and make the eTDS files'
}

const lockedText = (salary: Salary) => ({
  text: `Locked. ${hasFiles(salary) ? 'Making the files again replaces the copies.' : 'The eTDS files can still be made.'}`,
  tone: 'text-muted',
})

/** `run` is that of a month that waits for its approval. */
function nextText(salary: Salary, run?: PayrollRun) {
  // Comes first, as with unsaved changes the other texts would speak of a state that is no longer
  // on the screen.
  if (isDirty(salary)) return { text: 'Unsaved changes', tone: '' }
  // Two blockers give “2 things to answer before approving.” in the warning tone, if this user may
  // approve. One who may not gets the reason from `why`, in the same tone.
  const questions = run?.blockers.length ?? 0
  const tone = questions ? 'text-warn' : ''
  if (run?.can.allowed)
    return {
      text: questions ? `${plural(questions, 'thing')} to answer before approving.` : 'Ready to approve.',
      tone,
    }
  if (run) return { text: run.can.why, tone }
  // No run is waiting here. Without files there is nothing to say, and the line stays empty.
  return {
    text: hasFiles(salary) ? 'Files made. Making them again replaces the copies.' : '',
    tone: 'text-muted',
  }
}

/**
 * Its `busy` comes from `useStep` and not from the salary store, so asking doesn't turn off the
 * other buttons.
 */
function AskForApproval() {
  const { month } = useSalaryPage()
  const { busy, step } = useStep()
  const ask = () =>
    step(
      'ask',
      async () => {
        // The answer holds the names of those who were asked, and the message lists them.
        const { asked } = await rpc('payroll.requestApproval', month)
        toast.success(`Asked ${asked.join(', ')} to approve ${monthYear(month)}.`)
      },
      'Not sent',
    )
  return (
    <Button variant="outline" disabled={busy !== ''} onClick={ask}>
      Ask for approval
    </Button>
  )
}
