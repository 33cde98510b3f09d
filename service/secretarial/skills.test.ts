import { expect, test } from 'vitest'
import { People } from '../people'
import { openStaffedCompany, trySkill } from '../testing'

test('the company book answers who leads and owns the company, to who keeps it', async () => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  const answer = async (name: string, values = {}, who = 'ayesha') =>
    (await trySkill(company, who, name, values))?.text ?? ''
  expect(await answer('company_directors')).toContain('Nobody is recorded as a director yet')
  await owner.rpc('cosec.settings.save', { nominal: 10 })
  for (const [name, shares] of Object.entries({ 'Rahim Uddin': 60_000, 'Abdur Rahman': 40_000 })) {
    const { id: holderId } = await owner.rpc('cosec.person.save', { name })
    const holding = { holderId, shares, on: '2020-01-05', subscriber: true, money: 'received' } as const
    await owner.rpc('cosec.setup.holding', holding)
    if (shares > 50_000)
      await owner.rpc('cosec.setup.office', { holderId, role: 'director', from: '2020-01-05' })
  }
  expect(await answer('company_directors')).toMatch(
    /1 director.*\n- \*\*Rahim Uddin\*\*: Director, since 5 Jan 2020, 60% of the shares$/s,
  )
  expect(await answer('company_shares', { holder: 'rahim' })).toContain(
    '**60,000 shares** of 1,00,000 issued',
  )
  expect(await answer('company_shares', { holder: 'Karim' })).toMatch(
    /^I can't find “Karim”[\s\S]+2 shareholders/,
  )
  expect(await answer('company_shares')).toContain('- **Abdur Rahman**: 40,000')

  // not offered to those who may not read it
  expect(await answer('company_shares', {}, 'rafi')).toBe('')
  company.inside(call => call.records(People).change(company.ids.lipi, { compliance: ['records'] }))
  expect(await answer('company_shares', {}, 'lipi')).toContain('not who is in its book')
  company.close()
})
