/*
 * Voids a month in two stages. The call itself changes the run's status and adds an
 * UncountedSheets record, which takes the sheet out of the sums; the markVoid job then flags the
 * lines and removes that record last.
 */
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { writeAhead } from '../../kernel/write-ahead'
import { isOwner } from '../rights'
import { Lines, Runs, UncountedSheets } from './month-records'
import { outdateFiles } from './outdated-files'
import { isTakenToBePaid } from './paid-out'
import { linesOf, needRun, note } from './runs'

/** Taken out of every sum at once, and kept as it was. */
export function voidMonth(
  call: ChangeCall & { prepared: boolean },
  month: string,
  why: string,
  saysPaid = isTakenToBePaid(call, month),
) {
  const run = needRun(call, month)
  if (!isOwner(call)) refuse('An owner voids a month.', 'forbidden')
  const at = call.now.toISOString()
  // A prepared call overrides a saysPaid of false: yes and isProven both become true. Otherwise
  // yes follows saysPaid and isProven is false.
  const wasPaid = { yes: call.prepared || saysPaid, at, isProven: call.prepared }
  const voided = { by: call.me.id, at, why, wasPaid }
  call.records(Runs).change(run.id, { status: 'void', voided, ...outdateFiles(call, run) })
  call.records(UncountedSheets).add({ id: run.id, month })
  call.later(markVoid, { run: run.id }, { key: run.id })
  note(call, run, 'void', { reason: why })
  call.tell('payroll.decided', { month })
}

/** Thousands of lines take a second, in which others save. */
export const markVoid = job<{ run: string }>('payroll.mark_void', {
  async prepare(call, { run }) {
    // Skips lines flagged already, so a repeated job takes up only the rest.
    const left = linesOf(call, run).filter(({ isVoid }) => !isVoid)
    await writeAhead(call, 'payroll.void', left, (writing, { id }) =>
      writing.records(Lines).change(id, { isVoid: true }),
    )
  },
  // Has to follow the flags, or unflagged lines would count again.
  run: (call, { run }) => call.records(UncountedSheets).remove(run),
})
