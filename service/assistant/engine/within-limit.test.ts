/*
 * Checks which lines of an answer are left once a limit such as “over 1 lakh” is read from a
 * question. The table calls `withinLimit` straight on fixed answers with a fixed day, and
 * `undefined` is expected wherever the lines can't settle the question. The last tests send whole
 * questions through a company instead, which is opened once for all of them and closed at the end.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { withinLimit } from './within-limit'

/**
 * Ages are reckoned up to this day: PG-3 of 10 Oct 2026 is 117 days old, PG-2 is 56 and PG-1 is
 * 26, so “older than 60 days” keeps PG-3 alone.
 */
const TODAY = '2027-02-04'
const INVOICES = `3 invoices are unpaid: ৳5,35,800, **৳92,000** of it late.
- [PG-1](money:1), Nakshi: ৳3,38,100, of 9 Jan 2027
- [PG-2](money:2), Jamuna: ৳1,05,700, of 10 Dec 2026
- [PG-3](money:3), Jamuna: ৳92,000, of 10 Oct 2026 (late)
2 bank lines still wait.`
const LATE = `2 invoices are late:
- [PG-3](money:3), Jamuna: ৳92,000, 87 days late
- [PG-4](money:4), Jamuna: ৳12,000, 26 days late`
const TASKS = `**3 work items are late:**
- [PRO-1 Doors](projects:1): Mizanur, Sun 24 Jan
- [PRO-2 Hose](projects:2): Rubel, Tue 2 Feb`
const LEAVE = `- [Anika](people:1): 7 days of casual leave and 14 days of sick leave
- [Salma](people:2): 2 days of casual leave and 14 days of sick leave`
/**
 * Both ends of a leave count: 8 Feb – 9 Feb is 2 days, 11 Feb – 13 Feb is 3 and a single day is 1,
 * so “3 days or more” keeps Selina.
 */
const ASKED = `2 leave requests wait:
- [Babul](time:1): casual leave, 8 Feb – 9 Feb
- [Selina](time:2): casual leave, 11 Feb – 13 Feb
- [Priya](time:3): sick leave, Mon 15 Feb`
const CAME = `2 were late:
- [Sumi](people:1): 46m late, came at 8:46
- [Rubel](people:2): 1h 6m late, came at 9:06`
const TEAMS = '- Production: 13\n- People: 3'
/**
 * 70 lies between 61 and 90, so Nakshi's line can't be put on either side of it.
 */
const OWED = '- Nakshi: ৳3,95,600, some of it 61–90 days late\n- Jamuna: ৳3,38,100'

test.each([
  ['unpaid invoices over 1 lakh', INVOICES, 'PG-1 PG-2'],
  ['unpaid invoices between 1 lakh and 2 lakh', INVOICES, 'PG-2'],
  ['2 lakher beshi invoice konta baki', INVOICES, 'PG-1'],
  ['invoices of at most ৳92,000', INVOICES, 'PG-3'],
  ['invoices older than 60 days', INVOICES, 'PG-3'],
  ['which are overdue more then 30 days', LATE, 'PG-3'],
  ['tasks late by more than a week', TASKS, 'Doors'],
  ['৫ দিনের বেশি দেরি কোন কাজ', TASKS, 'Doors'],
  ['who has less than 20 days left', LEAVE, 'Salma'],
  ['leave requests of 3 days or more', ASKED, 'Selina'],
  ['who was late over an hour', CAME, 'Rubel'],
  ['departments with more than 5 people', TEAMS, 'Production'],
  // the day on which an invoice was sent isn't that from which it is late, and nobody's years are told
  ['invoices overdue for more than 30 days', INVOICES, undefined],
  ['who has more than 5 years of experience', TASKS, undefined],
  ['who is late by more than 70 days', OWED, undefined],
])('“%s” keeps those of which it is so', (text, told, kept) => {
  const names = withinLimit(told.normalize('NFKC'), { text: text.normalize('NFKC'), days: [] }, TODAY)
  // Takes the link text or plain name that opens each line; a code followed by a capital, as in
  // “PRO-1 Doors”, is taken along and then cut off.
  const listed = names
    ?.match(/(?<=^- \[?)(?:[A-Z]+-\d (?=[A-Z]))?[\w-]+/gm)
    ?.map(name => name.replace(/^PRO-\d /, ''))
  expect(listed?.join(' ')).toBe(kept)
})

test('what was beyond the end of a list counts, and a limit that leaves none says so', () => {
  const all = Array.from({ length: 30 }, (_, at) => `- Person ${at}: ${at} days`)
  const within = (text: string, told: string) => withinLimit(told, { text, days: [] }, TODAY)
  // The 30 lines are the whole list, and its end line stands for the 10 that a short answer would
  // hide. With “90 more” the two no longer agree.
  const told = [...all, '- and 10 more in Leave'].join('\n')
  expect(within('who has more than 27 days', told)).toBe(
    'More than 27 days: **2 of 30**.\n- Person 28: 28 days\n- Person 29: 29 days',
  )
  expect(within('who has more than 40 days', told)).toMatch(
    /^More than 40 days: \*\*none\*\* of these\.\n\n(?:- .+\n){20}- and 10 more/,
  )
  // only what was read can be kept to it
  expect(within('who has more than 27 days', [...all, '- and 90 more in Leave'].join('\n'))).toBeUndefined()
})

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Mita Das', role: 'member', startDate: '2026-11-20' })
})
afterAll(() => company.close())

test.each([
  ['who started in the last 60 days, with phone numbers', /Mita Das.*\n[\s\S]*(?:Numbers|Mobile|Email)/],
  ['when did our newest employee start and who is his boss?', /Mita Das.*20 Nov/],
  ["what is lipi's phone number and address", /Mobile[\s\S]*Address/],
])('“%s” is told with all of it', async (text, told) => {
  // Sent as Ayesha through the whole engine, since what matters here is that the second half of a
  // question is answered too.
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})
