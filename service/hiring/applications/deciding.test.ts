/*
 * Plays decisions on applicants through from the call of a screen to records, mails and what is
 * erased long after. Each test gets a new company, opens a job and puts an application into it,
 * then acts as a named colleague through rpc. Where a state would take many screens to reach,
 * company.inside writes it straight into the records. Time moves when a test calls company.pass,
 * which also gives queued mails and jobs their chance to run, so checks on those come after it.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { NO_RULES } from '../../../model/access'
import { todayBd } from '../../../model/dates'
import type { JobSave } from '../../../model/hiring/job-methods'
import type { Person } from '../../../model/people/person'
import { keepFile } from '../../kernel/files/keep-file'
import { Files } from '../../kernel/files/stored-file'
import { notify } from '../../notify'
import { People } from '../../people'
import { openStaffedCompany, outcome } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'
import { hiring } from '../module'
import { AnswerSheets } from './answer-sheets'
import { linkToApplication } from './application-links'
import { Applications } from './applications'
import { eraseHiredBefore } from './forget-hired'
import { filesOf } from './remove-applicants'
import { Reviews } from './reviews'
import { endEarlierOffers } from './withdraw-offer'

const RINA = 'rina@mail.test'
/**
 * One criterion keeps the sums plain: a 4 on c1 gives the 80 that the test on erasing expects. As
 * it isn't blind, names show from the beginning.
 */
const REVIEW: JobSave['review'] = {
  criteria: [{ id: 'c1', t: 'Clear', anchors: ['', '', ''] }],
  ...{ blind: false, minReviewers: 1, passScore: 70 },
}
/**
 * A Sunday, which the mail to the new hire spells out.
 */
const START = { start: '2027-01-03' }

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/** For a job of Nila's that Rafi reviews. */
async function applied(application: Parameters<typeof someApplication>[2] = {}, more: Partial<JobSave> = {}) {
  // What a test passes in more is spread last, so it can replace the reviewers and the review too.
  const job = await openJob(company, company.ids.nila, {
    reviewers: [company.ids.rafi],
    review: REVIEW,
    ...more,
  })
  return { job, id: await someApplication(company, job.id, application) }
}
/**
 * Reads past what anybody may see, and fails where the record is gone altogether.
 */
const find = (id: string) => company.inside(call => call.records(Applications).need(id))

// The part-time job also shows that the kind of work is carried over into People.
test('only the hiring manager decides, and whoever is hired joins', async () => {
  const { job, id } = await applied({}, { workType: 'part-time' })
  // Each of them can see the application, so the refusal may name whom to ask.
  for (const who of ['ayesha', 'farhana', 'rafi'])
    await expect(company.as(who).rpc('hiring.decide', id, 'approve', START)).rejects.toThrow('Ask Nila Das')
  // Lipi has no part in the job, and so is told that there is no such application rather than that
  // she may not decide.
  expect(await outcome(company.as('lipi').rpc('hiring.decide', id, 'approve', START))).toBe('notfound')

  // The title given here takes the place of the job's, in the mail and in People.
  const { row, personId } = await company
    .as('nila')
    .rpc('hiring.decide', id, 'approve', { ...START, title: 'Senior seller', message: 'We liked your call.' })
  expect(row).toMatchObject({ status: 'approved', held: false })
  // The mail waits in a queue until time moves.
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toMatch(
    /Senior seller, from Sunday 3 January.*We liked your call.*\/apply\//s,
  )
  // Read from People itself, as the answer to the decision carries no more than the id.
  const person = company.inside(call => call.records(People).need(personId))
  expect(person).toMatchObject({
    ...{ name: 'Rina Akter', email: RINA, status: 'Invited', startDate: START.start, signIn: false },
    ...{ jobTitle: 'Senior seller', managerId: job.managerId, employmentType: 'Part-time' },
  })
  // An approved application is no longer undecided, so a second decision comes too late.
  expect(await outcome(company.as('nila').rpc('hiring.decide', id, 'reject', {}))).toBe('stale')
})

// The job's settings name Rafi as manager-to-be; once he has left, the leaders fall back on
// whoever decides.
test('a hire whose manager-to-be has left reports to the hiring manager', async () => {
  const { rafi, nila } = company.ids
  const { id } = await applied({}, { settings: { reportsTo: [rafi] } })
  // Changed after the application came in, so the leaders have to be worked out at the time of
  // asking.
  company.inside(call => call.records(People).change(rafi, { status: 'Left', signIn: false }))
  const { job } = await company.as('nila').rpc('hiring.app.get', id)
  expect(job).toMatchObject({ reportsTo: ['Nila Das'], decider: 'Nila Das' })
  // The page promised Nila, and approving has to keep to the same answer.
  const { personId } = await company.as('nila').rpc('hiring.decide', id, 'approve', START)
  expect(company.inside(call => call.records(People).need(personId).managerId)).toBe(nila)
})

test('who works here isn’t hired again, and who left comes back with a new stay', async () => {
  // Applies with the address under which she is in People already.
  const { id } = await applied({ email: 'lipi@meghna.test', name: 'Lipi Akter' })
  const nila = company.as('nila')
  await expect(nila.rpc('hiring.decide', id, 'approve', START)).rejects.toThrow('They work here already')
  await company.pass({ seconds: 1 })
  // A refused approval leaves nothing behind that would be mailed later.
  expect(company.mailsTo('lipi@meghna.test')).toEqual([])

  const { lipi } = company.ids
  // Her first stay, which is expected back below as a former one.
  const left = { status: 'Left', startDate: '2025-01-01', lastDay: '2026-10-31', signIn: false } as const
  // What somebody who comes back starts with: a plain member without any rights of before.
  const afresh = { role: 'member', profileId: '', access: NO_RULES, abilities: [], compliance: [] }
  // Gives her more than a member has, or the check that rights are dropped would pass without
  // proving anything.
  const trusted: Partial<Person> = {
    ...{ role: 'admin', profileId: 'seller', access: { areas: { payroll: 'admin' }, deny: [] } },
    ...{ abilities: ['sales.prices'], compliance: ['payroll'] },
  }
  company.inside(call => call.records(People).change(lipi, trusted))
  company.inside(call => call.records(People).change(lipi, left))
  const { personId } = await nila.rpc('hiring.decide', id, 'approve', START)
  // Her old record is taken up again, not a second one made.
  expect(personId).toBe(lipi)
  const person = () => company.inside(call => call.records(People).need(lipi))
  // The new stay takes over the dates, and the old one moves into formerStays with its first and
  // last day.
  expect(person()).toMatchObject({
    ...{ status: 'Invited', startDate: START.start, lastDay: '', ...afresh },
    formerStays: [{ from: '2025-01-01', to: '2026-10-31' }],
  })
  // they don't come after all: what they did here stays
  await company.as('ayesha').rpc('people.remove', lipi)
  // Removing her from those who join undoes the comeback: the old dates return to the record, and
  // formerStays is empty again.
  expect(person()).toMatchObject({ ...left, formerStays: [] })
})

// Here the address in People and that on the application differ, so the candidate has to be what
// connects the two.
test('whoever signed in with a work address comes back into their own record by the address they apply with', async () => {
  const work = 'rina@meghna.test'
  const { job, id } = await applied({ candidate: 'rina' })
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  // Another application of the same candidate, sent from the private address; the name may differ,
  // which is what the test turns on.
  const hireAgain = async (name = 'Rina Akter') => {
    const again = await someApplication(company, job.id, { candidate: 'rina', name })
    return (await nila.rpc('hiring.decide', again, 'approve', { start: '2027-02-07' })).personId
  }
  const { personId } = await nila.rpc('hiring.decide', id, 'approve', START)
  const become = (change: Partial<Person>) =>
    company.inside(call => call.records(People).change(personId, change))
  // Does by hand what a change of the sign-in address needs, besides the record itself.
  company.inside(call => call.listAddress(work))
  become({ status: 'Active', email: work })
  // The work address doesn't hide that they are at work still.
  await expect(hireAgain()).rejects.toThrow('They work here already')
  // Gone before the next start on 7 February, which makes a comeback possible.
  become({ status: 'Left', startDate: START.start, lastDay: '2027-01-28' })

  // he reads the same mailbox
  const karim = await hireAgain('Karim Khan')
  // The same candidate under another name is another person, and gets a record of his own.
  expect(karim).not.toBe(personId)
  await ayesha.rpc('people.remove', karim)
  // Case and a doubled space don't count when names are compared.
  expect(await hireAgain('rina  akter')).toBe(personId)
  // The name stays as People had it, while the address becomes the one they applied with, counted
  // from now.
  expect(company.inside(call => call.records(People).need(personId))).toMatchObject({
    ...{ name: 'Rina Akter', status: 'Invited', email: RINA, emailSince: company.clock.now.toISOString() },
    formerStays: [{ from: START.start, to: '2027-01-28' }],
  })
  await company.pass({ seconds: 1 })
  const { accounts } = company.office
  // Signing in follows the address: the private one leads to the company, and the work address no
  // longer does.
  expect([RINA, work].map(email => accounts.companiesOf(email))).toEqual([[1], []])
})

// Now the candidate differs, so the address and the name are all there is to go by.
test('whoever shares a mailbox with somebody in People is never taken for them', async () => {
  const { job, id } = await applied({ candidate: 'rina' })
  const nila = company.as('nila')
  const hire = async (name: string) => {
    // Sent as another candidate from the same mailbox, as in a family that shares one.
    const next = await someApplication(company, job.id, { candidate: 'family', name })
    return (await nila.rpc('hiring.decide', next, 'approve', { start: '2027-02-07' })).personId
  }
  const { personId } = await nila.rpc('hiring.decide', id, 'approve', START)
  // Puts the person back among those who left, so that each round below begins from the same
  // state.
  const leaves = () =>
    company.inside(call =>
      call
        .records(People)
        .change(personId, { status: 'Left', startDate: START.start, lastDay: '2027-01-28' }),
    )
  leaves()
  // Another first name is enough to refuse, even with the same family name, one letter apart, or
  // in Bangla script.
  for (const name of ['Karim Khan', 'Mina Akter', 'মিনা আক্তার'])
    await expect(hire(name)).rejects.toThrow('an address of their own')
  // The same name with a title and another spelling, in Bangla script, and with its parts swapped:
  // each has to find the same record.
  for (const name of ['Mst. Reena Akhter', 'রিনা আক্তার', 'Akter Rina']) {
    expect(await hire(name)).toBe(personId)
    leaves()
  }
})

// Three ways for a hire to fall through on the side of People, each of which has to reach the
// application.
test('whom People deletes from Joining no longer reads that they got the job', async () => {
  const { job, id } = await applied({ candidate: 'rina' })
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  const { personId } = await nila.rpc('hiring.decide', id, 'approve', START)
  await ayesha.rpc('people.remove', personId)
  // The person's record is gone, so the application lets go of its id as well.
  expect(find(id)).toMatchObject({ status: 'rejected', personId: '' })
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toContain('is closed')

  // nor who was to come back
  const former = company.add({ name: 'Rina Akter', role: 'member', status: 'Left', email: RINA })
  // Gives the former colleague the dates of a finished stay, to which removing them from Joining
  // can return.
  company.inside(call =>
    call.records(People).change(former.id, { startDate: '2025-01-05', lastDay: '2026-10-29' }),
  )
  const again = await someApplication(company, job.id, { candidate: 'rina' })
  await nila.rpc('hiring.decide', again, 'approve', START)
  await ayesha.rpc('people.remove', former.id)
  // This time the id stays, since the record in People outlives the offer.
  expect(find(again)).toMatchObject({ status: 'rejected', personId: former.id })
  // An empty joining shows that nothing of the offer is left on them.
  expect(company.inside(call => call.records(People).need(former.id))).toMatchObject({
    ...{ status: 'Left', lastDay: '2026-10-29', joining: {} },
  })

  // nor those who were deleted in an older build, and were never told
  const hired = { status: 'approved', decidedAt: '2026-11-20T08:00:00Z' } as const
  // An approved application for each case: no person, one who left, and one who works here.
  const [gone, returning, working] = await Promise.all(
    ['', former.id, company.ids.lipi].map(one =>
      someApplication(company, job.id, { ...hired, personId: one }),
    ),
  )
  // Called directly, as it is meant for records from before and no screen leads to it.
  company.inside(endEarlierOffers)
  // The approval of whoever works here stands; the other two point to nobody who is joining.
  expect([gone, returning, working].map(one => find(one ?? '').status)).toEqual([
    ...['rejected', 'rejected', 'approved'],
  ])
})

// Whoever chose a person shouldn't also be the one to admit them, so the waiting name changes with
// who hired last.
test('who hired somebody doesn’t let them in, also when they come back, and whoever did so years ago may', async () => {
  const { farhana, ayesha } = company.ids
  // Opens the job in the name of whoever is to hire, since only its hiring manager can approve.
  const hire = async (who: 'farhana' | 'ayesha', email = RINA) => {
    const job = await openJob(company, who === 'farhana' ? farhana : ayesha)
    const application = await someApplication(company, job.id, { candidate: 'rina', email })
    const { personId } = await company
      .as(who)
      .rpc('hiring.decide', application, 'approve', { start: todayBd(company.clock.now) })
    // Skips the forms that the joiner would fill in, and leaves them waiting to be let in.
    company.inside(call => call.records(People).change(personId, { status: 'Submitted' }))
    return { personId, application }
  }
  // Approving asks for the revision that was read, so it is fetched anew each time.
  const letIn = async (who: string, id: string) =>
    company.as(who).rpc(
      'people.approve',
      id,
      company.inside(call => call.records(People).need(id).rev),
    )
  // Sixty days of work, then thirty away, so that the next hire starts well after the last day.
  const leave = async (id: string) => {
    await company.pass({ days: 60 })
    const lastDay = company.clock.now.toISOString().slice(0, 10)
    company.inside(call => call.records(People).change(id, { status: 'Left', lastDay, signIn: false }))
    await company.pass({ days: 30 })
  }
  const { personId: person } = await hire('farhana')
  // Farhana hired them, so the approval falls to Ayesha.
  await expect(letIn('farhana', person)).rejects.toThrow('It waits for Ayesha')
  await letIn('ayesha', person)
  // The second round comes from a new address; the same candidate still leads to the same person.
  for (const email of [RINA, 'new@mail.test']) {
    await leave(person)
    expect(await hire('ayesha', email)).toMatchObject({ personId: person })
    // Ayesha has let them in before, but hired them this time, and that is what counts.
    await expect(letIn('ayesha', person)).rejects.toThrow('It waits for Farhana')
    await letIn('farhana', person)
  }

  // nor who hires them anew where somebody else's offer was withdrawn
  await leave(person)
  // Farhana's offer is withdrawn before it leads anywhere, and must not count as the latest hire.
  const { application } = await hire('farhana')
  await company.as('ayesha').rpc('hiring.offer.withdraw', application, 'They said no')
  await company.pass({ days: 1 })
  await hire('ayesha')
  // With Ayesha hiring after that, it waits for Farhana again.
  await expect(letIn('ayesha', person)).rejects.toThrow('It waits for Farhana')
  await letIn('farhana', person)
})

// Follows one offer from approval through withdrawal to a second approval of the same person.
test('an offer is withdrawn, and the application can be decided again', async () => {
  const { id } = await applied()
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  const { personId } = await nila.rpc('hiring.decide', id, 'approve', START)
  // Nila decided on the application, but taking back an offer is for whoever runs hiring.
  expect(await outcome(nila.rpc('hiring.offer.withdraw', id, 'They said no'))).toBe('forbidden')
  const { joiner, row } = await ayesha.rpc('hiring.offer.withdraw', id, 'They said no')
  // The person stays in People with the offer marked as called off, while the application reads as
  // turned down.
  expect([joiner.pid, row.status]).toEqual([personId, 'rejected'])
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toContain('is closed')

  // nobody is led on meanwhile, nor thinks so
  expect(await ayesha.rpc('people.joining')).toMatchObject([{ calledOff: '2026-12-01' }])
  // Their address leads to no place in the company: they are treated as somebody new.
  expect(await company.with({}).rpc('auth.continue', RINA)).toMatchObject({ mode: 'signup' })
  await expect(ayesha.rpc('people.resend', personId)).rejects.toThrow('offer was withdrawn')
  // Even a joiner whose forms are in can't be sent back for more once the offer is off.
  company.inside(call => call.records(People).change(personId, { status: 'Submitted' }))
  await expect(ayesha.rpc('people.sendBack', personId, [], 'Once more')).rejects.toThrow(
    'offer was withdrawn',
  )
  // The list still shows them, but they no longer count as work that waits.
  expect((await ayesha.rpc('badges.summary')).pages['people.joining']).toBe(0)
  await nila.rpc('hiring.reopen', id, 'They changed their mind')
  // Approving again takes up the same person instead of adding another.
  expect(await nila.rpc('hiring.decide', id, 'approve', START)).toMatchObject({ personId })
})

// The company's clock starts on 1 December 2026, so sixty days on it is 30 January: the first last
// day is past by then, the second still to come.
test.each([
  ['after their last day', '2027-01-28'],
  ['before it, with their checklist finished', '2027-02-06'],
])('whoever comes back through another job loses no offer that stands: %s', async (_when, lastDay) => {
  const { id: first } = await applied()
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  const { personId } = await nila.rpc('hiring.decide', first, 'approve', START)
  expect(await ayesha.rpc('people.joining')).toMatchObject([{ id: personId, isHired: true }])
  // Asks what the page offers, and so tests the rule that the button follows.
  const offers = async (id: string) => (await ayesha.rpc('hiring.app.get', id)).may.withdrawOffer
  expect(await offers(first)).toBe(true)
  await company.pass({ days: 60 })
  const left = { status: 'Left', startDate: START.start, lastDay } as const
  company.inside(call => call.records(People).change(personId, left))
  // They worked under this offer and it is used up, whether or not the last day has come.
  expect(await offers(first)).toBe(false)

  const other = await openJob(company, company.ids.nila)
  const second = await someApplication(company, other.id)
  expect((await nila.rpc('hiring.decide', second, 'approve', { start: '2027-02-07' })).personId).toBe(
    personId,
  )
  // Both applications point to the same person, yet just the later one carries the offer that
  // stands.
  expect([await offers(first), await offers(second)]).toEqual([false, true])
  // A screen opened earlier may still show the button, so the call itself has to refuse.
  expect(await outcome(ayesha.rpc('hiring.offer.withdraw', first, 'An old screen'))).toBe('stale')
  // The refused try must not have marked the other offer as called off.
  expect(company.inside(call => call.records(People).need(personId).joining.calledOff)).toBeUndefined()
  await ayesha.rpc('hiring.offer.withdraw', second, 'They said no')
  // Withdrawing the second offer doesn't bring the first one back to life.
  expect(await offers(first)).toBe(false)

  // what they worked under stays, also where the offer to come back went with its job
  await nila.rpc('hiring.reopen', second, 'They said yes')
  await nila.rpc('hiring.decide', second, 'approve', { start: '2027-02-07' })
  // Removing the job takes its application along, and with it the offer to come back.
  await ayesha.rpc('hiring.job.close', other.id)
  await ayesha.rpc('hiring.job.remove', other.id, { withApplicants: true })
  await company.pass({ seconds: 1 })
  expect(await offers(first)).toBe(false)
  await ayesha.rpc('people.remove', personId)
  // They did work here under the first application, so removing the joiner must not turn it into a
  // rejection.
  expect(find(first).status).toBe('approved')
})

// People can take somebody back without any application, and the old approval then still points to
// a person who is joining.
test('what somebody worked under is no offer any more once People took them back', async () => {
  const { id } = await applied()
  const { personId } = await company.as('nila').rpc('hiring.decide', id, 'approve', START)
  const left = { status: 'Left', startDate: START.start, lastDay: '2027-01-28' } as const
  company.inside(call => call.records(People).change(personId, left))
  await company.pass({ days: 90 })
  const { rpc } = company.as('ayesha')
  // A rehire by People, not by hiring, so no application stands behind it.
  await rpc('people.restore', personId, { reason: 'She is back', rehire: true })
  expect((await rpc('hiring.app.get', id)).may.withdrawOffer).toBe(false)
})

// Large enough to go beyond the 25 that are turned down within the call.
test('several are turned down at once, each with a kind mail, and others’ applicants stay', async () => {
  const { job, id } = await applied()
  // Was begun but not sent, which counts as waiting when several are turned down at once.
  const begun = await someApplication(company, job.id, { email: 'b@mail.test', status: 'started' })
  // Nila reviews for this job and so sees its applicant, but Ayesha decides there.
  const other = await openJob(company, company.ids.ayesha, { title: 'Driver', reviewers: [company.ids.nila] })
  const foreign = await someApplication(company, other.id, { email: 'c@mail.test' })
  const many = []
  // Together with the two before they make 32 of Nila's, so the work is cut into shares.
  for (let n = 0; n < 30; n++) many.push(await someApplication(company, job.id, { email: `m${n}@mail.test` }))
  const nila = company.as('nila')
  const ids = [id, begun, foreign, ...many]
  // 33 ids went in: 32 of her own, and one that isn't hers to decide.
  expect(await nila.rpc('hiring.bulkReject', ids, '', 'Try again in spring.')).toEqual({
    ...{ rejected: 32, notYours: 1 },
  })
  // they are turned down a few at a time, and somebody may be hired meanwhile
  const hired = many[28] ?? ''
  // Hired after the answer came back and before the shares run; the 32 was a count of those
  // picked.
  await nila.rpc('hiring.decide', hired, 'approve', START)
  await company.pass({ seconds: 1 })
  const others: Record<string, string> = { [foreign]: 'submitted', [hired]: 'approved' }
  // Whoever isn't listed in others has to be turned down, in whichever share they were.
  expect(ids.map(one => find(one).status)).toEqual(ids.map(one => others[one] ?? 'rejected'))
  // One mail and no more, with Nila's own words in it.
  expect(company.mailsTo('m29@mail.test')).toEqual([expect.stringContaining('Try again in spring.')])
  // A second go finds nobody left to turn down, and the foreign one waits still.
  expect(await nila.rpc('hiring.bulkReject', ids, '', '')).toEqual({ rejected: 0, notYours: 1 })
})

// The last three rows are those who must be left alone: nothing speaks against them, they are on
// hold, or somebody has begun to read.
test.each([
  ['a must-have is missing', { knockedOut: true }, 'rejected'],
  ['the test went badly', { marks: { b1: 0 } }, 'rejected'],
  ['all is well', {}, 'submitted'],
  ['somebody holds them', { knockedOut: true, held: true }, 'submitted'],
  ['somebody reads them', { knockedOut: true, status: 'in_review' }, 'in_review'],
] as const)('a job that turns down by itself does so after a day, once: %s', async (_why, how, expected) => {
  // A mark of 0 lies below the pass mark of 60, so the second row fails by points alone.
  const { id } = await applied(how, { settings: { autoReject: true, autoPassMark: 60 } })
  await company.pass({ hours: 23 })
  // An hour short of the day nothing may have changed, whatever the row expects in the end.
  expect(find(id).status).toBe(how === undefined || !('status' in how) ? 'submitted' : how.status)
  await company.pass({ hours: 1 })
  expect(find(id).status).toBe(expected)
  await company.pass({ days: 2 })
  // Two more days bring no second mail to those turned down, and none at all to the others.
  expect(company.mailsTo(RINA)).toHaveLength(expected === 'rejected' ? 1 : 0)
})

// The day of waiting leaves people time to step in, and nobody can while the company is paused.
test('who would be turned down while the company is paused waits for another day once it opens', async () => {
  const { id } = await applied({ knockedOut: true }, { settings: { autoReject: true } })
  company.become('suspended')
  // Three days would have been more than enough, had they counted.
  await company.pass({ days: 3 })
  company.become('active')
  // Counted from the opening, this is again an hour short of a day.
  await company.pass({ hours: 23 })
  expect(find(id).status).toBe('submitted')
  await company.pass({ hours: 1 })
  expect(find(id).status).toBe('rejected')
})

// Recordings have a shorter time than the other files of the same application.
test('recordings go before the rest does', async () => {
  const block = { id: 'v1', type: 'voice' as const, q: 'Hello?' }
  const { id } = await applied({}, { steps: [{ id: 's1', t: 'Hello', kind: 'assessment', blocks: [block] }] })
  // Two files that are alike, down to name and type; they differ in the block under which they are
  // answered.
  const [recorded, written] = company.inside(call => {
    const file = { name: 'v1.webm', mime: 'audio/webm', size: 1, sha256: '0'.repeat(64) }
    const files = [1, 2].map(() => keepFile(call, file, { owner: filesOf(id) }).id)
    // Both are shaped alike too, but v1 is a voice block of the job's steps and u1 is none of
    // them.
    const [voice, paper] = files.map(one => ({
      answer: null,
      file: one,
      attempts: 1,
      seconds: 9,
      savedAt: '',
    }))
    call.records(AnswerSheets).change(id, { answers: { v1: voice, u1: paper } as never })
    return files as [string, string]
  })
  // The decision starts the time that the recordings have left; silent keeps the mail on turning
  // down out of it.
  await company.as('nila').rpc('hiring.decide', id, 'reject', { silent: true })
  const left = () =>
    company.inside(call => [recorded, written].map(file => Boolean(call.records(Files).get(file))))
  await company.pass({ days: 180 })
  // After 180 days both are still there, and four days later the recording alone is gone.
  expect(left()).toEqual([true, true])
  await company.pass({ days: 4 })
  expect(left()).toEqual([false, true])
  // What was answered stays on the page without its file, so reviewers can still tell that there
  // was a recording.
  expect((await company.as('nila').rpc('hiring.app.get', id)).answers).toMatchObject([
    { blockId: 'v1', attempts: 1 },
  ])
})

// Covers both ways: one application waits out its time, the other is erased on request.
test('what tells who somebody was goes after the promised time, or when they ask', async () => {
  const { id, job } = await applied()
  const asked = await someApplication(company, job.id, { email: 'b@mail.test' })
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  // The note holds the name on purpose, since erasing has to reach what colleagues wrote as well.
  await company.as('rafi').rpc('hiring.review.save', id, { c1: 4 }, 'yes', 'Rina was kind', '')
  await nila.rpc('hiring.bulkReject', [id, asked], '', '')
  const hired = await someApplication(company, job.id, { email: 'c@mail.test', name: 'Karim Uddin' })
  await nila.rpc('hiring.decide', hired, 'approve', START)
  // Deciding on somebody doesn't include erasing them; that is for whoever runs hiring.
  expect(await outcome(nila.rpc('hiring.app.erase', asked, 'They asked'))).toBe('forbidden')
  // The status outlives the erasing, so counts of past decisions still hold.
  expect(await ayesha.rpc('hiring.app.erase', asked, 'They asked')).toMatchObject({
    ...{ purged: true, row: { name: '', email: '', status: 'rejected' } },
  })
  // Short of a year, nothing has happened to the one who didn't ask.
  await company.pass({ days: 360 })
  expect(find(id).name).toBe('Rina Akter')
  // it was promised to them, whatever becomes of the company
  company.become('suspended')
  // 368 days since the decision by now, and the pause doesn't stretch them.
  await company.pass({ days: 8 })
  // The score isn't personal and stays: the 4 on the single criterion is 80 of a hundred.
  expect(find(id)).toMatchObject({ name: '', email: '', candidate: '', reviewScore: 80 })
  // Whoever was hired isn't covered by that time and keeps their name.
  expect(find(hired).name).toBe('Karim Uddin')
  company.inside(call => {
    expect(call.records(AnswerSheets).get(id)).toBeUndefined()
    // The review itself remains with its total, without the words.
    expect(call.records(Reviews).find({ application: id })).toMatchObject([{ note: '', total: 80 }])
    // Looks through the whole history for the name, as older versions of a record would tell it
    // too; the rows of the one hired are left out.
    const told = "SELECT * FROM history WHERE change LIKE '%Rina%' AND id <> ?"
    expect(call.company.db.all(told, hired)).toEqual([])
  })
  const { data } = company.office.settings
  // What was erased is also listed in a file beside the database, by the id from the applicant's
  // own page.
  expect(readFileSync(join(data, 'deleted.jsonl'), 'utf8')).toContain(find(id).uid)
})

// Whoever was hired keeps their name past the usual time, so deleting the account has to reach the
// application by itself.
test('whoever deletes their account isn’t told any more by the application through which they were hired', async () => {
  const { job, id } = await applied({ candidate: 'rina' })
  const nila = company.as('nila')
  const { personId } = await nila.rpc('hiring.decide', id, 'approve', START)
  // Makes them a member who can sign in, which they need to be to ask for it.
  company.inside(call => call.records(People).change(personId, { status: 'Active', signIn: true }))
  await company.as(RINA).rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  // The request takes effect after a delay, so it is checked a month later.
  await company.pass({ days: 30 })
  // The approval stays as a fact, with nothing in it that tells who it was.
  expect(find(id)).toMatchObject({ status: 'approved', name: '', email: '', phone: '', candidate: '' })
  expect(company.inside(call => call.records(AnswerSheets).get(id))).toBeUndefined()

  // nor by one that was kept when they did so earlier
  const kept = await someApplication(company, job.id, { status: 'approved', personId })
  // Called directly for an approved application that still points to somebody deleted earlier.
  company.inside(eraseHiredBefore)
  expect(find(kept).name).toBe('')

  const again = await someApplication(company, job.id, { candidate: 'rina' })
  // Even the same candidate gets a new record now: nothing is left by which to recognise the old
  // one.
  expect((await nila.rpc('hiring.decide', again, 'approve', START)).personId).not.toBe(personId)
})

// A notice keeps its text apart from the application, and so can outlast it.
test('nothing is told any more of applicants who went with their job in an older build', async () => {
  const { id } = await applied()
  // The whole list as text, so that the name is found in whichever field it is.
  const bells = async () => JSON.stringify((await company.as('nila').rpc('notify.list')).items)
  // Erases the record directly, without the steps that would clear notices, to leave one behind.
  company.inside(call => {
    const notice = { kind: 'hiring', event: 'hiring.applied', text: 'Rina Akter applied' } as const
    notify(call, { to: company.ids.nila, link: linkToApplication(id), ...notice })
    call.records(Applications).erase(id)
  })
  // Makes sure that the notice did outlive the application, or the last check would prove nothing.
  expect(await bells()).toContain('Rina Akter')
  // Runs the catching-up by its name, as for a company that comes from an older build.
  company.inside(call => hiring.catchUp?.['hiring.earlierRemoved']?.(call))
  // The clearing is finished once time has moved on.
  await company.pass({ seconds: 1 })
  expect(await bells()).not.toContain('Rina Akter')
})
