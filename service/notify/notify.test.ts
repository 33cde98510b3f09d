/*
 * Follows notices from `notify` to bells, mails and devices, and back again from a pressed button
 * or a receipt. A company is opened for each test with the module `leave` below, which lists
 * events, sends to phones and records what comes back. Work left to jobs happens once
 * `company.pass` moves the clock, so tests tell something, let time pass and then look. The arrays
 * and variables at the top are shared with that module and have to be reset before each test.
 */
import { setImmediate } from 'node:timers/promises'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { Channels } from '../../model/notify/kinds'
import type { PushRegistration } from '../../model/notify/methods'
import type { Company } from '../kernel/company'
import { crewOfOne } from '../kernel/crew'
import { runShortJobs } from '../kernel/jobs'
import { Lanes } from '../kernel/lanes'
import { change } from '../kernel/method'
import { type Module, ModuleSet } from '../kernel/module'
import type { PushMessage, PushResult, PushSenders } from '../kernel/push-sender'
import { growSample, type SampleStep } from '../kernel/sample'
import { endSession, endSessionsOf, findSession } from '../kernel/sessions'
import { People } from '../people'
import { openTestCompany, type TestCompany } from '../testing'
import { forgetTold, type Notice, notify, notifyAfter, takeBackNotice, watchersOf } from '.'
import type { Buttons } from './buttons'
import { Notifications } from './notifications'
import { Outbox } from './outbox'

/**
 * What the phone network was handed, in the order in which it finished. Tests count these instead
 * of asking a real network.
 */
const sent: { token: string; message: PushMessage }[] = []
const approved: string[] = []
const received: unknown[] = []
let onLeave = ''
/**
 * What the network answers to each message; a test that sets it changes the outcome of later
 * sends.
 */
let answer: PushResult

/**
 * One object for the whole run, because tests replace its `send` with a spy and have to restore
 * it.
 */
const phones: NonNullable<PushSenders['phones']> = {
  async send(device, message) {
    sent.push({ token: device.platform === 'web' ? '' : device.token, message })
    return answer
  },
}

/** Something to tell of, and a phone network that works. */
const leave: Module = {
  name: 'leave',
  methods: {
    'leave.approve': change<[], void, undefined>({
      title: 'Approve leave',
      may: 'manager',
      takes: [],
      // Records who the call ran as, which shows whether a button acts as its receiver.
      run: call => void approved.push(call.me.name),
    }),
  },
  notifies: {
    review: {
      asked: { label: 'Somebody asks for leave' },
      booked: { label: 'Somebody books a trip', may: { area: 'time', role: 'manager' } },
    },
    progress: { step: { label: 'A step is finished' } },
    security: { signedIn: { label: 'A new device' } },
  },
  // Reads the variable at the time of the call, so a test can send somebody on leave halfway
  // through.
  isOnLeave: (_call, person) => person === onLeave,
  // Members get no joiners. For others the list holds Nadia alone, and only once a test has added
  // her.
  joiners: call =>
    call.me.role === 'member'
      ? []
      : call
          .records(People)
          .find({ name: 'Nadia Islam' })
          .map(({ id, name, jobTitle }) => ({ pid: id, name, title: jobTitle })),
  // Without a sender for browsers, messages to them have no way out; two tests below rely on that.
  push: () => ({ phones, browsers: undefined }),
  on: { 'push.delivered': (_call, news) => void received.push(news) },
}

let company: TestCompany
let rahim: string
beforeEach(() => {
  // Emptied in place, since the module's functions hold on to these same arrays.
  for (const list of [sent, approved, received]) list.length = 0
  onLeave = ''
  answer = { ok: true }
  company = openTestCompany({ more: [leave] })
  rahim = company.add({ name: 'Rahim Uddin', role: 'manager' }).id
})
afterEach(() => company.close())

/**
 * The event that the tests tell of unless they override it. It has no `may` of its own, so members
 * hear of it too.
 */
const asked = { kind: 'review', event: 'asked', text: 'Karim asks for leave' } as const
const browser: PushRegistration = {
  platform: 'web',
  endpoint: 'https://push.test/two',
  keys: { p256dh: 'p', auth: 'a' },
  actions: true,
  app: 'Chrome on Android',
}
const phone = (token: string): PushRegistration => ({ platform: 'android', token, app: '1.4.0', rich: true })

/** Tells Rahim unless somebody else is named; answers whose bells rang. */
const tell = (notice: Partial<Notice> = {}) =>
  company.inside(call => {
    // The spread comes last, so a test can replace any field, the receiver included.
    notify(call, { to: rahim, ...asked, ...notice })
    // Bells are gathered under the text of their event, with the people they ring for. If nobody's
    // bell rang there is no entry, hence the empty list. The bell of a correction carries
    // `isCorrected` and so isn't counted here.
    return [...(call.effects.events.get('{"t":"bell"}') ?? [])]
  })

test('everyone meant hears once, but not who caused it or may not hear of it', async () => {
  const karim = company.add({ name: 'Karim Uddin', role: 'member' }).id
  const gone = company.add({ name: 'Gone Person', role: 'member', signIn: false }).id
  const { id: ayesha } = await company
    .as('ayesha')
    .rpc('boot')
    .then(({ me }) => me)
  // Five ids leave two: Rahim's second mention is dropped, Gone Person can't sign in, and Ayesha
  // caused it.
  expect(tell({ to: [rahim, karim, rahim, gone, ayesha], by: ayesha })).toEqual([rahim, karim])
  // `booked` asks for a manager in the area `time`, which Karim as a member is not.
  expect(tell({ to: [rahim, karim], event: 'booked' })).toEqual([rahim])
  expect(() => tell({ event: 'unheard' })).toThrow('No module lists')
  expect(await company.as('karim').rpc('notify.list')).toMatchObject({
    items: [{ text: 'Karim asks for leave', by: 'Ayesha Rahman', read: false, kind: 'review', link: '' }],
    unread: 1,
    delta: false,
  })
})

test('guests choose among what reaches them: their work', async () => {
  company.add({ name: 'Guido Rossi', role: 'guest' })
  const { prefs } = await company.as('guido').rpc('notify.prefs.get')
  // `review` is missing, although the module lists events for it. The order counts too, as the
  // arrays are compared item by item.
  expect(Object.keys(prefs)).toEqual(['assigned', 'overdue', 'due', 'mention', 'projects'])
})

test('hundreds hear one after the other, each once', async () => {
  const people = Array.from(
    { length: 230 },
    (_, place) => company.add({ name: `P${place} Khan`, role: 'member' }).id,
  )
  // Nobody's bell rings within the call itself when there are this many. A job tells them
  // afterwards, so the next line has to let time pass.
  expect(tell({ to: [...people, ...people] })).toEqual([])
  await company.pass({ seconds: 1 })
  const told = company.inside(call =>
    call
      .records(Notifications)
      .find()
      .map(({ person }) => person),
  )
  // Of 460 ids handed in, 230 notifications remain. Both sides are sorted, as the order of telling
  // doesn't matter here.
  expect(told.sort()).toEqual(people.sort())
})

test('the list goes on from the newest item held, also with what took a while to save', async () => {
  const me = company.as('rahim')
  const began = company.clock.now
  await company.pass({ minutes: 30 })
  tell({ text: 'first' })
  await company.pass({ minutes: 1 })
  tell({ text: 'second' })
  // A limit of 1 leaves only the newest item, whose time is the mark from which the list goes on.
  const held = await me.rpc('notify.list', 1)
  expect(held.items.map(item => item.text)).toEqual(['second'])

  // Turns the clock back to play a save that began early: `first` has minute 30, `second` minute
  // 31 and `slow` minute 29.
  company.clock.now = new Date(began.getTime() + 29 * 60_000)
  tell({ text: 'slow' })
  const more = await me.rpc('notify.list', 30, held.items[0]?.at)
  expect(more).toMatchObject({ delta: true, unread: 3 })
  // The list looks back five minutes from minute 31, so it starts at minute 26 and finds `slow` as
  // well. It also repeats the two items from before, so whoever keeps a list has to merge by id.
  expect(more.items.map(item => item.text)).toEqual(['second', 'first', 'slow'])
  await company.pass({ hours: 1 })
  tell({ text: 'late' })
  // An hour later the same look back reaches only five minutes, which leaves out the three older
  // items.
  const { items } = await me.rpc('notify.list', 30, company.clock.now.toISOString())
  expect(items.map(item => item.text)).toEqual(['late'])
})

test('people mark their own notifications read', async () => {
  const me = company.as('rahim')
  tell()
  tell()
  const { items } = await me.rpc('notify.list')
  // Ayesha names an item that is Rahim's. markRead searches only among the caller's own, so this
  // passes without an error and changes nothing.
  await company.as('ayesha').rpc('notify.read', [items[0]?.id ?? ''])
  expect((await me.rpc('notify.list')).unread).toBe(2)
  // Single ids are answered with null; only 'all' brings the list along.
  expect(await me.rpc('notify.read', [items[0]?.id ?? ''])).toBeNull()
  expect((await me.rpc('notify.list')).unread).toBe(1)
  expect(await me.rpc('notify.read', 'all')).toMatchObject({
    unread: 0,
    items: [{ read: true }, { read: true }],
  })
})

describe('choices', () => {
  const channels = (app: boolean, email: boolean, push: boolean): Channels => ({ app, email, push })
  // Counts in the order bell, mail, push, which is also the order of the numbers expected in the
  // table below.
  const reached = async () => [
    (await company.as('rahim').rpc('notify.list')).unread,
    company.mailsTo('rahim@meghna.test').length,
    sent.length,
  ]

  // The third row shows that an event's own channels win over those of its kind: the kind is off,
  // yet `asked` reaches the bell and the phone but not the mail. In the last row the kind is
  // locked, so switching it off has no effect.
  test.each([
    ['nothing chosen', {}, 'review', 'asked', [1, 1, 1]],
    ['the kind off', { review: channels(false, false, false) }, 'review', 'asked', [0, 0, 0]],
    [
      'one event apart from its kind',
      { review: { ...channels(false, false, false), events: { asked: channels(true, false, true) } } },
      'review',
      'asked',
      [1, 0, 1],
    ],
    ['a locked kind off', { security: channels(false, false, false) }, 'security', 'signedIn', [1, 1, 1]],
  ] as const)('%s', async (_name, choices, kind, event, expected) => {
    const me = company.as('rahim')
    // Without a device the third count would be 0 whatever was chosen.
    await me.rpc('push.register', phone('rahim'))
    await me.rpc('notify.prefs.save', choices, [])
    tell({ kind, event })
    await company.pass({ seconds: 1 })
    expect(await reached()).toEqual(expected)
  })

  test('the settings offer what a person can hear of, as they chose it', async () => {
    company.add({ name: 'Karim Uddin', role: 'member' })
    const me = company.as('karim')
    await me.rpc('notify.prefs.save', { review: channels(true, false, true) }, [])
    const { prefs } = await me.rpc('notify.prefs.get')
    expect(Object.keys(prefs)).toEqual([
      ...['assigned', 'review', 'decision', 'overdue', 'due', 'mention', 'projects'],
      ...['time', 'documents', 'chat', 'progress', 'team', 'general', 'security'],
    ])
    // The event has no choice of its own and shows the channels of its kind.
    expect(prefs.review).toMatchObject({
      ...channels(true, false, true),
      events: { asked: { label: 'Somebody asks for leave', ...channels(true, false, true) } },
    })
    // `booked` isn't offered, because Karim as a member couldn't hear of it anyway.
    expect(Object.keys(prefs.review?.events ?? {})).toEqual(['asked'])
    expect(prefs.security).toMatchObject({ locked: expect.any(String), ...channels(true, true, true) })
  })
})

test('devices keep quiet while off, paused or on leave, except for security; the bell goes on', async () => {
  const me = company.as('rahim')
  await me.rpc('push.register', phone('rahim'))
  // Answers whether a device got the message. The bell is expected each time, as quiet holds back
  // devices only.
  const rings = async (notice?: Partial<Notice>) => {
    sent.length = 0
    expect(tell(notice)).toEqual([rahim])
    await company.pass({ seconds: 1 })
    return sent.length > 0
  }
  expect(await rings()).toBe(true)

  // The first message took a second, so the pause runs from 04:00:01 to 05:00:01. `leave` is true
  // without having been chosen, so leave keeps devices quiet by default.
  expect(await me.rpc('notify.phone', { minutes: 60 })).toMatchObject({
    phone: { off: false, until: '2026-12-01T05:00:01.000Z', leave: true },
    phones: 1,
    webs: 0,
  })
  expect(await rings()).toBe(false)
  expect(await rings({ kind: 'security', event: 'signedIn' })).toBe(true)
  // Two more messages brought the clock to 04:00:03, so an hour later the pause has been over for
  // two seconds. A pause that has run out reads as empty.
  await company.pass({ hours: 1 })
  expect((await me.rpc('notify.prefs.get')).phone.until).toBe('')
  expect(await rings()).toBe(true)

  onLeave = rahim
  expect(await rings()).toBe(false)
  // Still on leave, but no longer wanting quiet for it, so messages come through again.
  await me.rpc('notify.phone', { leave: false })
  expect(await rings()).toBe(true)
  await me.rpc('notify.phone', { off: true })
  expect(await rings()).toBe(false)
})

test('at most twelve mails an hour; the rest come together in the next one', async () => {
  // Takes the subject out of the raw mail, since `mailsTo` gives whole texts.
  const subjects = () =>
    company.mailsTo('rahim@meghna.test').map(mail => /^Subject: (.*)$/m.exec(mail)?.[1]?.trim())
  // Notices leave at minutes 0 to 13. The first twelve are mailed one by one, while 13 and 14 are
  // held.
  for (let count = 1; count <= 14; count++) {
    tell({ text: `Notice ${count}` })
    await company.pass({ minutes: 1 })
  }
  expect(subjects()).toHaveLength(12)

  // This reaches minute 59. The hour counts from the first mail, so the two held ones leave
  // together at minute 60 and not before.
  await company.pass({ minutes: 45 })
  expect(subjects()).toHaveLength(12)
  await company.pass({ minutes: 1 })
  expect(subjects().slice(12)).toEqual(['2 more updates in VexoKX'])
  expect(company.lastMail('rahim@meghna.test')).toMatch(/Notice 13\s+Notice 14/)
  // A full hour after the joint mail, a single notice goes out on its own again.
  await company.pass({ hours: 1 })
  tell({ text: 'A new hour' })
  await company.pass({ seconds: 1 })
  expect(subjects().slice(13)).toEqual(['A new hour'])

  // somebody's script asks for something over and over
  for (let count = 1; count <= 130; count++) tell({ text: `Flood ${count}.` })
  await company.pass({ hours: 1 })
  // `A new hour` was the first of the twelve in this hour, so Flood 1 to 11 go alone and 119 of
  // the 130 are held.
  expect(subjects().at(-1)).toBe('119 more updates in VexoKX')
  const last = company.lastMail('rahim@meghna.test')
  // The joint mail quotes 100 of them, 12 to 111, and only counts the other 19. The full stop in
  // each text keeps `Flood 11` from matching `Flood 111`.
  expect(last).toMatch(/Flood 111\.\s+And 19 more\./)
  expect(last).not.toContain('Flood 112.')
})

test('what is taken back leaves every bell, and the mail that waits for the next hour', async () => {
  for (let count = 1; count <= 14; count++) tell({ text: `Notice ${count}`, link: `leave?id=${count}` })
  // Notice 13 is among those held for the next mail. Links have to match as a whole: if
  // `leave?id=1` also took `leave?id=10` to `leave?id=14`, fewer than twelve items would stay in
  // the list.
  for (const count of [1, 13]) company.inside(call => forgetTold(call, `leave?id=${count}`))
  await company.pass({ hours: 1, minutes: 1 })
  expect(company.lastMail('rahim@meghna.test')).toMatch(/Notice 14/)
  expect(company.lastMail('rahim@meghna.test')).not.toMatch(/Notice 13/)
  expect((await company.as('rahim').rpc('notify.list')).items).toHaveLength(12)
})

test("the sample's past rings bells but mails nobody", async () => {
  const step: SampleStep = {
    key: 'asked',
    // Tells of it as if a day had passed since, and within the sample's own call.
    run: ({ inside }) => inside('2026-11-30T04:00:00Z', call => notify(call, { to: rahim, ...asked })),
  }
  const { office, number, clock } = company
  // The other modules lose their samples, so that the one unread item can come from this step
  // alone.
  const others = office.modules.list.map(module => ({ ...module, sample: [] }))
  const modules = new ModuleSet([...others, { name: 'past', methods: {}, sample: [step] }])
  await growSample({ ...office, modules }, office.companies.get(number) as Company, clock.now)
  // Longer than the hour for which mails can be held, so a late one would show up too.
  await company.pass({ hours: 2 })
  expect((await company.as('rahim').rpc('notify.list')).unread).toBe(1)
  expect(company.mailsTo('rahim@meghna.test')).toEqual([])
})

test('a notice in an undo window comes after it, or never', async () => {
  // The key doubles as the text, so the list shows which of the two came through.
  const later = (key: string) =>
    company.inside(call => notifyAfter(call, { seconds: 10, key }, { to: rahim, ...asked, text: key }))
  later('kept')
  later('undone')
  // One second before the window closes, a notice can still be taken back.
  await company.pass({ seconds: 9 })
  expect(company.inside(call => takeBackNotice(call, 'undone'))).toBe(true)
  const [news] = await company.pass({ seconds: 1 })
  // A single bell for one person: the notice that was undone doesn't ring at all.
  expect(news?.events).toEqual([['{"t":"bell"}', new Set([rahim])]])
  const { items } = await company.as('rahim').rpc('notify.list')
  expect(items.map(item => item.text)).toEqual(['kept'])
  // Once it has been told there is nothing left to take back, and the answer says so.
  expect(company.inside(call => takeBackNotice(call, 'kept'))).toBe(false)
})

test('people follow joiners as far as they may', async () => {
  const nadia = company.add({ name: 'Nadia Islam', role: 'member' }).id
  const { id: ayesha } = (await company.as('ayesha').rpc('boot')).me
  const watchers = () => company.inside(call => watchersOf(call, nadia))
  const manager = company.as('rahim')

  // Only Nadia is kept of the three. '*' is dropped for this manager, and Ayesha is no joiner.
  await manager.rpc('notify.prefs.save', {}, [nadia, '*', ayesha])
  expect(await manager.rpc('notify.prefs.get')).toMatchObject({
    canWatch: true,
    watch: [nadia],
    people: [{ pid: nadia, name: 'Nadia Islam' }],
  })
  // Ayesha may follow everybody, so '*' makes her a watcher of Nadia without naming her.
  await company.as('ayesha').rpc('notify.watch', '*', true)
  expect(watchers()).toEqual([rahim, ayesha])
  // Rahim's own choice goes, while Ayesha's '*' still covers Nadia.
  await manager.rpc('notify.watch', nadia, false)
  expect(watchers()).toEqual([ayesha])
  // The module gives members no joiners to follow, so this is refused and not silently ignored as
  // in the save above.
  await expect(company.as('nadia').rpc('notify.watch', '*', true)).rejects.toMatchObject({
    code: 'forbidden',
  })
  expect(await company.as('nadia').rpc('notify.prefs.get')).toMatchObject({ canWatch: false, people: [] })
})

describe('devices', () => {
  const devicesOf = async (who: string) => (await company.as(who).rpc('notify.prefs.get')).phones

  test('belong to who is really signed in, and go with the session', async () => {
    const owner = company.as('ayesha')
    await owner.rpc('push.register', phone('one'))
    // Ayesha's session looks at the app as Rahim. Registering then would bring his messages to her
    // phone.
    await expect(
      company.with({ t: owner.t, as: rahim }).rpc('push.register', phone('one')),
    ).rejects.toMatchObject({ code: 'forbidden' })
    expect([await devicesOf('ayesha'), await devicesOf('rahim')]).toEqual([1, 0])

    // somebody else signs in on the same phone, whose former session was never ended
    const next = company.as('rahim')
    // The same token moves to the new session, so one phone doesn't ring for two people.
    await next.rpc('push.register', phone('one'))
    expect([await devicesOf('ayesha'), await devicesOf('rahim')]).toEqual([0, 1])
    // Ayesha's old session can't remove a token that has meanwhile become Rahim's.
    await owner.rpc('push.unregister', 'one')
    expect(await devicesOf('rahim')).toBe(1)
    // A new token from the same session takes the place of the old one, so the count stays 1.
    await next.rpc('push.register', phone('renewed'))
    expect(await devicesOf('rahim')).toBe(1)

    company.inside(call => endSession(call, findSession(call, next.t)?.id ?? ''))
    expect(await devicesOf('rahim')).toBe(0)
    await company.as('rahim').rpc('push.register', phone('two'))
    // Tells the event by itself, so the handler in the module has to remove the device; Rahim's
    // session isn't ended here.
    company.inside(call => call.tell('person.left', { person: rahim }))
    expect(await devicesOf('rahim')).toBe(0)
  })

  test('a message says who, what and where, and leaves again when the network failed', async () => {
    await company.as('rahim').rpc('push.register', phone('rahim'))
    const { id: ayesha } = (await company.as('ayesha').rpc('boot')).me
    // The spy takes the place of `send`, so a failed attempt leaves nothing in `sent`.
    const network = vi.spyOn(phones, 'send').mockRejectedValue(new Error('no network'))
    tell({ by: ayesha, link: 'time.approvals?tab=leave' })
    await company.pass({ seconds: 1 })
    expect(sent).toEqual([])
    network.mockRestore()
    // Long enough for the next attempt, now with the working network restored.
    await company.pass({ minutes: 1 })
    expect(sent).toEqual([
      {
        token: 'rahim',
        message: expect.objectContaining({
          title: 'Ayesha Rahman',
          body: 'Karim asks for leave',
          channel: 'approvals',
          tag: 'time.approvals?tab=leave',
          link: 'http://localhost:8080/?go=time.approvals&tab=leave&company=1',
        }),
      },
    ])
    // A delivered message leaves the outbox, or it would go out again.
    expect(company.inside(call => call.records(Outbox).count())).toBe(0)
  })

  test('one that doesn’t answer holds up no other, and only some are sent to at once', async () => {
    // Becomes the function that releases the message on which person0 hangs. Each new message to
    // them replaces it.
    let goOn = () => {}
    let atOnce = 0
    let most = 0
    const network = vi.spyOn(phones, 'send').mockImplementation(async device => {
      const token = device.platform === 'web' ? '' : device.token
      // Counts sends that are under way and keeps the highest number seen.
      most = Math.max(most, ++atOnce)
      // The others have to wait a moment too. Without a pause each send would end before the next
      // began, and `most` would stay at 1.
      await (token === 'person0' ? new Promise<void>(resolve => (goOn = resolve)) : setImmediate())
      atOnce--
      sent.push({ token, message: {} as PushMessage })
      return answer
    })
    const names = Array.from({ length: 70 }, (_, place) => `person${place}`)
    const people = names.map(name => company.add({ name, role: 'member' }).id)
    for (const name of names) await company.as(name).rpc('push.register', phone(name))
    // Told twice, so each device has two messages and 140 are due in all.
    tell({ to: people })
    tell({ to: people })
    const { office, number, clock } = company
    const parts = { crew: crewOfOne(office), now: () => clock.now.getTime(), spread: () => {} }
    // Wakes itself again when the lanes ask for it, in place of a timer. The type is written out
    // because the initializer refers to `lanes`.
    const lanes: Lanes = new Lanes({ ...parts, wakeBy: () => void lanes.wake(number) })
    runShortJobs(office, { company: number, now: parts.now(), longest: Infinity, busy: [] })
    await lanes.wake(number)
    // Everything but person0's two messages arrives while the first of them hangs.
    await vi.waitFor(() => expect(sent).toHaveLength(138), 60_000)
    // Releases the first. The second then starts and hangs on a new promise, which is why `goOn`
    // is called again below. Were both under way at once, the first would never be released.
    goOn()
    await vi.waitFor(() => expect(sent).toHaveLength(139), 60_000)
    expect(most).toBeGreaterThan(1)
    expect(most).toBeLessThanOrEqual(30)
    goOn()
    await vi.waitFor(() => expect(sent).toHaveLength(140), 60_000)
    lanes.close()
    network.mockRestore()
  })

  test('what has no way out waits sealed for a day', async () => {
    await company.as('rahim').rpc('push.register', browser)
    // Reads the stored records directly, since nothing reaches `sent` for a browser here.
    const waiting = () => company.inside(call => call.records(Outbox).find())
    tell({ text: 'secret' })
    await company.pass({ hours: 23 })
    tell()
    expect(waiting()).toHaveLength(2)
    // The text must not be readable in what is stored while it waits.
    expect(JSON.stringify(waiting())).not.toContain('secret')
    // Now the first message is 24 hours old and drops out. The second, an hour old, and the new
    // one make two again.
    await company.pass({ hours: 1 })
    tell()
    expect(waiting()).toHaveLength(2)
  })

  test('the test reaches quiet devices too, tells each answer, and forgets a dead one', async () => {
    // Each `as` signs in anew, so these are two sessions of one person with a device each.
    const [one, two] = [company.as('rahim'), company.as('rahim')]
    await one.rpc('push.register', phone('one'))
    await two.rpc('push.register', browser)
    await one.rpc('notify.phone', { off: true })
    // The phone gets the test although it is off. The browser fails for want of a sender and keeps
    // an empty `okAt`.
    expect(await one.rpc('push.selftest', { mine: 'one' })).toMatchObject({
      server: { phones: true, browsers: false },
      quiet: { off: true, until: '' },
      devices: [
        {
          platform: 'android',
          label: 'Android phone',
          version: '1.4.0',
          current: true,
          okAt: company.clock.now.toISOString(),
          result: { ok: true },
        },
        { platform: 'web', label: 'Chrome on Android', current: false, okAt: '', result: { ok: false } },
      ],
    })

    // With `gone` the device is removed, and its result says `forgotten`. The code isn't passed on
    // to the person.
    answer = { ok: false, code: 'gone', why: 'The app was removed.', fix: 'Install it again.', gone: true }
    const { devices } = await one.rpc('push.selftest', { mine: 'one' })
    expect(devices[0]?.result).toEqual({
      ok: false,
      why: 'The app was removed.',
      fix: 'Install it again.',
      forgotten: true,
    })
    expect(await devicesOf('rahim')).toBe(0)
  })
})

describe('what a device sends back', () => {
  // A caller without a session: the key in the message alone has to say for whom a button or
  // receipt counts.
  const nobody = () => company.with({})
  const pushed = async (notice: Partial<Notice>) => {
    tell(notice)
    await company.pass({ seconds: 1 })
    // Takes the last message sent, or an empty one, so that the checks fail on their own fields.
    return sent.at(-1)?.message ?? ({} as PushMessage)
  }
  const buttons = { approve: ['leave.approve'] } as unknown as Buttons

  test('a button does its work once, as the receiver with the rights they have now', async () => {
    const me = company.as('rahim')
    await me.rpc('push.register', phone('rahim'))
    const { act = '', actions } = await pushed({ buttons })
    expect(actions).toEqual(['approve'])
    // `done` isn't among the buttons of this message. The refusal doesn't use up the key, as it
    // still works below.
    await expect(nobody().rpc('push.act', act, 'done')).rejects.toMatchObject({ code: 'expired' })
    company.become('suspended')
    // A suspended company refuses too, again without spending the key.
    await expect(nobody().rpc('push.act', act, 'approve')).rejects.toMatchObject({ code: 'paused' })
    company.become('active')
    expect(await nobody().rpc('push.act', act, 'approve')).toEqual({ text: 'Approved.' })
    await expect(nobody().rpc('push.act', act, 'approve')).rejects.toMatchObject({ code: 'expired' })
    expect(approved).toEqual(['Rahim Uddin'])

    const second = await pushed({ buttons })
    // The message left while Rahim was a manager. Rights are checked when the button is pressed,
    // so it is refused now.
    company.inside(call => call.records(People).change(rahim, { role: 'member' }))
    await expect(nobody().rpc('push.act', second.act ?? '', 'approve')).rejects.toMatchObject({
      code: 'forbidden',
    })
    const third = await pushed({ buttons })
    // Ending his sessions ends the key with them, hence `expired` and not `forbidden`, although he
    // is still a member.
    company.inside(call => endSessionsOf(call, rahim))
    await expect(nobody().rpc('push.act', third.act ?? '', 'approve')).rejects.toMatchObject({
      code: 'expired',
    })
    expect(approved).toHaveLength(1)
  })

  test('whoever wanted to know hears once that a message arrived', async () => {
    await company.as('rahim').rpc('push.register', phone('rahim'))
    const { ack = '' } = await pushed({ receipt: 'message 7' })
    // The key is 64 hex digits and doesn't show the receipt that it stands for.
    expect(ack).toMatch(/^[0-9a-f]{64}$/)
    await nobody().rpc('push.ack', ack)
    // The second try is refused, so `push.delivered` is told once even if a device reports twice.
    await expect(nobody().rpc('push.ack', ack)).rejects.toMatchObject({ code: 'expired' })
    expect(received).toEqual([{ person: rahim, receipt: 'message 7' }])
  })

  test('somebody has ten devices at most, and ten tests in ten minutes', async () => {
    // Each round is a new session with its own phone. The eleventh pushes out the oldest, `phone
    // 1`, so no device in the test's answer is the current one.
    for (let count = 1; count <= 11; count++) {
      await company.as('rahim').rpc('push.register', phone(`phone ${count}`))
      await company.pass({ minutes: 1 })
    }
    const test = () => company.as('rahim').rpc('push.selftest', { mine: 'phone 1' })
    const { devices } = await test()
    expect([devices.length, devices.some(({ current }) => current)]).toEqual([10, false])
    // With the test above these make ten, and the next is refused.
    for (let count = 2; count <= 10; count++) await test()
    await expect(test()).rejects.toMatchObject({ code: 'wait' })
    // Ten tests to ten devices; the refused one sent nothing.
    expect(sent).toHaveLength(100)
    await company.pass({ minutes: 10 })
    await test()
  })
})
