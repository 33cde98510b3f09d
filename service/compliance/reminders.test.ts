/*
 * Checks at what hour the daily reminders come and whom they reach. The tests move the clock of a
 * company opened for them and then read the notices that each person has, so they cover the job,
 * its timing and its wording together.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { outcome } from '../testing'
import { type FilingCompany, openFilingCompany } from './testing'

/**
 * Opened afresh before each test, so moved clocks and added tasks don't carry over.
 */
let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

test('reminders come at the hour that was chosen, which is a whole one', async () => {
  const { tanvir } = company.ids
  company.allow(tanvir, 'see_all')
  await company.addTask({ owner: tanvir, due: '2026-12-02' })
  const save = (reminderHour: string) =>
    outcome(company.owner.rpc('legacy:apiKxCompanySave', { reminderHour }))
  // Each of these fails to be a whole hour from 0 to 23: a half, a blank, one past the last hour,
  // and a word.
  for (const hour of ['10.5', '', '24', 'ten']) expect(await save(hour)).toBe('error')
  expect(await save('18')).toBeNull()
  const reminders = async () =>
    (await company.as('tanvir').rpc('notify.list', 50)).items.filter(({ text }) => text.startsWith('Due'))
  // it's ten in the morning
  await company.pass({ hours: 7 })
  // Seven hours after ten it is 17:00, one short of the chosen hour.
  expect(await reminders()).toEqual([])
  await company.pass({ hours: 1 })
  expect(await reminders()).toHaveLength(1)
})

test('of what nobody has, the owners of the company hear', async () => {
  const { tanvir } = company.ids
  company.allow(tanvir, 'see_all')
  await company.addTask({ t: 'Renew the fire licence', due: '2026-12-03' })
  await company.addTask({ t: 'Renew the lease', owner: tanvir, due: '2026-12-03' })
  // A day later both tasks are due tomorrow, one of the days on which a reminder goes out.
  await company.pass({ hours: 24 })
  const toldTo = async (who: string) =>
    (await company.as(who).rpc('notify.list', 50)).items
      .map(({ text }) => text)
      .find(text => text.startsWith('Due soon'))
  expect(await toldTo('ayesha')).toMatch(/with nobody to do it: .*fire licence/)
  // The whole text is compared, which also proves that he isn't told of the fire licence that
  // nobody has.
  expect(await toldTo('tanvir')).toBe('Due soon: “Renew the lease” (tomorrow).')

  // nobody who deleted their account does it, though they work on
  await company.addTask({ t: 'File the VAT return', owner: tanvir, due: '2026-12-04' })
  await company.as('tanvir').rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  // It is again the day before the due day, but the task now counts as having nobody, although he
  // is still its owner.
  await company.pass({ hours: 24 })
  expect(await toldTo('ayesha')).toMatch(/with nobody to do it: .*VAT return/)
  // After the month has passed, his name must be gone from the tasks themselves too.
  await company.pass({ days: 30 })
  const { tasks } = await company.boot('ayesha')
  expect(tasks.map(({ owner }) => owner)).not.toContain(tanvir)
})
