import type { Events } from '../../../model/events'
import { sumOf } from '../../../model/numbers'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { certifiedOn } from '../invoices/undo-invoice'
import { Journals, Lines } from '../ledger/ledger-records'
import { reverse } from '../ledger/post'
import { callerOf } from '../rights'
import { BankLines, bankLinesOf, ExpectedPayments, entriesOf } from './bank-records'
import { expectAgain } from './open-items'
import { demoteRule } from './rules'

/**
 * Lines go back to To review: what they made is reversed, what was there before them stays. In a closed month that
 * waits for somebody's approval, and the line with it.
 */
export function undoLines(call: ChangeCall, ids: string[], reason: string) {
  let waits = 0
  for (const id of ids) {
    const { state, linked, journal } = call.records(BankLines).need(id)
    // the other side of a move came back with the first
    if (state !== 'sorted') continue
    if (linked) call.records(BankLines).change(id, { state: 'waiting' }, reason)
    else {
      const obstacle = certifiedOn(call, journal)
      if (obstacle) refuse(obstacle)
      const entry = call.records(Journals).need(journal)
      const reversal = reverse(call, entry, reason)
      if (entry.posted && !reversal.posted) waits++
    }
  }
  return { waits }
}

/** Whichever way an entry is undone, its bank line waits again, and so does what it paid. */
export function reopenLines(call: ChangeCall, { entry }: Events['money.undone']) {
  for (const { id, rule } of bankLinesOf(call, [entry]).filter(({ state }) => state === 'sorted')) {
    call.records(BankLines).change(id, { state: 'waiting' })
    // what the service books anew was sorted rightly
    if (rule && callerOf(call)) demoteRule(call, rule)
  }
  expectAgain(call, entry)
}

/** A corrected entry keeps its line as long as it still says what the bank says, alone or with those paid with it. */
export function followCorrection(call: ChangeCall, { entry, by }: Events['money.corrected']) {
  const kept = bankLinesOf(call, [entry]).flatMap(line => {
    const entries = entriesOf(line).map(id => (id === entry ? by : id))
    const [journal = '', ...others] = entries
    const isThere = entries.every(id => !call.records(Journals).need(id).reversedBy)
    const sides = call.records(Lines).find({ journal: { in: entries }, place: line.place })
    const moved = sumOf(sides, ({ fc, net }) => fc || net)
    return line.state === 'waiting' && isThere && moved === line.amount ? { line, journal, others } : []
  })
  for (const { line, journal, others } of kept)
    call.records(BankLines).change(line.id, { state: 'sorted', journal, ...(others.length && { others }) })
  if (!kept.length) return
  for (const { id } of call.records(ExpectedPayments).find({ journal: entry, state: 'open' }))
    call.records(ExpectedPayments).change(id, { state: 'paid', journal: by })
}

export function excludeLine(call: ChangeCall, id: string, reason: string) {
  if (call.records(BankLines).need(id).state !== 'waiting')
    refuse('Somebody sorted this line already.', 'stale')
  call.records(BankLines).change(id, { state: 'excluded', reason, ...stamp(call) }, reason)
}

export function putLineBack(call: ChangeCall, id: string, reason: string) {
  const { state, withdrawn } = call.records(BankLines).need(id)
  if (state !== 'excluded') refuse('This line isn’t left out any more.', 'stale')
  if (withdrawn) refuse('Its file was taken back. Upload the file again to bring its lines in.')
  call.records(BankLines).change(id, { state: 'waiting', reason: '' }, reason)
}

const stamp = (call: ChangeCall) => ({ by: call.me.id, at: call.now.toISOString() })
