/*
 * Checks that letters naming pay follow the same rule as payroll certificates: a member who set
 * somebody's pay and isn't an owner can't issue one until somebody else has approved a month with
 * it, and an owner can't issue their own while another may. The first test sends letters by hand,
 * the second lets grade changes produce them. Each runs in a fresh company.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { IssuedLetter } from '../../../model/letters/sending'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import type { Sent } from '../../../model/payroll/short-names'
import { outcome } from '../../testing'
import { openPayingCompany, type PayingCompany } from '../testing'

const MONTH = '2026-12'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * Saves the profile in who's name, which makes who the one that set this pay.
 */
const raise = async (who: string, person: string) => {
  const { emps } = await company.load(MONTH)
  const profile = emps.find(one => one.person === person) as Sent<PayProfile>
  await company.as(who).rpc('legacy:apiPayEmpSave', [{ ...profile, a: { ...profile.a, basic: 300_000 } }])
  await company.pass({ minutes: 1 })
}

/**
 * Each person needs a reference of their own, matched to them by position.
 */
async function write(who: string, people: string[], template = 'salary-cert') {
  const taken = await company.as(who).rpc('docs.refs.take', template, people.length)
  const letter: IssuedLetter = {
    ...{ kind: 'letter', template, signerId: 'me', seal: false, note: '', needsAck: false, notify: true },
    people: people.map((personId, at) => ({ personId, ref: taken[at]?.ref ?? '' })),
    answers: { purpose: 'a loan', newSalary: '300000', effective: '2026-12-01' },
    fills: { designation: 'Officer', department: 'Sales' },
  }
  return company.as(who).rpc('docs.send', letter)
}

test('a letter that names pay is signed by whoever signs a pay document about it', async () => {
  const { ayesha, farhana, rafi, lipi } = company.ids
  await raise('farhana', rafi)
  await raise('ayesha', ayesha)
  const why = 'You set this pay, and nobody else has approved a month with it yet.'
  for (const template of ['salary-cert', 'increment'])
    await expect(write('farhana', [rafi], template)).rejects.toThrow(why)
  // One person whose pay is kept back stops the letter for both, and the refusal says who it is.
  await expect(write('farhana', [lipi, rafi])).rejects.toThrow(`Rafi Islam: ${why}`)
  await expect(company.as('farhana').rpc('docs.private', 'salary-cert', [rafi])).rejects.toThrow(why)
  await expect(write('ayesha', [ayesha])).rejects.toThrow(
    'Somebody else issues certificates about you: ask Farhana Akter.',
  )
  // The employment letter isn't held back by the raise, so the same sender and person pass here.
  expect(await write('farhana', [rafi], 'employment')).toMatchObject({ sent: 1 })
  expect(await write('ayesha', [rafi])).toMatchObject({ sent: 1 })

  await company.save(MONTH)
  await company.approve(MONTH)
  expect(await write('farhana', [rafi])).toMatchObject({ sent: 1 })
  // who may only look at salaries issues nothing about them
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll: 'view' }, deny: [] })
  // December is approved by now, so it is the lowered right that stops this letter.
  expect(await outcome(write('farhana', [lipi]))).toBe('forbidden')
})

test('so is the letter that follows from a raise', async () => {
  const { rafi, lipi } = company.ids
  const change = {
    kind: 'increment',
    effective: '2027-01-01',
    gross: 50_000,
    reason: 'Good work',
    title: '',
  } as const
  await company.as('farhana').rpc('grades.change.propose', rafi, change)
  await company.as('ayesha').rpc('grades.change.propose', lipi, change)
  await company.pass({ minutes: 1 })
  const { items } = await company.as('ayesha').rpc('docs.register', {})
  // Both raises were proposed, but Farhana's gives no letter, as she set that pay herself. She is
  // told so instead, below.
  expect(items.map(({ person }) => person)).toEqual(['Lipi Akter'])
  const [told] = (await company.as('farhana').rpc('notify.list', 1)).items
  expect(told?.text).toMatch(
    /Rafi Islam's new grade couldn't be written\. You set this pay.* ask Ayesha Rahman\.$/,
  )
})
