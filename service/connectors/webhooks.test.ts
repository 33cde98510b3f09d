/*
 * Runs webhooks and chats against a receiver of its own and a company whose clock the tests move.
 * A test connects a target, lets something happen, lets time pass, and then looks at what the
 * receiver got and what the delivery records still hold. Events leave when time passes, so a pass
 * belongs between the event and what is expected of it, whereas a test message goes out within its
 * own call. The receiver's answer reads status and meanwhile, so they have to be set before the
 * pass that they are meant for.
 */
import { createHmac } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { todayBd } from '../../model/dates'
import type { LeavingChecklist } from '../../model/people/leaving'
import { Connections } from '../kernel/connections'
import { startReceiver } from '../kernel/outside/testing'
import { addPerson } from '../people'
import { openStaffedCompany, outcome } from '../testing'
import { Deliveries } from './targets/target-records'

// Vitest lifts this above the imports, so whatever loads public-address gets the testing module
// instead, the one that the receiver comes from too.
vi.mock('../kernel/outside/public-address', () => import('../kernel/outside/testing'))

let company: ReturnType<typeof openStaffedCompany>
let receiver: Awaited<ReturnType<typeof startReceiver>>
let status: number
/** happens while a message is on its way */
let meanwhile = () => {}

beforeEach(async () => {
  status = 200
  // Both are read anew at each request, so a test can change the answer while the receiver runs.
  receiver = await startReceiver(() => {
    meanwhile()
    return { status }
  })
  company = openStaffedCompany()
})
afterEach(() => {
  receiver.close()
  company.close()
})

const owner = () => company.as('ayesha')
/**
 * The empty name makes saveTarget take the host out of the address hint. The answer holds the
 * overview beside saved and secret, and some tests read it from there.
 */
const connect = (path: string, events = ['person.invited'], kind: 'webhook' | 'slack' = 'webhook') =>
  owner().rpc('connectors.target.save', {
    ...{ kind, name: '', url: receiver.url + path, events, enabled: true },
  })
/**
 * All in one call, so that several invitations happen at the same moment and are in line before
 * the first is sent.
 */
const invite = (...names: string[]) =>
  company.inside(call => {
    for (const name of names)
      addPerson(call, { name, email: `${name}@example.com`, role: 'member', status: 'Invited' })
  })
const arrived = () => receiver.received.map(({ path, body }) => ({ path, ...JSON.parse(`${body}`) }))
const log = (target: string) => owner().rpc('connectors.target.log', target)

test('an event leaves once it’s saved, signed over the very letters that arrive', async () => {
  const { saved, secret = '', ...overview } = await connect('/hook/with-a-long-secret-7Q2x')
  // The path has 29 letters, more than the 20 from which a hint may show the last four.
  expect(overview.webhooks).toMatchObject([{ urlHint: expect.stringMatching(/^receiver.*\/…7Q2x$/) }])
  invite('Rahim')
  // Saving the event sends nothing by itself; it takes the pass below.
  expect(receiver.received).toEqual([])
  await company.pass({ seconds: 1 })

  const [message, ...more] = receiver.received
  expect(more).toEqual([])
  const { id, ...event } = JSON.parse(`${message?.body}`)
  expect(id).toMatch(/^evt_/)
  expect(event).toMatchObject({
    ...{ event: 'person.invited', created_at: '2026-12-01T04:00:00.000Z' },
    ...{ company: { name: 'Meghna Trading' }, data: { name: 'Rahim', email: 'rahim@example.com' } },
  })
  // The time is taken from the header, so this checks the digest over that time and the raw body,
  // not the time itself. It looks at the last message, which lets it serve for the test message
  // further down as well.
  const signatureWith = (secret: string) => {
    const last = receiver.received.at(-1)
    const [t] = /\d+/.exec(`${last?.headers['x-vexokx-signature']}`) ?? []
    return `t=${t},v1=${createHmac('sha256', secret).update(`${t}.${last?.body}`).digest('hex')}`
  }
  expect(message?.headers['x-vexokx-signature']).toBe(signatureWith(secret))
  expect(await log(saved)).toMatchObject([{ status: 'ok', code: 200, attempts: 1 }])

  // a new secret takes the place of the old one, and neither is told again
  const { secret: newer } = await owner().rpc('connectors.webhook.rollSecret', saved)
  const tested = await owner().rpc('connectors.target.test', saved)
  expect(tested).toMatchObject({ ok: true, overview: { webhooks: [{ state: 'ok' }] } })
  expect(receiver.received.at(-1)?.headers['x-vexokx-signature']).toBe(signatureWith(newer))
  // The target chose person.invited, so the test carries that event's sample and nobody's real
  // data.
  expect(arrived().at(-1)).toMatchObject({ event: 'person.invited', data: { email: 'rahima@example.com' } })
  // Looks through the answer to the test, the log and the overview in one go: neither key may show
  // up there, nor the part of the address that the hint leaves out.
  expect(JSON.stringify([tested, await log(saved), await owner().rpc('connectors.overview')])).not.toMatch(
    new RegExp(`${secret}|${newer}|with-a-long`),
  )
})

test('what didn’t arrive is tried five times within three hours, and again when somebody says so', async () => {
  const { saved } = await connect('/hook')
  status = 500
  invite('Rahim')
  const tries = []
  // The waits before each try. The first five add up to 156 minutes, which is within the three
  // hours; the 600 at the end shows that no sixth try follows.
  for (const minutes of [0, 1, 5, 30, 120, 600]) {
    // a restart forgets nothing of it
    company.office.companies.closeAll()
    // Passes all but the last minute here and the last one below: 5 becomes 4 and 1. A wait of 1
    // skips this line, and a wait of 0 passes no time in either.
    if (minutes > 1) await company.pass({ minutes: minutes - 1 })
    await company.pass({ minutes: minutes && 1 })
    tries.push(receiver.received.length)
  }
  expect(tries).toEqual([1, 2, 3, 4, 5, 5])
  // Five messages with one id, by which a receiver can tell a repeat from news.
  expect(new Set(arrived().map(({ id }) => id)).size).toBe(1)
  const [failed] = await log(saved)
  expect(failed).toMatchObject({ status: 'failed', attempts: 5, code: 500, error: 'It answered 500.' })
  const { webhooks } = await owner().rpc('connectors.overview')
  expect(webhooks).toMatchObject([{ state: 'attention', lastError: 'It answered 500.', pending: false }])

  // Not just 200 counts as arrived.
  status = 204
  await owner().rpc('connectors.delivery.retry', failed?.id ?? '')
  await company.pass({ seconds: 1 })
  // It counts 1 and not 6, since sendAgain set the attempts back to 0.
  expect(await log(saved)).toMatchObject([{ status: 'ok', attempts: 1 }])
  // It has arrived by now, so there is nothing left to send again.
  expect(await outcome(owner().rpc('connectors.delivery.retry', failed?.id ?? ''))).toBe('stale')

  await owner().rpc('connectors.target.delete', saved)
  await company.pass({ seconds: 1 })
  // The deliveries go when the sender next runs for the removed target, hence the pass before
  // this.
  expect(company.inside(call => call.records(Deliveries).count())).toBe(0)
})

test('a paused target is sent nothing, also not later; a removed one takes its key along', async () => {
  const { saved, webhooks } = await connect('/hook')
  const { id, kind, name, events } = webhooks[0] as (typeof webhooks)[0]
  // Saves without an address, so the connection and its key stay as they are and just the pause
  // changes.
  const save = (enabled: boolean) =>
    owner().rpc('connectors.target.save', { id, kind, name, events, enabled })
  await save(false)
  invite('Rahim')
  // The refusal of a paused target has no code of its own, and outcome gives error for that.
  expect(await outcome(owner().rpc('connectors.target.test', saved))).toBe('error')
  await save(true)
  await company.pass({ minutes: 5 })
  // The invitation fell into the pause, so resuming doesn't bring it back.
  expect(receiver.received).toEqual([])

  // This one is in line already when the target is deleted, and still has to stay here.
  invite('Karim')
  await owner().rpc('connectors.target.delete', saved)
  await company.pass({ minutes: 5 })
  expect(receiver.received).toEqual([])
  expect(company.inside(call => call.records(Connections).find())).toEqual([])
})

test('thousands of events reach a receiver one by one, and only the last are kept', async () => {
  const { saved } = await connect('/hook')
  // Listens for something else, so the list of names below would show it if invitations went there
  // too.
  await connect('/other', ['person.joined'])
  const names = Array.from({ length: 260 }, (_, place) => `P${place}`)
  invite(...names)
  await company.pass({ seconds: 1 })
  // All 260 in the order in which they were invited, though they share one moment.
  expect(arrived().map(({ data }) => data.name)).toEqual(names)
  expect(await log(saved)).toHaveLength(50)
  // Counts the rows themselves, because the log shows at most 50 even if more were kept.
  const kept = company.inside(({ company: { db } }) =>
    db.get<{ count: number }>('SELECT COUNT(*) AS count FROM rec_connector_delivery'),
  )
  expect(kept?.count).toBe(50)
})

test('what happens while a message is on its way follows it, and sends nothing twice', async () => {
  const { saved, webhooks } = await connect('/hook')
  const { name, events } = webhooks[0] as (typeof webhooks)[0]
  const save = owner()
  // Runs inside the receiver, before the first message has its answer. It replaces itself first,
  // or the second message would set off another invitation.
  meanwhile = () => {
    meanwhile = () => {}
    // A second later, so that the second invitation is the newer one by its time as well.
    company.clock.now = new Date(company.clock.now.getTime() + 1000)
    invite('Karim')
    // Not awaited, as the receiver still owes its answer. Saving calls goOn while the first
    // message is under way, which must not send that one again.
    void save.rpc('connectors.target.save', { id: saved, kind: 'webhook', name, events, enabled: true })
  }
  invite('Rahim')
  await company.pass({ seconds: 1 })
  await company.pass({ seconds: 1 })
  expect(arrived().map(({ data }) => data.name)).toEqual(['Rahim', 'Karim'])
})

test('where nobody answers, one try a minute is enough, and a day later nobody waits any more', async () => {
  const { saved } = await connect('/hook')
  receiver.close()
  invite('Rahim', 'Karim', 'Salma')
  await company.pass({ seconds: 1 })
  // One is tried and the other two stay behind it. They share one moment, so the log's order says
  // nothing and the numbers are sorted.
  expect((await log(saved)).map(({ attempts }) => attempts).sort()).toEqual([0, 0, 1])
  await company.pass({ minutes: 1 })
  // A minute later one more try was made, and it went to the next in line rather than to the first
  // again.
  expect((await log(saved)).map(({ attempts }) => attempts).sort()).toEqual([0, 1, 1])
  await company.pass({ days: 1 })
  // One more minute after the full day, in which all three are given up.
  await company.pass({ minutes: 1 })
  expect((await log(saved)).map(one => one.status)).toEqual(['failed', 'failed', 'failed'])
})

/**
 * The texts of all deliveries, with a comma between them. An empty string therefore means one
 * delivery without text, or none, but not two.
 */
const kept = () =>
  company
    .inside(call =>
      call
        .records(Deliveries)
        .find()
        .map(({ body }) => body),
    )
    .join()

test('what a message said of a lead isn’t kept once it arrived, nor sent once they are erased', async () => {
  await connect('/hook', ['lead.added'])
  const add = (name: string, phone: string) => owner().rpc('leads.add', { name, phone, channel: 'Walk-in' })
  await add('Karim Stores', '01711000001')
  await company.pass({ seconds: 1 })
  // The delivery itself stays for the log, and its text is gone.
  expect([receiver.received.length, kept()]).toEqual([1, ''])

  status = 500
  const added = await add('Rina Stores', '01711000002')
  await company.pass({ seconds: 1 })
  // After a 500 the text is still needed for the next try.
  expect(kept()).toContain('Rina Stores')
  await owner().rpc('leads.erase', 'id' in added && added.id ? added.id : '', 'They asked for it')
  // The first lead's delivery is still there without text, so a second one would leave a comma:
  // the erased lead's is gone altogether.
  expect(kept()).toBe('')
  await company.pass({ hours: 3 })
  // One for each lead, both from before the erasure. Three hours would have been enough for every
  // further try.
  expect(receiver.received).toHaveLength(2)
})

test('that somebody left who was erased is sent, also after a pause, and nothing of it is kept after that', async () => {
  // Goes the whole way: the last day is today, they ask for their account to be deleted, and 30
  // days go by.
  const erase = async (who: 'rafi' | 'nila' | 'tanvir') => {
    const lastDay = todayBd(company.clock.now)
    await owner().rpc('people.offboard.start', company.ids[who], lastDay, '')
    await company.as(who).rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
    await company.pass({ days: 30 })
  }
  const { saved, webhooks } = await connect('/hook', ['person.left'])
  const { kind, name, events } = webhooks[0] as (typeof webhooks)[0]
  const pause = (isPaused: boolean) =>
    owner().rpc('connectors.target.save', { id: saved, kind, name, events, enabled: !isPaused })

  status = 500
  await erase('rafi')
  // The news of their leaving hasn't arrived yet, so its text outlives the person's record for
  // now.
  expect(kept()).toContain('rafi@meghna.test')
  await pause(true)
  // Longer than all the waits between tries together, so the pause has to hold the message without
  // using them up.
  await company.pass({ hours: 12 })
  status = 200
  await pause(false)
  await company.pass({ seconds: 1 })
  expect(arrived().at(-1)).toMatchObject({ event: 'person.left', data: { email: 'rafi@meghna.test' } })
  expect(kept()).not.toContain('rafi@')
  // The first try met the 500, the second came after the pause.
  expect(await log(saved)).toMatchObject([{ status: 'ok', attempts: 2 }])

  status = 500
  await erase('nila')
  // Five long waits, so that each try falls due and the last one gives up.
  for (let tries = 0; tries < 5; tries++) await company.pass({ hours: 3 })
  expect(kept()).not.toContain('nila@')
  const [failed] = await log(saved)
  // Without its text there is nothing to send again, though it failed like any other.
  expect(failed).toMatchObject({ status: 'failed', attempts: 5, canSendAgain: false })
  expect(await outcome(owner().rpc('connectors.delivery.retry', failed?.id ?? ''))).toBe('stale')

  await erase('tanvir')
  await pause(true)
  expect(kept()).toContain('tanvir@meghna.test')
  // A day is enough for a message that waits out a pause: it's given up and loses its text without
  // another try.
  await company.pass({ days: 1 })
  expect(kept()).not.toContain('tanvir@')
  // The newest comes first; the empty objects stand for the two earlier ones and match whatever
  // they hold.
  expect(await log(saved)).toMatchObject([{ status: 'failed', canSendAgain: false }, {}, {}])
})

test('owners hear of what another one connects, and whoever leaves hands it on to one of them', async () => {
  const { ayesha, nila } = company.ids
  const setRole = (role: 'owner' | 'manager') => owner().rpc('people.setRole', nila, role)
  // Connecting takes an owner, so she is one for a while.
  await setRole('owner')
  const target = { kind: 'webhook' as const, name: 'Nila’s', events: ['lead.added'], enabled: true }
  const shared = { ...target, name: 'Accounts' }
  const url = `${receiver.url}/hook`
  const { saved } = await owner().rpc('connectors.target.save', { ...shared, url })
  // she has the company's own send to her as well
  for (const one of [target, { ...shared, id: saved }])
    await company.as('nila').rpc('connectors.target.save', { ...one, url })
  const bell = async () => (await owner().rpc('notify.list')).items[0]?.text
  expect(await bell()).toMatch(/^Nila .* connected receiver.*Remove it if/)
  // What she connected stays hers, although she is no owner any more.
  await setRole('manager')

  const admin = company.as('farhana')
  const itemIn = ({ items }: LeavingChecklist) => items.find(({ key }) => key === 'connectors')
  const started = await admin.rpc('people.offboard.start', nila, '2026-12-31', '')
  expect(itemIn(started)).toMatchObject({ count: 2, done: false })
  // The admin who runs this isn't offered, as deleting targets isn't hers to do.
  expect(await admin.rpc('people.offboard.takers', nila, 'connectors')).toEqual([ayesha])
  expect(itemIn(await admin.rpc('people.offboard.pass', nila, 'connectors', ayesha))?.done).toBe(true)
  // The newest notice names both targets, the owner's earlier one first.
  expect(await bell()).toMatch(/^You answer for what Nila .* connected: Accounts, Nila’s\./)
})

test('leads that are won and tasks that are done are told, each once and whichever way it happens', async () => {
  await connect('/hook', ['lead.added', 'lead.won', 'compliance.done'])
  const lead = { name: 'Karim Stores', phone: '01711000001', channel: 'Walk-in' }
  const added = await owner().rpc('leads.add', lead)
  // The answer can also come without an id, so this tells the types, and stops a run that would go
  // on with nothing.
  if (!('id' in added) || !added.id) throw new Error('It is there already')
  await owner().rpc('legacy:apiFunnel', added.id, 'paid', { plan: 'Yearly' })
  const task = async (t: string) => {
    const asked = { rid: '', t, due: '2026-12-20', cat: 'Other', owner: '', details: '' }
    return (await owner().rpc('legacy:apiKxAddTask', asked)).added
  }
  const lease = await task('Lease')
  await owner().rpc('legacy:apiKxTask', lease, { st: 'Done' })
  // The lease is done already and goes along in the bulk, which must not tell of it a second time.
  await owner().rpc('legacy:apiKxBulk', [lease, await task('Licence')], { st: 'Done' })
  await company.pass({ seconds: 1 })
  // Takes the one fact that tells each apart: tasks have a title, the won lead a plan, and the new
  // lead neither, so its name shows.
  expect(arrived().map(({ event, data }) => [event, data.title ?? data.plan ?? data.name])).toEqual([
    ['lead.added', 'Karim Stores'],
    ['lead.won', 'Yearly'],
    ['compliance.done', 'Lease'],
    ['compliance.done', 'Licence'],
  ])
})

test('a chat hears once what everybody may know, in one message, whoever is told beside it', async () => {
  // No chat is offered gone: saving drops it and keeps the other two. Alone it would be refused,
  // as a later test shows.
  await connect('/chat', ['team', 'leads', 'gone'], 'slack')
  // The title holds letters that mean something to Slack; as they stand, they would call everybody
  // in the channel.
  await owner().rpc('people.invite', {
    ...{ name: 'Rahima', email: 'rahima@example.com', fn: 'Sales', title: '<!channel> & lead' },
    ...{ phone: '', type: '', start: '', basis: '', reportsTo: '', dept: '' },
  })
  await owner().rpc('leads.add', { name: 'Secret Customer', phone: '01711000001', channel: 'Walk-in' })
  await company.pass({ seconds: 1 })
  const [message, ...more] = arrived()
  // The new lead brought no message of its own, though leads was chosen.
  expect(more).toEqual([])
  // The angle brackets become others that look alike and the ampersand is escaped, so the title
  // stays plain text; the link is the one real markup.
  expect(message.text).toMatch(
    /^Somebody new is invited to join as ‹!channel› &amp; lead\. <http[^>]+\|Open>$/,
  )
  // Saving makes a key for webhooks alone, so there is nothing to sign with.
  expect(receiver.received[0]?.headers).not.toHaveProperty('x-vexokx-signature')
})

test('a chat hears that a request waits, and neither who asks nor why', async () => {
  await connect('/chat', ['review'], 'slack')
  await company.as('tanvir').rpc('notices.save', {
    title: 'Rafi leaves us',
    body: 'On Friday.',
    kind: 'general',
    level: 'info',
    startsAt: '',
    ackBy: '',
    audience: { everyone: true },
    endsAt: '2026-12-08T04:00:00.000Z',
    needsSign: false,
    sendEmail: false,
    ...{ pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
  })
  await company.pass({ seconds: 1 })
  // The whole text up to the link is matched, so a name or the title in it would fail here.
  expect(arrived().map(({ text }) => text)).toEqual([
    expect.stringMatching(/^A notice waits for approval\. </),
  ])
})

test('addresses that can’t be meant are refused', async () => {
  // Of the two events one suits webhooks and one suits chats, so a refusal is about the address.
  // The message is returned instead of thrown.
  const save = (kind: 'webhook' | 'slack' | 'gchat', url: string, events = ['person.invited', 'team']) =>
    owner()
      .rpc('connectors.target.save', { kind, name: 'x', url, events, enabled: true })
      .catch(error => error.message)
  expect(await save('webhook', 'http://example.com/hook')).toContain('https://')
  // The host belongs to Slack while the kind is gchat, which is found before the path is looked
  // at.
  expect(await save('gchat', 'https://hooks.slack.com/services/T/B/x')).toContain('another chat app')
  // The right host, but the path doesn't start with /services/.
  expect(await save('slack', 'https://hooks.slack.com/triggers/T/1/x')).toContain('workflow')
  expect(await save('slack', 'https://hooks.slack.com/services/T/B/x', ['gone'])).toContain('Choose')
})

test('a test goes out a few times a minute, and the log keeps its length', async () => {
  const { saved } = await connect('/hook')
  const tryIt = () => outcome(owner().rpc('connectors.target.test', saved))
  // Eleven minutes with five tests each make 55, five more than are kept.
  for (let minute = 0; minute < 11; minute++) {
    for (let time = 0; time < 5; time++) expect(await tryIt()).toMatchObject({ ok: true })
    // Asked in the first minute alone: the sixth is refused, and the minute that follows frees the
    // next five.
    if (!minute) expect(await tryIt()).toBe('wait')
    await company.pass({ minutes: 1 })
  }
  expect(company.inside(call => call.records(Deliveries).count())).toBe(50)
})
