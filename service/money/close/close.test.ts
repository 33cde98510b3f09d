/*
 * Runs the closing of months through the same calls that people make, against a company that is
 * set up anew before each test. The helpers record a cost, add up costs by month, and close
 * October once a statement is stored. Many tests close October first, then record or correct
 * something in it, and follow that through waiting, approval or refusal to the month where it
 * lands. An owner, an accounting admin and an accounting lead take turns as writer and approver,
 * because the outcome depends on who does what. Steps within a test build on those before them, so
 * their order matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstAnswers } from '../../../model/compliance/setup'
import type { MoneyApproval } from '../../../model/money/close'
import { BILL_THERE, type EntryCard } from '../../../model/money/entry'
import { FIRST_TERMS } from '../../../model/money/founder'
import type { IntentId } from '../../../model/money/intents'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ofEachHead, PAY_HEADS, type PayHead } from '../../../model/payroll/salary-line'
import type { Sent } from '../../../model/payroll/short-names'
import { type Poisha, poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { balances, netOf } from '../ledger/balances'
import { Balances, Journals, Lines } from '../ledger/ledger-records'
import { Payments } from '../ledger/payments'
import { addPlace, bookJournal, openBooks } from '../testing'
import { prepareMonths } from './prepare-months'

/**
 * The books count in hundredths, so taka(100) is 10,000 poisha. Figures that come straight from
 * the books need the same conversion before they are compared.
 */
const taka = (amount: number): Poisha => poisha(amount * 100)
/**
 * The same small file serves as a statement and as a receipt, since these tests depend on the kind
 * under which it is stored.
 */
const PDF = {
  name: 'statement.pdf',
  mime: 'application/pdf',
  b64: Buffer.from('%PDF-1.4 s').toString('base64'),
}

let company: StaffedCompany
let bank: string
// The books begin in October 2026, which makes October the first month that can close. The admin
// can approve what others write, while the lead records but doesn't approve, and the tests rely on
// that difference.
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-10-01' })
  await owner.rpc('acc.setup.finish', 'no')
  bank = await addPlace(company)
  for (const [person, accounting] of [
    [company.ids.farhana, 'admin'],
    [company.ids.rafi, 'lead'],
  ] as const)
    await owner.rpc('people.access.rules', person, { areas: { accounting }, deny: [] })
})
afterEach(() => company.close())

/**
 * Posts a cost on 6090, paid from the bank. `more` is spread last, so a test can replace the place
 * or the account, as with `{ account_id: '6010' }` for a salary.
 */
const record = (who: string, date: string, amount = 100, more: Partial<EntryCard> = {}) =>
  company
    .as(who)
    .rpc(
      'acc.quick.post',
      'cost' as IntentId,
      { place_id: bank, amount_p: taka(amount), account_id: '6090', ...more },
      date,
      { ref: '' },
    )

/**
 * Gives the net of 6090 in taka for three months and drops those at zero. A single cost of 100 in
 * October gives `{ '2026-10': 100 }`, so an amount that wrongly reached November or December would
 * show as an extra key.
 */
const spent = () =>
  company.inside(call =>
    Object.fromEntries(
      ['2026-10', '2026-11', '2026-12']
        .map(month => [
          month,
          netOf(balances(call).filter(row => row.account === '6090' && row.month === month)) / 100,
        ])
        .filter(([, net]) => net),
    ),
  )

const storeStatement = (month: string) =>
  company.as('ayesha').rpc('acc.place.statement', bank, month, PDF, {})

/**
 * The statement has to come first, as a payment without evidence blocks the close. The result is
 * checked here, so that a close that is refused fails at once and not in some later step of the
 * test.
 */
async function closeOctober() {
  await storeStatement('2026-10')
  expect(await company.as('ayesha').rpc('acc.close.run', '2026-10', 'full')).toEqual({
    ok: true,
    problems: [],
  })
}

/**
 * Lists what waits as one person sees it, so the same item can differ in its `waits` text, or be
 * absent, for somebody else. The cast only tells TypeScript the shape of the record, and nothing
 * checks it at run time.
 */
async function waiting(who: string) {
  const { items, total } = await company.as(who).rpc('waits.list', 'money.approval', {})
  return { total, items: items.map(({ id, record }) => ({ id, record: record as MoneyApproval })) }
}

test('a month closes in its turn, once its payments are proven, and is the same ever after', async () => {
  const owner = company.as('ayesha')
  await record('rafi', '2026-10-10')
  await record('rafi', '2026-11-10')
  const close = (month: string) => outcome(owner.rpc('acc.close.run', month, 'full'))
  // October is still open, so neither later month can have its turn yet.
  expect(await close('2026-11')).toBe('error')
  expect(await close('2026-12')).toBe('error')
  // October has its turn, but its one payment has no statement. This refusal comes back as a
  // result with its problems, not as an error like the two before.
  expect(await close('2026-10')).toMatchObject({
    ok: false,
    problems: [{ monitor: 'todo', problems: ['City Bank: 1 payment of October 2026 needs evidence'] }],
  })
  await closeOctober()
  const month = await owner.rpc('acc.close.get', '2026-10')
  expect(month).toMatchObject({ readiness: 'closed', period: { status: 'closed' }, blockers: 0 })
  // Only the form is checked: 64 hexadecimal digits, which is 256 bits.
  expect(month.period.tb_hash).toMatch(/^[0-9a-f]{64}$/)
  // The refused attempt on October stays in its history. The attempts on November and December
  // left nothing here.
  expect(month.history.map(({ kind }) => kind)).toEqual(['close_refused', 'closed'])
  expect(await owner.rpc('acc.close.list')).toMatchObject({ next: '2026-11' })
  await storeStatement('2026-11')
  expect(await close('2026-11')).toMatchObject({ ok: true })
  // its turn has come, but not its end
  expect(await close('2026-12')).toBe('error')
})

test('what waits for a closed month is its writer’s to take back, and moves nothing through an account that closed', async () => {
  const owner = company.as('ayesha')
  const { nila } = company.ids
  // This gives a second person the same role as the writer, so that the refusal below comes from
  // not being the writer and not from a lower role.
  await owner.rpc('people.access.rules', nila, { areas: { accounting: 'lead' }, deny: [] })
  // The account exists before October closes, but nothing has moved on it, so it needs no
  // statement then.
  const old = await addPlace(company, { name: 'Old bank' })
  await record('rafi', '2026-10-10')
  await closeOctober()
  const { id } = await record('rafi', '2026-10-20', 70, { place_id: old })
  const takeBack = (who: string) => outcome(company.as(who).rpc('acc.entry.delete', id, 'It was a mistake'))
  expect(await takeBack('nila')).toBe('error')
  // The account closes while an entry on it still waits, which is what the approval then runs
  // into.
  await owner.rpc('acc.place.close', old, 'We left that bank')
  const [item] = (await waiting('ayesha')).items
  expect(await outcome(owner.rpc('acc.review.approve', item?.id ?? ''))).toBe('error')
  // The failed approval left both sides alone: the 70 is in no month, and the item still waits to
  // be decided.
  expect([spent(), (await waiting('ayesha')).total]).toEqual([{ '2026-10': 100 }, 1])
  // The writer can still take it back although the account has closed. Otherwise the item could be
  // neither approved nor withdrawn by the one who wrote it.
  await takeBack('rafi')
  expect((await waiting('ayesha')).total).toBe(0)
})

test('what belongs to a closed month waits for somebody else, and goes into the first open one', async () => {
  const first = await record('rafi', '2026-10-10')
  await closeOctober()
  // This one was written while October was open, so it was posted at once. The next has a day in
  // the same month but comes after the close.
  expect(first.waits).toBe(false)
  const late = await record('farhana', '2026-10-20', 70)
  expect([late.waits, spent()]).toEqual([true, { '2026-10': 100 }])
  // it has its number, so that papers can be added already
  await company.as('farhana').rpc('acc.entry.attach', late.id, { kind: 'receipt', ...PDF })

  // A lead has nothing to approve, so the list is empty although an entry waits.
  expect((await waiting('rafi')).total).toBe(0)
  const { items } = await company.as('ayesha').rpc('waits.list', 'money.approval', {})
  // The text after the colon has to begin with a small letter, as it continues the sentence.
  // `\p{Ll}` needs the `u` flag.
  expect(items[0]?.title).toMatch(/^Farhana Akter asks to record ৳70 in October 2026: \p{Ll}/u)
  const [item] = (await waiting('farhana')).items
  expect(item?.record).toMatchObject({ kind: 'closed', by: 'Farhana Akter', amount_p: taka(70) })
  expect(item?.record.waits).toContain('Ayesha')
  const approve = (who: string) => outcome(company.as(who).rpc('acc.review.approve', item?.id ?? ''))
  // The admin can approve entries of others, but not this one, having written it. The item does
  // show in the writer's own list, with the name of the one it waits for.
  expect(await approve('farhana')).toBe('forbidden')
  await approve('ayesha')
  // October keeps its 100. The 70 goes into November, the first month that is still open.
  expect(spent()).toEqual({ '2026-10': 100, '2026-11': 70 })
  // A second approval of the same item is refused as stale, so the 70 can't be booked twice.
  expect(await approve('ayesha')).toBe('stale')
  const entry = await company.as('rafi').rpc('acc.entry.get', late.id)
  // The entry moves to the first day of the open month, and `late_for` keeps the day that was
  // written. Its number stays the same, so papers and references still fit.
  expect(entry).toMatchObject({ date: '2026-11-01', late_for: '2026-10-20', waits: '', no: late.no })
  const november = await company.as('rafi').rpc('acc.place.month.get', bank, '2026-11')
  // The receipt was added while the entry waited, and has come along into November.
  expect(november.lines).toMatchObject([{ journal_id: late.id, attachments: 1 }])
  const { lines } = await company.as('rafi').rpc('acc.place.get', bank, null, { changes: false })
  // The late entry has a receipt but no statement for November, so it is proven in part. The one
  // of October is covered by the statement stored at the close.
  expect(lines.map(({ evidence }) => evidence)).toEqual(['partial', 'statement'])
})

test('a correction in a closed month waits together with what it undoes, and is taken back as one', async () => {
  const { id } = await record('rafi', '2026-10-10')
  const november = await record('rafi', '2026-11-10', 5)
  await closeOctober()
  const card = { place_id: bank, amount_p: taka(130), account_id: '6090' }
  const correct = (entry: string, date: string) =>
    company
      .as('rafi')
      .rpc('acc.entry.amend', entry, { reason: 'Read it wrongly', intent: 'cost', card, date, ref: '' })
  // also when the right day is in an open month: both or none
  expect(await correct(id, '2026-11-02')).toMatchObject({ waits: true })
  // Nothing moves while the correction waits. If the new amount were posted at once because its
  // day is in November, the month would hold both the old 100 and the new 130.
  expect(spent()).toEqual({ '2026-10': 100, '2026-11': 5 })
  // The old entry can't be deleted while a correction of it waits, as it would then be undone
  // twice.
  expect(await outcome(company.as('rafi').rpc('acc.entry.delete', id, 'Again'))).toBe('error')
  // The other way round doesn't even wait: an entry of open November can't be corrected into
  // closed October.
  expect(await outcome(correct(november.id, '2026-10-10'))).toBe('error')

  // Both decisions first check that the approver sees the 100 that would be undone, next to the
  // amount that would replace it.
  const decide = async (approves: boolean) => {
    const [item] = (await waiting('ayesha')).items
    expect(item?.record.replaces).toMatchObject({ amount_p: taka(100) })
    const owner = company.as('ayesha')
    await (approves
      ? owner.rpc('acc.review.approve', item?.id ?? '')
      : owner.rpc('acc.review.discard', item?.id ?? '', 'The bill says 100'))
  }
  await decide(false)
  // Discarding drops both halves: the 100 in October is not undone, and no 130 appears.
  expect(spent()).toEqual({ '2026-10': 100, '2026-11': 5 })
  await correct(id, '2026-10-10')
  await decide(true)
  // Undoing 100 and booking 130 both happen in November: 5 - 100 + 130 = 35. October still shows
  // its 100, as it did when it closed.
  expect(spent()).toEqual({ '2026-10': 100, '2026-11': 35 })
  expect(await company.as('rafi').rpc('acc.entry.get', id)).toMatchObject({ changed_to: 'JV/2026/0006' })
})

test('a correction that waits can be corrected itself, and what it corrects counts once', async () => {
  const { id } = await record('rafi', '2026-10-10')
  await closeOctober()
  const correct = (entry: string, amount: number) =>
    company.as('rafi').rpc('acc.entry.amend', entry, {
      ...{ reason: 'Read it wrongly', intent: 'cost' as const, date: '2026-10-10', ref: '' },
      card: { place_id: bank, amount_p: taka(amount), account_id: '6090' },
    })
  const { no } = await correct(id, 130)
  // The correction gives back its number but the next one needs an id, so the journal is looked up
  // by that number.
  const held = company.inside(
    call =>
      call
        .records(Journals)
        .find()
        .find(one => one.no === no)?.id ?? '',
  )
  // This corrects the correction that still waits, not the original entry.
  await correct(held, 150)
  const { items } = await waiting('farhana')
  // The second correction takes the place of the first, so there is one item to decide and not
  // two.
  expect(items).toHaveLength(1)
  await company.as('farhana').rpc('acc.review.approve', items[0]?.id ?? '')
  // November gets -100 for the original and +150 for the last correction, which is 50. The 130 in
  // between never reaches the books.
  expect(spent()).toEqual({ '2026-10': 100, '2026-11': 50 })
})

test('a numbered bill of a closed month can be corrected, and is paid once or in parts under whichever name', async () => {
  const owner = company.as('ayesha')
  const supplier = async (name: string) => (await owner.rpc('acc.party.add', { name, role: 'supplier' })).id
  const [mill, same] = [await supplier('Meghna Yarn'), await supplier('Meghna Yarn Mills')]
  const bill = (party_id: string, amount: number) => ({
    ...{ place_id: bank, amount_p: taka(amount), account_id: '6090', party_id },
  })
  // Day, amount and bill number are fixed, so two calls differ only in the supplier and in whether
  // the payment is said to be a part.
  const pay = (party: string, isPart = false) =>
    owner.rpc('acc.quick.post', 'paid_bill', bill(party, 100), '2026-10-10', { ref: 'B-7', isPart })
  const { id } = await pay(mill)
  // Same supplier, same number, same amount: this is taken for the same bill paid again. Said to
  // be a part, as in the next call, it is accepted.
  await expect(pay(mill)).rejects.toThrow(BILL_THERE)
  await pay(mill, true)
  // Kept as a function, since it is to be tried only after another payment of 50 carries the
  // number B-7.
  const half = () =>
    owner.rpc('acc.quick.post', 'paid_bill', bill(mill, 50), '2026-10-12', { ref: 'B-7', isPart: false })
  // Under B-8 it is accepted at once. It is there to be moved to B-7 by a correction.
  const other = await owner.rpc('acc.quick.post', 'paid_bill', bill(mill, 50), '2026-10-12', { ref: 'B-8' })
  const toPart = { reason: 'It was B-7', intent: 'paid_bill' as const, date: '2026-10-12', ref: 'B-7' }
  const correct = (isPart: boolean) =>
    owner.rpc('acc.entry.amend', other.id, { ...toPart, card: bill(mill, 50), isPart })
  // A correction has to pass the same check as a new payment. Otherwise a bill could be paid twice
  // by first giving it another number.
  await expect(correct(false)).rejects.toThrow(BILL_THERE)
  const { no } = await correct(true)
  // of several parts, the refusal names the one that is alike
  await expect(half()).rejects.toThrow(no)
  await closeOctober()
  const change = { reason: 'Read it wrongly', intent: 'paid_bill' as const, date: '2026-10-10', ref: 'B-7' }
  // The corrected entry keeps its number B-7 without being refused as a bill that is there
  // already. As October has closed, it waits for approval.
  expect(await owner.rpc('acc.entry.amend', id, { ...change, card: bill(mill, 130) })).toMatchObject({
    waits: true,
  })
  // After the merge the bill number is found under the other name too, so the same bill can't be
  // paid again through it.
  await owner.rpc('acc.party.merge', mill, same, 'The same company')
  expect(await outcome(pay(same))).toBe('error')
})

test('whoever can approve is told what waits, once for a month, and no longer when it is decided', async () => {
  // Picks the messages that ask for an approval, so that other messages to the owner don't disturb
  // the count.
  const told = async () =>
    (await company.as('ayesha').rpc('notify.list', 20)).items
      .map(({ text }) => text)
      .filter(text => text.includes('your approval'))
  await record('rafi', '2026-10-10')
  await closeOctober()
  await record('farhana', '2026-10-20', 70)
  await record('farhana', '2026-10-21', 80)
  await company.as('farhana').rpc('acc.period.reopenRequest', '2026-10', 'A bill came late')
  // Two late entries of October give one message between them, and the request to reopen gives its
  // own. The newest comes first.
  expect(await told()).toEqual([
    'Opening October 2026 again waits for your approval: A bill came late',
    'An entry for October 2026, which is closed, waits for your approval.',
  ])
  const reopening = (await waiting('ayesha')).items.find(({ record }) => record.kind === 'reopen')
  await company.as('ayesha').rpc('acc.period.reopenApprove', reopening?.id ?? '')
  // A moment has to pass before the list is read again. The message about the reopening is then
  // gone, while the one about the two entries stays, as those are still undecided.
  await company.pass({ seconds: 1 })
  expect(await told()).toHaveLength(1)
})

test('a locked month is for Finance alone, and a closed one opens for a week with a second person', async () => {
  const owner = company.as('ayesha')
  const { id } = await record('rafi', '2026-10-10')
  // A soft close needs no statement here, although the payment is unproven. It locks the month for
  // the lead, but not for the admin.
  await owner.rpc('acc.close.run', '2026-10', 'soft')
  expect(await outcome(record('rafi', '2026-10-11'))).toBe('forbidden')
  expect(await outcome(company.as('rafi').rpc('acc.entry.delete', id, 'It was a mistake'))).toBe('error')
  // The admin's entry doesn't wait either: in a locked month it is posted at once, unlike in a
  // closed one.
  expect((await record('farhana', '2026-10-11', 20)).waits).toBe(false)
  // A locked month can go on to a full close, and the statement then covers both entries.
  await closeOctober()

  // Not even the owner reopens the month alone, as the admin is there to agree.
  expect(await outcome(owner.rpc('acc.period.reopen', '2026-10', 'A bill came late'))).toBe('forbidden')
  await owner.rpc('acc.period.reopenRequest', '2026-10', 'A bill came late')
  const [item] = (await waiting('farhana')).items
  // The result is replaced by a word, so that a success can be compared in one array with the
  // refusal.
  const approve = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc('acc.period.reopenApprove', item?.id ?? '')
        .then(() => 'opens'),
    )
  // The one who asked is tried first. After the admin's approval the request would be decided, and
  // the refusal would prove nothing about who asked.
  expect([await approve('ayesha'), await approve('farhana')]).toEqual(['forbidden', 'opens'])
  expect((await record('rafi', '2026-10-12', 3)).waits).toBe(false)
  // Eight days are one more than the week for which the month was open, and nobody closes it by
  // hand.
  await company.pass({ days: 8 })
  const month = await owner.rpc('acc.close.get', '2026-10')
  expect(month.period).toMatchObject({ status: 'closed', closes_again: '' })
  // The last kind differs from the `closed` before it, so the history shows which close came by
  // itself.
  expect(month.history.map(({ kind }) => kind)).toEqual([
    ...['soft_closed', 'closed', 'reopen_requested', 'reopened', 'reclosed'],
  ])
})

// Two ways to leave the owner without a second person: the other one is only a lead, or is an
// admin but is denied both approvals.
test.each([
  { areas: { accounting: 'lead' as const }, deny: [] },
  { areas: { accounting: 'admin' as const }, deny: ['acc.review.approve', 'acc.period.reopenApprove'] },
])('an owner decides alone while nobody else can, whoever records: %j', async rules => {
  const owner = company.as('ayesha')
  await owner.rpc('people.access.rules', company.ids.farhana, rules)
  await record('rafi', '2026-10-10')
  await closeOctober()
  // The owner writes this entry and approves it too, which is forbidden to a writer as long as
  // somebody else could decide.
  await record('ayesha', '2026-10-20', 70)
  const { items } = await company.as('rafi').rpc('notify.list', 20)
  // The lead can't decide about it, and so isn't asked to.
  expect(items.filter(({ text }) => text.includes('your approval'))).toEqual([])
  const [item] = (await waiting('ayesha')).items
  await owner.rpc('acc.review.approve', item?.id ?? '')
  expect(spent()).toEqual({ '2026-10': 100, '2026-11': 70 })
  // The direct way to reopen works here without a request. With a second person who can approve,
  // the same call is forbidden.
  await owner.rpc('acc.period.reopen', '2026-10', 'A bill came late')
  expect((await record('rafi', '2026-10-12', 3)).waits).toBe(false)
})

test('Finance hears once when a month can’t close again after its week', async () => {
  await closeOctober()
  const owner = company.as('ayesha')
  await owner.rpc('acc.period.reopenRequest', '2026-10', 'A bill came late')
  const [item] = (await waiting('farhana')).items
  await company.as('farhana').rpc('acc.period.reopenApprove', item?.id ?? '')
  // This payment comes from a new cash box while October is open again, and gets no paper. The
  // month then fails to close after its week.
  const id = await addPlace(company, { kind: 'cash', name: 'Cash box' })
  await record('rafi', '2026-10-12', 3, { place_id: id })
  // The days pass one by one, so that the close has several chances to fail after the week. A
  // message for each failure would give more than one below.
  for (let day = 0; day < 10; day++) await company.pass({ days: 1 })
  const { items } = await company.as('farhana').rpc('notify.list', 20)
  expect(items.filter(({ text }) => text.startsWith('October 2026 was to close'))).toHaveLength(1)
})

test('a settled month locks itself, and people hear each week what is to be done', async () => {
  const owner = company.as('ayesha')
  await record('rafi', '2026-10-10')
  const status = async () => (await owner.rpc('acc.close.get', '2026-10')).period.status
  const check = { place_id: bank, as_of: '2026-10-31' }
  // The account began at nothing and paid 100, so the books say -100. A statement of -90 differs
  // by 10 and keeps the month open.
  await owner.rpc('acc.assertion.add', { ...check, balance_p: taka(-90) })
  await company.pass({ days: 1 })
  expect(await status()).toBe('open')
  // This balance is for the same day as the wrong one, and has to count in its place for the
  // difference to be gone.
  await owner.rpc('acc.assertion.add', { ...check, balance_p: taka(-100) })
  // The month gets a week of days, passed singly, to lock itself. Nobody calls the close.
  for (let day = 0; day < 7; day++) await company.pass({ days: 1 })
  expect(await status()).toBe('soft_closed')
  // Once somebody has unlocked the month by hand, it has to stay open the next day although its
  // balance still fits.
  await owner.rpc('acc.period.unsoftClose', '2026-10')
  await company.pass({ days: 1 })
  expect(await status()).toBe('open')
  // Nine days have passed in all, 1 + 7 + 1, and the lead has one weekly message from them.
  const heard = (await company.as('rafi').rpc('notify.list', 20)).items.filter(({ text }) =>
    text.startsWith('This week in Money'),
  )
  expect(heard.map(({ text }) => text)).toEqual([
    'This week in Money, about 2 minutes: Add the latest balance of City Bank.',
  ])
})

test('a journal posts once somebody else approves it, and its writer hears why it isn’t', async () => {
  const { id: party_id } = await company
    .as('farhana')
    .rpc('acc.party.add', { name: 'Konabari Estates', role: 'supplier' })
  // A cost of 900 against a supplier's account. The tries below change one thing at a time in this
  // pair, so that a refusal has a single cause.
  const lines = [
    { account_id: '6020', dc: 'D' as const, amount_p: taka(900), text: 'October' },
    { account_id: '2010', dc: 'C' as const, amount_p: taka(900), text: '', party_id },
  ]
  const write = (who: string, more = {}) =>
    outcome(
      company.as(who).rpc('acc.manual.draft', {
        ...{ date: '2026-11-30', kind: 'accrual' as const, memo: 'Rent accrued', lines },
        ...more,
      }),
    )
  const [debit, credit] = lines
  // The kind decides here: a lead can draft an accrual, but not an adjusting journal.
  expect(await write('rafi', { kind: 'adjusting' })).toBe('forbidden')
  // The sides have to be equal: 900 against 800 is refused when it is drafted, not when it is
  // approved.
  expect(await write('rafi', { lines: [debit, { ...credit, amount_p: taka(800) }] })).toBe('error')
  expect(await write('rafi', { lines: [debit, { ...credit, account_id: '1110' }] })).toBe('error')
  // A line on 2010 needs to say whom it concerns.
  expect(await write('rafi', { lines: [debit, { ...credit, party_id: '' }] })).toBe('error')
  const rent = () => company.inside(call => netOf(balances(call).filter(({ account }) => account === '6020')))
  await write('rafi')
  await write('farhana')
  const items = (await waiting('farhana')).items
  // The admin sees both drafts. The lead's has an empty `waits`, as she can decide it herself,
  // while her own waits for somebody else. Neither has touched the rent yet.
  expect([items.map(({ record }) => Boolean(record.waits)), rent()]).toEqual([[false, true], 0])
  await company.as('farhana').rpc('acc.manual.approve', items[0]?.id ?? '')
  await company.as('ayesha').rpc('acc.manual.decline', items[1]?.id ?? '', 'It is there already')
  // One of the two equal drafts was approved and the other declined, so the rent is 900 and not
  // 1,800, and nothing waits any longer.
  expect([rent(), (await waiting('ayesha')).total]).toEqual([taka(900), 0])
  const { items: bell } = await company.as('farhana').rpc('notify.list', 1)
  expect(bell[0]?.text).toContain('It is there already')
})

test('an opening balance in dollars is put right once somebody else agrees, and leaves closed months as they were', async () => {
  const owner = company.as('ayesha')
  const dollars = await addPlace(company, {
    kind: 'personal',
    name: "Ayesha's card",
    currency: 'USD',
    holder_person_id: company.ids.ayesha,
  })
  await closeOctober()
  const correct = (amount_p: number, rate?: string) =>
    owner.rpc(
      'acc.setup.opening',
      [{ place_id: dollars, amount_p: poisha(amount_p), rate }],
      'earned',
      '',
      'The audit found it',
    )
  // The place is in dollars, and no rate is given or known for the day, so the amount can't be
  // turned into taka.
  expect(await outcome(correct(100_000))).toBe('error')
  // From here on a rate of 120 is known for the day on which the books begin, and the next try can
  // leave it out.
  await owner.rpc('acc.fx.override', {
    ...{ cur: 'USD', on_date: '2026-10-01', rate: '120', reason: 'The sheet' },
  })
  const agree = async () => {
    const [item] = (await waiting('farhana')).items
    await company.as('farhana').rpc('acc.manual.approve', item?.id ?? '')
  }
  // Gives the rows of this place as they are stored: the month, the net in poisha, the amount in
  // cents, and the cash mark.
  const held = () =>
    company.inside(call =>
      balances(call)
        .filter(({ place }) => place === dollars)
        .map(({ month, net, fc, cash }) => [month, net, fc, cash]),
    )
  expect(await correct(100_000)).toMatchObject({ waits: true })
  // A second correction is refused while the first still waits, and the place has no balance until
  // somebody agrees.
  expect([await outcome(correct(110_000)), held()]).toEqual(['error', []])
  await agree()
  // A rate given with the amount goes before the stored one of 120.
  await correct(110_000, '121')
  await agree()
  // 110,000 cents are 1,100 dollars, and at 121 they make 133,100 taka. The first correction had
  // brought 1,000 dollars at 120, or 120,000 taka, so the second adds only the difference. Both
  // lie in November, as October has closed.
  expect(held()).toEqual([['2026-11', taka(133_100), 110_000, false]])
  const { places, source } = await owner.rpc('acc.opening.get')
  expect(places.find(({ id }) => id === dollars)).toMatchObject({ amount: 110_000, rate: '121' })
  expect(source).toBe('earned')
})

test('whom a journal concerns is theirs from the day it waits, in every figure of theirs', async () => {
  const owner = company.as('ayesha')
  const { id } = await owner.rpc('acc.party.add', { name: 'Konabari Estates', role: 'supplier' })
  const { id: other } = await owner.rpc('acc.party.add', { name: 'Green House', role: 'supplier' })
  const line = { amount_p: taka(900), text: '' }
  await owner.rpc('acc.manual.draft', {
    ...{ date: '2026-11-30', kind: 'accrual', memo: 'Rent accrued' },
    lines: [
      { ...line, account_id: '6020', dc: 'D', party_id: other },
      { ...line, account_id: '2010', dc: 'C', party_id: id },
    ],
  })
  // The journal has not been approved, yet the supplier can't be removed any more. Otherwise the
  // approval would book an amount for somebody who is gone.
  expect(await outcome(owner.rpc('acc.party.remove', id, 'Not needed'))).toBe('error')
  const [item] = (await waiting('farhana')).items
  expect(item?.record.lines.map(({ party }) => party)).toEqual(['Green House', 'Konabari Estates'])
  await company.as('farhana').rpc('acc.manual.approve', item?.id ?? '')
  // Only the supplier on the 2010 line is owed. The one named on the cost line doesn't appear, and
  // a negative net means that the company owes.
  expect((await owner.rpc('acc.owed.get')).we_owe).toMatchObject([
    { name: 'Konabari Estates', net_p: taka(-900) },
  ])
})

test('salaries of a closed month are booked once it is open again', async () => {
  const owner = company.as('ayesha')
  await closeOctober()
  // Begins with zero for all heads, so that the 30,000 below is the whole salary and the booked
  // amount can be told exactly.
  const a = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-10')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  await owner.rpc('legacy:apiPayEmpSave', [{ ...rafi, a: { ...a, basic: 30_000 } }])
  // The sheet is saved with this one person only, so nobody else's pay can enter the figures.
  const lines = (await owner.rpc('legacy:apiPayLoad', '2026-10')).lines.filter(({ id }) => id === rafi.id)
  const { run } = await owner.rpc('legacy:apiPaySave', '2026-10', { run: 0, lines, off: [], make: false })
  await owner.rpc('payroll.approve', '2026-10', run?.seq ?? 0)
  await company.pass({ minutes: 1 })

  const missing = async () => (await owner.rpc('acc.sync.summary')).items
  // A minute after the approval the salaries are still not in the books, because their month is
  // closed. They are listed as missing, not put into November as a late entry would be.
  expect(await missing()).toMatchObject([{ source: 'salaries', months: ['2026-10'] }])
  // Trying again changes nothing while October stays closed.
  expect(await owner.rpc('acc.sync.retry')).toEqual({ n: 0 })
  const { now } = company.clock
  // With the clock in November the overview reports on October. The old time is put back before
  // the reopening, which lasts for a limited time.
  company.clock.now = new Date('2026-11-20T04:00:00Z')
  expect((await owner.rpc('acc.overview.get')).result).toMatchObject({
    month: '2026-10-01',
    lacks_salaries: true,
  })
  const october = { from: '2026-10-01', to: '2026-10-31' }
  // Runs two reports and keeps the names of the failed checks, so that both can be compared at
  // once.
  const failed = async () =>
    [
      await owner.rpc('acc.report.get', 'pl', october),
      await owner.rpc('acc.pack.get', 'mgmt', { to: october.to }),
    ].map(({ checks }) => checks.filter(({ ok }) => !ok).map(({ name }) => name))
  expect(await failed()).toEqual([['Salaries are missing'], ['Salaries are missing']])
  company.clock.now = now
  await owner.rpc('acc.period.reopenRequest', '2026-10', 'Salaries came late')
  const [item] = (await waiting('farhana')).items
  await company.as('farhana').rpc('acc.period.reopenApprove', item?.id ?? '')
  await company.pass({ minutes: 1 })
  const paid = company.inside(call => balances(call).filter(({ account }) => account === '6010'))
  // Nobody asked for the salaries to be booked again. A minute after the reopening they are in
  // October, their own month, with 30,000.
  expect([await missing(), paid]).toMatchObject([[], [{ month: '2026-10', net: taka(30_000) }]])
  expect(await failed()).toEqual([[], []])
  // so that the next month doesn't close without them
  expect((await owner.rpc('acc.close.get', '2026-11')).items.map(({ key }) => key)).toContain('salaries')
})

test('a month whose salaries nobody has begun asks for them, where salaries are paid here', async () => {
  const owner = company.as('ayesha')
  const asks = async (month: string) =>
    (await owner.rpc('acc.close.get', month)).items.some(({ key }) => key === 'salaries')
  // Nobody has a salary yet, so there is nothing to ask for.
  expect(await asks('2026-10')).toBe(false)

  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-10')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  await owner.rpc('legacy:apiPayEmpSave', [{ ...rafi, a: { ...ofEachHead(() => 0), basic: 60_000 } }])
  expect([await asks('2026-10'), await asks('2026-11')]).toEqual([true, true])
  // what came before the first sheet was paid elsewhere
  const lines = (await owner.rpc('legacy:apiPayLoad', '2026-11')).lines
  // The first sheet is for November. October, which was asked for a moment ago, comes before it
  // and drops out, while November stays because its sheet isn't approved.
  await owner.rpc('legacy:apiPaySave', '2026-11', { run: 0, lines, off: [], make: false })
  expect([await asks('2026-10'), await asks('2026-11')]).toEqual([false, true])
  // accrued overtime is no month's salaries
  await bookJournal(company, '2026-11-30', { 6010: 1000, 2020: -1000 })
  // Both months hold something on 6010 now, but 1,000 is far from the 60,000 of a month. To look
  // only for some amount on the account would be too little.
  await bookJournal(company, '2026-12-01', { 6010: 1000, 2020: -1000 })
  expect([await asks('2026-11'), await asks('2026-12')]).toEqual([true, true])
})

test('salaries that the books have already are asked for no more, nor any where the set-up says that there are none', async () => {
  const owner = company.as('ayesha')
  const asking = async () => {
    const months = ['2026-10', '2026-11', '2026-12']
    const items = await Promise.all(months.map(month => owner.rpc('acc.close.get', month)))
    // Promise.all keeps the order of the months, so the position in one array fits the other.
    return months.filter((_, at) => items[at]?.items.some(({ key }) => key === 'salaries'))
  }
  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-10')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  await owner.rpc('legacy:apiPayEmpSave', [{ ...rafi, a: { ...ofEachHead(() => 0), basic: 60_000 } }])
  expect(await asking()).toEqual(['2026-10', '2026-11', '2026-12'])
  // Books October's salaries as owed by hand, without a sheet. October no longer asks after this.
  await bookJournal(company, '2026-10-31', { 6010: 60_000, 2020: -60_000 })
  await record('farhana', '2026-12-01', 60_000, { account_id: '6010' })
  // the first 60,000 paid settle what October owes
  expect(await asking()).toEqual(['2026-11', '2026-12'])
  const { id } = await record('farhana', '2026-12-01', 60_000, { account_id: '6010' })
  // Together 120,000 are paid: 60,000 settle October's debt, and the rest is enough for neither
  // November nor December to be asked for any more.
  expect(await asking()).toEqual([])

  await owner.rpc('acc.entry.delete', id, 'It was a mistake')
  // With the second payment deleted, the remaining one again covers only what October owes.
  expect(await asking()).toEqual(['2026-11', '2026-12'])
  // The salary of 60,000 is still in the profile. The answer in the set-up goes before it and ends
  // the asking for all three months.
  await owner.rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-10-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ salaries: false, employees: 0 },
  })
  expect(await asking()).toEqual([])
})

test('the papers of a closed month stay with it', async () => {
  const { id } = await record('rafi', '2026-10-10')
  await company.as('rafi').rpc('acc.entry.attach', id, { kind: 'receipt', ...PDF })
  await closeOctober()
  const [paper] = (await company.as('rafi').rpc('acc.entry.get', id)).documents
  // The paper was added while October was open. Taking it off afterwards would remove proof on
  // which the closed month may rest.
  const takeOff = company
    .as('rafi')
    .rpc('acc.docs.unlink', `acc_journal:${id}`, paper?.id ?? '', 'Wrong document')
  expect(await outcome(takeOff)).toBe('error')
})

test('a statement proves what moved until its last day, an explanation what was missing as it was given', async () => {
  const owner = company.as('ayesha')
  // The grid begins with October, so cell 0 is October, 1 is November and 2 is December.
  const square = async (month: number) => (await owner.rpc('acc.evidence.grid.get')).rows[0]?.cells[month]
  await record('rafi', '2026-11-30')
  await record('rafi', '2026-12-01')
  await storeStatement('2026-12')
  expect(await square(2)).toEqual({ s: 'statement', n: 1, missing: 0 })
  await company.pass({ days: 1 })
  // This payment comes a day after the statement was stored. A statement for a month that still
  // runs can't prove it, so 1 of 2 is missing.
  await record('rafi', '2026-12-02')
  expect(await square(2)).toEqual({ s: 'partial', n: 2, missing: 1 })
  const december = await owner.rpc('acc.place.month.get', bank, '2026-12')
  // The month's lines are those that still lack proof: the payment of the 1st is proven and
  // doesn't show.
  expect(december.lines.map(({ entry_date }) => entry_date)).toEqual(['2026-12-02'])

  await owner.rpc('acc.place.ack', bank, '2026-11', 'The receipt was lost')
  expect(await square(1)).toEqual({ s: 'explained', n: 1, missing: 0 })
  // The day is earlier than that of the explained payment, but it was recorded after the
  // explanation. What counts is what was missing when that was given, so both payments are open
  // again, 2 of 2.
  await record('rafi', '2026-11-20')
  expect(await square(1)).toEqual({ s: 'missing', n: 2, missing: 2 })
})

test('the books tell how far their papers are read, and what still lacks proof', async () => {
  const counts = () => company.as('ayesha').rpc('acc.evidence.summary')
  const { id } = await record('rafi', '2026-10-10')
  await record('rafi', '2026-10-11')
  expect(await counts()).toMatchObject({ docs: { total: 0, read: 0 }, unsupported: 2, linked: 0 })
  // The text differs by kind, so these are two files and not one file linked twice.
  for (const kind of ['receipt', 'advice'] as const)
    await company
      .as('rafi')
      .rpc('acc.entry.attach', id, { kind, ...PDF, name: `${kind}.pdf`, b64: btoa(`%PDF-1.4 ${kind}`) })
  // Both papers hang on one payment, so two are linked but only one payment stops being
  // unsupported: 2 - 1 = 1.
  expect(await counts()).toMatchObject({
    docs: { total: 2, read: 0, reading: true },
    unsupported: 1,
    linked: 2,
  })
  // Papers are read in the background, so the count of those read only moves once time has passed.
  await company.pass({ minutes: 1 })
  expect(await counts()).toMatchObject({ docs: { total: 2, read: 2, reading: false } })
})

test('what was posted before entries had seals passes the same checks', async () => {
  await record('rafi', '2026-10-10')
  const { id } = await record('rafi', '2026-10-11')
  await company.as('rafi').rpc('acc.entry.attach', id, { kind: 'receipt', ...PDF })
  company.inside(call => {
    // Taking the seal out of the rest and saving what is left gives a journal as it was before
    // seals. The unused name is there only to leave the field out.
    for (const { id, seal: _seal, ...journal } of call.records(Journals).find())
      call.records(Journals).save({ ...journal, id })
    // The payments are removed too, so the grid below can only show them if `prepareMonths` has
    // built them again from the journals.
    for (const { id } of call.records(Payments).find()) call.records(Payments).remove(id)
    prepareMonths(call)
  })
  expect(await company.as('ayesha').rpc('acc.monitors.run')).toMatchObject({ ok: true })
  const { rows } = await company.as('ayesha').rpc('acc.evidence.grid.get')
  // One of the two has a receipt, so the month is proven in part. Both still count as missing,
  // since a receipt alone doesn't prove that the payment left the bank.
  expect(rows[0]?.cells[0]).toEqual({ s: 'partial', n: 2, missing: 2 })
})

test('founder money that is taken back leaves no trace on the account to which its terms moved it', async () => {
  const owner = company.as('ayesha')
  const { id } = await owner.rpc('acc.founder.capture', {
    ...{ kind: 'share_application', person_id: company.ids.ayesha, place_id: bank },
    ...{ amount_p: taka(5000), date: '2026-10-05' },
  })
  const [instrument] = (await owner.rpc('acc.founder.list')).instruments
  // Nothing can be paid back, and both the number of shares and their price are fixed. With these
  // answers the money belongs on 3020, as the next figures show.
  const terms = { ...FIRST_TERMS, refundable: false, shares_fixed: true, price_fixed: true }
  await owner.rpc('acc.instrument.answer', instrument?.id ?? '', terms)
  const lies = () =>
    company.inside(call =>
      ['1110', '2036', '3020'].map(code => netOf(balances(call).filter(row => row.account === code)) / 100),
    )
  // The bank has 5,000 and 3020 the same on the other side, shown as negative. The zero on 2036
  // shows that nothing is left there once the terms are given.
  expect(await lies()).toEqual([5000, 0, -5000])
  await owner.rpc('acc.entry.delete', id, 'It never came')
  // Deleting the first entry has to undo the move between accounts as well. If only the capture
  // were undone, 3020 would keep its -5,000.
  expect(await lies()).toEqual([0, 0, 0])
  expect(await owner.rpc('acc.monitors.run')).toMatchObject({ ok: true })
})

test('founder money that waits for approval keeps its terms, and follows them into the books', async () => {
  await closeOctober()
  const owner = company.as('ayesha')
  // October is closed, so this capture waits. The instrument is there already and can be given its
  // terms.
  await company.as('rafi').rpc('acc.founder.capture', {
    ...{ kind: 'share_application', person_id: company.ids.ayesha, place_id: bank },
    ...{ amount_p: taka(5000), date: '2026-10-05' },
  })
  const [{ id = '' } = {}] = (await owner.rpc('acc.founder.list')).instruments
  // The instrument can't be removed while its money waits, as the approval would then book money
  // without terms.
  expect(await outcome(owner.rpc('acc.instrument.remove', id, 'Nothing came'))).toBe('error')
  const terms = { ...FIRST_TERMS, refundable: false, shares_fixed: true, price_fixed: true }
  // The terms are answered before the approval. They have to be kept until then and decide where
  // the money goes once it is booked.
  await owner.rpc('acc.instrument.answer', id, terms)
  const [item] = (await waiting('ayesha')).items
  await owner.rpc('acc.review.approve', item?.id ?? '')
  expect((await owner.rpc('acc.founder.list')).equity.share_money_p).toBe(taka(5000))
  expect(await owner.rpc('acc.monitors.run')).toMatchObject({ ok: true })
})

test('checks find what was changed outside Money', async () => {
  await record('rafi', '2026-10-10')
  await record('rafi', '2026-11-10')
  await closeOctober()
  const owner = company.as('ayesha')
  expect(await owner.rpc('acc.monitors.run')).toMatchObject({ ok: true })
  // Gives only the names of the checks that fail, so that a test sees both the expected one and
  // any that fail besides.
  const failing = async () =>
    (await owner.rpc('acc.monitors.run')).results.flatMap(({ monitor, ok }) => (ok ? [] : monitor))
  // The changes below go straight to the records, past the calls that would keep journals, lines
  // and balances in step. They touch November, which is open.
  const [journal] = company.inside(call => call.records(Journals).find({ date: { from: '2026-11-01' } }))
  const id = journal?.id ?? ''
  const [moved] = company.inside(call => call.records(Balances).find({ month: '2026-11', place: bank }))
  const count = (cash: boolean) =>
    company.inside(call => call.records(Balances).change(moved?.id ?? '', { cash }))
  // Only the cash mark of a stored balance is turned, while its amounts stay right. It is put back
  // before the next change, so that the checks which fail can be told apart.
  count(false)
  expect(await failing()).toEqual(['M13'])
  count(true)
  // The journal now says 1 while its lines still move 100.
  company.inside(call => call.records(Journals).change(id, { amount: taka(1) }))
  expect(await failing()).toEqual(['M6'])
  company.inside(call => {
    // The journal's amount is right again before one of its lines is changed. That line no longer
    // fits the other line nor the journal, so M1 fails besides M6.
    call.records(Journals).change(id, { amount: taka(100) })
    const [line] = call.records(Lines).find({ journal: id })
    call.records(Lines).change(line?.id ?? '', { net: taka(1) })
  })
  expect(await failing()).toEqual(['M1', 'M6'])
})
