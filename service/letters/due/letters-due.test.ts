/*
 * Tests how issued and withdrawn letters act on a probation's end and on the list of letters due.
 * Each test gets a freshly opened company, sets people up directly in the records, and then works
 * through the calls that the app itself uses. Both tests write letters in two steps, taking a
 * reference and sending with it, and keep that reference to withdraw the letter later.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * One line for each letter due, in the order of the list, so that a test compares template, person
 * and day at once.
 */
const due = async () =>
  (await company.as('ayesha').rpc('docs.suggest')).map(
    ({ template, person, due }) => `${template} ${person} ${due}`,
  )

test('a letter that extends a probation moves its end, until it is withdrawn', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  company.inside(call =>
    call.records(People).change(rafi, { jobTitle: 'Officer', probationEnd: '2026-12-01' }),
  )
  const extend = async (newEnd: string) => {
    const [taken] = await owner.rpc('docs.refs.take', 'probation-longer', 1)
    const { refs } = await owner.rpc('docs.send', {
      kind: 'letter',
      template: 'probation-longer',
      people: [{ personId: rafi, ref: taken?.ref ?? '' }],
      answers: { newEnd, goals: 'Fewer mistakes', helper: 'Your manager' },
      fills: {},
      signerId: 'me',
      seal: false,
      note: '',
      needsAck: false,
      notify: false,
    })
    return refs[0] ?? ''
  }
  // Withdraws one letter and answers the probation's end that is left.
  const endWithout = async (ref: string) => {
    await owner.rpc('docs.revoke', ref, 'We decided otherwise')
    return (await owner.rpc('people.get', rafi)).probationEnd
  }
  const first = await extend('2027-03-01')
  expect((await owner.rpc('people.get', rafi)).probationEnd).toBe('2027-03-01')
  // The new end is more than 30 days ahead, too far for a confirmation to be due.
  expect(await due()).toEqual([])

  // An earlier day than the one in force is refused, while the same day, as below, is accepted.
  await expect(extend('2027-01-01')).rejects.toThrow('until 1 Mar 2027 already')

  // written anew with the same day, and then until another one
  const second = await extend('2027-03-01')
  // The second letter names the same day, so withdrawing the first moves nothing.
  expect(await endWithout(first)).toBe('2027-03-01')
  const third = await extend('2027-06-01')
  expect(await endWithout(second)).toBe('2027-06-01')
  // With all three withdrawn, the end goes back to the day before any letter, not to that of the
  // second.
  expect(await endWithout(third)).toBe('2026-12-01')
  expect(await due()).toEqual(['confirmation Rafi Islam 2026-12-01'])
})

test('whoever starts, ends their probation or leaves is due a letter until they have it', async () => {
  const { rafi, lipi, nila } = company.ids
  company.inside(call => {
    const people = call.records(People)
    people.change(rafi, { jobTitle: 'Officer', probationEnd: '2026-12-20' })
    people.change(nila, { startDate: '2026-12-01', probationEnd: '2027-03-01' })
    people.change(lipi, { status: 'Leaving', lastDay: '2026-12-10' })
  })
  // Sorted by day. Somebody who leaves gets the two leaving letters and no others, and the
  // probation that ends in March is still too far off to be listed.
  expect(await due()).toEqual([
    'appointment Nila Das 2026-12-01',
    'experience Lipi Akter 2026-12-10',
    'release Lipi Akter 2026-12-10',
    'confirmation Rafi Islam 2026-12-20',
  ])
  expect(await outcome(company.as('tanvir').rpc('docs.suggest'))).toBe('forbidden')

  const issue = async (template: string, personId: string, answers: Record<string, string>) => {
    const [taken] = await company.as('ayesha').rpc('docs.refs.take', template, 1)
    const { refs } = await company.as('ayesha').rpc('docs.send', {
      kind: 'letter',
      template,
      people: [{ personId, ref: taken?.ref ?? '' }],
      answers,
      fills: {},
      signerId: 'me',
      seal: false,
      note: '',
      needsAck: false,
      notify: false,
    })
    return refs[0] ?? ''
  }
  const confirmation = await issue('confirmation', rafi, { effective: '2026-12-20' })
  expect((await due()).join()).not.toContain('Rafi')
  await company.as('ayesha').rpc('docs.revoke', confirmation, 'A wrong date')
  // Only letters with the status issued count, so a withdrawn one is due again.
  expect((await due()).join()).toContain('Rafi')

  company.inside(call => call.records(People).change(lipi, { jobTitle: 'Tailor', startDate: '2020-01-05' }))
  await issue('release', lipi, {
    lastDay: '2026-12-10',
    dues: 'Your final settlement has been paid in full.',
  })
  expect((await due()).join()).not.toContain('release')
  company.inside(call => call.records(People).change(lipi, { lastDay: '2026-12-15' }))
  // The release letter names the 10th as last day. Once that moves to the 15th, the letter no
  // longer matches and a new one is due.
  expect(await due()).toContain('release Lipi Akter 2026-12-15')
})
