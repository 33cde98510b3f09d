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
      if (!line) throw new Error('Nobody is on the sheet')
      const a = ofEachHead(head => (head === 'basic' ? 20_000 : 0))
      return [
        line,
        ...others,
        { ...line, id: '', name: 'Karim Uddin', tin: '', a, tax: 500, rev: 0, ...change },
      ]
    },
    'ayesha',
  )
/** Lets him in, who began on the 16th, and puts him on a grade with 31,000. */
async function letIn(tin = '') {
  const { id } = company.add({
    name: 'Md. Karim Uddin',
    role: 'member',
    startDate: '2026-12-16',
    status: 'Submitted',
  })
  await company.pay(id, 31_000, '2026-12-16')
  await company.pass({ minutes: 1 })
  company.inside(call => {
    if (tin) changeLockedFile(call, id, { tin: call.seal(tin) })
    call.records(People).change(id, { status: 'Active', joining: { approvedAt: call.now.toISOString() } })
    call.tell('person.joined', { person: id })
  })
  await company.pass({ minutes: 1 })
  return id
}
const linesOfKarim = async (month: string) =>
  (await company.load(month)).lines.filter(({ name }) => name.includes('Karim'))

const sums = async (month: string) => (await linesOfKarim(month)).map(({ a }) => usualSum(a))
/** What a month asks of him. */
async function asked(month: string, person: string) {
  const { run } = await company.load(month)
  expect(run?.blockers).toMatchObject([{ kind: 'person', colleagues: [{ id: person }] }])
  const emp = run?.blockers[0]?.emp ?? ''
  const answer = async (is: string, of = month) => {
    const { run } = await company.load(of)
    await company.as('ayesha').rpc('payroll.classify', of, [{ id: emp, person: is }], '', run?.seq ?? 0)
  }
  return { emp, answer }
}

test('who was typed into Salary first is the same person once they join', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  await typeIn('2026-11', { tin: TIN })
  company.clock.now = new Date('2026-12-20T10:00:00+06:00')
  await letIn(TIN)
  const [line, twin] = await linesOfKarim('2026-12')
  expect(twin).toBeUndefined()
  // 15 of 31 days at 20,000, and 16 at 31,000; nobody could record yet that he came
  expect(usualSum(line?.a ?? ofEachHead(() => 0))).toBe(25_677)
  const { hist } = await company.load('2026-12')
  expect(hist[line?.id ?? '']).toMatchObject({ total: 20_000, tax: 500 })
  expect(line).not.toHaveProperty('arr')
})

test('a sheet that was made before they joined owes them what it lacked', async () => {
  await typeIn('2026-11', { tin: TIN })
  company.clock.now = new Date('2026-12-18T10:00:00+06:00')
  await company.save('2026-12')
  await company.pass({ days: 1 })
  await letIn(TIN)
  expect(await sums('2026-12')).toEqual([20_000])
  expect((await linesOfKarim('2027-01')).map(({ arr }) => arr?.amount)).toEqual([5_677])
})

test('where that isn’t sure, a month waits until somebody says who they are', async () => {
  await typeIn('2026-11')
  await company.approve('2026-11', 'farhana')
  await company.pass({ days: 15 })
  const person = await letIn()
  await company.save('2026-12')
  await expect(company.approve('2026-12')).rejects.toThrow('1 question to answer first')
  expect(await sums('2026-12')).toEqual([20_000, 16_000])

  const { emp, answer } = await asked('2026-12', person)
  await answer(person)
  expect(await sums('2026-12')).toEqual([25_677])
  await company.approve('2026-12')
  expect(await sums('2026-11')).toEqual([20_000])
  expect(await sums('2027-01')).toEqual([31_000])
  expect((await company.load('2027-01')).hist[emp]).toMatchObject({ total: 45_677 })
})

test('namesakes are told apart once, and both are paid', async () => {
  await typeIn('2026-11')
  await company.pass({ days: 15 })
  const person = await letIn()
  await company.save('2026-12')
  const { answer } = await asked('2026-12', person)
  await answer('others')
  await company.approve('2026-12')
  await company.save('2027-01')
  await company.approve('2027-01')
  expect(await sums('2027-01')).toEqual([20_000, 31_000])
})

test('a month that was approved with both stays, and the next pays them once', async () => {
  await typeIn('2026-11')
  await company.pass({ days: 15 })
  const person = await letIn()
  await company.save('2026-12')
  const { emp, answer } = await asked('2026-12', person)
  // as earlier versions did, which asked nobody
  const ask = (notThese: string[]) =>
    company.inside(call => void call.records(Profiles).change(emp, { notThese }))
  await ask([person])
  await company.approve('2026-12')
  await ask([])
  await company.save('2027-01')
  await answer(person, '2027-01')
  expect(await sums('2027-01')).toEqual([31_000])
  expect(await sums('2026-12')).toEqual([20_000, 16_000])
})

test.each([
  ['what they earn', 31_000, [31_000]],
  ['as typed, who earned nothing yet', 0, [20_000]],
])('who is typed in though they work here is paid once: %s', async (_, earned, paid) => {
  const { id } = company.add({ name: 'Karim Uddin', role: 'member', startDate: '2020-01-05' })
  if (earned) await company.pay(id, earned, '2020-01-05')
  await company.pass({ minutes: 1 })
  await typeIn('2026-12')
  const { answer } = await asked('2026-12', id)
  await answer(id)
  expect(await sums('2026-12')).toEqual(paid)
  expect(await sums('2027-01')).toEqual(paid)
})
