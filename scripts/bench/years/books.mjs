import { createHash, createHmac } from 'node:crypto'
import { likeKey } from '../../../service/money/bank/bank-records'
import { dayAt, LAST_MONTH, MONTHS, momentOf, monthEnd, oneOf, random, words } from './filler.mjs'

const ENTRIES = 500_000
/** Every so many entries, a customer gets an invoice. */
const PER_INVOICE = 25
const SUPPLIERS = 1500
const CUSTOMERS = 500
const BANKS = 8
/** Bank lines that nobody sorted yet, of the last weeks. */
const WAITING = 3000

/** Books with their bank lines, closed up to the month before the last; answers the entries that have a bill. */
export function fillBooks({ db, key, add, like, personId, count }, paid) {
  const accountant = personId('farhana')
  const balances = new Map(recordsOf(db, 'acc_balance'))
  const cashMonths = new Map(recordsOf(db, 'acc_cash_month'))
  const [bank, firstBank] = like('acc_place', `doc LIKE '%"name":"Current account%'`)
  const [, cashBox] = like('acc_place', `doc LIKE '%"kind":"cash"%'`)
  const banks = [firstBank, ...Array.from({ length: BANKS - 1 }, (_, place) => `bank${place}`)]
  for (const [place, id] of banks.slice(1).entries())
    add('acc_place', id, { ...bank, name: `Bank account ${place + 2}`, last4: String(5000 + place) })
  fillParties(add)
  db.prepare(`UPDATE rec_acc_books SET doc = json_set(doc, '$.books_from', ?)`).run(`${MONTHS[0]}-01`)
  // the sample's own salaries were of forty people
  db.exec(
    `UPDATE rec_acc_journal SET doc = json_set(doc, '$.source', 'old') WHERE doc ->> 'source' LIKE 'salary:%'`,
  )
  for (const month of MONTHS)
    for (const place of banks) {
      const about = { place, by: accountant, at: momentOf(monthEnd(month)) }
      const file = {
        name: `Statement ${month}.csv`,
        sha256: `${place} ${month}`,
        document: '',
        status: 'imported',
      }
      const span = { from: `${month}-01`, to: monthEnd(month), lines: 300, source: 'file' }
      add('acc_import', importOf(place, month), { ...about, ...file, ...span, balance: null, problem: null })
      if (month < LAST_MONTH && place !== firstBank)
        add('acc_place_month', `${place}:${month}`, {
          ...{ ...about, month, explained: '', covers: 0 },
          covered: [{ statement: 'none', from: `${month}-01`, to: monthEnd(month) }],
        })
    }

  let posted = db.prepare('SELECT MAX(posted) AS last FROM rec_acc_journal').get().last
  const numbers = new Map(
    db
      .prepare("SELECT substr(name, 16) AS year, value FROM counter WHERE name LIKE 'series:journal:%'")
      .all()
      .map(({ year, value }) => [year, value]),
  )
  function enter(id, entry, sides) {
    const { date, amount } = entry
    const [year, month] = [date.slice(0, 4), date.slice(0, 7)]
    numbers.set(year, (numbers.get(year) ?? 0) + 1)
    const journal = {
      ...{ dir: 'out', intent: '', card: null, place: '', text: '', ref: '', party: '', source: '' },
      ...{ reverses: '', reversedBy: '', corrects: '', correctedBy: '', why: '', ...entry, by: accountant },
      ...{
        no: `JV/${year}/${String(numbers.get(year)).padStart(4, '0')}`,
        posted: ++posted,
        at: momentOf(date),
      },
    }
    const moved = sides.reduce((sum, { account, net }) => sum + (/^11[1-4]0$/.test(account) ? net : 0), 0)
    const lines = sides.map((side, place) => ({
      ...{ place: '', party: '', dept: '', cur: 'BDT', fc: 0, rate: '', text: '', ...side },
      ...{ journal: id, line: place + 1, posted, date, cash: moved !== 0 },
    }))
    const sealed = lines.map(({ account, place, party, net, fc }) => [account, place, party, net, fc])
    const content = JSON.stringify([journal.no, posted, date, journal.shape, amount, sealed])
    add('acc_journal', id, {
      ...journal,
      seal: createHmac('sha256', key).update(content).digest('base64url'),
    })
    for (const [at, line] of lines.entries()) {
      add('acc_line', `${id}.${at}`, line)
      const { account, place, party, cash, net } = line
      const name = [month, account, place, party, Number(cash)].join('|')
      const before = balances.get(name)
      if (before) Object.assign(before, { net: before.net + net, lines: before.lines + 1, last: date })
      else balances.set(name, { month, account, place, party, cash, net, fc: 0, lines: 1, last: date })
    }
    if (moved) {
      const sum = cashMonths.get(month) ?? { in: 0, out: 0 }
      cashMonths.set(month, { in: sum.in + Math.max(0, moved), out: sum.out - Math.min(0, moved) })
    }
    const proven = random(10) < 7 ? 'fully' : random(2) ? 'partly' : 'none'
    if (journal.place) add('acc_payment', id, { place: journal.place, date, month, proven })
  }

  const held = new Map()
  function addBankLine(id, { journal = '', place, date, amount, description }) {
    held.set(place, (held.get(place) ?? 5_000_000_000) + amount)
    const how = random(3) ? 'hand' : 'rule'
    const line = { place, date, amount, description, ref: `FT${random(1e9)}`, balance: held.get(place) }
    add('acc_bank_line', id, {
      ...{ ...line, import: importOf(place, date.slice(0, 7)), state: 'waiting', journal, linked: false },
      ...{
        like: likeKey(line),
        how: '',
        alone: false,
        rule: '',
        reason: '',
        by: '',
        at: '',
        withdrawn: false,
      },
      ...(journal && { state: 'sorted', linked: !random(2), how, alone: how === 'rule', by: accountant }),
      ...(journal && { at: momentOf(date) }),
    })
  }

  for (const [month, { pay, tax }] of paid) {
    const about = { shape: 'salary', source: `salary:${month}`, ref: '1.1', what: `Salaries of ${month}` }
    enter(`salary${month}`, { ...about, date: monthEnd(month), amount: pay * 100 }, [
      { account: '6010', net: pay * 100 },
      { account: '2140', net: -tax * 100 },
      { account: '2020', net: (tax - pay) * 100 },
    ])
  }

  const owed = []
  const withBill = []
  for (let place = 0; place < ENTRIES; place++) {
    const id = `j${place}`
    const share = place / ENTRIES
    const date = dayAt(share)
    if (place % PER_INVOICE === 0) {
      const invoice = invoiceOf(place / PER_INVOICE, date)
      const { number, party, value, vat, total } = invoice
      enter(
        id,
        { date, shape: 'invoice', dir: 'in', ref: number, party, what: `Invoice ${number}`, amount: total },
        [
          { account: '1210', net: total, party },
          { account: '4020', net: -value, party },
          { account: '2110', net: -vat, party },
        ],
      )
      const isOpen = share > 0.98 || !random(200)
      const state = { owed: isOpen ? total : 0, isOpen, status: 'recorded', journal: id, by: accountant }
      add('acc_invoice', `i${number}`, { ...invoice, ...state })
      if (!isOpen) owed.push(invoice)
      continue
    }
    const from = oneOf(banks)
    const settled = place % PER_INVOICE === 7 && owed.shift()
    if (settled) {
      const { number, party, total } = settled
      const about = { date, shape: 'invoice', dir: 'in', place: from, party }
      enter(id, { ...about, what: `Paid: invoice ${number}`, amount: total }, [
        { account: '1110', net: total, place: from },
        { account: '1210', net: -total, party },
      ])
      add('acc_invoice_receipt', `r${id}`, {
        ...{
          invoice: `i${number}`,
          place: from,
          receivedOn: date,
          gross: total,
          vds: 0,
          tds: 0,
          section: '',
        },
        ...{ taxFinal: true, journal: id, undone: false },
      })
      const description = `RTGS ${party} ${number}`
      addBankLine(`b${id}`, { journal: id, place: from, date, amount: total, description })
      continue
    }
    const kind = random(10)
    const isBill = kind < 4
    const isCash = kind === 9
    const [cashAccount, source] = isCash ? ['1130', cashBox] : ['1110', from]
    const amount = (100 + random(90_000)) * 100
    const text = words(4)
    const party = kind < 6 ? `sup${random(SUPPLIERS)}` : ''
    const account = isBill ? '5010' : oneOf(['5020', '6030', '6070', '6080', '6090', '6100', '6190'])
    enter(
      id,
      {
        ...{
          date,
          shape: 'quick',
          intent: isBill ? 'paid_bill' : 'cost',
          place: source,
          party,
          amount,
          text,
        },
        ...{ what: `Goods and materials · ${text}`, ref: isBill ? `B-${place}` : '' },
        card: { place_id: source, amount_p: amount, text, account_id: account },
      },
      [
        { account: cashAccount, net: -amount, place: source },
        { account, net: amount, party, text },
      ],
    )
    if (party && !random(3)) withBill.push(id)
    if (isCash) continue
    const description = `${text.toUpperCase()} TRF`
    addBankLine(`b${id}`, { journal: id, place: from, date, amount: -amount, description })
  }
  for (let place = 0; place < WAITING; place++) {
    const amount = (random(4) ? -1 : 1) * (100 + random(90_000)) * 100
    const line = { place: oneOf(banks), date: dayAt(1 - random(40) / 3600), amount }
    addBankLine(`w${place}`, { ...line, description: `${words(4).toUpperCase()} TRF` })
  }
  count('series:journal', posted)
  for (const [year, last] of numbers) count(`series:journal:${year}`, last)
  fillMonths({ db, add, personId }, balances, cashMonths)
  return withBill
}

const importOf = (place, month) => `${place}:${month}`

const recordsOf = (db, kind) =>
  db
    .prepare(`SELECT id, doc FROM rec_${kind}`)
    .all()
    .map(({ id, doc }) => [id, JSON.parse(doc)])

function fillParties(add) {
  const party = { related: false, relation: '', person: '', merged: null, removed: false }
  for (let place = 0; place < SUPPLIERS; place++)
    add('acc_party', `sup${place}`, { ...party, name: `${words(1)} Suppliers ${place}`, roles: ['supplier'] })
  for (let place = 0; place < CUSTOMERS; place++)
    add('acc_party', `cus${place}`, { ...party, name: `${words(1)} Buyers ${place}`, roles: ['customer'] })
}

function invoiceOf(place, issuedOn) {
  const value = (1 + random(500)) * 1_000_000
  const vat = value * 0.15
  return {
    ...{
      kind: 'invoice',
      original: '',
      number: `INV-${place}`,
      party: `cus${random(CUSTOMERS)}`,
      reason: '',
    },
    ...{
      issuedOn,
      month: issuedOn.slice(0, 7),
      account: '4020',
      value,
      vatBp: 1500,
      vat,
      total: value + vat,
    },
  }
}

/** What the entries of each month come to, and the fingerprint with which it closed. */
function fillMonths({ db, add, personId }, balances, cashMonths) {
  db.exec('DELETE FROM rec_acc_balance; DELETE FROM rec_acc_cash_month; DELETE FROM rec_acc_month')
  const texts = new Map(MONTHS.map(month => [month, []]))
  for (const [id, row] of balances) {
    add('acc_balance', id, row)
    texts.get(row.month)?.push([id, row.net, row.fc, row.lines].join('|'))
  }
  for (const [id, row] of cashMonths) add('acc_cash_month', id, row)
  for (const month of MONTHS.filter(month => month < LAST_MONTH)) {
    const fingerprint = createHash('sha256').update(texts.get(month).sort().join('\n')).digest('hex')
    add('acc_month', month, { status: 'closed', fingerprint, closesAgain: '' })
    const event = { month, kind: 'closed', at: momentOf(monthEnd(month)), reason: '', problems: [] }
    add('acc_month_event', `${month}.closed`, { ...event, by: personId('ayesha') })
  }
}
