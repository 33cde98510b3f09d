/*
 * Puts sentences as people type them, in English, in Bangla letters and in Bangla spelt with Latin
 * ones, to one staffed company and checks what answers. Most tests go through reached, which runs
 * a question and hands back the skills that answered along with the thread. Follow-up tests pass
 * that thread on, so that a short second question can lean on the first. Two tests skip the run
 * and call the hears function of the skills directly.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'

/**
 * Opened once for the whole file, so whoever a test adds is still there in the tests after it.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Rubel Mia', email: 'rubel@meghna.test', role: 'member' })
})
afterAll(() => company.close())

/**
 * Asks as the same person each time. Without a thread the key is left out altogether, as spreading
 * undefined adds nothing.
 */
async function reached(text: string, thread?: string) {
  const run = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
  return { skills: answeredBy(company, run), thread: run.thread }
}

// what operators, line chiefs and People admins type on their phones
test.each([
  ['amar late koyta', 'hours_worked'],
  ['ei mashe ami koy din late korsi', 'hours_worked'],
  ['ami aj koto ghonta kaj korsi', 'hours_worked'],
  ['আমার ছুটি কয়দিন বাকি আছে', 'leave_left'],
  ['chuti lagbe dui din', 'leave_request'],
  ['pet betha, aj chuti chai', 'leave_request'],
  ['amar chutir ki khobor', 'leave_mine'],
  ['amar team e aj ke chutite', 'leave_off'],
  ['rubel aj eshece?', 'person_day'],
  ['rubel bhai er number ta den', 'person_contact'],
  ['rubel er join date kobe', 'person_position'],
  ['ami out korte bhule gesi kalke', 'attendance_correct'],
  ['aj koyjon late', 'attendance_late'],
  ['how many were late this month', 'attendance_late'],
  ['aj koto jon present', 'attendance_in'],
  ['koto jon kormi ache', 'team_by_department'],
  ['amar kache ki ki approve korar ache', 'approvals_waiting'],
  ['নতুন কোনো নোটিশ আছে?', 'notices_mine'],
  ['notice dao: kal canteen bondho', 'notice_tell'],
  ['amake ke message dise', 'chat_catch_up'],
  ['rubel bhai ke bolo ami late hobo', 'message_send'],
  ['amar appointment letter koi', 'document_find'],
  ['kar kagoj er meyad shesh hocche', 'documents_expiring'],
  ['ajke ami koytay dhuksi', 'hours_worked'],
  ['agamikal amar duty ache?', 'person_day'],
  ['shukrobar ki office bondho', 'open_days'],
  ['rubel out dite bhule gese', 'attendance_correct_theirs'],
  ['chuti cancel korte chai', 'leave_withdraw'],
  ['আজ কয়জন ছুটিতে আছে', 'leave_off'],
  ['amar beton koto', 'salary_slip'],
  ['amake ekta salary certificate den', 'letter_request'],
  ['rubel er contract ta koi', 'document_find'],
  ['amar bkash number change korbo kivabe', 'own_details'],
  ['koyjon chakri charse ei bochor', 'people_moves'],
  ['mohila kormi koyjon', 'people_mix'],
  ['কে কে এখনও নোটিশ পড়েনি', 'notices_unread'],
  ['ঈদের ছুটি কয়দিন', 'holidays'],
  ['rubel er chuti kobe', 'leave_taken'],
  ['rubel ki chutite', 'person_day'],
  ['ami kar under e', 'person_manager'],
  ['goto mashe amar team koto ghonta kaj korse', 'team_hours'],
  ['probation e ke ke', 'probation_ends'],
  ['ammur osukh, kal chuti lagbe', 'leave_request'],
  ['sewing e koto jon ache', 'team_of_department'],
  ['ekhono ke ashe nai', 'attendance_in'],
  ['আমার বেতন স্লিপ দেখতে চাই', 'salary_slip'],
  ['agami soptahe ke ke chuti nibe', 'leave_off'],
  ['jader probation shesh hobe', 'probation_ends'],
  ['rubel aj koytay ashche', 'person_day'],
  ['ami ei bochor koto din chuti nisi', 'leave_taken'],
  ['amar thikana change korte hobe', 'own_details'],
  ['amar address bodlabo kivabe', 'own_details'],
  ['goto mase ke sobcheye beshi chuti nise', 'leave_most'],
  ['did we hire last year', 'people_moves'],
  ['who left early yesterday', 'attendance_early'],
])('“%s” reaches %s', async (text, skill) => {
  // The whole list is compared, so a second skill that answers beside the right one fails the test
  // too.
  expect((await reached(text)).skills).toEqual([skill])
})

// the word for yesterday is that for tomorrow
test.each([
  ['kal koyjon eseche', '30 Nov'],
  ['kal ke ke aseni', '30 Nov'],
  ['কাল কে কে আসেনি', '30 Nov'],
  ['kal ke ke late', '30 Nov'],
  ['gato porshu koyjon eseche', '29 Nov'],
  ['kal ke ke absent thakbe', '2 Dec'],
  ['who is absent on 3 january', '3 Jan 2027'],
  ['how many people worked yesterday', '30 Nov'],
])('“%s” asks about %s', async (text, day) => {
  // The expected days put today at 1 December 2026. “kal” is then 30 Nov beside a past verb such
  // as “eseche” and 2 Dec beside the future “thakbe”, while “gato porshu” goes two days back to 29
  // Nov. A bare “3 january” has to land in the coming year.
  expect((await runVexo(company, 'ayesha', text)).reply.text).toContain(day)
})

test('who is named but unknown is nobody else', async () => {
  const { reply } = await runVexo(company, 'ayesha', 'hasina apa koy ghonta kaj korse ei soptahe')
  // A reply that asks nothing back gives undefined here, which fails as well.
  expect(reply.ask?.questions[0]?.question).toContain('hasina')
  expect((await reached('sumi aj keno ashe nai')).skills).toEqual([])
})

// the words sound or begin like others
test.each([
  'kaium ke bolo je ami aschi',
  'তুমি কেমন কাজ করো',
  // tells, asks or doesn't want it
  'chuti lagbe na',
  'আমার ছুটি লাগবে না',
  'jor, aj chuti lagbe na',
  'rubel bolse, aj chuti lagbe',
  'amake salary certificate den nai keno',
  'rubel er chuti approve korsi',
  'chuti cancel hoise',
  'sobaike janao hoise',
  'রুবেলকে জানাও নি কেন',
  'rubel ke message dao nai',
])('“%s” is taken for nothing else', async text => {
  // No skill may run at all; what the reply says instead is left open.
  expect((await reached(text)).skills).toEqual([])
})

test.each([
  'বেতন',
  'who is sick',
  'who hasn’t paid',
  'who hasn’t been paid',
  'eid kobe',
  'summarise this chat',
  'how many operators do we have',
  'who is on G3',
])('what follows “%s” in Bangla letters belongs to the question', text => {
  // Names the skills that take a sentence as theirs, without running them. A skill that has no
  // hears counts as not hearing.
  const hearing = (said: string) =>
    company.inside(call => call.modules.skills.filter(({ hears }) => hears?.(said)).map(({ name }) => name))
  // The phrase alone must be heard by some skill, or the empty list expected next would prove
  // nothing about the words added to it.
  expect(hearing(text)).not.toEqual([])
  expect(hearing(`${text} নিয়ে কার কথা বলার ছিল`)).toEqual([])
})

test('a department in the next question takes the place of the last', async () => {
  company.add({ name: 'Mahmud Hasan', role: 'member', jobTitle: 'Sales manager' })
  // Both follow-ups go into this thread, so the Bangla one comes after the English one. Neither
  // says anything of pay, which has to come from the first question. Only the skill is compared,
  // not the department that it was asked for.
  const { skills, thread } = await reached('what do we pay production')
  expect(skills).toEqual(['salary_all'])
  expect((await reached('and sales?', thread)).skills).toEqual(['salary_all'])
  expect((await reached('আর সেলসের?', thread)).skills).toEqual(['salary_all'])
})

// each goes on with what was just told
test.each([
  ['which filings are due this week', 'which of them are already late?', 'filings_due'],
  ['how much leave do i have left', 'r osusthotar chuti?', 'leave_left'],
  ['how much leave do i have left', 'eta ki porer bochor jabe', 'leave_carried'],
  ['which licences expire soon', 'এগুলোর দায়িত্বে কে', 'documents_expiring'],
])('after “%s”, “%s” reaches %s', async (first, next, skill) => {
  const { thread } = await reached(first)
  // The second sentence names its subject loosely or not at all, so the thread has to supply it.
  expect((await reached(next, thread)).skills).toEqual([skill])
})

test('two questions about one day that only both together tell are answered for it', async () => {
  const { reply } = await runVexo(company, 'ayesha', 'rubel kal kokhon asche r kokhon geche')
  expect(reply.text).toContain('30 Nov')
  // Checked besides 30 Nov because a reply that took the two halves for different days would
  // contain both dates.
  expect(reply.text).not.toContain('2 Dec')
})

test('what is held against another time is looked up for both', async () => {
  const { skills, thread } = await reached('how many were late this week')
  expect(skills).toEqual(['attendance_late'])
  // All of these continue the same thread, and some don't repeat what is being counted. Two skills
  // in one run stand for the two times held against each other.
  for (const text of [
    'more than last week?',
    'গত সপ্তাহের চেয়ে বেশি?',
    'is overtime higher than last month',
    'are more people absent today than yesterday',
    'late goto soptaher cheye kom?',
  ])
    expect((await reached(text, thread)).skills).toHaveLength(2)
  // “more than” is followed by a number of times here, not by another period, so one skill is
  // enough.
  expect((await reached('who was late more than three times last month')).skills).toEqual([
    'attendance_problems',
  ])
})

test.each([
  ['Average operator salary', 'operator'],
  ['average sewing operator pay', 'sewing operator'],
  ['operator er gor beton koto', 'operator'],
  ['average salary', undefined],
])('“%s” is asked of %s', (text, job) => {
  const pay = company.inside(call => call.modules.skills.find(({ name }) => name === 'salary_all'))
  // The job is expected as it was typed, with “sewing” kept and the Bangla ending “er” left off.
  // The rows that name a job also show that the skill is there, since a missing one would give
  // undefined like the last row.
  expect(pay?.hears?.(text)?.department).toBe(job)
})
