/*
 * Runs notices end to end through the rpc methods of a staffed company, signed in as one person or
 * another. Each test gets a fresh company, and its clock moves on with `company.pass`, which also
 * lets waiting jobs run; a test that expects follow-up work therefore passes a second first. The
 * dates are fixed and fit a clock that starts on 1 December 2026. Most checks read lists as
 * "title: status", so that one comparison covers both what somebody is shown and what they still
 * have to do.
 */
import { createHash } from 'node:crypto'
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { NoticeSave } from '../../model/notices/methods'
import type { WaitingItem } from '../../model/waiting'
import { Departments, People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { companyHolidays } from '../time'
import { noteDaysOff } from './day-off'
import { Notices } from './notice-records'

/**
 * Shared by the helpers below, which read it when they are called, so they act on the company of
 * the running test.
 */
let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The usual notice goes to everyone at once, is to be acknowledged by 3 December and ends on the
 * 8th. Many expected statuses rest on these two days: due soon until the 3rd, overdue after it,
 * ended from the 8th.
 */
const NOTICE: NoticeSave = {
  ...{ title: 'Fire drill', body: 'Walk to the gate.\nLeave your bags.', kind: 'safety', level: 'important' },
  ...{ audience: { everyone: true }, startsAt: '', endsAt: '2026-12-08T04:00:00.000Z', ackBy: '2026-12-03' },
  ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
}
/** starts a few days later */
const IN_DAYS = { startsAt: '2026-12-05T04:00:00Z', ackBy: '' }
/**
 * `more` is spread last and wins over the defaults. With an `id` in it, the call edits that
 * notice, and every field that isn't given goes back to the default, the title included.
 */
const save = (who: string, more: Partial<NoticeSave> = {}) =>
  company.as(who).rpc('notices.save', { ...NOTICE, ...more })
/**
 * What still waits for this person, with the status as the reader sees it, which differs from the
 * sender's status.
 */
const openFor = async (who: string) =>
  (await company.as(who).rpc('notices.mine', 'open')).map(({ title, status }) => `${title}: ${status}`)
/**
 * What no longer waits for them: done, or expired before they answered.
 */
const earlierFor = async (who: string) =>
  (await company.as(who).rpc('notices.list', {})).items.map(({ title, status }) => `${title}: ${status}`)
/**
 * The report is there for the sender and for owners, so for a plain reader this is undefined.
 */
const statusOf = async (id: string, who = 'ayesha') =>
  (await company.as(who).rpc('notices.get', id)).report?.status
/**
 * The items carry the record's `rev`, which an approval or refusal has to send back as `seen`.
 */
const waiting = async (who = 'ayesha') =>
  (await company.as(who).rpc('waits.list', 'notices.approval', {})).items as WaitingItem<'notices.approval'>[]
/**
 * Keeps the order of the answer; where a test looks at the first entry, it means the latest news.
 */
const bells = async (who: string) =>
  (await company.as(who).rpc('notify.list', 1)).items.map(({ text }) => text)

test("an owner's notice is live at once, waits for each person, and its progress is the sender's alone", async () => {
  const { id, ...saved } = await save('ayesha')
  // Five people, as the sender isn't counted among those it reaches, and it doesn't wait for her
  // either.
  expect(saved).toEqual({ state: 'live', people: 5 })
  expect(await openFor('rafi')).toEqual(['Fire drill: due_soon'])
  expect(await openFor('ayesha')).toEqual([])
  expect(await bells('rafi')).toEqual(['Notice from Ayesha Rahman: Fire drill'])

  const rafi = company.as('rafi')
  expect(await rafi.rpc('notices.get', id)).toMatchObject({ mine: { status: 'due_soon', open: true } })
  expect(await rafi.rpc('notices.get', id)).not.toHaveProperty('report')
  // The day to acknowledge it by becomes the due day in the list of work.
  expect((await rafi.rpc('projects.mywork')).items).toMatchObject([
    { title: 'Fire drill', due: '2026-12-03' },
  ])
  // Fetching it is what marks it as opened. Lipi does no more than that, so she ends up between
  // Rafi and those who never looked.
  await company.as('lipi').rpc('notices.get', id)
  // Acknowledging twice has to give the same answer as once, and must not count twice below.
  for (const _again of [1, 2]) expect(await rafi.rpc('notices.ack', id)).toMatchObject({ status: 'done' })
  expect([await openFor('rafi'), await earlierFor('rafi')]).toEqual([[], ['Fire drill: done']])
  expect(await rafi.rpc('notices.mine', 'home')).toEqual([])
  // Adnan may not open it at all. Tanvir did get it, but the list of people belongs to those who
  // answer for the notice, so for him there is none.
  expect(await outcome(company.as('adnan').rpc('notices.get', id))).toBe('forbidden')
  expect(await outcome(company.as('tanvir').rpc('notices.people', id, {}))).toBe('notfound')

  const { report } = await company.as('ayesha').rpc('notices.get', id)
  // The states hold each person once, while `opened` and `acked` add up: Lipi opened it and Rafi
  // is done, so 2 opened it and 1 acknowledged it.
  expect(report).toMatchObject({
    ...{ status: 'live', total: 5, opened: 2, acked: 1, states: { done: 1, opened: 1, unopened: 3 } },
    ...{ canRemind: true },
  })
  const { items } = await company.as('ayesha').rpc('notices.people', id, {})
  // Whoever is furthest behind comes first, and those in the same state are sorted by name.
  expect(items.map(({ name, state }) => `${name} ${state}`)).toEqual([
    ...['Farhana Akter unopened', 'Nila Das unopened', 'Tanvir Ahmed unopened'],
    ...['Lipi Akter opened', 'Rafi Islam done'],
  ])
})

test('whoever gets several notices is one of the people reached', async () => {
  const { rafi, lipi, nila } = company.ids
  // These make 2 + 1 + 2 = 5 deliveries to 3 different people. The summary has to give 3, so it
  // can't add up the totals of the notices.
  for (const people of [[rafi, lipi], [lipi], [lipi, nila]]) await save('ayesha', { audience: { people } })
  expect(await company.as('ayesha').rpc('notices.summary')).toMatchObject({ counts: { live: 3 }, reached: 3 })
})

test('the badge counts what somebody is to acknowledge, and for owners also what they are to approve', async () => {
  const badgeOf = async (who: string) => (await company.as(who).rpc('badges.summary')).pages.notices
  const { id } = await save('ayesha')
  // There is nothing to acknowledge in this one, so it must not raise Rafi's badge.
  await save('ayesha', { level: 'info', ackBy: '' })
  // Waits for an owner. It adds one to Ayesha's badge and none to Rafi's, as it hasn't reached him
  // yet.
  await save('tanvir')
  expect([await badgeOf('rafi'), await badgeOf('ayesha')]).toEqual([1, 1])
  await company.as('rafi').rpc('notices.ack', id)
  expect(await badgeOf('rafi')).toBe(0)
})

test("anybody else's notice reaches nobody before an owner approves what they saw", async () => {
  const { id, state, people } = await save('tanvir')
  // The audience says everyone, yet a manager reaches just the people they lead, and for Tanvir
  // that is Rafi alone.
  expect({ state, people }).toEqual({ state: 'pending', people: 1 })
  expect(await openFor('rafi')).toEqual([])
  // Farhana may write to the whole company, but approving is for owners, so she isn't asked.
  expect(await waiting('farhana')).toEqual([])
  const [asked] = await waiting()
  // The edit gives the record a new `rev`. The approval below still names the old one and is
  // refused, so an owner can't let through words that they haven't seen.
  await save('tanvir', { id, title: 'Fire drill at 4' })
  const ayesha = company.as('ayesha')
  const rev = asked?.record.rev ?? 0
  expect(await outcome(ayesha.rpc('notices.approve', id, { seen: rev }))).toBe('stale')
  // Read again after the edit, since a refusal has to name the current `rev` as well.
  const [now] = await waiting()
  await ayesha.rpc('notices.decline', id, 'Not this week', { seen: now?.record.rev ?? 0 })
  expect(await waiting()).toEqual([])
  expect(await bells('tanvir')).toEqual([
    "Ayesha Rahman didn't approve your notice, Fire drill at 4: Not this week",
  ])

  // Saving a declined notice sends it to the owner again, here with the default title.
  await save('tanvir', { id })
  const [again] = await waiting()
  // Uses the call that the waiting item itself offers, name and arguments, so this also shows that
  // the item can be acted on as it is. The cast is needed because the types can't pair the
  // arguments with a method chosen at run time.
  if (again?.act) await ayesha.rpc(again.act.fn, ...(again.act.args as never))
  expect([await openFor('rafi'), await openFor('lipi')]).toEqual([['Fire drill: due_soon'], []])
  // Once people have it, its words can't be changed any more.
  expect(await outcome(save('tanvir', { id, title: 'Other words' }))).toBe('stale')
  expect(await outcome(save('rafi'))).toBe('forbidden')
})

test('a notice that waited beyond the day to acknowledge it by is no longer approved', async () => {
  const { id } = await save('tanvir')
  // Reads the current `rev` for every attempt, so a stale answer here comes from the day that has
  // passed and not from an old `rev`.
  const approve = async () => {
    const [asked] = await waiting()
    return outcome(company.as('ayesha').rpc('notices.approve', id, { seen: asked?.record.rev ?? 0 }))
  }
  // It is 4 December by now, a day after it was to be acknowledged. Moving that day to the 5th is
  // enough to make it approvable again.
  await company.pass({ days: 3 })
  expect(await approve()).toBe('stale')
  await save('tanvir', { id, ackBy: '2026-12-05' })
  // `outcome` gives the error's code, or null when the call went through.
  expect(await approve()).toBeNull()
})

test('an owner is asked about everybody whom a draft reaches by now', async () => {
  const { id } = await save('farhana', { draft: true })
  // Sadia joins between the draft and its publishing. The draft was for 5 people, and the owner
  // must be shown 6, so the total is counted anew when it is published.
  company.add({ name: 'Sadia Khan', role: 'member' })
  await company.as('farhana').rpc('notices.publish', id)
  expect((await waiting()).map(({ record }) => record.total)).toEqual([6])
})

test('a later end of a live notice waits for an owner as well, and the notice stays as it is until then', async () => {
  const { id } = await save('ayesha', { audience: { people: [company.ids.rafi] } })
  const { id: own } = await save('tanvir')
  // The same request and the same method serve the notice itself and, later on, its new end.
  const approve = async () => {
    const [asked] = await waiting()
    await company.as('ayesha').rpc('notices.approve', own, { seen: asked?.record.rev ?? 0 })
  }
  await approve()
  const later = '2026-12-20T04:00:00.000Z'
  const tanvir = company.as('tanvir')
  // Tanvir neither sent nor answers for Ayesha's notice, so to him it doesn't exist.
  expect(await outcome(tanvir.rpc('notices.extend', id, later))).toBe('notfound')
  expect(await tanvir.rpc('notices.extend', own, later)).toEqual({ state: 'pending' })
  const [asked] = await waiting()
  // Refusing the later end must leave the notice itself alone: it stays live and keeps the end it
  // had.
  await company.as('ayesha').rpc('notices.decline', own, 'Long enough', { seen: asked?.record.rev ?? 0 })
  expect(await tanvir.rpc('notices.get', own)).toMatchObject({ notice: { endsAt: NOTICE.endsAt } })
  expect(await statusOf(own)).toBe('live')
  await tanvir.rpc('notices.extend', own, later)
  await approve()
  // It is 11 December now. The extended notice runs until the 20th and the other ended on the 8th.
  // Rafi had acknowledged neither, so one is overdue and the other has expired.
  await company.pass({ days: 10 })
  expect([await statusOf(own), await statusOf(id)]).toEqual(['live', 'ended'])
  expect(await openFor('rafi')).toEqual(['Fire drill: overdue'])
  expect(await earlierFor('rafi')).toEqual(['Fire drill: expired'])
})

test('a notice that starts later goes out then, to whoever is in its audience by that time', async () => {
  const { id, state } = await save('ayesha', { startsAt: '2026-12-02T04:00:00+00:00', sendEmail: true })
  expect(state).toBe('scheduled')
  expect(await openFor('rafi')).toEqual([])
  // She joins after the notice was saved and before it starts. That she gets it shows that its
  // audience is worked out when it goes out, not when it is planned.
  company.add({ name: 'Sadia Khan', role: 'member' })
  await company.pass({ days: 1 })
  expect(await openFor('sadia')).toEqual(['Fire drill: due_soon'])
  // The mails leave in a step after the delivery, hence the extra second.
  await company.pass({ seconds: 1 })
  expect(company.lastMail('sadia@meghna.test')).toContain('Leave your bags.')

  // From here on Sadia has nothing left to do, so on 3 December the reminder must go to Rafi and
  // pass her by.
  await company.as('sadia').rpc('notices.ack', id)
  await company.pass({ days: 1 })
  const due = 'Please acknowledge today: Fire drill'
  expect(await bells('rafi')).toContain(due)
  expect(await bells('sadia')).not.toContain(due)
  // Whoever is still behind was reminded this very day, and asking by hand on top of that is
  // refused.
  expect(await outcome(company.as('ayesha').rpc('notices.remind', id))).toBe('error')

  // Ended before its start on 5 December. The clock then goes to the 6th, and the start must not
  // bring it back.
  const { id: stopped } = await save('ayesha', { title: 'Never', ...IN_DAYS })
  await company.as('ayesha').rpc('notices.end', stopped)
  await company.pass({ days: 3 })
  expect(await openFor('rafi')).toEqual(['Fire drill: overdue'])
})

test('a notice whose days passed while the company was paused reaches nobody, and its sender hears of it', async () => {
  await save('ayesha', { title: 'Gate closed', ...IN_DAYS })
  // One leap to 21 December, past both the start on the 5th and the end on the 8th, so the job
  // that sends it runs too late.
  await company.pass({ days: 20 })
  // Looks for the title anywhere in a bell, so that no other wording of the news slips past.
  expect(await bells('rafi')).not.toContainEqual(expect.stringContaining('Gate closed'))
  expect(await bells('ayesha')).toContainEqual(
    expect.stringContaining('paused until after its end: Gate closed'),
  )
})

test.each(['manager', 'member'] as const)(
  'a notice to the company reaches nobody unnoticed once its sender is a %s',
  async role => {
    const { farhana, lipi } = company.ids
    // Gives Farhana somebody to lead. As a manager she could then still reach Lipi, and the notice
    // must not quietly shrink from the company to this one person.
    company.inside(call => call.records(People).change(lipi, { managerId: farhana }))
    const { id: planned } = await save('farhana', { title: 'Eid', startsAt: '2026-12-02T04:00:00Z' })
    const ayesha = company.as('ayesha')
    const [asked] = await waiting()
    // Approved while she could still write to everyone; what changes before its start is her role.
    await ayesha.rpc('notices.approve', planned, { seen: asked?.record.rev ?? 0 })
    // Still waiting when her role changes, which covers the other order: first the role, then the
    // approval.
    const { id } = await save('farhana')
    await ayesha.rpc('people.setRole', farhana, role)
    const [late] = await waiting()
    // `late` holds the current `rev`, so this is refused because of what the sender may reach now.
    expect(await outcome(ayesha.rpc('notices.approve', id, { seen: late?.record.rev ?? 0 }))).toBe('stale')
    await company.pass({ days: 1 })
    // The approved one comes due and reaches nobody. An owner has to hear of it, as otherwise it
    // would look as if it had gone out.
    expect(await bells('ayesha')).toContain(
      'Nobody got this notice, as Farhana Akter no longer reaches anyone it was for: Eid',
    )
  },
)

test.each(['admin', 'member'] as const)(
  "a manager's notice goes to the team that the owner approved, also once the manager is %s",
  async role => {
    const ayesha = company.as('ayesha')
    const { id } = await save('tanvir', { title: 'Planned', startsAt: '2026-12-02T04:00:00Z' })
    const approve = async (notice: string) => {
      const [asked] = await waiting()
      await ayesha.rpc('notices.approve', notice, { seen: asked?.record.rev ?? 0 })
    }
    // This one is approved before the role changes and the next one after it. Both have to end up
    // with the same team.
    await approve(id)
    const day = '2026-12-10'
    const { id: late } = await save('tanvir', { title: 'Waits', kind: 'holiday', holidayDay: day })
    // As an admin he could reach more people and as a member fewer. Neither may alter whom the
    // owner agreed to.
    await ayesha.rpc('people.setRole', company.ids.tanvir, role)
    await approve(late)
    await company.pass({ days: 1 })
    expect((await openFor('rafi')).sort()).toEqual(['Planned: due_soon', 'Waits: due_soon'])
    expect(await openFor('lipi')).toEqual([])
    // The day off was for a team, so it isn't added to the company's holidays, not even when its
    // sender is an admin by the time it is approved.
    expect(company.inside(call => companyHolidays(call).has(day))).toBe(false)
  },
)

test('whoever left the team of a sender is counted in the progress, but no longer shown', async () => {
  const { id } = await save('tanvir')
  const [asked] = await waiting()
  await company.as('ayesha').rpc('notices.approve', id, { seen: asked?.record.rev ?? 0 })
  // Rafi now reports to Nila, so Tanvir no longer leads anybody whom his notice reached.
  company.inside(call => call.records(People).change(company.ids.rafi, { managerId: company.ids.nila }))
  const shownTo = async (who: string) => {
    const { report } = await company.as(who).rpc('notices.get', id)
    const { items } = await company.as(who).rpc('notices.people', id, {})
    return [report?.total, report?.hidden, report?.teams.length, items.length]
  }
  // Tanvir still sees that it reached 1 person, with that one counted as hidden and neither a team
  // nor a name shown. The owner sees the same total with nothing hidden.
  expect([await shownTo('tanvir'), await shownTo('ayesha')]).toEqual([
    [1, 1, 0, 0],
    [1, 0, 1, 1],
  ])
})

test('nothing waits for whoever left, until they are back; what they did before stays', async () => {
  const { rafi, lipi } = company.ids
  const ayesha = company.as('ayesha')
  const { id } = await save('ayesha', { audience: { people: [rafi, lipi] } })
  await company.as('lipi').rpc('notices.ack', id)
  const progress = async () => {
    const { report } = await ayesha.rpc('notices.get', id)
    const { items: gone } = await ayesha.rpc('notices.people', id, { state: 'gone' })
    const { items: unopened } = await ayesha.rpc('notices.people', id, { state: 'unopened' })
    const { toAct } = await ayesha.rpc('notices.summary')
    const { done, gone: counted } = report?.states ?? {}
    return { toAct, canRemind: report?.canRemind, done, counted, listed: [gone.length, unopened.length] }
  }
  // Lipi is done and Rafi hasn't opened it. The same values are expected again at the end, so
  // leaving and coming back must lose nothing.
  const waits = { toAct: 1, canRemind: true, done: 1, counted: 0, listed: [0, 1] }
  expect(await progress()).toEqual(waits)
  const access = (signIn: boolean, status: 'Left' | 'Active') =>
    company.inside(call => {
      for (const person of [rafi, lipi]) call.records(People).change(person, { signIn, status })
    })
  access(false, 'Left')
  // Lipi stays done although she left as well; just Rafi, who hadn't answered, moves from unopened
  // to gone. `gone` isn't among the states a recipient record can hold, so it has to follow from
  // the person, and their return undoes it.
  expect(await progress()).toEqual({ toAct: 0, canRemind: false, done: 1, counted: 1, listed: [1, 0] })
  expect(await outcome(ayesha.rpc('notices.remind', id))).toBe('error')
  access(true, 'Active')
  expect(await progress()).toEqual(waits)
})

test('a withdrawn notice leaves every list and bell, and its requests to sign stop', async () => {
  const { rafi } = company.ids
  const { id: wrong } = await save('ayesha', { title: 'Salaries rise by 30%' })
  expect(await bells('lipi')).toEqual(['Notice from Ayesha Rahman: Salaries rise by 30%'])
  await company.as('ayesha').rpc('notices.withdraw', wrong)
  // The bells are cleared in a step after the withdrawal.
  await company.pass({ seconds: 1 })
  expect(await bells('lipi')).toEqual([])

  const { id } = await save('ayesha', { audience: { people: [rafi] }, needsSign: true })
  // With a signature asked for, acknowledging is half the way: it stays open until it is signed.
  expect(await company.as('rafi').rpc('notices.ack', id)).toMatchObject({ status: 'to_sign', open: true })
  const toSign = async () => (await company.as('rafi').rpc('sign.list', { group: 'toSign' })).items.length
  expect(await toSign()).toBe(1)
  await company.as('ayesha').rpc('notices.withdraw', id)
  await company.pass({ seconds: 1 })
  // The request to sign has to go along with the notice, or Rafi would be asked to sign something
  // that he can no longer open.
  expect([await toSign(), await openFor('rafi'), await earlierFor('rafi')]).toEqual([0, [], []])
  expect(await outcome(company.as('rafi').rpc('notices.get', id))).toBe('notfound')
  const kept = await company.as('ayesha').rpc('notices.get', id)
  // The sender keeps the record: Rafi's acknowledgement still counts, and no signature was given.
  expect(kept.report).toMatchObject({ status: 'withdrawn', acked: 1, signed: 0 })

  const { id: refused } = await save('ayesha', { audience: { people: [rafi] }, needsSign: true })
  const [{ signId = '' } = {}] = await company.as('rafi').rpc('notices.mine', 'open')
  // Refusing to sign is an answer too. The notice leaves his open list, and there is nobody left
  // to remind.
  await company.as('rafi').rpc('sign.decide', signId, 'decline', 'I was away')
  const { report } = await company.as('ayesha').rpc('notices.get', refused)
  expect(report).toMatchObject({ states: { declined: 1 }, canRemind: false })
  expect(await openFor('rafi')).toEqual([])
})

test('signing acknowledges as well, and its sender hears of no single signature', async () => {
  const { id } = await save('ayesha', { audience: { people: [company.ids.rafi] }, needsSign: true })
  const rafi = company.as('rafi')
  expect(await openFor('rafi')).toEqual(['Fire drill: to_sign'])
  // it waits there once, as a request to sign
  expect((await rafi.rpc('projects.mywork')).items).toEqual([])
  const [{ signId = '' } = {}] = await rafi.rpc('notices.mine', 'open')
  // A plain coloured image serves as his signature, which has to be saved before he can sign.
  const drawn = sharp({ create: { width: 200, height: 60, channels: 4, background: '#1c2b5a' } }).png()
  await rafi.rpc('sign.mine.save', `data:image/png;base64,${(await drawn.toBuffer()).toString('base64')}`)
  // He signs without acknowledging first, so the signature alone has to take him all the way to
  // done.
  await rafi.rpc('sign.decide', signId, 'sign', '')
  await company.pass({ seconds: 1 })
  expect([await openFor('rafi'), await earlierFor('rafi')]).toEqual([[], ['Fire drill: done']])
  const { report } = await company.as('ayesha').rpc('notices.get', id)
  // One person who is done counts in all three numbers.
  expect(report).toMatchObject({ opened: 1, acked: 1, signed: 1, canRemind: false })
  expect(await bells('ayesha')).toEqual([])
})

test('who signs a notice signs for the file that came with it, and can open it', async () => {
  const file = { name: 'Leave policy 2027.txt', mime: 'text/plain', b64: btoa('Ten days') }
  const { id } = await save('ayesha', { audience: { people: [company.ids.rafi] }, needsSign: true, file })
  const rafi = company.as('rafi')
  const [{ signId = '' } = {}] = await rafi.rpc('notices.mine', 'open')
  const { paper, notice } = await rafi.rpc('sign.get', signId)
  // Worked out here from the text itself, so finding it on the paper shows that the signature
  // covers the file's contents and not just its name.
  const sha256 = createHash('sha256').update('Ten days').digest('hex')
  for (const told of ['Leave policy 2027.txt', sha256, 'notice and the attached file.'])
    expect(JSON.stringify(paper)).toContain(told)
  expect(notice).toBe(id)
})

test('its file opens for those who got it, and for nobody else', async () => {
  const file = { name: 'plan.txt', mime: 'text/plain', b64: btoa('To the gate') }
  const { id } = await save('ayesha', { audience: { people: [company.ids.rafi] }, file })
  expect(await company.as('rafi').rpc('notices.file', id)).toMatchObject({ name: 'plan.txt', b64: file.b64 })
  // She didn't get the notice, so for her neither the file nor the notice is there.
  expect(await outcome(company.as('lipi').rpc('notices.file', id))).toBe('notfound')
  expect(await outcome(company.as('lipi').rpc('notices.ack', id))).toBe('notfound')
})

test('whoever joins later gets what shows just then to those among whom they are, and in time to answer', async () => {
  const { id } = await save('ayesha')
  // Two notices that Sadia must not get: this one names its people, and the next one ends on 4
  // December, a day before she joins.
  await save('ayesha', { title: 'For Rafi', audience: { people: [company.ids.rafi] } })
  await save('ayesha', { title: 'Over', endsAt: '2026-12-04T04:00:00Z' })
  await company.pass({ days: 4 })
  company.add({ name: 'Sadia Khan', role: 'member' })
  await company.pass({ seconds: 1 })
  expect([await openFor('rafi'), await openFor('sadia')]).toEqual([
    ['Fire drill: overdue', 'For Rafi: overdue'],
    ['Fire drill: to_ack'],
  ])
  // The day to acknowledge it by was the 3rd, before she came. Her copy goes without it, so she
  // reads "to_ack" where Rafi, who had the time, reads "overdue".
  expect(await company.as('sadia').rpc('notices.get', id)).toMatchObject({ notice: { ackBy: '' } })
  expect(await bells('sadia')).toEqual(['Notice from Ayesha Rahman: Fire drill'])
  // A latecomer raises the total from 5 to 6.
  expect((await company.as('ayesha').rpc('notices.get', id)).report).toMatchObject({ total: 6, hidden: 0 })
})

test('whoever moves to another department gets what shows there just then', async () => {
  const cutting = company.inside(call => call.records(Departments).add({ name: 'Cutting', headId: '' }).id)
  // The department needs somebody in it, as a notice for a choice that holds nobody is refused.
  company.inside(call => call.records(People).change(company.ids.lipi, { departmentIds: [cutting] }))
  await save('ayesha', { audience: { departments: [cutting] } })
  await company.pass({ days: 1 })
  // Rafi moves through the rpc method and not straight in the records as Lipi did above, so that
  // what follows from a move takes place.
  await company.as('ayesha').rpc('people.update', company.ids.rafi, { department: 'Cutting' })
  await company.pass({ seconds: 1 })
  expect(await openFor('rafi')).toEqual(['Fire drill: due_soon'])
})

test('whoever comes back gets what shows by then, also when its sender has left meanwhile', async () => {
  const { rafi, farhana } = company.ids
  const ayesha = company.as('ayesha')
  const access = (id: string, signIn: boolean, status: 'Left' | 'Active') =>
    company.inside(call => call.records(People).change(id, { signIn, status }))
  // Rafi has left before the notice goes out, so he isn't among those who get it at first.
  access(rafi, false, 'Left')
  await save('farhana')
  const [asked] = await waiting()
  await ayesha.rpc('notices.approve', asked?.id ?? '', { seen: asked?.record.rev ?? 0 })
  await company.pass({ days: 1 })
  // The sender's leaving must not stop a notice that an owner approved and that still shows.
  access(farhana, false, 'Left')
  access(rafi, false, 'Active')
  await ayesha.rpc('legacy:apiTeamLink', rafi)
  await company.pass({ seconds: 1 })
  // It is 2 December, so the day to acknowledge it by is still ahead and, unlike for a later
  // newcomer, it stays on his copy.
  expect(await openFor('rafi')).toEqual(['Fire drill: due_soon'])
})

test('a planned notice goes to the department that its own went into', async () => {
  const department = (name: string) =>
    company.inside(call => call.records(Departments).add({ name, headId: '' }).id)
  const [sewing, cutting] = [department('Sewing'), department('Cutting')]
  company.inside(call => call.records(People).change(company.ids.rafi, { departmentIds: [sewing] }))
  // Planned for 5 December, so the departments merge while the notice still names the old one.
  const { id } = await save('ayesha', { ...IN_DAYS, audience: { departments: [sewing] } })
  await company.as('ayesha').rpc('people.depts.merge', sewing, cutting)
  // The words that describe the audience have to follow the merge too, not just the ids behind
  // them.
  expect((await company.as('ayesha').rpc('notices.get', id)).notice.audienceText).toBe('Cutting')
  await company.pass({ days: 5 })
  expect(await openFor('rafi')).toEqual(['Fire drill: to_ack'])
})

test('a large company gets it in steps', async () => {
  company.inside(() => {
    for (let n = 0; n < 120; n++) company.add({ name: `Worker${n} Khan`, role: 'member' })
  })
  const { id, people } = await save('ayesha')
  // The usual 5 and the 120 added here. The answer gives the full number at once, even though
  // delivery goes on in jobs.
  expect(people).toBe(125)
  await company.pass({ seconds: 1 })
  const { report } = await company.as('ayesha').rpc('notices.get', id)
  // All 125 are there after the jobs have run, and every state is listed, those with nobody in
  // them as well.
  expect(report?.states).toEqual({ unopened: 125, declined: 0, opened: 0, done: 0, gone: 0 })
  expect(await openFor('worker119')).toHaveLength(1)
  // Exactly one bell for somebody far down the list, so the steps neither leave people out nor
  // deliver twice.
  expect(await bells('worker119')).toHaveLength(1)
})

test('a withdrawn notice is in nobody’s bell, not even of those who were just being reminded', async () => {
  company.inside(() => {
    for (let n = 0; n < 120; n++) company.add({ name: `Worker${n} Khan`, role: 'member' })
  })
  const { id } = await save('ayesha')
  await company.pass({ seconds: 1 })
  await company.as('ayesha').rpc('notices.remind', id)
  // Farhana is reminded right away, while others are still to follow.
  expect(await bells('farhana')).toEqual(['Please acknowledge by Thu 3 Dec: Fire drill'])
  // No time passes between the reminder and this, so the withdrawal meets reminders that are still
  // under way. It has to clear those that arrived and keep the rest from arriving.
  await company.as('ayesha').rpc('notices.withdraw', id)
  await company.pass({ seconds: 1 })
  expect([await bells('farhana'), await bells('worker119')]).toEqual([[], []])
})

test('what presses stands before newer news, and a pinned notice before both', async () => {
  const info = { level: 'info', ackBy: '' } as const
  // Posted in the very order that Home should show, the oldest first. Sorting by time alone would
  // turn the list round, so the check holds only if pinning and urgency count for more.
  const posted: [string, Partial<NoticeSave>][] = [
    ['Pinned', { ...info, pinned: true }],
    ['Urgent', { level: 'urgent' }],
    ['Important', {}],
    ['News', info],
  ]
  for (const [title, more] of posted) {
    await save('ayesha', { title, ...more })
    // Keeps the posting times apart, so that none of them tie.
    await company.pass({ seconds: 1 })
  }
  const home = await company.as('rafi').rpc('notices.mine', 'home')
  expect(home.map(({ title }) => title)).toEqual(posted.map(([title]) => title))
})

test('hidden until tomorrow, it is back on Home the next day', async () => {
  const { id } = await save('ayesha', { level: 'info', ackBy: '' })
  const home = async () => (await company.as('rafi').rpc('notices.mine', 'home')).length
  await company.as('rafi').rpc('notices.hide', id)
  expect(await home()).toBe(0)
  await company.pass({ days: 1 })
  expect(await home()).toBe(1)
})

test("the company's day off is one in Time as well; a team's isn't", async () => {
  const day = '2026-12-10'
  const isOff = () => company.inside(call => companyHolidays(call).get(day))
  await save('tanvir', { kind: 'holiday', holidayDay: day })
  const [asked] = await waiting()
  await company.as('ayesha').rpc('notices.approve', asked?.id ?? '', { seen: asked?.record.rev ?? 0 })
  // Approved, and still no company holiday, since a manager's notice is for their team.
  expect(isOff()).toBeUndefined()
  await save('ayesha', { kind: 'holiday', holidayDay: day, title: 'Founding day' })
  // The same day announced to the whole company does become a holiday, named after the notice's
  // title.
  expect(isOff()).toBe('Founding day')
})

test('the day off that a notice added moves and goes with it', async () => {
  // The prefix covers 10 to 19 December. Holidays that the company already has in those days are
  // kept in `before` and added to each expectation.
  const daysOff = () =>
    company.inside(call => [...companyHolidays(call).keys()].filter(day => day.startsWith('2026-12-1')))
  const holiday = { kind: 'holiday', ...IN_DAYS } as const
  const ayesha = company.as('ayesha')
  const before = daysOff()
  const off = (...days: string[]) => [...before, ...days].sort()
  const { id } = await save('ayesha', { ...holiday, holidayDay: '2026-12-10' })
  // Moving the day must take the 10th away as it adds the 13th, or both would be days off.
  await save('ayesha', { ...holiday, id, holidayDay: '2026-12-13' })
  expect(daysOff().sort()).toEqual(off('2026-12-13'))
  // Ended before it started, so its day off goes too. The later end after this makes the notice
  // count again and brings the 13th back.
  await ayesha.rpc('notices.end', id)
  expect(daysOff()).toEqual(before)
  await ayesha.rpc('notices.extend', id, '2026-12-09T04:00:00Z')
  expect(daysOff().sort()).toEqual(off('2026-12-13'))

  const { id: copy } = await save('ayesha', { ...holiday, holidayDay: '2026-12-13' })
  // The copy still announces the 13th, so the day has to outlast the first notice. It goes with
  // the last one that tells of it.
  await ayesha.rpc('notices.withdraw', id)
  expect(daysOff().sort()).toEqual(off('2026-12-13'))
  await ayesha.rpc('notices.withdraw', copy)
  expect(daysOff()).toEqual(before)
})

test('an approved day off stands until its correction is answered, and whoever was told hears when it is called off', async () => {
  const daysOff = () =>
    company.inside(call => [...companyHolidays(call).keys()].filter(day => day.startsWith('2026-12-1')))
  const before = daysOff()
  const [farhana, ayesha] = [company.as('farhana'), company.as('ayesha')]
  const off = { kind: 'holiday', holidayDay: '2026-12-10', title: 'Closed on Thrusday' } as const
  // Finds the waiting item by its id, so the `rev` belongs to the notice that is being approved.
  const approve = async (id: string) =>
    ayesha.rpc('notices.approve', id, { seen: (await waiting()).find(one => one.id === id)?.record.rev ?? 0 })
  const { id } = await save('farhana', off)
  await approve(id)

  const { id: copy } = await save('farhana', { ...off, title: 'Closed on Thursday' })
  // Naming the correction keeps the day off while an owner decides on the copy. Otherwise people
  // would have to work on a day that was approved as free.
  await farhana.rpc('notices.withdraw', id, { correctedBy: copy })
  expect(daysOff().sort()).toEqual([...before, '2026-12-10'].sort())
  const [asked] = await waiting()
  await ayesha.rpc('notices.decline', copy, 'Say until when', { seen: asked?.record.rev ?? 0 })
  // A declined correction changes nothing for the staff, and its sender is told that the day
  // stands.
  expect(daysOff()).toContain('2026-12-10')
  expect((await bells('farhana'))[0]).toContain('(Thu 10 Dec stays a day off)')
  // The copy has taken over the day from the withdrawn notice, so a later change to the copy can
  // still move it.
  expect((await farhana.rpc('notices.get', copy)).report?.dayOff).toBe('2026-12-10')

  // Corrected once more, now to another day. Until the owner approves it the 10th stands, and then
  // the 13th replaces it in one step.
  await save('farhana', { ...off, id: copy, title: 'Closed on Sunday', holidayDay: '2026-12-13' })
  expect(daysOff().sort()).toEqual([...before, '2026-12-10'].sort())
  await approve(copy)
  expect(daysOff().sort()).toEqual([...before, '2026-12-13'].sort())
  const CALLED_OFF = 'The day off on Thu 10 Dec is called off.'
  // Rafi gets two pieces of news: the new notice on top, and under it that the day he had been
  // told of is called off.
  expect((await bells('rafi'))[0]).toContain('Closed on Sunday')
  await company
    .as('rafi')
    .rpc('notify.list', 2)
    .then(({ items }) => expect(items[1]?.text).toBe(CALLED_OFF))

  // The sender may take back the words and leave the day off in place.
  await ayesha.rpc('notices.withdraw', copy, { keepsDayOff: true })
  expect(daysOff()).toContain('2026-12-13')
})

test('the day off goes also with a notice from before it was noted', async () => {
  const ayesha = company.as('ayesha')
  const off = { kind: 'holiday', holidayDay: '2026-12-10' } as const
  const isOff = () => company.inside(call => companyHolidays(call).has(off.holidayDay))
  const { id } = await save('ayesha', off)
  const { id: copy } = await save('ayesha', off)
  // Makes the first notice look like one that has no day off noted, then runs the step that notes
  // it. What follows has to work as if it had been noted from the start.
  company.inside(call => {
    call.records(Notices).change(id, { dayOff: undefined })
    noteDaysOff(call)
  })
  await ayesha.rpc('notices.withdraw', id)
  // The second notice still tells of the same day, so it stays until that one goes as well.
  expect(isOff()).toBe(true)
  await ayesha.rpc('notices.withdraw', copy)
  expect(isOff()).toBe(false)
})

test('a day off stays that was there before its notice, that somebody changed in Time, or that has come', async () => {
  const ayesha = company.as('ayesha')
  const isOff = (day: string) => company.inside(call => companyHolidays(call).has(day))
  const announce = async (holidayDay: string) => (await save('ayesha', { kind: 'holiday', holidayDay })).id
  const founding = { day: '2026-12-10', name: 'Founding day', kind: 'company' } as const
  // The day is in Time before any notice tells of it, so the notice adds nothing and takes nothing
  // away when it is withdrawn.
  await ayesha.rpc('time.holidays.save', founding)
  await ayesha.rpc('notices.withdraw', await announce(founding.day))
  expect(isOff(founding.day)).toBe(true)

  const planned = { kind: 'holiday', ...IN_DAYS, holidayDay: '2026-12-13' } as const
  const { id } = await save('ayesha', planned)
  const added = (await ayesha.rpc('time.holidays.list', 2026)).find(({ day }) => day === planned.holidayDay)
  // `estimate` is left out and the rest is saved again under its own id, so this moves the holiday
  // that the notice added and doesn't make a second one.
  const { estimate: _estimate, ...own } = added ?? { id: '', ...founding, estimate: false }
  await ayesha.rpc('time.holidays.save', { ...own, day: '2026-12-14' })
  // Saving the notice again must not bring back the 13th, as the day has been changed in Time
  // since. Withdrawing it then leaves the 14th alone for the same reason.
  await save('ayesha', { ...planned, id, body: 'See you after it' })
  await ayesha.rpc('notices.withdraw', id)
  expect([isOff('2026-12-13'), isOff('2026-12-14')]).toEqual([false, true])

  const [had, having] = [await announce('2026-12-02'), await announce('2026-12-03')]
  // It is 3 December, so one of the days is over and the other is today. People have already had
  // them off, and withdrawing the notice can't take that back.
  await company.pass({ days: 2 })
  for (const id of [had, having]) await ayesha.rpc('notices.withdraw', id)
  expect([isOff('2026-12-02'), isOff('2026-12-03')]).toEqual([true, true])
})

// Each row is the sentence expected and the change to the usual notice that leads to it. A start
// on the 9th is after both the end on the 8th and the day to acknowledge it by, and the sentence
// about the end is the one given, so that check comes first. A start on the 5th is before the end
// and gets the other sentence.
test.each([
  ["Pick who it's for.", { audience: { except: ['x'] } }],
  ['Nobody is left in that choice.', { audience: { teams: ['Gone'] } }],
  ['Pick when it ends, after it starts.', { startsAt: '2026-12-09T04:00:00Z' }],
  ['The day to acknowledge it by has passed. Pick a later one.', { ackBy: '2026-11-30' }],
  ['It starts after the day to acknowledge it by. Pick a later one.', { startsAt: '2026-12-05T04:00:00Z' }],
  ["Add the event's date and time.", { kind: 'event' }],
  ["Pick the holiday's date.", { kind: 'holiday' }],
] satisfies [string, Partial<NoticeSave>][])('%s', async (sentence, more) => {
  // Gives the error's words. Had the save gone through, this would be its answer, which matches no
  // sentence, so the check would still fail.
  const message = (change: Partial<NoticeSave>) => save('ayesha', change).catch(error => error.message)
  expect(await message(more)).toBe(sentence)
  // A draft may be incomplete: the same content is accepted here, and the check comes when it is
  // published, with the same sentence.
  const draft = await save('ayesha', { ...more, draft: true })
  expect(draft.state).toBe('draft')
  const publish = company.as('ayesha').rpc('notices.publish', draft.id)
  expect(await publish.catch(error => error.message)).toBe(sentence)
})
