/*
 * Plays one week in which a company deals with the outside: an outreach plan calls and writes to
 * new leads, a shop posts orders and receives signed events, and AI apps act for two employees.
 * `beforeAll` sets up the company and moves its clock from Thursday evening to Monday noon, and
 * the tests then look at what came of it. They share that company and add to it, so they have to
 * run in order: the letter test, for one, counts on an order posted before it.
 */
import { createHmac } from 'node:crypto'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { READY_PLANS } from '../model/outreach/ready-plans'
import { connectedApp } from './ai-apps/testing'
import { startReceiver } from './kernel/outside/testing'
import { openOutsideServices } from './stand-in'
import { openDoors, openTestCompany, type TestCompany, trySkill } from './testing'

// Vitest hoists this above the imports, so whatever loads the module gets the testing one.
vi.mock('./kernel/outside/public-address', () => import('./kernel/outside/testing'))

/**
 * A January week of the knitwear maker's second year, as far as others take part from outside: whom it calls and writes to, a
 * shop that sends its orders, and AI apps. Fridays are off, and calls go out from ten to seven.
 */
let company: TestCompany
let doors: Awaited<ReturnType<typeof openDoors>>
let services: Awaited<ReturnType<typeof openOutsideServices>>
/** The shop's own system, which hears of new leads; its first answer gets lost. */
let shop: Awaited<ReturnType<typeof startReceiver>>
let shopSecret = ''
let toolKey = ''
let claude: Awaited<ReturnType<typeof connectedApp>>
/**
 * Filled by full name as people are added; `company.as` takes the first name instead.
 */
const ids: Record<string, string> = {}

const ayesha = () => company.as('ayesha')
const tanvir = () => company.as('tanvir')
const lipi = () => company.as('lipi')

/**
 * Moves the clock in whole steps and stops before it would pass the moment, which is given in
 * local time, six hours ahead of UTC. From 18:45 to 19:00 is one step of 15 minutes.
 */
async function goTo(moment: string, step = { minutes: 15 }) {
  const end = new Date(`${moment}:00+06:00`).getTime()
  while (company.clock.now.getTime() + step.minutes * 60_000 <= end) await company.pass(step)
}

beforeAll(async () => {
  let answers = 0
  // The counter is 0 for the first request, which gets a 504, and above 0 for those that follow,
  // which get a 200.
  shop = await startReceiver(() => ({ status: answers++ ? 200 : 504 }))
  services = await openOutsideServices(0, true)
  // Thursday
  company = openTestCompany({ now: '2028-01-06T12:45:00Z' })
  company.office.settings.outside = services.outside
  doors = await openDoors(company)
  const add = (name: string, more: Partial<Parameters<TestCompany['add']>[0]> = {}) => {
    ids[name] = company.add({ name, role: 'member', ...more }).id
  }
  // Tanvir has to be added before Lipi and Shefali, whose `managerId` is read from `ids`.
  add('Farhana Akter', { role: 'admin' })
  add('Tanvir Ahmed', { role: 'manager', leads: 'Manager' })
  add('Lipi Akter', { leads: 'Caller', managerId: ids['Tanvir Ahmed'] ?? '' })
  add('Shefali Rani', { managerId: ids['Tanvir Ahmed'] ?? '' })
  const { secret = '' } = await ayesha().rpc('connectors.target.save', {
    ...{ kind: 'webhook', name: 'Shop', url: `${shop.url}/new`, events: ['lead.added'], enabled: true },
  })
  shopSecret = secret
  toolKey = (await ayesha().rpc('connectors.inbound.rotate')).key
  // The plan and the opt-out must stand before the leads come in. The clock then stops on Saturday
  // at 10:30, after the first calls at 10:00, so that Lipi can take Salma over before the plan
  // tries her again.
  await planCalls()
  await ask()
  await goTo('2028-01-08T10:30')
  await takeOver()
  await goTo('2028-01-10T12:00')
})
afterAll(async () => {
  await doors.close()
  shop.close()
  services.close()
  company.close()
})

/** The ready plan for new leads, with a letter at its end. */
async function planCalls() {
  const connect = { name: 'Ours', secret: 'key' }
  await ayesha().rpc('outreach.channel.save', {
    ...{ ...connect, kind: 'voice', provider: 'vapi', config: { assistantId: 'a1', phoneNumberId: 'p1' } },
  })
  await ayesha().rpc('outreach.channel.save', {
    ...{ ...connect, kind: 'whatsapp', provider: 'meta', config: { phoneNumberId: 'p1', template: 'hello' } },
  })
  const plan = READY_PLANS.find(({ plan }) => plan.audience === 'leads')?.plan
  if (!plan) throw new Error('No plan for leads')
  const body = 'Hi {first},\n\nReply to this email with a good time to talk.'
  // Goes out only to those whom the steps before didn't reach. Here that is Rahima, on the 9th at
  // 12:30, after her second call at 11:15 went unanswered.
  const letter = {
    id: 's4',
    channel: 'email',
    waitMin: 60,
    onlyIf: 'not_reached',
    subject: '{company}',
    body,
  } as const
  await ayesha().rpc('outreach.plan.save', { ...plan, steps: [...plan.steps, letter] })
  await ayesha().rpc('outreach.settings.save', { on: true })
  // Written with spaces and a dash, while the form below sends the same number as 01711000133; the
  // two have to be matched for Jamal to be left alone.
  await company.as('farhana').rpc('outreach.optout.add', '+880 1711-000 133', 'Asked us on the phone')
}

/** On the website, shortly before calls end for the week. */
async function ask() {
  const form = await ayesha().rpc('leads.form.get')
  const { url } = await ayesha().rpc('leads.form.save', { ...form, on: true })
  await goTo('2028-01-06T19:00')
  // The phones come in Bengali digits, in local form and with the country code, as people type
  // them.
  for (const [name, phone, email] of [
    ['রহিমা খাতুন', '০১৭১১-০০০১০০', 'rahima@mail.test'],
    ['Karim Uddin', '01711000122', 'karim@mail.test'],
    ['Salma Begum', '+8801711000111', 'salma@mail.test'],
    ['Jamal Mia', '01711000133', 'jamal@mail.test'],
  ] as const) {
    // Sent as a plain web form without signing in; pairing the status with the name shows whose
    // request failed.
    const sent = await fetch(url, { method: 'POST', body: new URLSearchParams({ name, phone, email }) })
    expect([name, sent.status]).toEqual([name, 200])
  }
}

/** Lipi calls Salma, whose line was busy, and has her AI app log it. */
async function takeOver() {
  const [salma] = await tanvir().rpc('leads.find.list', 'Salma')
  // Salma has to be Lipi's before the app, which is connected as Lipi, logs the call.
  await tanvir().rpc('legacy:apiAssign', { [salma?.id ?? '']: ids['Lipi Akter'] ?? '' }, '')
  claude = await connectedApp(company, doors.origin, 'lipi')
  const call = { lead: 'Salma', outcome: 'interested', note: 'Wants 200 sweaters' }
  expect(await claude.use('lead_call_log', call)).toMatch(/^Done: /)
}

const ALL = { channel: '', planId: '', status: '', q: '' }

test('whoever asked late on Thursday is called on Saturday, and left alone once it’s enough', async () => {
  const { items } = await ayesha().rpc('outreach.attempts', ALL)
  // Rows sort as text, so by time first and then by name. Jamal has none because of his opt-out,
  // and Salma has just the one from before Lipi's call.
  expect(items.map(({ at, name, channel, status }) => [at, name, channel, status]).sort()).toEqual([
    ['2028-01-08 10:00', 'Karim Uddin', 'call', 'completed'],
    ['2028-01-08 10:00', 'Salma Begum', 'call', 'busy'],
    ['2028-01-08 10:00', 'রহিমা খাতুন', 'call', 'no_answer'],
    ['2028-01-08 11:15', 'রহিমা খাতুন', 'whatsapp', 'sent'],
    ['2028-01-09 11:15', 'রহিমা খাতুন', 'call', 'no_answer'],
    ['2028-01-09 12:30', 'রহিমা খাতুন', 'email', 'sent'],
  ])
  const runs = (await ayesha().rpc('outreach.runs', ALL)).items
  // The reason for stopping goes before the status, so a run that was cut short shows why.
  expect(Object.fromEntries(runs.map(run => [run.name, run.stop_reason || run.status]))).toEqual({
    ...{ 'রহিমা খাতুন': 'done', 'Karim Uddin': 'done' },
    ...{ 'Salma Begum': 'called_by_your_team', 'Jamal Mia': 'do_not_contact' },
  })
})

test('whoever runs sales hears who spoke with the AI caller, as nobody has that lead yet', async () => {
  const { items } = await tanvir().rpc('notify.list')
  expect(items.filter(({ text }) => text.includes('AI call')).map(({ text }) => text)).toEqual([
    'Karim Uddin answered the AI call: see what they said',
  ])
})

test('the plan, the assistant and the figures of sales count the same calls', async () => {
  const [plan] = (await ayesha().rpc('outreach.boot')).plans
  // Rahima and Karim are done, Salma and Jamal stopped. The four calls are two to Rahima and one
  // each to Karim and Salma, and only Karim answered.
  expect(plan).toMatchObject({ stats: { active: 0, done: 2, stopped: 2 }, reach: { calls: 4, reached: 1 } })
  const told = await trySkill(company, 'ayesha', 'outreach_activity')
  // The same four calls, plus the WhatsApp message and the letter to Rahima.
  expect(told?.text).toMatch(/^\*\*6 calls and messages\*\*, 1 answered/)
  // those of colleagues alone
  const figures = await trySkill(company, 'ayesha', 'leads_figures')
  expect(figures?.text).toMatch(
    /4 leads\*\* came in.*\n\*\*1 call\*\* was made this month, 1 of them answered/s,
  )
})

/** As the shop's system posts them: order, when it was made, what it says. */
const ORDERS = [
  [1046, '10T04:00', 'Name: Nasrin Jahan\nPhone: +88 01811-000144\nTotal: Tk. 3,500/-'],
  [1045, '09T04:00', 'নাম: সুমাইয়া আক্তার\nমোবাইল: ০১৯১১-০০০১৫৫\nমোট: ৳১,২৫,০০০.৫০'],
  [1045, '09T04:00', 'নাম: সুমাইয়া আক্তার\nমোবাইল: ০১৯১১-০০০১৫৫\nমোট: ৳১,২৫,০০০.৫০'],
  // from before the shop was connected, by somebody who is known since
  [1031, '02T04:00', 'Name: Sumaiya\nPhone: 01911000155\nTotal: BDT -0.00'],
  [1047, '10T05:00', 'নাম: রহিমা খাতুন\nমোবাইল: 8801711000100\nমোট: ৳৯৯৯'],
] as const

async function post(email: Record<'id' | 'from' | 'subject' | 'text' | 'at', string>) {
  const answer = await fetch(`${doors.origin}/in/hooks/lead-emails`, {
    method: 'POST',
    headers: { 'x-vexokx-workspace': '1', 'x-vexokx-secret': toolKey },
    body: JSON.stringify({ emails: [{ ...email, replyTo: email.from }] }),
  })
  expect([email.id, answer.status]).toEqual([email.id, 200])
  // Lets a second pass after each post, so that what follows from it can run before the next one.
  await company.pass({ seconds: 1 })
}

test('a shop’s orders are one lead for each customer, however often, late or mixed up they come', async () => {
  // Leaves out the events of the leads from the website, so that only those of the orders are
  // compared below.
  const before = shop.received.length
  for (const [no, at, text] of ORDERS) {
    const from = 'Padma Shop <shop@padma.test>'
    await post({ id: `order ${no}`, from, subject: `New order #${no}`, text, at: `2028-01-${at}:00Z` })
  }
  const found = async (typed: string) =>
    (await tanvir().rpc('leads.find.list', typed)).map(({ name, email, cameIn }) => [name, email, cameIn])
  // The order was made at 04:00 UTC, which is 10:00 local time.
  expect(await found('01811000144')).toEqual([['Nasrin Jahan', '', '2028-01-10T10:00:00']])
  // Three posts end up in one lead: order 1045 came twice, and 1031 has the same phone. That late
  // one changes neither the name nor the date, though it is from the 2nd.
  expect(await found('Sumaiya')).toEqual([['সুমাইয়া আক্তার', '', '2028-01-09T10:00:00']])
  // Order 1047 joins the lead that Rahima left on the website, with its e-mail and time kept.
  expect(await found('01711000100')).toEqual([['রহিমা খাতুন', 'rahima@mail.test', '2028-01-06T19:00:00']])
  const [sumaiya] = await tanvir().rpc('leads.find.list', 'Sumaiya')
  expect(sumaiya?.notes).toContain('মোট: ৳১,২৫,০০০.৫০')
  const told = shop.received.slice(before).map(({ body }) => JSON.parse(`${body}`).data.name)
  // Five posts, but only two new customers, so the shop hears of two leads.
  expect(told).toEqual(['Nasrin Jahan', 'সুমাইয়া আক্তার'])
})

test('the shop’s own system hears of each lead, signed, and knows what came twice as its answer was lost', async () => {
  const events = shop.received.map(({ headers, body }) => {
    const [, t = '', v1] = /^t=(\d+),v1=(\w+)$/.exec(String(headers['x-vexokx-signature'])) ?? []
    // The signature covers the time, a dot and the body as it was received, so it has to be
    // checked against the raw body and not against parsed JSON.
    expect(createHmac('sha256', shopSecret).update(`${t}.`).update(body).digest('hex')).toBe(v1)
    return JSON.parse(`${body}`)
  })
  // The first event got the 504 and was sent again after those of the other three leads, with the
  // same id and content.
  expect(events[0]).toEqual(events[4])
  expect(events[0].data.name).toBe('রহিমা খাতুন')
  // One id fewer than there are events: the repeated one is the only duplicate.
  expect(new Set(events.map(({ id }) => id)).size).toBe(events.length - 1)
})

test('what answers an outreach letter reaches whoever runs sales, and stands with its lead', async () => {
  expect(company.lastMail('rahima@mail.test')).toContain('Reply-To: tanvir@meghna.test')
  // The reply quotes the letter it answers, as mail programs do, and its sender below is written
  // with a capital, unlike the address of the lead.
  const text = 'রবিবার বিকাল ৪টায় কল দিন\n\nOn Sun, Meghna Trading <no-reply@vexokx.test> wrote:\n> Hi রহিমা,'
  await post({
    ...{ id: 'answer', from: 'Rahima <Rahima@mail.test>', subject: 'Re: Meghna Trading', text },
    at: '2028-01-10T06:00:00Z',
  })
  const [rahima, ...others] = await tanvir().rpc('leads.find.list', 'Rahima')
  expect(others).toEqual([])
  const history = await tanvir().rpc('legacy:apiHistory', rahima?.id ?? '')
  // The first "Asked again" is order 1047 from the test before, the second is this reply.
  expect(history.map(({ what }) => what)).toEqual([
    ...['AI call', 'WhatsApp message', 'AI call', 'E-mail', 'Asked again', 'Asked again'],
  ])
  expect(history.at(-1)?.detail).toContain('রবিবার বিকাল ৪টায়')
})

test('an AI app reads what its person may, and what it sends waits for their yes', async () => {
  // Salma is Lipi's lead and Karim isn't, so the app finds one and not the other.
  expect(await claude.use('lead_standing', { lead: 'Salma' })).toContain('1 call')
  expect(await claude.use('lead_standing', { lead: 'Karim' })).toContain("can't find")
  // Asked twice in the same words: the first time it is held for approval, and after Lipi's yes
  // the second gives the outcome.
  const ask = () => claude.use('message_send', { who: 'Tanvir', what: 'Salma wants 200 sweaters' })
  expect(await ask()).toContain('not done yet')
  const heard = async () => (await tanvir().rpc('chat.boot')).channels.length
  const before = await heard()
  const [held] = (await lipi().rpc('ai.overview')).waiting
  await lipi().rpc('ai.confirm.decide', held?.id ?? '', true)
  // One more channel for Tanvir shows that the message arrived once, although the app asked twice.
  expect([await ask(), (await heard()) - before]).toEqual([expect.stringMatching(/^Approved and done/), 1])
})

test('whoever leaves takes their AI app along, with what it still asked for', async () => {
  const app = await connectedApp(company, doors.origin, 'shefali')
  expect(await app.use('message_send', { who: 'Tanvir', what: 'The buyer list' })).toContain('not done yet')
  const farhana = company.as('farhana')
  const shefali = ids['Shefali Rani'] ?? ''
  await farhana.rpc('people.offboard.start', shefali, '2028-01-10', 'Moves abroad')
  // Starting the offboarding doesn't cut the app off yet; that is expected only after it is
  // finished.
  expect(await app.use('leave_left')).not.toMatch(/^refused/)
  await company.pass({ days: 1 })
  const { items } = await farhana.rpc('people.offboard', shefali)
  // Items marked `auto` are skipped, and the others are ticked by hand before the offboarding is
  // finished.
  for (const { key, auto } of items) if (!auto) await farhana.rpc('people.offboard.tick', shefali, key, true)
  await farhana.rpc('people.offboard.finish', shefali)
  await expect(app.use('leave_left')).rejects.toThrow()
  // Lipi's connection is the one that remains, so Shefali's is gone from the list and not just
  // refused.
  expect((await ayesha().rpc('ai.connections', 'claude', {})).items).toMatchObject([{ person: 'Lipi Akter' }])
})
