/*
 * Plays whole stories of social posts through the app's own calls, against local fake networks and
 * a clock that moves only when a test says so. A story signs in, saves a post, schedules it and
 * lets time pass, so that the due jobs run; then it compares the post's status with the requests
 * the fakes wrote down. Words in a post's text, such as [refused] or [lost], decide how a network
 * answers. Accounts have to be connected before a post is written, since it goes to those there at
 * that moment.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PostDraft } from '../../model/social/post'
import { companyDetails } from '../kernel/company-details'
import { Files } from '../kernel/files/stored-file'
import { beginJob, finishJob, prepareJob, runDueJobs, runShortJobs } from '../kernel/jobs'
import { openOutsideServices } from '../stand-in'
import { openStaffedCompany, outcome, type StaffedCompany, wayInto } from '../testing'
import { renewSoon } from './accounts/fresh-token'
import { comeBack } from './accounts/sign-in'

const PICTURE =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

let company: StaffedCompany
let services: Awaited<ReturnType<typeof openOutsideServices>>
/**
 * A function rather than a value, because each test gets a new company.
 */
const owner = () => company.as('ayesha')

// Tuesday 1 December 2026, ten in the morning
beforeEach(async () => {
  // Without a port given, the system picks a free one, so test files can run side by side.
  services = await openOutsideServices()
  company = openStaffedCompany()
  company.office.settings.outside = services.outside
  const app = { id: 'app', secret: 'hush' }
  // One app serves all four. Instagram needs none of its own: its account arrives with the
  // Facebook sign-in.
  company.office.settings.networkApps = new Map(
    ['linkedin', 'facebook', 'x', 'pinterest'].map(name => [name, app]),
  )
})
afterEach(() => {
  services.close()
  company.close()
})

/** As a browser goes there and back. */
async function claimFor(network: 'linkedin' | 'facebook' | 'x' | 'pinterest') {
  // The redirect must not be followed: its address holds the answer of the network, which comeBack
  // turns into an address of the app with the claim in it. If the network sends nobody back, new
  // URL('') throws and the test stops here.
  const { url } = await owner().rpc('social.connect.start', network)
  const sent = await fetch(url, { redirect: 'manual' })
  const back = new URL(sent.headers.get('location') ?? '')
  return new URL(comeBack('https://vexokx.test', back.searchParams)).searchParams.get('claim') ?? ''
}
/**
 * Claims and finishes as the same person, which the claim requires.
 */
const connect = async (network: Parameters<typeof claimFor>[0]) =>
  owner().rpc('social.connect.finish', await claimFor(network))

async function write(more: Partial<PostDraft> = {}) {
  // Targets are all accounts connected right now, so with none connected the post has no targets.
  // What is passed in replaces these defaults whole, not field by field within them.
  const { accounts } = await owner().rpc('social.boot')
  const targets = accounts.map(({ id }) => id)
  return owner().rpc('social.post.save', {
    ...{ body: 'We are hiring (50 operators) #jobs', tweaks: {}, media: [], targets, campaignId: null },
    ...more,
  })
}
const accountsOn = async (network: string) =>
  (await owner().rpc('social.boot')).accounts.filter(one => one.network === network).map(({ id }) => id)
const get = (id: string) => owner().rpc('social.post.get', id)
/**
 * Requests to a path that carried a body, so mere look-ups don't count. The service's name is
 * already cut off the path. Refused and lost requests are in here too, since the fakes write them
 * down before they decide on an answer.
 */
const sent = (path: string) => services.asked.filter(one => one.path.startsWith(path) && one.body)

test('somebody signs in once, for themselves, and no answer holds what opens the account', async () => {
  const claim = await claimFor('linkedin')
  // Somebody else's try fails without using the claim up: the owner's own try just after still
  // works, and only the second one is expired.
  expect(await outcome(company.as('farhana').rpc('social.connect.finish', claim))).toBe('expired')
  expect(await owner().rpc('social.connect.finish', claim)).toEqual({ places: 1 })
  expect(await outcome(owner().rpc('social.connect.finish', claim))).toBe('expired')
  // LinkedIn is connected a second time here, yet the list below has it once: signing in again
  // renews the link instead of adding another.
  await connect('linkedin')
  await connect('facebook')
  const boot = await owner().rpc('social.boot')
  expect(boot.links.map(({ network, connected }) => [network, connected])).toEqual([
    ['linkedin', true],
    ['facebook', true],
  ])
  // Two sign-ins give three accounts, as Facebook brings Instagram along.
  expect(boot.accounts.map(({ network }) => network)).toEqual(['linkedin', 'facebook', 'instagram'])
  expect(JSON.stringify(boot)).not.toMatch(/token|refresh|hush/)
})

test('a scheduled post leaves at its time, once on each network, and its pictures go three days later', async () => {
  await connect('linkedin')
  await connect('facebook')
  const picture = await owner().rpc('social.media.add', { b64: PICTURE, name: 'door.png', mime: 'image/png' })
  const { id } = await write({ media: [{ ...picture, alt: 'A red door' }] })
  // A copy with the same picture and no targets, so it never leaves. It is there to hold on to the
  // file after the first post has let go of it.
  const copy = await write({ media: [picture], targets: [] })
  await owner().rpc('social.post.schedule', id, '2026-12-01T06:00:00.000Z')
  // The clock starts at 10:00 in Dhaka, which is 04:00 UTC, so the post is due after 120 minutes:
  // at 119 it still waits, and one more sends it.
  await company.pass({ minutes: 119 })
  expect((await get(id)).status).toBe('scheduled')
  await company.pass({ minutes: 1 })
  await company.pass({ hours: 1 })
  expect(await get(id)).toMatchObject({
    status: 'published',
    sends: [{ status: 'sent' }, { status: 'sent' }, { status: 'sent' }],
  })
  // toMatchObject also compares the length of a list, so this proves a single request to LinkedIn
  // as well as the backslash before each bracket.
  expect(sent('/rest/posts')).toMatchObject([
    { body: { commentary: 'We are hiring \\(50 operators\\) #jobs' } },
  ])
  // Instagram takes nothing but JPEG
  expect(sent('/v26.0/1784/media')[0]?.body).toMatchObject({ alt_text: 'A red door' })

  await company.pass({ days: 3 })
  expect((await get(id)).mediaGone).toBe(true)
  // The sent post has dropped its picture, but the file must stay while the copy uses it. Only
  // once the copy is deleted and its job has run does the count of files reach 0.
  expect((await get(copy.id)).media[0]?.url).toBeTruthy()
  await owner().rpc('social.post.delete', copy.id)
  await company.pass({ seconds: 1 })
  expect(company.inside(call => call.records(Files).count({ owner: 'social:post' }))).toBe(0)
})

test('a post that went out since a copy was made leaves no second time once that is brought back', async () => {
  await connect('linkedin')
  const { id } = await write()
  await owner().rpc('social.post.schedule', id, '2026-12-01T06:00:00.000Z')
  // The copy is taken while the post is still scheduled. Brought back after nine hours, it knows
  // nothing of the send that took place in between, though the network got it.
  const bringBack = await company.copy()
  await company.pass({ hours: 3 })
  await company.pass({ hours: 6 })
  bringBack()
  await company.pass({ minutes: 1 })
  // The time is long past and nobody can tell from the copy whether the post is out, so it becomes
  // unknown and its writer is told. The one request is still the first; a second follows only when
  // a person retries.
  expect((await get(id)).sends).toMatchObject([{ status: 'unknown' }])
  expect((await owner().rpc('notify.list')).items[0]?.text).toContain('isn’t clear whether')
  expect(sent('/rest/posts')).toHaveLength(1)
  await owner().rpc('social.send.retry', (await get(id)).sends[0]?.id ?? '')
  await company.pass({ seconds: 1 })
  expect(sent('/rest/posts')).toHaveLength(2)
})

test.each([
  ['a clear no fails, and is tried again there alone', '[refused]', 'failed'],
  ['what got lost may be out: only a person sends it again', '[lost]', 'unknown'],
])('%s', async (_what, text, status) => {
  await connect('linkedin')
  await connect('x')
  // The text is changed for X alone, so LinkedIn gets the plain body and takes it. That makes the
  // whole post partial, with one send in trouble.
  const { id } = await write({ tweaks: { x: { text } } })
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  // Five hours leave room for a retry that nobody asked for; the counts of 1 and 1 below show that
  // there was none.
  await company.pass({ hours: 5 })
  const { status: whole, sends } = await get(id)
  expect([whole, sends.map(send => send.status)]).toEqual(['partial', ['sent', status]])
  expect([sent('/rest/posts').length, sent('/2/tweets').length]).toEqual([1, 1])
  await owner().rpc('social.send.retry', sends[1]?.id ?? '')
  await company.pass({ seconds: 1 })
  // LinkedIn stays at 1: a retry belongs to one send, not to the post.
  expect([sent('/rest/posts').length, sent('/2/tweets').length]).toEqual([1, 2])
})

test('a token that ends soon is renewed before anything is sent with it', async () => {
  await connect('x')
  // After two hours the token of X is due for renewal, which several tests here rely on.
  await company.pass({ hours: 2 })
  const { id } = await write()
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  await company.pass({ seconds: 1 })
  expect((await get(id)).status).toBe('published')
  // Only the last two requests are looked at, as the sign-in made some before. Their order is the
  // point: token first, then post.
  const paths = services.asked.slice(-2).map(({ path }) => path)
  expect(paths).toEqual(['/2/oauth2/token', '/2/tweets'])
})

/**
 * Reads the clock anew at each call, so a job can begin at one moment and finish at a later one.
 */
const turn = () => ({ company: company.number, now: company.clock.now.getTime() })
/** Does the next job of a lane as far as its answer; the rest when it is called. */
async function begin(lane: string) {
  // Splits a job at the point where the network has answered but nothing of it is saved yet. A
  // test can change things in that gap, then call what is returned to finish the job.
  const { office } = company
  const { waiting } = beginJob(office, { ...turn(), lane })
  // Without this a test could pass though the job it is about was never there.
  if (!waiting) throw new Error(`Nothing to do in ${lane}`)
  const preparation = await prepareJob(office, { ...turn(), waiting })
  return () => finishJob(office, { ...turn(), waiting, preparation })
}

test('a sign-in that a network no longer takes asks to be renewed; one it only couldn’t be asked about doesn’t', async () => {
  await connect('x')
  await connect('facebook')
  const links = async () =>
    (await owner().rpc('social.boot')).links.map(({ broken, lastError }) => [broken, lastError])
  const { id } = await write({ body: '[signed out]', targets: await accountsOn('facebook') })
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  // Links stand in the order they were made: X first and untouched, then Facebook, broken by the
  // 401 that [signed out] brings.
  expect(await links()).toEqual([
    [false, ''],
    [true, 'Facebook: Session has expired'],
  ])
  await connect('facebook')
  expect((await links())[1]).toEqual([false, ''])

  await company.pass({ hours: 2 })
  const { outside } = company.office.settings
  // Nothing answers at this address, so the renewal fails without a no from the network. The link
  // must not be called broken for that, and the post waits until the address is put back.
  company.office.settings.outside = () => 'http://localhost:1'
  const later = await write({ targets: await accountsOn('x') })
  await owner().rpc('social.post.schedule', later.id, 'now')
  await company.pass({ seconds: 1 })
  await company.pass({ seconds: 1 })
  expect((await links())[0]).toEqual([false, ''])
  company.office.settings.outside = outside
  await company.pass({ minutes: 10 })
  await company.pass({ minutes: 10 })
  expect((await get(later.id)).status).toBe('published')
})

test('a post that comes while the token is renewed waits for it: the old one is good once', async () => {
  await connect('x')
  await company.pass({ hours: 2 })
  const { office, clock } = company
  const post = async () => {
    const { id } = await write()
    await owner().rpc('social.post.schedule', id, 'now')
    // Scheduling alone puts nothing in the lane of sends; the short jobs have to run first, or
    // begin finds nothing to do.
    runShortJobs(office, { ...turn(), longest: Infinity, busy: [] })
    const finish = await begin('social.send')
    finish()
    return id
  }
  const before = services.asked.length
  const first = await post()
  // The network has given out the new token here, but it isn't saved until renewed() is called.
  // The second post comes in between and must wait instead of using the old token for another
  // renewal.
  const renewed = await begin('social.renew')
  clock.now = new Date(clock.now.getTime() + 1000)
  const second = await post()
  renewed()
  await company.pass({ seconds: 1 })
  expect([(await get(first)).status, (await get(second)).status]).toEqual(['published', 'published'])
  const paths = services.asked.slice(before).map(({ path }) => path)
  // One renewal for two posts: a second token request would show up in this list.
  expect(paths).toEqual(['/2/oauth2/token', '/2/tweets', '/2/tweets'])
})

test('an account that is disconnected while its token is renewed stays so', async () => {
  await connect('x')
  await company.pass({ hours: 2 })
  const [link] = (await owner().rpc('social.boot')).links
  company.inside(call => renewSoon(call, link?.id ?? ''))
  // The new token has arrived but isn't saved when the account is disconnected. Finishing the job
  // afterwards must not bring the link back to life.
  const renewed = await begin('social.renew')
  await owner().rpc('social.link.disconnect', link?.id ?? '')
  renewed()
  expect((await owner().rpc('social.boot')).links).toMatchObject([{ connected: false }])
})

test.each(['a disconnected account', 'a deleted company'])(
  'what opened %s is given back at the network',
  async what => {
    await connect('x')
    const [link] = (await owner().rpc('social.boot')).links
    if (what === 'a disconnected account') {
      await owner().rpc('social.link.disconnect', link?.id ?? '')
      await company.pass({ seconds: 1 })
    } else {
      company.office.settings.operators = ['rokeya@ops.test']
      const operator = await wayInto(company).found('rokeya@ops.test', { company: 'Rokeya Hosting' })
      const { name } = companyDetails(company.inside(call => call))
      await operator.rpc('ops.company.delete', String(company.number), name)
      // Jobs are run by company number here, for company 2, after the first one is deleted.
      await runDueJobs(company.office, { company: 2, now: company.clock.now.getTime() })
    }
    // Both tokens are given back, the one for renewing first. The bodies are plain text because
    // the fakes parse only JSON.
    expect(sent('/2/oauth2/revoke').map(({ body }) => body)).toEqual([
      'token=fake-refresh',
      'token=fake-token',
    ])
  },
)

test('nothing goes out by an old “Try again” once the post has a new time, or was taken down', async () => {
  await connect('x')
  await connect('linkedin')
  const retry = async (id: string) =>
    outcome(owner().rpc('social.send.retry', (await get(id)).sends[0]?.id ?? ''))
  const { id } = await write({ body: '[refused]' })
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  // The whole post is read afresh before it is saved, since saving one that has changed in the
  // meantime is refused.
  await owner().rpc('social.post.save', { ...(await get(id)), body: 'We are hiring' })
  await owner().rpc('social.post.schedule', id, '2026-12-02T06:00:00.000Z')
  expect(await retry(id)).toBe('stale')
  // 06:00 UTC on the next day is 26 hours after the start of the clock, so the new time has just
  // come. The stale retry before it neither sent the post nor spoiled its schedule.
  await company.pass({ hours: 26 })
  expect((await get(id)).status).toBe('published')

  const lost = await write({ body: '[lost]' })
  await owner().rpc('social.post.schedule', lost.id, 'now')
  await company.pass({ seconds: 1 })
  await company.pass({ seconds: 1 })
  await owner().rpc('social.post.takedown', lost.id)
  // Taking a post down ends its retry as well, though its send was never known to have gone out.
  expect(await retry(lost.id)).toBe('stale')
})

test('what breaks a rule doesn’t go out, also not from another screen, and past times are refused', async () => {
  await connect('x')
  // One letter over the 280 that X allows. Saving it works; only scheduling refuses.
  const long = await write({ body: 'ক'.repeat(281) })
  expect(await outcome(owner().rpc('social.post.schedule', long.id, 'now'))).toBe('error')
  const { id } = await write()
  // Two minutes before the clock's 04:00 UTC, so already past. The same time a day later is
  // accepted.
  expect(await outcome(owner().rpc('social.post.schedule', id, '2026-12-01T03:58:00.000Z'))).toBe('error')
  await owner().rpc('social.post.schedule', id, '2026-12-02T03:58:00.000Z')
  const { links } = await owner().rpc('social.boot')
  // The post had X as its only account, so without it nothing is left to send and it falls back to
  // a draft. The long one was never scheduled and isn't counted.
  expect(await owner().rpc('social.link.disconnect', links[0]?.id ?? '')).toEqual({ unscheduled: 1 })
  expect((await get(id)).status).toBe('draft')
})

test('written on after it failed, a post is out once the accounts that it still has took it', async () => {
  await connect('x')
  await connect('linkedin')
  const { id } = await write({ body: '[refused]' })
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  expect((await get(id)).status).toBe('failed')
  const targets = await accountsOn('linkedin')
  // X is left out of the targets, so its failed send goes too. Otherwise it would hold the post at
  // partial although LinkedIn took it.
  await owner().rpc('social.post.save', { ...(await get(id)), body: 'We are hiring', targets })
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  expect(await get(id)).toMatchObject({
    status: 'published',
    sends: [{ network: 'linkedin', status: 'sent' }],
  })

  // nobody knew whether it went out, so it was taken down first
  const lost = await write({ body: '[lost]', targets: await accountsOn('x') })
  await owner().rpc('social.post.schedule', lost.id, 'now')
  await company.pass({ seconds: 1 })
  // Without this the lost send might still be out, and a new text would follow it to the same
  // account.
  await owner().rpc('social.post.takedown', lost.id)
  await owner().rpc('social.post.save', { ...(await get(lost.id)), body: 'Come and join' })
  await owner().rpc('social.post.schedule', lost.id, 'now')
  await company.pass({ seconds: 1 })
  expect((await get(lost.id)).status).toBe('published')
})

test('two who write the same post don’t save over each other', async () => {
  const { id } = await write()
  const opened = await get(id)
  await owner().rpc('social.post.save', { ...opened, body: 'Mine' })
  // Both saves start from the same reading. The first changes the post, so the second no longer
  // matches it and is turned away, and the first text stays.
  await expect(owner().rpc('social.post.save', { ...opened, body: 'Yours' })).rejects.toThrow('Somebody else')
  expect(await get(id)).toMatchObject({ body: 'Mine' })
})

test('a post is taken down where networks let us, and deleted only then', async () => {
  await connect('facebook')
  const picture = await owner().rpc('social.media.add', { b64: PICTURE, name: 'door.png', mime: 'image/png' })
  const { id } = await write({ media: [picture] })
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  // While the post is out, deleting is refused, as the app would lose track of it. After the
  // takedown the delete below goes through, though Instagram's part is left for a person to
  // remove.
  expect(await outcome(owner().rpc('social.post.delete', id))).toBe('error')
  const { results } = await owner().rpc('social.post.takedown', id)
  expect(results.map(({ network, how }) => [network, how])).toEqual([
    ['facebook', 'removed'],
    ['instagram', 'manual'],
  ])
  await owner().rpc('social.post.delete', id)
})

test('what is written on can go, also with its campaign, though it was never clear whether it went out', async () => {
  await connect('x')
  const campaign = { name: 'Hiring', goal: '', startsOn: '', endsOn: '' }
  const { id: campaignId } = await owner().rpc('social.campaign.save', campaign)
  const scheduledAgain = async () => {
    const { id } = await write({ body: '[lost]', campaignId })
    await owner().rpc('social.post.schedule', id, 'now')
    await company.pass({ seconds: 1 })
    // With a single account, a lost send makes the whole post failed, although the send itself is
    // only unknown.
    expect((await get(id)).status).toBe('failed')
    await owner().rpc('social.post.schedule', id, '2026-12-02T06:00:00.000Z')
    return id
  }
  // Two posts with the same past: one is deleted while scheduled, the other goes back to a draft
  // and then goes with its campaign.
  const [scheduled, draft] = [await scheduledAgain(), await scheduledAgain()]
  await owner().rpc('social.post.delete', scheduled)
  await owner().rpc('social.post.unschedule', draft)
  await owner().rpc('social.campaign.delete', campaignId, true)
  for (const id of [scheduled, draft]) expect(await outcome(get(id))).toBe('notfound')
})

test('what no network can remove for us is left to a person, and its copy here can go', async () => {
  await connect('linkedin')
  await connect('facebook')
  const { id } = await write({
    body: 'No answer [lost]',
    targets: ['reddit', ...(await accountsOn('linkedin'))],
    tweaks: { reddit: { subreddit: 'dhaka', title: 'Jobs' } },
  })
  const other = await write({ targets: await accountsOn('facebook') })
  for (const post of [id, other.id]) await owner().rpc('social.post.schedule', post, 'now')
  await company.pass({ seconds: 1 })
  expect((await get(id)).sends.map(({ status }) => status)).toEqual(['ready', 'unknown'])
  const { links, counts } = await owner().rpc('social.boot')
  expect(counts.ready).toBe(1)
  // With the links gone, even Facebook's post can't be removed from here, so each result is manual
  // and each send carries a hint on how to do it.
  for (const link of links) await owner().rpc('social.link.disconnect', link.id)
  for (const post of [id, other.id]) {
    const { results, post: after } = await owner().rpc('social.post.takedown', post)
    expect(results.every(({ how }) => how === 'manual')).toBe(true)
    expect(after.sends.every(({ removeHint }) => removeHint)).toBe(true)
    await owner().rpc('social.post.delete', post)
  }
  // Deleting the post also takes its ready send out of the count.
  expect((await owner().rpc('social.boot')).counts.ready).toBe(0)
})

test.each([
  ['was just leaving', 'linkedin', '/rest/posts'],
  ['waited for a new token', 'x', '/2/tweets'],
] as const)(
  'a post that %s when the company was paused doesn’t follow days later',
  async (_what, network, path) => {
    await connect(network)
    await company.pass({ hours: 2 })
    const { id } = await write()
    await owner().rpc('social.post.schedule', id, 'now')
    runShortJobs(company.office, { ...turn(), longest: Infinity, busy: [] })
    // For X this first try finds an old token and leaves the send waiting for a new one. For
    // LinkedIn the send hasn't begun, so the pause catches each at a different point.
    if (network === 'x') (await begin('social.send'))()
    company.become('suspended')
    // Two days are far beyond the three hours of TOO_LATE, so going on afterwards must fail the
    // send, not make it. A person can still retry it, as below.
    await company.pass({ days: 2 })
    company.become('active')
    await company.pass({ seconds: 1 })
    expect(sent(path)).toEqual([])
    const { status, sends } = await get(id)
    expect([status, sends[0]?.error]).toEqual(['failed', expect.stringContaining('paused')])
    expect((await owner().rpc('notify.list')).items[0]?.text).toContain('didn’t go out')
    await owner().rpc('social.send.retry', sends[0]?.id ?? '')
    await company.pass({ seconds: 1 })
    expect((await get(id)).status).toBe('published')
  },
)

test('a post whose time passed while the company was paused is a draft again, and its writer hears of it', async () => {
  await connect('linkedin')
  const { id } = await write()
  await owner().rpc('social.post.schedule', id, '2026-12-02T06:00:00.000Z')
  await company.pass({ days: 20 })
  // No send was ever made, so there is nothing to retry: the post has to be scheduled again,
  // unlike one that was already leaving.
  expect(await get(id)).toMatchObject({ status: 'draft', sends: [] })
  expect(sent('/rest/posts')).toEqual([])
  expect((await owner().rpc('notify.list')).items[0]?.text).toContain('it’s a draft again')
  await owner().rpc('social.post.schedule', id, 'now')
  await company.pass({ seconds: 1 })
  expect((await get(id)).status).toBe('published')
})
