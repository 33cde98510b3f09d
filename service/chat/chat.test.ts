/*
 * Drives chat through the same rpc methods that a client calls, in the name of staff members such
 * as Rafi, Lipi and Tanvir, and checks what each of them may read, do and be told. Every test
 * starts with a freshly staffed company, so messages, read marks and the clock don't carry over.
 * Where rpc can't set up or show something, such as a person who left or the events for open
 * pages, a test works on the records inside the company instead. Bells and some counts are made a
 * little after the message, so tests move the company's clock forward before they look at them.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import type { ChatSendPayload } from '../../model/chat/chat'
import { fileDocument } from '../documents'
import type { ChangeCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import type { Module } from '../kernel/module'
import type { PushMessage } from '../kernel/push-sender'
import { Departments, People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { Channels, Memberships } from './conversations/channel-records'
import { keepAllManaged } from './conversations/keep-managed'
import { editMessage } from './messages/change-message'
import { Messages } from './messages/message-records'
import { sendMessage } from './messages/send-message'

/**
 * Shared by the helpers below, which look it up at the moment they are called. A test may
 * therefore put another company in its place, and they follow.
 */
let company: StaffedCompany
let count = 0
beforeEach(() => {
  company = openStaffedCompany()
  count = 0
})
// Closes whichever company is current by then, so a test that replaces it has to close the first
// one itself.
afterEach(() => company.close())

/**
 * Each draft gets a new clientId, client-1 for the first in a test, so two drafts with the same
 * body are two messages. To send the same message again, the same object must be sent twice. What
 * is given in `more` comes last and wins over the defaults.
 */
const draft = (channelId: string, body: string, more: Partial<ChatSendPayload> = {}): ChatSendPayload => ({
  ...{
    channelId,
    body,
    clientId: `client-${++count}`,
    files: [],
    secs: {},
    dims: {},
    cards: [],
    mentions: [],
  },
  ...{ quoteId: null, parentId: null, alsoChannel: false },
  ...more,
})
const say = (who: string, channel: string, body: string, more?: Partial<ChatSendPayload>) =>
  company.as(who).rpc('chat.send', draft(channel, body, more))
/**
 * Finds the conversation as it stands in that person's own list, with their unread count and read
 * mark. It is undefined for somebody who doesn't have it in the list, which the test on
 * departments relies on.
 */
const seen = async (who: string, id: string) =>
  (await company.as(who).rpc('chat.boot')).channels.find(channel => channel.id === id)
/**
 * Bodies come in the order of the page, oldest first. A person who may not read the conversation
 * makes it reject, so refusals are checked by wrapping it in `outcome`.
 */
const texts = async (who: string, id: string, where = {}) =>
  (await company.as(who).rpc('chat.messages', id, where)).messages.map(({ body }) => body)
/**
 * The first argument is the short name used to sign in, while the others are person ids, as in
 * `company.ids`.
 */
const direct = async (who: string, ...others: string[]) =>
  (await company.as(who).rpc('chat.dm.open', others)).id

describe('reading', () => {
  test('what others wrote is unread until it is read, and one’s own never is', async () => {
    const first = await say('rafi', 'general', 'Good morning')
    await say('rafi', 'general', 'Anybody here?')
    expect([await seen('lipi', 'general'), await seen('rafi', 'general')]).toMatchObject([
      { unread: 2, lastRead: 0, last: { text: 'Anybody here?' } },
      { unread: 0 },
    ])
    // Reading goes up to a message and includes it: of the two from Rafi, the second still waits,
    // so the count goes from 2 to 1.
    await company.as('lipi').rpc('chat.read', 'general', first.id)
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 1, lastRead: first.id })

    // an answer from elsewhere, such as something forwarded, hides nothing that waits
    await say('lipi', 'general', 'Yes')
    // Had sending moved Lipi's read mark to her own newest message, "Anybody here?" would have
    // vanished from her count unseen. The mark stays at the first message.
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 1, lastRead: first.id })
    // The largest safe integer lies beyond any message number, so this reads whatever there is.
    await company.as('lipi').rpc('chat.read', 'general', Number.MAX_SAFE_INTEGER)
    await company.as('lipi').rpc('chat.unread', 'general')
    // The newest message is Lipi's own "Yes", which doesn't count for her, and still marking the
    // conversation as unread has to leave one waiting.
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 1 })
  })

  test('what was taken back before somebody read it is no news to them', async () => {
    const wrong = await say('rafi', 'general', 'We close at 3')
    await say('rafi', 'general', 'We close at 4')
    const own = await say('lipi', 'general', 'Really?')
    await company.as('lipi').rpc('chat.delete', own.id)
    await company.as('rafi').rpc('chat.delete', wrong.id)
    // Of three messages, one was deleted by Rafi and one was Lipi's own, so just "We close at 4"
    // waits.
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 1 })
    // Reads up to the deleted message, which had already left the count. Taking it off a second
    // time would give 0 and hide "We close at 4".
    await company.as('lipi').rpc('chat.read', 'general', wrong.id)
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 1 })
    const last = await say('rafi', 'general', 'Or at 5')
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 2 })
    await company.as('lipi').rpc('chat.read', 'general', last.id)
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 0 })
  })

  test('nothing waits in an empty conversation, whoever marked it as unread', async () => {
    // With no message to go back to, the mark has to come to nothing. It must not linger either:
    // Lipi's own first message afterwards would otherwise show as unread.
    await company.as('lipi').rpc('chat.unread', 'general')
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 0 })
    await say('lipi', 'general', 'First!')
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 0 })
  })

  test('a long conversation comes in pages, also around a message', async () => {
    const sent = []
    // Sent one after another, so that sent[0] is "1" and sent[6] is "7", and the numbers rise in
    // the same order.
    for (let n = 1; n <= 7; n++) sent.push(await say('rafi', 'general', String(n)))
    const page = (where: object) => texts('lipi', 'general', { limit: 2, ...where })
    // Without a position the page is the newest one, yet it still runs from older to newer.
    expect(await page({})).toEqual(['6', '7'])
    // Neither `before` nor `after` includes the message it names: before "6" comes "4" and "5",
    // and after "3" the same two.
    expect(await page({ before: sent[5]?.id })).toEqual(['4', '5'])
    expect(await page({ after: sent[2]?.id })).toEqual(['4', '5'])
    expect(await page({ around: sent[3]?.id })).toEqual(['4', '5'])
    // Around a message, a limit of 1 still brings its neighbour: "4" was asked for and "5" comes
    // with it. The limit is no strict cap here.
    expect(await page({ around: sent[3]?.id, limit: 1 })).toEqual(['4', '5'])
  })

  test('whoever joins the company later finds nothing unread from before their time', async () => {
    const old = await say('rafi', 'general', 'Old news')
    // The company's clock begins on 1 December 2026, so three days later is the day on which Nadia
    // starts.
    await company.pass({ days: 3 })
    company.add({ name: 'Nadia Khan', role: 'member', startDate: '2026-12-04' })
    await say('rafi', 'general', 'Welcome, Nadia')
    // Nadia never read anything, but her read mark already stands at the last message from before
    // her start. One of the two messages is left to count.
    expect(await seen('nadia', 'general')).toMatchObject({ unread: 1, lastRead: old.id })
  })

  test('nor does whoever comes back, from while they were gone', async () => {
    const { id } = await say('rafi', 'general', 'Bye, Lipi')
    await company.as('lipi').rpc('chat.read', 'general', id)
    await company.pass({ days: 1 })
    const missed = await say('rafi', 'general', 'Who takes over from Lipi?')
    await company.pass({ days: 2 })
    // The stay that ended on 1 December and the new start on the 4th leave a gap, and the message
    // about who takes over, from the 2nd, falls into it.
    const formerStays = [{ from: '2026-01-01', to: '2026-12-01' }]
    company.inside(call =>
      call.records(People).change(company.ids.lipi, { startDate: '2026-12-04', formerStays }),
    )
    await say('rafi', 'general', 'Lipi is back!')
    // The mark has moved past what Lipi had read herself, up to the last message from her absence,
    // so the count is 1 and not 2.
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 1, lastRead: missed.id })
    await say('lipi', 'general', 'Hello again')
    await company.as('lipi').rpc('chat.read', 'general', Number.MAX_SAFE_INTEGER)
    expect(await seen('lipi', 'general')).toMatchObject({ unread: 0 })
  })
})

describe('sending', () => {
  test('the same sent again is one message', async () => {
    // One object is kept for both calls, because a second draft would carry another clientId and
    // count as a new message.
    const sent = draft('general', 'Once')
    const first = await company.as('rafi').rpc('chat.send', sent)
    const again = await company.as('rafi').rpc('chat.send', sent)
    // The second call doesn't fail: it answers with the message that the first one made, so a
    // client that is unsure whether it got through can simply try again.
    expect([again.id, await texts('lipi', 'general')]).toEqual([first.id, ['Once']])
  })

  test.each([false, true])(
    'a deleted answer no longer counts, in its thread or also for everybody: %s',
    async alsoChannel => {
      const { id } = await say('rafi', 'general', 'Lunch?')
      await say('lipi', 'general', 'Yes', { parentId: id })
      const answer = await say('tanvir', 'general', 'At one', { parentId: id, alsoChannel })
      // Deletes the answer twice on purpose. Two answers less one is 1; if the second call lowered
      // the count again, the thread would show 0.
      for (const _again of [1, 2]) await company.as('tanvir').rpc('chat.delete', answer.id)
      expect((await company.as('nila').rpc('chat.thread', id)).root.replies).toBe(1)
    },
  )

  test('answers stay in their thread unless they are for everybody', async () => {
    const { id } = await say('rafi', 'general', 'Lunch?')
    await say('lipi', 'general', 'Yes', { parentId: id })
    await say('tanvir', 'general', 'At one', { parentId: id, alsoChannel: true })
    // The conversation holds the question and the answer that was also meant for the channel,
    // while the thread below holds both answers.
    expect(await texts('lipi', 'general')).toEqual(['Lunch?', 'At one'])
    const { root, replies } = await company.as('nila').rpc('chat.thread', id)
    expect([root.replies, replies.map(({ body }) => body)]).toEqual([2, ['Yes', 'At one']])
    const activity = await company.as('rafi').rpc('chat.activity', { view: 'unread' })
    // Newest first, the other way round from messages. Rafi began the thread, so both answers
    // reach him without naming him.
    expect(activity.map(({ kind, message }) => [kind, message.body])).toEqual([
      ['reply', 'At one'],
      ['reply', 'Yes'],
    ])
    // an answer that stands in its thread alone isn't seen by reading the conversation
    const rafi = company.as('rafi')
    const unseen = async () => (await rafi.rpc('chat.boot')).activity
    await rafi.rpc('chat.read', 'general', Number.MAX_SAFE_INTEGER)
    // "At one" was also in the channel and is seen by reading it. "Yes" stands in the thread alone
    // and stays unseen until the thread is opened.
    expect(await unseen()).toBe(1)
    await rafi.rpc('chat.thread', id)
    expect(await unseen()).toBe(0)
  })

  test('those whom an answer doesn’t name, but concerns, hear of it on their open pages', async () => {
    const { rafi, lipi, tanvir } = company.ids
    const { id } = await say('rafi', 'general', 'Lunch?')
    await say('lipi', 'general', 'Yes', { parentId: id })
    // Works inside the company, as the events for open pages are collected on the call and no rpc
    // answer shows them. The call must be in Tanvir's name before he sends, or the message
    // wouldn't be his.
    const heard = company.inside(call => {
      const his = call.inNameOf(call.member(tanvir) as Member)
      sendMessage(his, draft('general', 'At one', { parentId: id }))
      // Each event is a pair of its text and the people it goes to. They are copied into an array,
      // so that they can be looked at once the call is over.
      return [...his.effects.events].filter(([text]) => text.includes('chat.activity'))
    })
    // One event goes to Rafi, who asked, and Lipi, who answered before. Tanvir wrote the answer
    // and isn't among them. Both sides are sorted because the order of the people doesn't matter.
    expect(heard.map(([, people]) => [...people].sort())).toEqual([[rafi, lipi].sort()])
  })

  test('a mention in a thread is on the badge of its conversation until that is read', async () => {
    const { lipi } = company.ids
    const { id } = await say('rafi', 'general', 'Lunch?')
    const ask = () => say('tanvir', 'general', '@Lipi too?', { parentId: id, mentions: [lipi] })
    // Reads up to the question, whose number is lower than that of the answer with the mention.
    // The badge still has to clear, so it can't depend on comparing the answer's number with the
    // one that was read.
    const read = () => company.as('lipi').rpc('chat.read', 'general', id)
    await ask()
    expect(await seen('lipi', 'general')).toMatchObject({ mentions: 1 })
    await read()
    expect(await seen('lipi', 'general')).toMatchObject({ mentions: 0 })
    // Clearing the badge doesn't clear the activity, since Lipi hasn't opened the thread yet.
    expect(await company.as('lipi').rpc('chat.boot')).toMatchObject({ activity: 1 })
    await ask()
    // One and not two: what was covered by the earlier reading stays off the badge, and a new
    // mention puts it back.
    expect(await seen('lipi', 'general')).toMatchObject({ mentions: 1 })
  })

  test('a very long thread begins with its newest answers, and goes back to the first', async () => {
    const { id } = await say('rafi', 'general', 'Who has the keys?')
    const answer = await say('lipi', 'general', 'Not me', { parentId: id })
    company.inside(call => {
      // Takes a real answer as the pattern, so that the copies belong to the same thread and
      // channel. Its id is dropped, and each copy gets its own id, number and sentAs below, as
      // these may not be shared.
      const { id: _id, ...first } = call.records(Messages).need(String(answer.id))
      for (let n = 1; n <= 250; n++) {
        const no = call.next('chat')
        call.records(Messages).add({ ...first, id: String(no), no, sentAs: String(no), body: `Not me ${n}` })
      }
    })
    const page = async (before?: number) => {
      const { replies, older } = await company
        .as('nila')
        .rpc('chat.thread', id, before ? { before } : undefined)
      return { first: replies[0]?.id, seen: [replies[0]?.body, replies.at(-1)?.body, older] }
    }
    const newest = await page()
    const middle = await page(newest.first)
    // There are 251 answers, the real one and 250 copies. Pages of 100 give 151 to 250, then 51 to
    // 150, and the last one holds the remaining 51, from "Not me" to "Not me 50", with nothing
    // older. Each step asks for what lies before the first answer of the page it has.
    expect([newest.seen, middle.seen, (await page(middle.first)).seen]).toEqual([
      ['Not me 151', 'Not me 250', true],
      ['Not me 51', 'Not me 150', true],
      ['Not me', 'Not me 50', false],
    ])
  })

  test('only owners and People admins announce; anybody answers', async () => {
    const { id } = await say('farhana', 'announce', 'We are closed on Friday')
    expect(await outcome(say('rafi', 'announce', 'Really?'))).toBe('forbidden')
    // An answer that also goes to the channel would stand among the announcements, so it is
    // refused like an announcement. The same answer kept in its thread is let through below.
    expect(await outcome(say('rafi', 'announce', 'Really?', { parentId: id, alsoChannel: true }))).toBe(
      'forbidden',
    )
    expect(await say('rafi', 'announce', 'Really?', { parentId: id })).toMatchObject({ parentId: id })
  })

  test('whoever is mentioned and doesn’t read it is told; muted conversations are quiet', async () => {
    const { lipi, tanvir } = company.ids
    // Tanvir mutes the channel before he is named, so the test shows that even a mention rings no
    // bell there.
    await company.as('tanvir').rpc('chat.channel.prefs', 'general', { notify: 'none' })
    const { id } = await say('rafi', 'general', '@Lipi @Tanvir look', { mentions: [lipi, tanvir] })
    // The bell waits a few seconds for the person to read the message first. Six are enough for it
    // to have rung.
    await company.pass({ seconds: 6 })
    const bells = async (who: string) =>
      (await company.as(who).rpc('notify.list')).items
        .filter(({ kind }) => kind === 'chat')
        .map(({ text }) => text)
    expect([await bells('lipi'), await bells('tanvir')]).toEqual([
      ['Rafi Islam in #General: @Lipi @Tanvir look'],
      [],
    ])
    await company.as('lipi').rpc('chat.read', 'general', id)
    // Read before the clock moves on, so no second bell may follow. Lipi keeps the one bell from
    // the message that she left unread for six seconds.
    await say('rafi', 'general', '@Lipi again', { mentions: [lipi] }).then(message =>
      company.as('lipi').rpc('chat.read', 'general', message.id),
    )
    await company.pass({ seconds: 6 })
    expect(await bells('lipi')).toHaveLength(1)
    expect(await seen('lipi', 'general')).toMatchObject({ mentions: 0 })
  })
})

test('chat rings no bell for somebody on leave, and keeps for them what was said', async () => {
  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
  const leave = { typeId, start: '2026-12-02', end: '2026-12-02', half: 'none', reason: '' } as const
  const { id, rev } = await company.as('rafi').rpc('time.leave.request', leave)
  // The decision carries the revision that the request had when it was made, and is refused when
  // that is out of date.
  await company.as('ayesha').rpc('chat.card.decide', id, 'approve', '', rev)
  const room = await direct('lipi', company.ids.rafi)
  const bells = async () =>
    (await company.as('rafi').rpc('notify.list')).items.filter(({ kind }) => kind === 'chat').length
  // The first day that passes leads to 2 December, the day of Rafi's leave, when nothing rings. On
  // the next day he is back and one bell rings for the new message. A total of 2 would mean that
  // the one from his leave was rung late.
  for (const rung of [0, 1]) {
    await company.pass({ days: 1 })
    await say('lipi', room, 'Are you there?')
    await company.pass({ seconds: 6 })
    expect(await bells()).toBe(rung)
  }
  // Silence takes nothing away: both messages are unread, also the one that never rang.
  expect(await seen('rafi', room)).toMatchObject({ unread: 2 })
})

test('whoever reads a call to everybody at once isn’t told of it afterwards', async () => {
  const { id } = await say('farhana', 'general', '@everyone The lift works again')
  // Lipi reads it before the clock moves at all. The mentions for everybody must take account of
  // that when they are counted, while Rafi, who read nothing, gets his.
  await company.as('lipi').rpc('chat.read', 'general', id)
  await company.pass({ seconds: 1 })
  expect([await seen('lipi', 'general'), await seen('rafi', 'general')]).toMatchObject([
    { mentions: 0 },
    { mentions: 1 },
  ])
})

describe('who sees what', () => {
  test('a direct message is between its people, whatever somebody’s role', async () => {
    const { lipi, rafi } = company.ids
    const id = await direct('rafi', lipi)
    // Opening it from the other side finds the same conversation, so there is one for the two of
    // them, whoever begins.
    expect(await direct('lipi', rafi)).toBe(id)
    const { id: secret } = await say('rafi', id, 'Between us')
    const owner = company.as('ayesha')
    const tries = [
      owner.rpc('chat.messages', id, {}),
      owner.rpc('chat.thread', secret),
      owner.rpc('chat.react', secret, '👍', true),
      owner.rpc('chat.save', secret, true),
      owner.rpc('chat.delete', secret),
      owner.rpc('chat.search', 'between', { channelId: id }),
      company.as('ayesha', { as: rafi }).rpc('chat.messages', id, {}),
    ]
    // `outcome` turns a refusal into its code, so one rejection doesn't end the others. The
    // owner's six tries are told "notfound", which doesn't confirm that the conversation exists;
    // acting as Rafi is refused outright.
    expect(await Promise.all(tries.map(one => outcome<unknown>(one)))).toEqual([
      ...Array(6).fill('notfound'),
      'forbidden',
    ])
    // A search in that conversation was refused above. A search without a channel succeeds and
    // just finds nothing, which gives no hint that something was held back.
    expect(await owner.rpc('chat.search', 'between', {})).toEqual([])
    expect(await company.as('lipi').rpc('chat.search', 'betw', {})).toMatchObject([{ id: secret }])
    // The message is still sent, but without the quote. An error here would tell the sender that
    // the number belongs to something.
    expect(await say('ayesha', 'general', 'What was it?', { quoteId: secret })).toMatchObject({ quote: null })
    expect(await outcome(company.as('adnan').rpc('chat.boot'))).toBe('forbidden')
  })

  test('no channel looks like another one, such as the announcements', async () => {
    const make = (name: string) =>
      company.as('tanvir').rpc('chat.channel.create', { name, about: '', private: false, members: [] })
    // After the plain name come one with look-alike letters from another alphabet, one with a
    // space of no width and one with a blank Braille character. On the screen each passes for a
    // channel that exists, so comparing the names as they are typed wouldn't do.
    for (const name of ['announcements', 'Аnnouncеments', 'Announce\u200bments', 'Gen\u2800eral'])
      await expect(make(name)).rejects.toThrow('There is a channel called')
    // This character shows as nothing, so the name would look empty.
    expect(await outcome(make('\u3164'))).toBe('error')
    await make('🎉')
    // Both names consist of a symbol alone. If comparing names dropped the symbols, the two would
    // be equal and the second would be refused.
    await make('🚚')
  })

  test('people are added to private channels by somebody above them, and read nothing after they left', async () => {
    const { lipi, nila } = company.ids
    const tanvir = company.as('tanvir')
    const channel = { name: 'Launch', about: '', private: true, members: [lipi] }
    expect(await outcome(company.as('rafi').rpc('chat.channel.create', channel))).toBe('forbidden')
    // Tanvir may add Lipi but not Nila, so being allowed to create a channel isn't enough: it also
    // depends on whom he adds.
    expect(await outcome(tanvir.rpc('chat.channel.create', { ...channel, members: [nila] }))).toBe(
      'forbidden',
    )
    const { id } = await tanvir.rpc('chat.channel.create', channel)
    const { id: day } = await say('tanvir', id, 'The day is the 16th')
    expect(await texts('lipi', id)).toContain('The day is the 16th')
    await company.as('lipi').rpc('chat.save', day, true)
    expect(await company.as('lipi').rpc('chat.saved')).toMatchObject([{ id: day }])
    expect(await outcome(texts('rafi', id))).toBe('notfound')
    await say('tanvir', id, '@Lipi, yours', { mentions: [lipi] })
    expect(await company.as('lipi').rpc('chat.boot')).toMatchObject({ activity: 1 })
    // The first list adds people and the second takes them out. Lipi has saved a message and been
    // mentioned by now, so the checks below cover each way back to what she could read: the
    // activity, the messages, the search and what she saved.
    await tanvir.rpc('chat.channel.members', id, [], [lipi])
    expect(await company.as('lipi').rpc('chat.boot')).toMatchObject({ activity: 0 })
    expect(await outcome(texts('lipi', id))).toBe('notfound')
    expect(await company.as('lipi').rpc('chat.search', 'day', {})).toEqual([])
    expect(await company.as('lipi').rpc('chat.saved')).toEqual([])
  })

  test('a private channel that nobody in it may look after passes to whoever has been in it longest', async () => {
    const { tanvir, lipi, rafi, farhana } = company.ids
    const create = (name: string, members: string[]) =>
      company.as('tanvir').rpc('chat.channel.create', { name, about: '', private: true, members })
    const launch = await create('Launch', [rafi])
    const watched = await create('Watched', [rafi])
    // Puts an hour between Rafi and Lipi. Without it, who has been in the channel longest would
    // not be clear.
    await company.pass({ hours: 1 })
    await company.as('tanvir').rpc('chat.channel.members', launch.id, [lipi], [])
    company.inside(call => {
      // Copies Rafi's membership for Farhana straight into the records. The id is made of the
      // channel and the person, so both it and `person` have to change.
      call.records(Memberships).put({
        ...call.records(Memberships).need(`${watched.id}:${rafi}`),
        ...{ id: `${watched.id}:${farhana}`, person: farhana },
      })
      call.records(People).change(tanvir, { status: 'Left', signIn: false })
      // Changing the record alone isn't enough: the event lets the rest of the program act on the
      // departure, here by passing on the channel.
      call.tell('person.left', { person: tanvir })
    })
    // Launch goes to Rafi, who was there an hour before Lipi. In Watched, Farhana may already look
    // after the channel by her role, so Rafi gets nothing there, and one notice about Launch is
    // all he receives.
    expect([
      await seen('rafi', launch.id),
      await seen('lipi', launch.id),
      await seen('rafi', watched.id),
    ]).toMatchObject([{ canManage: true }, { canManage: false }, { canManage: false }])
    expect((await company.as('rafi').rpc('notify.list')).items).toMatchObject([
      { text: 'You look after #Launch from now on: you have been in it longest.' },
    ])

    await company.as('rafi').rpc('chat.channel.leave', launch.id)
    expect(await seen('lipi', launch.id)).toMatchObject({ canManage: true })

    // as it was left behind before others took over
    company.inside(call => {
      // Puts Tanvir, who has left, back as the one who looks after the channel and tells no event,
      // so that `keepAllManaged` has to find the channel by itself.
      call.records(Channels).change(launch.id, { by: tanvir })
      keepAllManaged(call)
    })
    expect(await seen('lipi', launch.id)).toMatchObject({ canManage: true })
  })

  test('nobody starts a conversation with those who left, alone or among others', async () => {
    const { lipi, rafi } = company.ids
    company.inside(call => call.records(People).change(lipi, { status: 'Left', signIn: false }))
    // The one who left is tried alone, last and first, as checking a single place in the list
    // would miss some of these. An empty list is refused as well.
    for (const others of [[lipi], [rafi, lipi], [lipi, rafi], []])
      expect(await outcome(company.as('tanvir').rpc('chat.dm.open', others))).toBe('error')
  })

  test('nothing is sent to a conversation in which nobody else is left, until they are back', async () => {
    const { lipi } = company.ids
    const id = await direct('tanvir', lipi)
    const setStanding = (status: 'Left' | 'Active') =>
      company.inside(call => call.records(People).change(lipi, { status, signIn: status === 'Active' }))
    setStanding('Left')
    // The conversation from before still exists and opens for Tanvir; it is sending that fails
    // while Lipi is gone.
    await expect(say('tanvir', id, 'Are you there?')).rejects.toThrow('Nobody else is in this conversation')
    setStanding('Active')
    expect(await say('tanvir', id, 'Welcome back')).toMatchObject({ body: 'Welcome back' })
  })

  test('a department’s channel follows the department', async () => {
    const { lipi, rafi } = company.ids
    const dept = company.inside(call => {
      const { id } = call.records(Departments).add({ name: 'Sewing', headId: '' })
      call.records(People).change(rafi, { departmentIds: [id] })
      // The test never creates a channel: its id follows from that of the department, so
      // department 7, say, would have "dept-7".
      return `dept-${id}`
    })
    await say('rafi', dept, 'Line 3 stands still')
    expect([await seen('rafi', dept), await seen('lipi', dept)]).toMatchObject([
      { name: 'Sewing' },
      undefined,
    ])
    expect(await outcome(texts('lipi', dept))).toBe('notfound')

    // whoever moves there can read what was said before, and needn't
    await company.pass({ days: 2 })
    // Turns the channel's id back into that of the department. The new list replaces the
    // departments Lipi had.
    company.inside(call => call.records(People).change(lipi, { departmentIds: [dept.replace('dept-', '')] }))
    await say('rafi', dept, 'Welcome, Lipi')
    // Two messages can be read but one is unread, as the first was written before she moved there.
    expect(await seen('lipi', dept)).toMatchObject({ unread: 1 })
    expect(await texts('lipi', dept)).toHaveLength(2)
  })
})

test('what was said in a department is still there for its people once the department is gone', async () => {
  const { rafi, lipi } = company.ids
  const department = (name: string) =>
    company.inside(call => call.records(Departments).add({ name, headId: '' }).id)
  const [sewing, cutting] = [department('Sewing'), department('Cutting')]
  company.inside(call => {
    call.records(People).change(rafi, { departmentIds: [sewing] })
    call.records(People).change(lipi, { departmentIds: [cutting] })
  })
  await say('rafi', `dept-${sewing}`, 'Line 3 stands still')
  // Sewing is merged into Cutting and disappears. Its channel isn't joined with the other one, or
  // Lipi, who was in Cutting, could read what was said in Sewing.
  await company.as('ayesha').rpc('people.depts.merge', sewing, cutting)
  const kept = await company.as('rafi').rpc('chat.archived')
  expect(kept).toMatchObject([{ name: 'Sewing', archived: true, unread: 0 }])
  expect(await texts('rafi', `dept-${sewing}`)).toEqual(['Line 3 stands still'])
  expect(await outcome(texts('lipi', `dept-${sewing}`))).toBe('notfound')
  // Rafi may read the archived channel, so the answer is an error about sending and not
  // "notfound".
  expect(await outcome(say('rafi', `dept-${sewing}`, 'Hello?'))).toBe('error')
})

test('a deleted message leaves its place, and nothing of what it said', async () => {
  const { id } = await say('rafi', 'general', 'Oops, the wrong salary')
  expect(await outcome(company.as('lipi').rpc('chat.delete', id))).toBe('forbidden')
  // Farhana didn't write the message but may remove it, unlike Lipi, whose role doesn't allow it.
  await company.as('farhana').rpc('chat.delete', id)
  expect(await company.as('lipi').rpc('chat.messages', 'general', {})).toMatchObject({
    messages: [{ deleted: true, body: '' }],
  })
  // The list shows a fixed text for the newest message once it is deleted, so the old words don't
  // live on in the preview.
  expect(await seen('lipi', 'general')).toMatchObject({ last: { text: 'Message deleted' } })
  expect(await company.as('rafi').rpc('chat.search', 'salary', {})).toEqual([])
})

test('nobody takes away the line that says what they did, nor rewrites an announcement once others make them', async () => {
  const { lipi, farhana } = company.ids
  const channel = { name: 'Launch', about: '', private: true, members: [lipi] }
  const { id } = await company.as('tanvir').rpc('chat.channel.create', channel)
  await company.as('tanvir').rpc('chat.channel.members', id, [], [lipi])
  // Nobody in this test sent a message there: the line was written by chat itself to record what
  // Tanvir did. He may not delete it, although he looks after the channel.
  const [line] = (await company.as('tanvir').rpc('chat.messages', id, {})).messages
  expect(await outcome(company.as('tanvir').rpc('chat.delete', line?.id ?? 0))).toBe('forbidden')

  const closed = await say('farhana', 'announce', 'We are closed on Friday')
  // Takes away the right to announce after the announcement was made. Having written it is then no
  // longer enough to edit it, since the new words would be an announcement too.
  company.inside(call => call.records(People).change(farhana, { role: 'member' }))
  expect(await outcome(company.as('farhana').rpc('chat.edit', closed.id, 'We are open', []))).toBe(
    'forbidden',
  )
})

test('a deleted message can no longer be read in the bell of whoever was told of it', async () => {
  const id = await direct('rafi', company.ids.lipi)
  const bells = async () => (await company.as('lipi').rpc('notify.list')).items.map(({ text }) => text)
  const wrong = await say('rafi', id, 'The wrong salary')
  await say('rafi', id, 'Lunch?')
  await company.pass({ seconds: 6 })
  expect(await bells()).toHaveLength(2)
  await company.as('rafi').rpc('chat.delete', wrong.id)
  // The bell is cleaned up shortly after the deletion rather than within it, so the clock has to
  // move before looking.
  await company.pass({ seconds: 1 })
  expect(await bells()).toEqual(['Rafi Islam: Lunch?'])
})

test('an edit is told in its new words, and to whom it names for the first time', async () => {
  const { lipi, tanvir } = company.ids
  const told = async (who: string) =>
    (await company.as(who).rpc('notify.list')).items
      .filter(({ kind }) => kind === 'chat')
      .map(({ text }) => text)
  const { id } = await say('rafi', 'general', '@Lipi at 3', { mentions: [lipi] })
  // Tanvir has read the message before he is named in it. The edit must give him a mention without
  // making the message unread again.
  await company.as('tanvir').rpc('chat.read', 'general', id)
  await company.pass({ seconds: 6 })
  await company.as('rafi').rpc('chat.edit', id, '@Lipi @Tanvir at 4', [lipi, tanvir])
  expect(await seen('tanvir', 'general')).toMatchObject({ unread: 0, mentions: 1 })
  await company.pass({ seconds: 6 })
  const words = 'Rafi Islam in #General: @Lipi @Tanvir at 4'
  // Lipi's bell is rewritten in place, so she has one and not two. Tanvir gets his first, in the
  // new words.
  expect([await told('lipi'), await told('tanvir')]).toEqual([[words], [words]])

  // whoever is named a moment after it was sent is told once, with the others
  const quick = await say('rafi', 'general', 'Lunch?')
  // The edit comes before any time has passed since sending, so being named in it and the message
  // itself must lead to a single bell.
  await company.as('rafi').rpc('chat.edit', quick.id, '@Tanvir lunch?', [tanvir])
  await company.pass({ seconds: 6 })
  expect(await told('tanvir')).toEqual(['Rafi Islam in #General: @Tanvir lunch?', words])
})

test('whoever was taken out of a channel reads nothing of a later edit in their bell', async () => {
  const { lipi } = company.ids
  const tanvir = company.as('tanvir')
  const launch = { name: 'Launch', about: '', private: true, members: [lipi] }
  const { id } = await tanvir.rpc('chat.channel.create', launch)
  const { id: told } = await say('tanvir', id, '@Lipi, the day is secret', { mentions: [lipi] })
  await company.pass({ seconds: 6 })
  await tanvir.rpc('chat.channel.members', id, [], [lipi])
  await tanvir.rpc('chat.edit', told, 'The day is the 16th', [])
  await company.pass({ seconds: 1 })
  // Lipi had a bell for the message while she was in the channel. After she was taken out and the
  // message edited, neither the new words nor the old ones are left.
  expect((await company.as('lipi').rpc('notify.list')).items).toEqual([])
})

test('others see who read a message only from those who let them', async () => {
  const { lipi } = company.ids
  const id = await direct('rafi', lipi)
  const sent = await say('rafi', id, 'Did you see it?')
  // Reduces each list to its times. Lipi is the only other person, so she shows up in one of the
  // three, and while she waits there is no time to show, hence `undefined`.
  const receipts = async () => {
    const { read, delivered, waiting } = await company.as('rafi').rpc('chat.receipts', sent.id)
    return [read, delivered, waiting].map(people => people.map(({ at }) => at))
  }
  // The clock stands still unless a test moves it, so a time taken just before a call equals the
  // one that the call records.
  const now = () => company.clock.now.toISOString()
  expect(await receipts()).toEqual([[], [], [undefined]])
  const deliveredAt = now()
  await company.as('lipi').rpc('chat.delivered', [{ c: id, upTo: sent.id }])
  expect(await receipts()).toEqual([[], [deliveredAt], []])
  await company.pass({ minutes: 5 })
  const readAt = now()
  await company.as('lipi').rpc('chat.read', id, sent.id)
  await company.pass({ minutes: 5 })
  const later = await say('rafi', id, 'Good')
  await company.as('lipi').rpc('chat.read', id, later.id)
  // Reading on to a later message doesn't change when this one was read: the time stays that of
  // the first reading which reached it, five minutes earlier.
  expect(await receipts()).toEqual([[readAt], [], []])
  await company.as('lipi').rpc('chat.settings.save', { receipts: false })
  // With receipts switched off, Lipi falls back to delivered at the original time. She doesn't
  // return to waiting, and the reading is hidden even though it happened before she changed the
  // setting.
  expect(await receipts()).toEqual([[], [deliveredAt], []])
})

test('a message counts as delivered once a phone showed it, though nobody opened the app there', async () => {
  // The company from `beforeEach` has no way to send to phones, so it is closed here and replaced;
  // `afterEach` closes the new one.
  company.close()
  let ack = ''
  // Stands in for the service that reaches phones. It keeps the ack of the latest push, and a
  // later push replaces it, which the second half of the test makes use of.
  const send = async (_device: unknown, message: PushMessage) => {
    ack = message.ack ?? ''
    return { ok: true } as const
  }
  const phones: Module = { name: 'phones', methods: {}, push: () => ({ phones: { send } }) }
  company = openStaffedCompany([phones])
  const { lipi, nila } = company.ids
  const phone = { platform: 'android', token: 'lipi', app: '1.4.0', rich: true } as const
  await company.as('lipi').rpc('push.register', phone)
  const channel = await direct('tanvir', lipi, nila)
  const { id: message } = await say('tanvir', channel, 'The truck is here')
  await company.pass({ seconds: 6 })
  const deliveredTo = async (message: number) =>
    (await company.as('tanvir').rpc('chat.receipts', message)).delivered.map(({ id }) => id)
  expect(await deliveredTo(message)).toEqual([])
  // Nobody is signed in for this call. The ack from the push is all that says which person and
  // which message are meant.
  await company.with({}).rpc('push.ack', ack)
  expect(await deliveredTo(message)).toEqual([lipi])

  // the phone loses the next one, and shows an answer in a thread
  const { id: lost } = await say('tanvir', channel, 'It leaves at five')
  await company.pass({ seconds: 6 })
  // By now `ack` belongs to this answer, and the ack of the lost message is gone. Confirming an
  // answer in a thread must not mark what stood in the conversation before it as delivered.
  await say('tanvir', channel, 'At gate 2', { parentId: message })
  await company.pass({ seconds: 6 })
  await company.with({}).rpc('push.ack', ack)
  expect(await deliveredTo(lost)).toEqual([])
})

test('shared leave shows to whom it concerns, and is decided there by whoever may, as it was seen', async () => {
  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
  const day = '2026-12-15'
  const wish = { typeId, start: day, end: day, half: 'none', reason: '' } as const
  const { id } = await company.as('rafi').rpc('time.leave.request', wish)
  const cardFor = async (who: string) => (await company.as(who).rpc('chat.cards', [{ type: 'leave', id }]))[0]
  const found = async (who: string) =>
    (await company.as(who).rpc('chat.share.find', 'rafi casual')).filter(({ type }) => type === 'leave')
      .length
  expect([await found('rafi'), await found('tanvir'), await found('lipi')]).toEqual([1, 1, 0])

  // Keeps the revision that Tanvir's card showed, so that each decision below is made on what he
  // saw.
  const seenRev = (await cardFor('tanvir'))?.decidable?.rev ?? 0
  expect(await cardFor('rafi')).toMatchObject({ status: { word: 'Waiting' } })
  expect(await cardFor('rafi')).not.toHaveProperty('decidable')
  // The whole card is compared, so any further field, such as a status or a date, would fail the
  // test.
  expect(await cardFor('lipi')).toEqual({ type: 'leave', id, title: 'Restricted item', restricted: true })

  // Gives the new card when the decision is taken and the code of the refusal otherwise. The
  // revision can be set to try an outdated one.
  const decide = (who: string, choice: 'approve' | 'reject', reason = '', rev = seenRev) =>
    outcome(company.as(who).rpc('chat.card.decide', id, choice, reason, rev))
  expect(await decide('rafi', 'approve')).toBe('forbidden')
  expect(await decide('lipi', 'approve')).toBe('notfound')
  expect(await decide('tanvir', 'approve', '', seenRev - 1)).toBe('stale')
  // A rejection needs a reason, and this one has none. The failed tries before the approval must
  // leave the request unchanged, or `seenRev` would no longer fit.
  expect(await decide('tanvir', 'reject')).toBe('error')
  expect(await decide('tanvir', 'approve')).toMatchObject({ status: { word: 'Approved' } })
  // The approval changed the revision, so deciding again from the same card is stale.
  expect(await decide('tanvir', 'approve')).toBe('stale')
  expect((await company.as('rafi').rpc('time.leave.get', id)).status).toBe('approved')
})

test('a shared document tells its title only to whoever may see it', async () => {
  const { rafi } = company.ids
  const title = "Rafi's passport"
  const { id } = company.inside(call =>
    fileDocument(call, { module: 'people', personId: rafi, type: 'passport', title }),
  )
  const titleFor = async (who: string) =>
    (await company.as(who).rpc('chat.cards', [{ type: 'document', id }]))[0]?.title
  expect(await titleFor('rafi')).toBe(title)
  expect(await titleFor('lipi')).toBe('Restricted item')
})

describe('a private channel made public', () => {
  /** Farhana, Tanvir and Rafi in it; Lipi isn't. */
  async function privateChannel() {
    // Farhana isn't listed, because whoever creates a channel is in it anyway.
    const members = [company.ids.tanvir, company.ids.rafi]
    const channel = { name: 'Pay talks', about: '', private: true, members }
    return (await company.as('farhana').rpc('chat.channel.create', channel)).id
  }
  const make = (isPrivate: boolean, id: string) =>
    company.as('farhana').rpc('chat.channel.update', { id, private: isPrivate })

  /** Everything that somebody can get of it, as text. */
  async function allOf(who: string, id: string, messages: number[]) {
    const { rpc } = company.as(who)
    // Asking for a thread may be refused, so that goes through `outcome`; a rejection among the
    // others would fail the test. Messages are read from the newest, from the beginning and around
    // an old one, as each could leak on its own.
    const found = await Promise.all([
      ...[{}, { after: 0 }, { around: messages[0] ?? 1 }].map(where => rpc('chat.messages', id, where)),
      ...messages.map(no => outcome(rpc('chat.thread', no))),
      ...[{}, { channelId: id }].map(filters => rpc('chat.search', 'secret', filters)),
      ...[rpc('chat.pins', id), rpc('chat.saved'), rpc('chat.boot'), rpc('chat.archived')],
      ...[rpc('chat.activity', { view: 'all' }), rpc('notify.list')],
    ])
    // As one text, a word that slipped through is found however deep it lies, be it in a quote, a
    // file name or a preview.
    return JSON.stringify(found)
  }

  test('keeps what was written before for those who were in it, whoever joins, and by whichever way', async () => {
    const id = await privateChannel()
    // The file's name holds the word as well, so that a leak by way of the attachment is noticed
    // too.
    const file = await company.as('farhana').rpc('chat.upload', btoa('x'), 'secret.txt', 'text/plain')
    const first = await say('farhana', id, 'secret: Rafi gets 90,000', { files: [file.id] })
    const reply = await say('tanvir', id, 'secret reply', { parentId: first.id })
    await company.as('farhana').rpc('chat.pin', first.id, true)
    await make(false, id)
    const old = [first.id, reply.id]
    // Lipi hasn't joined yet. As the channel is public she may look into it, but not at what was
    // written while it was private.
    expect(await allOf('lipi', id, old)).not.toContain('secret')
    for (const no of old)
      expect(await outcome(company.as('lipi').rpc('chat.save', no, true))).toBe('notfound')

    await company.as('lipi').rpc('chat.channel.join', id)
    const quoting = await say('rafi', id, 'As said', { quoteId: first.id })
    // This answer is new but stands in an old thread, and it names Lipi. The edit after it names
    // her in an old message. Neither mention may open the old part to her or ring a bell with its
    // words.
    const late = await say('farhana', id, 'secret, later', {
      ...{ parentId: first.id, mentions: [company.ids.lipi] },
    })
    await company.as('farhana').rpc('chat.edit', first.id, 'secret: 95,000', [company.ids.lipi])
    // whoever guesses its number learns nothing by quoting or answering it
    expect((await say('lipi', id, 'What was it?', { quoteId: first.id })).quote).toBeNull()
    // Unlike a quote, which is left out without a word, an answer has nowhere to go without its
    // thread, so it is refused.
    expect(await outcome(say('lipi', id, 'And?', { parentId: first.id }))).toBe('notfound')
    // Gives bells for both mentions the time to ring, or their absence below would prove nothing.
    await company.pass({ seconds: 10 })
    const numbers = [...old, quoting.id, late.id]
    expect(await allOf('lipi', id, numbers)).not.toContain('secret')
    expect(await texts('lipi', id)).toEqual([
      expect.stringMatching(/^made .* public/),
      'joined',
      'As said',
      'What was it?',
    ])

    const [seenByRafi] = (await company.as('rafi').rpc('chat.messages', id, {})).messages.filter(
      ({ body }) => body === 'As said',
    )
    expect(seenByRafi?.quote?.body).toBe('secret: 95,000')
    // The edited first message, the reply and the late answer. "As said" isn't among them: it
    // merely quotes the word.
    expect((await company.as('rafi').rpc('chat.search', 'secret', {})).length).toBe(3)
    expect(await company.as('rafi').rpc('chat.pins', id)).toHaveLength(1)
  })

  test('keeps what is said in an old thread from those who came later, also where it is posted to the channel as well', async () => {
    const id = await privateChannel()
    const first = await say('farhana', id, 'Raises?')
    await make(false, id)
    await company.as('lipi').rpc('chat.channel.join', id)
    // Written after Lipi joined and posted to the channel, but it belongs to a thread from the
    // private time, and that decides who sees it.
    const copy = await say('tanvir', id, 'secret: 95,000', { parentId: first.id, alsoChannel: true })
    expect(await allOf('lipi', id, [first.id, copy.id])).not.toContain('secret')
    // The copy must not count as unread for her, as she could never find what the number refers
    // to.
    expect(await seen('lipi', id)).toMatchObject({ unread: 0 })
    expect(await texts('rafi', id)).toContain('secret: 95,000')
    expect(await seen('rafi', id)).toMatchObject({ last: { text: 'secret: 95,000' } })
    await say('tanvir', id, 'Lunch?')
    expect(await seen('lipi', id)).toMatchObject({ unread: 1, last: { text: 'Lunch?' } })
  })

  test('brings to the open pages of those who came later neither what was written before nor what quotes it', async () => {
    const { farhana, lipi, rafi } = company.ids
    const id = await privateChannel()
    const old = await say('farhana', id, 'secret')
    await make(false, id)
    await company.as('lipi').rpc('chat.channel.join', id)
    // Gathers the people to whom an event with the word in it would go, whatever kind of event it
    // is.
    const heardOf = (work: (call: ChangeCall) => void) =>
      company.inside(call => {
        const hers = call.inNameOf(call.member(farhana) as Member)
        work(hers)
        const heard = [...hers.effects.events].filter(([text]) => text.includes('secret'))
        return new Set(heard.flatMap(([, people]) => [...people]))
      })
    const edited = heardOf(call => editMessage(call, old.id, 'secret, corrected', []))
    // The body "So?" is harmless, so the word can be in an event through the quote alone.
    const answered = heardOf(call => sendMessage(call, draft(id, 'So?', { quoteId: old.id })))
    // Checking that Rafi does hear of it keeps the test from passing when no events were collected
    // at all.
    for (const heard of [edited, answered]) expect([heard.has(rafi), heard.has(lipi)]).toEqual([true, false])
  })

  test('stays closed to whoever came later, also once it was private again; whoever was there may leave and return', async () => {
    const id = await privateChannel()
    const secret = await say('farhana', id, 'First secret')
    await make(false, id)
    await company.as('lipi').rpc('chat.channel.join', id)
    await company.as('rafi').rpc('chat.channel.leave', id)
    // Rafi left while the channel was public, and having been there before, he can still read its
    // private past.
    expect(await texts('rafi', id)).toContain('First secret')
    await make(true, id)
    const second = await say('farhana', id, 'Second secret')
    await make(false, id)
    const reads = async (who: string) => {
      const found = await texts(who, id)
      return ['First secret', 'Second secret'].map(text => found.includes(text))
    }
    await company.as('rafi').rpc('chat.channel.join', id)
    // Tanvir was there throughout. Lipi came after the first message but was in the channel for
    // the second. Rafi was out when it turned private again, and joining afterwards opens neither
    // message to him. Nila was never in it.
    expect(await Promise.all(['tanvir', 'lipi', 'rafi', 'nila'].map(reads))).toEqual([
      [true, true],
      [false, true],
      [false, false],
      [false, false],
    ])
    expect(second.id).toBeGreaterThan(secret.id)
  })
})
