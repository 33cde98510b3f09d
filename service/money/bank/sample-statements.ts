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
  [17, 'SMS AND MAINTENANCE FEE', -575, '7010'],
  [19, 'INTEREST CREDIT', 1240, '4080'],
]

/** Two statements of the current account: last month's is sorted, this month's waits. */
export const sampleStatements: SampleStep = {
  key: 'money.statements',
  async run(sample) {
    const today = todayBd(sample.now)
    const at = `${today}T11:00:00+06:00`
    const { places } = await sample.call(ACCOUNTS, at, 'acc.places.summary')
    const bank = places.find(({ kind }) => kind === 'bank')
    if (!bank) return
    const last = monthStart(today, -1)
    await upload(sample, at, bank.id, last, monthEnd(last))
    const { lines } = await sample.call(ACCOUNTS, at, 'acc.review.inbox', 'all')
    for (const line of lines) await sort(sample, at, line)
    await upload(sample, at, bank.id, monthStart(today), addDays(today, -1))
  },
}

async function sort(sample: Sample, at: string, { id, description, suggestion }: BankLine) {
  const [, , , account_id = ''] = UNWRITTEN.find(([, text]) => text === description) ?? []
  const decision = account_id ? { kind: 'category' as const, account_id } : suggestion?.proposal.decision
  if (decision) await sample.call(ACCOUNTS, at, 'acc.bank.decide', id, decision, { new: true })
}

async function upload(sample: Sample, at: string, place: string, from: string, to: string) {
  if (to < from) return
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
  const others = UNWRITTEN.map(([day, text, amount]) => ({
    ...{ date: addDays(from, day - 1), amount: amount * 100, text },
  })).filter(({ date }) => date <= to)
  let held: number = opening
  const rows = [...written, ...others]
    .sort((one, other) => one.date.localeCompare(other.date))
    .map(({ date, amount, text }) => {
      held += amount
      return [date, `"${text.toUpperCase()}"`, amount / 100, held / 100].join(',')
    })
  const csv = ['Padma Bank PLC', '', 'Date,Particulars,Amount,Balance', ...rows].join('\n')
  const file = {
    ...{ name: `Statement ${from.slice(0, 7)}.csv`, mime: 'text/csv' },
    b64: Buffer.from(csv).toString('base64'),
  }
  const preview = await sample.call(ACCOUNTS, at, 'acc.import.preview', file)
  if (preview.kind !== 'table') return
  const profile = { spec: { ...preview.guess, name: 'Current account export' } }
  await sample.call(ACCOUNTS, at, 'acc.import.upload', { place_id: place, profile }, file)
}
