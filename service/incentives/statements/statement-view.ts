/*
 * Puts together the full statement of one person for one month, and works out which scores and
 * counts can be entered for them. The right to see it is checked before anything is read. The
 * lines then come from linesOf, which reads the fixed statement of an approved month and takes an
 * open one as worked out so far. Recording and removing entries go by the same inputsOf and
 * mayRemove, so what is offered here and what is accepted there agree.
 */
import type {
  IncentiveInput,
  IncentiveQuestion,
  IncentiveStatement,
} from '../../../model/incentives/statement'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { everyone, payNumbers } from '../../people'
import { isFor } from '../earn/is-for'
import { earnsIn } from '../earners/switches'
import { mayAsk } from '../questions/ask'
import { Questions } from '../questions/question-records'
import { questionView } from '../questions/question-view'
import { schemesIn } from '../schemes/scheme-records'
import { checkSeesStatement, mayCorrect, mayRecordFor, runsIncentives } from '../sight'
import { approvedMonth, isFixed } from './approved-incentives'
import { Entries, type StoredEntry } from './entry-records'
import { earnerIn } from './month-facts-of'
import { FixedStatements } from './month-records'
import { statusOf } from './month-view'
import { linesOf, lineView } from './statement-lines'

/** What somebody earned in a month, line by line. */
export function statementView(call: ReadCall, month: string, person: string): IncentiveStatement {
  checkSeesStatement(call, person)
  // A month can be fixed without being approved itself, when a later one is. It then has no lines,
  // because workedOut starts after the newest approved month.
  const locked = isFixed(call, month)
  // Stays undefined for an open month and for somebody without a statement; paidAt and paidRef are
  // sent as empty text then.
  const fixed = locked ? call.records(FixedStatements).first({ month, person }) : undefined
  const lines = linesOf(call, month, person)
  const total = sumOf(lines, ({ amount }) => amount)
  const canEnter = !locked && mayRecordFor(call, person)
  const entries = call.records(Entries).find({ month, person })
  return {
    ...{ id: person, name: everyone(call).nameOf(person), month, locked },
    status: statusOf(locked, fixed?.paidAt),
    total,
    eligible: earnsIn(call, person, month),
    payoutTo: payoutOf(call, person),
    payWithSalary: total > 0 && (approvedMonth(call, month)?.payWithSalary ?? false),
    ...{ paidAt: fixed?.paidAt ?? '', paidRef: fixed?.paidRef ?? '' },
    lines: lines.map(line => lineView(call, line)),
    inputs: inputsOf(call, month, person),
    entries: entries.map(({ id, kind, scheme, part, value, note, by, at }) => ({
      ...{ id, kind, scheme, part, value, note, at, by: everyone(call).nameOf(by) },
      canRemove: canEnter && mayRemove({ kind }),
    })),
    questions: questionsAbout(call, month, person),
    canAsk: mayAsk(call, person),
    canResolve: mayCorrect(call, person),
    canEnter,
  }
}

/** A correction is put right by another one, so that its line stays. */
export const mayRemove = ({ kind }: Pick<StoredEntry, 'kind'>) => kind !== 'adjustment'

/** Where the money goes is between them and who pays them. */
function payoutOf(call: ReadCall, person: string) {
  // Pay numbers are looked up just for the person themselves or for whoever runs incentives.
  // Others get the same empty text as when no numbers are known.
  const numbers = (person === call.me.id || runsIncentives(call)) && payNumbers(call).get(person)
  // Either part may be empty; the filter drops it, so that no stray space is left.
  return numbers ? [numbers.bank, numbers.account].filter(Boolean).join(' ') : ''
}

/** What of the rules in force somebody has to be given a score or a count for. */
export function inputsOf(call: ReadCall, month: string, person: string): IncentiveInput[] {
  const found = everyone(call).byId.get(person)
  if (!found || !earnsIn(call, person, month)) return []
  // Function, team and role are those of the month's last day. Somebody who changes teams in May
  // is still asked in April for what the old team's schemes need.
  const earner = earnerIn(call, found, month)
  return schemesIn(call, month)
    .filter(({ body }) => isFor(body.audience, earner))
    .flatMap(({ id: scheme, body }) =>
      body.parts.flatMap((part): IncentiveInput[] => {
        // recordEntry compares scheme and part, together with the kind, to the entry it is given.
        const of = { scheme, part: part.id, schemeName: body.name }
        if (part.kind === 'per_event') return [{ ...of, kind: 'event', name: part.name || part.label }]
        if (part.kind === 'kpi')
          return [{ ...of, kind: 'score', name: part.name || part.label, target: part.target }]
        // A target bonus with another measure needs nothing entered by hand and ends at the empty
        // list below.
        if (part.kind === 'target_bonus' && part.measure === 'kpi')
          return [{ ...of, kind: 'score', name: part.kpiName || part.label, target: part.target }]
        return []
      }),
    )
}

/**
 * Questions that the caller may not see are left out, not refused.
 */
function questionsAbout(call: ReadCall, month: string, person: string): IncentiveQuestion[] {
  return call
    .seen(Questions)
    .find({ month, person })
    .map(question => questionView(call, question))
}
