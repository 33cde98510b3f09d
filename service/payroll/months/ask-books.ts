import { monthLater, todayBd } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { writeAhead } from '../../kernel/write-ahead'
import { heldOf } from './held-before'
import { Lines, Runs, type StoredRun } from './month-records'
import { paidInAll } from './overpaid'
import { provesPaidBefore } from './paid-out'
import { currentRun, linesOf } from './runs'

/** Whoever opened a month again, or voided it, said whether its pay had gone out: the books may prove otherwise since. */
export function askBooksLater(call: ChangeCall) {
  const from = monthLater(todayBd(call.now), -12)
  for (const { month, wasPaid } of call.records(Runs).find({ month: { from }, status: { not: 'void' } }))
    if (wasPaid && canChange(wasPaid)) call.later(askBooks, { month }, { key: month })
}

/** A payment that proved more than was said may be undone. */
const canChange = ({ yes, isProven, isCorrected }: NonNullable<StoredRun['wasPaid']>) =>
  !isProven || Boolean(yes && isCorrected)

export const askBooks = job<{ month: string }, { run: string; yes: boolean } | undefined>(
  'payroll.ask_books',
  {
    async prepare(call, { month }) {
      const proven = call.company.db.snapshot(() => provenOf(call, month))
      if (!proven) return undefined
      const { run, yes, lines } = proven
      await writeAhead(call, 'payroll.approve', lines, (writing, line) => writing.records(Lines).save(line))
      return { run, yes }
    },
    run(call, { month }) {
      const { run, yes } = call.prepared ?? {}
      const { wasPaid } = run ? call.records(Runs).need(run) : {}
      if (!run || !wasPaid || yes === undefined) return
      const isOther = yes !== wasPaid.yes
      const proven = { ...wasPaid, yes, isProven: true, ...(isOther && { isCorrected: true }) }
      const asSaid = { yes, at: wasPaid.at }
      call.records(Runs).change(run, { wasPaid: wasPaid.isProven && isOther ? asSaid : proven })
      if (isOther) call.tell('payroll.decided', { month })
    },
  },
)

/** What the books prove, with the lines of those who owe more or less by it. */
function provenOf(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  const { wasPaid } = run ?? {}
  // until its approval, nobody owes anything by it
  if (run?.status !== 'approved' || !wasPaid || !canChange(wasPaid)) return undefined
  const all = linesOf(call, run.id)
  const yes = provesPaidBefore(call, { ...run, wasPaid }, all)
  if (yes === undefined || (wasPaid.isProven && yes)) return undefined
  const lines = all.flatMap(line => {
    const held = heldOf({ wasPaid: { ...wasPaid, yes } }, line.before)
    if (!line.paid && (held ?? 0) <= (line.net ?? 0)) return []
    const paid = paidInAll(call, line, { paid: held, net: line.net ?? 0 })
    return paid === line.paid ? [] : { ...line, paid }
  })
  return { run: run.id, yes, lines: yes === wasPaid.yes ? [] : lines }
}
