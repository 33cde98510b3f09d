import { monthEnd, monthStart, monthYear, todayBd } from '../../../model/dates'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { partyNames } from '../contacts/parties'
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
  const { month, amount } = release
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
  call.records(Releases).change(id, { journal })
}
