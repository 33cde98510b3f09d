/*
 * Sends typed questions in English, Bengali and mixtures of them to one staffed company, and
 * checks which skills answered. The first group also checks how the reply begins or what it
 * contains. All cases share the company opened in `beforeAll`, and nothing is reset between them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'
import { openJob, someApplication } from './testing-hiring'

let company: StaffedCompany
// The job comes first because the application needs its id. Exactly one of each is made, and the
// expected “1 job” and “1 person” rest on that.
beforeAll(async () => {
  company = openStaffedCompany()
  const { id } = await openJob(company, company.ids.ayesha, { title: 'Driver' })
  await someApplication(company, id, { name: 'Karim Sheikh', email: 'karim@mail.test' })
})
afterAll(() => company.close())

test.each([
  ['কয়টা পদে এখন লোক নেওয়া হচ্ছে?', 'hiring_jobs', /^1 job is open/],
  ['how many positions are we hiring for?', 'hiring_jobs', /^1 job is open/],
  ['koyjon driver er interview stage e ache', 'hiring_calls', /^No interview is planned/],
  ['মোট কতজন আবেদন করেছে?', 'hiring_applied', /^\*\*1 person\*\* applied for the jobs that are open/],
  ['how many new applications do we have', 'hiring_applied', /in the last 7 days/],
  ['how many people applied this month', 'hiring_applied', /applied this month/],
])('“%s” names nothing with its counting words', async (text, skill, said) => {
  const answer = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, answer)).toEqual([skill])
  expect(answer.reply.text).toMatch(said)
})

// `toEqual` compares the whole list, so order and repeats count: the text with two holiday
// questions must be answered by `holidays` twice.
test.each([
  ['was the office closed on victory day?', ['holidays']],
  ['বিজয় দিবসে কি অফিস বন্ধ ছিল? সামনের ছুটি কবে', ['holidays', 'holidays']],
  ['when do we have to deposit the tax deducted from salaries', ['filing_day']],
  ['বেতন থেকে কাটা ট্যাক্স কবে জমা দিতে হবে', ['filing_day']],
  ['which deals r closing this month', ['leads_which']],
  ['new lead: Nordic Kids AB, contact Lena, wants 20k polo shirts', ['lead_add']],
])('“%s” is understood', async (text, skills) => {
  expect(answeredBy(company, await runVexo(company, 'ayesha', text))).toEqual(skills)
})
