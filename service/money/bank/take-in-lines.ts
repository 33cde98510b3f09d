import { inShares } from '../../../model/in-shares'
import type { StatementProgress, StatementRow } from '../../../model/money/bank-statement'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { BankLines, Imports, likeKey, type StatementFile } from './bank-records'
import { sortAlone } from './sort-alone'
import { isLeaving } from './take-back-lines'

/** A statement of so many lines comes in at once, as most do. */
const AT_ONCE = 100
/** The lines of a longer one follow by and by, and people save in between: so many, all sorting themselves, take 50 ms. */
const A_STEP = 50

/** Lets the lines of a proven statement wait to be sorted, and sorts what is certain. */
export function takeInLines(call: ChangeCall, { id, place }: Rec<StatementFile>, rows: StatementRow[]) {
  if (rows.length <= AT_ONCE) return addLines(call, { upload: id, rows })
  const shares = inShares(rows, A_STEP).map(rows => ({ upload: id, rows }))
  call.inSteps(takeInShare, shares, { key: place })
}

interface Share {
  upload: string
  rows: StatementRow[]
}

export const takeInShare = job<Share>('money.bank_lines', {
  run(call, share) {
    const { by } = call.records(Imports).need(share.upload)
    addLines(call.inNameOf(call.member(by) ?? refuse('Whoever imported this was erased.')), share)
  },
})

function addLines(call: ChangeCall, { upload, rows }: Share) {
  const { place } = call.records(Imports).need(upload)
  const added = rows.map(({ date, description, ref, amount_p, balance_p }) =>
    call.records(BankLines).add({
      ...{ import: upload, place, date, amount: amount_p, description, ref, balance: balance_p },
      ...{ state: 'waiting', journal: '', linked: false, like: likeKey({ amount: amount_p, description }) },
      ...{ how: '', alone: false, rule: '', reason: '', by: '', at: '', withdrawn: false },
    }),
  )
  sortAlone(call, added)
}

/** Which lines of an account are new is known only once those of its last statement are there. */
export function checkNoneComing(call: ReadCall, place: string) {
  if (isComing(call, place))
    refuse('The last statement of this account is still coming in. Try again in a few minutes.', 'conflict')
  if (isLeaving(call, place))
    refuse('A statement of this account is still being taken back. Try again in a minute.', 'conflict')
}

/** Some never came in, however often it was tried: the same file brings them. */
export const lacksLines = (call: ReadCall, { id, place, lines }: Rec<StatementFile>) =>
  linesThere(call, id) < lines && !isComing(call, place)

export const linesThere = (call: ReadCall, id: string) => call.records(BankLines).count({ import: id })

export function isComing(call: ReadCall, place: string) {
  const steps = call.progress(takeInShare, place)
  return steps !== undefined && steps.done + steps.failed < steps.total
}

/** How many lines of a statement are there, and once all are, what happened to them. */
export function statementProgress(call: ReadCall, id: string): StatementProgress {
  const { place, lines: total } = call.records(Imports).need(id)
  const lines = call.records(BankLines)
  const missing = total - linesThere(call, id)
  if (missing && isComing(call, place)) return { coming: { done: total - missing, total }, notes: [] }
  const alone = lines.count({ import: id, state: 'sorted', alone: true })
  const notes = [
    alone && `${plural(alone, 'line')} sorted without a tap: see Done by Vexo.`,
    missing && `${plural(missing, 'line')} didn’t come in. Import the file again to add what is missing.`,
  ]
  return { notes: notes.filter(note => note !== 0) }
}
