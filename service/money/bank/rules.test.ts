/*
 * Tests the sorting of bank lines from outside: statements are uploaded as CSV files, lines are
 * decided through the same calls a user makes, and the inbox, the rules and the list of what was
 * done by itself are read back. Each test gets a freshly opened company with books and one bank,
 * shared through two variables that are set anew before it. Together they follow a rule from
 * learning to live and back, matches by reference or invoice, a locked month, and the speed of a
 * large file.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'
import { BankLines } from './bank-records'
import { sent } from './statement-files'

/**
 * Set by beforeEach, so helpers may use them only while a test runs.
 */
let company: StaffedCompany
let bank: string
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  bank = await addPlace(company)
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')

/**
 * Uploads as a user does: the preview guesses which column is what, and that guess goes back with
 * the same file as its profile. Amounts are in taka here, while the calls speak of poisha.
 */
async function arrive(name: string, lines: [day: string, text: string, amount: number][], { rpc } = owner()) {
  // The balance runs along with the amounts, so the statement adds up: after -100 the first row
  // shows 999900.
  let held = 1_000_000
  const rows = lines.map(([day, text, amount]) => {
    held += amount
    return `${day},${text},${amount},${held}`
  })
  const file = sent(`${name}.csv`, ['Date,Details,Amount,Balance', ...rows].join('\n'))
  const preview = await rpc('acc.import.preview', file)
  const spec = preview.kind === 'table' ? preview.guess : undefined
  return rpc('acc.import.upload', { place_id: bank, profile: { spec } }, file)
}

/**
 * The inbox gives 200 lines at most, so larger numbers have to be counted in the records.
 */
const waiting = async () => (await owner().rpc('acc.review.inbox', 'all')).lines
/**
 * The tests that use this make a single rule, so the first one is the one meant.
 */
const rule = async () => (await owner().rpc('acc.rule.list')).items[0]

test('a rule learns from five lines, then records by itself until it is wrong once', async () => {
  // The day stands in the description too, so the lines differ in wording while the telling words
  // stay ALPHA, NET and VPS.
  const host = (day: string, amount = -100) =>
    [day, `ALPHA NET VPS ${day}`, amount] as [string, string, number]
  await arrive(
    'a',
    ['2026-08-01', '2026-08-02', '2026-08-03', '2026-08-04', '2026-08-05', '2026-08-06'].map((day, at) =>
      host(day, -100 - at),
    ),
  )
  const hosting = { kind: 'category' as const, account_id: '6050' }
  const [first, ...others] = await waiting()
  // This line makes the rule but doesn't count as a confirmation: it starts at 0.
  await owner().rpc('acc.bank.decide', first?.id ?? '', hosting, { always: true })
  expect(await rule()).toMatchObject({ words: ['ALPHA', 'NET', 'VPS'], status: 'learning', confirmations: 0 })
  const id = (await rule())?.id ?? ''
  // A rule that is still learning can't be told to post by itself.
  expect(await outcome(owner().rpc('acc.rule.autopost', id, true))).toBe('error')
  // The five other lines go to the same account, and each adds one confirmation.
  for (const line of others) await owner().rpc('acc.bank.decide', line.id, hosting, {})
  expect(await rule()).toMatchObject({ status: 'ready', confirmations: 5 })
  await owner().rpc('acc.rule.autopost', id, true)

  // The payment of 250 fits the live rule. The refund has the same words but comes in, and the
  // rule is for money going out, so its 90 taka wait as 9000 poisha.
  const { notes } = await arrive('b', [host('2026-09-01', -250), ['2026-09-02', 'ALPHA NET VPS REFUND', 90]])
  expect(notes).toContain('1 line sorted without a tap: see Done by Vexo.')
  expect(await waiting()).toMatchObject([{ amount_p: 9000 }])
  const { items } = await owner().rpc('acc.done.list', '', {})
  expect(items).toMatchObject([{ how: 'rule', label: 'Software and hosting', amount_p: -25_000 }])
  expect(await rule()).toMatchObject({ status: 'live', posted: 1 })
  // Undoing puts the line back beside the refund, hence two waiting, and takes away both the
  // confirmations and the posting.
  await owner().rpc('acc.done.undo', [items[0]?.id ?? ''], 'Wrong category')
  expect([await rule(), (await waiting()).length]).toMatchObject([
    { status: 'learning', confirmations: 0 },
    2,
  ])
  // The log runs from newest to oldest, so the demotion that ended the undoing comes first.
  const { log } = await owner().rpc('acc.rule.get', id)
  expect(log.map(({ action }) => action).slice(0, 3)).toEqual(['demoted', 'undone', 'posted'])
})

test('what was sorted before can become a rule, and what one says already can’t', async () => {
  await arrive(
    'a',
    [1, 2, 3].map(day => [`2026-08-0${day}`, 'ALPHA NET VPS', -100 - day]),
  )
  // Sorts the oldest waiting line and tells whether the next one could still be made into a rule.
  const decide = async (always: boolean) => {
    const [line] = await waiting()
    await owner().rpc('acc.bank.decide', line?.id ?? '', { kind: 'category', account_id: '6050' }, { always })
    return (await waiting())[0]?.suggestion?.can_repeat
  }
  // After the first line no rule exists, so the second may repeat. Deciding that one makes the
  // rule, and the third has nothing left to offer.
  expect([await decide(false), await decide(true)]).toEqual([true, false])
})

test('a live rule books no line a second time that another statement words otherwise', async () => {
  const job = (day: number, amount: number) =>
    [`2026-08-0${day}`, `KONABARI DYEING JOB ${day}`, amount] as [string, string, number]
  await arrive(
    'a',
    [1, 2, 3, 4, 5, 6].map(day => job(day, -100 - day)),
  )
  // Six times "always" still makes one rule: the first line creates it, and the other five find it
  // there and confirm it.
  for (const { id } of await waiting())
    await owner().rpc('acc.bank.decide', id, { kind: 'category', account_id: '5030' }, { always: true })
  await owner().rpc('acc.rule.autopost', (await rule())?.id ?? '', true)
  // The live rule records this one by itself: 25,000 taka on 8 August.
  await arrive('b', [job(8, -25_000)])
  const paid = '2026-08-08'
  const fee = ['2026-08-07', 'Cheque book', -575] as [string, string, number]
  // The EFT line has the day and amount of the job recorded from the statement before, under other
  // words, so it has to wait. The two lines of 300 are equal but stand in one statement, so they
  // are two payments and both are recorded. The cheque book fits no rule.
  await arrive('c', [
    fee,
    [paid, 'EFT KONABARI DYEING JOB', -25_000],
    [paid, 'KONABARI DYEING JOB 2', -300],
    [paid, 'KONABARI DYEING JOB 2', -300],
  ])
  expect((await waiting()).map(({ description }) => description)).toEqual([
    'Cheque book',
    'EFT KONABARI DYEING JOB',
  ])
  const [, twin] = await waiting()
  // By hand the same doubt is a refusal, as the empty options don't say that the line is new.
  const again = owner().rpc('acc.bank.decide', twin?.id ?? '', { kind: 'category', account_id: '5030' }, {})
  await expect(again).rejects.toThrow('already in the books for this amount')
})

test('a payment that names its reference is matched without a tap, unless it is in the books already', async () => {
  const expects = (ref: string, amount_p: number) =>
    owner().rpc('acc.openitem.add', {
      ...{ dir: 'in', amount_p, account_id: '4010', label: `Invoice ${ref}`, ref, expected_on: '' },
    })
  // Two open items in poisha: 500 and 700 taka, the amounts of the two lines below.
  await expects('INV-0042', 50_000)
  await expects('INV-0043', 70_000)
  const card = { place_id: bank, amount_p: 70_000 as never, account_id: '4010' }
  // The 700 taka are entered by hand first, so the second line may be that very entry.
  await owner().rpc('acc.quick.post', 'sale', card, '2026-09-02', { ref: '' })
  await arrive('a', [
    ['2026-09-01', 'NPSB INV 0042 NORDIC', 500],
    ['2026-09-02', 'NPSB INV 0043 NORDIC', 700],
  ])
  expect((await owner().rpc('acc.done.list', 't1', {})).items).toMatchObject([
    { label: 'Pays Invoice INV-0042' },
  ])
  // Although the line names INV 0043, a link to the existing entry is suggested instead of a
  // second record.
  expect(await waiting()).toMatchObject([{ suggestion: { proposal: { decision: { kind: 'link' } } } }])
})

test('a line that may not be recorded in a locked month waits, and takes no number from the books', async () => {
  await owner().rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'lead' }, deny: [] })
  await owner().rpc('acc.openitem.add', {
    ...{ dir: 'in', amount_p: 50_000 as never, account_id: '4010', label: 'July', ref: 'INV-0042' },
    expected_on: '',
  })
  // July can be locked once the setup is finished. The line below is dated 20 July and would
  // otherwise match the open item by its reference.
  await owner().rpc('acc.setup.finish', 'no')
  await owner().rpc('acc.close.run', '2026-07', 'soft')
  // Posts a sale and returns the last four digits of its number, to show whether any number was
  // used up in between.
  const post = async () => {
    const card = { place_id: bank, amount_p: 70_000 as never, account_id: '4010' }
    const { no } = await owner().rpc('acc.quick.post', 'sale', card, '2026-09-02', { ref: '' })
    return Number(no.slice(-4))
  }
  const before = await post()
  await arrive('a', [['2026-07-20', 'NPSB INV 0042 NORDIC', 500]], company.as('farhana'))
  expect(await waiting()).toHaveLength(1)
  // The attempt on the July line must leave no gap: the next sale follows directly on the one
  // before it.
  expect(await post()).toBe(before + 1)
})

test('a payment that names an invoice settles it, until it is undone', async () => {
  const { id } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-0044', issued_on: '2026-08-05', party_id: null, party_name: 'Nordic Knit' },
    ...{ account_id: '4010', value_p: 100_000 as never, vat_bp: 0, service_from: null, service_to: null },
  })
  // Read afresh at every use, because the payment and its undoing change it.
  const owed = async () => (await owner().rpc('acc.invoice.get', id)).owed_p
  await arrive('a', [
    ['2026-09-01', 'BEFTN INV-0044', 1000],
    ['2026-09-02', 'BEFTN', 1000],
  ])
  const { items } = await owner().rpc('acc.done.list', 't1', {})
  // Only the line that names the invoice was recorded by itself, and its 1000 taka pay the 100,000
  // poisha in full. The bare BEFTN line has the same amount but waits.
  expect([items.length, await owed()]).toEqual([1, 0])
  await owner().rpc('acc.done.undo', [items[0]?.id ?? ''], 'It paid another one')
  expect(await owed()).toBe(100_000)
  // Once the invoice is open again both lines could pay it: the one with the number surely, the
  // other by its amount.
  expect((await waiting()).map(({ suggestion }) => suggestion?.confidence)).toEqual(['sure', 'likely'])
})

test('five thousand lines come in within seconds', async () => {
  // A thousand lines for each month from July to November, on days 1 to 28, with 300 different
  // shops. Every third line comes in.
  const lines = Array.from({ length: 5000 }, (_, at): [string, string, number] => [
    `2026-${String(7 + Math.floor(at / 1000)).padStart(2, '0')}-${String(1 + (at % 28)).padStart(2, '0')}`,
    `SHOP ${at % 300} NUMBER`,
    at % 3 ? -(at + 1) : at + 1,
  ])
  // Sorted before the balance is worked out, so it runs in the order of the dates.
  const sorted = lines.sort(([one], [other]) => one.localeCompare(other))
  const began = Date.now()
  // The upload answers while none of the 5000 lines is done; they arrive as the company's time
  // passes.
  expect(await arrive('a', sorted)).toMatchObject({ new_lines: 5000, coming: { done: 0, total: 5000 } })
  await company.pass({ seconds: 1 })
  const arrived = Date.now()
  expect((await waiting()).length).toBe(200)
  // Real time, not the company's: ten seconds for the lines to arrive, two for showing the inbox
  // with all of them waiting.
  expect([arrived - began < 10_000, Date.now() - arrived < 2000]).toEqual([true, true])
  expect(company.inside(call => call.records(BankLines).count({ state: 'waiting' }))).toBe(5000)
})
