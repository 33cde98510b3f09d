import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany } from '../../testing'
import { openJob } from '../../testing-hiring'
import { Applications, type StoredApplication } from '../applications/applications'
import { Reviews } from '../applications/reviews'
import { noteEvent } from '../applications/trail'
import { currentEdition } from '../jobs/editions'
import { Jobs } from '../jobs/jobs'
import { Links, Visits } from '../links/links'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

const DAYS = { from: '2026-11-01', to: '2026-12-01' }

/** Somebody who sent an application yesterday. */
const apply = (job: string, id: string, more: Partial<StoredApplication> = {}) =>
  company.inside(call => {
    const { id: edition, review } = currentEdition(call, call.records(Jobs).need(job))
    const startedAt = '2026-11-30T04:00:00.000Z'
    call.records(Applications).add({
      ...{
        id,
        uid: id,
        candidate: id,
        job,
        edition,
        name: 'Rina Akter',
        email: 'rina@mail.test',
        phone: '01712345678',
      },
      ...{
        isBlind: review.blind,
        source: 'website',
        link: '',
        device: 'android',
        status: 'submitted',
        held: false,
      },
      ...{
        stage: 'Sent',
        reached: ['s1'],
        startedAt,
        finishedAt: startedAt,
        submittedAt: '2026-11-30T05:00:00.000Z',
      },
      ...{ decidedAt: '', decidedBy: '', autoScore: 100, marks: { b1: 1 }, reviewScore: null, reviews: 0 },
      ...{ knockedOut: false, flags: 0, panel: [], personId: '', purgedAt: '', ...more },
    } as StoredApplication)
    noteEvent(call, id, { kind: 'sent', text: 'Sent their application: Rina', by: 'applicant' })
  })

const score = (application: string, job: string, reviewer: string, total: number) =>
  company.inside(call => {
    const at = call.now.toISOString()
    call
      .records(Reviews)
      .add({ application, job, reviewer, step: '', scores: {}, verdict: 'yes', note: '', total, at })
    call.records(Applications).change(application, { reviews: 1, reviewScore: total })
  })

test('everybody counts the applicants of the jobs that they see, and names nobody who is reviewed blind', async () => {
  const { nila, rafi } = company.ids
  const job = await openJob(company, nila, { reviewers: [rafi] })
  const other = await openJob(company, nila)
  apply(job.id, '1001', { isBlind: true })
  apply(other.id, '1002')
  const overview = (who: string) => company.as(who).rpc('hiring.overview', { days: 30 })

  expect(await overview('nila')).toMatchObject({ kpis: { openJobs: 2, applicants: 2, toReview: 2 } })
  const seen = await overview('rafi')
  expect(seen).toMatchObject({
    kpis: { openJobs: 1, applicants: 1, toReview: 1, approved: 0, medianDaysToHire: null },
    range: { from: '2026-11-02', to: '2026-12-01' },
    queue: [{ id: '1001', name: '', blind: true }],
    recent: [{ appId: '1001', text: 'Candidate 1001: sent their application' }],
  })
  expect(JSON.stringify(seen)).not.toMatch(/Rina|rina@|01712/)
  expect((await overview('lipi')).kpis).toMatchObject({ openJobs: 0, applicants: 0, toReview: 0 })
  await expect(company.as('rafi').rpc('hiring.analytics', {}, other.id, '')).rejects.toThrow()
})

test('what colleagues gave somebody shows in no figure before one has scored them too, or a decision', async () => {
  const { nila, rafi, tanvir } = company.ids
  const job = await openJob(company, nila, { reviewers: [rafi, tanvir] })
  apply(job.id, '1001')
  score('1001', job.id, rafi, 80)
  const seenBy = async (who: string) => {
    const { scores, reviewers } = await company.as(who).rpc('hiring.analytics', DAYS, '', '')
    return [scores[0]?.pairs.length, reviewers.find(({ id }) => id === rafi)?.avg]
  }
  expect(await seenBy('tanvir')).toEqual([0, null])
  expect((await company.as('tanvir').rpc('hiring.overview', { days: 7 })).queue[0]?.reviewScore).toBeNull()
  expect(await seenBy('rafi')).toEqual([1, 80])
  score('1001', job.id, tanvir, 60)
  expect(await seenBy('tanvir')).toEqual([1, 80])
  expect(await seenBy('nila')).toEqual([0, null])
  company.inside(call => call.records(Applications).change('1001', { status: 'rejected' }))
  expect(await seenBy('nila')).toEqual([1, 80])
})

test('each link tells what it brought and cost; page views count at once', async () => {
  const job = await openJob(company, company.ids.nila)
  const [facebook, quiet] = company.inside(call =>
    ['Mirpur group', ''].map(label =>
      call.records(Links).add({
        ...{ job: job.id, source: 'facebook', label, archived: false, hide: [], spend: label ? 5000 : 0 },
        ...{ by: company.ids.nila, at: '2026-11-20T04:00:00.000Z' },
      }),
    ),
  )
  apply(job.id, '1001', { source: 'facebook', link: facebook?.id ?? '' })
  apply(job.id, '1002', {
    source: 'facebook',
    link: facebook?.id ?? '',
    submittedAt: '',
    status: 'started',
    stage: 'Form',
  })
  apply(job.id, '1003')
  const visit = (link: string, day: string, n: number) =>
    company.inside(call => call.records(Visits).add({ job: job.id, link, day, n }))
  visit(facebook?.id ?? '', '2026-11-30', 10)
  visit('', '2026-10-31', 7)
  const ask = (source: '' | 'facebook' = '') =>
    company.as('nila').rpc('hiring.analytics', DAYS, job.id, source)

  const { sources, funnel, applicants } = await ask()
  expect(
    sources.map(({ linkId, label, views, applicants, submitted, perApplicant, perHire }) => [
      linkId,
      label,
      views,
      applicants,
      submitted,
      perApplicant,
      perHire,
    ]),
  ).toEqual([
    [facebook?.id, 'Mirpur group', 10, 2, 1, 2500, null],
    ['', 'Website', 0, 1, 1, null, null],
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
  visit(quiet?.id ?? '', '2026-12-01', 4)
  expect((await ask('facebook')).funnel[0]?.n).toBe(14)
})

test('an open job asks for attention when it closes soon, piles up or gets nobody', async () => {
  const { nila } = company.ids
  const soon = await openJob(company, nila, { title: 'Soon', closesOn: '2026-12-11' })
  const full = await openJob(company, nila, { title: 'Full' })
  await openJob(company, nila, { title: 'Quiet' })
  const fine = await openJob(company, nila, { title: 'Fine' })
  apply(soon.id, '1000')
  apply(fine.id, '1001')
  for (let place = 0; place < 11; place++) apply(full.id, `${2000 + place}`, { held: place === 0 })
  await company.pass({ days: 8 })
  const { attention, queue, kpis } = await company.as('nila').rpc('hiring.overview', { days: 7 })
  expect(Object.fromEntries(attention.map(({ title, reason }) => [title, reason]))).toEqual({
    Soon: 'Closes on 11 Dec',
    Full: '11 applications wait for review',
    Quiet: 'Open for 8 days, and nobody has applied',
  })
  expect([kpis.toReview, queue.length, queue.some(({ id }) => id === '2000')]).toEqual([13, 8, false])
})
