/*
 * Fills the sample books with up to five months of invoices, by making the calls in the order in
 * which the days would bring them within each month's bill. Whatever would fall after today's
 * cut-offs is skipped, so how much appears depends on the day it runs. The ids and kept amounts
 * that one call returns feed the next.
 */
import { addDays, monthStart, todayBd } from '../../../model/dates'
import type { InvoiceInput } from '../../../model/money/invoices'
import { type Poisha, poisha } from '../../../model/poisha'
import type { SampleStep } from '../../kernel/sample'

const ACCOUNTS = 'rafiqul@padma.example'
const taka = (amount: number): Poisha => poisha(amount * 100)
const morning = (day: string) => `${day}T10:30:00+06:00`

/** Each month's bill to two shops: one pays and keeps its tax, the other is slow. */
export const invoices: SampleStep = {
  key: 'money.invoices',
  async run({ call, now }) {
    const today = todayBd(now)
    const record = async (
      day: string,
      invoice: Pick<InvoiceInput, 'mushak_no' | 'party_name' | 'value_p'>,
    ) => {
      const { id } = await call(ACCOUNTS, morning(day), 'acc.invoice.record', {
        ...{ issued_on: day, party_id: null, account_id: '4020', vat_bp: null },
        ...{ service_from: null, service_to: null, ...invoice },
      })
      return id
    }
    const { places } = await call(ACCOUNTS, morning(today), 'acc.places.summary')
    const bank = places.find(({ kind }) => kind === 'bank')?.id ?? ''
    for (let back = 4; back >= 0; back--) {
      const month = monthStart(today, -back)
      // Bills go out on the 9th, and payment comes 36 days after the 1st, so early in the
      // following month.
      const [sent, paid] = [addDays(month, 8), addDays(month, 36)]
      const number = (place: number) => `PG-${month.slice(2, 4)}${month.slice(5, 7)}-${place}`
      if (sent > today) continue
      // The oldest month has 240,000 taka and each later one 18,000 more, up to 312,000 in the
      // present month.
      const value = 240_000 + (4 - back) * 18_000
      const shop = await record(sent, {
        ...{ mushak_no: number(1), party_name: 'Jamuna Stores', value_p: taka(value) },
      })
      const slow = await record(addDays(sent, 1), {
        ...{ mushak_no: number(2), party_name: 'Nakshi Bazar', value_p: taka(value / 3) },
      })
      if (back === 3)
        await call(ACCOUNTS, morning(addDays(sent, 9)), 'acc.invoice.credit', slow, {
          ...{ mushak_no: `PG-CN-${month.slice(5, 7)}`, issued_on: addDays(sent, 9), value_p: taka(12_000) },
          reason: 'Twenty pullovers came back',
        })
      if (paid > today) continue
      // The value with 15% VAT on top: 240,000 taka becomes 276,000.
      const gross_p = taka(value * 1.15)
      const payment = { gross_p, received_on: paid }
      const { vds_p, tds_p } = await call(ACCOUNTS, morning(paid), 'acc.receipt.preview', shop, {
        ...payment,
        vds_customer: true,
      })
      await call(ACCOUNTS, morning(paid), 'acc.invoice.receive', shop, {
        ...payment,
        ...{ place_id: bank, vds_p, tds_p },
      })
      // Only the two oldest months get a certificate for the VAT that was kept; later payments
      // stay without one.
      if (back > 2)
        await call(ACCOUNTS, morning(addDays(paid, 6)), 'acc.invoice.certificate', shop, {
          ...{ cert_no: `66-${month.slice(5, 7)}`, received_on: addDays(paid, 6), amount_p: vds_p },
        })
    }
  },
}
