import { afterEach, beforeEach, expect, test } from 'vitest'
import type { EntryCard } from '../../model/money/entry'
import { INTENTS, type IntentId } from '../../model/money/intents'
import type { PayProfile } from '../../model/payroll/pay-profile'
import { PAY_HEADS, type PayHead } from '../../model/payroll/salary-line'
import { type Poisha, poisha } from '../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { balances, netOf } from './ledger/balances'
import { Lines } from './ledger/ledger-records'

let company: StaffedCompany
let bank: string
let cash: string
let supplier: string
let customer: string
let director: string
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await owner.rpc('acc.setup.switchOn', {
    ...{ first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 },
    ...{ sells: ['services'], vat_status: 'registered', first_year: 'no', start: 'new' },
  })
  bank = await place('bank', 'City Bank')
  cash = await place('cash', 'Cash box')
  const party = async (name: string, role: 'supplier' | 'customer' | 'director') =>
    (await owner.rpc('acc.party.add', { name, role })).id
  supplier = await party('Green House', 'supplier')
  customer = await party('Aarong', 'customer')
  director = await party('Rahima Khatun', 'director')
})
afterEach(() => company.close())

const taka = (amount: number) => poisha(amount * 100)

async function place(kind: 'bank' | 'cash' | 'personal', name: string, more = {}) {
  const draft = { kind, name, bank: '', last4: '', currency: 'BDT', holder_person_id: '', ...more }
  return (await company.as('ayesha').rpc('acc.place.add', draft)).id
}

const record = (
  intent: IntentId,
  card: Omit<EntryCard, 'place_id'> & { place_id?: string },
  date = '2026-11-10',
  ref = '',
) => company.as('ayesha').rpc('acc.quick.post', intent, { place_id: bank, ...card }, date, { ref })

const accounts = () =>
  company.inside(call =>
    Object.fromEntries(
      [...new Set(balances(call).map(({ account }) => account))]
        .sort()
        .map(code => [code, netOf(balances(call).filter(({ account }) => account === code)) / 100])
        .filter(([, net]) => net),
    ),
  )

/** Worked out on paper first. */
test('a few months of a small company come to what its accountant expects', async () => {
  const owner = company.as('ayesha')
  await owner.rpc('acc.setup.opening', [{ place_id: bank, amount_p: taka(500_000) }], 'loan', director)
  // the customer owed 1,15,000 with 15 % VAT in it, and kept 5,000 tax and 10,000 VAT
  await record('sale', {
    ...{ amount_p: taka(100_000), party_id: customer, account_id: '4010', vat_bp: 1500 },
    ...{ tds_p: taka(5000), vds_p: taka(10_000) },
  })
  await record('rent', { amount_p: taka(45_000), party_id: supplier, tds_p: taka(2250) })
  await record('move', { amount_p: taka(20_000), to_place_id: cash })
  await record('tax', { amount_p: taka(2250), what: 'supplier_tds', challan: 'T-1' })
  const card = await place('personal', "Ayesha's card", {
    currency: 'USD',
    holder_person_id: company.ids.ayesha,
  })
  await owner.rpc('acc.fx.override', {
    cur: 'USD',
    on_date: '2026-11-10',
    rate: '122.50',
    reason: 'the bank said so',
  })
  await record('personal_account', { place_id: card, amount_p: poisha(10_000), account_id: '6050' })

  expect(accounts()).toEqual({
    ...{ 1110: 532_750, 1130: 20_000, 1170: -12_250, 1320: 10_000, 1330: 5000 },
    ...{ 2030: -500_000, 2110: -15_000, 4010: -100_000, 6020: 47_250, 6050: 12_250 },
  })
  const { places, cash_p, held_by_directors_p } = await owner.rpc('acc.places.summary')
  expect([cash_p, held_by_directors_p]).toEqual([taka(552_750), taka(-12_250)])
  expect(places.find(({ id }) => id === card)).toMatchObject({ fc_p: -10_000, currency: 'USD' })
  const figures = await owner.rpc('acc.overview.get')
  expect(figures.result).toMatchObject({ month: '2026-11-01', profit_p: taka(40_500) })
  expect((await owner.rpc('acc.director.get')).rows).toMatchObject([
    { name: 'Ayesha Rahman', current_p: taka(12_250), net_p: taka(12_250) },
    { name: 'Rahima Khatun', loan_p: taka(500_000) },
  ])
})

test('a correction undoes the entry, takes its papers along, and can’t be made twice', async () => {
  const owner = company.as('ayesha')
  const { id } = await record('rent', { amount_p: taka(4500), party_id: supplier }, '2026-11-10', 'B-7')
  const b64 = Buffer.from('%PDF-1.4 receipt').toString('base64')
  await owner.rpc('acc.entry.attach', id, {
    kind: 'receipt',
    name: 'receipt.pdf',
    mime: 'application/pdf',
    b64,
  })
  expect(await outcome(record('rent', { amount_p: taka(1), party_id: supplier }, '2026-11-11', 'B-7'))).toBe(
    'error',
  )
  const change = {
    ...{ reason: 'Typed a zero too few', intent: 'rent' as const, date: '2026-11-10', ref: 'B-7' },
    card: { place_id: bank, amount_p: taka(45_000), party_id: supplier },
  }
  expect(await owner.rpc('acc.entry.amend', id, change)).toMatchObject({ carried: true })
  expect(accounts()).toEqual({ 1110: -45_000, 6020: 45_000 })
  expect(await outcome(owner.rpc('acc.entry.amend', id, change))).toBe('error')
  const { lines, hidden } = await owner.rpc('acc.place.get', bank, null, { changes: false })
  expect([lines.map(({ amount_p, attachments }) => [amount_p, attachments]), hidden]).toEqual([
    [[taka(-45_000), 1]],
    2,
  ])
  const { flows } = await owner.rpc('acc.overview.get')
  expect(flows.find(({ month }) => month === '2026-11')).toMatchObject({ in_p: 0, out_p: taka(45_000) })
})

test('only a level in Money opens the books, whatever somebody’s role is', async () => {
  const { farhana, rafi } = company.ids
  const give = (person: string, accounting: 'view' | 'lead' | 'admin') =>
    company.as('ayesha').rpc('people.access.rules', person, { areas: { accounting }, deny: [] })
  const sees = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc('acc.overview.get')
        .then(() => 'sees'),
    )
  const records = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc(
          'acc.quick.post',
          'cost',
          { place_id: cash, amount_p: taka(10), account_id: '6090' },
          '2026-11-10',
          { ref: '' },
        )
        .then(() => 'records'),
    )
  const closes = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc('acc.place.close', bank, 'No longer used')
        .then(() => 'closes'),
    )
  // Farhana is People admin
  expect([await sees('farhana'), await sees('rafi')]).toEqual(['forbidden', 'forbidden'])
  await give(farhana, 'view')
  await give(rafi, 'lead')
  expect([await sees('farhana'), await records('farhana'), await closes('farhana')]).toEqual([
    'sees',
    'forbidden',
    'forbidden',
  ])
  expect([await records('rafi'), await closes('rafi')]).toEqual(['records', 'forbidden'])
  await give(rafi, 'admin')
  expect(await closes('rafi')).toBe('closes')
})

/** Random events: after each the books balance, and figures agree with the entries behind them. */
test('whatever is recorded, corrected and deleted, every figure agrees with the entries', async () => {
  const owner = company.as('ayesha')
  let seed = 7
  const random = (below: number) => {
    seed = (seed * 48_271) % 2_147_483_647
    return seed % below
  }
  const pick = <Item>(list: readonly Item[]) => list[random(list.length)] as Item
  const intents = INTENTS.filter(
    ({ id }) => !['owner_put_in', 'personal_account', 'personal_account_in'].includes(id),
  )
  const standing: string[] = []
  for (let round = 0; round < 300; round++) {
    const intent = pick(intents)
    const amount = poisha(1 + random(90_000_000))
    const small = () =>
      random(3) ? undefined : (poisha(random(Math.max(1, Math.floor(amount / 20)))) as Poisha)
    const card: EntryCard = {
      ...{ place_id: pick([bank, cash]), amount_p: amount, vat_bp: pick([0, 500, 1500]) },
      ...{
        tds_p: small(),
        vds_p: small(),
        vat_p: small(),
        rc_vat_p: small(),
        foreign: pick(['none', 'reverse_charge'] as const),
      },
      deducted: Boolean(random(2)),
      party_id:
        intent.asks.includes('director') || intent.asks.includes('who_paid')
          ? director
          : pick([supplier, customer]),
      ...{ person_id: company.ids.rafi, who: pick(['director', 'staff'] as const), what: 'vat' },
      account_id: intent.asks.includes('asset') ? '1010' : pick(['4010', '6020', '6090', '1220', '2160']),
      to_place_id: pick([bank, cash]),
    }
    const date = pick(['2026-07-01', '2026-09-30', '2026-10-01', '2026-11-30'])
    const posted = await record(intent.id, card, date).catch(() => undefined)
    if (posted) standing.push(posted.id)
    if (standing.length && !random(4)) {
      const [id = ''] = standing.splice(random(standing.length), 1)
      await owner.rpc('acc.entry.delete', id, 'It was a mistake')
    }
  }
  expect(standing.length).toBeGreaterThan(100)
  const sums = company.inside(call => ({
    books: netOf(balances(call)),
    lines: call.records(Lines).sum('net'),
    perLine: call
      .records(Lines)
      .totals(['account'], { sum: 'net' })
      .map(({ account, sum }) => [account, sum]),
    perBalance: [...new Set(balances(call).map(({ account }) => account))]
      .sort()
      .map(code => [code, netOf(balances(call).filter(({ account }) => account === code))]),
  }))
  expect([sums.books, sums.lines]).toEqual([0, 0])
  expect(sums.perBalance).toEqual(sums.perLine)

  const { results } = await owner.rpc('acc.monitors.run')
  expect(results.flatMap(({ ok, problems }) => (ok ? [] : problems))).toEqual([])

  const { why, cash: held, where_all, flows } = await owner.rpc('acc.overview.get')
  const steps = why.steps.reduce((sum, { value_p }) => sum + value_p, 0)
  expect(why.opening_p + steps).toBe(why.closing_p)
  expect(why.closing_p).toBe(held.total_p)
  expect(flows.reduce((sum, { in_p, out_p }) => sum + in_p - out_p, 0)).toBe(held.total_p)
  for (const { value_p, drill } of [...why.steps, ...where_all.rows])
    for (const by of ['account', 'party', 'month'] as const) {
      const { total_p, rows } = await owner.rpc('acc.drill.summary', drill, by)
      expect([total_p, rows.reduce((sum, row) => sum + row.value_p, 0)]).toEqual([value_p, value_p])
      expect((await owner.rpc('acc.drill.page', drill, null)).total_p).toBe(value_p)
    }
})

test('approved salaries are a cost once, whether they are paid before or after, and go with their approval', async () => {
  const owner = company.as('ayesha')
  const a = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
  const rafi = (await owner.rpc('legacy:apiPayLoad', '2026-10')).emps.find(
    ({ person }) => person === company.ids.rafi,
  )
  await owner.rpc('legacy:apiPayEmpSave', [
    { ...(rafi as PayProfile), a: { ...a, basic: 30_000 }, loan: 2000 },
  ])
  const approve = async (month: string) => {
    const { lines } = await owner.rpc('legacy:apiPayLoad', month)
    const paid = lines.filter(({ id }) => id === rafi?.id)
    const { run } = await owner.rpc('legacy:apiPaySave', month, { run: 0, lines: paid, off: [], make: false })
    await owner.rpc('payroll.approve', month, run?.seq ?? 0)
    await company.pass({ minutes: 1 })
  }
  await approve('2026-10')
  await record('salary', { amount_p: taka(28_000) }, '2026-11-05')
  await record('salary', { amount_p: taka(28_000) }, '2026-11-30')
  expect(accounts()).toMatchObject({ 1110: -56_000, 1230: -2000, 2020: 28_000, 6010: 30_000 })
  await approve('2026-11')
  expect(accounts()).toEqual({ 1110: -56_000, 1230: -4000, 6010: 60_000 })
  await owner.rpc('undo.now', 'payroll.approval', '2026-11', 'A bonus was forgotten')
  await company.pass({ minutes: 1 })
  expect(accounts()).toMatchObject({ 2020: 28_000, 6010: 30_000 })
})
