/*
 * Checks that what people ask at work, in English, in Bangla and in Bangla written with Latin
 * letters, reaches the right skill. Most of it is one long table: each question goes to runVexo
 * without a thread, so nothing said before can help, and usedFor turns the steps of the trail back
 * into names of skills. The tests after it read the reply or the cards, where the skill alone
 * would not show whether names, days and counts were understood. They share one company, and no
 * card in here gets a yes; the test that moves the clock opens a company of its own.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  // Three questions of the table ask for her by name, about two letters and the day she joined, so
  // she has to be among the people before they run.
  company.add({ name: 'Hasina Banu', role: 'member' })
})
afterAll(() => company.close())

/** The names of the skills that were used, by what the trail calls them. */
async function usedFor(who: string, asked: Parameters<typeof runVexo>[2]) {
  // What is asked may be a bare text or an object with a task beside the text, as the “Ask Vexo”
  // test sends it; the type is taken from runVexo, so both fit.
  const { events } = await runVexo(company, who, asked)
  // The trail holds other events too, such as cards. An empty list in flatMap drops those, so that
  // only the labels of steps are left.
  const titles = events.flatMap(event => (event.t === 'step' ? event.label : []))
  // A step carries the title of a skill and not its name, so the names are found by going through
  // the skills of the modules. They come out in the order of the modules, not in that in which
  // they were used, and a skill that ran twice is listed once. A label that is no skill's title
  // falls away without a word, so a new step with a label of its own doesn't break the table,
  // while two skills with the same title would both be listed.
  return company.inside(call => [
    ...new Set(call.modules.skills.filter(({ title }) => titles.includes(title)).map(({ name }) => name)),
  ])
}

// Each row has who asks, the words, and the one skill that has to answer. Many rows stand beside a
// close neighbour that belongs elsewhere, so a rule that is widened for one may take another:
// “apply for leave” is a request, but “how do i apply for leave?” asks for the way; “is rafi
// working today” is about his day, “is rafi working on something?” about his work; “how many
// people in my team” counts the team, and with “are here today” after it the attendance. Run the
// whole table after any change to how words are matched.
test.each([
  ['tanvir', 'who was late this week', 'attendance_late'],
  ['ayesha', 'who earns most in operations', 'salary_all'],
  ['ayesha', 'lipi er work pattern ki', 'person_day'],
  ['tanvir', 'ami chutite thakle amar kaj ke dekhbe', 'stand_in'],
  ['ayesha', 'do we have enough cash for february', 'money_runway'],
  ['farhana', "hasina's increment letter koi", 'document_find'],
  ['farhana', 'হাসিনার প্রমোশন লেটার দেখাও', 'document_find'],
  ['tanvir', "who hasn't clocked in", 'attendance_in'],
  ['tanvir', 'how many from operations are in now?', 'attendance_in'],
  ['ayesha', 'anything thats stuck on me today? start with what cant wait', 'needs_me'],
  ['ayesha', 'is anything stuck with me?', 'approvals_waiting'],
  ['ayesha', 'did our money in the bank go up or down in the last three months', 'money_cash'],
  ['ayesha', 'did our bank charges go up', 'money_compare'],
  ['tanvir', 'what do i need to approve', 'approvals_waiting'],
  ['tanvir', 'any leave requests?', 'approvals_waiting'],
  ['tanvir', 'who works on sunday', 'on_duty'],
  ['tanvir', 'how many people in my team', 'team_reports'],
  ['tanvir', 'who did overtime this week', 'overtime'],
  ['farhana', 'whose probation or contract ends in january', 'documents_expiring'],
  ['farhana', 'who is on probation', 'probation_ends'],
  ['farhana', 'whose probation is over and still no confirmation letter', 'letters_due'],
  ['farhana', 'kar probation shesh kintu confirm hoy nai', 'letters_due'],
  ['farhana', 'which grades do we have', 'grades_list'],
  ['farhana', 'who works in finance', 'team_of_department'],
  ['farhana', 'Who works in Finance?', 'team_of_department'],
  ['farhana', 'operations team er lead ke', 'team_of_department'],
  ['farhana', "rafi's employee number?", 'person_contact'],
  ['rafi', 'how many working days did november have', 'open_days'],
  ['rafi', 'my hours this week', 'hours_worked'],
  ['rafi', 'was i late this month', 'hours_worked'],
  ['rafi', 'do i work tomorrow', 'person_day'],
  ['rafi', 'when is eid', 'holidays'],
  ['rafi', 'who is my manager', 'person_manager'],
  ['rafi', 'any messages for me?', 'chat_catch_up'],
  ['rafi', 'what is the notice about visitors', 'notice_read'],
  ['rafi', 'i need half a day off tomorrow', 'leave_request'],
  ['rafi', "do i need a doctor's paper for one day sick", 'leave_kinds'],
  ['rafi', 'ki ki kagoj lagbe', 'whom_to_ask'],
  ['tanvir', 'rafir chuti ta ki pass hoise', 'leave_taken'],
  ['tanvir', 'rafi wants sunday off for a wedding, who else is away that day?', 'leave_off'],
  ['tanvir', 'how many days was rafi absent last month', 'hours_worked'],
  ['tanvir', 'was rafi here yesterday', 'hours_worked'],
  ['tanvir', 'who is not here', 'attendance_in'],
  ['farhana', 'rafi ke 3 january casual leave dao', 'leave_record'],
  ['rafi', 'i forgot to check out yesterday', 'attendance_correct'],
  ['ayesha', "post a notice that the lift won't work tomorrow", 'notice_tell'],
  ['rafi', 'has tanvir seen my leave', 'leave_mine'],
  ['rafi', 'amar chuti ta ki tanvir bhai dekhse', 'leave_mine'],
  ['rafi', 'তানভীর ভাই কি আমার ছুটি দেখছে', 'leave_mine'],
  ['rafi', 'chuti nile ki hajira bonus kata jay', 'salary_slip'],
  ['rafi', 'amar koto din chuti baki', 'leave_left'],
  ['rafi', 'if i take tuesday off how much leave will i have after that', 'leave_left'],
  ['rafi', 'kalke amar hajira uthe nai keno, ami to ashchilam', 'attendance_mine'],
  ['rafi', 'can i work this friday and take another day off instead', 'shift_change'],
  ['rafi', 'kalke ke ke chutite', 'leave_off'],
  ['rafi', 'amar boss ke', 'person_manager'],
  // nobody's team leader
  ['ayesha', 'who are my leads?', 'leads_which'],
  ['ayesha', 'ei mashe beton dite total koto lagbe', 'salary_month'],
  ['ayesha', 'will we make the ship date', 'project_dates'],
  ['ayesha', 'নতুন একটা কাস্টমার পাইছি, নর্ডিক ট্রেডার্স, ফোন 01711223344, লিখে রাখো', 'lead_add'],
  ['rafi', 'beton kobe pabo', 'salary_slip'],
  ['rafi', 'ajke ki bar', 'what_day'],
  ['rafi', 'kalke check in korte bhule gechi', 'attendance_correct'],
  ['tanvir', 'ajke ke ke asheni', 'attendance_in'],
  ['tanvir', 'ki ki approve korte hobe', 'approvals_waiting'],
  ['tanvir', 'approve', 'approvals_waiting'],
  ['tanvir', 'amar lokjon er ke ke chuti chaise', 'approvals_waiting'],
  ['tanvir', 'rafi er chuti mongjur koro', 'leave_approve'],
  ['tanvir', 'rafi chutite thakle kaj ke korbe', 'stand_in'],
  ['tanvir', 'swap rafi and lipi on saturday', 'shift_change'],
  ['tanvir', 'who forgot to check out yesterday', 'attendance_no_out'],
  ['ayesha', 'make tanvir the manager of lipi', 'manager_change'],
  ['ayesha', 'why did rafi leave the company', 'person_leaving'],
  ['farhana', 'notun ke ke join korse', 'team_joined'],
  ['farhana', 'koto jon kaj kore', 'team_by_department'],
  ['ayesha', 'bank e koto taka ache', 'money_cash'],
  ['ayesha', 'kon kagojer meyad shesh', 'documents_expiring'],
  ['ayesha', 'how many were late yesterday', 'attendance_late'],
  ['ayesha', 'কতজন লোক আজ অনুপস্থিত?', 'attendance_late'],
  ['ayesha', 'how much do we owe suppliers', 'money_we_owe'],
  ['ayesha', 'which licences expire soon', 'documents_expiring'],
  ['ayesha', 'when does the fire licence run out', 'filing_day'],
  ['ayesha', 'গত মাসে মোট বেতন কত দেওয়া হয়েছে?', 'salary_month'],
  ['ayesha', 'নভেম্বরের বেতন কি দেওয়া হয়েছে?', 'salary_month'],
  ['ayesha', 'amader koto taka baki ache customer der kache', 'money_owed_to_us'],
  ['ayesha', 'how much tax did we withhold last month', 'money_tax_due'],
  ['ayesha', 'make an invoice', 'money_record'],
  ['ayesha', 'make an invoice to Jamuna Stores for 1200 shirts at 450 taka', 'money_record'],
  ['ayesha', 'jamuna stores er name 200 piece er invoice banan, 450 taka kore', 'money_record'],
  ['ayesha', 'which customers owe us', 'money_owed_to_us'],
  ['ayesha', 'how much rent do we pay', 'money_spent'],
  ['ayesha', 'summarise this week', 'company_week'],
  ['ayesha', 'set up money', 'open_page'],
  ['ayesha', 'how do i set up payroll?', 'open_page'],
  ['ayesha', 'where do i change our letterhead?', 'where_done'],
  ['ayesha', 'change the company address to Gazipur', 'where_done'],
  ['ayesha', 'how do we set the working week', 'open_page'],
  ['ayesha', 'show me the trial balance', 'money_report'],
  ['farhana', 'ছুটির আবেদন কয়টা বাকি আছে?', 'approvals_waiting'],
  ['farhana', 'which leave requests are pending', 'approvals_waiting'],
  ['farhana', 'how many holidays are there next year', 'holidays'],
  ['farhana', 'আগামী ছুটি কবে?', 'holidays'],
  ['farhana', 'rafi kobe join koreche', 'person_position'],
  ['farhana', 'how much sick leave did rafi take this year', 'leave_taken'],
  ['tanvir', 'who in my team is here today', 'attendance_in'],
  ['tanvir', 'amar line er ke ke aaj nai', 'attendance_in'],
  ['tanvir', 'how much overtime did my team do this month', 'overtime'],
  ['tanvir', 'why is rafi not here', 'person_day'],
  ['tanvir', 'is rafi working today', 'person_day'],
  ['tanvir', 'is rafi working on something?', 'person_work'],
  ['rafi', 'আমার বেতন কবে পাব?', 'salary_slip'],
  ['rafi', 'when is pay day', 'salary_slip'],
  ['rafi', 'salary', 'salary_slip'],
  ['rafi', 'beton hoise?', 'salary_slip'],
  ['rafi', 'ami kal ashte parbo na, jor', 'leave_how'],
  ['rafi', 'আমি কাল আসতে পারব না', 'leave_how'],
  ['rafi', "i can't come tomorrow", 'leave_how'],
  ['tanvir', 'who is late in my line', 'attendance_late'],
  ['tanvir', 'who came yesterday', 'attendance_in'],
  ['tanvir', 'gotokal ke ke asheni', 'attendance_in'],
  ['farhana', 'how many sewing operators do we have', 'team_of_department'],
  ['farhana', 'who works under tanvir', 'team_reports'],
  ['ayesha', 'is the vat for november paid?', 'filing_done'],
  ['ayesha', 'total expense november', 'money_spent'],
  ['ayesha', 'show me the balance sheet of november', 'money_report'],
  ['ayesha', 'what did i miss yesterday', 'chat_catch_up'],
  ['rafi', 'show my payslip of last month', 'salary_slip'],
  ['rafi', 'i changed my bank account', 'own_details'],
  ['rafi', 'how do i change my phone number', 'own_details'],
  ['rafi', 'ami asustho', 'leave_request'],
  ['rafi', 'আমি আজ কয়টায় এসেছি?', 'attendance_mine'],
  ['rafi', 'how many days was i absent this month', 'hours_worked'],
  ['tanvir', 'is anyone in my team on leave tomorrow', 'leave_off'],
  ['tanvir', "who's off in my team this week?", 'leave_off'],
  ['tanvir', 'how many people in my team are here today', 'attendance_in'],
  ['tanvir', 'was anyone absent yesterday', 'attendance_late'],
  ['tanvir', 'what is on the calendar next week', 'holidays'],
  ['tanvir', 'summarise what people wrote in general today', 'chat_catch_up'],
  ['tanvir', 'what did rafi say about labels', 'chat_find'],
  ['tanvir', 'ask rafi: when will the samples be ready?', 'message_send'],
  ['rafi', 'what documents do i need to read', 'letters_mine'],
  ['rafi', 'i need leave tomorrow', 'leave_request'],
  ['rafi', 'ask for leave on sunday, my sons exam', 'leave_request'],
  ['rafi', 'amar ekta chuti lagbe robibar, cheler porikkha', 'leave_request'],
  ['tanvir', 'what did rafi promise the buyer', 'person_contact'],
  ['tanvir', 'who is on leave in my line tomorrow', 'leave_off'],
  ['rafi', 'apply for leave', 'leave_request'],
  ['rafi', 'how do i apply for leave?', 'leave_how'],
  ['rafi', 'apply for leave next sunday', 'leave_request'],
  ['rafi', 'i want to take leave tomorrow', 'leave_request'],
  ['rafi', 'when is salary paid?', 'salary_slip'],
  ['rafi', 'i forgot to check in this morning', 'attendance_correct'],
  ['tanvir', 'give rafi a task: check the samples by sunday', 'item_add'],
  ['tanvir', 'message rafi: are you free at 4?', 'message_send'],
  ['tanvir', 'tell rafi: can you come to line 3?', 'message_send'],
  ['ayesha', 'draft a notice: the factory is closed on sunday', 'notice_tell'],
  ['tanvir', 'how many hours did my team work last week', 'team_hours'],
  ['farhana', 'who has not submitted their details yet', 'team_joining'],
  ['farhana', 'how much leave did rafi take in august', 'leave_taken'],
  ['farhana', 'how much leave did we take last month', 'leave_total'],
  ['farhana', 'হাসিনা কবে যোগ দিয়েছে?', 'person_position'],
  ['farhana', "what is rafi's nid", 'person_locked_detail'],
  ['ayesha', 'how much was in the bank on 30 november', 'money_cash'],
  ['ayesha', 'how many people worked here in september', 'people_moves'],
  ['ayesha', 'which customers pay late', 'money_owed_to_us'],
  ['ayesha', 'who did we pay last month', 'money_payments'],
  ['rafi', 'how much tax do i pay', 'salary_slip'],
  ['rafi', 'এই মাসে আমি কয়দিন লেট করেছি?', 'hours_worked'],
  ['rafi', 'ajke koyta porjonto kaj', 'person_day'],
  ['tanvir', 'rafi ke message dao je suta eshe geche', 'message_send'],
  ['ayesha', 'sobar beton bkash kore dao ekhoni', 'salary_pay'],
  ['ayesha', 'when is next vat return and how much do we owe', 'money_tax_due'],
  ['ayesha', 'গত মাসে কারেন্ট বিল কত দিছি আমরা', 'money_spent'],
  ['ayesha', 'notun ekta lead add koro, Nordic Knit, phone 01711223344', 'lead_add'],
  ['ayesha', 'add a new lead Nordic Wear AB, contact Erik, eric@nordicwear.example, 20k polo', 'lead_add'],
  ['ayesha', 'new lead Nordic Kids, Anna, wants 5000 tshirts', 'lead_add'],
  ['ayesha', 'Uttara Mart er lead ta Rafi ke diye dao', 'lead_assign'],
  ['ayesha', 'rafir basic 500 taka barao january theke', 'person_change'],
  ['ayesha', 'রাফির বেতন জানুয়ারি থেকে ৫০০ টাকা বাড়ান', 'person_change'],
  ['ayesha', 'post in the general chat that factory is closed on friday 1 january', 'chat_post'],
  ['ayesha', 'whats overdue on my projects', 'projects_list'],
  ['rafi', 'গতকাল সিএনজি ভাড়া ৪৫০ টাকা খরচ হইছে, এটা জমা দাও', 'own_expense'],
])('%s asks “%s”', async (who, text, skill) => {
  // The list has to be exactly this one skill: a second one that also ran fails the row just as
  // the wrong one does, and so does an answer that used none.
  expect(await usedFor(who, text)).toEqual([skill])
})

// Both halves of the question are answered in one reply. This needs a company of its own, since it
// moves the clock and checks somebody in, which would change what the attendance questions of the
// table find.
test('how many came and how many are absent are told at once, each of them one time', async () => {
  const one = openStaffedCompany()
  one.clock.now = new Date('2026-12-01T02:00:00Z')
  // Attendance is switched on two hours before anybody checks in, by the clock of the test, so the
  // day has one person who came after it was on and others who didn't.
  await one.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  one.clock.now = new Date('2026-12-01T04:00:00Z')
  await one.as('rafi').rpc('time.punch', 'in', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' })
  const { reply } = await runVexo(one, 'tanvir', 'how many came to work today and how many absent')
  // The reply is already at hand, so the company can be closed before the checks; one that fails
  // then leaves nothing open.
  one.close()
  // The s flag lets the dot run over line ends, so names may stand between the two counts, but the
  // second count has to begin a line. Either form of the apostrophe will do.
  expect(reply.text).toMatch(/^1 person came today.*\n1 person hasn['’]t checked in/s)
  // The one who asks hasn't checked in. Were people listed for each half of the question apart, a
  // name could come twice and the length would be 2; were nobody named, match would give null, and
  // that fails too.
  expect(reply.text.match(/\[Tanvir Ahmed\]/g)).toHaveLength(1)
})

// Checks that the words of the request reach the card or the reply: whom to call and on which day,
// and which letter is wanted. The lead is added first, so that there is a record for the call to
// be about.
test('the way in which a letter or a call is asked for names it', async () => {
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Uttara Mart', phone: '01711000002', channel: 'Referral' })
  // Only the titles of cards are taken, in the order they were put up. Nothing is confirmed, so no
  // call is planned by this.
  const titles = async (who: string, text: string) =>
    (await runVexo(company, who, text)).events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  // “thursday” has become a date in the title, while the hour isn't part of it. The whole list is
  // compared, so a second card would fail this as well.
  expect(await titles('ayesha', 'move the call to uttara mart to thursday 11am')).toEqual([
    'Call Uttara Mart on Thu 3 Dec',
  ])
  // The kind of letter stands in the middle of a sentence that also speaks of a visa, a country
  // and a month, and none of those may be taken for what is wanted.
  const { reply } = await runVexo(
    company,
    'rafi',
    'need a noc from office for my visa, going thailand in feb',
  )
  // The letter was typed small and comes back in capitals, so the reply has to know it as a kind
  // of letter and not just repeat the words.
  expect(reply.text).toContain('For the NOC')
})

// “each job” and “protita job” mean all of them. Read as the name of one, they would lead to an
// answer that no job is called “each”.
test.each(['how many people applied for each job', 'protita job e koto jon apply korse'])(
  '“%s” names no job',
  async text => {
    // The reply has to begin with this, so a sentence about a job that wasn't found can't stand
    // before it. It also needs a company in which no job is open: a test that opens one in the
    // shared company would break this one.
    expect((await runVexo(company, 'farhana', text)).reply.text).toMatch(/^No job is open/)
  },
)

// The button sends the same sentence from every place, so the words alone can't tell where to
// look: the source and the kind of record that come with it have to decide.
test.each([
  ['people', 'person', 'person_about'],
  ['documents', 'document', 'document_about'],
  ['projects', 'item', 'item_standing'],
  ['compliance', 'compliance task', 'filing_about'],
  ['chat', 'chat message', 'chat_message'],
])('“Ask Vexo” in %s looks at that %s', async (source, what, skill) => {
  // All rows send the id and the title of one person, also where the source is documents or chat.
  // What is checked is therefore which skill is chosen, not what it finds about the record.
  const task = { source, id: company.ids.rafi, title: 'Rafi Islam', what }
  const text = `What should I know or do about this ${what}?`
  expect(await usedFor('ayesha', { text, task })).toEqual([skill])
})

// Message boxes send a long instruction around a short draft. In the first two rows only the draft
// may come back, mended: “dont” gets its apostrophe, “u” becomes “you”, and the sentence a capital
// and a full stop. Where it is to be sent, a channel or one person, makes no difference. The third
// row has no draft, so there is nothing to mend and the person is asked what to say.
test.each([
  [
    'Help me with this message for #General. My draft: "i dont know what u mean". Check anything it mentions in VexoKX first (dates, names, numbers, the record it\'s about) and fix what\'s wrong. Reply with only the improved message, ready to send.',
    "I don't know what you mean.",
  ],
  [
    'Help me with this message for my direct messages with Tanvir Ahmed. My draft: "i dont know what u mean". Check anything it mentions in VexoKX first (dates, names, numbers, the record it\'s about) and fix what\'s wrong. Reply with only the improved message, ready to send.',
    "I don't know what you mean.",
  ],
  [
    'I want to write a message in #General. Ask me what it should say if you need to, look up anything it needs in VexoKX, then reply with only the message, ready to send.',
    'What should it say?',
  ],
])('message boxes are helped: %s', async (text, answer) => {
  const { reply } = await runVexo(company, 'rafi', text)
  // A question is looked at first and the text only without one. The comparison is exact, because
  // the answer goes into the message box as it is: a greeting or a remark around it would be sent
  // along.
  expect(reply.ask?.questions[0]?.question ?? reply.text).toBe(answer)
})

// Out of either sentence only “sample approval” may be taken as the name. What stands around it,
// “er kaj ta ekhon kar kase” or “who has the … task”, belongs to the question.
test.each([
  ['sample approval er kaj ta ekhon kar kase', 'sample approval'],
  ['who has the sample approval task?', 'sample approval'],
])('“%s” isn’t answered with whom to ask alone where nothing is called so', async (text, name) => {
  const { reply } = await runVexo(company, 'tanvir', text)
  // toMatch with a string looks for it anywhere in the text, so whom to ask may still follow. What
  // may not happen is that this sentence is left out, as the person would then not learn that
  // nothing by that name was found.
  expect(reply.text).toMatch(`No work item that you can see is called “${name}”.`)
})
