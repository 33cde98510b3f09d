/*
 * Checks through the staff's and a visitor's methods that a careers page keeps its earlier
 * addresses when it moves, and that a company can hold only so many.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany } from '../../testing'
import { openJob } from '../../testing-hiring'

test('the careers page moves without breaking what was shared, and hides its jobs', async () => {
  const company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const visitor = company.with({})
  const { title } = await openJob(company, company.ids.nila)
  // The link and the company's name are worked out for the view and aren't settings, so they are
  // taken off before the rest is sent back.
  const { url: _url, companyName: _name, ...site } = await rpc('hiring.careers.get')

  const moved = await rpc('hiring.careers.save', { ...site, slug: 'meghna-jobs', intro: 'Lunch is free.' })
  expect(moved.url).toMatch(/\/careers\/meghna-jobs$/)
  for (const slug of [site.slug, 'meghna-jobs'])
    expect(await visitor.rpc('cand.careers', slug)).toMatchObject({
      intro: 'Lunch is free.',
      jobs: [{ title }],
    })

  await rpc('hiring.careers.save', { ...site, slug: 'meghna-jobs', published: false })
  expect(await visitor.rpc('cand.careers', site.slug)).toMatchObject({ jobs: [] })
  await expect(rpc('hiring.careers.save', { ...site, slug: 'a/../b' })).rejects.toThrow('small letters')
  await expect(company.as('nila').rpc('hiring.careers.save', site)).rejects.toMatchObject({
    code: 'forbidden',
  })
  await company.close()
})

test('no company takes the addresses that others want', async () => {
  const company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const site = await rpc('hiring.careers.get')
  const move = (slug: string) => rpc('hiring.careers.save', { ...site, slug })
  // Ten new addresses fill the limit exactly, so the next new one is refused and must not be
  // claimed either.
  for (let place = 0; place < 10; place++) await move(`brand-${place}`)
  await expect(move('bkash')).rejects.toThrow('Choose one of them')
  expect(company.office.accounts.companyOfSite('bkash')).toBeUndefined()
  // Going back to an address the company already has adds none, so it works at the limit too.
  expect(await move('brand-3')).toMatchObject({ slug: 'brand-3' })
  company.close()
})
