/*
 * Drives the skills for a person's own phone number and payout account through a company that is
 * opened anew for each test and closed after it, so no change carries over into the next. Two
 * tests ask as a named person with trySkill and read the text or acts that come back; the last one
 * calls hears directly. The payout test depends on its order: request, agree, verify, approve,
 * then time passing, with the answer checked between the steps.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('somebody changes their own number, typed in either script, and takes it back', async () => {
  const phoneOf = async () => (await company.as('rafi').rpc('people.get', company.ids.rafi)).phone
  // Puts a known number on file first, so that the undo of the second change has something
  // definite to return to.
  await (await trySkill(company, 'rafi', 'own_number', { phone: '01711000001' }))?.yes()
  const changed = await trySkill(company, 'rafi', 'own_number', { phone: '০১৭১১০০০৩৩৩' })
  await changed?.yes()
  expect(await phoneOf()).toBe('01711000333')
  expect(changed?.acts?.[0]?.undo?.args).toEqual([company.ids.rafi, { phone: '01711000001' }])
})

test('a new account for pay is told of until it counts, and whoever never asked for it hears that', async () => {
  const account = {
    ...{ method: 'mfs' as const, mfsProvider: 'bKash', mfsNumber: '01712345678', accountName: 'Rafi Islam' },
    ...{ bank: '', branch: '', routing: '', accountNumber: '' },
  }
  const { rpc } = company.as('ayesha')
  const told = async () => (await trySkill(company, 'rafi', 'own_account_change'))?.text
  expect(await told()).toMatch(/^No change of your account is under way/)
  const [change] = await rpc('people.payout.request', company.ids.rafi, account)
  const id = change?.id ?? ''
  expect(await told()).toMatch(/asked to pay you into bKash •••• 5678/)
  // The person's own agreement moves the answer on from “asked to pay you” to the check that comes
  // next.
  await company.as('rafi').rpc('people.payout.agree', id)
  expect(await told()).toContain('still has to be checked')
  // whoever prepares the salaries sees that of others, and nobody else does
  const changing = async (who: string) => (await trySkill(company, who, 'accounts_changing'))?.text
  expect(await changing('farhana')).toMatch(
    /^\*\*1 change\*\* waits for you: Rafi Islam\.\n1 change .*\n.*Rafi Islam.*bKash •••• 5678, .*checked with a call/,
  )
  expect(await changing('lipi')).toMatch(/^No change of an account that you can see is under way/)
  await company.as('farhana').rpc('people.payout.verify', id, 'Called him')
  await rpc('people.payout.approve', id)
  expect(await told()).toContain('counts from 4 Dec 2026')
  // Time has to pass here: an approved change is still told of, and drops out once it counts.
  await company.pass({ hours: 73 })
  expect(await told()).toMatch(/^No change of your account is under way/)
})

test('a number that pay goes to is never taken for that of a phone', () => {
  const hears = (text: string) =>
    company.inside(call => call.modules.skills.find(({ name }) => name === 'own_number')?.hears?.(text))
  expect(hears('amar notun number 01711000333, profile e bosai dao')).toEqual({ phone: '01711000333' })
  expect(hears('amar notun bkash number 01711000333')).toBeUndefined()
  expect(hears('my new customer, phone 01711000333')).toBeUndefined()
})
