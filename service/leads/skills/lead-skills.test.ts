/*
 * Checks what people can say about leads, in English, Bangla and Bangla in Latin letters, against
 * a company that is opened anew for each test. `trySkill` runs one skill with ready values, while
 * `runVexo` sends a sentence through the whole assistant and returns its thread, reply and events.
 * What would change something comes back as a card first, and is written once `yes()` is called or
 * its id is confirmed in the thread. Many tests stop at the card; the others read the lead back
 * through `rpc`. Days such as "Thursday" are counted from the company's clock, which the expected
 * dates put at Tuesday 1 December 2026.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { noteOnLead } from './lead-skills'

let company: StaffedCompany
// A new company each time, so the same names and phone numbers can be added in one test after
// another, and a clock that one test moved doesn't reach the next.
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

// One lead is followed through its whole course here, so the order matters: each step builds on
// what the steps before it wrote.
test('a lead gets a note, a meeting and another seller, and shows until somebody calls', async () => {
  const { rpc } = company.as('ayesha')
  // The shape in which a skill receives a person once the name is resolved.
  const personOf = (key: keyof typeof company.ids, name: string) => ({ id: company.ids[key], name })
  const [rafi, tanvir] = [personOf('rafi', 'Rafi Islam'), personOf('tanvir', 'Tanvir Ahmed')]
  // Tanvir gets access to Leads and Rafi doesn't. The refusal further down, and Tanvir's own list,
  // rest on that difference.
  await rpc('people.access.leads', tanvir.id, 'Caller')
  const added = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  // The result has an id in just some of its forms, so the check is needed for the type.
  const id = ('id' in added && added.id) || ''
  const quiet = async (who: string) => (await trySkill(company, who, 'leads_quiet'))?.text
  const lead = 'Noor Fashion'
  await (await trySkill(company, 'ayesha', 'lead_note', { lead, note: 'Wants blue fabric' }))?.yes()
  await (await trySkill(company, 'ayesha', 'lead_meeting', { lead, day: '2026-12-10', time: 'at 4' }))?.yes()
  // "at 4" was taken as the afternoon, and the note shows as `hasNotes`.
  expect(await rpc('leads.lead.get', id)).toMatchObject({ demoAt: '2026-12-10T16:00:00', hasNotes: true })

  const when = { from: '2026-12-10', to: '2026-12-10', label: 'on Thursday' }
  const meetings = async (who: string) => (await trySkill(company, who, 'my_meetings', { when }))?.text
  // The meeting belongs to whoever booked it: Ayesha sees it on that day, and Rafi sees nothing.
  expect(await meetings('ayesha')).toMatch(/^You have 1 appointment on Thursday:\n.*16:00.*with Noor Fashion/)
  expect(await meetings('rafi')).toMatch(/^Nothing with a time/)
  // With a day on which there is no meeting, no act may be proposed. Without a day, the one
  // meeting there is gets cancelled.
  const callOff = (day?: string) => trySkill(company, 'ayesha', 'lead_meeting_cancel', { lead, day })
  expect(await callOff('2026-12-11')).not.toHaveProperty('acts')
  await (await callOff())?.yes()
  expect(await meetings('ayesha')).toMatch(/^Nothing with a time/)

  // Refused before anything is proposed, since Rafi couldn't open the lead.
  expect((await trySkill(company, 'ayesha', 'lead_assign', { lead, who: rafi }))?.text).toContain(
    'no access to Leads',
  )
  await (await trySkill(company, 'ayesha', 'lead_assign', { lead, who: tanvir }))?.yes()
  expect((await rpc('leads.lead.get', id)).owner).toBe(tanvir.id)

  // The lead is new today, so it isn't quiet yet. After nine days without a call it is, and
  // Tanvir, who has it by now, finds it among his own.
  expect(await quiet('ayesha')).toMatch(/^Every open lead/)
  await company.pass({ hours: 24 * 9 })
  expect(await quiet('tanvir')).toMatch(/\*\*1 open lead\*\* of yours.*\n.*never called/)
  // Narrowed to Rafi, who has no lead, the answer is the same as if none were quiet.
  expect((await trySkill(company, 'ayesha', 'leads_quiet', { who: rafi }))?.text).toMatch(/^Every open lead/)
  // Asked about sellers, the answer counts leads for each seller instead of listing them.
  const sellers = await runVexo(company, 'ayesha', "who hasn't touched their leads this week")
  expect(sellers.reply.text).toMatch(
    /^These have open leads with no call since .*:\n- .*Tanvir Ahmed.*: \*\*all 1\*\*$/,
  )
  // Sent in the same thread, because "which ones" has a meaning only after the counts.
  const ones = await runVexo(company, 'ayesha', { thread: sellers.thread, text: 'which ones?' })
  expect(ones.reply.text).toMatch(/^\*\*1 open lead\*\*.*\n.*Noor Fashion/)
  // whoever runs sales and has none of their own hears of the team's
  const due = async (who: string) => (await trySkill(company, who, 'leads_due'))?.text
  expect(await due('ayesha')).toMatch(/^\*\*1 lead\*\* of the sales team.*\n.*Noor Fashion.*Tanvir Ahmed/)
  expect(await due('tanvir')).toMatch(/^\*\*1 lead\*\* to call.*\n.*Noor Fashion/)
  const left = await runVexo(company, 'ayesha', 'tanvir er koyta call baki')
  expect(left.reply.text).toMatch(/^\*\*1 lead\*\* of Tanvir Ahmed to call.*\n.*Noor Fashion/)
  // Nothing says which lead is the biggest, so the assistant has to ask and not pick one.
  const biggest = await runVexo(company, 'ayesha', 'remind me tomorrow at 11 to call the biggest one')
  expect(biggest.reply.ask?.questions[0]?.question).toBe('Which lead?')
  // The empty owner leaves this lead with nobody, which the list of those never called has to say
  // in place of a seller's name.
  await rpc('leads.add', {
    name: 'Rokhsana',
    phone: '01711000009',
    channel: 'Referral',
    business: 'Bengal Catering',
    owner: '',
  })
  const never = await trySkill(company, 'ayesha', 'leads_quiet', { never: 'never' })
  expect(never?.text).toMatch(/Rokhsana.* \(Bengal Catering\), nobody has it yet: never called/)
})

// The lead has the full name of the colleague Rafi Islam, with a title in front. Asked for the
// number, the answer has to mark the lead as one.
test('a lead who is called as a colleague is told beside them, and so is when they meet', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Dr. Rafi Islam', phone: '01711000001', channel: 'Referral' })
  const meeting = { lead: 'Dr. Rafi Islam', day: '2026-12-10', time: 'at 4' }
  await (await trySkill(company, 'ayesha', 'lead_meeting', meeting))?.yes()
  const { thread, reply } = await runVexo(company, 'ayesha', "what's dr rafi's number")
  expect(reply.text).toMatch(/Dr\. Rafi Islam\S+, a lead: \*\*01711000001\*\*/)
  // "him" in the same thread has to reach the lead's meeting, although a colleague goes by that
  // name, too.
  const met = await runVexo(company, 'ayesha', { thread, text: 'and when am i meeting him' })
  expect(met.reply.text).toMatch(/Dr\. Rafi Islam.*10 Dec at 16:00/)
})

// The clock is moved forward for the lists and then back again, since the call on 3 December that
// is planned afterwards has to lie ahead.
test('a call that somebody tells of is logged, and why they said no is asked', async () => {
  const { rpc } = company.as('ayesha')
  const added = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const id = ('id' in added && added.id) || ''
  // Runs the skill and says yes at once. It returns the promise, so that a refusal by the skill
  // reaches the `rejects` check below.
  const log = async (values: object) =>
    (await trySkill(company, 'ayesha', 'lead_call_log', { lead: 'Noor Fashion', ...values }))?.yes()
  const lead = () => rpc('leads.lead.get', id)
  await log({ outcome: 'no answer' })
  // The call of 1 December lies before this Thursday, so the lead is listed with the day of that
  // call.
  const since = { from: '2026-12-03', to: '2026-12-03', label: 'since Thursday' }
  company.clock.now = new Date('2026-12-05T04:00:00Z')
  const quiet = await trySkill(company, 'ayesha', 'leads_quiet', { since, never: 'never' })
  expect(quiet?.text).toMatch(/since Thu 3 Dec:\n.*last called on Tue 1 Dec/)
  // called on the Tuesday of last week
  company.clock.now = new Date('2026-12-08T04:00:00Z')
  // The week begins on a Saturday: on Tuesday 8 December, "since last week" means since Saturday 5
  // December, and a call on 1 December is too old to count.
  const text = 'which leads has nobody called since last week'
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(/since Sat 5 Dec:\n.*on Tue 1 Dec/)
  company.clock.now = new Date('2026-12-01T04:00:00Z')
  expect(await lead()).toMatchObject({ callsMade: 1, lastOutcome: '✕ No answer' })
  const back = { outcome: 'call back', day: '2026-12-03', time: 'at 4', note: 'In a meeting' }
  const card = await trySkill(company, 'ayesha', 'lead_call_log', { lead: 'Noor Fashion', ...back })
  // The card shows the time with am or pm, while the lead stores it as 16:00:00.
  expect(JSON.stringify(card)).toContain('Thu 3 Dec, 4:00 pm')
  await log(back)
  expect(await lead()).toMatchObject({ callsMade: 2, followUp: '2026-12-03T16:00:00' })
  // A no without a reason is refused before it is logged: the count goes from 2 to 3 with the next
  // call, not to 4.
  await expect(log({ outcome: 'not interested' })).rejects.toThrow('Why did they say no?')
  await log({ outcome: 'not interested', reason: 'price too high' })
  // The reason was given in small letters and is stored in the spelling of the fixed list. The
  // same call closes the lead.
  expect(await lead()).toMatchObject({ callsMade: 3, closed: true, lost: 'Price too high' })
})

// Four of these ask for leads that were never called. The last one speaks of many days, which asks
// for a period instead.
test.each([
  'which leads did nobody call?',
  'which leads weren’t called?',
  'kon lead gula keu call kore nai?',
  'কোন লিডকে কল করা হয়নি?',
  'kon lead e onek din call kora hoy nai?',
])('“%s” is about those that nobody ever called, unless others are meant', async text => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const { reply } = await runVexo(company, 'ayesha', text)
  // The lead was added just now, so it is on the list of those never called, but can't have been
  // left alone for many days.
  expect(reply.text).toMatch(
    text.includes('onek') ? /^Every open lead was called since/ : /Noor Fashion.*never called/,
  )
})

// Shirin and Tania share the name Sultana. The sentence names Tania in full, so neither the call
// nor the number may go to the colleague.
test('a lead who shares a last name with a colleague is the one who was called, and whose number they want', async () => {
  company.add({ name: 'Shirin Sultana', role: 'member' })
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Tania Sultana', phone: '01711000002', channel: 'Referral' })
  const told = 'tania sultana ke call korlam, bollo next week e sample dekhbe. note rakho'
  const { thread, events } = await runVexo(company, 'ayesha', told)
  const title = 'Log a call with Tania Sultana: interested'
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title }))
  // None of these names anybody, so each relies on the thread. The card is still unconfirmed at
  // that point: speaking of the lead is enough.
  for (const text of ['ওদের ফোন নাম্বারটা দাও', 'what’s her number?', 'tar number ta dao'])
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text).toMatch(/Tania.*01711000002/)
})

// Each row pairs a sentence with the outcome that the card has to name. What was wanted and when
// to call again may stand in the same sentence, and mustn't change who was called.
test('whoever logs a call names a lead, and then what came of the call', async () => {
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  for (const [text, came] of [
    ['I called the lead Noor: no answer', 'no answer'],
    ['Log my call to Noor, busy', 'busy'],
    ['log a call with Noor, interested, call on Thursday at 4', 'interested'],
    ['Log my call to Noor, call back on Thursday at 4', 'call back'],
    ['নূর লিডকে কল করেছি: ধরেনি', 'no answer'],
    ['called Noor from Noor Fashion, she wants 150 shirts, call her again on Thursday at 4', 'call back'],
    ['Noor Fashion ke call disi, sample chay, brihoshpotibar abar call dibo', 'call back'],
    ['Noor Fashion bought from someone else', 'not interested'],
    ['called Noor Fashion, she wants 200 polo shirts', 'interested'],
    ['Noor Fashion ke call korsi, bolse January te sample dekhbe, note rakho', 'interested'],
  ] as const) {
    const { events } = await runVexo(company, 'ayesha', text)
    const asked = events.find(event => event.t === 'confirm')
    expect(asked).toMatchObject({ title: `Log a call with Noor Fashion: ${came}` })
    // Two ways to the same Thursday: rows with "at 4" get 4:00 pm, and the row without a time gets
    // 10:00 am.
    if (came === 'call back') expect(JSON.stringify(asked)).toMatch(/Thu 3 Dec, (?:4:00 pm|10:00 am)/)
    // Rows that match none of these pieces have no note to check, and skip the line below.
    const [note] = /she wants 150 shirts|sample chay|bolse .* dekhbe/.exec(text) ?? []
    // The quotation marks belong to the JSON, so the note has to be exactly this piece, without
    // the day of the next call or "note rakho".
    if (note) expect(JSON.stringify(asked)).toContain(`"${note}"`)
  }
})

// The reason is one of a fixed list, so "after 3 tries" and "3 times" both end up under "No
// contact after 5 tries".
test.each([
  ['Noor Fashion phone dhore na, lead ta bondho koro', 'No contact after 5 tries'],
  ["close the lead Noor Fashion, they don't answer", 'No contact after 5 tries'],
  ['Noor Fashion not answering after 3 tries, close it, no response', 'No contact after 5 tries'],
  ['called Noor Fashion 3 times, no answer, close the lead', 'No contact after 5 tries'],
  ['Noor Fashion bought from someone else, close it', 'Bought from somebody else'],
  ['drop the Noor Fashion lead, the number is wrong', 'Invalid / wrong number'],
  ['mark Noor Fashion as lost, price too high', 'Price too high'],
  ['close Noor Fashion, too expensive for them', 'Price too high'],
  ['Noor Fashion ar interested na, lead ta close kore dao', 'No need / not interested'],
])('“%s” closes the lead, and logs no call that nobody made', async (text, why) => {
  const { rpc } = company.as('ayesha')
  const added = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const id = ('id' in added && added.id) || ''
  const { thread, events } = await runVexo(company, 'ayesha', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  // The comparison is with the whole list: a second card that logs a call would fail here,
  // although some sentences tell of calls.
  expect(cards.map(({ title }) => title)).toEqual(['Close the lead Noor Fashion'])
  await runVexo(company, 'ayesha', { thread, confirm: { ids: cards.map(card => card.id), yes: true } })
  // `callsMade` stays at 0, as closing isn't counted as a call.
  expect(await rpc('leads.lead.get', id)).toMatchObject({ closed: true, lost: why, callsMade: 0 })
  // Undoing is proposed as a card as well, so it takes a second confirmation before the lead is
  // open again with its reason emptied.
  const undo = await runVexo(company, 'ayesha', { thread, text: 'undo that' })
  const ids = undo.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  await runVexo(company, 'ayesha', { thread, confirm: { ids, yes: true } })
  expect(await rpc('leads.lead.get', id)).toMatchObject({ closed: false, lost: '' })
})

// Each sentence holds two days, today for the meeting that was and 10 December for the next. The
// card has to take the second.
test.each([
  ['met Noor Fashion today, next meeting 10 december 3pm', 'met Noor Fashion today'],
  [
    'met Noor Fashion today, she wants a discount, meet again on 10 dec at 3',
    'met Noor Fashion today, she wants a discount',
  ],
])('%s: the next meeting isn’t booked for the day of the last', async (text, left) => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const { reply, events } = await runVexo(company, 'ayesha', text)
  const when = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(when).toContainEqual({ k: 'When', v: 'Thu 10 Dec, 15:00' })
  // What happened today doesn't fit on the card of a booking, so the reply has to quote it as left
  // over and not drop it in silence.
  expect(reply.text).toContain(`I can't take “${left}” into account`)
})

// The first question puts something else into the thread. The second still names Tania and a
// meeting, and that has to outweigh what was spoken of before.
test.each([
  ['how does Tania stand', 'cancel the meeting with tania, she is sick'],
  ['who is late', 'cancel my meeting with tania'],
])('after “%s”, “%s” is about the lead', async (before, text) => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Tania Sultana', phone: '01711000002', channel: 'Referral' })
  // The lead is given by phone number, so that the setup doesn't depend on how names are matched.
  const meeting = { lead: '01711000002', day: '2026-12-10', time: 'at 4' }
  await (await trySkill(company, 'ayesha', 'lead_meeting', meeting))?.yes()
  const { thread } = await runVexo(company, 'ayesha', before)
  const { events } = await runVexo(company, 'ayesha', { thread, text })
  expect(events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: 'Cancel the meeting with Tania Sultana' }),
  )
})

// The lead Nur Jahan Begum shares one name with each of the two colleagues, so matching by single
// words would bring them in.
test('a meeting with a lead is neither with colleagues who share a last name, nor the work to call them', async () => {
  for (const name of ['Nusrat Jahan', 'Tahmina Begum']) company.add({ name, role: 'member' })
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Nur Jahan Begum', phone: '01711000001', channel: 'Referral' })
  // The titles of the cards that a sentence leads to. As they are compared with a whole list, an
  // extra card fails the test too.
  const cards = async (text: string) =>
    (await runVexo(company, 'ayesha', text)).events.flatMap(event =>
      event.t === 'confirm' ? event.title : [],
    )
  expect(await cards('meeting with nur jahan begum on thursday at 4')).toEqual([
    'Book a meeting with Nur Jahan Begum',
  ])
  const meeting = { lead: '01711000001', day: '2026-12-10', time: 'at 4' }
  await (await trySkill(company, 'ayesha', 'lead_meeting', meeting))?.yes()
  // A piece of work with the same name in its title, which "cancel" must leave alone.
  await (await trySkill(company, 'ayesha', 'item_add', { title: 'call nur jahan begum at 11' }))?.yes()
  for (const text of [
    'cancel the meeting with nur jahan begum',
    'cancel my meeting with nur jahan begum on 10 december',
  ])
    expect(await cards(text)).toEqual(['Cancel the meeting with Nur Jahan Begum'])
})

// Both businesses end in "Fashion", and "new" and "look" are common words. If those were ignored,
// the question could fit either lead.
test('a business is known by all of its name, also by words that say little elsewhere', async () => {
  const { rpc } = company.as('ayesha')
  // The position becomes the last digit of the phone: Noor Fashion gets 01711000000 and New Look
  // Fashion 01711000001.
  for (const [at, name] of ['Noor Fashion', 'New Look Fashion'].entries())
    await rpc('leads.add', { name, phone: `0171100000${at}`, channel: 'Referral' })
  const { reply } = await runVexo(company, 'ayesha', 'new look fashion er phone number')
  // The dot matches no line break, so the answer has to be this single line.
  expect(reply.text).toMatch(/^- .*New Look Fashion.*01711000001.*$/)
})

// "Rafi" alone is the colleague and "dr rafi" is the lead: the title in front decides.
test('a meeting with a lead who is called as a colleague is that with the lead', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Dr. Rafi Islam', phone: '01711000001', channel: 'Referral' })
  const cards = async (text: string) =>
    (await runVexo(company, 'ayesha', text)).events.flatMap(event =>
      event.t === 'confirm' ? event.title : [],
    )
  // No meeting with the lead is booked at this point, so a message to the colleague is the one
  // thing offered.
  expect(await cards('cancel the meeting with Rafi')).toEqual(['Write to Rafi'])
  const lead = '01711000001'
  await (await trySkill(company, 'ayesha', 'lead_meeting', { lead, day: '2026-12-10', time: 'at 4' }))?.yes()
  expect(await cards('cancel the meeting with dr rafi')).toEqual(['Cancel the meeting with Dr. Rafi Islam'])
  // Moving a meeting shows the same card title as booking one.
  expect(await cards('move the meeting with dr rafi to sunday')).toEqual([
    'Book a meeting with Dr. Rafi Islam',
  ])
})

// The words that ask for the note stand before the text in three different ways, with a colon or
// without. What is left has to be the same note each time, with its comma and the mention of
// Friday kept.
test.each([
  'Noor Fashion er lead e note likho: price list pathaisi, friday te janabe',
  'note on Noor Fashion: price list pathaisi, friday te janabe',
  'Noor Fashion er lead e likhe rakhen price list pathaisi, friday te janabe',
])('“%s” notes what they said, and nothing of how they asked', async text => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const { events } = await runVexo(company, 'ayesha', text)
  const details = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(details).toContainEqual({ k: 'Note', v: 'price list pathaisi, friday te janabe' })
})

// Three leads for three cases: Noor Fashion was called and then left, Uttara Mart has a call
// planned for 30 December, and Rupsha Sports was never called. Just the first has gone quiet, and
// the last is counted apart as new.
test('leads that went quiet are those that were called or met and then left, and new ones are told apart', async () => {
  const { rpc } = company.as('ayesha')
  for (const [at, name] of ['Noor Fashion', 'Uttara Mart', 'Rupsha Sports'].entries())
    await rpc('leads.add', { name, phone: `0171100000${at}`, channel: 'Referral' })
  // Logs a call and confirms it in one step.
  const called = (lead: string, values: object) =>
    trySkill(company, 'ayesha', 'lead_call_log', { lead, ...values }).then(card => card?.yes())
  await called('Noor Fashion', { outcome: 'no answer' })
  await called('Uttara Mart', { outcome: 'call back', day: '2026-12-30', time: 'at 4' })
  company.clock.now = new Date('2026-12-20T04:00:00Z')
  for (const text of ['which leads have gone quiet this month', 'কোন লিডগুলো চুপ হয়ে গেছে এই মাসে'])
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /^\*\*1 open lead\*\* has gone quiet.*\n- .*Noor Fashion.*: last called on Tue 1 Dec\n1 other is new/,
    )
  // Counted back from 20 December: two weeks give 6 December, three weeks 29 November and ten days
  // 10 December. Noor Fashion was called on 1 December, so it is quiet for the first and the last
  // of these, but not over three weeks.
  for (const [text, told] of [
    [
      'which leads have gone cold, nobody touched them for 2 weeks',
      /^\*\*1 open lead\*\* .* after Sun 6 Dec/,
    ],
    ['which leads have gone quiet, no contact for 2 weeks', /^\*\*1 open lead\*\* .* after Sun 6 Dec/],
    ['kon lead gula chup, 3 soptaho dhore kotha nai', /^No open lead has gone quiet.* after Sun 29 Nov/],
    ['কোন লিডের সাথে ১০ দিন ধরে যোগাযোগ নেই', /^\*\*1 open lead\*\* .* after Thu 10 Dec/],
  ] as const)
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})

// Two questions that are easily mixed up: "not called this week" includes a lead that came today,
// while "left for a week" can't.
test('a lead that came today and was never called is among those not called this week, and not among those left for a week', async () => {
  // There is no phone here; an email is enough to add a lead.
  const erik = { name: 'Erik Lund', email: 'erik@nordicwear.example', business: 'Nordic Wear' }
  const added = await trySkill(company, 'ayesha', 'lead_add', { ...erik, channel: 'Referral' })
  await added?.yes()
  // Without `since`, the skill uses its own period.
  const quiet = async (since?: object) => (await trySkill(company, 'ayesha', 'leads_quiet', { since }))?.text
  // A week from Saturday to Friday around 1 December.
  const week = { from: '2026-11-28', to: '2026-12-04', label: 'this week' }
  expect(await quiet(week)).toMatch(/Erik Lund.* \(Nordic Wear\), .*never called/)
  expect(await quiet()).toMatch(/^Every open lead/)
  // Words in place of a phone number don't count as one, and as there is no email either, nothing
  // is added.
  const unknown = await trySkill(company, 'ayesha', 'lead_add', { name: 'Karim', phone: "don't have it" })
  expect(unknown?.text).toMatch(/^I added nothing: a lead needs a phone number or an email/)
})

// The name may be introduced by "nam", "name is" or "নামে", which mustn't end up in it; yet "Nam
// Hai Textiles" has to keep its first word. Where a contact person is told beside a business, the
// person becomes the name of the lead.
test.each([
  ['নতুন একটা লিড যোগ করো, নাম Nordic Kids, ফোন 01711000002', 'Nordic Kids'],
  ['notun lead add koro nam holo Nordic Kids phone 01711000002', 'Nordic Kids'],
  ['লিড যোগ করুন, কোম্পানির নাম নর্ডিক কিডস, নম্বর ০১৭১১০০০০০২', 'নর্ডিক কিডস'],
  ['নর্ডিক কিডস নামে একটা লিড যোগ করো, 01711000002', 'নর্ডিক কিডস'],
  ['add a new lead, the name is Nordic Kids, phone 01711000002', 'Nordic Kids'],
  ['add a new lead, Nam Hai Textiles, phone 01711000002', 'Nam Hai Textiles'],
  ['add a lead, company name Nordic Kids, contact person Erik Lund, 01711000002', 'Erik Lund'],
  ['নতুন লিড যোগ করো Nordic Kids, কন্ট্যাক্ট Erik Lund, erik@nordickids.se', 'Erik Lund'],
  ['add a lead Nordic Kids, 50 shirts, the contact is Erik Lund, 01711000002', 'Erik Lund'],
  ['নতুন লিড যোগ করো Nordic Kids, যোগাযোগ হলো এরিক লুন্ড, 01711000002', 'এরিক লুন্ড'],
])('“%s” adds %s, without what introduces the name', async (text, name) => {
  // The sentence doesn't say how the lead was found, so the card comes after the second message,
  // which answers that.
  const { thread } = await runVexo(company, 'ayesha', text)
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'Referral' })
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: `Add the lead ${name}` }))
})

// Two things are missing here, a way to reach them and where they were found. They are asked for
// one after the other, and the name from the first message has to last through both. In the second
// row "wants 500 bags" mustn't become part of it.
test.each([
  ['new lead Karim Store', '01711000002'],
  ['new lead Karim Store wants 500 bags', 'karim@store.example'],
  ['new lead Karim Store', 'his email is karim@store.example'],
])('of “%s”, the name is kept while it is asked how to reach them: “%s”', async (text, reached) => {
  const { thread } = await runVexo(company, 'ayesha', text)
  await runVexo(company, 'ayesha', { thread, text: reached })
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'Referral' })
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: 'Add the lead Karim Store' }))
})

// A correction comes where an answer was expected. "selim not karim" swaps that one word, so
// "karim textile" becomes "selim textile"; a bare phone number replaces the phone and leaves the
// name.
test.each([
  ['selim not karim', 'selim textile', ''],
  ['01711000003 sry', 'karim textile', ''],
])('asked how they were found, “%s” adds %s', async (right, name, told) => {
  const { thread } = await runVexo(company, 'ayesha', 'new lead karim textile 01711000002')
  const { reply } = await runVexo(company, 'ayesha', { thread, text: right })
  expect(reply.text).toContain(told)
  // The question is still open after the correction, and "Referral" answers it.
  const { reply: last, events } = await runVexo(company, 'ayesha', { thread, text: 'Referral' })
  // The row that ends in "sry" is the one that corrects the phone; in the other the first number
  // has to stay.
  const v = right.endsWith('sry') ? '01711000003' : '01711000002'
  const args = expect.arrayContaining([{ k: 'Phone', v }])
  expect(events).toContainEqual(expect.objectContaining({ title: `Add the lead ${name}`, args }))
  expect(last.text).not.toContain('into account')
})

// One sentence holds all that is needed, in changing order, so the card has to come at once. A
// second name counts as the business where it reads like one, as in "Dhanmondi Tutors", while
// "purchase manager" is a job and goes into the note.
test.each<[string, { name: string; channel: string; business?: string; note?: string }]>([
  [
    'new lead - Sonali School, Mr Jahangir 01711000002, from facebook, wants 300 uniforms',
    { name: 'Mr Jahangir', business: 'Sonali School', channel: 'Facebook', note: 'wants 300 uniforms' },
  ],
  [
    'notun lead: Rahima Store, 01711000002, facebook theke, 50 ta polo chay',
    { name: 'Rahima Store', channel: 'Facebook', note: '50 ta polo chay' },
  ],
  [
    'add a new lead from facebook: Rahima Store, 01711000002',
    { name: 'Rahima Store', channel: 'Facebook', note: '' },
  ],
  [
    'new lead Rahima Store 01711000002 wants 500 polo shirts, referral',
    { name: 'Rahima Store', channel: 'Referral', note: 'wants 500 polo shirts' },
  ],
  [
    'notun lead Rahima Store 01711000002 500 polo shirt lagbe, referral',
    { name: 'Rahima Store', channel: 'Referral', note: '500 polo shirt lagbe' },
  ],
  ['new lead: Mr Karim, 01711000002, came from a referral', { name: 'Mr Karim', channel: 'Referral' }],
  [
    'notun ekta lead likho, naam Anna, company Nordic Wear, 01711000002, referral',
    { name: 'Anna', business: 'Nordic Wear', channel: 'Referral' },
  ],
  ['ekta lead likhen Rahima Store 01711000002, referral', { name: 'Rahima Store', channel: 'Referral' }],
  ['নতুন লিড লিখে রাখো, রহিমা স্টোর, 01711000002, referral', { name: 'রহিমা স্টোর', channel: 'Referral' }],
  [
    'add lead Anna Lund, Mirpur Cricket Academy, 01711000002, referral, wants 150 jerseys',
    { name: 'Anna Lund', business: 'Mirpur Cricket Academy', channel: 'Referral', note: 'wants 150 jerseys' },
  ],
  [
    'new lead: Anna Lund, Dhanmondi Tutors, 01711000002, referral, uniform lagbe',
    { name: 'Anna Lund', business: 'Dhanmondi Tutors', channel: 'Referral', note: 'uniform lagbe' },
  ],
  [
    'new lead: Anna Lund, purchase manager, 01711000002, referral',
    { name: 'Anna Lund', channel: 'Referral', note: 'purchase manager' },
  ],
  [
    'new lead: Anna Lund of Green Valley School, 01711000002, referral',
    { name: 'Anna Lund', business: 'Green Valley School', channel: 'Referral' },
  ],
  [
    'add a lead Anna from Nordic Wear 01711000002, referral',
    { name: 'Anna', business: 'Nordic Wear', channel: 'Referral' },
  ],
])('“%s” says where they were found', async (text, { name, business, channel, note = '' }) => {
  const { events } = await runVexo(company, 'ayesha', text)
  const card = events.flatMap(event => (event.t === 'confirm' ? event : []))[0]
  // The rows of the card by their label, which makes the order of the rows irrelevant.
  const told = Object.fromEntries((card?.args ?? []).map(({ k, v }) => [k, v]))
  // Name, business and note are compared exactly: a row without a business expects none on the
  // card, and a missing note counts as empty.
  expect([told.Name, told.Business, told.Note ?? '']).toEqual([name, business, note])
  expect(told['Found by']).toContain(channel)
})

// The lead may be given to somebody in the first sentence or in a later answer. "for tanvir" names
// a person, while "for school uniforms" says what they want: that one stays with Ayesha, and the
// words go into the note.
test.each([
  [
    'new lead: Shamim Reza, 01711000002, Reza Fashion, referral, wants 200 polos, give to tanvir',
    { For: 'Tanvir Ahmed', Business: 'Reza Fashion', Note: 'wants 200 polos' },
  ],
  ['lead add koro: Shamim Reza, 01711000002, referral, tanvir ke dao', { For: 'Tanvir Ahmed' }],
  ['new lead: Shamim Reza, 01711000002, referral, for tanvir', { For: 'Tanvir Ahmed' }],
  [
    'new lead: Shamim Reza, 01711000002, referral, for school uniforms',
    { For: 'Ayesha Rahman', Note: 'for school uniforms' },
  ],
  ['new lead: Shamim Reza, 01711000002', { For: 'Tanvir Ahmed' }, 'for tanvir', 'referral'],
  ['new lead: Shamim Reza, 01711000002', { For: 'Tanvir Ahmed' }, 'give it to tanvir', 'referral'],
  // he may not have it, so it waits for whoever found it
  ['new lead: Shamim Reza, 01711000002', { For: 'Ayesha Rahman' }, 'eta rafi ke dao', 'yes', 'referral'],
])('“%s” says who looks after them', async (text, expected, ...more: string[]) => {
  // Without this, Tanvir couldn't be given a lead. Rafi is left without access for the last row,
  // where the answer "yes" leaves the lead with Ayesha.
  await company.as('ayesha').rpc('people.access.leads', company.ids.tanvir, 'Caller')
  let { thread, events } = await runVexo(company, 'ayesha', text)
  // The further answers go into the same thread one by one, and the events of the last one are
  // those that count.
  for (const said of more) ({ thread, events } = await runVexo(company, 'ayesha', { thread, text: said }))
  const card = events.flatMap(event => (event.t === 'confirm' ? event : []))[0]
  expect(Object.fromEntries((card?.args ?? []).map(({ k, v }) => [k, v]))).toMatchObject(expected)
})

// Rafi has no access to Leads. The question has to come instead of a card, since a confirmed card
// would leave the lead with somebody who can't open it.
test('a lead is given to nobody who can’t see it', async () => {
  const text = 'new lead: Shamim Reza, 01711000002, referral, give to rafi'
  const { reply, events } = await runVexo(company, 'ayesha', text)
  expect(reply.ask?.questions[0]?.question).toContain('no access to Leads')
  expect(events.some(({ t }) => t === 'confirm')).toBe(false)
})

// The outcome and the next call are told apart: "no answer" stays the outcome even where a day to
// call again follows. A day without a time gets 10:00 am.
test.each([
  ['called Noor Fashion, nobody picked up, call again on Thursday at 4', 'no answer', '4:00 pm'],
  ['called Noor Fashion, no answer, try again on Thursday at 11', 'no answer', '11:00 am'],
  ['Noor Fashion ke call korsi, dhore nai, brihoshpotibar abar call korbo', 'no answer', '10:00 am'],
  ['called Noor Fashion, she was busy, call her back on Thursday at 4', 'call back', '4:00 pm'],
])('“%s” is logged as “%s”, and keeps when to call', async (text, came, time) => {
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const { events } = await runVexo(company, 'ayesha', text)
  const args = expect.arrayContaining([{ k: 'Call back', v: `Thu 3 Dec, ${time}` }])
  expect(events).toContainEqual(
    expect.objectContaining({ title: `Log a call with Noor Fashion: ${came}`, args }),
  )
})

// "Said no" would call for a reason and close the lead, yet a reminder is what was asked for. That
// alone becomes a card, and the reply says openly that the call wasn't logged.
test('a reminder to call “them” is about the lead that was told of first, and says that no call is logged', async () => {
  const lead = { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
  const told = 'Noor Fashion said no. remind me to call them again on Thursday'
  const { reply, events } = await runVexo(company, 'ayesha', told)
  expect(reply.text).toContain('I logged no call with Noor Fashion')
  expect(events).toContainEqual(expect.objectContaining({ title: 'Call Noor Fashion on Thu 3 Dec' }))
})

// The second sentence has a day and a time but names nobody, so the lead has to come from the
// first one.
test('a reminder that only says when is to call whoever was called', async () => {
  const lead = { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
  const { events } = await runVexo(
    company,
    'ayesha',
    'noor fashion ke call dilam, dhore nai. kal sokal 10 tay abar mone koriye dio',
  )
  expect(events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: expect.stringContaining('Noor Fashion') }),
  )
})

// Here the reminder follows a comma and belongs to the task before it. The title keeps that task
// word for word, and as no call was told of, the reply mustn't mention one.
test('a reminder right behind what is to be done is of that', async () => {
  const lead = { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
  const told = 'noor fashion ke sample pathate hobe'
  const { reply, events } = await runVexo(company, 'ayesha', `${told}, sombar mone koriye dio`)
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: `Add “${told}”` }))
  expect(reply.text).not.toContain('I logged no call')
})

// "thik hoise" is a past form, but what is past is the agreement. Wednesday lies ahead, so the
// meeting is booked, and "4 tay" is taken as 16:00.
test('a meeting that was agreed on is still to come', async () => {
  const lead = { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
  const { events } = await runVexo(
    company,
    'ayesha',
    'Noor Fashion er sathe buddhobar 4 tay meeting thik hoise',
  )
  const args = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(args).toContainEqual({ k: 'When', v: 'Wed 2 Dec, 16:00' })
})

// "from" can introduce a business or where a lead was found. Chittagong is neither, so the
// question about the channel still has to be asked, and the words are kept in the note.
test('where a lead is from may be a town, and then it stays in the note', async () => {
  const asked = 'new lead: Karim Traders, 01711000002, from Chittagong, wants bags'
  const { thread } = await runVexo(company, 'ayesha', asked)
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'Referral' })
  const args = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(args).toContainEqual({ k: 'Note', v: 'from Chittagong, wants bags' })
})

// Two leads in one sentence lead to two cards. A day said once holds for both, but a time belongs
// to the lead it stands with, unless both are named before it.
test('each lead that is named gets a card, with the day and the time that are meant for it', async () => {
  const { rpc } = company.as('ayesha')
  for (const [name, phone] of [
    ['Nasrin Akter', '01711000001'],
    ['Golam Mostafa', '01711000002'],
  ] as const)
    await rpc('leads.add', { name, phone, channel: 'Referral' })
  // Title and time in one string, so that a right time on the wrong lead shows up as a difference.
  const cards = async (text: string) =>
    (await runVexo(company, 'ayesha', text)).events.flatMap(event =>
      event.t === 'confirm'
        ? `${event.title} | ${(event.args ?? []).find(({ k }) => k === 'When')?.v ?? ''}`
        : [],
    )
  // The first nine characters are the day: "Wed 2 Dec, 3:00 pm" gives "Wed 2 Dec" for the title.
  const both = (nasrin: string, golam: string) => [
    `Call Nasrin Akter on ${nasrin.slice(0, 9)} | ${nasrin}`,
    `Call Golam Mostafa on ${golam.slice(0, 9)} | ${golam}`,
  ]
  // 10:00 am stands where no time was said. In the row that meets Nasrin at 3 and calls Golam,
  // Golam gets the day but not her time. A meeting is shown as 15:00, a call as 3:00 pm.
  const [at10, at3, at4] = ['Wed 2 Dec, 10:00 am', 'Wed 2 Dec, 3:00 pm', 'Wed 2 Dec, 4:00 pm']
  // The sentence is put on both sides of the comparison, so that a failure shows which one it was.
  for (const [text, expected] of [
    ['call nasrin and golam tomorrow', both(at10, at10)],
    ['kal nasrin r golam ke phone korte hobe', both(at10, at10)],
    ['call nasrin akter and golam mostafa tomorrow at 3', both(at3, at3)],
    ['call nasrin tomorrow at 3 and golam at 4', both(at3, at4)],
    [
      'meet nasrin tomorrow at 3 and call golam',
      ['Book a meeting with Nasrin Akter | Wed 2 Dec, 15:00', both(at10, at10)[1]],
    ],
  ] as const)
    expect([text, await cards(text)]).toEqual([text, expected])
})

// Two messages in a row leave the question unanswered: one replaces the phone, the other adds a
// note. Both have to be held until "referral" completes the card.
test('what is told of a new lead while it is asked how they were found stands on the card', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'new lead: Babul Akter, 01733445577')
  await runVexo(company, 'ayesha', { thread, text: 'his number is 01733445588' })
  await runVexo(company, 'ayesha', { thread, text: 'he wants 50 school bags' })
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'referral' })
  const args = expect.arrayContaining([
    { k: 'Phone', v: '01733445588' },
    { k: 'Note', v: 'he wants 50 school bags' },
  ])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
})

// Asks the skill's `hears` directly, without the whole assistant. The words that ask for the note
// are cut off its end, and the Bangla ending is taken from the name: "রহমানের" becomes "রহমান".
test.each([
  [
    'Anando Kids er sathe kotha hoise, ora sample chay, note kore rakho',
    'Anando Kids',
    'kotha hoise, ora sample chay',
  ],
  ['আজাদ রহমানের সাথে কথা হয়েছে, স্যাম্পল চায়, লিখে রাখো', 'আজাদ রহমান', 'কথা হয়েছে, স্যাম্পল চায়'],
])('of “%s”, a note is kept on the lead', (text, lead, note) => {
  // The same Bangla letter can be written as one character or as two, so text and expectation are
  // brought to one form before they are compared.
  const spelled = { lead: lead.normalize('NFKC'), note: note.normalize('NFKC') }
  expect(noteOnLead.hears?.(text.normalize('NFKC'))).toEqual(spelled)
})

// The call has to be logged with the lead alone, although "Sultana" also fits a colleague. Nothing
// was said in the thread before that could help.
test('a lead with the last name of a colleague is nobody who works here', async () => {
  company.add({ name: 'Shirin Sultana', role: 'member' })
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Tania Sultana', phone: '01711000001', channel: 'Referral' })
  const text = 'tania sultana ke call korlam, bollo next week e sample dekhbe. note rakho'
  const { events } = await runVexo(company, 'ayesha', text)
  expect(events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: 'Log a call with Tania Sultana: interested' }),
  )
})

// The lead is named in the first message, and the second has just "her", "or" or "ওটাতে". Calls
// and notes both have to find the lead through the thread.
test.each([
  ['set a call with her for monday 11am', 'Call Eva Lund on Mon', 'When'],
  ['or sathe sombar 11 tay ekta call rakho', 'Call Eva Lund on Mon', 'When'],
  ['ওটাতে নোট রাখো স্যাম্পল দেখতে চায়', 'Write a note on Eva Lund', 'স্যাম্পল দেখতে চায়'],
  ['oitate note rakho sample dekhte chay', 'Write a note on Eva Lund', '"sample dekhte chay"'],
])('once a lead was spoken of, “%s” is about it', async (text, title, held) => {
  const lead = { name: 'Eva Lund', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
  const { thread } = await runVexo(company, 'ayesha', 'how does the lead Eva Lund stand')
  const { events } = await runVexo(company, 'ayesha', { thread, text })
  const card = events.find(({ t }) => t === 'confirm')
  expect(card).toMatchObject({ title: expect.stringContaining(title) })
  // The first two rows check that the card has a "When"; the last one, in its quotation marks,
  // that the note is exactly those words. Both sides are brought to one form because of the Bangla
  // letters.
  expect(JSON.stringify(card).normalize('NFKC')).toContain(held.normalize('NFKC'))
})

// Closing needs a reason, and these sentences give none, so a question has to come before any
// card.
test.each(['mark Noor Fashion as lost', 'Noor Fashion কে lost করে দাও'])(
  '“%s” asks why the lead is closed',
  async text => {
    await company
      .as('ayesha')
      .rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
    const { reply } = await runVexo(company, 'ayesha', text)
    expect(reply.ask?.questions[0]?.question).toBe('Why is the lead closed?')
  },
)

// A stage can't be set by hand. The answer tells the present stage and offers a sentence with the
// lead's own name in it that would log a call.
test.each(['move Noor Fashion to reached', 'Noor Fashion ke reached e nao'])(
  '“%s” is answered with what brings a lead there',
  async text => {
    await company
      .as('ayesha')
      .rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
    // The quotation mark right before "New" also shows that the number in front of the stage was
    // cut off.
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /Noor Fashion.* is on “New”\. .*“I called Noor Fashion: interested”/,
    )
  },
)

// The lead's last name is also that of Ayesha Rahman, who asks. The answer has to begin with the
// lead, with no remark ahead of it about a colleague who was left out.
test('of a lead called as a colleague is, that colleague isn’t missed in the answer', async () => {
  const lead = { name: 'Nur Jahan Rahman', phone: '01711000001', channel: 'Referral' }
  await company.as('ayesha').rpc('leads.add', lead)
  const { reply } = await runVexo(company, 'ayesha', 'what does the lead Nur Jahan Rahman want')
  expect(reply.text).toMatch(/^- .*Nur Jahan Rahman/)
})

// These ask how it is done, and name no lead. The answer has to explain the way at once, and not
// ask which lead was won.
test.each(['how do i mark a lead as won', 'lead jeta hishebe kivabe mark korbo'])(
  '“%s” is told where that is done, and not to ask for it here',
  async text => {
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /^A lead is won with the first payment/,
    )
  },
)

// A call planned for Thursday is already there when the second one is logged. The card has to show
// that it will be replaced, and by what.
test('the card of a call shows what it does to the next one, and a day that only the note holds', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const back = { lead: 'Noor Fashion', outcome: 'call back', day: '2026-12-03', time: 'at 4' }
  await (await trySkill(company, 'ayesha', 'lead_call_log', back))?.yes()
  const told = 'called Noor Fashion interested, 10 december e meeting'
  const { reply, events } = await runVexo(company, 'ayesha', told)
  // "interested" came without a day to call again, so the next call is set for 9:00 am on the
  // following day. 10 December was said of a meeting, and isn't used for the call.
  const args = expect.arrayContaining([
    { k: 'Next due', v: 'Wed 2 Dec, 9:00 am (instead of Thu 3 Dec, 4:00 pm)' },
  ])
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', args }))
  // The day is written down but plans nothing, and the reply has to say so, or they might think
  // that a meeting was booked.
  expect(reply.text).toContain('“10 december” stands in the note alone')
})

// The same sentence is sent before and after the time of the meeting, and the clock decides what
// it does.
test('a meeting that is over is logged with what they said, and one that is still to come stays', async () => {
  const { rpc } = company.as('ayesha')
  const added = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const id = ('id' in added && added.id) || ''
  const titles = async (text: string) =>
    (await runVexo(company, 'ayesha', text)).events.flatMap(event =>
      event.t === 'confirm' ? event.title : [],
    )
  // Books the meeting for 11:00 on 3 December directly, which is still ahead at this point.
  await rpc('legacy:apiFunnel', id, 'demo', { at: '2026-12-03T11:00:00' })
  const [note, done] = ['Write a note on Noor Fashion', 'Log the meeting with Noor Fashion: it took place']
  // The booked meeting hasn't come yet, so it can't be the one that took place: what they said is
  // noted, and the booking stays.
  expect(await titles('Noor Fashion meeting hoise, order dibe 500 pcs')).toEqual([note])
  company.clock.now = new Date('2026-12-03T09:00:00Z')
  // Once its time is past, the meeting is logged as well, and that card comes before the note.
  // Without further words there is nothing to note, and a single card remains.
  expect(await titles('Noor Fashion meeting hoise, order dibe 500 pcs')).toEqual([done, note])
  expect(await titles('Noor Fashion এর সাথে মিটিং হয়েছে')).toEqual([done])
  expect(await titles("Noor Fashion didn't come to the meeting")).toEqual([
    'Log the meeting with Noor Fashion: they didn’t come',
  ])
})

// "no, at 5pm", "cancel it" and "undo that" name no lead, so each depends on what was last done in
// its thread.
test('a meeting that was just booked is cancelled again, and one that was just moved goes back', async () => {
  const { rpc } = company.as('ayesha')
  const added = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  const id = ('id' in added && added.id) || ''
  // Sends a text, confirms all cards that come of it and reads the meeting back from the lead, so
  // each step is judged by what was stored.
  const meet = async (text: string, thread?: string) => {
    const asked = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    const ids = asked.events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    await runVexo(company, 'ayesha', { thread: asked.thread, confirm: { ids, yes: true } })
    const { demoAt, demoStatus } = await rpc('leads.lead.get', id)
    return { thread: asked.thread, stands: `${demoAt} ${demoStatus}` }
  }
  const { thread } = await meet('Book a meeting with the lead Noor Fashion on 10 December at 4pm')
  expect((await meet('no, at 5pm', thread)).stands).toBe('2026-12-10T17:00:00 Scheduled')
  // Cancelling changes the status and keeps the time, which is what lets the answers below still
  // name the day and the hour.
  expect((await meet('cancel it', thread)).stands).toBe('2026-12-10T17:00:00 Cancelled')
  // A new thread, so the answer has to come from the lead and not from the conversation.
  const told = (await runVexo(company, 'ayesha', 'When do we meet Noor Fashion?')).reply.text
  expect(told).toContain('the meeting on Thu 10 Dec at 17:00 was cancelled')
  expect(told).not.toContain('Meeting booked')
  for (const asked of ['when is my meeting with Noor Fashion', 'noor fashion er sathe meeting ta kobe jeno'])
    expect((await runVexo(company, 'ayesha', asked)).reply.text).toContain('Thu 10 Dec at 17:00')

  await meet('Book a meeting with the lead Noor Fashion on 11 December at 4pm')
  const moved = await meet('Move the meeting with the lead Noor Fashion to 12 December at 4pm')
  expect(moved.stands).toBe('2026-12-12T16:00:00 Scheduled')
  // Undoing a move restores the day before it, 11 December, and leaves the meeting booked.
  expect((await meet('undo that', moved.thread)).stands).toBe('2026-12-11T16:00:00 Scheduled')
})

// "Rafi" alone means the colleague Rafi Islam, though the lead Iqbal Rafi has that name as well.
// The full name means the lead.
test('a colleague is no lead who is called so as well, and no lead is to be asked', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Iqbal Rafi', phone: '01711000001', channel: 'Referral' })
  const told = async (text: string, thread?: string) =>
    runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
  expect((await told('When do I meet Rafi?')).reply.text).toMatch(/I know of no meeting with .*Rafi Islam/)
  const { reply, thread } = await told('How does Iqbal Rafi stand?')
  expect(reply.text).toContain('01711000001')
  // "he" is the lead by now. A lead doesn't work here, so the reply mustn't suggest asking him,
  // nor come back with a question.
  const { reply: next } = await told('did he get a mail?', thread)
  expect(next.text).not.toContain('should know')
  expect(next.ask).toBeUndefined()
})

// The same words about a payment go two ways. Noor Fashion is a lead, so the answer tells how a
// lead is won; no lead is called Jamuna Stores, so that payment is a matter for the books.
test.each([
  ['Noor Fashion paid 50000', 'A lead is won with the first payment'],
  ['noor fashion 50000 taka dise', 'A lead is won with the first payment'],
  ['Jamuna Stores paid 50000', 'books'],
])('“%s” is about a lead only where one is called so', async (text, told) => {
  await company
    .as('ayesha')
    .rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  expect((await runVexo(company, 'ayesha', text)).reply.text).toContain(told)
})

// Each sentence holds two colleagues. Rafi has the lead now and Tanvir is to get it, whichever is
// named first and whether or not "from" is said.
test.each([
  'give noor fashion from rafi to tanvir',
  'transfer Noor Fashion from Rafi to Tanvir',
  'noor fashion ke rafi r kach theke tanvir ke dao',
  'give noor fashion to tanvir, rafi is busy',
])('“%s” names who has the lead, and who gets it', async text => {
  const { rpc } = company.as('ayesha')
  const { rafi, tanvir } = company.ids
  // Both need access: Rafi to have the lead at the start, and Tanvir to be given it.
  for (const id of [rafi, tanvir]) await rpc('people.access.leads', id, 'Caller')
  const added = await rpc('leads.add', { name: 'Noor Fashion', phone: '01711000001', channel: 'Referral' })
  // Gives the lead to Rafi first, so that the sentences are true when they are said.
  await rpc('legacy:apiAssign', { [('id' in added && added.id) || '']: rafi }, '')
  const { thread, events } = await runVexo(company, 'ayesha', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards.map(({ title }) => title)).toEqual(['Give Noor Fashion to Tanvir Ahmed'])
  const confirm = { ids: cards.map(({ id }) => id), yes: true }
  // A single line after "Done:" means that one thing was done, and nothing else was added to the
  // reply.
  expect((await runVexo(company, 'ayesha', { thread, confirm })).reply.text).toMatch(/^Done: [^\n]+$/)
})
