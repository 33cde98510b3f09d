/*
 * Plays 150 random steps of invoicing, paying, crediting, correcting and undoing in each of two
 * tests, and compares the invoices with the ledger after the steps. The loop reads the state with
 * standing(), picks one action with the seeded dice, runs it through outcome() so that a refusal
 * ends the step and not the test, lets a second pass and reads again. The first test has one
 * customer; the second has two that can be merged, adds approvals and a closed month, and also
 * compares Home with the invoice page.
 */
import { expect, test } from 'vitest'
import { groupBy } from '../../../model/group-by'
import type { IntentId } from '../../../model/money/intents'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { Refusal } from '../../kernel/refusal'
import { openStaffedCompany, outcome } from '../../testing'
import { Months } from '../close/month-records'
import { balances, netOf } from '../ledger/balances'
import { Journals, Lines } from '../ledger/ledger-records'
import { Requests, undoingOf } from '../ledger/requests'
import { addPlace, bookJournal, openBooks } from '../testing'
import { freeAhead } from './free-ahead'
import { AHEAD, InvoiceReceipts, Invoices, type StoredInvoice } from './invoice-records'
import { spendFreeMoneyLater } from './spend-free-money'
import { takePaidAhead } from './take-paid-ahead'

/** Always the same numbers, so that a fault comes back. */
function dice(seed: number) {
  // With seed 3, 3 × 1,103,515,245 + 12,345 modulo 2^31 is 1,163,074,432, or 0.54 of the range, so
  // a first roll(2) gives 1 and a first roll(10) gives 5. The result stays below sides. roll(0)
  // gives 0, so picking from an empty list yields undefined.
  let last = seed
  return (sides: number) => {
    last = (last * 1_103_515_245 + 12_345) % 2 ** 31
    return Math.floor((last / 2 ** 31) * sides)
  }
}

test('whatever is invoiced, credited, paid, paid ahead and undone, invoices and books say the same is owed', async () => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company)
  const place_id = await addPlace(company)
  const party_id = (await owner.rpc('acc.party.add', { name: 'Aarong', role: 'customer' })).id
  // Invoices here include credit notes. Receipts that were undone and payments that were reversed
  // are left out.
  const standing = () =>
    company.inside(call => {
      const invoices = call.records(Invoices).find({ status: 'recorded' }, { by: 'issuedOn' })
      const receipts = call.records(InvoiceReceipts).find()
      return {
        invoices,
        receipts: receipts.filter(({ undone }) => !undone),
        payments: call.records(Journals).find({ party: party_id, intent: { not: '' }, reversedBy: '' }),
        debt: netOf(balances(call, { accounts: ['1210'] })),
      }
    })

  const roll = dice(7919)
  const one = <Item>(items: Item[]) => items[roll(items.length)]
  const moneyIn = (intent: IntentId, amount_p: number) =>
    owner.rpc('acc.quick.post', intent, { place_id, party_id, amount_p: poisha(amount_p) }, '2026-10-25', {
      ref: '',
    })
  let done = 0
  for (let step = 0; step < 150; step++) {
    const { invoices, receipts, payments } = standing()
    const sent = invoices.filter(({ kind }) => kind === 'invoice')
    const { id = '' } = one(sent) ?? {}
    const value_p = poisha((1 + roll(2000)) * 100)
    // Overpaid invoices don't lower it: owed of 500, -200 and 300 gives 800.
    const open = sent.reduce((sum, { owed }) => sum + Math.max(0, owed), 0)
    const paper = { mushak_no: `N-${step}`, issued_on: '2026-10-05', value_p }
    const record = () =>
      owner.rpc('acc.invoice.record', {
        ...{ ...paper, party_id, party_name: '', account_id: '4010', vat_bp: 1500 },
        ...{ service_from: null, service_to: null },
      })
    // from before the books, and half of it paid by then
    const recordOlder = () =>
      owner.rpc('acc.invoice.record', {
        ...{ ...paper, issued_on: '2026-05-05', party_id, party_name: '', account_id: '4010', vat_bp: 0 },
        ...{ service_from: null, service_to: null, owed_p: poisha(value_p / 2) },
      })
    const paid = one(payments)
    const correct = () =>
      owner.rpc('acc.entry.amend', paid?.id ?? '', {
        ...{ intent: paid?.intent as IntentId, date: '2026-10-24', ref: '', reason: `It was less: ${step}` },
        card: { place_id, party_id, amount_p: poisha(1 + roll(paid?.amount ?? 1)) },
      })
    // The opposite of open: what the papers owe the customer, so 500 and -300 give 300. While it
    // is 0, the first slot below records an invoice instead.
    const due = invoices.reduce((sum, { owed }) => sum - Math.min(0, owed), 0)
    const payBack = () =>
      owner.rpc(
        'acc.quick.post',
        'other_out',
        { place_id, party_id, account_id: '2210', amount_p: poisha(1 + roll(due)) },
        '2026-10-26',
        { ref: '' },
      )
    const happened = one([
      due ? payBack : record,
      record,
      recordOlder,
      correct,
      () => owner.rpc('acc.invoice.credit', id, { ...paper, reason: 'Some came back' }),
      () =>
        owner.rpc('acc.invoice.receive', id, {
          ...{ place_id, received_on: '2026-10-20', gross_p: value_p, vds_p: poisha(0), tds_p: poisha(0) },
        }),
      () => moneyIn('customer_paid', 1 + roll(open)),
      () => moneyIn('paid_ahead', value_p),
      () => owner.rpc('undo.now', 'acc.journal', one(receipts)?.journal ?? '', 'A mistake'),
      () => owner.rpc('undo.now', 'acc.invoice', one(invoices)?.id ?? '', 'A mistake'),
    ])
    // While nothing is open, just the two recording actions run; money paid then would count on no
    // invoice. An outcome that is a string isn't counted as done.
    if (open || happened === record || happened === recordOlder)
      done += typeof (await outcome(happened?.() as Promise<unknown>)) === 'string' ? 0 : 1
    await company.pass({ seconds: 1 })
    const { invoices: after, receipts: counted, debt } = standing()
    // only what is paid while nothing is open counts on no invoice
    const unused = after.reduce((sum, { owed }) => sum + owed, -debt)
    // unused is what the papers say is owed less what account 1210 holds. Owed of 1,000 against
    // 700 in the books leaves 300, which passes when no invoice is open. Below zero fails in any
    // case, since the books would then claim more than the papers.
    const isSpent = !unused || (unused > 0 && !after.some(({ isOpen }) => isOpen))
    expect([step, unused, isSpent]).toEqual([step, unused, true])
    // what pays another invoice isn't missing on its own
    const given = counted.flatMap(({ invoice, setOffWith, gross }) =>
      setOffWith && gross < 0 ? invoice : [],
    )
    expect([step, after.filter(({ id, isOpen }) => isOpen && given.includes(id))]).toEqual([step, []])
  }
  // Steps that are refused prove little, so more than 80 of the 150 have to go through.
  expect(done).toBeGreaterThan(80)
  company.close()
})

test('whichever way money becomes free, no invoice stays open beside it, and Home says the same is late', async () => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company)
  const place_id = await addPlace(company)
  const card = await addPlace(company, {
    ...{ kind: 'personal', name: 'Ayesha’s card', currency: 'USD', holder_person_id: company.ids.ayesha },
  })
  const add = async (name: string) => (await owner.rpc('acc.party.add', { name, role: 'customer' })).id
  const [kept, double] = [await add('Aarong'), await add('Aarong Ltd')]
  // Kept in step with the merges done by join(); while it is true, both names count as one
  // customer under kept.
  let isOne = false
  const roll = dice(3)
  const one = <Item>(items: Item[]) => items[roll(items.length)]
  const day = () => `2026-${one(['08', '09', '10'])}-${10 + roll(15)}`
  const some = () => poisha((1 + roll(2000)) * 100)

  const standing = () =>
    company.inside(call => {
      // Invoices whose journal isn't posted yet stay out, because the ledger sums they are
      // compared with don't hold them either.
      const invoices = call
        .records(Invoices)
        .find({ status: 'recorded', kind: 'invoice' })
        .filter(({ journal }) => call.records(Journals).need(journal).posted)
      const debts = call.records(Lines).totals(['party'], { where: { account: '1210' }, sum: 'net' })
      // A merged pair makes one group of both names. In a group, free is owed less debt: 800 owed
      // on invoices against 500 on account 1210 means 300 of money that no invoice counts yet. due
      // is what overpaid invoices would give back, ahead what freeAhead still finds.
      const customers = (isOne ? [[kept, double]] : [[kept], [double]]).map(names => {
        const own = invoices.filter(({ party }) => names.includes(party))
        const debt = debts.reduce((sum, row) => sum + (names.includes(String(row.party)) ? row.sum : 0), 0)
        return {
          free: own.reduce((sum, { owed }) => sum + owed, -debt),
          isOpen: own.some(({ isOpen, journal }) => isOpen && !undoingOf(call, journal)),
          due: own.reduce((sum, { owed }) => sum - Math.min(0, owed), 0),
          bounced: own.flatMap(({ id, isOpen }) => (isOpen ? bouncedOn(call, id) : [])),
          ahead: freeAhead(call, names[0] ?? '').reduce((sum, { left }) => sum + left, 0),
          debt,
          // by what people did, whatever it was booked on
          owes: whatTheyOwe(call, names),
        }
      })
      const payments = call
        .records(Journals)
        .find({ party: { in: [kept, double] }, intent: { not: '' }, reversedBy: '' })
      // August's uses are left out: once that month is closed, undoing a posted entry in it waits
      // for approval instead of taking effect at once.
      const uses = call
        .records(Journals)
        .find({ reversedBy: '', date: { from: '2026-09-01' } })
        .filter(({ source, what }) => source.startsWith(AHEAD) || what.startsWith('Set off'))
      const credits = call.records(Invoices).find({ status: 'recorded', kind: 'credit_note' })
      const waits = call.records(Requests).count({ state: 'waiting' })
      return { customers, invoices, credits, payments, uses, waits }
    })

  /** Which payments left an invoice open by going back. */
  const bouncedOn = (call: ReadCall, invoice: string) =>
    call
      .records(InvoiceReceipts)
      .find({ invoice })
      .flatMap(({ bounced, undone }) => (bounced && !undone ? call.records(Journals).need(bounced) : []))

  // Works the debt out a second time without account 1210 or receipts: an invoice of 1,000, a
  // credit note of 200, 500 paid in and 100 paid back come to 1,000 - 200 - 500 + 100 = 400.
  // Unposted papers and money, and reversed money, don't count.
  const whatTheyOwe = (call: ReadCall, names: string[]) => {
    const isTheirs = ({ party, journal }: StoredInvoice) =>
      names.includes(party) && call.records(Journals).need(journal).posted
    const papers = call.records(Invoices).find({ status: 'recorded' }).filter(isTheirs)
    const money = call
      .records(Journals)
      .find({ party: { in: names }, reversedBy: '', posted: { from: 1 } })
      .filter(({ intent, what }) => intent || what.startsWith('Paid: invoice'))
    return (
      papers.reduce((sum, { kind, total }) => sum + (kind === 'invoice' ? total : -total), 0) +
      money.reduce((sum, { dir, amount }) => sum + (dir === 'out' ? amount : -amount), 0)
    )
  }

  const spentNow = () =>
    company.inside(call => {
      // Counts the journals around another run of takePaidAhead; a difference above 0 means that
      // the step left free money that could still have been spent.
      const before = call.records(Journals).count()
      for (const customer of isOne ? [kept] : [kept, double]) takePaidAhead(call, customer)
      return call.records(Journals).count() - before
    })

  /** Entries of which more is used than they brought, or that never came. */
  const unpaidUses = () =>
    company.inside(call => {
      const journals = call.records(Journals)
      const uses = journals.find().filter(({ source, reversedBy }) => source.startsWith(AHEAD) && !reversedBy)
      // Money taken in ahead is a credit on 2210 with a negative net, so the sign is turned: a
      // line of -500 counts as 500 brought, and a use that takes 300 off counts as -300.
      const aheadBy = (id: string) =>
        -netOf(
          call
            .records(Lines)
            .find({ journal: id })
            .filter(({ account }) => account === '2210'),
        )
      return [...groupBy(uses, ({ source }) => source.slice(AHEAD.length))].filter(([id, own]) => {
        const brought = aheadBy(id)
        // 500 brought with uses of -300 and -100 leaves 100, which passes; one more use of -200
        // leaves -100, whose sign differs from 500, and the payment is reported. Testing the
        // product judges an entry that took money out in the same way, and || 1 keeps the test
        // working where nothing was brought.
        const left = own.reduce((sum, use) => sum + aheadBy(use.id), brought)
        const { shape, reversedBy } = journals.need(id)
        // what several journals took lies with the last of them
        return reversedBy || (shape !== 'manual' && left * (brought || 1) < 0)
      })
    })

  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  const approve = async () => {
    const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
    // one can hang on another that waits
    for (const { id } of items) await outcome(company.as('farhana').rpc('acc.review.approve', id))
  }

  const decline = async () => {
    const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
    for (const { id } of items)
      await outcome(company.as('farhana').rpc('acc.review.discard', id, 'It was right'))
  }

  // sales that journals put off, by customer
  const putOff: Record<string, number> = {}
  let [done, compared, reopened] = [0, 0, 0]
  for (let step = 0; step < 150; step++) {
    // From here on, changes dated in August can wait for approval, which gives approve and decline
    // something to decide.
    if (step === 60)
      company.inside(call =>
        call.records(Months).put({ id: '2026-08', status: 'closed', fingerprint: '', closesAgain: '' }),
      )
    const { customers: before, invoices, credits, payments, uses } = standing()
    // After a merge everything goes to kept; before then has a single entry, at index 0.
    const party_id = isOne || roll(2) ? kept : double
    const { ahead = 0, free = 0, due = 0 } = before[party_id === kept ? 0 : 1] ?? {}
    // An amount of undefined also falls back to a random one, which is what happens when there is
    // no invoice or payment to copy it from.
    const pay = (intent: IntentId, amount_p = some(), more = {}) =>
      owner.rpc('acc.quick.post', intent, { place_id, party_id, amount_p, ...more }, day(), { ref: '' })
    const paper = { mushak_no: `N-${step}`, issued_on: day(), value_p: some() }
    const term = { service_from: paper.issued_on, service_to: '2026-12-31' }
    const record = () =>
      owner.rpc('acc.invoice.record', {
        ...{ ...paper, party_id, party_name: '', account_id: '4010', vat_bp: 0 },
        ...(roll(3) ? { service_from: null, service_to: null } : term),
      })
    const paid = one(payments)
    // from one account to another; none where there is nothing to move
    const move = async (from: string, to: string, amount: number) => {
      // bookJournal takes taka while the amounts here are poisha, so 12,500 is booked as 125. Zero
      // or less is turned into a refusal.
      if (amount > 0)
        await bookJournal(company, '2026-10-28', { [from]: amount / 100, [to]: -amount / 100 }, party_id)
      else throw new Refusal('')
    }
    const join = async () => {
      if (isOne) await owner.rpc('acc.party.unmerge', double, 'They are two')
      else await owner.rpc('acc.party.merge', double, kept, 'They are one')
      // Reached once the call has succeeded; a refused merge must not change how the customers are
      // grouped.
      isOne = !isOne
    }
    // that money is left alone until something else happens with them
    const takeOff = async () => {
      await owner.rpc('undo.now', 'acc.journal', one(uses)?.id ?? '', 'For something else')
      company.inside(call => [kept, double].map(customer => spendFreeMoneyLater(call, customer)))
    }
    const payBack = () => pay('other_out', paid?.amount, { account_id: '2210' })
    const happened = one([
      ...[record, record, record, join, takeOff, approve, decline],
      () => pay('customer_paid'),
      () => pay('customer_paid'),
      () => pay('paid_ahead'),
      () => pay('personal_account_in', some(), { place_id: card, account_id: '2210', spot_rate: '120' }),
      () => pay('other_in', some(), { account_id: '2210' }),
      () => pay('other_out', some(), { account_id: '2210' }),
      () => pay('other_out', poisha(ahead + free + due), { account_id: '2210' }),
      ...[payBack, payBack, payBack],
      () => pay('customer_paid', one(invoices)?.owed),
      () => pay('paid_ahead', paid?.amount),
      () => move('1210', '2210', free + due),
      () => move('2210', '1210', ahead),
      async () => {
        // 300 and then 500 put off add up to 800, which the next action takes back whole. The
        // tally changes after the journal is booked, so a refusal leaves it as it was.
        const amount = some()
        await move('4010', '2210', amount)
        putOff[party_id] = (putOff[party_id] ?? 0) + amount
      },
      async () => {
        await move('2210', '4010', putOff[party_id] ?? 0)
        putOff[party_id] = 0
      },
      () =>
        owner.rpc('acc.invoice.receive', one(invoices)?.id ?? '', {
          ...{ place_id, received_on: day(), gross_p: some(), vds_p: poisha(0), tds_p: poisha(0) },
        }),
      () => owner.rpc('undo.now', 'acc.invoice', one(invoices)?.id ?? '', 'A mistake'),
      () => owner.rpc('acc.invoice.credit', one(invoices)?.id ?? '', { ...paper, reason: 'Some came back' }),
      () => owner.rpc('undo.now', 'acc.invoice', one(credits)?.id ?? '', 'A mistake'),
      () => owner.rpc('acc.entry.delete', paid?.id ?? '', 'A mistake'),
      () => owner.rpc('acc.entry.delete', paid?.id ?? '', 'A mistake'),
      () =>
        owner.rpc('acc.entry.amend', paid?.id ?? '', {
          ...{ intent: paid?.intent as IntentId, date: day(), ref: '', reason: `Typed wrong: ${step}` },
          card: { place_id, ...paid?.card, party_id, amount_p: some() },
        }),
    ])
    done += typeof (await outcome(happened?.() as Promise<unknown>)) === 'string' ? 0 : 1
    await company.pass({ seconds: 1 })
    const { customers, invoices: after, waits } = standing()
    // Free money beside an open invoice means that it wasn't spent on it. An invoice whose undoing
    // is already asked for doesn't count as open here.
    expect([step, customers.filter(({ free, isOpen }) => isOpen && free > 0)]).toEqual([step, []])
    expect([step, unpaidUses()]).toEqual([step, []])
    // nobody is asked for what went back while there is more of theirs, nor for a payment that is undone
    const opened = customers.flatMap(({ bounced, ahead }) =>
      bounced.filter(({ reversedBy }) => ahead > 0 || reversedBy),
    )
    expect([step, opened]).toEqual([step, []])
    reopened += customers.filter(({ bounced }) => bounced.length).length
    expect([step, spentNow()]).toEqual([step, 0])
    // While requests wait, ledger and papers can differ. Otherwise an invoice of 1,000 and 1,300
    // paid give a debt of 0 and 300 ahead, so 0 - 300 equals the -300 that whatTheyOwe finds.
    if (!waits)
      for (const { debt, ahead, free, due, owes } of customers) {
        expect([step, debt - ahead]).toEqual([step, owes])
        // nothing went back, or was taken, of what is still due to them
        expect([step, ahead < 0 && free + due > 0]).toEqual([step, false])
      }
    // money that went back can be owed beside all invoices, a credit note be due to them, and an invoice not be owed yet
    if (waits || customers.some(({ free }) => free) || after.some(({ owed }) => owed < 0)) continue
    const [home, page] = await Promise.all([
      owner.rpc('acc.overview.get'),
      owner.rpc('acc.invoices.overview'),
    ])
    expect([step, home.owed?.to_us_overdue_p]).toEqual([step, page.overdue_p])
    compared++
  }
  // Guards against a run that proves nothing: enough steps must succeed, enough must reach the
  // comparison with Home, and customers must have been seen often enough with an invoice that a
  // returned payment left open.
  expect([done > 80, compared > 20, reopened > 20]).toEqual([true, true, true])
  company.close()
})
