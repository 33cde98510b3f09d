/*
 * Follows somebody who is typed into a sheet by name and turns out to be a colleague, or not. The
 * usual course is to type Karim in, let a colleague with a like name join, load the month, and
 * answer the question that holds up its approval. He has 20,000 as typed and 31,000 by his grade,
 * so the sums on the lines tell which of the two was paid and for how many days. Later months then
 * show what is owed, kept back or counted for the year.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { usualSum } from '../../../model/payroll/graded-pay'
import { ofEachHead } from '../../../model/payroll/salary-line'
import { changeLockedFile, People } from '../../people'
import { openPayingCompany, type PayingCompany } from '../testing'
import { Profiles } from './profile-records'

const TIN = '111122223333'
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/** Types Karim into a month, with 20,000. */
const typeIn = (month: string, change: object = {}) =>
  company.save(
    month,
    ([line, ...others]) => {
      // The new line is a copy of the first one, so the sheet must have at least one.
      if (!line) throw new Error('Nobody is on the sheet')
      const a = ofEachHead(head => (head === 'basic' ? 20_000 : 0))
      // The empty id makes it somebody new. What the caller changes is spread last, so it can
      // replace the TIN, the name or the amounts.
      return [
        line,
        ...others,
        { ...line, id: '', name: 'Karim Uddin', tin: '', a, tax: 500, rev: 0, ...change },
      ]
    },
    'ayesha',
  )
/** Lets him in, who began on the 16th or another day, and puts him on a grade with 31,000. */
async function letIn(tin = '', startDate = '2026-12-16') {
  // The title and the dot are there on purpose: he must still be taken for the Karim Uddin who was
  // typed in.
  const { id } = company.add({
    name: 'Md. Karim Uddin',
    role: 'member',
    startDate,
    status: 'Submitted',
  })
  await company.pay(id, 31_000, startDate)
  await company.pass({ minutes: 1 })
  // Status, approval and the event go into one call, in place of the steps by which a joiner is
  // let in. The TIN is sealed before it is stored.
  company.inside(call => {
    if (tin) changeLockedFile(call, id, { tin: call.seal(tin) })
    call.records(People).change(id, { status: 'Active', joining: { approvedAt: call.now.toISOString() } })
    call.tell('person.joined', { person: id })
  })
  await company.pass({ minutes: 1 })
  return id
}
/**
 * Fits both spellings of his name, so two lines here mean that he stands on the sheet twice.
 */
const linesOfKarim = async (month: string) =>
  (await company.load(month)).lines.filter(({ name }) => name.includes('Karim'))

const sums = async (month: string) => (await linesOfKarim(month)).map(({ a }) => usualSum(a))
/** What a month asks of him. */
async function asked(month: string, person: string) {
  const { run } = await company.load(month)
  // Expects this one question and no other blocker, so call it while the question is still open.
  // `emp` is the number under which he was typed in.
  expect(run?.blockers).toMatchObject([{ kind: 'person', colleagues: [{ id: person }] }])
  const emp = run?.blockers[0]?.emp ?? ''
  const answer = async (is: string, of = month, who = 'ayesha') => {
    // Loads the run again for its current `seq`, which goes along with the answer. The answer
    // itself is a colleague's id, or "others" for none of them.
    const { run } = await company.load(of)
    await company.as(who).rpc('payroll.classify', of, [{ id: emp, person: is }], '', run?.seq ?? 0)
  }
  return { emp, answer }
}

test.each([
  ['joins', []],
  ['comes back', [{ from: '2020-01-05', to: '2023-06-30' }]],
])(
  'who %s is asked about, however alike, and paid once from their first day on as an owner says so',
  async (_who, formerStays) => {
    await typeIn('2026-11', { tin: TIN })
    await company.approve('2026-11', 'farhana')
    await company.pass({ days: 15 })
    const person = await letIn(TIN)
    company.inside(call => void call.records(People).change(person, { formerStays }))
    await company.save('2026-12')
    await expect(company.approve('2026-12')).rejects.toThrow('1 question to answer first')
    // Until somebody answers, he is on the sheet twice: in full as typed, and with 31,000 × 16 /
    // 31 = 16,000 as a colleague.
    expect(await sums('2026-12')).toEqual([20_000, 16_000])

    const { emp, answer } = await asked('2026-12', person)
    await expect(answer(person, '2026-12', 'farhana')).rejects.toThrow('Only an owner')
    await answer(person)
    // 15 of 31 days at 20,000, and 16 at 31,000
    expect(await sums('2026-12')).toEqual([16_000, 9_677])
    await company.approve('2026-12')
    expect(await sums('2026-11')).toEqual([20_000])
    const { hist, lines } = await company.load('2027-01')
    const [line, twin] = lines.filter(({ name }) => name.includes('Karim'))
    expect(twin).toBeUndefined()
    expect(usualSum(line?.a ?? ofEachHead(() => 0))).toBe(31_000)
    // The year counts both of his numbers together: 20,000 for November, then 16,000 and 9,677 for
    // December. It stands under the colleague's own number, not the typed one.
    expect(hist[line?.id ?? '']).toMatchObject({ total: 45_677 })
    expect(line?.id).not.toBe(emp)
  },
)

test('a first day that is put right moves what was typed, and a sheet from before they joined owes the rest', async () => {
  await typeIn('2026-11')
  company.clock.now = new Date('2026-12-18T10:00:00+06:00')
  await company.save('2026-12')
  await company.pass({ days: 1 })
  const person = await letIn()
  const { answer } = await asked('2026-12', person)
  await answer(person)
  expect(await sums('2026-12')).toEqual([20_000])
  const owed = async () => (await linesOfKarim('2027-01')).map(({ arr }) => arr?.amount)
  // December should have paid 16,000 + 9,677 = 25,677 and paid 20,000, which leaves 5,677.
  expect(await owed()).toEqual([5_677])
  await company.as('ayesha').rpc('people.update', person, { startDate: '2026-12-01' })
  await company.pay(person, 31_000, '2026-12-01')
  // From the 1st on the whole month is at 31,000, so 11,000 is owed beyond the 20,000.
  expect(await owed()).toEqual([11_000])
})

test('namesakes are told apart, until they are marked as left and back', async () => {
  await typeIn('2026-11')
  await company.pass({ days: 15 })
  const person = await letIn()
  await company.save('2026-12')
  const { emp, answer } = await asked('2026-12', person)
  await answer('others')
  await company.approve('2026-12')
  await company.save('2027-01')
  expect(await sums('2027-01')).toEqual([20_000, 31_000])

  const mark = (left: boolean) => company.as('ayesha').rpc('legacy:apiPayEmpStatus', emp, left)
  // Marking the typed profile as left and back makes the answer "others" lapse, so January asks
  // again.
  for (const left of [true, false]) await mark(left)
  await (await asked('2027-01', person)).answer(person)
  expect(await sums('2027-01')).toEqual([31_000])
  // Marking it as active once more also undoes that they are one person: February pays both.
  await mark(false)
  expect(await sums('2027-02')).toEqual([20_000, 31_000])
})

test('what was paid twice stays, counts for the year, and is kept back once its month is put right', async () => {
  company.clock.now = new Date('2026-11-20T10:00:00+06:00')
  await typeIn('2026-11', { a: ofEachHead(head => (head === 'basic' ? 80_000 : 0)), tax: 3_000 })
  const person = await letIn()
  await company.pass({ days: 36 })
  await company.save('2026-12')
  const { emp, answer } = await asked('2026-12', person)
  // as earlier versions did, which asked nobody
  const ask = (notThese: string[]) =>
    company.inside(call => void call.records(Profiles).change(emp, { notThese }))
  // Being listed in `notThese` keeps the question from being raised, so December is approved with
  // both lines in full. Emptying the list brings the question back for January.
  await ask([person])
  await company.approve('2026-12')
  await ask([])
  await company.save('2027-01')
  await answer(person, '2027-01')
  expect(await sums('2027-01')).toEqual([31_000])
  expect(await sums('2026-12')).toEqual([80_000, 16_000])
  const { hist } = await company.load('2027-01')
  // 80,000 for November, and 80,000 + 16,000 for December, which was approved and stays as it was
  // paid.
  expect(Object.values(hist).map(({ total }) => total)).toContain(176_000)
  const certificate = (id: string) =>
    company.as('ayesha').rpc('legacy:apiPayDoc', {
      ...{ kind: 'cert', id, per: '2026-07', paid: '', date: '2027-01-28', seal: false, to: '', pur: '' },
    })
  const own = Object.keys(hist).find(id => hist[id]?.total === 176_000) ?? ''
  // December stands here twice, as he had two lines in that month.
  expect((await certificate(own)).deposits.map(({ m }) => m)).toEqual(['2026-11', '2026-12', '2026-12'])
  await expect(certificate(emp)).rejects.toThrow('their certificate counts this too')

  const owner = company.as('ayesha')
  await owner.rpc('undo.now', 'payroll.approval', '2026-12', 'Paid twice', true)
  // What he should have had as typed is 80,000 × 15 / 31, rounded to 38,710.
  await expect(company.approve('2026-12')).rejects.toThrow('Leave ৳38,710 here')
  const basic = '38710'
  await company.save('2026-12', lines =>
    lines.map(line => (line.id === emp ? { ...line, a: { ...line.a, basic }, tax: 0 } : line)),
  )
  // 80,000 − 38,710 = 41,290 was paid too much. A month's basic is 60% of 31,000, so 18,600 is the
  // most that one sheet keeps back.
  await company.approve('2026-12')
  // more than half of it is left, and no more than a month's basic comes off at once
  expect((await linesOfKarim('2027-02')).map(({ overpaid }) => overpaid?.amount)).toEqual([18_600])
})

test('nobody but an owner says who they are themselves, and a bonus on the line that goes needs no answer', async () => {
  const a = ofEachHead(head => (head === 'basic' ? 20_000 : head === 'bonus' ? 5_000 : 0))
  await typeIn('2026-12', { name: 'Ms. Farhana Akter', a })
  const { run } = await company.load('2026-12')
  const id = run?.blockers[0]?.emp ?? ''
  const say = (who: string, person: string) =>
    company
      .as(who)
      .rpc('payroll.classify', '2026-12', [{ id, person, bs: { fest: 5_000 } }], '', run?.seq ?? 0)
  // Even "others" is refused, since the line bears her own name and she would be deciding about
  // herself.
  await expect(say('farhana', 'others')).rejects.toThrow('may be you')
  await say('ayesha', company.ids.farhana)
  const { lines } = await company.load('2026-12')
  // Her own 42,000 is all that is left: neither the 20,000 nor the bonus of 5,000 moves over from
  // the typed line.
  expect(lines.filter(({ name }) => name.includes('Farhana')).map(one => usualSum(one.a))).toEqual([42_000])
})

test('a sheet that owes a colleague what they had as typed isn’t approved like that', async () => {
  await typeIn('2026-11')
  await company.pass({ days: 30 })
  await company.save('2026-12')
  await company.pass({ days: 5 })
  const person = await letIn('', '2026-12-01')
  // Saved before the answer, while December still counts as unpaid to the colleague. Afterwards
  // the 20,000 typed for December is theirs, so this sheet would pay it again and can't be
  // approved.
  await company.save('2027-01')
  const { answer } = await asked('2027-01', person)
  await answer(person)
  await expect(company.approve('2027-01')).rejects.toThrow('৳20,000 of earlier months were settled')
})

test.each([
  ['what they earn', 31_000, [31_000]],
  ['as typed, who earned nothing yet', 0, [20_000]],
])('who is typed in though they work here is paid once: %s', async (_, earned, paid) => {
  const { id } = company.add({ name: 'Karim Uddin', role: 'member', startDate: '2020-01-05' })
  // Without any pay of their own, the typed 20,000 goes on, also in the month after.
  if (earned) await company.pay(id, earned, '2020-01-05')
  await company.pass({ minutes: 1 })
  await typeIn('2026-12')
  const { answer } = await asked('2026-12', id)
  await answer(id)
  expect(await sums('2026-12')).toEqual(paid)
  expect(await sums('2027-01')).toEqual(paid)
})

/** On paper: 2,000 for November, 968 for 15 of December's 31 days, and 2,000 for January. */
test('the provident fund of who was typed in goes on, and all of it is theirs as they leave', async () => {
  const a = { ...ofEachHead(head => (head === 'basic' ? 20_000 : 0)), pf: 1000 }
  await typeIn('2026-11', { tin: TIN, a, pfe: 1000 })
  await company.pass({ days: 15 })
  const person = await letIn(TIN)
  await company.save('2026-12')
  const { run } = await company.load('2026-12')
  const emp = run?.blockers.find(({ kind }) => kind === 'person')?.emp ?? ''
  const owner = company.as('ayesha')
  await owner.rpc('payroll.classify', '2026-12', [{ id: emp, person }], '', run?.seq ?? 0)
  company.clock.now = new Date('2027-01-28T06:00:00Z')
  await company.save('2027-01')
  // The colleague's line has taken over both shares of the fund, 1,000 from him and 1,000 from the
  // company.
  expect(await linesOfKarim('2027-01')).toMatchObject([{ a: { pf: 1000 }, pfe: 1000 }])
  await owner.rpc('people.offboard.start', person, '2027-01-31', 'Resigned')
  const { items } = await owner.rpc('people.offboard', person)
  // 2,000 + 2,000 × 15 / 31 + 2,000 comes to 4,968, so what was saved under the typed number
  // counts as his.
  expect(items.flatMap(({ dues = [] }) => dues)).toContain(
    '৳4,968 in the provident fund, by their salary sheets',
  )
})
