import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { People } from '../../../people'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'
import type { Said } from '../engine'
import { toSeveral, toThoseListed } from './those-listed'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['remind them pls to finish it by Sunday', { what: 'A reminder: finish it by Sunday' }],
  ['remind them to finish it by Sunday', { what: 'A reminder: finish it by Sunday' }],
  ['Tell them they must bring their cards', { what: 'you must bring your cards' }],
  ['send them a message: we close at 5', { what: 'we close at 5' }],
  ['ask them if they are coming', { what: 'are you coming?' }],
  ['msg them n ask whether they’re ill', { what: 'are you ill?' }],
  ['remind the ones in production only', { part: 'production' }],
  ['tell those in cutting to finish it today', { part: 'cutting', what: 'finish it today' }],
  ['oder jigao tara ashbe kina', { what: 'tara ashbe kina' }],
  ['taderke msg dao kal 8 tar moddhe ashte hobe', { what: 'kal 8 tar moddhe ashte hobe' }],
  ['taderke kal 8 tar moddhe ashte bolo', { what: 'kal 8 tar moddhe ashte hobe' }],
  ['তাদের সবাইকে মনে করিয়ে দাও', {}],
  ['oder shobaike ekta reminder pathao', {}],
  ['oder ektu kal ashte bolo', { what: 'kal ashte hobe' }],
  ['message everyone who is absent today', { whose: 'who is absent today' }],
  [
    'remind everybody who hasnt finished the course',
    { whose: 'who hasnt finished the course', what: "A reminder: you haven't finished the course yet" },
  ],
  ['message those who are absent today', { whose: 'who are absent today' }],
  ['যারা কোর্স শেষ করেনি তাদের জানাও', { whose: 'কে কে কোর্স শেষ করেনি' }],
  ['who is absent today? tell them to call me', { whose: 'who is absent today', what: 'call me' }],
  ["who's absent and tell them to call me", { whose: 'who is absent', what: 'call me' }],
  ['ke ke aj late? tader bolo amake phone korte', { whose: 'ke ke aj late', what: 'amake phone korte' }],
  ['tell everybody else that they did well', { isOthers: true, what: 'you did well' }],
  ['baki sobaike bolo bhalo koreche', { isOthers: true, what: 'bhalo koreche' }],
  // these want something else
  ['write them a warning', undefined],
  ['send them home', undefined],
  ['ওদের সোমবার আবার ফোন করতে হবে, মনে করিয়ে দিও', undefined],
  ['let them go', undefined],
  ['tell everybody that we close at 5', undefined],
])('“%s” writes to several people %j', (text, wish) => {
  const { whose, ...found } = toSeveral(text) ?? {}
  expect(toSeveral(text) && { ...(whose && { whose: whose.normalize('NFC') }), ...found }).toEqual(wish)
})

test.each([
  ['Still to finish:\n- Rafi Islam: due 4 Dec', 'message_send'],
  ['No course is called “fire safety”, but these certificates are:\n- Fire safety: Rafi Islam', undefined],
  ['I can’t take “3 times” into account here. This is what I can tell:\n- Rafi Islam', undefined],
])('“them” after “%s” is written to by %s', (text, skill) => {
  const wrote = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      { who: 'person', text: 'who has not done it' },
      { who: 'skill', use: 'one', text },
      { who: 'person', text: 'remind them' },
    ]
    return toThoseListed(call.inNameOf(me), { messages, skills: call.modules.skills }, {}, new Set())
  })
  expect(wrote && 'use' in wrote ? wrote.use.skill : undefined).toBe(skill)
})

test.each([
  ['remind them', { use: { skill: 'documents_remind', values: { what: 'leave policy' } } }],
  ['oderke porte mone koriye dao', { use: { skill: 'documents_remind', values: { what: 'leave policy' } } }],
  ['tell them to read it by Sunday', { text: expect.stringContaining('Say “remind them”') }],
])('of more who haven’t read something than a list has room for, “%s” reaches all or none', (text, wish) => {
  const wrote = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const told =
      'Not everybody has read it:\n- **Leave policy**: unread by 40 people\nStill to read it:\n- [Rafi Islam](people:1)\n- and 39 more in'
    const messages: Said[] = [
      { who: 'person', text: 'who hasn’t read the leave policy' },
      {
        who: 'vexo',
        text: '',
        uses: [{ id: 'one', skill: 'documents_unread', values: { what: 'leave policy' } }],
      },
      { who: 'skill', use: 'one', text: `${told} [Company documents](docs:1)` },
      { who: 'vexo', text: `${told} [Company documents](docs:1)` },
      { who: 'person', text },
    ]
    const { whose: _, ...several } = toSeveral(text) ?? {}
    return toThoseListed(call.inNameOf(me), { messages, skills: call.modules.skills }, several, new Set())
  })
  expect(wrote).toMatchObject(wish)
})

test('once it was told who of a list was latest, “them” is that one', () => {
  const wrote = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      {
        who: 'skill',
        use: 'one',
        text: '2 late:\n- [Lipi Akter](people:1): 9m\n- [Rafi Islam](people:2): 42m',
      },
      { who: 'person', text: 'who was the worst?' },
      { who: 'vexo', text: 'Of those, it is Rafi Islam: 42m' },
      { who: 'person', text: 'tell them to come on time' },
    ]
    return toThoseListed(call.inNameOf(me), { messages, skills: call.modules.skills }, {}, new Set())
  })
  expect(wrote).toMatchObject({ use: { values: { who: 'Rafi Islam' } } })
})

test('what is to be written to those of a list is one card that names them all, and each reads it alone', async () => {
  const { rpc } = company.as('ayesha')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  const tomorrow = { start: '2026-12-02', end: '2026-12-02', half: 'none', reason: '' } as const
  for (const who of ['rafi', 'lipi'] as const)
    await rpc('time.leave.request', { ...tomorrow, typeId, personId: company.ids[who] })
  const cardsOf = async (text: string, thread?: string) => {
    const { events, ...run } = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    return { ...run, cards: events.flatMap(event => (event.t === 'confirm' ? event : [])) }
  }
  const to = { k: 'To', v: 'Rafi Islam and Lipi Akter' }
  const { thread } = await cardsOf('who is on leave tomorrow')
  const { cards } = await cardsOf('tell them we close at 5', thread)
  expect(cards).toMatchObject([{ args: [to, { k: 'Message', v: 'We close at 5.' }] }])
  expect((await cardsOf('message everyone who is on leave tomorrow: get well soon')).cards).toMatchObject([
    { args: [to, { v: 'Get well soon' }] },
  ])
  const nobody = await cardsOf('message everyone who is on leave today')
  expect(nobody.cards).toEqual([])
  expect(nobody.reply.text).toContain('I sent nothing')

  await runVexo(company, 'ayesha', { thread, confirm: { ids: cards.map(({ id }) => id), yes: true } })
  for (const who of ['rafi', 'lipi'])
    expect((await company.as(who).rpc('chat.boot')).channels).toContainEqual(
      expect.objectContaining({ kind: 'dm', others: [company.ids.ayesha], unread: 1 }),
    )
})

describe('of those who are at work and those who are not', () => {
  beforeAll(async () => {
    const { id } = company.add({ name: 'Moriom Akter', role: 'member', managerId: company.ids.tanvir })
    company.inside(call => call.records(People).change(id, { startDate: '2020-01-05' }))
    company.clock.now = new Date('2026-12-01T02:00:00Z')
    await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
    company.clock.now = new Date('2026-12-01T04:00:00Z')
    await company.as('rafi').rpc('time.punch', 'in', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' })
  })

  test.each([
    [['who came today?', 'tell them we close at 5'], 'Rafi Islam'],
    [['tell everybody who is in today to leave'], 'Rafi Islam'],
    [['আজ কে কে এসেছে?', 'তাদের বলো আজ ওভারটাইম আছে'], 'Rafi Islam'],
    [['who has not come today?', 'tell them to call me'], 'Moriom Akter'],
    [['who came today?', "who hasn't?", 'tell them to call me'], 'Moriom Akter'],
    [['did everybody come today?', 'oder bolo ashte'], 'Moriom Akter'],
  ])('%j is for those who were asked for, and not for whoever else the answer lists', async (texts, to) => {
    let thread: string | undefined
    let cards: unknown[] = []
    for (const text of texts) {
      const run = await runVexo(company, 'tanvir', { text, ...(thread && { thread }) })
      thread = run.thread
      cards = run.events.flatMap(event => (event.t === 'confirm' ? (event.args?.[0] ?? []) : []))
    }
    expect(cards).toEqual([{ k: 'To', v: to }])
  })
})

test.each([
  ['who sold the most this month?', 'Sales:\n- [Rafi Islam](people:1): 2\n- [Lipi Akter](people:2): 1'],
  ['who has a laptop?', 'Have one:\n- [Rafi Islam](people:1)\nHave none:\n- [Lipi Akter](people:2)'],
])('after “%s”, “them” may be one or the other, and nothing is sent', (question, text) => {
  const wrote = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      { who: 'person', text: question },
      { who: 'skill', use: 'one', text },
      { who: 'person', text: 'tell them thanks' },
    ]
    return toThoseListed(call.inNameOf(me), { messages, skills: call.modules.skills }, {}, new Set())
  })
  expect(wrote).toEqual({ text: expect.stringMatching(/^I sent nothing.*by name/) })
})
