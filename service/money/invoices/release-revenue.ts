import { monthEnd, monthStart, monthYear, todayBd } from '../../../model/dates'
import type { MonthRelease } from '../../../model/money/close'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { partyNames } from '../contacts/parties'
import { post } from '../ledger/post'
import { Invoices, type Release, Releases } from './invoice-records'

/** Books a month's part of what was paid ahead, once that month is over. */
export const releaseRevenue = job<{ release: string }>('money.release', {
  run: (call, { release }) => bookRelease(call, release),
})

export function planReleases(call: ChangeCall, invoice: string, parts: { month: string; amount: Poisha }[]) {
  const today = todayBd(call.now)
  for (const { month, amount } of parts) {
    const { id } = call.records(Releases).add({ invoice, month, amount, journal: '', undone: false })
    const first = `${month}-01`
    if (monthEnd(first) < today) bookRelease(call, id)
    else
      call.later(
        releaseRevenue,
        { release: id },
        { at: new Date(`${monthStart(first, 1)}T00:10:00+06:00`), key: id },
      )
  }
}

function bookRelease(call: ChangeCall, id: string) {
  const release = call.records(Releases).get(id)
  const invoice = release && call.records(Invoices).get(release.invoice)
  if (!invoice || invoice.status === 'cancelled' || release.journal) return
  const { month } = release
  const amount = dueFor(call, release)
  if (!amount) return
  const { number, party, account } = invoice
  const { id: journal } = post(
    call,
    {
      ...{ date: monthEnd(`${month}-01`), shape: 'invoice', dir: 'move', party, amount },
      what: `Earned in ${monthYear(month)} · invoice ${number} · ${partyNames(call)(party)}`,
    },
    [
      { account: '2210', party, net: amount },
      { account, party, net: poisha(-amount) },
    ],
  )
  call.records(Releases).change(id, { journal, booked: amount })
}

/** A credit note ends a service early: its last months go first. The last one takes whatever is left. */
function dueFor(call: ReadCall, { id, invoice, amount }: Rec<Release>) {
  const left = paidAhead(call, invoice)
  const isLast = releasesOf(call, invoice).every(other => other.id === id || other.journal)
  return isLast || left < amount ? left : amount
}

/** What invoices earn in a month of what was paid ahead: booked, or still to come. */
export function releasesIn(call: ReadCall, month: string): MonthRelease[] {
  const nameOf = partyNames(call)
  return call
    .records(Releases)
    .find({ month })
    .flatMap(release => {
      const { number, party, status } = call.records(Invoices).need(release.invoice)
      const done = Boolean(release.journal)
      const amount_p = done ? (release.booked ?? release.amount) : dueFor(call, release)
      if (status === 'cancelled' || release.undone || !amount_p) return []
      return { id: release.id, done, mushak_no: number, party: nameOf(party), amount_p }
    })
}

/** What an invoice still has to earn. */
export function paidAhead(call: ReadCall, invoice: string) {
  const releases = releasesOf(call, invoice)
  const booked = releases.filter(({ journal, undone }) => journal && !undone)
  const credits = call.records(Invoices).find({ original: invoice, status: 'recorded' })
  return poisha(
    totalOf(releases, ({ amount }) => amount) -
      totalOf(booked, ({ booked, amount }) => booked ?? amount) -
      totalOf(credits, ({ unearned }) => unearned ?? poisha(0)),
  )
}

const releasesOf = (call: ReadCall, invoice: string) => call.records(Releases).find({ invoice })

/** Months that a credit note kept from being earned, once it is taken back. */
export function bookMissed(call: ChangeCall, invoice: string) {
  const today = todayBd(call.now)
  for (const { id, month } of releasesOf(call, invoice))
    if (monthEnd(`${month}-01`) < today) bookRelease(call, id)
}
