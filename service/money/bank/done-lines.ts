/*
 * Builds the two paged lists of bank lines that no longer wait: the sorted ones with their
 * entries, and the ones left out with their reasons. The page of lines is fetched first, and
 * whatever describes them is then looked up for that page alone. Both lists start from the shape
 * seenLines gives a line and add their own fields to it.
 */
import type { AutoSortedLine, DoneWay, LeftOutLine } from '../../../model/money/bank-review'
import type { Page, PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Journals } from '../ledger/ledger-records'
import { BankLines, ExpectedPayments, entriesOf } from './bank-records'
import { together } from './paid-together'
import { seenLines } from './review'

/** The newest first; without a way, all that nobody tapped. */
export function doneLines(call: ReadCall, how: DoneWay | '', asked: PageAsked): Page<AutoSortedLine> {
  // `alone` is false for lines sorted by hand, so those appear only when their way is asked for.
  const where = how ? { how, state: 'sorted' } : { alone: true, state: 'sorted' }
  const { items, next } = call.records(BankLines).page({ ...asked, where, by: 'at', down: true })
  const shown = seenLines(call)
  // One search for all entries of the page, keyed by id. An entry that isn't found leaves an empty
  // number and drops out of the label.
  const entries = new Map(
    call
      .records(Journals)
      .find({ id: { in: items.flatMap(entriesOf) } })
      .map(entry => [entry.id, entry]),
  )
  // Where a line paid an expected payment, this label takes the place of the entries' own wording.
  const expected = paidExpected(
    call,
    items.map(({ journal }) => journal),
  )
  return {
    items: items.map(line => ({
      ...shown(line),
      ...{ how: line.how as DoneWay, reason: line.reason, linked: line.linked },
      ...{ journal_id: line.journal, journal_no: entries.get(line.journal)?.no ?? '' },
      label:
        expected.get(line.journal) ?? together(entriesOf(line).flatMap(id => entries.get(id) ?? [])).what,
    })),
    next,
  }
}

/** An expected payment that came as expected is an entry like any other, which names only its account. */
const paidExpected = (call: ReadCall, journals: string[]) =>
  new Map(
    call
      .records(ExpectedPayments)
      .find({ journal: { in: journals }, state: 'paid' })
      .map(({ journal, label }) => [journal, `Pays ${label}`]),
  )

/**
 * Ordered by the day of the line itself, unlike the sorted lines, which go by when they were
 * sorted.
 */
export function leftOutLines(call: ReadCall, asked: PageAsked): Page<LeftOutLine> {
  const { items, next } = call
    .records(BankLines)
    .page({ ...asked, where: { state: 'excluded' }, by: 'date', down: true })
  const { nameOf } = everyone(call)
  const shown = seenLines(call)
  return {
    items: items.map(line => ({
      ...shown(line),
      ...{ reason: line.reason, by_name: nameOf(line.by), taken_back: line.withdrawn },
    })),
    next,
  }
}
