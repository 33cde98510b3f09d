/*
 * Asks the assistant's general skills as different people of one staffed company and checks the
 * text and links they give. The company is opened once for all tests, which is enough as they only
 * ask. Who asks matters: Rafi is refused pages that Ayesha can open.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test('what is found leads to it', async () => {
  const found = await trySkill(company, 'rafi', 'find', { words: 'lipi' })
  // The text links to a short key, `people:1`, and `links` says which page and record that key
  // stands for.
  expect(found).toMatchObject({ found: '1 record', text: '**People**\n- [Lipi Akter](people:1)' })
  expect(found?.links).toEqual({ 'people:1': { page: 'people.profile', params: { id: company.ids.lipi } } })
  // `found` is left out when there is nothing, and not set to 0 records.
  expect(await trySkill(company, 'rafi', 'find', { words: 'nothing like it' })).not.toHaveProperty('found')
})

test.each([
  ['rafi', 'time.leave', 'Here it is: [Leave](time:1)'],
  ['rafi', 'access', "You don't have access to Roles and access. Ask an owner if you need it."],
  ['rafi', 'money.home', "don't have access to Money"],
  // their own courses are as near as they get to everybody's
  ['rafi', 'training.courses', 'What is yours stands on the page [My learning](training:1).'],
  ['ayesha', 'access', 'Here it is: [Roles and access](access:1)'],
])('%s opens %s', async (who, page, text) => {
  expect(await trySkill(company, who, 'open_page', { page })).toMatchObject({
    text: expect.stringContaining(text),
  })
})

test.each([
  ['ayesha', 'docs.sent', 'That is on the page [Company documents](docs:1).'],
  ['rafi', 'appearance', 'Light and dark are under Appearance'],
])('%s hears where %s is', async (who, thing, text) => {
  expect((await trySkill(company, who, 'where_done', { thing }))?.text).toContain(text)
})

test('a budget is on no page, whatever it is for', async () => {
  // The page of projects is named as well, and the budget has to win over it.
  const values = { thing: 'projects.list', budget: 'budget' }
  expect((await trySkill(company, 'ayesha', 'where_done', values))?.text).toMatch(/^VexoKX keeps no budgets/)
})

test('what was attached is told of as far as it is known', async () => {
  // The words “in 2 days” hold because the company's today is 1 December 2026.
  const record = {
    source: 'projects',
    id: 'i1',
    title: 'Paint the wall',
    due: '2026-12-03',
    status: 'In progress',
  }
  expect(await trySkill(company, 'rafi', 'about_record', { record })).toMatchObject({
    text: '[Paint the wall](projects:1): it is in progress, due Thu 3 Dec 2026 (in 2 days).',
  })
})

test.each([
  ['Lipi Akter', '[Lipi Akter](people:1)'],
  ['Whoever comes late tells their line leader before the shift begins.', "can't explain a text"],
])('a selected text leads to the record that it names: %s', async (text, told) => {
  // The second text has 67 characters, short enough to be searched for like a name; it finds no
  // record, and only then comes the answer that a text can't be explained.
  const record = { source: 'screen', id: '', title: `“${text}”`, what: 'text on screen', text }
  expect((await trySkill(company, 'rafi', 'about_record', { record }))?.text).toContain(told)
})
