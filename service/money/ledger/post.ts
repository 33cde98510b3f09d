import { todayBd } from '../../../model/dates'
import { accountOf } from '../../../model/money/chart'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { needBooks } from '../books'
import {
  Balances,
  CASH_ACCOUNTS,
  CashMonths,
  type Journal,
  Journals,
  type Line,
  Lines,
} from './ledger-records'

export type LineDraft = Pick<Line, 'account' | 'net'> & Partial<Line>
export type EntryDraft = Pick<Journal, 'date' | 'shape' | 'what' | 'amount'> & Partial<Journal>

/** The one way into the books: an entry whose sides come to the same, or nothing at all. */
export function post(
  call: ChangeCall,
  entry: EntryDraft,
  drafts: LineDraft[],
  // what was there as the books began came in before them
  { movesCash = entry.shape !== 'opening' } = {},
): Rec<Journal> {
  const books = needBooks(call)
  const { date } = entry
  if (date < books.books_from) refuse(`The books start on ${books.books_from}. Pick that day or a later one.`)
  if (date > todayBd(call.now)) refuse('Pick today or an earlier day.')
  const lines = drafts.filter(({ net, fc }) => net || fc)
  if (totalOf(lines, ({ net }) => net)) throw new Error(`Debits and credits differ: ${JSON.stringify(lines)}`)
  if (!lines.length) refuse('Type the amount.')
  const unknown = lines.find(({ account }) => !accountOf(account))
  if (unknown) throw new Error(`No account ${unknown.account}`)

  const year = date.slice(0, 4)
  const posted = call.next('journal')
  const journal = call.records(Journals).add({
    ...{ dir: 'out', intent: '', card: null, place: '', text: '', ref: '', party: '', source: '' },
    ...{ reverses: '', reversedBy: '', corrects: '', correctedBy: '', why: '' },
    ...entry,
    no: `JV/${year}/${String(call.next(`journal:${year}`)).padStart(4, '0')}`,
    posted,
    by: entry.by ?? (call.caller.way === 'member' ? call.me.id : ''),
    at: call.now.toISOString(),
  })
  const cash = movesCash ? cashMoved(lines) : poisha(0)
  lines.forEach((draft, place) => {
    const line: Line = {
      ...{ place: '', party: '', dept: '', cur: 'BDT', fc: 0, rate: '', text: '' },
      ...draft,
      ...{ journal: journal.id, line: place + 1, posted, date, cash: cash !== 0 },
    }
    call.records(Lines).add(line)
    addToBalance(call, line)
  })
  if (cash) addToCash(call, date.slice(0, 7), cash, Boolean(entry.reverses))
  return journal
}

const cashMoved = (lines: LineDraft[]) =>
  totalOf(
    lines.filter(({ account }) => CASH_ACCOUNTS.includes(account)),
    ({ net }) => net,
  )

function addToBalance(call: ChangeCall, { date, account, place, party, cash, net, fc }: Line) {
  const month = date.slice(0, 7)
  const id = [month, account, place, party, Number(cash)].join('|')
  const before = call.records(Balances).get(id)
  call.records(Balances).put({
    ...{ id, month, account, place, party, cash },
    net: poisha((before?.net ?? 0) + net),
    fc: (before?.fc ?? 0) + fc,
    lines: (before?.lines ?? 0) + 1,
    last: before && before.last > date ? before.last : date,
  })
}

/** What is undone never happened: taking back a payment brings nothing in. */
function addToCash(call: ChangeCall, month: string, cash: Poisha, undoes: boolean) {
  const before = call.records(CashMonths).get(month) ?? { in: poisha(0), out: poisha(0) }
  const isIn = undoes ? cash < 0 : cash > 0
  call.records(CashMonths).put({
    id: month,
    in: poisha(before.in + (isIn ? cash : 0)),
    out: poisha(before.out - (isIn ? 0 : cash)),
  })
}

/** Undoes an entry by its mirror image; both stay in the books. */
export function reverse(call: ChangeCall, journal: Rec<Journal>, why: string) {
  if (journal.reversedBy) refuse('This entry was undone already.', 'stale')
  const mirrored = call
    .records(Lines)
    .find({ journal: journal.id })
    .map(({ net, fc, ...line }) => ({ ...line, id: undefined, net: poisha(-net), fc: -fc }))
  const reversal = post(
    call,
    {
      ...{ date: journal.date, shape: 'reversal', dir: journal.dir, place: journal.place },
      ...{ what: `Undone: ${journal.what}`, amount: journal.amount, reverses: journal.id, why },
    },
    mirrored,
    { movesCash: journal.shape !== 'opening' },
  )
  call.records(Journals).change(journal.id, { reversedBy: reversal.id, why })
  call.tell('money.undone', { entry: journal.id })
  return reversal
}
