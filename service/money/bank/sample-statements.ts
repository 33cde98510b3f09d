/*
 * Fills a sample company with bank statements, made from what its books already hold plus some
 * payments nobody entered. Five past months are played in order, each uploaded on the first
 * morning of the next month, sorted, and followed by its VAT payment. The current month is
 * uploaded up to yesterday and left waiting, with an open invoice and a wallet file that doesn't
 * add up. Everything goes through the ordinary calls at a given moment, so the order of steps
 * decides what each statement shows.
 */
import { addDays, monthEnd, monthStart, todayBd } from '../../../model/dates'
import type { BankLine } from '../../../model/money/bank-review'
import type { Sample, SampleStep } from '../../kernel/sample'
import { placeOn } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'

const ACCOUNTS = 'rafiqul@padma.example'

/** What nobody wrote down when it was paid: the day, the bank's words, the taka, and the account it belongs to. */
const UNWRITTEN: [day: number, text: string, amount: number, account: string][] = [
  [3, 'POS STAR TECH LTD UTTARA', -18_500, '6090'],
  [6, 'IBFT TITAS GAS TRANSMISSION', -31_240, '6030'],
  [9, 'CHQ SHAHJALAL TRANSPORT AGENCY', -26_000, '5020'],
  [12, 'NPSB SHAPLA FASHION LTD', 64_000, '4020'],
  [13, 'POS DARAZ BANGLADESH', -4320, '6090'],
  [10, 'SMS AND MAINTENANCE FEE', -115, '7010'],
  [17, 'SMS AND MAINTENANCE FEE', -575, '7010'],
  [19, 'INTEREST CREDIT', 1240, '4080'],
]

/**
 * It comes twice a month, which makes it the one text worth teaching as a rule; its spelling must
 * equal the one in the list above.
 */
const FEE = 'SMS AND MAINTENANCE FEE'

/** Statements of the current account: earlier months are sorted, taught a rule, and their VAT paid; this month's waits. */
export const sampleStatements: SampleStep = {
  key: 'money.statements',
  async run(sample) {
    const today = todayBd(sample.now)
    const now = morning(today)
    const { places } = await sample.call(ACCOUNTS, now, 'acc.places.summary')
    const bank = places.find(({ kind }) => kind === 'bank')
    const wallet = places.find(({ kind }) => kind === 'bkash')
    if (!bank || !wallet) return
    // On 20 August this runs from 1 March to 1 July. Dates are text with the year first, so they
    // compare in order.
    for (let month = monthStart(today, -5); month < monthStart(today); month = monthStart(month, 1)) {
      const at = morning(monthStart(month, 1))
      await upload(sample, at, bank.id, month, monthEnd(month))
      const { lines } = await sample.call(ACCOUNTS, at, 'acc.review.inbox', 'all')
      // The month is sorted to the end before rules are switched on, since these lines are what
      // confirms them.
      for (const line of lines) await sort(sample, at, line)
      await letReadyRulesPost(sample, at)
      await payVat(sample, bank.id, month)
    }
    // On the first of a month yesterday lies before the start, and upload does nothing.
    await upload(sample, now, bank.id, monthStart(today), addDays(today, -1))
    await sample.call(ACCOUNTS, now, 'acc.openitem.add', {
      ...{ dir: 'in', amount_p: 12_500_000, account_id: '4020', label: 'Sample order for Shapla Fashion' },
      ...{ ref: 'INV-0117', expected_on: addDays(today, 9) },
    })
    // somebody changed a figure by hand
    const day = addDays(today, -6)
    // 51,200 less 1500 is 49,700, but the file says 49,000, so the balance breaks at the second
    // row.
    const broken = `Date,Details,Amount,Balance\n${day},Payment received,4200,51200\n${day},Cash out,-1500,49000\n`
    await send(sample, now, wallet.id, 'bKash merchant.csv', broken)
  },
}

/**
 * Eleven in the morning in Bangladesh, whatever the clock of the machine says.
 */
const morning = (day: string) => `${day}T11:00:00+06:00`

async function sort(sample: Sample, at: string, { id, description, suggestion }: BankLine) {
  // Found by its text, which upload writes in capitals, as the list has it already. Lines from the
  // books aren't in the list and take what is suggested; without a suggestion they stay waiting.
  const [, , , account_id = ''] = UNWRITTEN.find(([, text]) => text === description) ?? []
  const decision = account_id ? { kind: 'category' as const, account_id } : suggestion?.proposal.decision
  const how = { new: true, always: description === FEE }
  if (decision) await sample.call(ACCOUNTS, at, 'acc.bank.decide', id, decision, how)
}

/** Only now is all of the month in the books; the next statement shows it. */
async function payVat({ call, now }: Sample, place_id: string, month: string) {
  // The 12th of the next month: for July that is 12 August, so the payment shows on the August
  // statement.
  const day = addDays(monthStart(month, 1), 11)
  const { totals } = await call(ACCOUNTS, morning(day), 'acc.tax.summary', month, monthEnd(month))
  // Nothing is paid if no VAT is owed or the day hasn't passed yet, as the sample can't have
  // entries from the future.
  if (totals.net_p <= 0 || day >= todayBd(now)) return
  const card = { place_id, amount_p: totals.net_p, what: 'vat' as const, challan: `V-${month}` }
  await call(ACCOUNTS, morning(day), 'acc.quick.post', 'tax', card, day, { ref: '' })
}

async function letReadyRulesPost(sample: Sample, at: string) {
  const { items } = await sample.call(ACCOUNTS, at, 'acc.rule.list')
  for (const { id, status } of items)
    if (status === 'ready') await sample.call(ACCOUNTS, at, 'acc.rule.autopost', id, true)
}

async function upload(sample: Sample, at: string, place: string, from: string, to: string) {
  if (to < from) return
  // The opening balance is that of the evening before, so the statement continues where the one
  // before ended, apart from what was still unsorted then.
  const { written, opening } = sample.inside(at, call => ({
    opening: placeOn(call, place, addDays(from, -1)).net,
    written: call
      .records(Lines)
      .find({ place, date: { from, to } })
      .map(({ date, net, journal }) => ({
        date,
        amount: net,
        text: call.records(Journals).need(journal).what,
      })),
  }))
  // The list has days of the month and taka: day 3 becomes the first plus two days, and -18,500
  // becomes -1,850,000 poisha like the amounts from the books. Days after the end are left out.
  const others = UNWRITTEN.map(([day, text, amount]) => ({
    ...{ date: addDays(from, day - 1), amount: amount * 100, text },
  })).filter(({ date }) => date <= to)
  let held: number = opening
  // Put in order of date before the balance is added up, because each row carries the sum of all
  // rows above it.
  const rows = [...written, ...others]
    .sort((one, other) => one.date.localeCompare(other.date))
    .map(({ date, amount, text }) => {
      held += amount
      // The text is quoted, since a comma in it would shift the columns, and poisha turn back into
      // taka.
      return [date, `"${text.toUpperCase()}"`, amount / 100, held / 100].join(',')
    })
  // The bank's name and an empty row stand above the headings, so the table doesn't begin on the
  // first row.
  const csv = ['Padma Bank PLC', '', 'Date,Particulars,Amount,Balance', ...rows].join('\n')
  await send(sample, at, place, `Statement ${from.slice(0, 7)}.csv`, csv)
}

async function send(sample: Sample, at: string, place: string, name: string, csv: string) {
  const file = { name, mime: 'text/csv', b64: Buffer.from(csv).toString('base64') }
  const preview = await sample.call(ACCOUNTS, at, 'acc.import.preview', file)
  // Without a table there is no guess at the columns to upload with, so the file is dropped
  // quietly.
  if (preview.kind !== 'table') return
  const profile = { spec: { ...preview.guess, name: 'Bank export' } }
  await sample.call(ACCOUNTS, at, 'acc.import.upload', { place_id: place, profile }, file)
}
