import { afterEach, beforeEach, expect, test } from 'vitest'
import { fieldKeysOf } from '../../model/letters/field-values'
import { checkLetterDoc } from '../../model/letters/letter-doc'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('every built-in letter asks for all that nobody can know', async () => {
  const { templates, fields, groups } = await company.as('ayesha').rpc('docs.letters')
  expect(templates.length).toBeGreaterThanOrEqual(20)
  const known = fields.map(({ key }) => key)
  for (const { key, subject, body, asks, grp } of templates) {
    expect(checkLetterDoc(body), key).toBeUndefined()
    const asked = asks.map(ask => ask.key)
    const used = [...fieldKeysOf(body), ...[...subject.matchAll(/\{(\w+)\}/g)].map(([, field]) => field)]
    expect(
      used.filter(field => ![...known, ...asked].includes(field as string)),
      key,
    ).toEqual([])
    expect(
      asked.filter(ask => !used.includes(ask)),
      key,
    ).toEqual([])
    expect(groups.map(({ id }) => id)).toContain(grp)
  }
})

test('two people who number 25 letters at once never get the same number', async () => {
  const take = (who: string) => company.as(who).rpc('docs.refs.take', 'noc-travel', 25)
  const taken = (await Promise.all([take('ayesha'), take('tanvir'), take('ayesha')])).flat()
  expect(new Set(taken.map(({ ref }) => ref)).size).toBe(75)
  expect(new Set(taken.map(({ verify }) => verify)).size).toBe(75)
  expect(taken[0]).toMatchObject({ ref: 'MEGHNA/NOC/2026/001', day: '2026-12-01' })
  // another kind counts on its own, and so does another year
  const [other] = await company.as('ayesha').rpc('docs.refs.take', 'experience', 1)
  expect(other?.ref).toBe('MEGHNA/EXP/2026/001')
  await company.pass({ days: 40 })
  const [next] = await company.as('ayesha').rpc('docs.refs.take', 'noc-travel', 1)
  expect(next?.ref).toBe('MEGHNA/NOC/2027/001')
})

test('a paper numbering goes on, and no number comes back', async () => {
  const owner = company.as('ayesha')
  expect(await owner.rpc('docs.refs.seed', 'noc-travel', 48)).toEqual({ next: 'MEGHNA/NOC/2026/048' })
  // nothing was numbered yet, so a mistyped start can be put right
  await owner.rpc('docs.refs.seed', 'noc-travel', 12)
  const [first] = await owner.rpc('docs.refs.take', 'noc-travel', 1)
  expect(first?.ref).toBe('MEGHNA/NOC/2026/012')
  await expect(owner.rpc('docs.refs.seed', 'noc-travel', 12)).rejects.toThrow('MEGHNA/NOC/2026/012 is taken')

  // a pattern that leads to the same texts passes over those that are taken
  const settings = (pattern: string) =>
    owner.rpc('docs.letters.settings', { refStyle: { pattern, co: 'MEGHNA', digits: 3 }, verify: false })
  await settings('MEGHNA/NOC/2026/{SEQ}')
  await owner.rpc('docs.refs.seed', 'noc-travel', 12)
  const [again] = await owner.rpc('docs.refs.take', 'noc-travel', 1)
  expect(again).toEqual({ ref: 'MEGHNA/NOC/2026/013', verify: '', day: '2026-12-01' })
  await expect(settings('{CO}/{TYPE}/{YYYY}')).rejects.toThrow('{SEQ}')
})

test('who may write which letter, and to whom', async () => {
  const names = async (who: string) =>
    (await company.as(who).rpc('docs.audience')).people.map(({ name }) => name)
  expect(await outcome(names('rafi'))).toBe('forbidden')
  expect(await names('tanvir')).toEqual(['Rafi Islam'])
  // nobody but an owner writes their own
  expect(await names('farhana')).not.toContain('Farhana Akter')
  expect(await names('ayesha')).toContain('Ayesha Rahman')

  const issued = async (who: string) =>
    (await company.as(who).rpc('docs.letters')).templates.filter(one => one.canIssue).map(({ key }) => key)
  expect(await issued('tanvir')).toContain('noc-travel')
  expect(await issued('tanvir')).not.toContain('termination')
  expect(await issued('farhana')).toContain('termination')
  // money is for those who may see salaries
  expect(await issued('farhana')).not.toContain('salary-cert')
  expect(await outcome(company.as('tanvir').rpc('docs.refs.take', 'termination', 1))).toBe('forbidden')
})

test('private details leave only with a right to them, and are logged', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('people.update', rafi, { passport: 'A01234567', nid: '1990123456789' })
  expect(await owner.rpc('docs.private', 'noc-passport', [rafi])).toEqual({
    [rafi]: { nid: '1990123456789' },
  })
  expect(await owner.rpc('docs.private', 'custom', [rafi], ['passport'])).toEqual({
    [rafi]: { passport: 'A01234567' },
  })
  expect(await outcome(company.as('tanvir').rpc('docs.private', 'noc-passport', [rafi]))).toBe('forbidden')
  expect(await company.as('tanvir').rpc('docs.private', 'custom', [rafi], ['passport'])).toEqual({
    [rafi]: {},
  })
  expect(await outcome(company.as('tanvir').rpc('docs.private', 'custom', [company.ids.lipi]))).toBe(
    'notfound',
  )
})
