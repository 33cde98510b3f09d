/*
 * Runs the notice skills against a company that is opened before each test and closed after it, so
 * a test sees only the notices it saved itself. Most tests take the same path: rpc calls as some
 * person set up the state, trySkill runs one skill by name with its slots already filled, and the
 * text or the proposed acts are compared. An act is only a card to agree to; tests call its yes()
 * where a later step needs it carried out. Where the wording itself matters, the typed sentence
 * goes through runVexo instead, and the reply and its confirm events are read.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { NoticeSave } from '../../../model/notices/methods'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { draftNotice } from './draft-notice'

/**
 * Set by beforeEach, so it can be used inside a test's body but not in a test.each table: those
 * are built while the file loads, before any company is open.
 */
let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The base that tests spread and override, which leaves this object itself unchanged. It asks
 * everybody for an answer by 3 December. Tests that want a notice nobody has to answer set level
 * to “info” and ackBy to an empty string together.
 */
const NOTICE: NoticeSave = {
  ...{ title: 'Fire drill', body: 'Walk to the gate.', kind: 'safety', level: 'important' },
  ...{ audience: { everyone: true }, startsAt: '', endsAt: '2026-12-08T04:00:00.000Z', ackBy: '2026-12-03' },
  ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
}

// Both send the same words without saying whom they are for, yet the card has to name the reach
// that the sender has: a team for tanvir, the whole company for ayesha.
test.each([
  ['tanvir', 'Your team'],
  ['ayesha', 'Everybody in the company'],
])('%s reads on the card whom a notice to everybody reaches: %s', async (who, whom) => {
  const notice = await trySkill(company, who, 'notice_tell', { text: 'we start at 7' })
  expect(notice?.acts?.[0]?.details).toContainEqual({ k: 'For', v: whom })
})

test('whoever has not answered a notice is counted and reminded', async () => {
  // Nothing has been posted yet that waits for an answer, so there must be no card to agree to,
  // only words.
  expect(await trySkill(company, 'ayesha', 'notices_remind')).not.toHaveProperty('acts')
  const { id } = await company.as('ayesha').rpc('notices.save', NOTICE)
  // This one asks for no answer. It is here to show that such a notice is listed among somebody's
  // own, but is neither counted as waiting nor reminded of.
  await company.as('ayesha').rpc('notices.save', { ...NOTICE, title: 'Lunch', level: 'info', ackBy: '' })
  await company.as('rafi').rpc('notices.ack', id)
  expect((await trySkill(company, 'rafi', 'notices_mine'))?.text).toContain('Lunch')
  expect((await trySkill(company, 'lipi', 'notices_mine'))?.text).toMatch(/Fire drill.*answered by Thu 3 Dec/)

  const unread = await trySkill(company, 'ayesha', 'notices_unread', { what: 'fire' })
  // Five people got the notice. Rafi alone acknowledged it, which counts as opening it too: 1 of 5
  // opened it, and 5 - 1 = 4 still have to answer.
  expect(unread?.text).toMatch(/Fire drill.*opened by 1 of 5, 4 still to answer it/)
  // The middle group skips however many other names are listed before Lipi's, so the test doesn't
  // depend on the order of people.
  expect(unread?.text).toMatch(/Haven't opened it:\n(- .*\n)*- Lipi Akter/)
  expect(unread?.text).not.toContain('Lunch')
  // “gate” stands only in the body and “drill” only in the title, so a notice has to be found by
  // the words of both.
  expect((await trySkill(company, 'lipi', 'notice_read', { what: 'gate drill' }))?.text).toMatch(
    /Fire drill.*Ayesha Rahman:\n\nWalk to the gate\.\n\nIt still waits for your answer, by Thu 3 Dec/,
  )
  // whoever posted it didn't get it themselves
  expect((await trySkill(company, 'ayesha', 'notice_read', { what: 'drill' }))?.text).toContain('Walk to the')

  // Fire drill is the only notice that waits for nila, and even so it must not be offered for a
  // word that doesn't fit it: she would confirm something she didn't mean.
  const other = await trySkill(company, 'nila', 'notice_acknowledge', { what: 'canteen' })
  expect(other?.text).toMatch(/^I can't find “canteen” among the notices that wait/)
  const answer = await trySkill(company, 'nila', 'notice_acknowledge', { what: 'about the drill' })
  // toMatchObject wants arrays of equal length, so the card shows exactly these two details: who
  // posted it and its full text, which is what nila agrees to.
  expect(answer?.acts).toMatchObject([
    { details: [{ v: 'Ayesha Rahman' }, { v: 'Walk to the gate.' }], weight: 'danger' },
  ])
  // With Fire drill answered, only Lunch is left, and that asks for no answer. So the same skill
  // without a title now finds nothing.
  await answer?.yes()
  expect((await trySkill(company, 'nila', 'notice_acknowledge'))?.text).toMatch(/^No notice waits/)

  const remind = await trySkill(company, 'ayesha', 'notices_remind')
  expect(remind?.acts).toMatchObject([{ title: 'Remind people about “Fire drill”', weight: 'danger' }])
  await remind?.yes()
  // Reads the notifications as the person who gets them, to see what really arrived and not what
  // the card promised.
  const bells = async (who: string) =>
    (await company.as(who).rpc('notify.list', 1)).items.map(({ text }) => text)
  const reminder = 'Please acknowledge by Thu 3 Dec: Fire drill'
  // Lipi had the notice read to her above but never answered it, so reading alone doesn't spare
  // her the reminder. Rafi acknowledged it before the reminder went out and must not be bothered
  // again.
  expect(await bells('lipi')).toContain(reminder)
  expect(await bells('rafi')).not.toContain(reminder)
})

test('an owner reads all of a notice before they approve it', async () => {
  const body = 'Walk to the gate.\nNobody is paid for the time.'
  await company.as('tanvir').rpc('notices.save', { ...NOTICE, body })
  // The pattern is anchored at both ends without the m flag, so this is the whole reply: the
  // notice is listed as waiting, and nothing is said to be out.
  expect((await trySkill(company, 'tanvir', 'notice_sent', { what: 'drill' }))?.text).toMatch(
    /^Not out yet:\n- .*Fire drill.* waits for an owner's approval$/,
  )
  const approval = await trySkill(company, 'ayesha', 'approvals_approve')
  // The second line is the one that matters to whoever approves. Comparing with the whole body
  // fails if the card shortens it or stops at the line break.
  expect(approval?.acts?.[0]?.details).toContainEqual({ k: 'Details', v: body })
})

test('a notice about an event says when and where it is, whatever people call it', async () => {
  // The time is stored in UTC and told in local time, six hours ahead: 07:00Z has to read 13:00 on
  // the same Thursday.
  const event = { eventAt: '2026-12-03T07:00:00.000Z', eventPlace: 'Roof' }
  // The fields after each spread win over those of NOTICE. Without “as const”, kind and level
  // would widen to plain strings, which the typed rpc call doesn't take.
  const lunch = {
    ...NOTICE,
    title: 'Lunch for guests',
    ...event,
    kind: 'event',
    level: 'info',
    ackBy: '',
  } as const
  await company.as('ayesha').rpc('notices.save', lunch)
  // The title is English and the question Bangla, for “the guests' lunch”, so the match has to
  // work across the two languages and in spite of the word endings.
  expect((await trySkill(company, 'rafi', 'notice_read', { what: 'মেহমানদের লাঞ্চটা' }))?.text).toContain(
    '**Thu 3 Dec 2026, 13:00, Roof**',
  )
  // and is no answer to whoever asks for some rule
  const { reply } = await runVexo(company, 'rafi', 'niyom ta ki')
  expect(reply.text).not.toContain('Lunch for guests')
})

test('a notice that was sent as a file is found by what it is about', async () => {
  // The content is no more than the opening line of a PDF, so whatever finds this notice can't
  // come from inside the file.
  const file = {
    name: 'drill.pdf',
    mime: 'application/pdf',
    b64: Buffer.from('%PDF-1.7\n').toString('base64'),
  }
  await company.as('ayesha').rpc('docs.send', {
    ...{ title: 'Fire drill on Thursday', note: 'At 11:00, on all floors.', kind: 'notice', needsAck: false },
    ...{ audience: { everyone: true }, file },
  })
  const { reply } = await runVexo(company, 'rafi', 'when is the next fire drill')
  // A dot stops at a line break, so sender and “no later” have to share the first line with the
  // title, while the group with \n lets the note follow further down.
  expect(reply.text).toMatch(/^\*\*Fire drill on Thursday\*\*, from Ayesha Rahman.*no later(.|\n)*At 11:00/)
  expect((await trySkill(company, 'rafi', 'notice_read', { what: 'picnic' }))?.text).toMatch(/^No notice was/)
})

test('a notice for a kind of work reaches the line leader of those who do it as well', async () => {
  const { id: nusrat } = company.add({ name: 'Nusrat Jahan', role: 'member', jobTitle: 'Sewing supervisor' })
  // Her job title doesn't mention sewing. What ties her to it here is that she reports to Nusrat,
  // whose title does.
  const { id: shirin } = company.add({
    ...{ name: 'Shirin Sultana', role: 'member', jobTitle: 'Line leader' },
    managerId: nusrat,
  })
  const draft = await trySkill(company, 'ayesha', 'notice_tell', { text: 'Start at 7', whom: 'sewing' })
  // The array has to match in length and order, so nobody else of the company may slip into the
  // audience.
  expect(draft?.acts?.[0]?.args).toMatchObject([{ audience: { people: [nusrat, shirin] } }])
})

test('what is told to somebody’s team goes to all below them, and not to them', async () => {
  const { id: nusrat } = company.add({ name: 'Nusrat Jahan', role: 'manager' })
  const { id: shirin } = company.add({ name: 'Shirin Sultana', role: 'manager', managerId: nusrat })
  // The chain is Nusrat, then Shirin, then Sumi. Sumi is two steps down, so a lookup of direct
  // reports alone would miss her.
  const { id: sumi } = company.add({ name: 'Sumi Das', role: 'member', managerId: shirin })
  // The same request in English and in Bangla typed with Latin letters; both must end in the same
  // card.
  for (const text of ["tell nusrat's team to start at 7", 'nusrat er team ke bolo kal 7 tay ashte']) {
    const { events } = await runVexo(company, 'ayesha', { text })
    // flatMap both drops the other events and narrows the type to confirm events, so that args can
    // be read below.
    const [card] = events.flatMap(event => (event.t === 'confirm' ? [event] : []))
    expect(card?.args).toContainEqual({ k: 'For', v: 'Shirin Sultana and Sumi Das' })
  }
  const draft = await trySkill(company, 'ayesha', 'notice_tell', {
    text: 'Start at 7',
    whom: "nusrat's team",
  })
  expect(draft?.acts?.[0]?.args).toMatchObject([{ audience: { people: [shirin, sumi] } }])
})

test('a notice that somebody else sent as a file isn’t called theirs', async () => {
  await company.as('farhana').rpc('docs.send', {
    ...{ title: 'Fire drill', note: '', kind: 'notice', needsAck: false },
    audience: { everyone: true },
    file: { name: 'drill.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 x').toString('base64') },
  })
  // No title is given, so each person is answered about whatever they may ask about. Farhana sent
  // the file and hears “of yours”; tanvir sees the same notice but must be told her name instead.
  const unreadFor = async (who: string) => (await trySkill(company, who, 'notices_unread'))?.text
  expect(await unreadFor('farhana')).toMatch(/of yours yet:\n- \*\*Fire drill/)
  expect(await unreadFor('tanvir')).toMatch(/^\*\*Fire drill.*Farhana.* sent it\.$/)
})

test('of a longer notice, what stands first is its title', async () => {
  // Nothing is saved here, as yes() isn't called: this is the first argument that the act would be
  // carried out with.
  const saved = async (text: string) =>
    (await trySkill(company, 'ayesha', 'notice_tell', { text }))?.acts?.[0]?.args[0]
  // The first clause ends at the comma and makes the title, 'শুক্রবার ফ্যাক্টরি খোলা থাকবে'. The
  // body keeps the whole sentence, so nothing is lost by the cut, and gets its closing mark.
  expect(await saved('শুক্রবার ফ্যাক্টরি খোলা থাকবে, দুপুর ১টা পর্যন্ত কাজ হবে')).toMatchObject({
    title: 'শুক্রবার ফ্যাক্টরি খোলা থাকবে',
    body: 'শুক্রবার ফ্যাক্টরি খোলা থাকবে, দুপুর ১টা পর্যন্ত কাজ হবে।',
  })
  // Here the comma only separates things in a list. Cutting there would leave “Bring your helmets”
  // as the title, so the whole text becomes the title and the body stays empty instead of
  // repeating it.
  expect(await saved('bring your helmets, gloves and masks')).toMatchObject({
    title: 'Bring your helmets, gloves and masks',
    body: '',
  })
})

test('a drafted notice is posted by “post it”, and never written twice', async () => {
  // Each call sends the same text and asks for a draft; only whom it is for changes. What comes
  // back therefore depends on the drafts that already exist, which is why the order of the steps
  // below matters.
  const tell = (text: string, whom?: string) =>
    trySkill(company, 'ayesha', 'notice_tell', { text, whom, draft: 'draft' })
  const text = 'the canteen is closed on friday 1 january'
  expect((await trySkill(company, 'ayesha', 'notice_post'))?.text).toMatch(/^No draft of yours/)
  await (await tell(text, 'my team'))?.yes()
  // A draft for “my team” was saved without anybody chosen, so it can't be posted until somebody
  // is.
  expect((await trySkill(company, 'ayesha', 'notice_post'))?.text).toMatch(/is for nobody yet/)
  // once it is for everybody, that draft is
  const draft = await tell(text)
  expect(draft?.acts).toMatchObject([{ next: expect.stringContaining('Nobody else has it yet') }])
  await draft?.yes()
  // The third time the same words are told, a draft for everybody exists already. The act is now
  // to publish that one, not to write another.
  const posting = await tell(text)
  expect(posting?.acts).toMatchObject([{ fn: 'notices.publish', weight: 'danger' }])
  // “Post it” and telling it again have to lead to the very same act, whichever way somebody gets
  // there.
  expect((await trySkill(company, 'ayesha', 'notice_post'))?.acts).toEqual(posting?.acts)
  await posting?.yes()
  // Two yeses to a draft and one to posting leave a single item: the array must match in length,
  // so a second copy would fail here.
  expect((await company.as('ayesha').rpc('notices.sent', { show: 'all' })).items).toMatchObject([
    { title: 'The canteen is closed on Friday 1 January', status: 'live', audience: { everyone: true } },
  ])
})

test('the last notice is taken back without its title, and no draft is', async () => {
  const { rpc } = company.as('ayesha')
  // Saved one after the other and not in parallel, as the test rests on Fire drill being the later
  // of the two.
  for (const title of ['Lunch', 'Fire drill']) await rpc('notices.save', { ...NOTICE, title })
  // The newest of all, but a draft has reached nobody, so there is nothing to take back and Fire
  // drill remains the last one sent.
  await rpc('notices.save', { ...NOTICE, title: 'Bonus', draft: true })
  for (const what of ['the notice sent last', 'back'])
    expect((await trySkill(company, 'ayesha', 'notice_delete', { what }))?.acts).toMatchObject([
      { title: 'Take back “Fire drill”' },
    ])
})

test('what is for some never becomes what was drafted for everybody', async () => {
  const tell = (whom?: string, draft?: string) =>
    trySkill(company, 'ayesha', 'notice_tell', { text: 'We cut 10 jobs', whom, draft })
  // The draft for everybody has to exist first, with the same words, for the later calls to have
  // something they could wrongly pick up.
  await (await tell(undefined, 'draft'))?.yes()
  for (const whom of ['IT team', 'my team']) {
    const draft = await tell(whom)
    // The same text for a narrower group gives a save of its own. Publishing the existing draft
    // here would tell the whole company what was meant for a few.
    expect(draft?.acts).toMatchObject([{ fn: 'notices.save', args: [{ audience: {}, draft: true }] }])
    // “My team” needs no remark, while a name that finds nobody is said outright, since the sender
    // then has to choose the people by hand.
    expect(draft?.text ?? '').toBe(
      whom === 'my team'
        ? ''
        : 'I found nobody called “IT team” here, so choose whom it is for before you post it.',
    )
  }
  // Neither draft for some was agreed to, so the one for everybody is still as it was, and the
  // same words without a group find it again.
  expect((await tell())?.acts).toMatchObject([{ fn: 'notices.publish' }])
})

test('what somebody has everybody told goes out with the yes, and after an owner where they aren’t one', async () => {
  // Collects the titles of all confirm events. Comparing the full list also proves that one
  // sentence gives one card and no second.
  const cards = async (who: string, asked: string) =>
    (await runVexo(company, who, asked)).events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  expect(await cards('ayesha', 'tell everybody that the office is closed on 1 January')).toEqual([
    'Post a notice: The office is closed on 1 January',
  ])
  expect(await cards('ayesha', 'draft a notice: the gate is closed on Sunday')).toEqual([
    'Draft a notice: The gate is closed on Sunday',
  ])
  // The same steps for both: an owner's yes puts the notice out, while tanvir's only hands it on
  // for approval.
  for (const [who, text, status] of [
    ['ayesha', 'Lunch is at 1', 'live'],
    ['tanvir', 'We start at 7', 'pending'],
  ] as const) {
    const card = await trySkill(company, who, 'notice_tell', { text })
    expect(card?.acts).toMatchObject([{ weight: 'danger' }])
    await card?.yes()
    const { items } = await company.as(who).rpc('notices.sent', { show: 'all' })
    expect(items.find(({ title }) => title === text)?.status).toBe(status)
  }
})

test("a holiday's notice says what the calendar says, and stays a draft", async () => {
  const when = { from: '2026-12-12', to: '2026-12-18', label: 'next week' }
  const draft = (values: Record<string, unknown>) => trySkill(company, 'ayesha', 'notice_draft', values)
  const seeded = await company.as('ayesha').rpc('time.holidays.list', 2026)
  // The company starts with holidays of its own in 2026. They are removed so that the first draft
  // finds none, and only the one saved below can be met.
  for (const { id } of seeded) await company.as('ayesha').rpc('time.holidays.remove', id)
  expect((await draft({ about: 'holiday', when }))?.text).toMatch(/^No holiday next week/)
  await company
    .as('ayesha')
    .rpc('time.holidays.save', { day: '2026-12-16', name: 'Victory Day', kind: 'general' })
  const found = await draft({ about: 'holiday', when })
  // The day comes from the calendar entry: 16 December lies within 12 to 18 December, and its
  // weekday and name are put into the sentence.
  expect(found?.acts?.[0]?.details).toContainEqual({
    k: 'Text',
    v: 'We are closed on Wed 16 Dec 2026 for Victory Day.',
  })
  await found?.yes()
  // Agreeing to this card only saves the draft; it isn't posted. holidayDay keeps the tie to the
  // calendar entry.
  expect((await company.as('ayesha').rpc('notices.sent', { show: 'all' })).items).toMatchObject([
    { title: 'Holiday: Victory Day', status: 'draft', holidayDay: '2026-12-16' },
  ])
  // No calendar can tell what a notice about parking should say, so the skill throws to name the
  // slot it still needs.
  await expect(draft({ about: 'parking' })).rejects.toMatchObject({ slot: 'text' })
  // This range ends on 11 December, five days before the holiday. The next one is drafted all the
  // same, but the text has to say that it isn't next week.
  const before = { from: '2026-12-05', to: '2026-12-11', label: 'next week' }
  const next = await trySkill(company, 'ayesha', 'notice_draft', { about: 'holiday', when: before })
  expect(next).toMatchObject({
    acts: [{ title: 'Draft a notice: Holiday: Victory Day' }],
    text: expect.stringMatching(/^No holiday next week .* This is the next one\.$/),
  })
})

// What is heard are the slots as typed: “next week” is still words here, not yet the range of days
// that the test above passes. The last row only asks about the holiday, so nothing may be drafted.
test.each([
  ["Draft a notice about next week's holiday", { about: 'holiday', when: 'next week' }],
  ['Write a notice about the holiday', { about: 'holiday' }],
  ["What about next week's holiday?", undefined],
])('“%s” asks for %j', (text, heard) => {
  expect(draftNotice.hears?.(text)).toEqual(heard)
})

test.each([
  'The lift is closed, only for sewing',
  'The lift is closed, shudhu sewing er jonno',
  'Shudhu sewing er jonno: The lift is closed',
])('“%s” is never for everybody', async text => {
  const { acts } = (await trySkill(company, 'ayesha', 'notice_tell', { text })) ?? {}
  // The limiting words are cut from the title wherever they stood, at the end or in front. The
  // pattern leaves open what kind of card it is.
  expect(acts?.[0]?.title).toMatch(/notice: The lift is closed$/)
  expect(acts?.[0]?.args).not.toMatchObject([{ audience: { everyone: true } }])
})

test('whom a notice is for is no title of it', async () => {
  // Here the subject holds nothing but the audience. Taking it as a title would post a notice
  // called “everyone”, so the text is asked for instead.
  for (const about of ['everyone', 'to everybody', 'সবাইকে'])
    await expect(trySkill(company, 'ayesha', 'notice_draft', { about })).rejects.toMatchObject({
      slot: 'text',
    })
  await expect(trySkill(company, 'ayesha', 'notice_tell', { text: 'Everyone' })).rejects.toMatchObject({
    slot: 'text',
  })
  expect(
    await trySkill(company, 'ayesha', 'notice_tell', { text: 'The lift is closed on Sunday, for everybody' }),
  ).toMatchObject({ acts: [{ title: 'Post a notice: The lift is closed on Sunday' }] })
  // The two slots share the work: “for everyone” sets the audience and “Fire drill” gives the
  // title.
  const draft = await trySkill(company, 'ayesha', 'notice_draft', {
    about: 'for everyone',
    text: 'Fire drill',
  })
  expect(draft?.acts).toMatchObject([
    { title: 'Draft a notice: Fire drill', args: [{ audience: { everyone: true } }] },
  ])
})

// The same words stand on both sides, so none decides alone. “Keep lipi out” leaves a person out
// of the notice, while “keep the bags out” is what the notice says.
test.each([
  ['but the sewing team: come at 9', false],
  ['minus lipi: we move in March', false],
  ['but keep lipi out: party on Sunday', false],
  ['party for Lipi on Sunday, don’t tell her', false],
  ['kintu lipi jeno na jane: kal party', false],
  ['kal party, lipi ke bolo na', false],
  ['কিন্তু লিপিকে না: কাল পার্টি', false],
  ['but remember to bring your card: we count', true],
  ['don’t let children in', true],
  ['keep the bags out', true],
  ['Lipi is on leave, write to Rafi', true],
])('whether “%s” is drafted for everybody: %s', async (text, isDrafted) => {
  const found = await trySkill(company, 'ayesha', 'notice_tell', { text })
  expect(Boolean(found?.acts)).toBe(isDrafted)
  // A refusal and no card: a notice for everybody would reach the very person who was to be left
  // out.
  if (!isDrafted) expect(found?.text).toMatch(/^I can’t leave anybody out of a notice/)
})

test('whoever says that they read something has just that confirmed', async () => {
  // A policy that lipi alone gets and has to confirm, sent as a file. Together with the notice for
  // visitors, two things wait for her at once.
  const send = (title: string) =>
    company.as('farhana').rpc('docs.send', {
      ...{ title, note: '', kind: 'policy', needsAck: true },
      audience: { people: [company.ids.lipi] },
      file: { name: 'p.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 x').toString('base64') },
    })
  await company.as('ayesha').rpc('notices.save', { ...NOTICE, title: 'New rules for visitors' })
  await send('Leave policy')
  // Adds “CARD” to the reply when a card to acknowledge the visitors' notice came with it, so that
  // one pattern can check both the words and the presence or absence of the card.
  const said = async (text: string) => {
    const { reply, events } = await runVexo(company, 'lipi', text)
    return `${reply.text}${JSON.stringify(events).includes('Acknowledge “New rules for visitors”') ? ' CARD' : ''}`
  }
  // None of these quotes the title, and they come in English, Bangla in Latin letters and Bangla
  // script. The second argument of expect names the sentence that failed.
  for (const text of [
    'i have read the visitor rules',
    'visitor notice pore felchi',
    'ভিজিটরের নোটিশটা পড়লাম, কনফার্ম করে দেন',
  ])
    expect(await said(text), text).toMatch(/CARD$/)
  // The policy is a document with a confirmation of its own, so she is sent to do it herself and
  // gets no card for it, nor one for the other notice.
  for (const text of [
    'i read the leave policy, confirm it for me',
    'leave policy ta pore felsi, confirm kore dao',
  ])
    expect(await said(text), text).toMatch(/^You confirm “Leave policy” yourself/)
  // which of the two, it can't know
  expect(await said('পড়েছি, সই করে দাও')).toMatch(/^I confirmed nothing(?!.*CARD$)/s)
  // those who ask want to know whether it still waits
  expect(await said('have i read the leave policy?')).toMatch(/waits for you to read and confirm it/)
})

test('who has read a notice is told of one person as well, and who comes is written down nowhere', async () => {
  const lunch = { title: 'Lunch on the roof', level: 'info' as const, ackBy: '' }
  await company.as('ayesha').rpc('notices.save', { ...NOTICE, ...lunch })
  const told = async (who: string, text: string) => (await runVexo(company, who, text)).reply.text
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  // The person is passed as already looked up, with id and name, so the answer is about Rafi alone
  // instead of the whole list of those who haven't opened it.
  const ofRafi = await trySkill(company, 'ayesha', 'notices_unread', { what: 'lunch', who })
  expect(ofRafi?.text).toMatch(/Rafi Islam hasn’t opened .*Lunch/)
  // Coming to the lunch isn't the same as reading about it. An answer with numbers of readers
  // would be taken for a list of guests.
  for (const text of ['lunch e ami ashbo na', 'ছাদের লাঞ্চে কে কে আসবে?', 'who is coming to the lunch?'])
    expect(await told('lipi', text), text).toMatch(/^Nobody writes down here who comes/)
})
