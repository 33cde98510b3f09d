import type { DoneLine, DoneWay, LeftOutLine } from '../../../model/money/bank-review'
import type { Page, PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Journals } from '../ledger/ledger-records'
import { BankLines } from './bank-records'
import { seenLines } from './review'

/** The newest first; without a way, all that nobody tapped. */
export function doneLines(call: ReadCall, how: DoneWay | '', asked: PageAsked): Page<DoneLine> {
  const where = how ? { how, state: 'sorted' } : { alone: true, state: 'sorted' }
  const { items, next } = call.records(BankLines).page({ ...asked, where, by: 'at', down: true })
  const shown = seenLines(call)
  const entries = new Map(
    call
      .records(Journals)
      .find({ id: { in: items.map(({ journal }) => journal) } })
      .map(entry => [entry.id, entry]),
  )
  return {
    items: items.map(line => ({
      ...shown(line),
      ...{ how: line.how as DoneWay, reason: line.reason, linked: line.linked },
      ...{ journal_id: line.journal, journal_no: entries.get(line.journal)?.no ?? '' },
      label: entries.get(line.journal)?.what ?? '',
    })),
    next,
  }
}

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
