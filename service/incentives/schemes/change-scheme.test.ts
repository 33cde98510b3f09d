/*
 * Drives saving, publishing and eligibility through the same calls that a screen makes, against a
 * staffed company that is opened anew for each test and closed after it. One test carries an
 * outdated rev into a save and a publish; the other compares who was off before publishing with
 * who is eligible after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { newRulePart } from '../../../model/incentives/new-rule-part'
import { emptyAudience, type SchemeBody } from '../../../model/incentives/scheme'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * It has a name, a rule and an audience, so it can be published as it is.
 */
const bonus = (name: string): SchemeBody => ({
  ...{ name, template: 'blank', audience: { ...emptyAudience, everyone: true }, payout: 'monthly' },
  ...{ parts: [newRulePart('per_event', '2026-01', [])], summary: '' },
})

test('nobody saves over a colleague, or publishes what they have not seen', async () => {
  const { rpc } = company.as('ayesha')
  const { id, rev } = await rpc('inc.scheme.save', '', bonus('Bonus'))
  await rpc('inc.scheme.save', id, bonus('Theirs'), rev)
  // The save above moved the record on, so the first rev no longer fits.
  expect(await outcome(rpc('inc.scheme.save', id, bonus('Mine'), rev))).toBe('stale')
  const { thisMonth = '' } = (await rpc('inc.schemes')).options ?? {}
  expect(await outcome(rpc('inc.scheme.publish', id, thisMonth, '', rev))).toBe('stale')

  const seen = await rpc('inc.scheme.get', id)
  expect(seen.data.name).toBe('Theirs')
  await rpc('inc.scheme.publish', id, thisMonth, '', seen.rev)
  expect(await rpc('inc.scheme.get', id)).toMatchObject({ status: 'Active', version: 1, hasDraft: false })
})

test('whom a scheme is for can be switched on with it, but nobody by themselves', async () => {
  const { rpc } = company.as('ayesha')
  const { id, rev } = await rpc('inc.scheme.save', '', bonus('Referrals'))
  const { options } = await rpc('inc.schemes')
  // Read before publishing, which switches these people on. The caller is never marked as off
  // here, so the list leaves her out.
  const off = (options?.people ?? []).flatMap(person => (person.isOff ? person.id : []))
  await rpc('inc.scheme.publish', id, options?.thisMonth ?? '', '', rev, true)
  const { people } = await rpc('inc.eligibility')
  expect(people.flatMap(person => (person.eligible ? person.id : []))).toEqual(off)
  expect(people.filter(({ eligible }) => !eligible)).toMatchObject([{ you: true }])
  expect((await company.as('rafi').rpc('notify.list')).items[0]?.text).toMatch(/^“Referrals” starts in/)
})
