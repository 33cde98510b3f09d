/*
 * Gives the sample company up to two bills that still wait to be linked. It picks posted costs
 * from the ledger, draws a letter for each, uploads them as the owner and accepts them in one go.
 * The amounts and dates come from real entries of the sample, so each bill has a cost that it
 * fits.
 */
import { addDays, monthStart, shortDate, todayBd } from '../../../model/dates'
import { formatMoney } from '../../../model/money-text'
import type { SampleStep } from '../../kernel/sample'
import { drawLetter } from '../../kernel/sample-letter'
import { RECEIPT_OVER } from '../books'
import { partyNames } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'

const OWNER = 'ayesha@padma.example'

/** The bills of the last costs came to Documents, and nobody has linked them yet. */
export const bills: SampleStep = {
  key: 'money.bills',
  async run({ call, inside, until, now }) {
    const today = todayBd(now)
    // Sorted by date downwards and cut after the filter, so these are the two latest costs that
    // qualify.
    const costs = inside(now, change =>
      change
        .records(Journals)
        .find(
          { date: { from: monthStart(today, -1) }, amount: { from: RECEIPT_OVER } },
          { by: 'date', down: true },
        )
        .filter(({ intent, posted }) => intent === 'cost' && posted)
        .slice(0, 2)
        .map(({ date, amount, text, what, party }) => ({
          ...{ date, amount, text: text || what },
          from: partyNames(change)(party) || 'Board Bazar, Gazipur',
        })),
    )
    const ids: string[] = []
    for (const { date, amount, text, from } of costs) {
      // The letter is dated a day before its cost: one paid on 2026-11-10 gets a bill of
      // 2026-11-09, though its text names the 10th.
      const bill = await drawLetter({
        ...{ title: `Bill for ${text}`, from, day: addDays(date, -1) },
        text: `Bill for ${text}, ${shortDate(date)}. Grand total: Tk ${formatMoney(amount).replace('৳', '')}`,
      })
      const added = await call(OWNER, now, 'documents.upload', { ...bill, type: 'bill' })
      if ('id' in added) ids.push(added.id)
    }
    await until(now)
    await call(OWNER, now, 'documents.accept', ids)
  },
}
