import { monthLater, todayBd } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { writeAhead } from '../../kernel/write-ahead'
import { heldOf } from './held-before'
import { Lines, Runs } from './month-records'
import { paidInAll } from './overpaid'
import { provesPaidBefore } from './paid-out'
import { currentRun, linesOf } from './runs'

/** Whoever opened a month again, or voided it, said whether its pay had gone out: the books may prove otherwise since. */
export function askBooksLater(call: ChangeCall) {
  const from = monthLater(todayBd(call.now), -12)
  for (const { month, wasPaid } of call.records(Runs).find({ month: { from }, status: { not: 'void' } }))
    if (wasPaid && !wasPaid.isProven) call.later(askBooks, { month }, { key: month })
}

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
      const isCorrected = yes !== wasPaid.yes
      const proven = { ...wasPaid, yes, isProven: true, ...(isCorrected && { isCorrected }) }
      call.records(Runs).change(run, { wasPaid: proven })
      if (isCorrected) call.tell('payroll.decided', { month })
    },
  },
)

/** What the books prove, with the lines of those who owe more or less by it. */
function provenOf(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  const { wasPaid } = run ?? {}
  // until its approval, nobody owes anything by it
  if (run?.status !== 'approved' || !wasPaid || wasPaid.isProven) return undefined
  const all = linesOf(call, run.id)
  const yes = provesPaidBefore(call, { ...run, wasPaid }, all)
  if (yes === undefined) return undefined
  const lines = all.flatMap(line => {
    const held = heldOf({ wasPaid: { ...wasPaid, yes } }, line.before)
    if (!line.paid && (held ?? 0) <= (line.net ?? 0)) return []
    const paid = paidInAll(call, line, { paid: held, net: line.net ?? 0 })
    return paid === line.paid ? [] : { ...line, paid }
  })
  return { run: run.id, yes, lines: yes === wasPaid.yes ? [] : lines }
}
