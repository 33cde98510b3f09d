/*
 * Fills the sample books with months in three stages by sending the same named calls that users
 * send, each as one of three people and at a set time. Months before the last full one get their
 * papers, an acknowledgement and a full close. The last full month gets only the bank's statement,
 * so its other places still wait. After that come a cost dated in a closed month and a drafted
 * accrual. The closing loop has to run first, as the late cost needs a closed month to fall into.
 */
import { addDays, monthEnd, monthStart, monthYear, shortDate, todayBd } from '../../../model/dates'
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import type { Sample, SampleStep } from '../../kernel/sample'
import { drawLetter } from '../../kernel/sample-letter'
import type { Rec } from '../../kernel/store/kind'
import { booksOf } from '../books'
import { placeOn } from '../ledger/balances'
import { type Place, Places } from '../places/place-records'

const OWNER = 'ayesha@padma.example'
const ACCOUNTS = 'rafiqul@padma.example'
const ACCOUNTANT = 'sharmin@padma.example'

/**
 * The offset is written out, so the moment is the same whatever zone the server runs in.
 */
const morning = (day: string) => `${day}T10:00:00+06:00`

/** The first months are proven and closed, the last one waits for papers, and two entries for a second person. */
export const months: SampleStep = {
  key: 'money.months',
  async run(sample) {
    const { call, inside, now } = sample
    const today = todayBd(now)
    const { places, start } = inside(now, change => ({
      places: change.records(Places).find(),
      start: monthStart(booksOf.get(change).books_from),
    }))
    // The month before the current one stays open: on 2026-11-20 this is 2026-10-01, and the loop
    // closes everything up to September.
    const open = monthStart(today, -1)
    for (let month = start; month < open; month = monthStart(month, 1)) {
      // Nine days after the month ends: September is closed on 9 October.
      const at = morning(addDays(monthEnd(month), 9))
      const id = month.slice(0, 7)
      for (const place of places) await prove(sample, place, month, at)
      await call(ACCOUNTS, at, 'acc.close.ack', id, 'founder_terms', 'The loan agreement is with our lawyer')
      await call(ACCOUNTS, at, 'acc.close.run', id, 'full')
    }
    const bank = places.find(({ kind }) => kind === 'bank')
    const wallet = places.find(({ kind }) => kind === 'bkash')
    // Four days before the open month starts, so 2026-09-27 for an open October. If the books
    // start later than that day, there is no closed month to post into and the rest is left out.
    const closed = addDays(open, -4)
    if (!bank || !wallet || closed < start) return
    await prove(sample, bank, open, morning(today))
    await call(
      ACCOUNTANT,
      morning(today),
      'acc.quick.post',
      'cost',
      { place_id: wallet.id, amount_p: poisha(1_840_000), account_id: '6100', text: 'Boiler repair' },
      closed,
      { ref: '' },
    )
    const auditor = { name: 'Karim & Partners', role: 'supplier' } as const
    const { id: party_id } = await call(ACCOUNTANT, morning(today), 'acc.party.add', auditor)
    await call(ACCOUNTANT, morning(today), 'acc.manual.draft', {
      ...{ date: monthEnd(open), kind: 'accrual', memo: `Audit fee for ${monthYear(open)}, paid in spring` },
      lines: [
        { account_id: '6110', dc: 'D', amount_p: poisha(2_500_000), text: '' },
        { account_id: '2010', party_id, dc: 'C', amount_p: poisha(2_500_000), text: '' },
      ],
    })
  },
}

/** Banks and wallets send statements; what was paid in cash is explained. */
async function prove({ call, inside }: Sample, place: Rec<Place>, month: string, at: string) {
  // Cash has no statement, so an explanation takes its place.
  const { id, kind, name } = place
  if (kind === 'cash')
    return call(ACCOUNTS, at, 'acc.place.ack', id, month.slice(0, 7), 'Receipts are in the cash book')
  const last = monthEnd(month)
  // The balance is read from the books as of the month's last day, so the letter and the closing
  // figure sent with it agree with the ledger.
  const { net } = inside(at, change => placeOn(change, id, last))
  const statement = await drawLetter({
    title: `Statement of ${monthYear(month)}`,
    from: place.bank || name,
    day: addDays(last, 1),
    text: `Balance on ${shortDate(last)}: ${formatMoney(net).replace('৳', 'BDT ')}`,
  })
  // The owner files the statement of a personal place, without a closing balance.
  const isOwn = kind === 'personal'
  const more = isOwn ? {} : { closing_p: net }
  await call(isOwn ? OWNER : ACCOUNTS, at, 'acc.place.statement', id, month.slice(0, 7), statement, more)
}
