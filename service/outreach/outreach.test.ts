import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { OutreachChannel } from '../../model/outreach/channel'
import type { OutreachPlan, OutreachStep } from '../../model/outreach/plan'
import { DETAILS_ID, Details } from '../kernel/company-details'
import { runShortJobs } from '../kernel/jobs'
import { Leads } from '../leads'
import { type FakeCall, openOutsideServices, VOICE_SERVICES as VOICE } from '../stand-in'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { openJob, someApplication } from '../testing-hiring'
import { Attempts, Runs } from './runs/runs'

let company: StaffedCompany
let services: Awaited<ReturnType<typeof openOutsideServices>>
const owner = () => company.as('ayesha')

// Tuesday 1 December 2026, ten in the morning
beforeEach(async () => {
  // The services have to stand before the company is pointed at them, and outreach is switched on
  // last. Calls may go out from nine to six; the clock starts at ten, so a step without a wait can
  // leave at once.
  services = await openOutsideServices()
  company = openStaffedCompany()
  company.office.settings.outside = services.outside
  await owner().rpc('outreach.settings.save', { on: true, callFrom: '09:00', callTo: '18:00' })
})
afterEach(() => {
  services.close()
  company.close()
})

/** what any of the services asks for */
const EVERY_FIELD = {
  ...{ agent_id: 'agent_1', phone_number_id: 'phnum_1', route: 'twilio', from_number_id: 'ap_1' },
  ...{ assistantId: 'a1', phoneNumberId: 'p1', from_number: '+8801700000000', template: 'hello' },
}

/**
 * Saves an account with the fields of all the services at once, so that a test names just the
 * provider. Without a `hookSecret` no report can be proven, and the result has to be asked for
 * instead.
 */
const connect = async (kind: 'voice' | 'whatsapp', provider: string, hookSecret = '') => {
  const all = await owner().rpc('outreach.channel.save', {
    kind,
    provider,
    name: provider,
    config: { ...EVERY_FIELD, hookSecret },
    secret: 'a-secret-key',
  })
  // What comes back from saving goes to a browser, so neither the key nor the hook secret `hush`
  // may be in it.
  expect(JSON.stringify(all)).not.toMatch(/a-secret-key|hush/)
  // Saving answers the whole list of accounts; the new one is its last.
  return all.at(-1)
}

/**
 * A step that is due at once and goes to everybody. `more` is spread last, so whatever a test
 * passes wins over the defaults, the subject and body included.
 */
const step = (
  id: string,
  channel: OutreachStep['channel'],
  more: Partial<OutreachStep> = {},
): OutreachStep => ({
  id,
  channel,
  waitMin: 0,
  onlyIf: 'always',
  purpose: 'Ask {first} about {business}',
  params: ['{first}'],
  ...{ subject: 'Hello {first}', body: 'Hi {first},\n\nfrom {company}', ...more },
})

/**
 * Saves an active plan that new leads enter by themselves. The empty `jobs` and `sources` narrow
 * nothing: leads from the fair and applicants for whichever job get in. Pass another `audience`
 * for applicants.
 */
const save = (steps: OutreachStep[], more: Partial<OutreachPlan> = {}) =>
  owner().rpc('outreach.plan.save', {
    name: 'New leads',
    audience: 'leads',
    active: true,
    auto: { on: true, jobs: [], sources: [] },
    steps,
    ...more,
  })

/**
 * Adds a lead through the same method people use, so that `lead.added` fires and the plan starts.
 * Several leads may share the name; phone and address tell them apart.
 */
const addLead = async (phone: string, email = '') => {
  const added = await owner().rpc('leads.add', {
    name: 'Karim Uddin',
    phone,
    email,
    business: 'Karim Stores',
    channel: 'Fair',
  })
  // An answer without an id becomes an empty string, which keeps the type plain for the callers.
  return 'id' in added ? (added.id ?? '') : ''
}

/**
 * Empty filters let everything through.
 */
const ALL = { channel: '', planId: '', status: '', q: '' }
/**
 * Attempts come newest first: a later WhatsApp message stands before the call it follows.
 */
const tried = async () =>
  (await owner().rpc('outreach.attempts', ALL)).items.map(({ channel, status, outcome }) => [
    channel,
    status,
    outcome,
  ])

/** The service of an account tells what came of the first call; answers what it sent. */
async function tell(account: OutreachChannel | undefined, secret: string, how: Partial<FakeCall> = {}) {
  // Takes the first call the services know of, whichever account is passed. That is how a test can
  // have the wrong account report a call that isn't its own.
  const [made] = services.calls.values()
  const call = { ...made, ...how } as FakeCall
  const message = {
    headers: {},
    body: '',
    ...VOICE[account?.provider ?? '']?.result(call, secret, company.clock.now),
  }
  // Reports come without anybody signed in. The last part of the account's hook address says which
  // account is meant, and the message itself has to prove the rest.
  await company.with({ t: '' }).rpc('outreach.call.result', account?.hook.split('/').at(-1) ?? '', message)
  return message
}

const runs = async () => (await owner().rpc('outreach.runs', ALL)).items
/**
 * Counts what was asked of the services with a body, leaving out lookups whose path contains
 * `list`. The services stand outside the company, so this count stays when an older copy of the
 * company is brought back, which the tests on copies rely on.
 */
const placed = () => services.asked.filter(({ path, body }) => body && !path.includes('list'))

// Follows one lead through a whole plan: a call after 5 minutes, WhatsApp an hour later because
// nobody answered, and an e-mail an hour after that. The passes of 4 and then 2 minutes put the
// call's moment between two looks: nothing at minute 4, one call at minute 6.
test('a new lead is called once, and what follows depends on whether they answered', async () => {
  const agent = await connect('voice', 'elevenlabs', 'hush')
  const other = await connect('voice', 'elevenlabs', 'mine')
  await connect('whatsapp', 'meta')
  await save([
    step('s1', 'call', { waitMin: 5, channelId: agent?.id }),
    step('s2', 'whatsapp', { waitMin: 60, onlyIf: 'not_reached' }),
    step('s3', 'email', { waitMin: 60 }),
  ])
  await addLead('01711000000', 'karim@stores.test')
  await company.pass({ minutes: 4 })
  expect(await tried()).toEqual([])
  await company.pass({ minutes: 2 })
  expect(await tried()).toEqual([['call', 'queued', '']])
  expect(placed()).toMatchObject([{ body: { to_number: '+8801711000000' } }])
  // The purpose is filled in for this lead, and the sentence that it is an AI speaking comes
  // before it, whatever the plan says.
  expect(placed()[0]?.body.conversation_initiation_client_data.dynamic_variables).toMatchObject({
    ...{ first_name: 'Karim', about: 'Karim Stores' },
    purpose: expect.stringMatching(
      /^Say at the start that you are an AI assistant.* Ask Karim about Karim Stores$/,
    ),
  })

  // A wrong secret is refused outright. The other account's own secret is accepted, yet changes
  // nothing, since the call was made through the first account. Both have to leave the attempt
  // `queued`.
  expect(await outcome(tell(agent, 'guessed'))).toBe('forbidden')
  await tell(other, 'mine')
  expect(await tried()).toEqual([['call', 'queued', '']])
  // Services may report the same call twice. The second report must neither add an attempt nor
  // move the run on again.
  await tell(agent, 'hush')
  await tell(agent, 'hush')
  expect(await tried()).toEqual([['call', 'no_answer', 'no-answer']])
  await company.pass({ minutes: 61 })
  expect(await tried()).toEqual([
    ['whatsapp', 'sent', ''],
    ['call', 'no_answer', 'no-answer'],
  ])
  await company.pass({ minutes: 61 })
  expect(company.mailsTo('karim@stores.test')).toHaveLength(1)
  // `step` counts from zero, so 3 after three steps means that the run is past the last one.
  expect(await runs()).toMatchObject([{ status: 'done', step: 3 }])
  // The last thing in the lead's own history is the e-mail, so sales sees there what outreach
  // sent.
  const history = await owner().rpc(
    'legacy:apiHistory',
    company.inside(call => call.records(Leads).first({})?.id ?? ''),
  )
  expect(history.at(-1)).toMatchObject({ what: 'E-mail' })
})

// The second step would wait a day, but its condition already fails once the call is `completed`.
// The run is therefore done after 3 minutes, at step 2, rather than after 1440.
test('whoever answered is through with a plan that only goes on for those who didn’t', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call'), step('s2', 'email', { waitMin: 1440, onlyIf: 'not_reached' })])
  await addLead('01711000022')
  await company.pass({ minutes: 1 })
  // No hook secret is set here, so the result comes from asking the service, which has to say that
  // the call is over.
  for (const call of services.calls.values()) call.isOver = true
  await company.pass({ minutes: 2 })
  expect(await runs()).toMatchObject([{ status: 'done', step: 2, last_result: 'completed' }])
})

// The lead stays assigned to its seller, but that seller can no longer open leads. Both the notice
// and the Reply-To of the next mail must then go to the manager, or the answer would land with
// somebody who can't act on it.
test('what a lead answers reaches whoever runs sales once its seller does other work', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call'), step('s2', 'email')])
  const { rafi, tanvir } = company.ids
  await owner().rpc('people.access.leads', rafi, 'Caller')
  await owner().rpc('people.access.leads', tanvir, 'Manager')
  // Assigned while the seller still has access; taking the access away comes after, and leaves the
  // assignment as it is.
  await owner().rpc('legacy:apiAssign', { [await addLead('01711000022', 'karim@stores.test')]: rafi }, '')
  await owner().rpc('people.access.rules', rafi, { areas: { leads: 'off' }, deny: [] })
  await company.pass({ minutes: 1 })
  for (const call of services.calls.values()) call.isOver = true
  await company.pass({ minutes: 2 })
  expect((await company.as('tanvir').rpc('notify.list')).items.map(({ text }) => text)).toContain(
    'Karim Uddin answered the AI call: see what they said',
  )
  expect(company.lastMail('karim@stores.test')).toContain('Reply-To: tanvir@meghna.test')
})

test('an unclear answer is never tried again, and a clear no is told', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  await addLead('01711000088')
  await addLead('01711000099')
  await company.pass({ minutes: 1 })
  await company.pass({ hours: 2 })
  expect((await tried()).map(([, status]) => status).sort()).toEqual(['failed', 'unknown'])
  // Two hours on there are still two requests, one for each lead.
  expect(placed()).toHaveLength(2)
})

// An outage is no fault of the leads: their runs stay `waiting` and no step is used up. Two people
// are due and the service is tried for more than half an hour, yet the owner gets one notice, not
// one per lead or try.
test('while the service is away everybody who is due waits, and owners hear of it once', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  // Nothing listens on this port, so connecting fails at once and it is certain that no call was
  // placed.
  company.office.settings.outside = () => 'http://localhost:2'
  await addLead('01711000021')
  await addLead('01711000022')
  await company.pass({ minutes: 1 })
  await company.pass({ minutes: 40 })
  const told = (await owner().rpc('notify.list')).items.filter(({ text }) => text.includes('can’t reach'))
  expect(told).toHaveLength(1)
  expect((await runs()).map(({ status }) => status)).toEqual(['waiting', 'waiting'])
  company.office.settings.outside = services.outside
  // No one has to start the runs again; a quarter of an hour after the service is back both calls
  // are out.
  await company.pass({ minutes: 15 })
  expect(placed()).toHaveLength(2)
})

// The server takes one call and answers 429 to the others until the round is over. A 429 means
// that no call was made, so it must lead to a later try and not to `failed`.
test('where the service has room for one call at a time, everybody is called one after the other', async () => {
  let isFree = true
  const server = createServer((request, response) => {
    const isCall = request.method === 'POST'
    response.statusCode = isCall && !isFree ? 429 : 200
    // Taken after the status was set, so the call that fills the place still gets its 200.
    if (isCall) isFree = false
    response.end(JSON.stringify(isCall ? { id: 'c' } : { status: 'ended', endedReason: 'voicemail' }))
  })
  await new Promise<void>(resolve => server.listen(0, resolve))
  await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  company.office.settings.outside = () => `http://localhost:${(server.address() as AddressInfo).port}`
  for (const phone of ['01711000021', '01711000022', '01711000023']) await addLead(phone)
  // Three people need at least three rounds, as each round has room for one; the fourth leaves
  // time for the last result to come in.
  for (let round = 0; round < 4; round++) {
    await company.pass({ minutes: 15 })
    isFree = true
  }
  server.close()
  expect((await tried()).map(([, status]) => status)).toEqual(['voicemail', 'voicemail', 'voicemail'])
})

// Outage, switching off and nine days without outreach come one after the other, and the first
// lead must be lost in none of them. The two added while it is off have to wait like the first.
test('whoever waits for a service goes on waiting after a pause, and is called through the one that takes its place', async () => {
  const away = await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  // Only the first service is away; the one that replaces it answers as usual.
  company.office.settings.outside = name => (name === 'vapi' ? 'http://localhost:2' : services.outside(name))
  await addLead('01711000021')
  await company.pass({ minutes: 1 })
  await owner().rpc('outreach.settings.save', { on: false })
  await company.pass({ minutes: 16 })
  await company.pass({ days: 9 })
  await addLead('01711000022')
  await addLead('01711000023')
  await owner().rpc('outreach.settings.save', { on: true })
  await company.pass({ minutes: 1 })
  const states = async () => (await runs()).map(({ status }) => status).sort()
  expect(await states()).toEqual(['waiting', 'waiting', 'waiting'])
  // The new account is there before the old one goes, and no time passes in between. With no
  // account to use, a call step is passed over and the run ends as `done`, so nobody would be left
  // waiting for the new one.
  await connect('voice', 'retell')
  await owner().rpc('outreach.channel.remove', away?.id ?? '')
  await company.pass({ minutes: 16 })
  expect(placed()).toHaveLength(3)
})

// The service itself turns this number down because the person wants no more messages. That holds
// for the other channels too: the run stops, and the e-mail due an hour later stays unsent.
test('whoever tells WhatsApp that they want no more of it is left alone in every way', async () => {
  await connect('whatsapp', 'meta')
  await save([step('s1', 'whatsapp'), step('s2', 'email', { waitMin: 60 })])
  await addLead('01711000077', 'karim@stores.test')
  await company.pass({ seconds: 1 })
  await company.pass({ minutes: 61 })
  expect(await tried()).toEqual([['whatsapp', 'failed', '']])
  expect(await runs()).toMatchObject([{ status: 'stopped', stop_reason: 'do_not_contact' }])
  expect(company.mailsTo('karim@stores.test')).toEqual([])
})

// Bringing back a copy makes the company forget what it did since, though phones have rung and
// mails have arrived. A step that fell due in between is therefore marked `unknown` instead of
// being done a second time.
test('whoever was reached since a copy was made isn’t called or written to again once that is brought back', async () => {
  await connect('voice', 'elevenlabs')
  await save([step('s1', 'call', { waitMin: 5 })])
  await save([step('s1', 'email', { waitMin: 5 })], { name: 'By e-mail' })
  await addLead('01711000000', 'karim@stores.test')
  const reached = () => [placed().length, company.mailsTo('karim@stores.test').length]
  const bringBack = await company.copy()
  await company.pass({ minutes: 6 })
  await company.pass({ hours: 1 })
  expect(reached()).toEqual([1, 1])
  bringBack()
  await company.pass({ minutes: 1 })
  // Still one call and one mail: the restored runs were due at minute 5, long past by now, and yet
  // nothing left again.
  expect(reached()).toEqual([1, 1])
  expect((await tried()).map(([, status]) => status)).toEqual(['unknown', 'unknown'])

  // Somebody added afterwards is in no doubt and is called as usual. They have no e-mail address,
  // so the count of mails stays at one.
  await addLead('01711000001')
  await company.pass({ minutes: 6 })
  expect(reached()).toEqual([2, 1])
})

// With a ceiling of one call a day, the call marked `unknown` must not use up the place of the new
// lead, whose call does go out on that same day.
test('every step that may be out since a copy was made is left to people, who hear of it once, and takes no call of today', async () => {
  await connect('voice', 'elevenlabs')
  await owner().rpc('outreach.settings.save', { dailyCap: 1 })
  await save([
    step('s1', 'call', { waitMin: 5 }),
    step('s2', 'email', { waitMin: 60 }),
    step('s3', 'email', { waitMin: 2 * 24 * 60 }),
  ])
  await addLead('01711000000', 'karim@stores.test')
  const reached = () => [placed().length, company.mailsTo('karim@stores.test').length]
  const bringBack = await company.copy()
  await company.pass({ minutes: 6 })
  await company.pass({ hours: 1 })
  // A day and 6 minutes have passed by now, so the first two steps are out and the third, two days
  // behind the second, isn't due.
  await company.pass({ hours: 23 })
  expect(reached()).toEqual([1, 1])
  bringBack()
  await company.pass({ minutes: 1 })
  await addLead('01711000001')
  await company.pass({ minutes: 6 })
  expect((await tried()).map(([via, status]) => [via, status])).toEqual([
    ['call', 'queued'],
    ['email', 'unknown'],
    ['call', 'unknown'],
  ])
  expect(reached()).toEqual([2, 1])
  const { items } = await owner().rpc('notify.list')
  // Two attempts are unclear, but there is one notice, and it opens the activity filtered to just
  // those.
  expect(items.map(({ link }) => link)).toEqual(['outreach.activity?result=unknown'])
  // the next one was never due before
  await company.pass({ hours: 24 })
  // It is now about a quarter past twelve on 3 December. The third step was due two days after the
  // second, a little past eleven, so its wait counts from the plan's own times; counted from when
  // the copy came back it would last another day.
  await company.pass({ hours: 2 })
  expect(reached()).toEqual([2, 2])
})

// The lead arrives at eight in the evening and the copy is back at four in the morning. Calls were
// not allowed in all that time, so none can have gone out, and the step must not be marked
// `unknown`. By ten the call has been made.
test('whoever nobody could have called yet when a copy was brought back is called in the morning', async () => {
  await connect('voice', 'elevenlabs')
  await save([step('s1', 'call')])
  await company.pass({ hours: 10 })
  await addLead('01711000000')
  const bringBack = await company.copy()
  await company.pass({ hours: 8 })
  bringBack()
  await company.pass({ hours: 6 })
  expect(placed()).toHaveLength(1)
})

// For the first hours a silent service changes nothing, and the call stays `queued`. Only after a
// day or more is it given up as `unknown`, and it isn't placed again, since the person may well
// have been called.
test('what became of a call is unclear once its service hasn’t answered for a day', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  await addLead('01711000022')
  await company.pass({ minutes: 1 })
  services.close()
  await company.pass({ hours: 2 })
  expect(await tried()).toEqual([['call', 'queued', '']])
  // Nine passes of 4 hours, 36 in all, so that the service is asked again and again rather than
  // once after a long gap.
  for (let hours = 0; hours < 36; hours += 4) await company.pass({ hours: 4 })
  expect(await tried()).toEqual([['call', 'unknown', '']])
  expect(placed()).toHaveLength(1)
})

test.each<[string, (lead: string) => Promise<unknown>, string]>([
  [
    'a colleague calls them',
    lead =>
      owner().rpc('legacy:apiLogCall', lead, {
        reached: 'no',
        outcome: 'na',
        note: '',
        startedAt: '2026-12-01T10:01:00',
        profile: {},
        noSend: false,
      } as never),
    'called_by_your_team',
  ],
  [
    'they are on the list, written otherwise',
    () => owner().rpc('outreach.optout.add', '+880 1711-000 022', ''),
    'do_not_contact',
  ],
  [
    'they are, in Bangla digits',
    () => owner().rpc('outreach.optout.add', '০১৭১১-০০০০২২', ''),
    'do_not_contact',
  ],
  [
    'their e-mail address is',
    () => owner().rpc('outreach.optout.add', 'KARIM@stores.test', ''),
    'do_not_contact',
  ],
  ['their details are erased', lead => owner().rpc('leads.erase', lead, 'They asked'), 'removed'],
])('nothing more goes out once %s', async (_what, happens, reason) => {
  // The call would leave after 30 minutes; what happens to the lead comes before that. The reason
  // is kept with the run, so each case also has to stop it for its own cause, not just by chance
  // stay silent.
  await connect('voice', 'retell')
  await save([step('s1', 'call', { waitMin: 30 }), step('s2', 'email')])
  const lead = await addLead('01711000022', 'karim@stores.test')
  await happens(lead)
  await company.pass({ hours: 3 })
  expect(placed()).toEqual([])
  // Read from the records directly, which also shows the run of a lead whose details are erased.
  expect(
    company.inside(call =>
      call
        .records(Runs)
        .find()
        .map(({ status, stopReason }) => [status, stopReason]),
    ),
  ).toEqual([['stopped', reason]])
})

// Two numbers in one entry, an address with a dot behind it or in angle brackets would match
// nobody later. They are refused at once, so that nobody believes a person is on the list who
// isn't.
test('what wouldn’t keep somebody from being reached isn’t taken for the list, nor a test call to who is on it', async () => {
  const channel = await connect('voice', 'vapi')
  for (const typed of ['01711000022, 01711000033', 'karim@stores.test.', '<karim@stores.test>'])
    expect(await outcome(owner().rpc('outreach.optout.add', typed, ''))).toBe('error')
  await owner().rpc('outreach.optout.add', '01711000022', '')
  // Listed as typed locally and tested with the country code: both have to come down to the same
  // number, for test calls as well.
  expect(await outcome(owner().rpc('outreach.channel.test', channel?.id ?? '', '+8801711000022'))).toBe(
    'error',
  )
  expect(placed()).toEqual([])
})

// The leading 00 becomes a plus, the bracketed zero is dropped, and spaces and dashes go. What
// counts is the number the service is asked to call, not how it is kept.
test.each([
  ['00880 1711-000022', '+8801711000022'],
  ['+880 (0) 1711 000022', '+8801711000022'],
  ['0044 7911 123456', '+447911123456'],
])('%s is called at %s', async (typed, to_number) => {
  await connect('voice', 'retell')
  await save([step('s1', 'call')])
  await addLead(typed)
  await company.pass({ minutes: 1 })
  expect(placed()).toMatchObject([{ body: { to_number } }])
})

// The attempt exists at ten in the morning, but the service is first reached at ten at night, when
// calling isn't allowed. It must check the hours again on leaving and wait until nine; 12 and 11
// hours later it is exactly that.
test('a call that the service couldn’t place in time waits for the next morning', async () => {
  await connect('voice', 'vapi')
  await owner().rpc('outreach.settings.save', { dailyCap: 1 })
  await save([step('s1', 'call')])
  await addLead('01711000022')
  // it is on its way, and then the service stands still until night
  takeSteps()
  // One attempt is written down though the service hasn't been asked: making an attempt and
  // sending it are separate jobs, and the tests stop between the two.
  expect(await tried()).toHaveLength(1)
  await company.pass({ hours: 12 })
  expect(placed()).toEqual([])
  await company.pass({ hours: 11 })
  expect(placed()).toHaveLength(1)
})

/** As far as they go without another service. */
const takeSteps = () =>
  runShortJobs(company.office, {
    ...{ company: company.number, now: company.clock.now.getTime(), longest: Infinity, busy: [] },
  })

// Three mails are already queued when one address goes on the list and one lead is erased. Whether
// somebody may be written to has to be looked up again on sending, as the check made on queueing
// is out of date.
test('an e-mail that waits for the mail server goes to nobody who is on the list or erased by then', async () => {
  await save([step('s1', 'email')])
  await addLead('01711000022', 'karim@stores.test')
  await addLead('01711000033', 'lipi@stores.test')
  const erased = await addLead('01711000044', 'rina@stores.test')
  takeSteps()
  expect((await tried()).map(([, status]) => status)).toEqual(['queued', 'queued', 'queued'])
  await owner().rpc('outreach.optout.add', 'karim@stores.test', '')
  await owner().rpc('leads.erase', erased, 'They asked')
  // a paused company's mails wait for months
  expect(company.inside(call => JSON.stringify(call.company.db.all('SELECT data FROM job')))).not.toMatch(
    /@stores/,
  )
  await company.pass({ minutes: 1 })
  expect(company.mailsTo('karim@stores.test')).toEqual([])
  expect(company.mailsTo('rina@stores.test')).toEqual([])
  expect(company.mailsTo('lipi@stores.test')).toHaveLength(1)
  // Sorted as text, these are the erased lead without a reason, the one on the list with it, and
  // the one that got the mail.
  expect((await tried()).sort()).toEqual([
    ['email', 'failed', ''],
    ['email', 'failed', 'do_not_contact'],
    ['email', 'sent', ''],
  ])
})

// The report claims that they talked, but the account has no secret to prove it by. It must not
// count: the call stays `queued` until the service itself, when asked, says that it is over.
test.each(Object.keys(VOICE))('%s is asked what came of a call when nobody proves it', async provider => {
  const agent = await connect('voice', provider)
  await save([step('s1', 'call')])
  await addLead('01711000011')
  await company.pass({ seconds: 1 })
  const [made] = services.calls.values()
  if (!made) throw new Error('No call')
  await tell(agent, '', { how: 'talked' })
  await company.pass({ minutes: 5 })
  expect(await tried()).toEqual([['call', 'queued', '']])
  made.isOver = true
  await company.pass({ minutes: 15 })
  const [[, status] = []] = await tried()
  // Which result it becomes differs by service, so the test only asks that it is settled, and not
  // by what the unproven report claimed.
  expect(status).not.toMatch(/queued|completed/)
})

// A request may be sent twice by a bad connection. Under the same key `k1` it is asked for twice
// at once and once again after the call was placed, and the phone still rings once.
test('a test call rings once, though it is sent again, and only where it can ring', async () => {
  const agent = await connect('voice', 'vapi')
  const test = (phone: string, idem?: string) =>
    company.as('ayesha', { idem }).rpc('outreach.channel.test', agent?.id ?? '', phone)
  expect(await outcome(test('01711'))).toBe('error')
  const [attempt] = await Promise.all([test('01711000022', 'k1'), test('01711000022', 'k1')])
  // The method answers before the service is asked, so at first the attempt is neither asked nor
  // failed; a second later its job has run. Whoever shows the result has to keep looking.
  expect(await owner().rpc('outreach.channel.tested', attempt)).toEqual({ isAsked: false, error: '' })
  await company.pass({ seconds: 1 })
  await test('01711000022', 'k1')
  await company.pass({ seconds: 1 })
  expect(placed()).toHaveLength(1)
  expect(await owner().rpc('outreach.channel.tested', attempt)).toEqual({ isAsked: true, error: '' })
  // Another number without that key makes a new test, and the service's own words come back as the
  // error.
  const refused = await test('01711000099')
  await company.pass({ seconds: 1 })
  expect(await owner().rpc('outreach.channel.tested', refused)).toMatchObject({ error: 'Vapi: Not possible' })
})

// The assistant's id is left out, so the account is saved but stays disabled and names what is
// missing. The plan doesn't wait for it, as it would for a service that is away: the step is
// passed over and the run is done.
test('no plan calls through an account whose agent wasn’t chosen', async () => {
  const config = { phoneNumberId: 'p1' }
  const vapi = { kind: 'voice', provider: 'vapi', name: 'Vapi', config, secret: 'a-secret-key' } as const
  const [channel] = await owner().rpc('outreach.channel.save', vapi)
  expect(channel).toMatchObject({ enabled: false, missing: ['Assistant'] })
  expect(await outcome(owner().rpc('outreach.channel.test', channel?.id ?? '', '01711000022'))).toBe('error')
  await save([step('s1', 'call')])
  await addLead('01711000022')
  await company.pass({ minutes: 1 })
  expect([placed(), await runs()]).toMatchObject([[], [{ status: 'done' }]])
})

// Each case holds back the call for another reason, which the list of runs shows as `held`. Nine
// hours on it is seven in the evening, after the calling hours; three days on it is Friday.
test.each([
  ['the evening', { hours: 9 }, {}, 'hours'],
  ['a day off', { days: 3 }, {}, 'day_off'],
  ['a full day', {}, { dailyCap: 1 }, 'no_calls_left'],
  ['AI calls being off', {}, { voiceOn: false }, 'voice_off'],
] as const)('who is in a plan waits through %s, and it says so', async (_what, later, settings, held) => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  await owner().rpc('outreach.settings.save', settings)
  await company.pass(later)
  await addLead('01711000022')
  await addLead('01711000033')
  await company.pass({ seconds: 1 })
  // With a ceiling of one, the first lead is called and only the second is held, which is why one
  // matching run is enough.
  expect((await runs()).map(run => run.held)).toContain(held)
})

// The mail plan comes first and can't go on. It must not block the calls behind it in the same
// round.
test('calls go out though no more mails may today, and those follow tomorrow', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'email')])
  await save([step('s1', 'call')], { name: 'Calls' })
  // The counter has the day in its name, so filling it up stops the mails of 1 December alone; on
  // the 2nd counting starts from nothing and the mail leaves.
  company.inside(call =>
    call.company.db.run(
      "INSERT OR REPLACE INTO counter VALUES ('outreach mails outside 2026-12-01', 1000000)",
    ),
  )
  await addLead('01711000022', 'karim@stores.test')
  await company.pass({ minutes: 1 })
  expect(placed()).toHaveLength(1)
  expect(company.mailsTo('karim@stores.test')).toEqual([])
  await company.pass({ days: 1 })
  expect(company.mailsTo('karim@stores.test')).toHaveLength(1)
})

// The report arrives after the lead was erased and carries a transcript. That the call took place
// may be recorded, as `completed`, but what was said must not be stored again.
test('what somebody said doesn’t come back once they are erased', async () => {
  const agent = await connect('voice', 'elevenlabs', 'hush')
  await save([step('s1', 'call')])
  const lead = await addLead('01711000022')
  await company.pass({ minutes: 1 })
  await owner().rpc('leads.erase', lead, 'They asked')
  expect((await tell(agent, 'hush')).body).toContain('transcript')
  expect(company.inside(call => call.records(Attempts).first({ target: lead }))).toMatchObject({
    ...{ status: 'completed', summary: '', transcript: [] },
  })
})

// Listed people are still offered, with a mark, rather than left out without a word. The number on
// the list is written otherwise than the lead's and has to match all the same.
test('whoever picks people for a plan sees who is on the list', async () => {
  await save([step('s1', 'call')])
  await addLead('01711000022')
  await addLead('01711000033')
  await owner().rpc('outreach.optout.add', '+880 1711-000 022', '')
  const [plan] = (await owner().rpc('outreach.boot')).plans
  const offered = await owner().rpc('outreach.targets', plan?.id ?? '', '')
  expect(offered.filter(({ sub }) => sub.startsWith('Do not contact')).map(({ phone }) => phone)).toEqual([
    '01711000022',
  ])
})

// Ten hours after ten in the morning is eight in the evening, so neither call leaves on Tuesday.
// With one call a day the second lead moves on to Thursday.
test('calls wait for their hours, the ceiling and working days; e-mails for working days alone', async () => {
  await connect('voice', 'bland')
  await owner().rpc('outreach.settings.save', { dailyCap: 1 })
  await save([step('s1', 'call', { waitMin: 600 })])
  await addLead('01711000022')
  await addLead('01711000033')
  const called = () =>
    company.inside(call =>
      call
        .records(Attempts)
        .find({}, { by: 'at' })
        .map(({ at }) => at),
    )
  await company.pass({ hours: 10 })
  expect(called()).toEqual([])
  // Hour by hour, so that each opening of the calling hours is met on time and a call would show
  // the hour it really left.
  for (let hours = 0; hours < 24 * 5; hours++) await company.pass({ hours: 1 })
  // Wednesday and Thursday at nine, though Thursday's was due the day before
  expect(called().map(at => at.slice(0, 13))).toEqual(['2026-12-02T03', '2026-12-03T03'])
})

// This colleague has no access to leads. The plans and accounts themselves are still listed, but
// without the right to start anybody and without the hook address, and attempts and runs come back
// empty instead of as an error.
test('whoever doesn’t see a lead reads neither name nor call of it', async () => {
  await connect('voice', 'cartesia')
  await save([step('s1', 'call')])
  await addLead('01711000022')
  await company.pass({ minutes: 1 })
  expect(await company.as('tanvir').rpc('outreach.attempts', ALL)).toEqual({ items: [] })
  expect(await company.as('tanvir').rpc('outreach.runs', ALL)).toEqual({ items: [] })
  const { plans, channels, isAdmin } = await company.as('tanvir').rpc('outreach.boot')
  expect([plans[0]?.canStart, channels[0]?.hook, isAdmin]).toEqual([false, '', false])
  expect(await outcome(company.as('tanvir').rpc('outreach.enroll', plans[0]?.id ?? '', ['x']))).toBe(
    'forbidden',
  )
})

// Both saves start from the same reading. The first makes that reading old, so the second is
// refused as `stale`; otherwise switching the plan off would also undo the new name.
test('a plan isn’t saved over what a colleague changed since it was read', async () => {
  await save([step('s1', 'call')])
  const [seen] = (await owner().rpc('outreach.boot')).plans
  if (!seen) throw new Error('No plan')
  await owner().rpc('outreach.plan.save', { ...seen, name: 'Renamed' })
  expect(await outcome(owner().rpc('outreach.plan.save', { ...seen, active: false }))).toBe('stale')
  expect((await owner().rpc('outreach.boot')).plans).toMatchObject([{ name: 'Renamed', active: true }])
})

// Five leads come in at the same moment and are called together, so time alone can't tell where a
// page ended. Pages of 2, 2 and 1 must hold five different numbers, and the last has no `next`.
test('the activity comes in pages, each call once', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')])
  for (const last of [1, 2, 3, 4, 5]) await addLead(`0171100002${last}`)
  await company.pass({ minutes: 1 })
  const read = (after?: string) => owner().rpc('outreach.attempts', { ...ALL, limit: 2, after })
  const first = await read()
  const second = await read(first.next)
  const third = await read(second.next)
  const all = [first, second, third].flatMap(({ items }) => items.map(({ to_addr }) => to_addr))
  expect([new Set(all).size, third.next]).toEqual([5, undefined])
})

// Anybody can fill in the form with somebody else's address, so what they type as a name or
// business would arrive as a mail from the company. Web addresses and phone numbers are taken out
// of those words before they go into the mail.
test('nobody has the company mail their own words to somebody else by writing them into its form', async () => {
  company.inside(call => call.records(Details).change(DETAILS_ID, { since: '2026-01-01' }))
  await save([step('s1', 'email', { body: 'Hi {first}, dear {name}: {business}?' })])
  const form = await owner().rpc('leads.form.get')
  const { url } = await owner().rpc('leads.form.save', { ...form, on: true, business: true })
  const key = url.split('/').at(-1) ?? ''
  const ask = (fields: Record<string, string>) => company.with({}).rpc('leads.form.send', key, fields)
  await ask({
    ...{ name: 'Win at https://evil.test/x', business: 'Call 01712345678 or evil.test/y' },
    ...{ phone: '01711000001', email: 'victim@mail.test' },
  })
  await ask({
    ...{ name: 'Md. Rafi Islam', business: 'Rafi.shop', phone: '01711000002', email: 'rafi@shop.test' },
  })
  await ask({
    ...{ name: 'Lipi', business: 'www.lipi.com Ltd', phone: '01711000004', email: 'lipi@shop.test' },
  })
  // Here nothing of the name is left, so the greeting falls back to `Hi there`; of `evil.com` only
  // `evil` remains, which is no longer an address.
  await ask({ name: '01711000003', business: 'evil.com', phone: '01711000003', email: 'another@mail.test' })
  await company.pass({ minutes: 1 })
  const [relayed] = company.mailsTo('victim@mail.test')
  expect(relayed).toContain('dear Win at')
  expect(relayed).not.toMatch(/evil|01712/)
  expect(company.lastMail('rafi@shop.test')).toContain('Hi Rafi, dear Md. Rafi Islam: Rafi?')
  expect(company.lastMail('lipi@shop.test')).toContain('dear Lipi: lipi Ltd?')
  expect(company.lastMail('another@mail.test')).toMatch(/Hi there, dear .+: evil\?/)
})

// The title was written by the company, not by the applicant, so it isn't stripped as the words
// from a form are. Otherwise `Node.js` would lose its ending.
test('applicants read for which job they applied, also where its title looks like a web address', async () => {
  company.inside(call => call.records(Details).change(DETAILS_ID, { since: '2026-01-01' }))
  await save([step('s1', 'email', { body: 'Thanks for applying for {job}.' })], { audience: 'candidates' })
  const job = await openJob(company, company.ids.nila, { title: 'Node.js Developer' })
  await someApplication(company, job.id, { email: 'rina@mail.test' })
  await company.pass({ minutes: 1 })
  expect(company.lastMail('rina@mail.test')).toContain('applying for Node.js Developer.')
})

// Three applications come from two people. The two of the same candidate are separate runs, yet
// only one may call at a time, so two calls are placed and not three.
test('who applied for two jobs is called once at a time', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')], { audience: 'candidates' })
  for (const lead of [company.ids.nila, company.ids.tanvir]) {
    const job = await openJob(company, lead)
    await someApplication(company, job.id, { candidate: 'rina' })
  }
  await someApplication(company, (await openJob(company, company.ids.nila)).id, { candidate: 'mita' })
  await company.pass({ minutes: 1 })
  expect(placed()).toHaveLength(2)
})

// Running the hiring of some job isn't enough: the right to stop a run goes by the job that the
// applicant applied for.
test('whoever runs another job’s hiring doesn’t stop what reaches its applicants', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call', { waitMin: 60 })], { audience: 'candidates' })
  const job = await openJob(company, company.ids.nila)
  await openJob(company, company.ids.tanvir)
  await someApplication(company, job.id, {})
  const [run] = await runs()
  expect(await outcome(company.as('tanvir').rpc('outreach.stop', run?.id ?? ''))).toBe('forbidden')
  await company.as('nila').rpc('outreach.stop', run?.id ?? '')
  expect(await runs()).toMatchObject([{ status: 'stopped' }])
})

// While an applicant is reviewed blind, a number, a summary or an error text could each give away
// who they are.
test('who is reviewed blind isn’t known by their number or words either', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'call')], { audience: 'candidates' })
  const job = await openJob(company, company.ids.nila)
  const blind = await someApplication(company, job.id, { isBlind: true, name: 'Rina Begum' })
  await company.pass({ minutes: 1 })
  // Puts the name and a number into the attempt's summary and error by hand, so that there is
  // something to hide.
  company.inside(call => {
    const { id } = call.records(Attempts).first({ target: blind }) ?? { id: '' }
    call
      .records(Attempts)
      .change(id, { summary: 'Rina can start on Sunday.', error: 'No line to +8801712345678' })
  })
  for (const made of services.calls.values()) made.isOver = true
  await company.pass({ minutes: 2 })
  const told = (await company.as('nila').rpc('notify.list')).items.map(({ text }) => text)
  // The notice names the job in place of the person.
  expect(told).toContain('Somebody who applied for Sales Executive answered the AI call')
  const { items } = await owner().rpc('outreach.attempts', ALL)
  expect(items).toMatchObject([{ channel: 'call', to_addr: '', summary: '' }])
  expect(JSON.stringify(items)).not.toMatch(/Rina|345678/)
})

// Both attempts were already made when the pause began, and nothing had reached a service. Weeks
// later they are too old to go out, so they end as `failed` on the way, not merely held back by
// the switch.
test('a letter and a call that were just leaving when a pause of weeks came are stopped', async () => {
  await connect('voice', 'vapi')
  await save([step('s1', 'email'), step('s2', 'email')])
  await save([step('s1', 'call')], { name: 'Calls' })
  await addLead('01711000022', 'karim@stores.test')
  takeSteps()
  company.become('suspended')
  await company.pass({ days: 20 })
  company.become('active')
  // Four in the afternoon of a Monday, within the calling hours, so that it isn't the hours that
  // keep the call back.
  await company.pass({ hours: 6 })
  expect(company.mailsTo('karim@stores.test')).toEqual([])
  expect(placed()).toEqual([])
  // Two attempts and no more: the plan's second e-mail wasn't begun either.
  expect((await tried()).map(([, status]) => status)).toEqual(['failed', 'failed'])
  const told = (await owner().rpc('notify.list')).items.filter(({ text }) => text.includes('Outreach is off'))
  expect(told).toHaveLength(1)
})

// Here the step was only planned, with no attempt made, so it isn't lost. The long gap switches
// outreach off and tells the owner; the overdue mail leaves within a minute of switching it on
// again.
test('after a pause of weeks nothing goes out until an owner switches it on again', async () => {
  await save([step('s1', 'email', { waitMin: 60 })])
  await addLead('01711000000', 'karim@stores.test')
  await company.pass({ minutes: 1 })
  await company.pass({ days: 20 })
  expect(company.mailsTo('karim@stores.test')).toEqual([])
  expect((await owner().rpc('notify.list')).items[0]?.text).toContain('Outreach is off')
  await owner().rpc('outreach.settings.save', { on: true })
  await company.pass({ minutes: 1 })
  expect(company.mailsTo('karim@stores.test')).toHaveLength(1)
})
