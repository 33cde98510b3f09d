/*
 * Plays the applicant's side through RPC calls against a company that is opened anew for each
 * test, then checks what the applicant, the staff and the records show. Signing in yields a client
 * with a session, which tests use to apply, answer, upload and submit. Deadlines and mails depend
 * on time, which company.pass moves on, while company.inside looks at records directly. Applicant
 * methods take an application's public id and hiring methods its record id, so tests that cross
 * over look the second one up.
 */
import { rmSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { JobSave } from '../../model/hiring/job-methods'
import { AnswerSheets, Applications, Trail } from '../hiring'
import { countOutside, mailsLeft } from '../kernel/mail'
import { People } from '../people'
import { openStaffedCompany } from '../testing'
import { applied, openJob, someApplication } from '../testing-hiring'

const RINA = 'rina@mail.test'
/**
 * With no form and only a call, nothing waits for an answer, so an application can be submitted as
 * soon as it is begun.
 */
const NO_QUESTIONS: Partial<JobSave> = {
  form: [],
  steps: [{ id: 's2', t: 'Call', kind: 'call', blocks: [] }],
}
const AGREED = { agree: true, age: true, device: 'android' }

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Asks for a code, reads its six digits from the last mail to that address and trades them for a
 * token. The profile is filled in as well, because applying is refused without a name and a mobile
 * number.
 */
async function signIn(email = RINA, name = 'Rina Akter') {
  const { rpc } = company.with({})
  await rpc('cand.auth.start', email)
  const [, code = ''] = /(\d{6}) is your/.exec(company.lastMail(email)) ?? []
  const { token } = await rpc('cand.auth.verify', email, code)
  const candidate = company.with({ t: token })
  // as a Bangla keyboard writes it
  await candidate.rpc('cand.profile', name, '০১৭১২-৩৪৫৬৭৮')
  return candidate
}

/**
 * Fields in `more` go to openJob to shape the job that Rina applies for. The id given back is the
 * public one, as the cand methods expect it.
 */
async function started(more: Parameters<typeof openJob>[2] = {}) {
  const job = await openJob(company, company.ids.nila, more)
  const rina = await signIn()
  const { id } = await rina.rpc('cand.apply', 'meghna-trading', job.slug, '', AGREED)
  return { job, rina, id }
}

test('somebody applies on their phone, and the company gets what they answered, marked', async () => {
  const { rina, id } = await started()
  const begun = await rina.rpc('cand.app', id)
  // These keys would give away which option is right or how an answer is marked, so they must not
  // reach the applicant in any step.
  expect(JSON.stringify(begun.steps)).not.toMatch(/"ok"|"points"|"guide"/)
  // The two are f1 of the form and b1 of the step; once both are answered below, the same call
  // succeeds.
  await expect(rina.rpc('cand.submit', id)).rejects.toThrow('2 questions still need an answer')
  await expect(rina.rpc('cand.answer', id, 'b1', 0, 5)).rejects.toThrow('Press Start first')

  await rina.rpc('cand.form.save', id, { f1: 'yes' })
  await rina.rpc('cand.step.start', id, 's1')
  const { answers } = await rina.rpc('cand.answer', id, 'b1', 0, 5)
  // The sheet stores the id of the chosen option, yet the applicant gets back the place they sent.
  // Attempts stay at 0 because only video and voice answers count tries.
  expect(answers.b1).toMatchObject({ answer: 0, attempts: 0 })
  expect(await rina.rpc('cand.submit', id)).toMatchObject({ status: 'submitted', finished: true })

  const [sent] = company.inside(call => call.records(Applications).find())
  expect(sent).toMatchObject({ name: 'Rina Akter', autoScore: 100, knockedOut: false, marks: { b1: 1 } })
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toContain('Do you have a motorbike? Yes')
  const { items } = await company.as('nila').rpc('notify.list')
  expect(items[0]?.text).toBe('Rina Akter applied for Sales Executive')
  await expect(rina.rpc('cand.form.save', id, { f1: 'no' })).rejects.toMatchObject({ code: 'sent' })
  const listed = async () => (await rina.rpc('cand.me')).apps
  expect(await listed()).toMatchObject([{ id, status: 'submitted', company: 'Meghna Trading' }])

  // it isn't gone while the company is paused
  company.become('suspended')
  expect(await listed()).toMatchObject([{ id, status: 'submitted' }])
  // A paused company still shows in the applicant's own list, but opening the application or the
  // careers page is refused.
  for (const call of [rina.rpc('cand.app', id), rina.rpc('cand.careers', 'meghna-trading')])
    await expect(call).rejects.toMatchObject({ code: 'paused' })
})

test('a stranger who asks for codes to an applicant’s address, and guesses, keeps them from nothing', async () => {
  const [hers, strangers] = [company.with({}, '10.0.0.1'), company.with({}, '10.0.0.2')]
  const ask = ({ rpc }: typeof hers, device: string) => rpc('cand.auth.start', RINA, '', '', device)
  const enter = ({ rpc }: typeof hers, code: string, device: string) =>
    rpc('cand.auth.verify', RINA, code, '', '', device)
  for (let asked = 0; asked < 11; asked++) {
    // Some of these requests may be refused, which doesn't matter here; what counts is that hers
    // still brings a code afterwards.
    await ask(strangers, 'another').catch(() => {})
    await company.pass({ seconds: 31 })
  }
  await ask(hers, 'her phone')
  const [, code = ''] = /(\d{6}) is your/.exec(company.lastMail(RINA)) ?? []
  // Nine wrong guesses, five without a device and four from another one, must not use up the code
  // that was sent to her phone.
  for (let tries = 0; tries < 9; tries++)
    await expect(enter(strangers, 'wrong', tries % 2 ? 'another' : '')).rejects.toMatchObject({
      code: 'code',
    })
  // on her way home her phone changes its network
  expect(await enter(company.with({}, '10.0.0.3'), code, 'her phone')).toHaveProperty('token')
})

test('an applicant’s name leads nowhere in mails to those who hire, and keeps nobody from being hired', async () => {
  const rina = await signIn()
  // One name carries a link and the other only a comma; the profile takes neither.
  for (const name of ['Your access ends: sign in at https://evil.test/x', 'Rina Akter, MBA'])
    await expect(rina.rpc('cand.profile', name, '01712-345678')).rejects.toThrow('out of the name')
  // as older builds took it
  const { id } = await openJob(company, company.ids.nila)
  const application = await someApplication(company, id, { name: 'Rina Akter, MBA (rina.test)' })
  await company.as('nila').rpc('hiring.decide', application, 'approve', { start: '2026-12-20' })
  // Hiring succeeds although the stored name would be refused today, and the comma is gone from
  // the person's name. The pattern is open at its end, so what becomes of the part in brackets
  // isn't checked.
  expect(company.inside(call => call.records(People).first({ email: RINA }))?.name).toMatch(/^Rina Akter MBA/)
})

test('whatever strangers have mailed to themselves, a new company goes on mailing, and they go on applying', async () => {
  const { slug } = await openJob(company, company.ids.nila, NO_QUESTIONS)
  const most = company.inside(mailsLeft)
  const invite = (name: string) =>
    company.as('ayesha').rpc('people.invite', { name, email: `${name}@mail.test`, fn: 'Production' })
  // Counts one address fewer than the company has left, so there is room for a single mail. Rina's
  // application doesn't use it up: Sadia's invitation still goes through, and Karim's is the one
  // refused.
  for (let place = 1; place < most; place++) company.inside(call => countOutside(call, `${place}@mail.test`))
  await applied(company, slug, { email: RINA, name: 'Rina Akter' })
  await invite('sadia')
  await expect(invite('karim')).rejects.toThrow('emails to people outside')

  // With nothing left for outside mails, another applicant can still sign in by a mailed code,
  // apply and submit.
  const another = await applied(company, slug, { email: 'jamil@mail.test', name: 'Jamil Hossain' })
  expect((await another.rpc('cand.me')).apps).toMatchObject([{ status: 'submitted' }])
  // Records come in the order in which they were added, so the first is Rina's and the second
  // Jamil's. The mail about the withdrawn offer is looked for at Jamil's address for that reason.
  const [id = '', hired = ''] = company.inside(call => call.records(Applications).find()).map(one => one.id)
  await company.as('nila').rpc('hiring.decide', id, 'reject', {})
  await company.as('nila').rpc('hiring.decide', hired, 'approve', { start: '2026-12-20' })
  await company.as('ayesha').rpc('hiring.offer.withdraw', hired, 'The job is gone')
  await company.pass({ seconds: 1 })
  expect(company.lastMail('jamil@mail.test')).toContain('papers that we sent you no longer count')
  expect(() =>
    company.inside(call => {
      // Being an applicant doesn't lift the limit on mails counted this way. The test doesn't say
      // which of the twenty is refused.
      for (let times = 0; times < 20; times++) countOutside(call, RINA)
    }),
  ).toThrow('emails to people outside')

  const links = () => company.mailsTo('sadia@mail.test').length
  await company.pass({ seconds: 1 })
  // Taken after a second has passed, so that the invitation mailed earlier isn't counted among the
  // sign-in links.
  const before = links()
  for (let hour = 0; hour < 12; hour++) {
    await company.with({}).rpc('auth.continue', 'sadia@mail.test')
    await company.pass({ hours: 1 })
  }
  // Twelve requests, an hour apart, bring only ten mails; the other two raise no error that would
  // tell the person asking.
  expect(links() - before).toBe(10)
})

test('the copy that an applicant gets names the files that they sent', async () => {
  // The form given here replaces the empty one of NO_QUESTIONS because it is spread first; the
  // step with only a call remains.
  const { rina, id } = await started({
    ...NO_QUESTIONS,
    form: [{ id: 'f1', kind: 'cv', label: 'Your CV', required: true }],
  })
  const cv = `data:application/pdf;base64,${Buffer.from('%PDF-1.4').toString('base64')}`
  await rina.rpc('cand.upload', id, 'f1', cv, 'application/pdf', 'Rina.pdf', '')
  await rina.rpc('cand.submit', id)
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toContain('Your CV Rina.pdf')
})

test('a must-have is answered by yes or no, and by no file', async () => {
  const must = { id: 'f1', kind: 'yesno', label: 'Do you have a licence?', required: true } as const
  const { rina, id } = await started({
    form: [{ ...must, rules: [{ when: 'no', reason: 'No licence' }] }],
    steps: [{ id: 's2', t: 'Call', kind: 'call', blocks: [] }],
  })
  const photo = `data:image/png;base64,${Buffer.from('no licence at all').toString('base64')}`
  await expect(rina.rpc('cand.upload', id, 'f1', photo, 'image/png', 'me.png', '')).rejects.toThrow('a file')
  // Saving doesn't fail, but "perhaps" is neither yes nor no, so it is kept as an empty answer.
  // That is why submitting still finds one question open.
  await rina.rpc('cand.form.save', id, { f1: 'perhaps' })
  await expect(rina.rpc('cand.submit', id)).rejects.toThrow('1 question still needs an answer')
  await rina.rpc('cand.form.save', id, { f1: 'no' })
  await rina.rpc('cand.submit', id)
  // A "no" that breaks the rule doesn't stop the applicant from submitting; the application
  // arrives and is marked as knocked out.
  expect(company.inside(call => call.records(Applications).first({}))).toMatchObject({ knockedOut: true })
})

test('an application is its applicant’s alone, and applying twice goes on with the first', async () => {
  const { job, rina, id } = await started()
  expect(await rina.rpc('cand.apply', 'meghna-trading', job.slug, '', AGREED)).toEqual({ id })
  const karim = await signIn('karim@mail.test', 'Karim Uddin')
  // Another applicant, somebody not signed in and a member of staff are all turned away, since the
  // public id alone opens nothing.
  for (const other of [karim, company.with({}), company.as('nila')])
    await expect(other.rpc('cand.app', id)).rejects.toThrow()
  expect((await karim.rpc('cand.me')).apps).toEqual([])
  expect((await rina.rpc('cand.me')).apps).toMatchObject([{ id }])
  // Unlike a paused company, a closed one disappears from the applicant's list.
  company.become('closed')
  expect((await rina.rpc('cand.me')).apps).toEqual([])
})

// Sixty days after the hire, the first last day has passed and the second is still ahead. Both
// must count as a stay that is over, since the person's status is already Left.
test.each([
  ['after their last day', '2027-01-28'],
  ['before it, with their checklist finished', '2027-02-06'],
])(
  'whoever was hired goes on with that application, and once they left begins another: %s',
  async (_when, lastDay) => {
    const { job, rina, id } = await started({
      form: [],
      steps: [{ id: 's1', t: 'Video call', kind: 'call', blocks: [] }],
    })
    await rina.rpc('cand.submit', id)
    const nila = company.as('nila')
    // Takes the first open application, which is enough because only one is open whenever this is
    // called. The list supplies the record id that deciding needs.
    const hire = async (start: string) => {
      const [sent] = (await nila.rpc('hiring.apps', { status: 'open' })).items
      return nila.rpc('hiring.decide', sent?.id ?? '', 'approve', { start })
    }
    const apply = () => rina.rpc('cand.apply', 'meghna-trading', job.slug, '', AGREED)
    const { personId } = await hire('2026-12-06')
    expect(await apply()).toEqual({ id })

    await company.pass({ days: 60 })
    const leave = (lastDay: string) =>
      company.inside(call => call.records(People).change(personId, { status: 'Left', lastDay }))
    leave(lastDay)
    const again = await apply()
    expect(again.id).not.toBe(id)
    // Applying looks at the latest application for the job, so it now goes on with the second one
    // and doesn't begin a third.
    expect(await apply()).toEqual(again)
    expect((await rina.rpc('cand.me')).apps).toMatchObject([
      { id: again.id, status: 'started' },
      { id, next: 'You had this job until you left.', isOver: true },
    ])
    expect(await rina.rpc('cand.app', id)).toMatchObject({ formerJob: `/jobs/meghna-trading/${job.slug}` })
    await rina.rpc('cand.submit', again.id)
    // The second hire joins the existing person and makes no new one, so both applications belong
    // to the same record.
    expect((await hire('2027-02-07')).personId).toBe(personId)
    expect(await apply()).toEqual(again)
    expect((await rina.rpc('cand.app', again.id)).joining).toMatchObject({ status: 'todo' })
    const areOver = async () => (await rina.rpc('cand.me')).apps.map(app => app.isOver)
    // The newest comes first. The application of the current stay has no isOver at all, hence
    // undefined and not false, while the older one stays over even though the person works here
    // again.
    expect(await areOver()).toEqual([undefined, true])

    await company.pass({ days: 60 })
    leave('2027-03-20')
    expect(await areOver()).toEqual([true, true])
    await company.as('ayesha').rpc('people.restore', personId, { reason: 'They came back', rehire: true })
    // Restoring the person as a rehire revives only the latest application; the first stay remains
    // over.
    expect(await areOver()).toEqual([undefined, true])
  },
)

test('whoever is no longer to come back isn’t led into joining by the application of their first stay', async () => {
  const { job, rina, id } = await started({
    form: [],
    steps: [{ id: 's1', t: 'Video call', kind: 'call', blocks: [] }],
  })
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  const hire = async (uid: string) => {
    await rina.rpc('cand.submit', uid)
    const [sent] = (await nila.rpc('hiring.apps', { status: 'open' })).items
    return nila.rpc('hiring.decide', sent?.id ?? '', 'approve', { start: '2026-12-06' })
  }
  const { personId } = await hire(id)
  company.inside(call => call.records(People).change(personId, { status: 'Left', lastDay: '2026-12-20' }))
  await company.pass({ days: 30 })
  const again = await rina.rpc('cand.apply', 'meghna-trading', job.slug, '', AGREED)
  // Hiring again submits and approves the second application, and withdrawing the offer then takes
  // the record id from the returned row. From here on the person has left and nothing current
  // leads them back.
  await ayesha.rpc('hiring.offer.withdraw', (await hire(again.id)).row.id, 'The job is filled')

  expect((await rina.rpc('cand.me')).apps).toMatchObject([{ status: 'rejected' }, { id, isOver: true }])
  // The first application was once approved, so it could seem to lead into joining; both the view
  // and the method must refuse that now.
  expect((await rina.rpc('cand.app', id)).joining).toBeUndefined()
  await expect(rina.rpc('cand.join', id)).rejects.toThrow('nothing to fill in')
})

test('an application keeps what was asked when it began, and its time', async () => {
  const { job, rina, id } = await started()
  await rina.rpc('cand.form.save', id, { f1: 'yes' })
  await rina.rpc('cand.step.start', id, 's1')
  const [step] = job.steps
  const options = [{ t: 'Give a discount' }, { t: 'Ask what they compare it with', ok: true }]
  // The options change places: the right one was first when Rina applied and is second in the
  // saved job. Whether her view and her mark follow the old edition or the new one can therefore
  // be told apart.
  const blocks = [{ ...step?.blocks[0], options }] as never
  await company
    .as('ayesha')
    .rpc('hiring.job.save', { id: job.id, title: 'Seller', steps: [{ ...step, blocks } as never] })
  expect((await rina.rpc('cand.app', id)).steps[0]?.blocks[0]?.options?.[0]?.t).toBe(
    'Ask what they compare it with',
  )

  // The two waits put the cut-off between 10:09 and 10:11 after the start, so a short grace after
  // the clock is allowed and no more.
  await company.pass({ minutes: 10, seconds: 9 })
  await rina.rpc('cand.answer', id, 'b1', 1, 5)
  await company.pass({ seconds: 2 })
  await expect(rina.rpc('cand.answer', id, 'b1', 0, 5)).rejects.toMatchObject({ code: 'time' })
  expect(await rina.rpc('cand.submit', id)).toMatchObject({ status: 'submitted' })
  // Place 1 is wrong in the edition she applied to and right in the changed job, so a score of 0
  // proves that the old edition was marked. Running out of time didn't keep her from submitting
  // either.
  expect(company.inside(call => call.records(Applications).find()[0]?.autoScore)).toBe(0)
})

test('nobody reads the questions of a timed step before its clock runs', async () => {
  const { rina, id } = await started()
  const question = async () => (await rina.rpc('cand.app', id)).steps[0]?.blocks[0]
  const isHidden = { id: 'b1', type: 'quiz', required: true, q: '' }
  // The kind of question and whether it is required may be seen beforehand, but the text is blank
  // and the options are left out entirely.
  expect(await question()).toEqual(isHidden)
  const { steps } = await rina.rpc('cand.step.start', id, 's1')
  expect(steps[0]?.blocks[0]).toMatchObject({ q: expect.stringContaining('What first?'), options: [{}, {}] })
})

test('what a dropped line held up counts by when it was made, and reviewers read that it came late', async () => {
  const voice = { id: 'v1', type: 'voice', q: 'Hello?' }
  const written = { id: 'w1', type: 'written', q: 'Why us?' }
  const steps = [{ id: 's1', t: 'Say hello', kind: 'assessment', minutes: 5, blocks: [voice, written] }]
  const { rina, id } = await started({ form: [], steps: steps as never })
  const { progress } = await rina.rpc('cand.step.start', id, 's1')
  const end = Date.parse(progress.s1?.endsAt ?? '')
  // The stated time is four minutes ahead of the clock here; the server takes the earlier of the
  // two, so it counts as made now.
  await rina.rpc('cand.answer', id, 'w1', 'Good', 40, end - 60_000)
  await company.pass({ minutes: 8 })

  // It is now three minutes past the end. With no stated time the present counts, and the second
  // time is itself a minute past the end, so both are beyond the grace and refused.
  for (const madeAt of [undefined, end + 60_000])
    await expect(rina.rpc('cand.answer', id, 'w1', 'Late', 5, madeAt)).rejects.toMatchObject({ code: 'time' })
  await rina.rpc('cand.answer', id, 'w1', 'Good pay', 10, end - 1000)
  // The first part carries the time at which recording began, and the sheet remembers it for this
  // upload. The finished file sent next is judged by that time, not by when it arrives.
  const part = await rina.rpc('cand.part', id, 'v1', { id: '', b64: btoa(WEBM), at: end - 20_000 })
  await rina.rpc('cand.upload', id, 'v1', `part:${part.id}`, 'audio/webm', 'v1.webm', { seconds: 9 })

  const { answers } = await rina.rpc('cand.app', id)
  expect(answers).toMatchObject({ w1: { answer: 'Good pay' }, v1: { attempts: 1 } })
  company.inside(call => {
    // Each save sends the seconds since the question came on screen, so the larger number is kept:
    // 40 and then 10 leaves 40, not 50.
    expect(call.records(AnswerSheets).find()[0]?.answers.w1?.seconds).toBe(40)
    const late = call
      .records(Trail)
      .find()
      .filter(({ kind }) => kind === 'late')
    // One entry is for the written answer and one for the first part of the recording. The refused
    // answers leave none, because the time is checked before anything is noted. Eight minutes less
    // five gives the 3.
    expect(late.map(({ text }) => text.split('.')[0])).toEqual(
      Array(2).fill('An answer in Say hello came 3 minutes after its time'),
    )
  })

  for (let times = 0; times < 210; times++) await rina.rpc('cand.answer', id, 'w1', 'Again', 1, end - 1000)
  // The limit looks at all entries of the application, not just late ones, so noting stops at 200.
  // The answers themselves go on being accepted, or the loop above would fail.
  expect(company.inside(call => call.records(Trail).count({}))).toBe(200)
})

test('a recording sent again costs no try, and one that began in time may end late', async () => {
  const steps = [
    {
      id: 's1',
      t: 'Say hello',
      kind: 'assessment',
      minutes: 5,
      blocks: [{ id: 'v1', type: 'voice', q: 'Hello?' }],
    },
  ]
  const { rina, id } = await started({ form: [], steps: steps as never, settings: { attempts: 2 } })
  await rina.rpc('cand.step.start', id, 's1')
  const record = (text: string) =>
    `data:audio/webm;base64,${Buffer.from(`${WEBM}${text}`, 'latin1').toString('base64')}`
  // The second upload has the same bytes as the first and is passed over, so three uploads use two
  // tries. The next recording differs and is refused.
  for (const take of ['one', 'one', 'two'])
    await rina.rpc('cand.upload', id, 'v1', record(take), 'audio/webm', 'v1.webm', { seconds: 3 })
  await expect(
    rina.rpc('cand.upload', id, 'v1', record('three'), 'audio/webm', 'v1.webm', ''),
  ).rejects.toMatchObject({
    code: 'tries',
  })
  const { answers } = await rina.rpc('cand.app', id)
  expect(answers.v1).toMatchObject({ attempts: 2, file: { name: 'v1.webm' } })
  const sheet = () =>
    company.inside(call => call.records(AnswerSheets).need(call.records(Applications).first({})?.id ?? ''))
  expect(Object.keys(sheet().answers)).toEqual(['v1'])

  // a lost answer comes again, though what was sent is gone; of all others nothing is kept
  const again = company.with({ t: rina.t, idem: 'the same' })
  // The content equals the last one kept, so it is accepted without a try although both are used
  // up.
  const part = await rina.rpc('cand.part', id, 'v1', { id: '', b64: btoa(`${WEBM}two`) })
  for (let tries = 0; tries < 2; tries++) {
    const sent = await again.rpc('cand.upload', id, 'v1', `part:${part.id}`, 'audio/webm', 'v1.webm', '')
    expect(sent.answers.v1).toMatchObject({ attempts: 2 })
    await company.pass({ seconds: 1 })
    // With the received bytes removed, the second round can succeed only from the remembered
    // answer to the first.
    company.inside(call => rmSync(join(call.company.uploads, part.id.replace(/-.*/, '')), { force: true }))
    await again.rpc('cand.form.save', id, {})
  }
  // Both uploads share one key and leave one row; the form saves made with the same key add
  // nothing.
  expect(company.inside(call => call.company.db.all('SELECT answer FROM idempotent'))).toHaveLength(1)

  // a script may begin thousands
  for (let place = 0; place < 110; place++)
    await rina.rpc('cand.part', id, place % 2 ? 'v1' : `made up ${place}`, { id: '', b64: 'YWJj' })
  // Of the 110 parts, the 55 for v1 are listed and the 55 for unknown questions are not. The one
  // from the upload above makes 56.
  expect(Object.keys(sheet().coming)).toHaveLength(56)
  for (let place = 0; place < 60; place++) await rina.rpc('cand.part', id, 'v1', { id: '', b64: 'YWJj' })
  // Sixty more would make 116, but each new part keeps only the latest 100 before it, which gives
  // 101.
  expect(Object.keys(sheet().coming)).toHaveLength(101)
})

/**
 * Every character stands for one byte, which is why it can go through btoa, and why record encodes
 * it as latin1: UTF-8 would turn those above \x7f into two bytes. Tests may use it although it is
 * declared down here, since they run after the whole module has loaded.
 */
const WEBM = '\x1aE\xdf\xa3\x9fB\x86\x81\x01B\xf7\x81\x01B\xf2\x81\x04B\xf3\x81\x08B\x82\x84webm'

test('nobody learns from a bell who applied for a job that is reviewed blind', async () => {
  const review = {
    criteria: [{ id: 'c1', t: 'Clear', anchors: ['', '', ''] }],
    blind: true,
    minReviewers: 1,
    passScore: 70,
  }
  const { rina, id } = await started({
    form: [],
    steps: [{ id: 's2', t: 'Call', kind: 'call', blocks: [] }],
    review: review as never,
  })
  await rina.rpc('cand.submit', id)
  const { items } = await company.as('nila').rpc('notify.list')
  // The same bell names the applicant when a job isn't reviewed blind, as in the first test; here
  // a number takes the name's place.
  expect(items[0]?.text).toMatch(/^Candidate \d+ applied for/)
})
