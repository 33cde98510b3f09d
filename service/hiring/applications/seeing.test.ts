/*
 * Checks through the RPC methods what each colleague gets to see of applications, and when. The
 * tests cover blind reviews, the badges of waiting work, who may reopen a decision, hidden scores
 * of colleagues, and the filters of lists. Each test opens a staffed company of its own, adds jobs
 * and applications to it, and then asks the same things as different people. In most of them nila
 * manages the job, rafi reviews it and ayesha is the owner.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ApplicationsAsked } from '../../../model/hiring/application-methods'
import type { JobSave } from '../../../model/hiring/job-methods'
import { People } from '../../people'
import { openStaffedCompany, outcome } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'

/**
 * With a single criterion the total is the score times 20, which makes the averages below easy to
 * follow: 1 gives 20, 5 gives 100.
 */
const REVIEW = {
  criteria: [{ id: 'c1', t: 'Clear', anchors: ['', '', ''] as [string, string, string] }],
  ...{ blind: false, minReviewers: 1, passScore: 70 },
}

/**
 * Opened anew before each test, so decisions and changed roles don't carry over into the next.
 */
let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

const jobOf = (more: Partial<JobSave> = {}) =>
  openJob(company, company.ids.nila, { reviewers: [company.ids.rafi], review: REVIEW, ...more })
/**
 * Keeps the order of the list, since many tests are about order as much as about what is found.
 */
const idsOf = async (who: string, asked: ApplicationsAsked) =>
  (await company.as(who).rpc('hiring.apps', asked)).items.map(({ id }) => id)

test('until a decision nothing says who a blind candidate is: no row, search, order, file or answer', async () => {
  // Each field is withheld for another reason: cv is marked blind, a phone number tells who
  // somebody is, and pay is for HR only. Only why may reach a reviewer.
  const form: JobSave['form'] = [
    { id: 'cv', kind: 'text', label: 'School', required: false, blind: true },
    { id: 'p', kind: 'phone', label: 'Other phone', required: false },
    { id: 'pay', kind: 'number', label: 'Pay wanted', required: false, hrOnly: true },
    { id: 'why', kind: 'long', label: 'Why us?', required: false },
  ]
  const job = await jobOf({ form, review: { ...REVIEW, blind: true } })
  const values = { cv: 'Zinnia School', p: '01799999999', pay: '30000', why: 'I like people' }
  // Zara comes first and Anika second, the reverse of their names, so an order by name would show.
  const zara = await someApplication(company, job.id, { name: 'Zara Khan', values })
  const anika = await someApplication(company, job.id, { name: 'Anika Das', email: 'a@mail.test' })
  for (const who of ['nila', 'rafi', 'ayesha']) {
    const { rpc } = company.as(who)
    // The CSV is decoded before the search, as a name inside base64 text would go unnoticed.
    const answers = [
      await rpc('hiring.apps', {}),
      await rpc('hiring.app.get', zara),
      Buffer.from((await rpc('hiring.apps.file', {}, 'csv')).b64, 'base64').toString(),
    ]
    expect(JSON.stringify(answers)).not.toMatch(/Zara|Zinnia|01799999999|01712-345678|rina@mail/)
    // A search that finds somebody gives them away as much as a row does, even if the row shows no
    // name.
    for (const q of ['Zara', '01712345678', 'rina@mail.test']) expect(await idsOf(who, { q })).toEqual([])
    // The neutral label can still be searched, so reviewers have a way to find a blind candidate
    // again.
    expect(await idsOf(who, { q: `Candidate ${zara}` })).toEqual([zara])
    // in the order in which they came, not by name
    expect(await idsOf(who, { sort: 'name', up: true })).toEqual([zara, anika])
  }
  expect((await company.as('rafi').rpc('hiring.app.get', zara)).form).toEqual({ why: 'I like people' })
  // The manager sees the pay wanted although the review is still blind: hrOnly and blind are
  // separate limits.
  expect((await company.as('nila').rpc('hiring.app.get', zara)).form).toMatchObject({ pay: '30000' })

  // Any decision lifts the blindness, even one that the applicant isn't told of.
  const { row } = await company.as('nila').rpc('hiring.decide', zara, 'reject', { silent: true })
  expect(row).toMatchObject({ blind: false, name: 'Zara Khan' })
  expect(await idsOf('rafi', { q: 'Zara' })).toEqual([zara])
  // Ayesha neither manages this job nor took the decision, so she may reopen it. That makes it
  // blind again, and the search by name which just worked finds nothing.
  await company.as('ayesha').rpc('hiring.reopen', zara, 'By mistake')
  expect(await idsOf('rafi', { q: 'Zara' })).toEqual([])
})

test('an application waits for a reviewer until they scored it, and for its manager until it is decided', async () => {
  const { id: job } = await jobOf()
  const id = await someApplication(company, job, {})
  // The numbers stand for rafi, nila and ayesha in that order. Ayesha stays at 0 throughout, since
  // she neither reviews nor manages this job.
  const badges = () =>
    Promise.all(
      ['rafi', 'nila', 'ayesha'].map(
        async who => (await company.as(who).rpc('badges.summary')).pages['hiring.candidates'],
      ),
    )
  expect(await badges()).toEqual([1, 1, 0])
  await company.as('rafi').rpc('hiring.review.save', id, { c1: 4 }, 'yes', '', '')
  // Scoring clears the badge of the reviewer alone; the manager still has to decide.
  expect(await badges()).toEqual([0, 1, 0])
  await company.as('nila').rpc('hiring.decide', id, 'reject', { silent: true })
  expect(await badges()).toEqual([0, 0, 0])
})

test('whoever learned by a decision who a blind candidate is can’t take it back themselves', async () => {
  const job = await jobOf({ review: { ...REVIEW, blind: true } })
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  // Three ways to reach a decision, each of which shows nila the name. As manager of the job she
  // is refused in all of them, whoever is noted as having decided.
  const ways: [string, (id: string) => Promise<unknown>][] = [
    ['turned down in silence', id => nila.rpc('hiring.decide', id, 'reject', { silent: true })],
    ['turned down with others', id => nila.rpc('hiring.bulkReject', [id], '', '')],
    [
      'hired, and the offer withdrawn',
      async id => {
        await nila.rpc('hiring.decide', id, 'approve', { start: '2027-01-03' })
        await ayesha.rpc('hiring.offer.withdraw', id, 'They said no')
      },
    ],
  ]
  for (const [way, decide] of ways) {
    // The lengths of the three texts are 22, 23 and 30, so each way gets an applicant with an
    // address of their own.
    const id = await someApplication(company, job.id, { email: `${way.length}@mail.test` })
    await decide(id)
    // The way is compared along with the result, so that a failure tells which of them broke.
    expect([way, (await nila.rpc('hiring.app.get', id)).othersReopen]).toEqual([
      way,
      expect.stringContaining('Ask '),
    ])
    await expect(nila.rpc('hiring.reopen', id, 'By mistake')).rejects.toThrow('you know by now who it is')
  }
  // nor once somebody else manages the job
  const { farhana } = company.ids
  // Here the two grounds for refusal come apart: farhana decides and then hands the job to nila,
  // so only the decision itself still bars her.
  const other = await openJob(company, farhana, { review: { ...REVIEW, blind: true } })
  const id = await someApplication(company, other.id, { email: 'zara@mail.test' })
  await company.as('farhana').rpc('hiring.decide', id, 'reject', { silent: true })
  const { title, rev } = await ayesha.rpc('hiring.job.get', other.id)
  await ayesha.rpc('hiring.job.save', { id: other.id, title, rev, managerId: company.ids.nila })
  expect(await outcome(company.as('farhana').rpc('hiring.reopen', id, 'By mistake'))).toBe('forbidden')
})

test('an owner with nobody beside them can still mend a mistake', async () => {
  const job = await openJob(company, company.ids.ayesha, { review: { ...REVIEW, blind: true } })
  const id = await someApplication(company, job.id)
  const ayesha = company.as('ayesha')
  await ayesha.rpc('hiring.decide', id, 'reject', { silent: true })
  // Refused at first, because the company has others who could reopen it.
  await expect(ayesha.rpc('hiring.reopen', id, 'By mistake')).rejects.toThrow('Ask ')
  // Makes everybody but the owner a plain member, which leaves nobody else to ask. The same call
  // then succeeds, and the application is blind once more.
  company.inside(call => {
    for (const { id: other, role } of call.records(People).find())
      if (role !== 'owner') call.records(People).change(other, { role: 'member' })
  })
  expect(await ayesha.rpc('hiring.reopen', id, 'By mistake')).toMatchObject({ row: { blind: true } })
})

test('what colleagues think shows once one has said what one thinks, also in lists', async () => {
  const job = await jobOf()
  // low and high are named after the scores they get below; late gets none, to show where unscored
  // applications end up.
  const [low, high, late] = await Promise.all(
    ['l', 'h', 't'].map(name => someApplication(company, job.id, { email: `${name}@mail.test` })),
  )
  const [rafi, nila] = [company.as('rafi'), company.as('nila')]
  // Only more than 3 points says yes, so of the scores below just the 5 for high does.
  const score = (who: typeof rafi, id = '', points = 0, step = '') =>
    who.rpc('hiring.review.save', id, { c1: points }, points > 3 ? 'yes' : 'no', 'Said so', step)
  await score(rafi, low, 1)
  await score(rafi, high, 5)
  // Nila learns that one colleague has scored, but not what they said.
  expect(await nila.rpc('hiring.app.get', high as string)).toMatchObject({
    ...{ reviews: [], othersHidden: 1, scorers: 1 },
  })
  const rows = await nila.rpc('hiring.apps', { sort: 'review' })
  // All three are null to nila and stand newest first. Were high on top, the order alone would
  // tell her of its score.
  expect(rows.items.map(({ id, reviewScore }) => [id, reviewScore])).toEqual([
    ...[late, high, low].map(id => [id, null]),
  ])
  // Rafi did say yes to high. An empty list keeps the filter from telling nila so before she has
  // scored it herself.
  expect(await idsOf('nila', { reviewer: company.ids.rafi, verdict: 'yes' })).toEqual([])

  // Her 3 counts as 60, and she now sees the 20 that rafi gave; together they bring low to 40.
  expect(await score(nila, low, 3)).toMatchObject({ reviews: [{ total: 20 }], othersHidden: 0 })
  // Low is the only one whose score nila may see, so it leads; the others follow newest first,
  // although high has 100.
  expect(await idsOf('nila', { sort: 'review' })).toEqual([low, late, high])
  // Rafi scored both, so he gets 100 before 40. Late has no score and comes last, or first when
  // the order is turned round.
  expect(await idsOf('rafi', { sort: 'review' })).toEqual([high, low, late])
  expect(await idsOf('rafi', { sort: 'review', up: true })).toEqual([late, low, high])
  const pages = []
  // Pages of one make the cursor cross from scored to unscored applications, where one could
  // easily be skipped or repeated. Put together they must equal the full list above.
  let after: string | undefined
  do {
    const page = await rafi.rpc('hiring.apps', { sort: 'review', limit: 1, after })
    pages.push(...page.items.map(({ id }) => id))
    after = page.next
  } while (after)
  expect(pages).toEqual([high, low, late])

  await expect(score(rafi, low, 0)).rejects.toThrow()
  // This application was sent and is undecided, so what stops the score is that no call of that
  // step has the applicant marked as there.
  await expect(score(rafi, low, 3, 's1')).rejects.toThrow('they came to the call')
  await nila.rpc('hiring.decide', low as string, 'reject', { silent: true })
  await expect(score(rafi, low, 4)).rejects.toThrow('scoring is closed')
})

test('lists are narrowed and counted by all that pages ask', async () => {
  const job = await jobOf()
  const other = await openJob(company, company.ids.ayesha, { title: 'Driver' })
  // The three differ in job, status, score and device, so that each filter below has something to
  // leave out.
  const sent = await someApplication(company, job.id, { autoScore: 59.5 })
  const begun = await someApplication(company, job.id, { email: 'b@mail.test', status: 'started' })
  const held = await someApplication(company, other.id, { email: 'c@mail.test', held: true, device: 'ios' })
  // Each case pairs a filter with the ids it should find, newest first. The score of 59.5 lies
  // between 59 and 60, so a band that ends at 59.99 has to catch it. 1 December 2026 is a Tuesday,
  // day 2 when Sunday is 0.
  const cases: [ApplicationsAsked, (string | undefined)[]][] = [
    [{}, [held, begun, sent]],
    [{ job: job.id }, [begun, sent]],
    [{ status: 'open' }, [held, sent]],
    [{ status: 'submitted', held: false }, [sent]],
    [{ status: 'sent', device: 'ios' }, [held]],
    [{ scoreMin: 40, scoreMax: 59.99 }, [sent]],
    [{ from: '2026-12-01', to: '2026-12-01', dow: 2, hour: 10 }, [held, begun, sent]],
    [{ sentFrom: '2026-12-02' }, []],
    [{ sentTo: '2026-12-01' }, [held, sent]],
    [{ step: 's1' }, [held, sent]],
    [{ q: 'rina' }, [held, begun, sent]],
    [{ q: '01712345678', status: 'started' }, [begun]],
  ]
  for (const [asked, ids] of cases) expect([asked, await idsOf('ayesha', asked)]).toEqual([asked, ids])
  // The held application belongs to ayesha's job, so nila's list leaves it out.
  expect(await idsOf('nila', {})).toEqual([begun, sent])
  expect(await idsOf('lipi', {})).toEqual([])
  // The answer is “notfound” and not “forbidden”, which would confirm that such an application
  // exists.
  expect(await outcome(company.as('nila').rpc('hiring.app.get', held))).toBe('notfound')
  // The total counts both applications, but the stages count one: whoever is still applying has
  // reached none yet.
  expect(await company.as('nila').rpc('hiring.apps.counts', { job: job.id })).toEqual({
    total: 2,
    states: [
      { status: 'started', held: false, count: 1 },
      { status: 'submitted', held: false, count: 1 },
    ],
    stages: [{ stage: 'Form', count: 1 }],
  })
  const pdf = await company.as('nila').rpc('hiring.apps.file', { job: job.id }, 'pdf')
  expect(pdf).toMatchObject({ mime: 'application/pdf' })
})
