/*
 * Plays whole months of incentives through the calls that the app itself makes, in the name of
 * different people. Each test gets a fresh company whose clock stands at the start of December
 * 2026 and is moved on by `until`. Most amounts rest on one number: the product Pro costs 2,000
 * and pays 10%, so 200 for each monthly payment. Approving a month freezes it, and what is written
 * down for it afterwards shows up in the next open one, which is why the order of selling, passing
 * time and approving matters in nearly each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { NewEntry } from '../../model/incentives/methods'
import { newRulePart } from '../../model/incentives/new-rule-part'
import type { RulePart } from '../../model/incentives/rules'
import { emptyAudience, type SchemeBody } from '../../model/incentives/scheme'
import { hasEarned } from '../../model/incentives/statement'
import { People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany, trySkill } from '../testing'
import { owesIncentives, unpaidStatements } from './statements/unpaid-statements'

let company: StaffedCompany
let kamal: string
beforeEach(async () => {
  // Tuesday 1 December 2026, ten in the morning
  company = openStaffedCompany()
  // A second owner, beside Ayesha: nobody switches on, approves or pays out their own, so several
  // tests need another one to do it.
  kamal = company.add({ name: 'Kamal Hossain', role: 'owner' }).id
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => {
    // Schemes here are mostly for whoever works leads, so without this access the two would sell
    // and earn nothing.
    for (const id of [rafi, lipi]) call.records(People).change(id, { leads: 'Caller' })
    call.records(People).change(tanvir, { leads: 'Manager' })
  })
  const prices = await as('ayesha').rpc('leads.settings.get')
  // 10% of 2,000 is the 200 that the expected totals below are built from.
  const products = [{ name: 'Pro', price: 2000, billing: 'monthly', commission: 10 } as const]
  await as('ayesha').rpc('leads.settings.save', { ...prices, products })
})
afterEach(() => company.close())

const as = (who: string) => company.as(who)

/** Ten per cent of each payment, taken back of who leaves within 90 days; and a score. */
async function publishCommission(more: Partial<SchemeBody> = {}) {
  const { options } = await as('farhana').rpc('inc.schemes')
  // The rates cover what is on the price list at this moment. A product that is added later has no
  // rate in the scheme, so tests that want it paid have to add it before they call this.
  const rates = Object.fromEntries((options?.prices ?? []).map(({ plan }) => [plan, 10]))
  const commission: RulePart = {
    ...{ id: 'p1', label: 'Commission', kind: 'plan_rate', rates, timing: 'every', months: 12 },
    cancel: { mode: 'clawback', days: 90 },
  }
  // A recorded score of 90 reaches the target and pays the whole 900. As long as no score is
  // recorded the part adds nothing, so totals of tests without one come from sales alone.
  const score: RulePart = {
    ...{ id: 'p2', label: 'Quality', kind: 'kpi', name: 'CSAT', target: 90, threshold: 80 },
    ...{ maxPct: 100, amount: 900, lowerIsBetter: false },
  }
  // `more` is spread last and replaces whole fields: passing `parts` drops both the commission and
  // the score, and passing `audience` drops the condition of working leads.
  const { id } = await as('farhana').rpc('inc.scheme.save', '', {
    ...{ name: 'Sales commission', template: 'plan_rate', payout: 'monthly', summary: '' },
    ...{ audience: { ...emptyAudience, worksLeads: true }, parts: [commission, score] },
    ...more,
  })
  // Farhana may write a scheme but is refused when she publishes it, so an owner does that.
  await as('ayesha').rpc('inc.scheme.publish', id, '2026-12', '')
  return id
}

/**
 * Goes through Ayesha, who can't switch herself on: a test that wants her to earn needs Kamal for
 * it.
 */
const switchOn = async (...people: string[]) => {
  for (const person of people) await as('ayesha').rpc('inc.eligibility.set', person, true, '2026-12', '')
}

/**
 * Adds a lead and marks it as paid for Pro on the given day, which may lie in a month that is
 * over. The lead belongs to `who`, and so does the commission.
 */
async function sell(who: string, name: string, day: string) {
  const added = await as(who).rpc('leads.add', { name, phone: `0171${nextPhone++}`, channel: 'Referral' })
  if (!('id' in added) || 'duplicate' in added) throw new Error('Such a lead is there already')
  await as(who).rpc('legacy:apiFunnel', added.id, 'paid', { plan: 'Pro', at: `${day}T10:00` })
  return added.id
}
/**
 * Counts on across tests and is never set back, so no two leads of a test share a phone number and
 * pass for duplicates.
 */
let nextPhone = 1_000_000

/**
 * Moves the clock to ten in the morning of the day, at UTC+6. The distance is taken from where the
 * clock stands, so it may be a fraction of a day: after one extra minute on 5 January, 10 January
 * is a minute less than five days away.
 */
const until = async (day: string) => {
  const days = (Date.parse(`${day}T04:00:00Z`) - company.clock.now.getTime()) / 86_400_000
  await company.pass({ days })
}

/**
 * Totals by name, as `who` sees them. People who are listed without having earned anything are
 * filtered out, and two people of the same name would fall into one entry.
 */
const totals = async (month: string, who = 'ayesha') =>
  Object.fromEntries(
    (await as(who).rpc('inc.statements', month)).people
      .filter(hasEarned)
      .map(({ name, total }) => [name, total]),
  )

/** As an owner reads them in the leaving checklist. */
const duesOf = (person: string) =>
  company.inside(call => {
    const owner = call.member(company.ids.ayesha)
    return owner ? unpaidStatements(call.inNameOf(owner), person) : []
  })

test('a month goes from sales to paid, and what comes late counts in the next', async () => {
  const { rafi, lipi } = company.ids
  await switchOn(rafi, lipi)
  await publishCommission()
  await until('2026-12-05')
  // The first id alone is kept: this customer leaves in January and is erased at the end.
  const [first] = [
    await sell('rafi', 'Kamal Traders', '2026-12-03'),
    await sell('rafi', 'Jamuna Mart', '2026-12-04'),
  ]
  await sell('rafi', 'Padma Stores', '2026-12-05')
  await sell('lipi', 'Meghna Mart', '2026-12-05')
  // Three payments of 200 for Rafi and one for Lipi. Nobody has a score yet, so the second part
  // pays nothing.
  expect(await totals('2026-12')).toEqual({ 'Rafi Islam': 600, 'Lipi Akter': 200 })
  await expect(as('ayesha').rpc('inc.approve', '2026-12')).rejects.toThrow('once it has ended')
  const told = async (skill: string, values: Record<string, unknown>) =>
    (await trySkill(company, 'ayesha', skill, values))?.text
  expect(await told('incentives_approve', { month: '2026-12' })).toMatch(/^December 2026 isn’t over yet/)
  expect((await trySkill(company, 'rafi', 'incentives_earned', { rules: 'per order' }))?.text).toMatch(
    /^These rules for incentives hold now:\n- \*\*Sales commission\*\*, for anyone who works leads: .*10%/,
  )
  // The customer is found although the name is asked for in lower case.
  expect((await trySkill(company, 'rafi', 'incentives_earned', { customer: 'kamal traders' }))?.text).toMatch(
    /^- Kamal Traders, .*: \*\*৳200\*\*, for December 2026\./,
  )

  // By now the customers of 3, 4 and 5 December have paid for the second time, and these payments
  // belong to January.
  await until('2027-01-05')
  expect((await as('ayesha').rpc('inc.home', '')).toApprove).toBe('2026-12')
  await expect(as('ayesha').rpc('inc.approve', '2026-11')).rejects.toThrow('nothing to approve')
  // The last argument is a total that doesn't match the 800 of the month, so the approval is
  // turned down and nothing is locked; the next call, without one, goes through.
  await expect(as('ayesha').rpc('inc.approve', '2026-12', 1)).rejects.toThrow('Look at the statements again')
  // 800 is the 600 of Rafi and the 200 of Lipi. Ayesha has no part in it, so the month isn't
  // marked as approved alone.
  expect(await as('ayesha').rpc('inc.approve', '2026-12')).toMatchObject({
    ...{ locked: true, approvedBy: 'Ayesha Rahman', approvedAlone: false, total: 800 },
  })
  expect(await told('incentives_month', { about: 'unpaid' })).toMatch(
    /^\*\*৳800\*\* of incentives is approved and not paid yet, before tax:\n.*Rafi Islam.*, December 2026: ৳600/,
  )
  // The mail isn't there at once: the clock has to move on before it is looked for.
  await company.pass({ minutes: 1 })
  expect(company.lastMail('rafi@meghna.test')).toContain('৳600')

  await until('2027-01-10')
  // 8 January is 36 days after the sale of 3 December, within the 90 days of the clawback, so the
  // payments of December and January are both taken back.
  await as('rafi').rpc('leads.cancel', first, { reason: 'Too expensive', on: '2027-01-08' })
  // Dated in December, which is approved already, so its first payment counts in January.
  await sell('rafi', 'Late Traders', '2026-12-20')
  // 200 each: three payments of January, and that of the late one; less both of who left
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': 4 * 200 - 400, 'Lipi Akter': 200 })
  await until('2027-01-20')
  // the late one pays for the second time
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': 5 * 200 - 400, 'Lipi Akter': 200 })
  // The late sale has left the approved month as it was.
  expect((await totals('2026-12'))['Rafi Islam']).toBe(600)

  // Once December is open again the late sale moves back to where it belongs: 600 + 200 = 800.
  // January keeps three payments and the second one of the late customer, 4 × 200. The 400 stays
  // there as well, as the customer left in January.
  await as('ayesha').rpc('inc.reopen', '2026-12', 'A sale was missing')
  expect([await totals('2026-12'), await totals('2027-01')]).toEqual([
    { 'Rafi Islam': 800, 'Lipi Akter': 200 },
    { 'Rafi Islam': 4 * 200 - 400, 'Lipi Akter': 200 },
  ])

  // Reopening undid the approval, so the month is approved once more before it can be paid.
  await as('kamal').rpc('inc.approve', '2026-12')
  const paid = await as('kamal').rpc('inc.paid', '2026-12', rafi, '9JK4L2M8QX')
  expect(paid.people[0]).toMatchObject({ id: rafi, status: 'Paid', paidRef: '9JK4L2M8QX' })
  // Somebody paid it a moment ago, so a second payment of the same statement is refused as stale
  // and doesn't overwrite the reference.
  expect(await outcome(as('ayesha').rpc('inc.paid', '2026-12', rafi, 'again'))).toBe('stale')
  // From here on the ways of paying exclude each other: a paid month can't be reopened, nor handed
  // to the salaries while a statement in it was paid separately. Once that payment is undone the
  // salaries can take it, and then no single statement can be marked as paid.
  await expect(as('ayesha').rpc('inc.reopen', '2026-12', 'One more')).rejects.toThrow('is paid')
  await expect(as('ayesha').rpc('inc.payWithSalary', '2026-12', true)).rejects.toThrow('paid separately')
  await as('kamal').rpc('inc.unpaid', '2026-12', rafi, 'Wrong person')
  await as('kamal').rpc('inc.payWithSalary', '2026-12', true)
  await expect(as('kamal').rpc('inc.paid', '2026-12', rafi, '')).rejects.toThrow('with its salaries')

  // 800 for December after it was reopened and 4 × 200 - 400 for January; November adds nothing.
  const report = await as('rafi').rpc('leads.commission', { from: '2026-11', to: '2027-01' })
  expect(report.people.map(({ id, total }) => [id, total])).toEqual([[rafi, 800 + 400]])

  // Erasing the customer takes the name out of an approved statement but leaves its four lines,
  // three sales of December and the late one, so the amounts still add up.
  await as('tanvir').rpc('leads.erase', first, 'They asked for it')
  const { lines } = await as('rafi').rpc('inc.statement', '2026-12', rafi)
  expect(lines.map(({ customer }) => customer)).not.toContain('Kamal Traders')
  expect(lines).toHaveLength(4)
})

test('whoever a scheme is for is listed before they earn anything, as a score is recorded on their statement', async () => {
  const { rafi } = company.ids
  await switchOn(rafi)
  await publishCommission()
  // Unlike `totals`, this keeps people with nothing earned, which is what the test is about.
  const listed = async () =>
    (await as('ayesha').rpc('inc.statements', '2026-12')).people.map(({ name, total }) => [name, total])
  expect(await listed()).toEqual([['Rafi Islam', 0]])
  // The statement itself says which score it waits for, and the entry is made from that. Filled in
  // by hand, the ids would hide it if the statement stopped asking.
  const { inputs } = await as('ayesha').rpc('inc.statement', '2026-12', rafi)
  const { scheme = '', part = '', kind = 'score' } = inputs[0] ?? {}
  await as('ayesha').rpc('inc.entry.save', {
    ...{ month: '2026-12', name: rafi, kind, scheme, part, value: 90, note: '' },
  })
  // 90 meets the target of 90, so the full 900 is paid.
  expect(await listed()).toEqual([['Rafi Islam', 900]])
  // January is over too by now, but empty. December, which nobody approved, is still the one that
  // waits.
  await until('2027-02-05')
  // where nobody earned anything, there is nothing to approve
  expect((await as('ayesha').rpc('inc.statements', '2027-01')).people.filter(hasEarned)).toEqual([])
  expect((await as('ayesha').rpc('inc.home', '')).toApprove).toBe('2026-12')
})

test('everybody sees and does what is theirs, and nobody has a hand in their own pay', async () => {
  const { ayesha, rafi, lipi, tanvir, nila } = company.ids
  // Kamal earns as an owner here while Ayesha doesn't, so there is one owner with a stake in the
  // month and one without.
  await switchOn(rafi, lipi, kamal)
  const scheme = await publishCommission({ audience: { ...emptyAudience, everyone: true } })
  await sell('rafi', 'Kamal Traders', '2026-12-01')
  await sell('lipi', 'Meghna Mart', '2026-12-01')
  // `name` takes a person's id, not what they are called.
  const score = (name: string): NewEntry => ({
    ...{ month: '2026-12', name, note: 'Survey', kind: 'score', scheme, part: 'p2', value: 90 },
  })
  const correction = (name: string): NewEntry => ({
    ...{ month: '2026-12', name, note: 'Missed sale', kind: 'adjustment', amount: 100 },
  })
  // Each row holds what is tried, the outcome it must have and the call. The calls are wrapped in
  // functions so that they run one after another in the loop, not all at once when the table is
  // built.
  const tries: [string, string, () => Promise<unknown>][] = [
    [
      'a member reads a colleague’s statement',
      'notfound',
      () => as('rafi').rpc('inc.statement', '2026-12', lipi),
    ],
    [
      'a member learns who else reads one',
      'notfound',
      () => as('rafi').rpc('presence.get', `statement:2026-12.${lipi}`),
    ],
    ['a manager reads another team’s', 'notfound', () => as('tanvir').rpc('inc.statement', '2026-12', lipi)],
    ['somebody records their own score', 'forbidden', () => as('rafi').rpc('inc.entry.save', score(rafi))],
    ['an owner records their own', 'forbidden', () => as('kamal').rpc('inc.entry.save', score(kamal))],
    [
      'an owner corrects their own pay',
      'forbidden',
      () => as('kamal').rpc('inc.entry.save', correction(kamal)),
    ],
    ['a manager corrects pay', 'forbidden', () => as('tanvir').rpc('inc.entry.save', correction(rafi))],
    [
      'a People admin who leads nobody records a score',
      'forbidden',
      () => as('farhana').rpc('inc.entry.save', score(rafi)),
    ],
    [
      'a People admin publishes',
      'forbidden',
      () => as('farhana').rpc('inc.scheme.publish', scheme, '2027-01', ''),
    ],
    [
      'an owner switches themselves on',
      'forbidden',
      () => as('ayesha').rpc('inc.eligibility.set', ayesha, true, '2026-12', ''),
    ],
    [
      'an owner switches somebody on for a month that is over',
      'error',
      () => as('ayesha').rpc('inc.eligibility.set', tanvir, true, '2026-11', ''),
    ],
    [
      'a score that no rule asks for',
      'error',
      () => as('ayesha').rpc('inc.entry.save', { ...score(rafi), part: 'p1' } as NewEntry),
    ],
  ]
  // The description is compared together with the code, so a failure tells which row it was.
  for (const [what, code, tried] of tries) expect([what, await outcome(tried())]).toEqual([what, code])

  // The manager of Rafi's team may record his score, and one owner may record that of the other:
  // the refusals above come from who it is about, not from the kind of entry.
  await as('tanvir').rpc('inc.entry.save', score(rafi))
  await as('ayesha').rpc('inc.entry.save', score(kamal))
  // 200 of commission and 900 for the score. Tanvir sees his team alone, so Lipi and Kamal are
  // missing.
  expect(await totals('2026-12', 'tanvir')).toEqual({ 'Rafi Islam': 1100 })
  // Farhana sees everybody's totals although she was refused each change above.
  expect(await totals('2026-12', 'farhana')).toEqual({
    'Rafi Islam': 1100,
    'Kamal Hossain': 900,
    'Lipi Akter': 200,
  })
  // Lipi gets her own amounts and the scheme that covers her. `unpaidSellers` is empty for her
  // whoever may be in it, as she doesn't run incentives.
  const home = await as('lipi').rpc('inc.home', '')
  expect(home).toMatchObject({
    total: 200,
    people: [{ id: lipi }],
    schemes: [{ id: scheme }],
    unpaidSellers: [],
  })
  expect((await as('nila').rpc('inc.home', '')).people.map(({ id }) => id)).toEqual([rafi])
  const shown = async (who: string) => (await as(who).rpc('boot')).incentives?.show
  expect([await shown('rafi'), await shown('tanvir'), await shown('farhana')]).toEqual([true, true, true])
  expect([nila, tanvir]).not.toContain(rafi)

  await until('2027-01-03')
  // he earned something in it
  expect(await outcome(as('kamal').rpc('inc.approve', '2026-12'))).toBe('forbidden')
  // Ayesha earned nothing in this month, so her approval is one by somebody without a stake.
  expect((await as('ayesha').rpc('inc.approve', '2026-12')).approvedAlone).toBe(false)
  expect(await outcome(as('kamal').rpc('inc.paid', '2026-12', kamal, ''))).toBe('forbidden')
  await as('ayesha').rpc('inc.paid', '2026-12', kamal, '9JK4L2M8QX')
  // they would be paid again
  expect(await outcome(as('kamal').rpc('inc.unpaid', '2026-12', kamal, 'Never came'))).toBe('forbidden')
})

test('where every owner earned something, one of them approves, and the month says so; what is unpaid waits for leavers', async () => {
  const { ayesha, rafi } = company.ids
  await switchOn(kamal, rafi)
  // Ayesha can't switch herself on, so Kamal does; only then does each owner have a share in the
  // month.
  await as('kamal').rpc('inc.eligibility.set', ayesha, true, '2026-12', '')
  // A fixed pot: the 1,000 of the total comes from `amount`, however many people share it.
  const pot: RulePart = {
    ...{ id: 'pot', label: 'Team pot', kind: 'pool', source: 'fixed', amount: 1000, percent: 5 },
    split: 'equal',
  }
  await publishCommission({ audience: { ...emptyAudience, everyone: true }, parts: [pot] })
  await until('2027-01-03')
  // With no owner left who earned nothing, approving is allowed to one who did, and
  // `approvedAlone` records it.
  expect(await as('ayesha').rpc('inc.approve', '2026-12')).toMatchObject({ total: 1000, approvedAlone: true })
  const dues = () => duesOf(rafi)
  const january = expect.stringContaining('January 2027, not approved yet')
  // Two dues of different kinds: December is approved and waits for payment, while the pot of
  // January has been running since the month began and isn't approved.
  expect(dues()).toEqual([expect.stringContaining('December 2026, approved and not paid yet'), january])
  // Paying December settles the first alone. An empty reference is accepted.
  await as('ayesha').rpc('inc.paid', '2026-12', rafi, '')
  expect(dues()).toEqual([january])
  // or their account would go before it is paid
  expect(company.inside(call => owesIncentives(call, rafi))).toBe(true)
})

test('an owner who earned something can’t keep the other one from deciding on it', async () => {
  // Ayesha isn't switched on, so the pot leaves her out and she has no earnings of her own making.
  await switchOn(kamal)
  const pot: RulePart = {
    ...{ id: 'pot', label: 'Team pot', kind: 'pool', source: 'fixed', amount: 1000, percent: 5 },
    split: 'equal',
  }
  await publishCommission({ audience: { ...emptyAudience, everyone: true }, parts: [pot] })
  // A correction reaches people who are switched off, so this gives Ayesha something in the month.
  // If it counted as a stake, both owners would have one and Kamal could approve his own share.
  await as('kamal').rpc('inc.entry.save', {
    ...{ month: '2026-12', name: company.ids.ayesha, kind: 'adjustment', amount: 1, note: 'Thank you' },
  })
  await until('2027-01-03')
  // Kamal is still refused, and Ayesha still approves as somebody without a stake: what another
  // owner gave her doesn't change who decides.
  expect(await outcome(as('kamal').rpc('inc.approve', '2026-12'))).toBe('forbidden')
  expect(await as('ayesha').rpc('inc.approve', '2026-12')).toMatchObject({ approvedAlone: false })
  expect(await outcome(as('kamal').rpc('inc.paid', '2026-12', kamal, ''))).toBe('forbidden')
})

test('a sale of somebody who left since is paid to them when it is written down late, and nothing else', async () => {
  const { rafi, lipi } = company.ids
  await switchOn(rafi, lipi)
  const id = await publishCommission()
  const { data } = await as('ayesha').rpc('inc.scheme.get', id)
  const pot: RulePart = {
    ...{ id: 'pot', label: 'Team pot', kind: 'pool', source: 'fixed', amount: 1000, percent: 5 },
    split: 'equal',
  }
  // The commission and the score now pay at least 300 a month each, even without a sale or a
  // score. The pot is added without a floor.
  const parts = [...data.parts.map(part => ({ ...part, floor: 300 })), pot]
  await as('ayesha').rpc('inc.scheme.save', id, { ...data, parts })
  await as('ayesha').rpc('inc.scheme.publish', id, '2026-12', '')
  // Lipi adds the lead while she still works here, which makes the later sale hers although Tanvir
  // writes it down.
  const added = await as('lipi').rpc('leads.add', { name: 'Late', phone: '01712000000', channel: 'Referral' })
  await as('ayesha').rpc('people.offboard.start', lipi, '2026-12-18', 'New job')
  await until('2027-01-05')
  // December has to be approved before the sale is written down, or it would count there and not
  // in January.
  await as('ayesha').rpc('inc.approve', '2026-12')
  await until('2027-01-06')
  const lead = 'id' in added && added.id ? added.id : ''
  // Paid on 15 December, three days before Lipi's last day.
  await as('tanvir').rpc('legacy:apiFunnel', lead, 'paid', { plan: 'Pro', at: '2026-12-15T10:00' })
  // Rafi gets both floors and the whole pot. Lipi gets the bare 200 for her sale: not raised to
  // the floor of 300, no floor for the score and no share of the pot.
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': 300 + 300 + 1000, 'Lipi Akter': 200 })
  await until('2027-02-05')
  await as('ayesha').rpc('inc.approve', '2027-01')
  // The next month has nothing for Lipi, and Rafi's amounts don't depend on her.
  expect(await totals('2027-02')).toEqual({ 'Rafi Islam': 300 + 300 + 1000 })
})

test('over several months, what is carried over counts once', async () => {
  const { rafi } = company.ids
  await switchOn(rafi)
  // A flat 1,000 for each new customer, taken back if they leave within 90 days, so one customer
  // who leaves cancels out exactly one sale.
  const deal: RulePart = {
    ...{ id: 'deal', label: 'New customer', kind: 'flat_deal', amount: 1000, plans: [] },
    cancel: { mode: 'clawback', days: 90 },
  }
  await publishCommission({ parts: [deal] })
  const first = await sell('rafi', 'Kamal Traders', '2026-12-01')
  await until('2027-01-05')
  await as('ayesha').rpc('inc.approve', '2026-12')
  // December is approved already, so the 1,000 is taken back in January, which has no sales to
  // cover it and ends at -1,000.
  await as('rafi').rpc('leads.cancel', first, { reason: 'Too expensive', on: '2027-01-05' })
  await until('2027-02-05')
  await as('ayesha').rpc('inc.approve', '2027-01')
  await as('ayesha').rpc('inc.paid', '2026-12', rafi, '')
  // nobody would ask a leaver for it otherwise
  expect(duesOf(rafi)).toEqual(['৳1,000 incentives taken back since, to be kept back'])
  await sell('rafi', 'Jamuna Mart', '2027-02-04')
  await sell('rafi', 'Padma Stores', '2027-02-05')
  const earned = async (from: string) => {
    const { people } = await as('ayesha').rpc('leads.commission', { from, to: '2027-02' })
    return people.map(({ total, months }) => [total, ...Object.values(months).map(({ net }) => net)])
  }
  // February sold 2,000 and nets 1,000, as January's debt is carried into it. The total is 1,000 -
  // 1,000 + 2,000 = 2,000. Adding up the nets would give 1,000, because the debt would count in
  // January and again in February.
  expect(await earned('2026-12')).toEqual([[2000, 1000, -1000, 1000]])
  // Asked for February alone, January isn't in the range, so the carried debt does lower the
  // total.
  expect(await earned('2027-02')).toEqual([[1000, 1000]])
  // February covered the debt in full, so approving it leaves nothing to carry on.
  await until('2027-03-05')
  await as('ayesha').rpc('inc.approve', '2027-02')
  // what was below zero is settled
  expect(await totals('2027-03')).toEqual({})
})

test('a question is answered once, by somebody else, and its correction counts in the next open month', async () => {
  const { rafi } = company.ids
  await switchOn(rafi, kamal)
  await publishCommission()
  await sell('rafi', 'Kamal Traders', '2026-12-01')
  await until('2027-01-03')
  await as('ayesha').rpc('inc.approve', '2026-12')

  // The question names its line by the text shown on the statement.
  const line = 'Commission · Kamal Traders · ৳200'
  const asked = await as('rafi').rpc('inc.dispute.raise', '2026-12', rafi, line, 'Shouldn’t it be 15%?')
  expect(asked.questions).toMatchObject([{ line, status: 'Open', late: false }])
  // Kamal has no line to ask about and leaves it empty. His question is there so that an owner has
  // one of their own to answer.
  await as('kamal').rpc('inc.dispute.raise', '2026-12', kamal, '', 'And I?')
  // Eight days without an answer are enough for both questions to count as late.
  await company.pass({ days: 8 })
  const home = await as('ayesha').rpc('inc.home', '')
  expect(home).toMatchObject({ openQuestions: 2, lateQuestions: 2 })

  const { questions } = await as('ayesha').rpc('inc.disputes', 'open')
  // Rafi's question comes first and Kamal's second, in the order in which they were asked; the ids
  // are told apart by that alone.
  const [first = '', own = ''] = questions.map(({ id }) => id)
  const answer = { answer: 'You are right.', adjustment: 100 }
  // Kamal can't answer his own question, though he is an owner and the answer would bring him 100.
  expect(await outcome(as('kamal').rpc('inc.dispute.resolve', own, answer))).toBe('forbidden')
  await as('ayesha').rpc('inc.dispute.resolve', first, answer)
  // The second answer is refused as stale. Otherwise the correction of 100 would be added twice.
  expect(await outcome(as('kamal').rpc('inc.dispute.resolve', first, answer))).toBe('stale')
  // 200 for the second payment of Kamal Traders and the 100 of the answer. December is approved,
  // so the correction went to January, and the statement of December points there by
  // `adjustMonth`.
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': 200 + 100 })
  expect((await as('rafi').rpc('inc.statement', '2026-12', rafi)).questions).toMatchObject([
    { status: 'Answered', adjustment: 100, adjustMonth: '2027-01', resolvedBy: 'Ayesha Rahman' },
  ])
})

test('two people of one name are paid apart', async () => {
  const { rafi } = company.ids
  // The same name on purpose. The email tells this one apart when calls are made in their name,
  // and `totals` is of no use here, as it goes by name.
  const other = company.add({ name: 'Rafi Islam', email: 'other@meghna.test', role: 'member' }).id
  company.inside(call => call.records(People).change(other, { leads: 'Caller' }))
  await switchOn(rafi, other)
  await publishCommission()
  await sell('rafi', 'Kamal Traders', '2026-12-01')
  await until('2027-01-03')
  const { people } = await as('ayesha').rpc('inc.approve', '2026-12')
  // Only one of the two sold something, so a mix-up by name would show as a wrong id or a second
  // entry.
  expect(people.map(({ id }) => id)).toEqual([rafi])
  // A name is no id: paying by it is refused, not matched to either of them.
  expect(await outcome(as('ayesha').rpc('inc.paid', '2026-12', 'Rafi Islam', ''))).toBe('error')
  const theirs = await as('other@meghna.test').rpc('inc.statement', '2026-12', other)
  expect(theirs).toMatchObject({ total: 0, lines: [], eligible: true })
  expect(await outcome(as('other@meghna.test').rpc('inc.statement', '2026-12', rafi))).toBe('notfound')
})

test('rules change from a month on, and the version that was published last counts', async () => {
  const { rafi } = company.ids
  await switchOn(rafi)
  const id = await publishCommission()
  await sell('rafi', 'Kamal Traders', '2026-12-01')
  const { data } = await as('ayesha').rpc('inc.scheme.get', id)
  // Changes the rate of the commission and hands on other parts as they are, so the score stays in
  // each version.
  const withRate = (rate: number): SchemeBody => ({
    ...data,
    parts: data.parts.map(part =>
      part.kind === 'plan_rate'
        ? { ...part, rates: Object.fromEntries(Object.keys(part.rates).map(plan => [plan, rate])) }
        : part,
    ),
  })
  const publish = async (rate: number, from: string) => {
    await as('ayesha').rpc('inc.scheme.save', id, withRate(rate))
    await as('ayesha').rpc('inc.scheme.publish', id, from, '')
  }
  // Nothing is made up for the trial, so its impact comes from the sale that is there.
  const inputs = { deals: [], scores: {}, events: {}, keepMonths: 12 }
  // Trying a draft publishes nothing: at 20% the payment of 2,000 would bring 400, against the 200
  // of now, and the scheme stays in version 1.
  const tried = await as('farhana').rpc('inc.simulate', id, withRate(20), inputs, '2026-12')
  expect(tried.impact).toMatchObject({
    before: 200,
    after: 400,
    people: [{ id: rafi, before: 200, after: 400 }],
  })

  // The later month is published first. The 5% from January is published after it and covers
  // February as well, so the 20% never comes into force and version 3 is the only one upcoming.
  await publish(20, '2027-02')
  await publish(5, '2027-01')
  expect(await as('ayesha').rpc('inc.scheme.get', id)).toMatchObject({
    ...{ version: 3, live: { version: 1, from: '2026-12' }, upcoming: [{ version: 3, from: '2027-01' }] },
  })
  await until('2027-02-20')
  const month = (await as('ayesha').rpc('inc.home', '2027-02')).trend.slice(-3).map(({ total }) => total)
  // 10% in December, then 5% in January and February: 200, 100, 100.
  expect(month).toEqual([200, 100, 100])

  await as('ayesha').rpc('inc.approve', '2026-12')
  await as('ayesha').rpc('inc.scheme.save', id, withRate(1))
  // December is approved, so rules can't be changed for it any more; January is over too but still
  // open, and is the earliest month left.
  await expect(as('ayesha').rpc('inc.scheme.publish', id, '2026-12', '')).rejects.toThrow(
    'January 2027 or later',
  )
  const contest = { ...newRulePart('spif', '2027-01', []), id: 'b' }
  // Both kinds belong to January here, so a version that starts in February would come too late
  // for them and is refused.
  for (const part of [{ ...newRulePart('one_off', '2027-01', []), id: 'b' }, contest]) {
    await as('ayesha').rpc('inc.scheme.save', id, { ...data, parts: [part] })
    await expect(as('ayesha').rpc('inc.scheme.publish', id, '2027-02', '')).rejects.toThrow(
      'publish from January 2027',
    )
  }
  // Publishes the draft that the loop saved last, the contest, from the month it belongs to.
  await as('ayesha').rpc('inc.scheme.publish', id, '2027-01', '')
  // it is over then, and was paid
  await as('ayesha').rpc('inc.scheme.save', id, { ...data, parts: [contest, ...data.parts] })
  await as('ayesha').rpc('inc.scheme.publish', id, '2027-02', '')
  // Retired from the very month in which the last version would have begun, so February pays
  // nothing.
  await as('ayesha').rpc('inc.scheme.retire', id, '2027-02')
  expect(await totals('2027-02')).toEqual({})
})

test('a month pays whoever worked leads then, whatever they do since', async () => {
  const { rafi, nila, lipi } = company.ids
  await switchOn(rafi, nila, lipi)
  // One pot of 1,000 to share, so who worked leads in a month can be read from how it is split.
  const pot: RulePart = { ...newRulePart('pool', '2026-12', []), amount: 1000 } as RulePart
  await publishCommission({ parts: [pot] })
  await until('2027-01-05')
  // Three changes in January: Rafi's access ends, Nila's begins, and Lipi's is shut off by a rule
  // instead of by her access to leads. December isn't approved, so it is worked out after these
  // changes and not read from what was locked.
  await as('ayesha').rpc('people.access.leads', rafi, 'Off')
  await as('ayesha').rpc('people.access.leads', nila, 'Caller')
  await as('ayesha').rpc('people.access.rules', lipi, { areas: { leads: 'off' }, deny: [] })
  // December is halved between the two who worked leads then, and Nila gets the whole of January.
  // Going by today's access would give her December too.
  expect([await totals('2026-12'), await totals('2027-01')]).toEqual([
    { 'Rafi Islam': 500, 'Lipi Akter': 500 },
    { 'Nila Das': 1000 },
  ])
})

test('whoever new rules or a switch leave without what they earned is told', async () => {
  const { rafi, lipi } = company.ids
  await switchOn(rafi, lipi)
  const id = await publishCommission()
  await sell('rafi', 'Kamal Traders', '2026-12-01')
  await sell('lipi', 'Meghna Mart', '2026-12-01')
  const { data } = await as('ayesha').rpc('inc.scheme.get', id)
  // Published from the same month, so this replaces the version under which Rafi earned his 200.
  // He isn't in the new audience.
  await as('ayesha').rpc('inc.scheme.save', id, { ...data, audience: { ...emptyAudience, people: [lipi] } })
  await as('ayesha').rpc('inc.scheme.publish', id, '2026-12', '')
  // Switched off from the current month, so the 200 earned in it goes as well, and `soFar` reads 0
  // at once.
  const { people } = await as('ayesha').rpc('inc.eligibility.set', lipi, false, '2026-12', '')
  expect(people.find(person => person.id === lipi)).toMatchObject({ eligible: false, soFar: 0 })
  const told = async (who: string) => (await as(who).rpc('notify.list')).items.map(({ text }) => text)
  // The newest message comes first in the list, so each of the two is checked for the last thing
  // that happened to them.
  expect((await told('rafi'))[0]).toBe(
    '“Sales commission” is no longer for you from December 2026, so anything you earned by it since then no longer counts',
  )
  expect((await told('lipi'))[0]).toBe(
    'You no longer earn incentives from December 2026: the ৳200 that you earned in it so far no longer counts',
  )
})

test('a one-off bonus is paid once, whatever becomes of its rule', async () => {
  const { rafi, lipi } = company.ids
  await switchOn(rafi)
  // The id stays the same whenever this is called, so each version holds the same bonus with
  // another month or condition.
  const bonus = (month: string, stayUntil = ''): RulePart[] => [
    { ...{ id: 'b', label: 'Joining bonus', kind: 'one_off', amount: 500 }, month, stayUntil },
  ]
  const id = await publishCommission({ parts: bonus('2026-12') })
  await until('2027-01-05')
  await as('ayesha').rpc('inc.approve', '2026-12')
  // Lipi joins in January and hasn't had the bonus, whereas Rafi got it in December.
  await as('ayesha').rpc('inc.eligibility.set', lipi, true, '2027-01', '')
  const { data } = await as('ayesha').rpc('inc.scheme.get', id)
  const publish = async (parts: RulePart[], from: string) => {
    await as('ayesha').rpc('inc.scheme.save', id, { ...data, parts })
    await as('ayesha').rpc('inc.scheme.publish', id, from, '')
  }
  // The bonus is moved to January. Rafi doesn't get it again, so Lipi's 500 is the whole total.
  await publish(bonus('2027-01'), '2027-01')
  expect(await totals('2027-01')).toEqual({ 'Lipi Akter': 500 })
  // neither who got it in the approved month, nor who did in the open one
  await publish(bonus('2027-01', '2027-02-10'), '2027-02')
  // Past the 10 February of `stayUntil`, so if the new version paid the bonus again it would show
  // by now.
  await until('2027-02-15')
  expect([await totals('2027-01'), await totals('2027-02')]).toEqual([{ 'Lipi Akter': 500 }, {}])
  const told = (await as('rafi').rpc('notify.list')).items.map(({ text }) => text)
  // Rafi is told as well, or he would expect a bonus that the new rules seem to promise him.
  expect(told.find(text => text.includes('new rules from February'))).toMatch(
    / You got “Joining bonus” before: it comes only once\.$/,
  )
})

test('what was added to the price list since a scheme began is told to have no rate in it', async () => {
  // Publishes while Pro is the one product on the list, so nothing lacks a rate at first.
  const id = await publishCommission()
  const home = async () => (await as('farhana').rpc('inc.home', '')).withoutRate
  expect(await home()).toEqual([])
  const prices = await as('ayesha').rpc('leads.settings.get')
  const jackets = { name: 'Jackets', price: 60_000, billing: 'once', commission: 3 } as const
  await as('ayesha').rpc('leads.settings.save', { ...prices, products: [...prices.products, jackets] })
  expect(await home()).toEqual([{ scheme: id, name: 'Sales commission', products: ['Jackets'] }])
  // nor does the one that pays for it miss the others
  const { options } = await as('farhana').rpc('inc.schemes')
  // Rates are kept by the plan's key, not by its label, so the key is looked up first.
  const plan = options?.prices.find(({ label }) => label === 'Jackets')?.plan ?? ''
  // This scheme has a rate for Jackets and none for Pro, the mirror image of the first one.
  const parts = [{ ...newRulePart('plan_rate', '2026-12', []), rates: { [plan]: 3 } }] as RulePart[]
  await publishCommission({ name: 'Jackets', parts })
  // Between the two schemes each product has a rate somewhere, and that is enough for neither to
  // be reported.
  expect(await home()).toEqual([])
})

test('a win that is undone and won again with another product moves the difference alone', async () => {
  await switchOn(company.ids.rafi)
  const prices = await as('ayesha').rpc('leads.settings.get')
  const max = { name: 'Max', price: 3000, billing: 'monthly', commission: 10 } as const
  // Max has to be on the price list before the scheme is published, as the rates are made from the
  // list.
  await as('ayesha').rpc('leads.settings.save', { ...prices, products: [...prices.products, max] })
  await publishCommission()
  const lead = await sell('rafi', 'Kamal Traders', '2026-12-01')
  await until('2027-01-05')
  await as('ayesha').rpc('inc.approve', '2026-12')
  await until('2027-01-06')
  // December is approved with its 200, so undoing the win takes them back in January. January's
  // own payment disappears with the win.
  await as('tanvir').rpc('leads.reopen', lead, 'Wrong product')
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': -200 })
  await as('rafi').rpc('legacy:apiFunnel', lead, 'paid', { plan: 'Max', at: '2026-12-01T10:00' })
  // 10% of 3,000 for January, and what December got too little
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': 300 + 100 })

  // its day alone is put right, and later prices change nothing about it
  const now = await as('ayesha').rpc('leads.settings.get')
  // At today's price a payment would bring 10% of 9,000, which is 900. The unchanged 300 + 100
  // shows that the price from the time of the sale is kept when just the day is corrected.
  const dearer = now.products.map(one => ({ ...one, price: 9000 }))
  await as('ayesha').rpc('leads.settings.save', { ...now, products: dearer })
  await as('tanvir').rpc('leads.reopen', lead, 'Wrong day')
  await as('rafi').rpc('legacy:apiFunnel', lead, 'paid', { plan: 'Max', at: '2026-12-02T10:00' })
  expect(await totals('2027-01')).toEqual({ 'Rafi Islam': 300 + 100 })
})

test('a sale of somebody who left since is taken back as well', async () => {
  const { lipi } = company.ids
  await switchOn(lipi)
  await publishCommission()
  const lead = await sell('lipi', 'Meghna Mart', '2026-12-01')
  await until('2027-01-05')
  await as('ayesha').rpc('inc.approve', '2026-12')
  await until('2027-01-06')
  // Set on the record itself, after December was approved, so Lipi has left before the sale is
  // undone.
  company.inside(call => call.records(People).change(lipi, { lastDay: '2026-12-31' }))
  await as('tanvir').rpc('leads.reopen', lead, 'They never paid')
  // Leaving ends new earnings but not what is taken back, which `workOutMonth` adds without asking
  // whether somebody left. The negative total is listed, too.
  expect(await totals('2027-01')).toEqual({ 'Lipi Akter': -200 })
})

test('whoever is switched on with rules that began earlier hears from when they count for them', async () => {
  // The clock has to be in January first: the scheme begins in December, a month that is over by
  // then.
  await until('2027-01-05')
  const { rafi } = company.ids
  const { id } = await as('farhana').rpc('inc.scheme.save', '', {
    ...{ name: 'Eid', template: 'blank', payout: 'monthly', summary: '' },
    ...{ audience: { ...emptyAudience, people: [rafi] }, parts: [newRulePart('flat_deal', '2026-12', [])] },
  })
  // Rafi isn't switched on beforehand; the closing `true` has this done by publishing. A switch
  // starts in the current month at the earliest, so the message says January and not the December
  // of the scheme.
  await as('ayesha').rpc('inc.scheme.publish', id, '2026-12', '', undefined, true)
  const { items } = await as('rafi').rpc('notify.list')
  expect(items[0]?.text).toMatch(/^“Eid” is for you from January 2027\. /)
})

test('three customers of ৳2,000 who stay: ৳600 a month, ৳7,200 a year', async () => {
  const id = await publishCommission()
  const { data } = await as('ayesha').rpc('inc.scheme.get', id)
  const { options } = await as('ayesha').rpc('inc.schemes')
  // Three monthly customers of the one plan there is, Pro.
  const deals = [{ plan: options?.plans[0] ?? '', annual: false, count: 3 }]
  // A score of 45 is under the threshold of 80 and pays nothing, so the results are commission
  // alone. The trial takes the rules as given and needs no id of a scheme.
  const sim = (keepMonths: number) =>
    as('farhana').rpc('inc.simulate', '', data, { deals, scores: { p2: 45 }, events: {}, keepMonths }, '')
  // 3 × 2,000 × 10% is 600 a month, and twelve months of it are 7,200. The rule pays for twelve
  // months, so customers who stay that long bring the full amount.
  expect(await sim(12)).toMatchObject({ first: { total: 600 }, yearTotal: 7200 })
  // all of it is taken back from who leaves after a month
  expect(await sim(1)).toMatchObject({ first: { total: 600 }, yearTotal: 0 })
})
