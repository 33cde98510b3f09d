import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { decideLeaveSkills } from './decide-leave-skills'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
  company.inside(call => call.records(People).change(company.ids.lipi, { managerId: company.ids.tanvir }))
})
afterEach(() => company.close())

async function ask(who: string, start: string, end = start) {
  const { rpc } = company.as(who)
  const { types } = await rpc('time.boot')
  const typeId = types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  return rpc('time.leave.request', { typeId, start, end, half: 'none', reason: 'Family' })
}
const statuses = async () =>
  (await company.as('tanvir').rpc('time.leave.list', { scope: 'team', status: '', typeId: '' })).items.map(
    ({ name, start, status }) => `${name} ${start} ${status}`,
  )

test('an owner may approve their own leave; others hear whom theirs waits for', async () => {
  await ask('ayesha', '2026-12-08')
  await ask('rafi', '2026-12-08')
  const { events } = await runVexo(company, 'ayesha', 'approve my casual leave on 8 december')
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: 'Approve your own leave' }))
  const own = await trySkill(company, 'tanvir', 'leave_approve', {
    who: { id: company.ids.tanvir, name: '' },
  })
  expect(own?.acts).toBeUndefined()
  const waits = await trySkill(company, 'rafi', 'approvals_waiting', { about: 'leave' })
  expect(waits?.text).toMatch(/^Nothing .*\nYour own leave, .*8 Dec.* waits for an answer from \*\*Tanvir/)
})

test('leave is approved where nobody of the team is away, also of those who ask at the same time', async () => {
  await ask('rafi', '2026-12-06', '2026-12-07')
  await ask('lipi', '2026-12-07', '2026-12-08')
  await ask('rafi', '2026-12-14')
  expect(await trySkill(company, 'lipi', 'leave_approve')).toMatchObject({
    text: 'No leave request waits for your answer.',
  })

  const all = await trySkill(company, 'tanvir', 'leave_approve')
  expect(all?.acts?.map(({ weight }) => weight)).toEqual(['danger', 'danger', 'danger'])
  // a yes to all of them has both away on 7 December
  expect(all?.acts?.map(({ details }) => details.find(({ k }) => k === 'Also away then')?.v).sort()).toEqual([
    'Lipi Akter (asks for it too)',
    'Nobody on their team',
    'Rafi Islam (asks for it too)',
  ])

  const free = await trySkill(company, 'tanvir', 'leave_approve', { only: 'free' })
  expect(free?.text).toMatch(/Lipi Akter.*7 Dec – 8 Dec: Rafi Islam away too/)
  await free?.yes()
  expect((await statuses()).sort()).toEqual([
    'Lipi Akter 2026-12-07 pending',
    'Rafi Islam 2026-12-06 approved',
    'Rafi Islam 2026-12-14 approved',
  ])
  // what was approved counts as well
  const again = await trySkill(company, 'tanvir', 'leave_approve', { only: 'free' })
  expect(again).not.toHaveProperty('acts')
  expect(again?.text).toContain('Rafi Islam away too')
})

test.each([
  ["approve all the leave requests waiting for me except lipi's", ["Approve Rafi Islam's leave"]],
  ['approve the leave of everyone except lipi', ["Approve Rafi Islam's leave"]],
  ['lipi er ta bade sob chuti approve koro', ["Approve Rafi Islam's leave"]],
  ["approve all leave except lipi's and rafi's", []],
  ['approve all leave except the urgent ones', []],
  // whoever is named only to be ruled out is never approved
  ["approve the leaves, not lipi's", ["Approve Rafi Islam's leave"]],
  ["approve rafi's leave not lipi's", ["Approve Rafi Islam's leave"]],
  ["approve lipi's leave, no, not lipi's", []],
  ["approve all of the team's leave, not lipi's", []],
  ['chuti gula approve koro, lipi er ta na', ["Approve Rafi Islam's leave"]],
  ['লিপিরটা না, রাফিরটা মঞ্জুর করো', ["Approve Rafi Islam's leave"]],
  ['give rafi casual leave on 14 december', ['Enter 1 day of leave for Rafi Islam']],
  ['give rafi his leave', ["Approve Rafi Islam's leave"]],
  ["approve rafi's and lipi's leave", ["Approve Rafi Islam's leave", "Approve Lipi Akter's leave"]],
  ['approve rafi and lipi’s leave', ["Approve Rafi Islam's leave", "Approve Lipi Akter's leave"]],
  // what else waits of hers isn't meant
  ["approve nila's and rafi's leave", ["Approve Rafi Islam's leave"]],
])('“%s” prepares %j', async (text, cards) => {
  await ask('rafi', '2026-12-06')
  await ask('lipi', '2026-12-08')
  const { events } = await runVexo(company, 'tanvir', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(cards)
})

test.each(['why does he want it', 'why does Rafi want that?', 'keno chaise'])(
  'while its card waits, “%s” is answered by what stands there',
  async text => {
    await ask('rafi', '2026-12-06')
    const { thread } = await runVexo(company, 'tanvir', 'approve rafi’s leave')
    expect((await runVexo(company, 'tanvir', { text, thread })).reply.text).toMatch(/^This is all .*Family/s)
  },
)

test.each(['ok for all', 'all ok', 'yes to all of them', 'sob thik ache', 'সবগুলো ঠিক আছে'])(
  'after a list of leave that waits, “%s” prepares all of it',
  async text => {
    await ask('rafi', '2026-12-06')
    await ask('lipi', '2026-12-14')
    const { thread } = await runVexo(company, 'tanvir', 'any leave waiting?')
    const { events } = await runVexo(company, 'tanvir', { text, thread })
    const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    expect(cards.toSorted()).toEqual(["Approve Lipi Akter's leave", "Approve Rafi Islam's leave"])
  },
)

test('what waits for their manager is approved by whoever answers for them as well', async () => {
  await ask('rafi', '2026-12-06')
  const { events } = await runVexo(company, 'ayesha', 'approve rafi')
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([
    "Approve Rafi Islam's leave",
  ])
  expect((await runVexo(company, 'ayesha', 'approve lipi')).reply.text).toBe(
    'Nothing of Lipi Akter waits for your answer.',
  )
})

test.each([
  [['say no to rafi, tell him the buyer comes'], 'the buyer comes'],
  [['who asked for leave?', 'refuse it, tell rafi to take it in february'], 'take it in february'],
  [['rafi er chuti reject koro, take bolo buyer ashbe'], 'buyer ashbe'],
  [['rafi er chuti reject koro, porer shoptahe nite parbe'], 'porer shoptahe nite parbe'],
  [['রাফির ছুটি বাতিল করো, বায়ার আসবে'], 'বায়ার আসবে'],
  [["decline rafi's leave", 'tell him the buyer comes'], 'the buyer comes'],
  [["don't approve rafi's leave, tell him the buyer comes"], 'the buyer comes'],
  [["decline rafi's leave", 'reason: buyer comes'], 'buyer comes'],
  [['cancel rafis leave and tell him why: shipment'], 'shipment'],
  [['rafir chuti batil koro ar take bolo keno: shipment'], 'shipment'],
  [["cancel rafi's leave and tell him", 'the buyer comes'], 'the buyer comes'],
  [["decline rafi's leave", 'say that we have the audit'], 'we have the audit'],
])('after %j he reads why, and only that', async (texts, why) => {
  await ask('rafi', '2026-12-06')
  let thread: string | undefined
  let cards: [title: string, told: string | undefined][] = []
  for (const text of texts) {
    const run = await runVexo(company, 'tanvir', { text, ...(thread && { thread }) })
    thread = run.thread
    cards = run.events.flatMap(event =>
      event.t === 'confirm' ? [[event.title, event.args?.find(({ k }) => k === 'They are told')?.v]] : [],
    )
  }
  expect(cards).toEqual([["Decline Rafi Islam's leave", why]])
})

test.each([
  ['he can have the 7th', true],
  ['she can take half of it in january', true],
  ['৭ তারিখ নিতে পারবে', true],
  ['we can take no more off on sunday', false],
  ["he can't have the 7th", false],
])('“%s” beside a refusal enters no leave, and says so', async (reason, isSaid) => {
  await ask('rafi', '2026-12-06', '2026-12-07')
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const found = await trySkill(company, 'tanvir', 'leave_decline', { who, reason })
  expect(found?.acts).toHaveLength(1)
  expect(found?.text?.includes('say “Put Rafi on casual leave”') ?? false).toBe(isSaid)
})

test('“give a day off” without a name is for whoever says it, unless somebody else was just spoken of', async () => {
  const own = expect.objectContaining({ t: 'confirm', title: 'Ask for 1 day of casual leave' })
  const casual = 'tahole robibar ekdin casual chuti diye dao'
  expect((await runVexo(company, 'rafi', casual)).events).toContainEqual(own)
  const text = 'robibar ekdin chuti diye dao'
  const asksForKind = [expect.objectContaining({ question: 'Which kind of leave?' })]
  const titles = (run: Awaited<ReturnType<typeof runVexo>>) => run.reply.steps.map(({ label }) => label)
  const ofOwn = await runVexo(company, 'tanvir', text)
  expect(ofOwn.reply.ask?.questions).toEqual(asksForKind)
  expect(titles(ofOwn)).toEqual(['Ask for leave'])
  const { thread } = await runVexo(company, 'tanvir', 'how much leave does rafi have left?')
  expect(titles(await runVexo(company, 'tanvir', { thread, text }))).toEqual(["Enter somebody's leave"])
})

test.each(['leave_approve', 'leave_decline'])(
  '%s means only leave of the kind that is named',
  async skill => {
    await ask('rafi', '2026-12-06')
    const asked = { who: { id: company.ids.rafi, name: 'Rafi Islam' }, reason: 'Stocktaking' }
    expect(await trySkill(company, 'tanvir', skill, { ...asked, kind: 'sick leave' })).toMatchObject({
      text: 'No sick leave of Rafi Islam waits for your answer.',
    })
    const meant = await trySkill(company, 'tanvir', skill, { ...asked, kind: 'casual leave' })
    expect(meant?.acts).toHaveLength(1)
  },
)

test('the leave that is meant is declined or withdrawn, and no other', async () => {
  await ask('rafi', '2026-12-06')
  await ask('rafi', '2026-12-14')
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const when = { from: '2026-12-13', to: '2026-12-19', label: 'next week' }
  const decline = { who, reason: 'Stocktaking' }
  await expect(trySkill(company, 'tanvir', 'leave_decline', decline)).rejects.toMatchObject({
    slot: 'when',
    question: { options: [{ label: 'Sun 6 Dec' }, { label: 'Mon 14 Dec' }] },
  })
  expect((await trySkill(company, 'tanvir', 'leave_approve', { who, when }))?.acts).toHaveLength(1)
  const today = { from: '2026-12-01', to: '2026-12-01', label: 'today' }
  expect(await trySkill(company, 'tanvir', 'leave_approve', { who, when: today })).toMatchObject({
    text: expect.stringMatching(/^No leave of Rafi Islam today waits for your answer\. For other days/),
  })
  const declined = await trySkill(company, 'tanvir', 'leave_decline', { ...decline, when })
  expect(declined).toMatchObject({ acts: [{ weight: 'danger' }] })
  await declined?.yes()
  expect(await statuses()).toContain('Rafi Islam 2026-12-14 rejected')

  // only one is left
  expect((await trySkill(company, 'rafi', 'leave_mine'))?.text).toContain('waits for an answer')
  expect(await trySkill(company, 'rafi', 'leave_withdraw', { when })).toMatchObject({
    text: 'You have no leave next week that could be withdrawn.',
  })
  const seen = await trySkill(company, 'rafi', 'leave_withdraw')
  expect(seen).toMatchObject({ acts: [{ weight: 'danger' }] })
  await (await trySkill(company, 'tanvir', 'leave_approve'))?.yes()
  await expect(seen?.yes()).rejects.toMatchObject({ code: 'stale' })
  await (await trySkill(company, 'rafi', 'leave_withdraw'))?.yes()
  expect(await statuses()).toContain('Rafi Islam 2026-12-06 cancelled')
})

test('whoever declines a move of approved leave reads which days stay approved', async () => {
  const { id, rev, typeId } = await ask('rafi', '2026-12-08')
  await company.as('tanvir').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  const moveTo = (start: string) =>
    company.as('rafi').rpc('time.leave.amend', id, { typeId, start, end: start, half: 'none', reason: '' })
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const declining = () =>
    trySkill(company, 'tanvir', 'leave_decline', { who, reason: 'We ship then', when: then })
  const then = { from: '2026-12-09', to: '2026-12-09', label: 'on 9 December' }
  const stays = { k: 'Stays approved', v: expect.stringContaining('Tue 8 Dec') }

  await moveTo('2026-12-09')
  expect((await trySkill(company, 'rafi', 'leave_mine'))?.text).toContain(
    'waits for an answer (until then, Tue 8 Dec stays approved)',
  )
  const declined = await declining()
  expect(declined?.acts?.[0]?.details).toContainEqual(stays)
  await declined?.yes()
  expect((await trySkill(company, 'rafi', 'leave_mine'))?.text).toMatch(
    /Tue 8 Dec.*approved.*change to Wed 9 Dec is declined: We ship then/,
  )
})

test('leave is decided as a whole, so days that are only a part of it prepare nothing', async () => {
  const { id, rev } = await ask('rafi', '2026-12-06', '2026-12-08')
  const cardsFor = async (text: string) => {
    const { events, reply } = await runVexo(company, 'tanvir', text)
    const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    return cards.length ? cards : reply.text
  }
  const all = /6 Dec – 8 Dec, and I can only (?:approve|decline|withdraw) all of it/
  for (const text of [
    "approve rafi's leave from 6 to 7 december",
    "approve rafi's leave for 6 and 7 december",
    'approve rafi 6 to 7 december',
    'rafi er 6-7 december er chuti approve koro',
    "decline rafi's leave from 7 to 8 december because we ship then",
  ])
    expect(await cardsFor(text), text).toMatch(all)
  for (const text of ["approve rafi's leave on 6 december", "approve rafi's leave from 6 to 8 december"])
    expect(await cardsFor(text), text).toEqual(["Approve Rafi Islam's leave"])

  await company.as('tanvir').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  expect(await cardsFor("cancel rafi's leave from 7 to 8 december because we ship then")).toMatch(all)
})

test.each([
  ["Approve the leave requests waiting for me if they don't clash with anyone", { only: 'without a clash' }],
  ["Approve Rafi's leave unless it clashes", undefined],
  ['Approve all leave requests', undefined],
])('“%s” asks for %j', (text, heard) => {
  expect(decideLeaveSkills.find(({ name }) => name === 'leave_approve')?.hears?.(text)).toEqual(heard)
})

test('what waits for “me” is what others want from them', async () => {
  await ask('rafi', '2026-12-06')
  const me = { id: company.ids.tanvir, name: 'Tanvir Ahmed' }
  const told = await trySkill(company, 'tanvir', 'approvals_of_person', { who: me })
  expect(told?.text).toMatch(/^1 thing waits for your answer.*\n.*Rafi Islam/)
  expect((await runVexo(company, 'tanvir', 'what waits for me?')).reply.text).toBe(told?.text)
})

test('whoever approves all leave learns what waits for somebody else', async () => {
  await ask('rafi', '2026-12-06')
  await ask('tanvir', '2026-12-20')
  const all = await trySkill(company, 'ayesha', 'leave_approve')
  expect(all?.text).toContain('wait for somebody else’s answer:')
  expect(all?.text).toContain('Rafi Islam')
  expect((await trySkill(company, 'tanvir', 'leave_approve'))?.text).toBeUndefined()
})

test('leave that has begun is said to be approved, and who can take it back', async () => {
  const { id, rev } = await ask('rafi', '2026-12-02')
  await company.as('tanvir').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  company.clock.now = new Date('2026-12-02T04:00:00Z')
  expect((await runVexo(company, 'rafi', 'I can come after all')).reply.text).toContain(
    'ask **Tanvir Ahmed**',
  )
})

test('whoever needs some days of a leave no more keeps the others', async () => {
  const { id } = await ask('rafi', '2026-12-20', '2026-12-23')
  const without = (from: string, to = from) =>
    trySkill(company, 'rafi', 'leave_withdraw', { when: { from, to, label: 'then' } })
  expect(await without('2026-12-21')).toMatchObject({ text: expect.stringContaining('out of its middle') })
  expect(await without('2026-12-20', '2026-12-26')).toMatchObject({ acts: [{ fn: 'time.leave.cancel' }] })
  await (await without('2026-12-23'))?.yes()
  await (await without('2026-12-20'))?.yes()
  expect(await company.as('rafi').rpc('time.leave.get', id)).toMatchObject({
    ...{ start: '2026-12-21', end: '2026-12-22', status: 'pending' },
  })
})

test.each(["approve rafi's leave", 'approve rafi', 'approve everything that waits for me', 'রাফিরটা মঞ্জুর করো'])(
  'leave that was approved with “%s” can be taken back',
  async text => {
    await ask('rafi', '2026-12-08')
    const { thread, events } = await runVexo(company, 'tanvir', text)
    const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    await runVexo(company, 'tanvir', { thread, confirm: { ids, yes: true } })
    expect(await statuses()).toEqual(['Rafi Islam 2026-12-08 approved'])
    const undone = await runVexo(company, 'tanvir', { thread, text: 'undo' })
    const title = "Undo: Approve Rafi Islam's leave"
    expect(undone.events).toContainEqual(expect.objectContaining({ t: 'confirm', title }))
  },
)

test('what waits is found on its day, whether that lies ahead or behind', async () => {
  await ask('rafi', '2027-01-11')
  for (const day of ['2026-01-11', '2027-01-11', '2028-01-11']) {
    const when = { from: day, to: day, label: `on ${day}`, again: 'year' }
    const { acts } = (await trySkill(company, 'tanvir', 'approvals_approve', { when })) ?? {}
    expect(acts).toMatchObject([
      { details: expect.arrayContaining([{ k: 'Days', v: 'Mon 11 Jan 2027 (1 day)' }]) },
    ])
  }
  const when = { from: '2026-01-11', to: '2026-01-11', label: 'on 11 Jan 2026' }
  expect((await trySkill(company, 'tanvir', 'approvals_approve', { when }))?.text).toMatch(
    /^Nothing on 11 Jan 2026/,
  )
})

test('leave is entered for a day on which somebody only looked in, which it says, and taken back by whoever entered it', async () => {
  const { rpc } = company.as('tanvir')
  const was = (out: string) =>
    rpc('time.attendance.edit', company.ids.rafi, '2026-11-30', '09:00', out, 'Kept on paper')
  await was('17:00')
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const when = { from: '2026-11-30', to: '2026-11-30', label: 'on 30 Nov' }
  const enter = () => trySkill(company, 'tanvir', 'leave_record', { who, when, usual: 'casual leave' })
  expect((await enter())?.text).toContain(
    'Rafi was at work on Mon 30 Nov (09:00 to 17:00). Leave this day out',
  )
  await was('10:00')
  const entered = await enter()
  expect(entered?.acts?.[0]).toMatchObject({
    details: expect.arrayContaining([{ k: 'Note', v: 'Rafi came to work on Mon 30 Nov.' }]),
    undo: { fn: 'time.leave.cancel' },
  })
  await entered?.yes()
  expect(await statuses()).toEqual(['Rafi Islam 2026-11-30 approved'])
  const withdrawn = await trySkill(company, 'tanvir', 'leave_decline', { who, when, reason: 'You were here' })
  await withdrawn?.yes()
  expect(await statuses()).toEqual(['Rafi Islam 2026-11-30 cancelled'])
})

test.each(['reject Rafi', 'rafi ke reject koro', 'decline Rafi because we ship then'])(
  '“%s” after leave was spoken of is about leave, and no applicant',
  async text => {
    await ask('rafi', '2026-12-14')
    const { thread } = await runVexo(company, 'tanvir', { text: 'approve leave requests' })
    const { reply, events } = await runVexo(company, 'tanvir', { text, thread })
    const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    if (text.includes('because')) expect(cards).toEqual(["Decline Rafi Islam's leave"])
    else expect(JSON.stringify(reply.ask)).toContain('Why?')
  },
)

test.each(['sorry, approve it', 'no wait approve it'])(
  '“%s” is about the one request spoken of',
  async said => {
    await ask('rafi', '2026-12-07')
    await ask('rafi', '2026-12-14')
    const { thread } = await runVexo(company, 'tanvir', "decline rafi's leave on 7 december")
    const { events } = await runVexo(company, 'tanvir', { thread, text: said })
    const days = events.flatMap(event => (event.t === 'confirm' ? event.args?.[0]?.v : []))
    expect(days).toEqual([expect.stringContaining('7 Dec')])
  },
)

test.each([
  [["give rafi 2 days of casual leave from 14 december for his sister's wedding"], "his sister's wedding"],
  [['lipi ke 14 december casual chuti dao boner biyer jonno'], 'boner biyer jonno'],
  [['put lipi down for casual leave on 14 december, she goes to her village'], 'she goes to her village'],
  // what is asked of her leave is answered for her
  [['lipi needs 2 days next week', 'sunday and monday, casual'], undefined],
  [['rafi wants leave on 14 december', 'half day, casual', 'first half'], undefined],
])('“%s” enters leave for a colleague, and says why', async (said, reason) => {
  let asked: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of said)
    asked = await runVexo(company, 'tanvir', { text, ...(asked && { thread: asked.thread }) })
  const card = asked?.events.find(event => event.t === 'confirm')
  expect(card?.title).toMatch(/^Enter .* of leave for (?:Rafi Islam|Lipi Akter)$/)
  expect(card?.args?.find(({ k }) => k === 'Reason')?.v).toBe(reason)
})

test('whoever approves leave that no salary sheet puts right any more reads that its pay may stay cut', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, attendanceFrom: '2025-11-01' })
  await ask('rafi', '2025-11-25')
  const { acts } = (await trySkill(company, 'tanvir', 'leave_approve', {})) ?? {}
  const note = { k: 'Note', v: expect.stringMatching(/^If the pay of November 2025 was cut/) }
  expect(acts).toMatchObject([{ details: expect.arrayContaining([note]) }])
})
