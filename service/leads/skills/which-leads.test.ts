/*
 * Asks about leads in English, Bangla and Bangla in Latin letters, and checks the text or the
 * confirm card that comes back. One company with two leads serves all the tests and nothing is
 * reset between them, so owners, notes and stages left by one test are what the next ones start
 * from, and their order matters. A skill is either tried directly with ready values through
 * textOf, or reached by a written question through runVexo, whose thread carries the earlier
 * question into the next. Ayesha asks as the one who runs sales, Tanvir as a seller who sees only
 * his own leads.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
/**
 * Filled in the order of adding: ids[0] is Noor Fashion and ids[1] is Uttara Mart, and the tests
 * pick leads by these places.
 */
const ids: string[] = []
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('people.access.leads', company.ids.tanvir, 'Caller')
  for (const [name, phone, channel] of [
    ['Noor Fashion', '01711000001', 'Referral'],
    ['Uttara Mart', '01711000002', 'WhatsApp'],
  ] as const) {
    const added = await rpc('leads.add', { name, phone, channel })
    // An answer without an id still takes up a place, as an empty string, so the places keep
    // matching the list above.
    ids.push(('id' in added && added.id) || '')
  }
})
// Closed once at the very end, since the tests share the company.
afterAll(() => company.close())

/**
 * Gives undefined where no skill run comes back, and toMatch then fails rather than passing
 * quietly.
 */
const textOf = async (who: string, skill: string, values = {}) =>
  (await trySkill(company, who, skill, values))?.text

// Has to run before anything is sold or closed: it expects no cancelled customer and none of the 2
// leads lost.
test('customers are lost when they cancel, and not only as leads', async () => {
  expect(await textOf('ayesha', 'leads_lost', { customers: 'customers' })).toMatch(
    /^No customer that you can see cancelled so far\.\n\nNone of the 2 leads/,
  )
})

test('leads are told by where they came from and whose they are, to whoever sees them', async () => {
  // The pattern ignores case because the channel is asked for as “whatsapp” while the lead was
  // added with “WhatsApp”.
  expect(await textOf('ayesha', 'leads_which', { from: 'whatsapp' })).toMatch(
    /^\*\*1 open lead\*\*, from whatsapp:\n.*Uttara Mart/i,
  )
  // Holds only until Uttara Mart is given to Tanvir further down.
  expect(await textOf('ayesha', 'leads_which', { who: { id: company.ids.tanvir, name: 'Tanvir' } })).toMatch(
    /^No open lead that you can see is with Tanvir/,
  )
  // a seller's own leads aren't all there are
  const ayesha = { id: company.ids.ayesha, name: 'Ayesha' }
  // What Tanvir hears when he asks for more than his own, be it all open leads or those of Ayesha.
  const own = /^You see only your own leads and sales/
  // The map goes from lead id to new owner, so this gives Uttara Mart to Tanvir and leaves Noor
  // Fashion where it was.
  await company.as('ayesha').rpc('legacy:apiAssign', { [ids[1] ?? '']: company.ids.tanvir ?? '' }, '')
  const tanvir = { id: company.ids.tanvir, name: 'Tanvir' }
  expect(await textOf('ayesha', 'person_work', { who: tanvir })).toMatch(
    /1 lead to call or follow up:\n- \[Call Uttara Mart/,
  )
  expect(await textOf('tanvir', 'leads_open')).toMatch(own)
  expect(await textOf('tanvir', 'leads_sellers', { who: ayesha })).toMatch(own)
  expect(await textOf('tanvir', 'leads_called', { who: ayesha })).toMatch(own)
  // nor is that why they give none away
  expect(await textOf('tanvir', 'lead_assign', { lead: 'Uttara Mart', who: ayesha })).toMatch(
    /^Leads are handed out by/,
  )
  // The name says Ayesha but the id is Tanvir's, and he gets his 1 lead: the id decides whose
  // leads are meant, not the name.
  expect(await textOf('tanvir', 'leads_which', { who: { ...ayesha, id: company.ids.tanvir } })).toMatch(
    /^\*\*1 open lead/,
  )
  // The same skill that turned Tanvir away above counts both leads for Ayesha.
  expect(await textOf('ayesha', 'leads_open')).toMatch(/^\*\*2 leads\*\* are open/)
  for (const asked of ['how much is in the pipeline rn', 'কোন ডিলটা সবচেয়ে বড় এখন খোলা আছে?'])
    expect((await runVexo(company, 'ayesha', asked)).reply.text).toMatch(
      /^Open leads carry no amount here.*\n\*\*2 leads\*\* are open/,
    )
  // Both questions below go into this thread. They name no leads themselves (“er moddhe sobcheye
  // boro konta” is “which is the biggest of these”), so only the thread tells that open leads are
  // meant.
  const { thread } = await runVexo(company, 'ayesha', 'how many leads are open')
  for (const text of ['er moddhe sobcheye boro konta', 'which is worth the most?'])
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text).toMatch(/^Open leads carry no/)
  // Nobody has bought yet, so the share is none. It must be none of 1, the leads from WhatsApp,
  // and not none of 2, which would mean that the source was dropped on the way.
  for (const [skill, values] of [
    ['leads_which', { bought: 'bought', from: 'whatsapp' }],
    // “conversion rate from WhatsApp”, which isn't that of all
    ['leads_figures', { share: 'conversion', from: 'whatsapp' }],
  ] as const)
    expect(await textOf('ayesha', skill, values)).toMatch(
      /^\*\*None\*\* of the \*\*1 lead\*\* from whatsapp/i,
    )
  // A source that no lead has gets an answer of its own, instead of a count of zero that would
  // look like a slow channel.
  expect(await textOf('ayesha', 'leads_which', { from: 'TikTok' })).toMatch(
    /^No lead .* ever came from “TikTok”/,
  )
})

// Each row is a question and a pattern for its reply. At this point both leads are open, one from
// WhatsApp and one from Referral, neither is sold, and January is still to come, hence “January
// 2027”.
test.each([
  ['show me the hottest leads', /open lead.* hot\b/],
  ['how many leads from Facebook bought this month?', /No lead that you can see ever came from “Facebook”/],
  ['open leads from WhatsApp or referral?', /\*\*2 open leads\*\*, from WhatsApp and Referral/],
  ['customer der list dao', /customer/],
  ['customer list', /customer/],
  ['kon lead er porer step thik kora nai', /^None of the 2 open leads is without a next step/],
  ['calls target for january', /calls? a day\*\*, in January 2027 as well/],
  ['amader january r target koto', /^No target for sales is kept in Leads/],
])('“%s” is answered by what is asked for', async (text, told) => {
  const { reply } = await runVexo(company, 'ayesha', text)
  expect(reply.text).toMatch(told)
  // Wrong readings that the first pattern could let through: “hottest” taken for a source, a list
  // of calls given instead, or a reply that only doubts.
  expect(reply.text).not.toMatch(/from hottest|to call|not sure/)
})

test('how many leads one seller got is asked by name, also right after those of all', async () => {
  const { tanvir = '' } = company.ids
  // Uttara Mart is with Tanvir already when the whole file runs; giving it again lets this test
  // run alone.
  await company.as('ayesha').rpc('legacy:apiAssign', { [ids[1] ?? '']: tanvir }, '')
  // One of the two leads, so a reply that counted those of all would say 2 and fail.
  const theirs = /^\*\*1 lead\*\* of Tanvir Ahmed came in this month/
  expect((await runVexo(company, 'ayesha', 'how many leads did tanvir get this month')).reply.text).toMatch(
    theirs,
  )
  // “tanvir er koyta” (“how many are Tanvir's”) names neither leads nor a month; both must come
  // from this thread, and the reply must equal that to the full question.
  const { thread } = await runVexo(company, 'ayesha', 'how many leads did we get this month')
  expect((await runVexo(company, 'ayesha', { text: 'tanvir er koyta', thread })).reply.text).toMatch(theirs)
  // for long is for long, whatever month was spoken of
  const quiet = await runVexo(company, 'ayesha', { text: 'which leads has nobody called for long', thread })
  // The thread still speaks of this month. The pattern asks for a “since” day, so that the month
  // doesn't narrow down who went uncalled.
  expect(quiet.reply.text).toMatch(/was called since .*, or is newer/)
})

test('who got a quotation stands in the notes alone', async () => {
  // The question reads “which leads were sent a quotation”. It is asked in a new thread each time,
  // so the second reply can differ only because of the note written in between.
  const asked = async () => (await runVexo(company, 'ayesha', 'কোন লিডগুলোকে কোটেশন পাঠানো হয়েছে')).reply.text
  expect(await asked()).toMatch(/^No step of a lead says/)
  const note = { lead: 'Noor Fashion', note: 'Quotation sent on Monday' }
  // The note is written by yes(); trying the skill alone would leave only a card. It stays on Noor
  // Fashion for the later tests.
  await (await trySkill(company, 'ayesha', 'lead_note', note))?.yes()
  expect(await asked()).toMatch(
    /^The newest note on \*\*1 open lead\*\*.*\n- .*Noor Fashion.*“Quotation sent/,
  )
})

test.each([
  'which leads are mine?',
  'how many leads do I have?',
  'amar koyta lead ase',
  'which of my leads are hot?',
])(
  'to whoever runs sales and has no lead, “%s” isn’t answered with those of others as theirs',
  async text => {
    const { ayesha = '', tanvir = '' } = company.ids
    // Gives both leads to one owner, as the map of lead id to owner id that the call takes.
    const given = (owner: string) => Object.fromEntries(ids.map(id => [id, owner]))
    // Leaves Ayesha without a lead of her own, though she still sees both.
    await company.as('ayesha').rpc('legacy:apiAssign', given(tanvir), '')
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(/^(?:None is yours|No .*yours)/)
    // “we” asks for the whole company, so it stays 2 whoever owns them. A reply that none is hers
    // would be wrong here.
    expect((await runVexo(company, 'ayesha', 'how many leads do we have?')).reply.text).toMatch(
      /^\*\*2 leads/,
    )
    // Gives both back to Ayesha, so that the same question now has leads to tell of.
    await company.as('ayesha').rpc('legacy:apiAssign', given(ayesha), '')
    // The space behind “No” matters: without it the name Noor Fashion would match and fail the
    // test.
    expect((await runVexo(company, 'ayesha', text)).reply.text).not.toMatch(/None|No /)
  },
)

test('notes are shown and not written, and a new one needs no colon behind the name', async () => {
  const shown = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  // The note must come without the name and the asking around it, yet keep its own commas: “wants
  // 500 polo, not red” stays whole.
  for (const [text, v] of [
    ['note on Noor Fashion buyer wants 500 polo', 'buyer wants 500 polo'],
    ['Noor Fashion wants 500 polo, not red, note that on the lead', 'wants 500 polo, not red'],
    ['write down that Noor Fashion wants 500 polo', 'wants 500 polo'],
  ] as const) {
    const { events } = await runVexo(company, 'ayesha', text)
    // Keeps only confirm events, and in a way that also narrows their type, so that args can be
    // read. Nobody says yes to these cards, so none of the three notes is written.
    const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
    expect(card?.args).toContainEqual({ k: 'Note', v })
  }
  // The second note on the lead, after the one about the quotation, which is why the pattern below
  // can ask for “notes” in the plural.
  const note = { lead: 'Noor Fashion', note: 'Pays late' }
  await (await trySkill(company, 'ayesha', 'lead_note', note))?.yes()
  for (const text of [
    'show notes of Noor Fashion',
    'Noor Fashion er note gulo dekhao',
    'Noor Fashion এর নোট দেখাও',
  ])
    expect(await shown(text)).toMatch(/\*\*\d notes\*\* on .*“Pays late”/s)
})

test('all leads of a seller go to another with one yes, by whoever runs sales', async () => {
  const { ayesha, tanvir } = company.ids
  const values = { from: { id: ayesha, name: 'Ayesha' }, who: { id: tanvir, name: 'Tanvir' } }
  // Puts both leads with Ayesha whatever the earlier tests did, so the card has exactly 2 to give.
  await company
    .as('ayesha')
    .rpc('legacy:apiAssign', Object.fromEntries(ids.map(id => [id, ayesha ?? ''])), '')
  // Only the card is looked at and yes is never said, so both leads are still Ayesha's in the
  // tests that follow.
  expect((await trySkill(company, 'ayesha', 'leads_hand_over', values))?.acts).toMatchObject([
    { title: 'Give 2 leads of Ayesha to Tanvir', details: [{ k: 'Lead' }, { k: 'Lead' }] },
  ])
  expect((await trySkill(company, 'tanvir', 'leads_hand_over', values))?.text).toMatch(
    /^Ask whoever runs sales to give these on/,
  )
})

// Takes Noor Fashion from a booked meeting to a sale, and Uttara Mart to closed. The tests below
// build on both ends.
test('meetings, customers and lost leads are counted for the days asked for', async () => {
  const { rpc } = company.as('ayesha')
  const [noor = '', uttara = ''] = ids
  await rpc('legacy:apiFunnel', noor, 'demo', { at: '2026-12-03T11:00:00' })
  // Tanvir is told of this meeting although the lead is Ayesha's by now, unlike the customers
  // further down, of which he is told none.
  expect(await textOf('tanvir', 'leads_meetings')).toMatch(/^\*\*1\*\* .*\n.*Noor Fashion/)
  expect(await textOf('ayesha', 'leads_stages')).toMatch(
    /^\*\*2 open leads\*\* by stage:\n- New: \*\*1\*\* .*Uttara Mart.*\n- \w+ booked: \*\*1\*\* .*Noor Fashion/,
  )
  // of days that still run, those that took place are told as well
  await rpc('legacy:apiDemoStatus', noor, 'Attended')
  const when = { from: '2026-12-01', to: '2026-12-31', label: 'this month' }
  expect(await textOf('ayesha', 'leads_meetings', { when })).toMatch(/^\*\*1\*\* \w+ took place this month/)
  // Takes the first plan the company offers, so the sale below doesn't depend on what plans are
  // called.
  const [plan = ''] = ((await rpc('legacy:apiBoot', { lean: true })) as { lists: { plans: string[] } }).lists
    .plans
  // The sale is dated 1 December, the day that a later test expects to read as “Tue 1 Dec”.
  await rpc('legacy:apiFunnel', noor, 'paid', { plan, at: '2026-12-01T10:00' })
  expect(await textOf('ayesha', 'leads_customers')).toMatch(/^\*\*1 customer\*\*:\n.*Noor Fashion/)
  expect(await textOf('ayesha', 'leads_customers', { product: 'uniforms' })).toMatch(
    /^I can't find “uniforms” in what they bought/,
  )
  expect(await textOf('tanvir', 'leads_customers')).toMatch(/^No customer/)
  expect(
    (await runVexo(company, 'ayesha', 'how many deals did we win this month and for how much in total')).reply
      .text,
  ).toMatch(/^\*\*2 leads\*\* came in this month, and \*\*1 customer\*\* was won, for \*\*৳.* in total/)
  // of all until now, and not of this month
  const inAll = await runVexo(company, 'ayesha', 'how many customers has Ayesha won in all')
  expect(inAll.reply.text).toMatch(/so far:\n- .*: \*\*1 customer\*\*/)
  // Only a name is added, so “in all” has to be carried over from the thread; falling back to this
  // month would lose “so far”.
  const then = await runVexo(company, 'ayesha', { thread: inAll.thread, text: 'and Tanvir' })
  expect(then.reply.text).toMatch(/ so far/)
  // A seller gets figures, but no amounts of money.
  expect(await textOf('tanvir', 'leads_figures')).not.toContain('৳')
  expect(await textOf('tanvir', 'leads_revenue')).toContain('open to those who run sales')
  // From here on no lead of the two is open: one has bought and one is lost.
  await rpc('legacy:apiFunnel', uttara, 'close', { reason: 'Price too high' })
  expect(await textOf('ayesha', 'leads_lost')).toMatch(/^\*\*1\*\* of the 2 leads .*\n- Price too high: 1/)
})

// Rests on the test before: Noor Fashion is a customer since 1 December and Uttara Mart is closed
// for its price. The last two rows only bring up a card that waits, so nothing changes.
test.each([
  [
    'which customers have we not talked to for long?',
    /^\*\*1 customer\*\*, longest ago first:\n.*Noor Fashion.*last met on/,
  ],
  [
    'amar kon customer onekdin kichu kine nai',
    /later orders stand in the books.*\n.*Noor Fashion.*bought on Tue 1 Dec/,
  ],
  ['whos behind on target', /^The target is \*\*\d+ calls? a day/],
  ['how far is Tanvir with his calls today', /Tanvir.* made \*\*0 calls\*\* today.*The target is/],
  ['why did we lose Uttara Mart?', /Uttara Mart.*closed: Price too high/],
  ['reopen Uttara Mart, they called back', /Reopen Uttara Mart: this waits/],
  ['note on Noor Fashion: wants 50 more', /Write a note on Noor Fashion: this waits/],
])('“%s” is told of just those leads', async (text, told) => {
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})

// Asked in December 2026, a month without a year is the last one gone by: April is April 2026 and
// not the one to come. “Last year” moves it to 2025.
test.each([
  ['How many leads in April?', 'April 2026'],
  ['Customers won in June', 'June 2026'],
  ['How many leads in April last year?', 'April 2025'],
])('what is counted lies behind: %s', async (asked, month) => {
  expect((await runVexo(company, 'ayesha', asked)).reply.text).toContain(`in ${month}`)
})

// A plain zero for 2025 would read as a year without sales, so all four skills must say that
// nothing was kept from then.
test('of days before the first lead, nobody hears that nothing was sold', async () => {
  const when = { from: '2025-01-01', to: '2025-12-31', label: 'last year' }
  for (const skill of ['leads_sellers', 'leads_figures', 'leads_revenue', 'leads_customers'])
    expect(await textOf('ayesha', skill, { when })).toMatch(
      /^Leads hold nothing from before 1 Dec 2026, so I can’t tell how it was last year/,
    )
})

// The two lists are spread into one, so each question is a case of its own. All five ask how many
// of “them” bought or were won.
test.each([
  ...['how many of them bought?', 'er moddhe koyta kinlo?', 'এর মধ্যে কয়জন কিনলো?'],
  ...['and how many of them did we win', 'er moddhe koyta jitsi'],
])('“%s” is about the leads of the days just told', async text => {
  // Tells of 2 leads this month, of which only Noor Fashion has bought, hence 1 of 2 below.
  const { thread } = await runVexo(company, 'ayesha', 'how many leads came in this month')
  expect((await runVexo(company, 'ayesha', { thread, text })).reply.text).toMatch(
    /^\*\*1\*\* of the \*\*2 leads\*\* that came in this month has bought since/,
  )
})

test('after leads that nobody called, “how many are late?” is about those', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'which leads were never called?')
  // Either reply will do, as both speak of leads without a call; a count of all late leads would
  // fit neither.
  expect((await runVexo(company, 'ayesha', { thread, text: 'and how many are late?' })).reply.text).toMatch(
    /of the \d+ leads? with no call yet|^Every open lead was called/,
  )
})

test('after a lead, its number, its email and a meeting are its own', async () => {
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Golam Mostafa', phone: '01711000003', channel: 'Referral' })
  const said = ['golam mostafa er number ta dao', 'email?', 'tar sathe robibar 3 tay meeting rakho']
  let thread: string | undefined
  const runs: Awaited<ReturnType<typeof runVexo>>[] = []
  for (const text of said) {
    // The first question goes without a thread, and each next one into the thread of the run
    // before, which is how “email?” and “tar sathe” (“with them”) find Golam Mostafa.
    const run = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    thread = run.thread
    runs.push(run)
  }
  expect(runs[1]?.reply.text).toMatch(/Golam Mostafa.*01711000003.*email none on file/)
  // “robibar 3 tay” is Sunday at 3. The title shows whom the meeting is with; without a yes it
  // stays a card.
  expect(runs[2]?.events.find(({ t }) => t === 'confirm')).toMatchObject({
    title: 'Book a meeting with Golam Mostafa',
  })
})
