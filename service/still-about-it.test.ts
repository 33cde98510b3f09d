import { afterAll, beforeAll, expect, test } from 'vitest'
import { addPlace, bookJournal, openBooks } from './money/testing'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  await addPlace(company)
  const { rpc } = company.as('ayesha')
  const { rafi } = company.ids
  await rpc('people.access.leads', rafi, 'Caller')
  const { id: customer } = await rpc('acc.party.add', { name: 'Jamuna Stores', role: 'customer' })
  await bookJournal(company, '2026-11-10', { 1210: 900, 4010: -900 }, customer)
  const lead = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Facebook' })
  await rpc('legacy:apiAssign', { [('id' in lead && lead.id) || '']: rafi }, '')
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  const { id: projectId } = await rpc('projects.project.save', { name: 'Open the sixth floor' })
  await rpc('projects.issue.save', {
    teamId,
    title: 'Fire doors',
    projectId,
    assigneeId: rafi,
    due: '2026-11-30',
  })
  const { id } = await rpc('projects.issue.save', { teamId, title: 'Order lights', assigneeId: rafi })
  await rpc('projects.issue.bulk', [id], { cat: 'done' })
})
afterAll(() => company.close())

async function lastAnswer(who: string, texts: string[]) {
  let thread: string | undefined
  let last = { by: [] as string[], text: '' }
  for (const text of texts) {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    last = { by: answeredBy(company, run), text: run.reply.text }
  }
  return last
}

const [HIS_CALLS, LEADS, FLOOR, NEW_LEADS] = [
  'how many calls did rafi make this month',
  'which leads came from facebook',
  'how is the project sixth floor going',
  'how many leads came in this month',
]
test.each([
  [[HIS_CALLS, 'how many picked up?'], 'leads_sellers', /Rafi Islam/],
  [[HIS_CALLS, 'how many meetings?'], 'leads_sellers', /Rafi Islam/],
  [[HIS_CALLS, 'koyta dhorse?'], 'leads_sellers', /Rafi Islam/],
  [[HIS_CALLS, 'কয়টা ধরেছে?'], 'leads_sellers', /Rafi Islam/],
  [['how many meetings did rafi have in november', 'how many came?'], 'leads_sellers', /November 2026/],
  [[LEADS, 'who has them'], 'leads_which', /Noor Fashion.*Rafi Islam/],
  [[LEADS, 'kar kache?'], 'leads_which', /Noor Fashion.*Rafi Islam/],
  [[LEADS, 'এগুলো কে দেখছে'], 'leads_which', /Noor Fashion.*Rafi Islam/],
  [[LEADS, 'who is handling these?'], 'leads_which', /Noor Fashion.*Rafi Islam/],
  [['which leads are open', 'ones from last month only'], 'leads_which', /last month/],
  [['which leads are open', 'only hot ones'], 'leads_which', /hot/],
  [['which leads are open', 'this month only'], 'leads_which', /Noor Fashion/],
  [
    ['show the leads of rafi', 'egular moddhe kongula te next step nai'],
    'leads_which',
    /^None of the 1 open lead /,
  ],
  [[LEADS, 'number dao'], 'leads_which', /Noor Fashion.*01711000001/],
  [['what about noor fashion', 'who has that one'], 'lead_standing', /Noor Fashion.*Rafi Islam/],
  [
    [HIS_CALLS, 'show the leads from facebook'],
    'leads_which',
    /\*\*1 open lead\*\*, from Facebook(?!, with)/,
  ],
  [['who did the most overtime last month', 'tar overtime er taka koto hobe'], 'overtime', /overtime/i],
  [['how long is maternity leave', 'oi somoy beton dibe?'], 'leave_maternity', /paid/],
  [['amader notun bochorer chutir list ta dao'], 'holidays', /of 2027/],
  [['is rafi in today', LEADS, 'and from the website?'], 'leads_which', /ever came from “website”/],
  [['is rafi in today', 'any customer meetings today', 'and tomorrow?'], 'leads_meetings', /leads tomorrow/],
  [["what's overdue on the sixth floor project", 'who has those'], 'work_behind', /Fire doors.*Rafi Islam/],
  [['which leads were never called', 'phone numbers?'], 'leads_quiet', /Noor Fashion.*01711000001/],
  [[FLOOR, 'how many are left?'], 'project_items', /Fire doors.*Rafi Islam/],
  [[FLOOR, 'who has the most?'], 'project_items', /Fire doors.*Rafi Islam/],
  [[FLOOR, 'koyta baki?'], 'project_items', /Fire doors.*Rafi Islam/],
  // what stands first in an answer is “it”, also where it names what is late there
  [[FLOOR, 'সেটা কে দেখছে'], 'project_standing', /^\[Open the sixth floor\]/],
  [['how many tasks got done this month', 'by whom?'], 'work_done', /Order lights.*Rafi Islam/],
  [[FLOOR, 'when is it due?'], 'project_standing', /^\[Open the sixth floor\]/],
  [
    ["what's overdue on the sixth floor project", 'ota keno late'],
    'item_standing',
    /^No reason .*\n\[OPS-1 Fire doors\]/,
  ],
  // nobody was won this month, which says nothing of who sells best
  [['how many did we win this month vs last', 'who sold the most'], 'leads_sellers', /so far/],
  [[NEW_LEADS, 'how many did we lose?'], 'leads_lost', /^None of the 1 lead/],
  [[NEW_LEADS, 'কয়টা হারিয়েছি?'], 'leads_lost', /^None of the 1 lead/],
  [[NEW_LEADS, 'আর হারালাম কয়টা'], 'leads_lost', /^None of the 1 lead/],
  [[NEW_LEADS, 'how many did we win?'], 'leads_figures', /\*\*0 customers\*\* were won/],
  [[NEW_LEADS, 'how many are left?'], 'leads_which', /^\*\*1 open lead\*\*/],
  [[NEW_LEADS, 'koyta baki ache?'], 'leads_which', /^\*\*1 open lead\*\*/],
  // what is still to be paid in January lies ahead, whatever they spoke of before
  [
    ['how much did we spend in november', 'what do we have to pay in january?'],
    'money_we_owe',
    /have a day by/,
  ],
  [['who has to pay us in january?'], 'money_owed_to_us', /৳900.*On which day it comes in/s],
  [['when did jamuna stores last pay', 'how much?'], 'money_party', /Jamuna Stores.*৳900/s],
  [['jamuna stores kobe taka dise', 'koto taka?'], 'money_party', /Jamuna Stores.*৳900/s],
  [['who owes us money', 'কত টাকা?'], 'money_owed_to_us', /৳900.*Jamuna Stores/s],
  [['গত মাসে কত টাকা খরচ হয়েছে', 'বেতন বাদে'], 'money_spent', /last month|November/],
  [['goto mashe koto khoroch hoise', 'beton chara'], 'money_spent', /last month|November/],
  [
    ['how much did jamuna stores buy in november', 'on average per month?'],
    'money_compare',
    /Sales to Jamuna Stores.*৳900/s,
  ],
  [['goto mashe koto khoroch hoise', 'mashe gore koto?'], 'money_compare', /^Costs, /],
  [['how much did we spend on rent last month', 'and per month?'], 'money_compare', /^Spent on rent, /],
  [['what did we spend on rent', 'which month was highest'], 'money_compare', /^Spent on rent, /],
  [['who owes us money', 'who is the most late'], 'money_invoices_unpaid', /invoice/],
  [['who owes us money', 'ওদের একটা রিমাইন্ডার পাঠাও'], 'money_remind', /^I can't write to customers/],
  [['who owes us money', 'is it overdue'], 'money_owed_to_us', /৳900/],
  // “they” owe, and not the company
  [['how much does jamuna stores owe us', 'what do they still owe'], 'money_party', /^Jamuna Stores owes/],
  [['how much did we earn this month', 'and last?'], 'money_profit', /November 2026/],
  [['whose probation ends this month', 'and whose ends next month'], 'probation_ends', /probation ends/],
  [['who paid us in november', 'and who paid in october'], 'money_payments', /October 2026/],
  [['is rafi in today', 'kal o ki emon chilo'], 'person_day', /Mon 30 Nov/],
  [['what are my tasks', 'and for my team?'], 'team_load', /in your team/],
  [['how much does jamuna owe us', 'how late are they?'], 'money_invoices_unpaid', /Jamuna/],
  [['goto mashe koto khoroch hoise', 'ar agerta?'], 'money_spent', /October/],
  [['what did we spend on rent last month', 'no i meant gas'], 'money_spent', /gas/],
  [['when is the next holiday', 'how many this year'], 'holidays', /holidays of 2026/],
  // nobody who asks that wants to know of their own attendance or manager
  [['when is the next holiday', 'are we open then'], 'open_days', /2026/],
])('%j stays with what was told', async (texts, by, text) => {
  const answer = await lastAnswer('ayesha', texts)
  expect(answer.by).toEqual([by])
  expect(answer.text).toMatch(text)
})

test.each([
  ['ayesha', 'how many tasks got done this month', 'work_done', /Order lights.*Rafi Islam/],
  ['ayesha', 'what did we finish this month', 'work_done', /Order lights.*Rafi Islam/],
  ['ayesha', 'which tasks are done', 'work_done', /Order lights.*Rafi Islam/],
  ['rafi', 'ei soptahe ami ki ki korsi', 'work_done', /^You finished/],
  ['rafi', 'what have i done this week', 'work_done', /^You finished \*\*1 work item.*\n.*Order lights/],
  ['rafi', 'ami ki ki kaj sesh korsi ei mase', 'work_done', /^You finished/],
  ['ayesha', 'what did rafi finish last month', 'work_done', /Rafi Islam.* finished no work item last month/],
  ['ayesha', 'tasks finished by rafi last week', 'work_done', /Rafi Islam.* finished no work item last week/],
  ['ayesha', 'what did rafi do last week', 'work_done', /Rafi Islam.* finished no work item last week/],
  ['rafi', 'who did i call yesterday', 'leads_called', /how it was yesterday/],
  ['rafi', 'kal kake kake call korsi', 'leads_called', /how it was on 30 Nov/],
  ['ayesha', 'koyjon candidate er interview hoise', 'hiring_calls', /^Nobody was interviewed yet/],
  ['ayesha', 'whom did we interview last month', 'hiring_calls', /^Nobody was interviewed last month/],
  ['ayesha', 'leads without a call', 'leads_quiet', /Noor Fashion.*never called/],
])('%s: “%s” is about what is over, and not what is to do', async (who, asked, by, text) => {
  const answer = await lastAnswer(who, [asked])
  expect(answer.by).toEqual([by])
  expect(answer.text).toMatch(text)
})

test.each([
  [['what was our gross profit in november', 'and net'], 'money_profit', /in November 2026/],
  [['how much did we sell in november', 'ager masher cheye beshi?'], 'money_compare', /October 2026/],
  [['what did jamuna buy in november', 'when did they last pay'], 'money_party', /^(?!.*in November)/s],
])('%j is about the same time only where that is meant', async (texts, by, text) => {
  const answer = await lastAnswer('ayesha', texts)
  expect(answer.by).toEqual([by])
  expect(answer.text).toMatch(text)
})

test.each([
  ['ayesha', ['ei bochor koydin late korsi ami', 'tar jonno ki beton kata jabe'], 'late_rules', /late/],
  [
    'rafi',
    ['did my november salary come?', 'who do i talk to if it came short'],
    'whom_to_ask',
    /^(?!Ask \*\*)/,
  ],
  ['rafi', ['what is my basic salary', 'when did it last go up'], 'own_raise', /./],
  ['ayesha', ['when does the fire licence expire', 'who is taking care of that'], 'filing_day', /Compliance/],
  ['ayesha', [HIS_CALLS, 'is that on target'], 'sales_target', /Rafi Islam/],
  // a question of its own stays that
  ['ayesha', ['how much does jamuna stores owe us', 'who is late today?'], 'attendance_late', /./],
  ['ayesha', ['how much does jamuna stores owe us', 'is rafi in today?'], 'person_day', /Rafi Islam/],
])('%s: %j is asked whole, with what was just told', async (who, texts, by, text) => {
  const answer = await lastAnswer(who, texts)
  expect(answer.by).toEqual([by])
  expect(answer.text).toMatch(text)
})

test.each([
  [
    ['what did we spend on rent in november and how much on tea', 'and in october?'],
    ['money_spent', 'money_spent'],
    /October/,
  ],
  [['how many are in today', 'and same day last week?'], ['attendance_in'], /^(?!I can['’]t take).*24 Nov/],
  [
    ['who sold more this month, rafi or lipi', 'how many calls did each of them make'],
    ['leads_sellers', 'leads_sellers'],
    /Rafi Islam(?:.|\n)*Lipi/,
  ],
  [['who came yesterday', 'and the day before, who was late?'], ['attendance_late'], /29 Nov/],
  [['who is in on sunday?'], ['on_duty'], /6 Dec/],
])('%j keeps all that was asked, and its day', async (texts, by, text) => {
  const answer = await lastAnswer('ayesha', texts)
  expect(answer.by).toEqual(by)
  expect(answer.text).toMatch(text)
})

test.each(['how late', 'deri koto'])('right after when somebody came, “%s” is about them', async asked => {
  const { by } = await lastAnswer('ayesha', ['when did rafi come today', asked])
  expect(by).toEqual(['hours_worked'])
})

test('what is asked of a customer is never told of the whole company, or of only one of two', async () => {
  await company.as('ayesha').rpc('acc.party.add', { name: 'Nakshi Bazar', role: 'customer' })
  const his = await lastAnswer('ayesha', ['who bought the most this year', 'tar kache koto becha hoise'])
  expect(his.by).not.toContain('money_profit')
  const both = 'how much did jamuna buy in november and how much nakshi'
  expect((await lastAnswer('ayesha', [both])).by).toEqual(['money_customers', 'money_customers'])
})

test('what named nothing and wasn’t understood leaves the talk where it was', async () => {
  const { by, text } = await lastAnswer('ayesha', ['is rafi in today', 'is that enough', 'and yesterday?'])
  expect(by).toHaveLength(1)
  expect(text).toMatch(/Rafi Islam/)
})

test.each(['koy din', 'ke lead', 'who decides', 'mot koto taka'])(
  'after a project, “%s” isn’t answered by something else',
  async asked => {
    const { by } = await lastAnswer('ayesha', [FLOOR, asked])
    expect(['project_standing', undefined]).toContain(by[0])
  },
)

test.each([
  [['who was late this week', 'koto minute?'], ['attendance_late']],
  [['who is on leave today', 'for how long'], ['leave_off']],
  [['which jobs are open', 'who passed?'], ['hiring_jobs']],
  [['when did rafi join', 'ke age?'], ['person_position']],
])('%j: a detail that many things have isn’t told of something else', async (texts, of) => {
  const { by } = await lastAnswer('ayesha', texts)
  expect([...of, undefined]).toContain(by[0])
})

test.each([
  ['how many casual leaves did rafi take', 'and sick', 'leave_taken', /Rafi Islam/],
  ['how many casual leaves were taken', 'and sick?', 'leave_total', /sick leave/],
])('“%s”, “%s”: whose it was stays', async (first, next, by, text) => {
  const answer = await lastAnswer('ayesha', [first, next])
  expect(answer.by).toEqual([by])
  expect(answer.text).toMatch(text)
})

test('how many are in today is asked of those at work, whatever was counted before', async () => {
  const { by } = await lastAnswer('ayesha', ['who is on leave today', 'how many are in today'])
  expect(by).toEqual(['attendance_in'])
})

test('where “it” is nothing that an answer tells of, it is only the nearest, or none', async () => {
  const { text } = await lastAnswer('ayesha', ['is rafi in today', 'has it been paid'])
  expect(text).toMatch(/^(?:This is the nearest that I know|I'm not sure|I can't tell you that)/)
})

test.each([
  ['remind me to call on sunday', 'lead_call_later'],
  ['রবিবার কল দিতে মনে করায়ে দিও', 'lead_call_later'],
  ['move it to qualified', 'lead_moved'],
  ['ota qualified e nao', 'lead_moved'],
  ['mark it as won', 'lead_won'],
])('after a lead, “%s” is about that lead, and no work that everybody reads', async (asked, skill) => {
  const { by } = await lastAnswer('rafi', ['how does the lead noor fashion stand', asked])
  expect(by).toEqual([skill])
})

test.each([
  ['how does the lead noor fashion stand', 'note on it that she wants a sample by 10 jan'],
  ['how does the lead noor fashion stand', 'or lead e note likho she wants a sample by 10 jan'],
  ['how does the lead noor fashion stand', 'note: she wants a sample by 10 jan'],
  ['how does the lead noor fashion stand', 'নোট রাখো she wants a sample by 10 jan'],
  ['how many leads do we have', 'add note to noor fashion she wants a sample by 10 jan'],
  ['who is late', 'note on noor fashion that she wants a sample by 10 jan'],
])('after “%s”, “%s” notes no more than what was told', async (before, asked) => {
  const { thread } = await runVexo(company, 'rafi', before)
  const { events } = await runVexo(company, 'rafi', { text: asked, thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []).map(({ v }) => v) : []))
  expect(cards).toEqual(['Noor Fashion', 'she wants a sample by 10 jan'])
})

test('what is left of calls is no leave', async () => {
  const { by } = await lastAnswer('rafi', ['how many calls did i make this month', 'ar koyta baki'])
  expect(by).not.toContain('leave_left')
})

test('what isn’t known by month is said to be so, in place of the sales', async () => {
  const { by, text } = await lastAnswer('ayesha', ['who was late yesterday', 'per month?'])
  expect(by).toEqual([])
  expect(text).toMatch(/^I can’t split that by month/)
})
