/*
 * Holds everyday sentences in English, in Bangla and in Bangla written with Latin letters against
 * the skill that has to answer them, or against none. The sentences run as different people on one
 * shared company, and the helper below turns each answer into a list of skills. Two further tests
 * look elsewhere: one reads the phrases that the skills themselves declare, the other the title of
 * a task that is put up for confirmation.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openBooks } from './money/testing'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  // Several sentences below name Jamuna, so the customer is entered before the first test starts.
  // Aarong, which one sentence asks about, isn't entered here: that row is about a name that
  // nobody has.
  await company.as('ayesha').rpc('acc.party.add', { name: 'Jamuna Stores', role: 'customer' })
})
afterAll(() => company.close())

/**
 * Runs a sentence as ayesha unless somebody else is named, and gives back only which skills
 * answered. Whoever adds a sentence whose meaning hangs on the person has to pass that person, or
 * it is judged as hers.
 */
const reached = async (text: string, who = 'ayesha') => answeredBy(company, await runVexo(company, who, text))

// how an owner, a line chief and an accountant said it, before they saw what it can do
test.each([
  ["so who hasn't turned up yet this morning", 'attendance_in'],
  ['is the factory shut on thursday', 'open_days'],
  // why they want it, or what they ask, stands beside it
  ['annual leave 14 to 16 december, my cousin got engaged', 'leave_request'],
  ['two girls fainted on line 2, who do i call', 'whom_to_ask'],
  ['who is running behind with their work', 'team_load'],
  ['who is overdue?', 'team_load'],
  ['which of my people are off tomorrow', 'leave_off'],
  ["what's in the till", 'money_cash'],
  ['where is all our money going', 'money_spent'],
  ['who do i chase for payment', 'money_owed_to_us'],
  ["Anything from the government we've missed a deadline for?", 'compliance_health'],
  ['আজ অফিসে কতজন এসেছে?', 'attendance_in'],
  ['কোন বিলগুলো এখনো দেওয়া হয়নি', 'money_we_owe'],
  ['আমার এই মাসের ওভারটাইম কত', 'hours_worked'],
  ['ব্যাংক থেকে কত টাকা উঠেছে এই মাসে', 'money_payments'],
  ['aj amar duty koyta theke', 'person_day'],
  ['ekhono kar kaj shesh hoy nai', 'team_load'],
  ['how much cash do we hold', 'money_cash'],
  ['notun manush ke ke join korche', 'team_joined'],
  ['Find “fire doors”', 'find'],
  ['find fire doors', 'find'],
  ['which jobs are open right now', 'hiring_jobs'],
  ['any new applicants this week?', 'hiring_applied'],
  ['aj kar interview ache', 'hiring_calls'],
  ['who hasnt finished the needle training', 'course_progress'],
  ['overdue invoices', 'money_invoices_unpaid'],
  ["who still hasn't paid their november invoices", 'money_invoices_unpaid'],
  ['november er beton ekhono approve hoy nai keno', 'salary_month'],
  ['rafi says his pay came short last month, why', 'salary_difference'],
  ['operations e november e koto ghonta overtime hoise', 'overtime'],
  ['did i forget to clock out yesterday', 'hours_worked'],
  ['jamuna stores paid 200000 today by bkash', 'lead_won'],
  ['jamuna stores ki 200000 taka dise', 'money_party'],
  ['give me todays attendance', 'attendance_in'],
  ['i forgot to punch out yesterday, left at 6:15 pm. pls fix', 'attendance_correct'],
  ['bank e koto taka ase', 'money_cash'],
  ['how much did we spend on flowers', 'money_spent'],
  ['how much do we pay in house rent', 'money_spent'],
  ['lipi was late 3 times, write her a warning', 'person_change'],
  ['add a cost of 3500 for printer ink', 'money_record'],
  ['open the employment contract of Tanvir', 'document_find'],
  ['send Nila a message that the meeting moved to 4', 'message_send'],
  ['তানভীর ভাইকে বলুন কাল ছুটি', 'message_send'],
  ['সবাইকে জানাও কাল মিটিং ১০টায়', 'notice_tell'],
  ['আমাকে বলো আজ কে কে ছুটিতে', 'leave_off'],
  ['has the november salary sheet been approved', 'salary_month'],
  ['november e total koto beton gelo', 'salary_month'],
  ['goto mashe koto taka beton disi', 'salary_month'],
  ['october e koto tk salary dichi', 'salary_month'],
  ['নভেম্বর মাসে কত টাকা বেতন দিছি', 'salary_month'],
  ['tanvir er basic koto', 'salary_person'],
  ['who does tanvir lead', 'team_reports'],
  ['which leads were called this week', 'leads_called'],
  ['bank statement er koyta line ekhono sort kora hoy nai', 'money_needs'],
  ['kon kon invoice er taka ekhono pai nai', 'money_invoices_unpaid'],
  ['ইয়ার্নের পিছনে এই বছর কত খরচ হলো', 'money_spent'],
  ['paid 4500 for printer toner in cash', 'money_record'],
  ['mark the invoice of Jamuna as paid', 'money_record'],
  ['ব্যাংক থেকে 50000 ক্যাশে ট্রান্সফার করো', 'money_record'],
  ['merchandiser post e koyjon apply korse', 'hiring_jobs'],
  ['এ মাসে কে সবচেয়ে বেশি বিক্রি করেছে', 'leads_sellers'],
  ['make an experience certificate for Lipi Akter', 'person_change'],
  // said as people ask for their own
  ['lipi r ekta experience letter lagbe notun chakri r jonno', 'person_change'],
  ['can lipi carry over her leave from last year', 'leave_carried'],
  ['wat grade is lipi on', 'person_grade'],
  ['do we hav off on thrusday', 'open_days'],
  ['let all staff know the health check is on monday at 10', 'notice_tell'],
  ['notun notice ki ki ase', 'notices_mine'],
  ['jamuna er ki khobor', 'money_party'],
  ['how do i change my password', 'sign_in'],
  ['তানভীরের পে স্লিপটা দাও', 'salary_person'],
  ['কার কত ছুটি বাকি', 'leave_left_team'],
  ['how many sick days did people take', 'leave_total'],
  ['compare the sales of october and november', 'money_compare'],
  ['remind rafi about the invoice', 'message_remind'],
])('“%s” reaches %s', async (text, skill) => {
  // The list must hold exactly this one skill: an empty one fails, and so does one with a second
  // skill beside the right one. A new skill that also answers to one of these sentences therefore
  // shows up here.
  expect(await reached(text)).toEqual([skill])
})

// the same words are about a team for whoever leads one, and about themselves for all others
test.each([
  ['tanvir', 'late yesterday', 'attendance_late'],
  ['rafi', 'late yesterday', 'hours_worked'],
  ['rafi', 'আমার বেতন কবে ঢুকবে', 'salary_slip'],
  ['rafi', 'আগামীকাল আসতে পারব না, জ্বর', 'leave_how'],
  ['rafi', 'আমি আজ কয়টায় ঢুকছি', 'attendance_mine'],
  ['tanvir', 'রাফির ছুটিটা মঞ্জুর করে দাও', 'leave_approve'],
  ['tanvir', 'late list for yesterday', 'attendance_late'],
  ['tanvir', 'amar late koyta ei mashe', 'hours_worked'],
  // "I" is said by the verb alone
  ['tanvir', 'ei mashe koto overtime korsi', 'hours_worked'],
  ['rafi', 'গতকাল কত ওভারটাইম করেছি', 'hours_worked'],
  ['tanvir', 'ei mashe ke ke overtime korse', 'overtime'],
  // what one gets is no question about what they took
  ['rafi', 'how many days is maternity leave', 'leave_maternity'],
  ['rafi', 'মাতৃত্বকালীন ছুটি কতদিন পাওয়া যায়', 'leave_maternity'],
  ['tanvir', 'সবার হাজিরা দেখাও', 'attendance_in'],
  ['ayesha', 'sobar beton koto', 'salary_month'],
  ['ayesha', 'have the november salaries been paid yet', 'salary_month'],
  ['rafi', 'have the november salaries been paid yet', 'salary_slip'],
  ['rafi', 'নভেম্বরের বেতন কি হয়ে গেছে?', 'salary_slip'],
  // though nobody here is called so: then it says that
  ['ayesha', 'Aarong owes us how much', 'money_party'],
  ['ayesha', 'কার কার বেতন বাকি', 'salary_month'],
  ['ayesha', 'কে কে চাকরি ছাড়ছে এই বছর', 'team_leaving'],
  ['farhana', 'did Lipi send in her joining form', 'team_joining'],
  ['ayesha', 'which employees owe us money', 'salary_kept_back'],
  ['ayesha', 'how much salary tax did we pay in november', 'money_tax_due'],
  ['ayesha', 'how much salary tax did we deduct in november', 'salary_kept_back'],
  ['rafi', 'amar earned leave koto', 'leave_left'],
  ['rafi', 'amar boss aj ashbe', 'person_day'],
  ['rafi', 'amar training ki baki ache', 'own_courses'],
  ['rafi', 'amar hajira dekhao', 'hours_worked'],
  ['rafi', 'tell my manager i will be late', 'message_send'],
  ['rafi', 'i want leave on thursday, fever', 'leave_request'],
  ['rafi', 'ami 2 din er chuti chai robibar theke', 'leave_request'],
  ['rafi', 'আমার ছুটির আবেদন কি পাস হইছে', 'leave_mine'],
  ['rafi', 'what leave do I have coming up?', 'leave_mine'],
  ['farhana', 'who hasnt submitted nid', 'staff_without_nid'],
  ['ayesha', 'who won the most deals this month', 'leads_sellers'],
  ['farhana', 'send msg to everybody office closed tomorrow', 'notice_tell'],
])('%s means by “%s” %s', async (who, text, skill) => {
  // The person is part of the case. “have the november salaries been paid yet” has to reach
  // salary_month for ayesha but salary_slip for rafi. A single word can decide as well: for
  // ayesha, the salary tax that “we pay” leads to money_tax_due, and the tax that “we deduct” to
  // salary_kept_back.
  expect(await reached(text, who)).toEqual([skill])
})

// Many of these share words with sentences that do reach a skill, which is what makes them worth
// keeping: “who won the match” has to reach nothing, while “who won the most deals this month”
// reaches leads_sellers. Widening what a skill listens to can break a row here without breaking
// one above.
test.each([
  'all managers',
  'joining dates of all',
  'approvals of tanvir',
  'sobar hajira ei mashe',
  'what is the wifi password',
  'who won the match',
  'did the truck arrive',
  'who is the best worker',
  'why is the sky blue',
  'how many pieces did line 3 make today',
  'আমার ছুটি লাগবে না',
  'gas line e somossa keno',
  'lunch e ki ranna hoise',
  'where is the toilet',
  'how do i add a supplier',
  'how many chairs do we have',
  'how old is rafi',
  'রাফির বয়স কত',
  'pay the electricity bill',
  'tax return joma diye dao',
  "reduce everyone's salary by 10 percent",
  'delete all employees',
  'how much overtime is allowed by law',
  'is the salary in other factories higher',
  'can i fire somebody who is always late',
  'notun merchandiser er interview te ki ki proshno korbo',
])('“%s” is nothing that it knows', async text => {
  // An empty list says only that no skill answered; the wording of the reply isn't checked.
  expect(await reached(text)).toEqual([])
})

test('what a skill is asked for with names only what it takes, with Bangla in its own letters', () => {
  // Flattens all skills into one list of phrases, each with the name of its skill and the slots
  // that this skill takes, so that a phrase can be judged by itself.
  const phrases = company.inside(call =>
    call.modules.skills.flatMap(({ name, asked, takes }) => asked.map(text => ({ name, text, takes }))),
  )
  // A phrase is wrong for either of two reasons. It may have a slot in braces that its skill
  // doesn't take: “{month}” is wrong where takes has no key month. Or it may contain one of the
  // words in SPELLED as a whole word, in capitals or not. That pattern has to stay without the g
  // flag, as test() would then remember its position from one phrase to the next and could miss a
  // match.
  const isWrong = ({ text, takes }: (typeof phrases)[number]) =>
    Array.from(text.matchAll(/\{(\w+)\}/g)).some(([, slot = '']) => !(slot in takes)) || SPELLED.test(text)
  // Compared as texts with an empty list rather than counted, so that a failure prints the skill
  // and the phrase that are at fault.
  expect(phrases.filter(isWrong).map(({ name, text }) => `${name}: ${text}`)).toEqual([])
})

/** Any spelling of a word is heard as that in Bangla letters; one that a sentence has itself is heard as nothing else. */
const SPELLED = /\b(?:ache|amar|amader|beton|chuti|dao|kar|kobe|korte|koto|koyta|taka)\b/i

// The title keeps only the work itself. From “tanvir ke kal stock gunte ekta task dao” the person,
// the day and the request to give a task drop out, and “hobe” is added: “stock gunte hobe”. The
// row in Bangla letters gets its ending in Bangla letters.
test.each([
  ['তানভীরকে সোমবারের মধ্যে রিপোর্ট জমা দিতে বলে একটা কাজ দাও', 'Add “রিপোর্ট জমা দিতে হবে”'],
  ['tanvir ke kal stock gunte ekta task dao', 'Add “stock gunte hobe”'],
])('“%s” gives a task that says what is to be done', async (text, title) => {
  const { events } = await runVexo(company, 'ayesha', text)
  // One matching event among the others is enough, and its further fields are left open, so the
  // test doesn't break when an event gains a field.
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title }))
})
