/*
 * Puts records into the form that earlier versions stored, runs the upgrades over them and checks
 * that what was paid, settled or sent then still counts as such. The first test replaces the
 * records with handwritten old ones. The other two fill a company with today's code and set the
 * version of a single kind back, which makes upgradeRecords work on that kind again.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PayProfileDraft } from '../../model/payroll/pay-profile'
import { ofEachHead } from '../../model/payroll/salary-line'
import type { Sent } from '../../model/payroll/short-names'
import { upgradeRecords } from '../kernel/store/tables'
import { SentSlips } from './documents/sent-slips'
import { Lines, Runs } from './months/month-records'
import { Profiles } from './profiles/profile-records'
import { lineOf, openPayingCompany, type PayingCompany } from './testing'

const MONTH = '2026-10'
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/** Leaves nothing there but these, as they stood before salaries were kept in words. */
function keptBefore(records: [typeof Profiles | typeof Runs | typeof Lines | typeof SentSlips, object][]) {
  // Writes straight into the tables, since the store would save today's form. The table is emptied
  // before each insert, so give one record for each kind: a second would erase the first.
  company.inside(({ company: { db } }) => {
    for (const [{ name, table }, { id, ...doc }] of records as [typeof Lines, { id: string }][]) {
      db.run(`DELETE FROM ${table}`)
      db.run(`INSERT INTO ${table} (id, rev, seq, doc) VALUES (?, 1, 1, ?)`, id, JSON.stringify(doc))
      db.run('UPDATE kind SET version = 0 WHERE name = ?', name)
    }
  })
}

test('an approved month of an earlier version says all that it said, and is paid where it was', async () => {
  // Heads that aren't named get 0, so 30,000, 5,000 and 2,000 make up the total of 37,000 on the
  // line below.
  const a = ofEachHead(head => ({ basic: 30_000, bonus: 5000, pf: 2000 })[head as string] ?? 0)
  const own = { name: 'Rahim', tin: null, tinShown: '•••• 1234', cm: 'Late', thr: '450000', inv: '90000' }
  const withheld = { tax: 900, pfe: 1500, loan: 300 }
  const said = { bs: { fest: 3000, other: 2000 }, fs: { gf: 500 } }
  const brought = {
    att: { days: 1, cut: 1000, absent: 1, unpaid: 0, half: 0, late: 0 },
    arr: { amount: 2000, text: '৳2,000 owed since 1 Sep 2026', months: { '2026-09': 2000 } },
    rec: { amount: 100, text: '৳100 paid too much since 1 Aug 2026', months: { '2026-08': 100 } },
  }
  const account = (number: string) => company.inside(call => call.seal(number))
  // These differ from the profile on purpose: Cutter at City Bank when the month was paid, Tailor
  // at Padma Bank now. The slip shows which of the two it read.
  const paidAs = { desig: 'Cutter', bank: 'City Bank', acct: account('111122'), acctShown: '•••• 1122' }
  const profile = {
    ...{ id: 'EMP-0900', person: '', ...own, a, paySince: '', start: '2020-01', etds: true, st: 'Left' },
    ...{ psr: [], email: 'rahim@example.com', desig: 'Tailor', sid: 'S-7', bank: 'Padma Bank' },
    ...{ acct: account('333344'), acctShown: '•••• 3344', pfe: 1500, loan: 300, cost: { dept: '' } },
    paySet: { by: company.ids.farhana, at: '2026-10-02T04:00:00Z' },
  }
  const run = { month: MONTH, run: 1, status: 'approved', changedIn: 1, version: 1, preparedBy: [] }
  const line = { run: 'r', month: MONTH, profile: 'EMP-0900', isVoid: false, start: '', total: 37_000, a }
  const slip = { month: MONTH, profile: 'EMP-0900', to: 'rahim@example.com', at: '2026-11-01T04:00:00Z' }
  // The line and the slip carry the same amounts under their old short names, a, pfe and the like,
  // so both have to be upgraded to match again.
  keptBefore([
    [Profiles, profile],
    [Runs, { ...run, id: 'r', filledAt: '2026-11-01T04:00:00Z' }],
    [Lines, { id: 'l', ...line, ...own, ...withheld, ...said, ...brought, net: 32_300, paidAs }],
    [SentSlips, { id: 's', ...slip, says: JSON.stringify({ a, ...withheld }) }],
  ])
  company.inside(call => upgradeRecords(call.company.db, call.modules.kinds))

  const { lines, emps } = await company.load(MONTH, 'ayesha')
  const shown = { a, cm: 'Late', thr: '450000', inv: '90000', ...withheld }
  expect(lines).toMatchObject([{ ...shown, ...said, ...brought, net: 32_300 }])
  // Tax belongs to the month's line and not to the profile, so it is taken out before the rest is
  // expected there.
  const { tax: _tax, ...usual } = shown
  expect(emps.find(({ id }) => id === 'EMP-0900')).toMatchObject({
    ...usual,
    ...{ st: 'Left', desig: 'Tailor', sid: 'S-7', bank: 'Padma Bank', acct: '•••• 3344' },
  })
  // Slips are compared with the sheet as JSON text, so the upgraded slip must match in its names
  // and in their order, not just in its amounts.
  const owner = company.as('ayesha')
  // their slip says what stands there: nobody is sent it twice
  expect((await owner.rpc('payroll.slips.state', MONTH)).people).toMatchObject([{ outcome: 'sent' }])
  const order = {
    kind: 'slip',
    id: 'EMP-0900',
    per: MONTH,
    paid: '',
    date: '2026-11-01',
    seal: false,
  } as const
  const { paper } = await owner.rpc('legacy:apiPayDoc', { ...order, to: '', pur: '' })
  for (const text of ['Cutter', 'City Bank', '•••• 1122']) expect(JSON.stringify(paper)).toContain(text)
  expect((await owner.rpc('payroll.bank.file', MONTH)).unpaid).toBe(0)
  // The old paySet names Farhana, and it must outlive the upgrade to keep this certificate from
  // her.
  const certificate = { ...order, kind: 'emp', to: '', pur: '' } as const
  await expect(company.as('farhana').rpc('legacy:apiPayDoc', certificate)).rejects.toThrow('You set this pay')
})

test('pay set by hand in an earlier version goes on taking the place of what earlier months were owed', async () => {
  const { rafi } = company.ids
  for (const month of ['2026-10', '2026-11']) await company.save(month)
  await company.pass({ hours: 1 })
  await company.pay(rafi, 48_000, '2026-10-01')
  await company.pass({ hours: 1 })
  // Loads the profile anew for each save, so that only the named change differs: more raises the
  // basic by hand, while loan leaves the pay as it is.
  const saveProfile = async (change: { loan: number } | { more: number }) => {
    const { emps } = await company.load('2026-12')
    const { a, ...profile } = emps.find(({ person }) => person === rafi) as Sent<PayProfileDraft>
    const basic = Number(a.basic) + ('more' in change ? change.more : 0)
    await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...profile, ...change, a: { ...a, basic } }])
  }
  await saveProfile({ more: 2000 })
  const owed = async () => lineOf(await company.load('2026-12'), 'Rafi').arr?.amount
  // That is 6,000 for each of October and November, which were saved before the pay became 48,000.
  // The 2,000 added by hand doesn't raise it.
  expect(await owed()).toBe(12_000)

  // Set back to 3 and not to 0, as these profiles already have today's form and only the later
  // upgrades are wanted.
  company.inside(call => {
    call.company.db.run('UPDATE kind SET version = 3 WHERE name = ?', Profiles.name)
    upgradeRecords(call.company.db, call.modules.kinds)
  })
  // Saving something other than pay must not bring the settled 12,000 back.
  await saveProfile({ loan: 500 })
  expect(await owed()).toBeUndefined()
  // what is decided from now on is owed
  await company.pass({ hours: 1 })
  await company.pay(rafi, 52_000, '2026-11-01')
  // November alone is owed: 52,000 against the 42,000 it was saved with. October stays settled.
  expect(await owed()).toBe(10_000)
})

test('days that an earlier version paid stay paid where a later sheet knew of them, and newer news is settled', async () => {
  const startOn = (startDate: string) =>
    company.as('farhana').rpc('people.update', company.ids.rafi, { startDate })
  // The months that too much was paid for, or undefined where nothing is to be taken back.
  const owed = async () => lineOf(await company.load('2026-12'), 'Rafi').rec?.months
  await startOn('2026-10-01')
  await company.save('2026-10')
  await company.pass({ hours: 1 })
  // October was saved with a start on the 1st, so its first 16 days are now paid too much. The
  // November sheet below adds the amount taken back to the basic again.
  await startOn('2026-10-17')
  await company.pass({ hours: 1 })
  // earlier versions took nothing back
  await company.save('2026-11', lines =>
    lines.map(line => ({
      ...line,
      a: { ...line.a, basic: Number(line.a.basic) + (line.rec?.amount ?? 0) },
    })),
  )
  // Before the upgrade the days are still asked back, which shows that the upgrade is what settles
  // them.
  expect(await owed()).toBeDefined()

  company.inside(call => {
    call.company.db.run('UPDATE kind SET version = 0 WHERE name = ?', Runs.name)
    upgradeRecords(call.company.db, call.modules.kinds)
  })
  // November was saved after the start had moved to the 17th, so that sheet counts as having known
  // of it.
  expect(await owed()).toBeUndefined()
  await company.pass({ hours: 1 })
  await startOn('2026-10-20')
  // No saved sheet knew of the move from the 17th to the 20th, so there is something to take back
  // again.
  expect(await owed()).toBeDefined()
})
