/*
 * Checks what becomes of interviews, calls and jobs when the colleague responsible for them
 * leaves, by driving a staffed test company through its methods and reading back what others see,
 * are told or may do. Each test begins with a fresh company, one job and one applicant. People go
 * in two ways: offboarding passes a named duty to a chosen colleague, while a direct change of the
 * person's record passes on nothing, so that the fallbacks show. Steps within a test build on each
 * other, so their order matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CallSaveRequest } from '../../../model/hiring/call-methods'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { applied, openJob, someApplication } from '../../testing-hiring'

const RINA = 'rina@mail.test'
/**
 * Tests spread this and replace only `at`; an empty one makes an invitation whose time is still to
 * be agreed.
 */
const INVITE = {
  ...{ link: 'https://meet.example.com/abc', at: '2026-12-02T11:00', subject: 'Come, {first name}' },
  body: 'Hi {first name}, we would like to meet you.',
}

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/** A job of Nila's that Rafi reviews and whose calls he holds, with Rina's application; it is 1 December. */
async function withApplicant() {
  const { nila, rafi } = company.ids
  const job = await openJob(company, nila, {
    ...{ form: [], reviewers: [rafi] },
    steps: [{ id: 's1', t: 'Video call', kind: 'call', blocks: [], panel: [rafi] }],
  })
  const rina = await applied(company, job.slug, { email: RINA, name: 'Rina Akter' })
  // The job has one application at this point, so the first row is the right one; the fallback
  // only satisfies the type.
  const [row] = (await company.as('nila').rpc('hiring.apps', {})).items
  const id = row?.id ?? ''
  // Without an `id`, saving this books a new call each time instead of moving one. It starts two
  // days after the test's clock, so it is still to come.
  const wanted: CallSaveRequest = {
    ...{ jobId: job.id, stepId: 's1', startsAt: '2026-12-03T15:00', minutes: 30, mode: 'video' },
    ...{ link: INVITE.link, place: '', groupName: '', panel: [rafi], extraEmails: [], applicationIds: [id] },
  }
  return { job, rina, id, wanted }
}

/**
 * Goes around offboarding on purpose: the record changes, but no interview, job or panel is handed
 * to anybody.
 */
const leaves = (id: string) =>
  company.inside(call => call.records(People).change(id, { status: 'Left', signIn: false }))

test('whoever takes over an interview finds it, how to join and its applicant, and nobody else', async () => {
  const { job, id } = await withApplicant()
  // A second applicant of the same job, without an interview, shows that the hand-over opens one
  // application and not the whole job.
  const other = await someApplication(company, job.id, { name: 'Zara Khan', email: 'zara@mail.test' })
  const [admin, lipi] = [company.as('farhana'), company.as('lipi')]
  await company.as('rafi').rpc('hiring.interview.send', id, INVITE)
  await admin.rpc('people.offboard.start', company.ids.rafi, '2026-12-01', '')
  // Taken before the hand-over, so that the same question afterwards proves that passing the
  // interviews is what opens Hiring.
  expect((await lipi.rpc('boot')).hiring).toBeUndefined()
  await admin.rpc('people.offboard.pass', company.ids.rafi, 'hiring.interviews', company.ids.lipi)

  expect((await lipi.rpc('boot')).hiring).toMatchObject({ canManage: false, hosts: true })
  expect((await lipi.rpc('projects.mywork')).items).toMatchObject([
    { title: 'Meet Rina Akter for Sales Executive', page: 'hiring.candidate', params: { id } },
  ])
  expect(JSON.stringify(await lipi.rpc('notify.list'))).toContain('You meet Rina Akter')
  expect(await lipi.rpc('hiring.app.get', id)).toMatchObject({
    ...{ interview: { link: INVITE.link, at: INVITE.at }, canReview: false, canDecide: false },
  })
  // The two refusals differ: an application outside her sight doesn't exist for her, while the one
  // she hosts is there but isn't hers to cancel.
  expect(await outcome(lipi.rpc('hiring.app.get', other))).toBe('notfound')
  expect(await outcome(lipi.rpc('hiring.interview.cancel', id))).toBe('forbidden')

  // the hiring manager moves it, and Lipi still holds it
  const nila = company.as('nila')
  const moved = await nila.rpc('hiring.interview.send', id, { ...INVITE, at: '2026-12-04T16:00' })
  // Sending again changes who sent it and not who holds it, so a manager can move an interview
  // without taking it over.
  expect(moved.interview).toMatchObject({ heldBy: 'Lipi Akter', sentBy: 'Nila Das' })
  expect((await lipi.rpc('projects.mywork')).items).toMatchObject([{ due: '2026-12-04' }])
  await company.pass({ seconds: 1 })
  expect(company.lastMail('lipi@meghna.test')).toContain('is now on Friday 4 December')

  await nila.rpc('hiring.interview.cancel', id)
  // A cancelled invitation no longer counts its host into the application's panel, so what she
  // could read a moment ago is gone for her.
  expect(await outcome(lipi.rpc('hiring.app.get', id))).toBe('notfound')
  expect(JSON.stringify(await lipi.rpc('notify.list'))).toContain('on Friday 4 December, 4:00 pm is off')
})

// An empty time is in no range that starts from now, so these invitations need a search of their
// own, which ends with the decision on the applicant.
test('an interview without a time is handed over too, until its applicant is decided on', async () => {
  const { id } = await withApplicant()
  const { rafi, lipi } = company.ids
  const admin = company.as('farhana')
  await company.as('rafi').rpc('hiring.interview.send', id, { ...INVITE, at: '' })
  const { items } = await admin.rpc('people.offboard.start', rafi, '2026-12-01', '')
  expect(items).toContainEqual(expect.objectContaining({ key: 'hiring.interviews', count: 1 }))
  await admin.rpc('people.offboard.pass', rafi, 'hiring.interviews', lipi)
  expect(JSON.stringify(await company.as('lipi').rpc('notify.list'))).toContain('still to be agreed')
  await company.as('nila').rpc('hiring.decide', id, 'reject', {})
  expect(await outcome(company.as('lipi').rpc('hiring.app.get', id))).toBe('notfound')
})

// The host leaves in each case, so `gone` names only those who leave besides him. The wish goes to
// the manager first, then to a remaining reviewer, then to whoever runs hiring.
test.each([
  ['the hiring manager', [], 'nila'],
  ['a reviewer, where the manager left as well', ['nila'], 'tanvir'],
  ['whoever runs hiring, where nobody of the job is left', ['nila', 'tanvir'], 'farhana'],
] as const)('an applicant’s wish for another time reaches %s', async (_whom, gone, hears) => {
  const { job, rina, id, wanted } = await withApplicant()
  const { rafi, tanvir } = company.ids
  // The second reviewer is the one left to hear of it in the middle case, and is among those gone
  // in the last.
  await company
    .as('ayesha')
    .rpc('hiring.job.save', { id: job.id, title: job.title, reviewers: [rafi, tanvir] })
  await company.as('rafi').rpc('hiring.interview.send', id, { ...INVITE, at: '' })
  const call = await company.as('rafi').rpc('hiring.call.save', wanted)
  // They leave only after the invitation and the call are out, as the host has to send both
  // himself.
  for (const one of ['rafi', ...gone] as const) leaves(company.ids[one])
  const uid = (await rina.rpc('cand.me')).apps[0]?.id ?? ''
  await rina.rpc('cand.interview.wish', uid, 'After 5 pm')
  await rina.rpc('cand.call.rsvp', call.id, 'reschedule', 'After 5 pm')
  const told = (await company.as(hears).rpc('notify.list')).items.map(({ text }) => text)
  // One for the invitation without a time and one for the booked call: both were asked to move,
  // and each tells the same person.
  expect(told.filter(text => text.includes('Rina Akter asks for another time'))).toHaveLength(2)
})

test('a job whose hiring manager is gone asks for another one, and its applicants are heard of', async () => {
  const { job } = await withApplicant()
  const owner = company.as('ayesha')
  await owner.rpc('hiring.job.save', { id: job.id, title: job.title, reviewers: [] })
  const minded = async () => (await owner.rpc('hiring.overview', { days: 7 })).attention
  // Nothing needs attention while the manager is there, so the entry that follows comes from the
  // manager's leaving alone.
  expect(await minded()).toEqual([])
  leaves(company.ids.nila)
  expect(await minded()).toMatchObject([{ jobId: job.id, reason: expect.stringContaining('hiring manager') }])
  expect((await owner.rpc('hiring.job.get', job.id)).managerId).toBe('')
  await applied(company, job.slug, { email: 'zara@mail.test', name: 'Zara Khan' })
  expect(JSON.stringify(await owner.rpc('notify.list'))).toContain('Zara Khan applied for')

  // those who applied in time still wait
  await owner.rpc('hiring.job.close', job.id)
  // Closing stops new applications, but the ones that came in are undecided and still need a
  // manager, so the job stays on the list until one is named.
  expect(await minded()).toMatchObject([{ jobId: job.id }])
  await owner.rpc('hiring.job.save', { id: job.id, title: job.title, managerId: company.ids.ayesha })
  expect(await minded()).toEqual([])
})

test('a call whose panel has left is held by the hiring manager, or by whoever books it', async () => {
  const { wanted } = await withApplicant()
  const { nila, rafi, farhana, lipi } = company.ids
  // Books another call with the wanted panel and gives back the ids that were really kept, which
  // may differ from those asked for.
  const panelOf = async (panel: string[]) =>
    (await company.as('farhana').rpc('hiring.call.save', { ...wanted, panel })).panel.map(({ id }) => id)
  leaves(rafi)
  // Those who left drop out and the rest stay. With nobody left over, the manager steps in; once
  // the manager is gone too, it is whoever books, here the admin.
  expect(await panelOf([rafi, lipi])).toEqual([lipi])
  expect(await panelOf([rafi])).toEqual([nila])
  leaves(nila)
  expect(await panelOf([rafi])).toEqual([farhana])
})

test('whoever takes over a job sits on the panels of its calls', async () => {
  const { job } = await withApplicant()
  const { nila, rafi, tanvir } = company.ids
  const admin = company.as('farhana')
  // Both sit on the panel, so that the hand-over can be seen to replace one of them and leave the
  // other.
  const steps = job.steps.map(step => ({ ...step, panel: [nila, rafi] }))
  await admin.rpc('hiring.job.save', { id: job.id, title: job.title, steps })
  await admin.rpc('people.offboard.start', nila, '2026-12-01', '')
  await admin.rpc('people.offboard.pass', nila, 'hiring.jobs', tanvir)
  // The new manager stands in the old one's place, and the reviewer keeps his own.
  expect((await admin.rpc('hiring.job.get', job.id)).steps).toMatchObject([{ panel: [tanvir, rafi] }])
  expect((await company.as('tanvir').rpc('notify.list')).items).toContainEqual(
    expect.objectContaining({ text: 'You are now the hiring manager for Sales Executive' }),
  )
})
