import { monthEnd, monthStart, monthYear, todayBd } from '../../../model/dates'
import type { MonthRelease } from '../../../model/money/close'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { openDayFor } from '../close/month-records'
import { partyNames } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'
import { post } from '../ledger/post'
import { Invoices, Releases } from './invoice-records'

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
  // an invoice that waits for approval earns nothing yet
  if (!call.records(Journals).need(invoice.journal).posted) return
  const { month } = release
  const amount = scheduleOf(call, release.invoice).find(one => one.id === id)?.value_p
  if (!amount) return
  const { number, party, account } = invoice
  const { id: journal } = post(
    call,
    {
      ...{ date: openDayFor(call, monthEnd(`${month}-01`)), shape: 'invoice', dir: 'move', party, amount },
      what: `Earned in ${monthYear(month)} · invoice ${number} · ${partyNames(call)(party)}`,
    },
    [
      { account: '2210', party, net: amount },
      { account, party, net: poisha(-amount) },
    ],
  )
  call.records(Releases).change(id, { journal, booked: amount })
}

/** What invoices earn in a month of what was paid ahead: booked, or still to come. */
export function releasesIn(call: ReadCall, month: string): MonthRelease[] {
  const nameOf = partyNames(call)
  return call
    .records(Releases)
    .find({ month })
    .flatMap(({ id, invoice }) => {
      const { number, party, status } = call.records(Invoices).need(invoice)
      const release = status === 'recorded' && scheduleOf(call, invoice).find(one => one.id === id)
      return release
        ? { id, done: release.released, mushak_no: number, party: nameOf(party), amount_p: release.value_p }
        : []
    })
}

/**
 * The months in which an invoice earned something of what was paid ahead, and those in which it still will. A credit note
 * ends a service early: its last months go first. The last one takes whatever is left.
 */
export function scheduleOf(call: ReadCall, invoice: string) {
  let left = paidAhead(call, invoice)
  const releases = releasesOf(call, invoice)
  const last = releases.findLast(({ journal }) => !journal)
  return releases
    .filter(({ undone }) => !undone)
    .map(release => {
      const { id, month, amount, booked = amount, journal } = release
      if (journal) return { id, month, value_p: booked, released: true }
      const value_p = release === last ? left : poisha(Math.min(left, amount))
      left = poisha(left - value_p)
      return { id, month, value_p, released: false }
    })
    .filter(({ value_p }) => value_p)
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

/** Months that ended while an invoice waited for approval, or that a credit note kept from being earned. */
export function bookMissed(call: ChangeCall, invoice: string) {
  const today = todayBd(call.now)
  for (const { id, month } of releasesOf(call, invoice))
    if (monthEnd(`${month}-01`) < today) bookRelease(call, id)
}
