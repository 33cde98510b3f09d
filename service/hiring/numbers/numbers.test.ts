/*
 * Checks the hiring figures from outside: applications, links and visits are stored for a staffed
 * company, and the methods are then called as particular colleagues. A company is opened before
 * each test and closed after it, so no test sees the records of another. The clock of the company
 * stands at 1 December 2026 in Dhaka until a test lets time pass, and the expected ranges and
 * reasons follow from that day.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'
import { Applications, forLists, type StoredApplication } from '../applications/applications'
import { Jobs } from '../jobs/jobs'
import { Links, Visits } from '../links/links'
import { CountedAnswers, countAnswers } from './counted-answers'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * With a single criterion a total follows from one number: 4 points come out as 80 in the averages
 * below.
 */
const REVIEW = {
  ...{ criteria: [{ id: 'c1', t: 'Calm', anchors: ['', '', ''] as [string, string, string] }] },
  ...{ blind: false, minReviewers: 1, passScore: 60 },
}
/**
 * Covers 30 November, the day on which `apply` lets people begin unless told otherwise.
 */
const DAYS = { from: '2026-11-01', to: '2026-12-01' }

/** Somebody who sent an application yesterday. */
const apply = (job: string, more: Partial<StoredApplication> = {}) =>
  someApplication(company, job, {
    ...{ startedAt: '2026-11-30T04:00:00.000Z', submittedAt: '2026-11-30T05:00:00.000Z', autoScore: 100 },
    ...more,
  })

// Nila manages both jobs, while Rafi reviews only the blind one, so the same call has to give them
// different counts.
test('everybody counts the applicants of the jobs that they see, and names nobody who is reviewed blind', async () => {
  const { nila, rafi } = company.ids
  const job = await openJob(company, nila, { review: { ...REVIEW, blind: true }, reviewers: [rafi] })
  const other = await openJob(company, nila)
  const id = await apply(job.id)
  await apply(other.id)
  await company.as('nila').rpc('hiring.decide', id, 'next', {})
  const overview = (who: string) => company.as(who).rpc('hiring.overview', { days: 30 })

  // The application that moved on to review still waits for a decision, so it counts in `toReview`
  // beside the one just sent.
  expect(await overview('nila')).toMatchObject({ kpis: { openJobs: 2, applicants: 2, toReview: 2 } })
  const seen = await overview('rafi')
  // Thirty days include today: 29 days back from 1 December is 2 November.
  expect(seen).toMatchObject({
    kpis: { openJobs: 1, applicants: 1, toReview: 1, approved: 0, medianDaysToHire: null },
    range: { from: '2026-11-02', to: '2026-12-01' },
    queue: [{ id, name: '', blind: true }],
    recent: [{ appId: id, text: `Candidate ${id}: moved to review` }],
  })
  // The whole answer is searched as text, so that a name, mail address or phone number fails the
  // test in whichever field it turns up.
  expect(JSON.stringify(seen)).not.toMatch(/Rina|rina@|01712/)
  // Who sees no job gets zeros rather than an error; asking by id for a job that one doesn't see
  // is refused.
  expect((await overview('lipi')).kpis).toMatchObject({ openJobs: 0, applicants: 0, toReview: 0 })
  await expect(company.as('rafi').rpc('hiring.analytics', {}, other.id, '')).rejects.toThrow()
})

test('what colleagues gave somebody shows in no figure before one has scored them too, or a decision', async () => {
  const { nila, rafi, tanvir } = company.ids
  const job = await openJob(company, nila, { review: REVIEW, reviewers: [rafi, tanvir] })
  const id = await apply(job.id)
  // Saves a whole review: the points for the one criterion, a yes, and two empty texts.
  const score = (who: string, points: number) =>
    company.as(who).rpc('hiring.review.save', id, { c1: points }, 'yes', '', '')
  await score('rafi', 4)
  // Gives how many pairs the first score figure holds, and the average that Rafi gave, as this
  // viewer is told them.
  const seenBy = async (who: string) => {
    const { scores, reviewers } = await company.as(who).rpc('hiring.analytics', DAYS, '', '')
    return [scores[0]?.pairs.length, reviewers.find(one => one.id === rafi)?.avg]
  }
  // The average is null and not undefined: Rafi is listed with what he reviewed, but what he gave
  // is held back.
  expect(await seenBy('tanvir')).toEqual([0, null])
  // the list behind the figure says no more
  const reviewed = (verdict?: 'yes') => company.as('tanvir').rpc('hiring.apps', { reviewer: rafi, verdict })
  // The application may be listed as reviewed by Rafi, but without its score.
  expect((await reviewed()).items).toMatchObject([{ id, reviewScore: null }])
  // Filtering by verdict has to find nothing, or else trying each verdict in turn would tell which
  // one Rafi gave.
  expect((await reviewed('yes')).items).toEqual([])
  expect(await seenBy('rafi')).toEqual([1, 80])
  await score('tanvir', 3)
  // Having scored, Tanvir sees Rafi's 80. His own 3 points belong to his own average and don't
  // move it.
  expect(await seenBy('tanvir')).toEqual([1, 80])
  // Nila manages the job but hasn't scored, so the figures stay closed to her until she decides.
  expect(await seenBy('nila')).toEqual([0, null])
  await company.as('nila').rpc('hiring.decide', id, 'reject', { silent: true })
  expect(await seenBy('nila')).toEqual([1, 80])
})

test('applications count as they stand, and no more once their job is deleted', async () => {
  // The jobs are opened one after the other, since each `await` in the list ends before the next
  // begins.
  const [job, other] = [await openJob(company, company.ids.nila), await openJob(company, company.ids.nila)]
  const id = await apply(job.id)
  await apply(other.id)
  const owner = company.as('ayesha')
  // Picks stages by key, so the test doesn't depend on their place in the funnel.
  const counted = async () => {
    const { funnel } = await owner.rpc('hiring.analytics', DAYS, '', '')
    return ['started', 'reviewed'].map(key => funnel.find(stage => stage.key === key)?.n)
  }
  expect(await counted()).toEqual([2, 0])
  // A decision counts as reviewed even though nobody gave a score.
  await company.as('nila').rpc('hiring.decide', id, 'reject', { silent: true })
  expect(await counted()).toEqual([2, 1])
  // The job is closed before it is removed, and `withApplicants` takes its applicant along.
  await company.as('nila').rpc('hiring.job.close', job.id)
  await owner.rpc('hiring.job.remove', job.id, { withApplicants: true })
  // The rejected applicant leaves both stages; the one of the other job stays as started.
  expect(await counted()).toEqual([1, 0])
})

test('a period counts whoever began on its days in Dhaka, also once they change in a month that was counted', async () => {
  const job = await openJob(company, company.ids.nila)
  // Begins and sends at the same moment, so only the moment of beginning decides the period.
  const began = (startedAt: string) => apply(job.id, { startedAt, submittedAt: startedAt })
  // Dhaka is six hours ahead of UTC, so this is midnight at the start of 1 October, the first
  // moment that October may count.
  const first = await began('2026-09-30T18:00:00.000Z')
  // These are 23:59 on 31 October and 00:01 on 1 November in Dhaka: two minutes apart, yet in
  // different months.
  for (const moment of ['2026-10-31T17:59:00.000Z', '2026-10-31T18:01:00.000Z']) await began(moment)
  const counted = async (from?: string, to?: string) => {
    const { funnel, fairness } = await company.as('nila').rpc('hiring.analytics', { from, to }, '', '')
    return [funnel.find(({ key }) => key === 'reviewed')?.n, fairness.n]
  }
  // Asks for all time, for October and for November onwards, so a person put in the wrong month
  // shows up in two of the rows.
  const all = () => Promise.all([counted(), counted('2026-10-01', '2026-10-31'), counted('2026-11-01')])
  expect(await all()).toEqual([
    [0, 3],
    [0, 2],
    [0, 1],
  ])
  // October has been asked for already. The decision about somebody who began in it must still
  // raise its reviewed count from 0 to 1, while the number of people stays the same.
  await company.as('nila').rpc('hiring.decide', first, 'reject', { silent: true })
  expect(await all()).toEqual([
    [1, 3],
    [1, 2],
    [0, 1],
  ])
})

test('each link tells what it brought and cost; page views count at once', async () => {
  const job = await openJob(company, company.ids.nila)
  // One link has a label and a cost, the other neither, so the second appears in the figures only
  // once somebody opens it.
  const [group, quiet] = company.inside(call =>
    ['Mirpur group', ''].map(
      label =>
        call.records(Links).add({
          ...{ job: job.id, source: 'facebook', label, archived: false, hide: [], spend: label ? 5000 : 0 },
          ...{ path: '', by: company.ids.nila, at: '2026-11-20T04:00:00.000Z' },
        }).id,
    ),
  )
  await apply(job.id, { source: 'facebook', link: group })
  // Began through the link but never sent the form: counted as an applicant, not as submitted, and
  // listed under the stage where they stopped.
  await apply(job.id, { source: 'facebook', link: group, submittedAt: '', status: 'started', stage: 'Form' })
  await apply(job.id)
  // A visit without a link is one to the page itself, and `n` says how many views the record
  // stands for.
  const visit = (link = '', day: string, n: number) =>
    company.inside(call => call.records(Visits).add({ job: job.id, link, day, n }))
  visit(group, '2026-11-30', 10)
  // Lies before the period, which is why the website shows no views below.
  visit('', '2026-10-31', 7)
  const ask = (source: '' | 'facebook' = '') =>
    company.as('nila').rpc('hiring.analytics', DAYS, job.id, source)

  const { sources, funnel, applicants } = await ask()
  // The cost of 5000 is shared by both who began, sent or not: 2500 each. Nobody was hired, so
  // there is no cost per hire. The quiet link has neither views nor cost yet and is left out.
  expect(sources).toMatchObject([
    {
      linkId: group,
      label: 'Mirpur group',
      views: 10,
      applicants: 2,
      submitted: 1,
      perApplicant: 2500,
      perHire: null,
    },
    { linkId: '', label: 'Website', views: 0, applicants: 1, submitted: 1, perApplicant: null },
  ])
  expect(funnel.slice(0, 4).map(({ key, n }) => [key, n])).toEqual([
    ['views', 10],
    ['started', 3],
    ['submitted', 2],
    ['step:s1', 2],
  ])
  expect(applicants.dropoff).toEqual([{ at: 'Form', n: 1 }])
  // ten in the morning of a Monday in Dhaka
  expect(applicants.heatmap[1]?.[10]).toBe(3)
  // These views come after the figures were first asked for, and must show in the next answer: 10
  // + 4 = 14.
  visit(quiet, '2026-12-01', 4)
  expect((await ask('facebook')).funnel[0]?.n).toBe(14)
})

test('an open job asks for attention when it closes soon, piles up or gets nobody', async () => {
  const { nila } = company.ids
  const soon = await openJob(company, nila, { title: 'Soon', closesOn: '2026-12-11' })
  const full = await openJob(company, nila, { title: 'Full' })
  await openJob(company, nila, { title: 'Over', closesOn: '2026-12-08' })
  await openJob(company, nila, { title: 'Quiet' })
  // As old as the quiet job, but with one applicant, so it must not ask for attention.
  const fine = await openJob(company, nila, { title: 'Fine' })
  await apply(soon.id)
  await apply(fine.id)
  // Sent half an hour before the other ten, so it would lead the queue if those set aside were not
  // left out. It still counts among the 11 that wait.
  const held = await apply(full.id, { held: true, submittedAt: '2026-11-30T04:30:00.000Z' })
  for (let place = 0; place < 10; place++) await apply(full.id)
  // Today becomes 9 December: two days before one job closes and one day after the last day of
  // another.
  await company.pass({ days: 8 })
  const { attention, queue, kpis } = await company.as('nila').rpc('hiring.overview', { days: 7 })
  expect(Object.fromEntries(attention.map(({ title, reason }) => [title, reason]))).toEqual({
    Soon: 'Closes on 11 Dec',
    Over: 'Its last day for applications was 8 Dec',
    Full: '11 applications wait for review',
    Quiet: 'Open for 8 days, and nobody has applied',
  })
  // 1 + 1 + 11 applications wait, while the queue stops at eight.
  expect([kpis.toReview, queue.length, queue.some(({ id }) => id === held)]).toEqual([13, 8, false])
})

test('whoever scored less than a job recommends is to be reviewed after all others, the best first', async () => {
  const { nila } = company.ids
  const marked = await openJob(company, nila, { settings: { autoPassMark: 60 } })
  const other = await openJob(company, nila)
  // The hour sets the order of arrival, so that order by time and order by score can be told
  // apart.
  const sent = async (job: string, hour: number, autoScore: number | null, more = {}) =>
    apply(job, { submittedAt: `2026-11-30T0${hour}:00:00.000Z`, autoScore, ...more })
  const low = await sent(marked.id, 1, 30)
  // Just below the mark of 60; the next one meets it exactly and counts as good enough.
  const lessLow = await sent(marked.id, 2, 59)
  const fine = await sent(marked.id, 3, 60)
  const unmarked = await sent(marked.id, 4, null)
  // The mark no longer matters once somebody is in review, so a score of 10 does not push this one
  // back.
  const inReview = await sent(marked.id, 5, 10, { status: 'in_review' })
  const elsewhere = await sent(other.id, 6, 10)
  const { queue } = await company.as('nila').rpc('hiring.overview', { days: 7 })
  // The first four come by time of sending, the last two by score: 59 before 30, though 30 was
  // sent earlier.
  expect(queue.map(({ id }) => id)).toEqual([fine, unmarked, inReview, elsewhere, lessLow, low])
})

test('whom to review next is found among hundreds of jobs that recommend a score', async () => {
  const job = await openJob(company, company.ids.nila, { settings: { autoPassMark: 60 } })
  const low = await apply(job.id, { autoScore: 10 })
  company.inside(call => {
    // Takes the ids off the stored records, so that the copies added below get their own.
    const [{ id: _job, ...sameJob }, { id: _id, ...same }] = [
      call.records(Jobs).need(job.id),
      call.records(Applications).need(low),
    ]
    // Only number 500 reaches the mark. The jobs are closed, yet their applicants still wait and
    // belong in the queue.
    for (let n = 0; n < 600; n++) {
      const { id } = call.records(Jobs).add({ ...sameJob, slug: `job-${n}`, status: 'closed' })
      call
        .records(Applications)
        .add(forLists({ ...same, job: id, uid: `uid-${n}`, autoScore: n === 500 ? 60 : 20 }))
    }
  })
  const { queue } = await company.as('nila').rpc('hiring.overview', { days: 7 })
  // The one with 60 leads and seven with 20 fill the eight places, which leaves no room for the
  // 10.
  expect(queue.map(({ autoScore }) => autoScore)).toEqual([60, ...Array(7).fill(20)])
})

test('deleting a job takes what was counted of its applicants along', async () => {
  const job = await openJob(company, company.ids.nila)
  const id = await apply(job.id)
  // Stores the counted answers directly, so that there is something to be deleted with the job.
  company.inside(call => countAnswers(call, id))
  await company.as('ayesha').rpc('hiring.job.close', job.id)
  await company.as('ayesha').rpc('hiring.job.remove', job.id, { withApplicants: true })
  const ask = () => company.as('ayesha').rpc('hiring.analytics', {}, '', '')
  // The stage of those who started is empty at once, before any time passes.
  expect((await ask()).funnel[1]?.n).toBe(0)
  // The stored counts are looked at only after a few seconds, so they need not go in the same
  // moment as the job.
  await company.pass({ seconds: 5 })
  expect(company.inside(call => call.records(CountedAnswers).count())).toBe(0)
})
