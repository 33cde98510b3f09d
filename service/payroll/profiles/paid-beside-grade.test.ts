/*
 * Checks how pay set by hand, pay by grade and raises for a later day give way to each other. Each
 * test changes pay through the Salary and grade calls, then loads December or January to see which
 * change won. The clock moves an hour between decisions, since it matters which was made later and
 * not only from which day it counts. Sums start at 42,000, of which 25,200 is basic pay.
 */
import { expect, test } from 'vitest'
import { sumOf } from '../../../model/numbers'
import type { PayProfile, PayProfileDraft } from '../../../model/payroll/pay-profile'
import type { Sent } from '../../../model/payroll/short-names'
import { lineOf, openPayingCompany } from '../testing'

test('no change of a grade lowers what somebody is paid beside it, and raises come on top', async () => {
  const company = await openPayingCompany()
  const { lipi, rafi } = company.ids
  const owner = company.as('ayesha')
  await company.pass({ hours: 1 })
  // one by hand in Salary, the other by an entry that was removed after it had come to count
  const { emps } = await company.load('2026-12')
  const { a, ...theirs } = emps.find(({ person }) => person === lipi) as Sent<PayProfileDraft>
  // 18,000 on top of 25,200 makes a basic pay of 43,200 and a whole of 60,000.
  const raisedByHand = { ...theirs, a: { ...a, basic: Number(a.basic) + 18_000 } }
  await owner.rpc('legacy:apiPayEmpSave', [raisedByHand])
  await company.pay(rafi, 60_000, '2026-11-01')
  const { history } = await owner.rpc('grades.person.get', rafi)
  // Removing the entry does not take the pay back: Rafi stays at 60,000, which now counts as set
  // in Salary.
  await owner.rpc('grades.history.remove', rafi, history[0]?.id ?? '', 'Meant for somebody else')

  const people = [lipi, rafi]
  const paidInJanuary = async () => {
    const sheet = await company.load('2027-01')
    return ['Lipi', 'Rafi'].map(name => sumOf(Object.values(lineOf(sheet, name).a), Number))
  }
  const onCards = async () => {
    const grades = await Promise.all(people.map(id => owner.rpc('grades.person.get', id)))
    return grades.map(({ money }) => [money?.split.gross, money?.from])
  }
  // Both ways of getting to 60,000 have to look alike from here on, or the checks below would
  // compare different things.
  expect(await onCards()).toEqual(people.map(() => [60_000, 'salary']))

  await company.pass({ hours: 1 })
  // Without a gross of its own, the change leaves the sum to the grade, which is where pay set
  // beside it could get lost.
  const level = { level: 'S3', reason: 'regrade', effective: '', gross: null, note: '' } as const
  for (const id of people) await owner.rpc('grades.person.set', id, level)
  const { current } = await owner.rpc('grades.boot')
  await owner.rpc('grades.level.move', current?.id ?? '', 'S3', 'S2')
  expect(await paidInJanuary()).toEqual([60_000, 60_000])

  await company.pass({ hours: 1 })
  // 5% is taken of the whole 60,000, so 3,000 is added; a raise on the grade's 42,000 alone would
  // add only 2,100.
  const asked = { effective: '2027-01-01', pct: 5 }
  const { rows } = await owner.rpc('grades.increments.plan', asked)
  const theirRows = people.map(id => rows.find(row => row.id === id))
  expect(theirRows.map(row => [row?.from.gross, row?.to.gross])).toEqual(people.map(() => [60_000, 63_000]))
  await owner.rpc('grades.increments.submit', { ...asked, rows: people.map(personId => ({ personId })) })
  expect(await paidInJanuary()).toEqual([63_000, 63_000])
  // 25,200 by her grade and 18,000 by hand, of which each taka rises
  expect(Number(lineOf(await company.load('2027-01'), 'Lipi').a.basic)).toBe(45_360)
  company.close()
})

test('a raise that waits for its day stays as decided while only the parts of the pay before it change', async () => {
  const company = await openPayingCompany()
  const { lipi, rafi } = company.ids
  const owner = company.as('ayesha')
  const profileOf = async (id: string) =>
    (await company.load('2026-12')).emps.find(({ person }) => person === id) as Sent<PayProfile>
  // Adds to the profile as it stands at that moment, so calls build on each other, and sends back
  // the other parts unchanged.
  const change = async (id: string, parts: Partial<Record<'basic' | 'med', number>>) => {
    await company.pass({ hours: 1 })
    const profile = await profileOf(id)
    const a = { ...profile.a }
    for (const [head, more] of Object.entries(parts)) a[head as 'basic'] = Number(a[head as 'basic']) + more
    await owner.rpc('legacy:apiPayEmpSave', [{ ...profile, a }])
  }
  // Gives basic pay, medical pay and the whole for Lipi, then the same three for Rafi.
  const paid = async (month: string) => {
    const sheet = await company.load(month)
    return ['Lipi', 'Rafi'].flatMap(name => {
      const { a } = lineOf(sheet, name)
      return [a.basic, a.med, sumOf(Object.values(a), Number)]
    })
  }
  // one is paid by her grade, the other by hand
  await change(rafi, { basic: 2000 })
  await company.pass({ hours: 1 })
  for (const id of [lipi, rafi]) await company.pay(id, 50_000, '2027-01-01')
  // The raise promises 50,000 as a whole; the parts follow from that sum and not from what was
  // typed for December.
  const raised = [30_000, 5000, 50_000]
  expect(await paid('2027-01')).toEqual([...raised, ...raised])
  // Moves 1,000 from one part to the other and leaves each whole as it was, so the raise that
  // waits must survive.
  for (const id of [lipi, rafi]) await change(id, { basic: -1000, med: 1000 })
  // Lipi goes from 25,200 and 4,200 to 24,200 and 5,200. Rafi had 2,000 more basic pay, so his
  // falls from 27,200 to 26,200.
  expect(await paid('2026-12')).toEqual([24_200, 5200, 42_000, 26_200, 5200, 44_000])
  expect(await paid('2027-01')).toEqual([...raised, ...raised])
  const promised = async () => (await owner.rpc('grades.person.get', lipi)).history[0]
  expect((await profileOf(lipi)).toCome).toEqual([['2027-01-01', 50_000]])
  expect(await promised()).toMatchObject({ effective: '2027-01-01', gross: 50_000 })

  // Now the whole rises to 43,000, and that replaces the raise that was waiting: it leaves toCome,
  // while the history keeps it as replaced.
  await change(lipi, { basic: 1000 })
  expect((await profileOf(lipi)).toCome).toBeUndefined()
  expect(await promised()).toMatchObject({ effective: '2027-01-01', gross: null, isReplaced: true })
  expect(await paid('2027-01')).toEqual([25_200, 5200, 43_000, ...raised])

  // who lost theirs by that can be given another one for the same day
  const { rows } = await owner.rpc('grades.increments.plan', { effective: '2027-01-01', pct: 5 })
  // Lipi's replaced raise no longer blocks that day, while Rafi's still stands and does.
  expect([lipi, rafi].map(id => rows.find(row => row.id === id)?.skip)).toEqual([
    '',
    'Has an increment from this day already',
  ])
  company.close()
})

test('what was set in Salary outlives a change of grade that was decided before, until something newer is', async () => {
  const company = await openPayingCompany()
  const { lipi, rafi, tanvir } = company.ids
  const owner = company.as('ayesha')
  const effective = '2027-01-01'
  await company.pass({ hours: 1 })
  // Names a grade but no sum, and is used twice: before the change in Salary and after the newest
  // raise.
  const sameAs = { level: 'S3', reason: 'regrade', effective, gross: null, note: '' } as const
  await owner.rpc('grades.person.set', lipi, sameAs)
  await owner.rpc('grades.increments.submit', {
    effective,
    pct: 5,
    rows: [{ personId: rafi }, { personId: tanvir }],
  })
  const paid = async (month: string) => {
    const sheet = await company.load(month)
    return ['Lipi', 'Rafi', 'Tanvir'].map(name => sumOf(Object.values(lineOf(sheet, name).a), Number))
  }
  // Lipi's regrade changes nothing, and 5% on 42,000 gives the other two 44,100.
  expect(await paid('2027-01')).toEqual([42_000, 44_100, 44_100])

  await company.pass({ hours: 1 })
  const { emps } = await company.load('2026-12')
  // Tanvir is left out on purpose: his 44,100 shows that an untouched raise still comes.
  const raised = emps
    .filter(({ person }) => person === lipi || person === rafi)
    .map(({ a, ...theirs }) => ({ ...theirs, a: { ...a, basic: Number(a.basic) + 8000 } }))
  await owner.rpc('legacy:apiPayEmpSave', raised as Sent<PayProfileDraft>[])
  expect(await paid('2026-12')).toEqual([50_000, 50_000, 42_000])
  // The 50,000 was decided after the raise to 44,100 and stays in January, although that raise
  // counts from a later day.
  expect(await paid('2027-01')).toEqual([50_000, 50_000, 44_100])

  await company.pass({ hours: 1 })
  // Decided last, so it wins in January too, even though its day comes before that of the first
  // raise.
  await company.pay(rafi, 55_000, '2026-12-01')
  expect(await paid('2027-01')).toEqual([50_000, 55_000, 44_100])
  // A regrade without a sum, though newer still, must not pull the 55,000 down to what the grade
  // pays.
  await owner.rpc('grades.person.set', rafi, sameAs)
  expect(await paid('2027-01')).toEqual([50_000, 55_000, 44_100])
  company.close()
})
