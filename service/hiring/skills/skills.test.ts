/*
 * Puts questions about hiring to one staffed company and checks the wording of the answers. A
 * question goes in either as a skill with ready values, through answer, or as a sentence, through
 * runVexo, where the thread of one reply is handed on to make a follow-up. The tests share the
 * company and build on each other: the counts hold because the tests that turn somebody down or
 * add applicants come after those that count. A new test that changes an applicant belongs behind
 * the counts it would alter.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'

/**
 * Set once for all the tests and never put back in between, so a confirmed decision or an added
 * application stays for whatever runs later.
 */
let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { ayesha, rafi, tanvir } = company.ids
  const sales = await openJob(company, ayesha, { reviewers: [rafi] })
  const driver = await openJob(company, tanvir, { title: 'Driver', closesOn: '2026-12-20' })
  await someApplication(company, sales.id, { name: 'Rina Akter', email: 'rina@mail.test', byAuto: 40 })
  // The one applicant here who is given an autoScore: the tests that ask for the best of Sales
  // Executive expect this name and no second row. The value of f1 comes back later as “yes” to the
  // motorbike question.
  await someApplication(company, sales.id, {
    name: 'Mou Dutta',
    email: 'mou@mail.test',
    values: { f1: 'yes' },
    autoScore: 90,
    byAuto: 90,
  })
  // Counts among the 3 who applied but not among the 2 still to review, so the two totals below
  // show whether the status is looked at.
  await someApplication(company, sales.id, {
    name: 'Asif Iqbal',
    email: 'asif@mail.test',
    status: 'rejected',
  })
  await someApplication(company, driver.id, { name: 'Karim Sheikh', email: 'karim@mail.test' })
})
afterAll(() => company.close())

const answer = (who: string, skill: string, values = {}) => trySkill(company, who, skill, values)

test('applicants are told by what became of them, and the best of a job first', async () => {
  const rejected = (await answer('ayesha', 'applicants_standing', { standing: 'rejected' }))?.text
  // Without the m flag, $ is the end of the whole text, and the dot stops at line breaks, so a
  // second row would fail this.
  expect(rejected).toMatch(/^\*\*1 applicant\*\* is turned down:\n.*Asif Iqbal.*, Sales Executive$/)
  const best = (await answer('ayesha', 'job_applicants', { job: 'sales executive' }))?.text
  expect(best).toMatch(/^\*\*3 people\*\* applied for Sales Executive.*\n.*Mou Dutta.*90% in the test/)
  const left = { job: 'sales executive', left: 'to review' }
  const open = (await answer('ayesha', 'job_applicants', left))?.text
  expect(open).toMatch(/^\*\*2 people\*\* still to review for Sales Executive/)
  expect(open).not.toContain('Asif Iqbal')
  const closing = { from: '2026-12-01', to: '2026-12-31', label: 'this month' }
  expect((await answer('ayesha', 'hiring_jobs', { closing }))?.text).toMatch(/^1 job is open:\n.*Driver/)
})

test('whoever needs people hears who may post the job', async () => {
  const { reply } = await runVexo(company, 'rafi', 'need 2 more drivers, can we post the job')
  expect(reply.text).toMatch(/^I posted nothing, as you can’t post jobs here/)
})

test('whoever is to be interviewed may be called by the job alone', async () => {
  const asked = 'set an interview with the driver candidate for sunday 11am'
  // The sentence names the job and no applicant, and the answer asks back with the applicants
  // listed instead of picking the single one.
  const { reply } = await runVexo(company, 'ayesha', asked)
  expect(reply.text).toMatch(/^Whom do you want to invite\?.*Driver.*\n- .*Karim Sheikh/)
})

// These name no applicant and lean on the interviews told just before, in English, Bangla and
// Bangla in Latin letters. “ami shokale thakbo na, 3 tay nao” even gives a reason before it comes
// to the hour.
test.each([
  'move the first one to monday 11am',
  'prothom ta shombar 11 tay nao',
  'cancel the first one',
  "push tomorrow's interview to sunday",
  'ok give her monday 4:30pm then',
  'ওকে তাহলে সোমবার বিকাল সাড়ে ৪টায় দাও',
  'or ta robibar bikal 5 tay koro',
  'ami shokale thakbo na, 3 tay nao',
])('right after the interviews, “%s” says where that is done', async text => {
  const { thread } = await runVexo(company, 'ayesha', 'what interviews are there')
  const { reply } = await runVexo(company, 'ayesha', { thread, text })
  expect(reply.text).toMatch(/^You move or cancel an interview yourself/)
})

test.each(['what did she do before', 'tell me about her experience', 'উনি আগে কোথায় কাজ করতেন'])(
  'after one applicant, “%s” is told from the application',
  async text => {
    const { thread } = await runVexo(company, 'ayesha', "how far is mou dutta's application")
    const { reply } = await runVexo(company, 'ayesha', { thread, text })
    expect(reply.text).toMatch(/^This is what \[Mou Dutta\].*\n- Do you have a motorbike\? “yes”/)
  },
)

// One person has applied for Driver until later tests add more, so this count depends on the place
// of the test in the file.
test('after the open jobs, those who applied for one are named', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'which jobs are open')
  const { reply } = await runVexo(company, 'ayesha', { thread, text: 'and who applied for the driver one?' })
  expect(reply.text).toMatch(/^\*\*1 person\*\* applied for Driver.*\n- \[Karim Sheikh\]/)
})

test('of the applicants just listed, it tells who applied last', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'who applied for sales executive')
  const { reply } = await runVexo(company, 'ayesha', { thread, text: 'who among them applied last' })
  expect(reply.text).toMatch(/^Of those listed, \[(?:Rina Akter|Mou Dutta|Asif Iqbal)\]\S+ applied last/)
  const first = await runVexo(company, 'ayesha', { thread, text: 'and who applied first of them' })
  expect(first.reply.text).toMatch(/^Of those listed, .* applied first/)
})

test.each([
  ['prothom jon re sonibar 11 tay interview er jonno daken', /^Whom do you want to invite\?.*Driver/],
  ['invite the first one for saturday', /^Whom do you want to invite\?.*Driver/],
  ['karim sheikh re robibar interview e daken', /^You invite an applicant .*\n- .*Karim Sheikh/],
])('after the applicants for a job were counted, “%s” says how they are invited', async (text, told) => {
  const { thread } = await runVexo(company, 'ayesha', 'how many applied for driver')
  expect((await runVexo(company, 'ayesha', { thread, text })).reply.text).toMatch(told)
})

// The 4 are the three for Sales Executive, the rejected one among them, and the one for Driver:
// after a list of jobs, “them” is not held to a single job.
test.each([
  ['kotodin dhore khali', /^Open the longest:\n/],
  ['since when are they open?', /^Open the longest:\n/],
  ['which of them came this week', /^\*\*4 people\*\* applied this week/],
  ['তাদের মধ্যে এই সপ্তাহে কারা এসেছে', /^\*\*4 people\*\* applied this week/],
])('right after the open jobs, “%s” is about those', async (text, told) => {
  const { thread } = await runVexo(company, 'ayesha', 'which jobs are open')
  expect((await runVexo(company, 'ayesha', { thread, text })).reply.text).toMatch(told)
})

test('who applied for a job is told for the days that were asked about', async () => {
  // An empty span has to be told with its label, “in January”, or it would read as if nobody had
  // applied at all.
  const asked = { job: 'driver', when: { from: '2026-01-01', to: '2026-01-31', label: 'in January' } }
  expect((await answer('ayesha', 'job_applicants', asked))?.text).toMatch(
    /^Nobody applied for Driver in January/,
  )
})

test.each([
  'open a new vacancy for 2 drivers',
  '2 jon driver er job post khulte chai',
  'need 2 more drivers, can we post the job',
])('“%s” prepares the post, and says that there is one', async text => {
  const { reply, events } = await runVexo(company, 'ayesha', text)
  expect(reply.text).toMatch(/^\[Driver\]\S+ is open already/)
  expect(events).toContainEqual(
    expect.objectContaining({ t: 'confirm', title: 'Begin the job post “Driver”' }),
  )
})

test('“and for driver?” asks the last again, with its other words', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'which applicants were rejected')
  const { reply } = await runVexo(company, 'ayesha', { thread, text: 'and for driver?' })
  // “rejected” is carried over from the first question and just the job is new. The one rejected
  // applicant is for Sales Executive, so the right answer is none.
  expect(reply.text).toMatch(/^No applicant is turned down for Driver/)
})

test.each([
  ['how many applied for sales executive', 'who is the best'],
  ['who applied for sales executive', 'the best one'],
  ['who applied for sales executive', 'sobcheye bhalo ke?'],
  ['how many applied for sales executive', 'sobcheye beshi score kar'],
  ['who applied for sales executive', 'এদের মধ্যে সবচেয়ে ভালো কে?'],
  ['how many applied for sales executive', 'top 3?'],
  ['how many applied for sales executive', 'best 2 jon ke'],
])('after “%s”, “%s” is about those alone', async (first, text) => {
  const { thread } = await runVexo(company, 'ayesha', first)
  const { reply } = await runVexo(company, 'ayesha', { thread, text })
  // The end of the pattern allows one row: even “top 3?” and “best 2 jon ke” give just the
  // applicant with the autoScore.
  expect(reply.text).toMatch(/^Best in the test for Sales Executive.*\n- \[Mou Dutta\][^\n]*$/)
})

test.each(['রিনারটা বাদ দিয়ে দাও', 'rina r ta bad diye dao', 'drop Rina'])(
  '“%s” turns down one of the applicants just listed',
  async text => {
    const { thread } = await runVexo(company, 'ayesha', 'who applied for sales executive')
    const { events } = await runVexo(company, 'ayesha', { thread, text })
    // The card is left unconfirmed, so the same applicant can still be turned down for real in a
    // later test.
    expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title: 'Turn Rina Akter down' }))
  },
)

test('“them” are the applicants just listed, whoever passed', async () => {
  const { reply, thread } = await runVexo(company, 'ayesha', 'who passed the test for sales executive')
  expect(reply.text).toMatch(/^Who passed isn’t told apart here.*\n\*\*3 people\*\* applied/)
  // Each sentence continues the thread that began with the list above. The pattern below needs
  // (.|\n)* because the dot alone doesn't cross line breaks.
  for (const text of [
    'invite them for saturday',
    'oder ke interview te dako',
    'call the best ones for an interview',
    'valo jon ke interview te dako',
  ]) {
    const { reply } = await runVexo(company, 'ayesha', { thread, text })
    expect(reply.text).toMatch(/You invite an applicant from their application(.|\n)*Mou Dutta/)
  }
})

test.each(['hiring_applied', 'job_applicants', 'hiring_standing', 'hiring_sources', 'hiring_calls'])(
  '%s doesn’t say that nobody applied to those who see no applicant',
  async skill => {
    // Finding nothing means here that they may not see it, so the answer has to say that and whom
    // to ask, instead of counting nobody.
    expect((await answer('lipi', skill))?.text).toMatch(/^You don't see applicants.* ask /)
  },
)

test('whoever asks hears first of those that wait for them', async () => {
  // Two for Sales Executive are undecided, and they wait for ayesha and for rafi, the reviewer,
  // alike; the rejected one isn't counted.
  expect((await answer('ayesha', 'review_next'))?.text).toMatch(/^\*\*2 applications\*\* wait for you/)
  expect((await answer('rafi', 'review_next'))?.text).toMatch(/^\*\*2 applications\*\* wait for you/)
  expect((await answer('tanvir', 'review_next'))?.text).toMatch(
    /^\*\*1 application\*\* waits.*\n.*Karim Sheikh/,
  )
  expect((await answer('ayesha', 'review_next', { job: 'driver' }))?.text).toMatch(
    /^None waits for you\. \*\*1 application\*\* for Driver waits for others.*\n.*Karim Sheikh/,
  )
  const asked = 'how many people applied as driver, and which applications are not reviewed yet?'
  const { reply } = await runVexo(company, 'ayesha', asked)
  expect(reply.text).toMatch(/1 applicant(.|\n)*for Driver waits for others/)
  expect(reply.text).not.toContain('Rina Akter')
})

test('only the hiring manager turns somebody down, and the card says that they are told', async () => {
  const decide = (who: string, decision: string) =>
    answer(who, 'applicant_decide', { applicant: 'Rina Akter', decision })
  // nobody else is turned down in place of one who isn't there
  await expect(
    answer('ayesha', 'applicant_decide', { applicant: 'Rin', decision: 'reject' }),
  ).rejects.toThrow('Whom do you mean?')
  expect((await decide('rafi', 'reject'))?.text).toMatch(/^Only the hiring manager/)
  expect((await decide('ayesha', 'hire'))?.text).toContain('“Approve”')
  for (const [text, told] of [
    ['reject Rina Akter and tell her why', ['Rina Akter, by mail, without a reason']],
    ['reject Rina Akter and tell her that the post is filled', ['Rina Akter, by mail', 'The post is filled']],
  ] as const) {
    const { events } = await runVexo(company, 'ayesha', text)
    // Returning [] for other events drops them and narrows the type to confirm, so that args can
    // be read below.
    const [asked] = events.flatMap(event => (event.t === 'confirm' ? event : []))
    // The first two rows of the card are skipped; what follows is who gets told and, where one was
    // given, the reason. “tell her why” names no reason, and the card must say so rather than make
    // one up.
    expect(asked?.args?.slice(2).map(({ v }) => v)).toEqual(told)
  }
  const card = await decide('ayesha', 'reject')
  // Here the applicant is really turned down, while the cards above were left unconfirmed. The
  // tests that follow find the application rejected.
  await card?.yes()
  await company.pass({ seconds: 1 })
  expect(company.lastMail('rina@mail.test')).toBeTruthy()
  expect((await answer('ayesha', 'applicant_contract', { applicant: 'Rina Akter' }))?.text).toContain(
    'got no offer: not selected',
  )
})

test('who still waits for a contract isn’t mixed up with those who got theirs', async () => {
  const asked = { unsent: 'waiting for an offer' }
  const [job] = await company.as('ayesha').rpc('hiring.jobs')
  someApplication(company, job?.id ?? '', { name: 'Sajal Roy', status: 'approved', email: 'sajal@mail.test' })
  expect((await answer('ayesha', 'applicant_contract', asked))?.text).toMatch(
    /^\*\*1 applicant\*\* whom you hire still waits for it: Sajal Roy\./,
  )
})

test('whoever is put on hold twice stays on hold', async () => {
  const hold = () => answer('ayesha', 'applicant_decide', { applicant: 'Mou Dutta', decision: 'hold' })
  // Both cards are made while the applicant isn't on hold yet. The second yes() must therefore
  // look again at the moment of confirming, since what its card was based on has changed.
  const [first, second] = [await hold(), await hold()]
  await first?.yes()
  await expect(second?.yes()).rejects.toThrow('on hold already')
  expect((await hold())?.text).toContain('on hold already')
})

test('whom nobody looked at is told without those in review, as is the best of them', async () => {
  const jobs = await company.as('ayesha').rpc('hiring.jobs')
  const id = jobs.find(({ title }) => title === 'Driver')?.id ?? ''
  // The score also makes the mail address, so each call needs a score of its own to get a separate
  // address.
  const apply = (name: string, status: 'submitted' | 'in_review', autoScore: number) =>
    someApplication(company, id, { name, status, autoScore, email: `${autoScore}@mail.test` })
  await apply('Nadim Ali', 'submitted', 80)
  // The highest score belongs to the one in review, so an answer that forgot the restriction to
  // new applicants would name this one instead of the 80.
  await apply('Sajal Roy', 'in_review', 95)
  const { thread, reply } = await runVexo(
    company,
    'ayesha',
    'which driver applicants has nobody looked at yet',
  )
  expect(reply.text).toMatch(
    /^\*\*2 applications\*\* for Driver are new(.|\n)*Nadim Ali(.|\n)*1 more is scored, in review/,
  )
  expect(reply.text).not.toContain('Sajal')
  const best = await runVexo(company, 'ayesha', { thread, text: 'who scored best of them' })
  expect(best.reply.text).toMatch(/^Best in the test for Driver, of those who are new:\n- \[Nadim Ali\].*$/)
  // the best of all who applied, and those whom somebody still has to judge
  for (const [text, told] of [
    [
      'the best two with their scores',
      /^Best in the test for Driver.*\n- \[Sajal Roy\].*95%.*\n- \[Nadim Ali\].*80%.*$/,
    ],
    [
      'oder moddhe sobcheye bhalo 1 jon er nam dao score shoho',
      /^(?:.*\n\n)?Best in the test for Driver.*\n- \[Sajal Roy\].*$/,
    ],
    [
      'which of them are good enough for an interview?',
      /still to review for Driver, the best in the test first/,
    ],
  ] as const) {
    // Each sentence gets a new thread, without the restriction to new applicants: now 95 comes
    // before 80, with two rows for “two” and one for “1 jon”.
    const { thread } = await runVexo(company, 'ayesha', 'how many applied for the driver job')
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text, text).toMatch(told)
  }
})

test.each(['keep the driver job open two more weeks', 'driver er job ta 28 porjonto khola rakho'])(
  '“%s” neither opens nor closes it',
  async text => {
    const { reply } = await runVexo(company, 'tanvir', text)
    // The last day is still the 20 Dec of the setup, which shows that neither “two more weeks” nor
    // “28” was applied.
    expect(reply.text).toMatch(/^I changed nothing: you set the last day yourself\..*Driver.*until .*20 Dec/)
  },
)

test('whoever asks for a relative hears where one applies', async () => {
  for (const text of ['my sister wants to work here, where can she apply?', 'amar bhai kivabe apply korbe?'])
    expect((await runVexo(company, 'lipi', text)).reply.text, text).toMatch(/careers page/)
})
