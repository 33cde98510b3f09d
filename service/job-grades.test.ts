/*
 * Follows the grade, range and offer of one job to wherever they lead: what each person may see,
 * the text of contracts, the warning about the legal minimum, and the level and pay that a hired
 * person starts with. A new company is opened before each test, with a job that nila manages and
 * rafi reviews, and the same calls are made as different people, so that rights are tested along
 * with results. The later tests share one order: approve an application, let time pass, approve
 * the person's own record, then read their pay. What is changed in between shows which terms
 * count.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { USUAL_LAYOUT } from '../model/hiring/contracts'
import type { ContractTerms } from '../model/hiring/job-contract'
import { textToRichDoc } from '../model/rich/rich-doc-text'
import { type GradedCompany, openGradedCompany } from './grades/testing'
import { Applications } from './hiring'
import { SentContracts } from './hiring/contracts/sent-contracts'
import { saveCompanyPapers } from './kernel/company-details'
import { People } from './people'
import { outcome } from './testing'
import { someApplication } from './testing-hiring'

let company: GradedCompany
let job: string
beforeEach(async () => {
  company = await openGradedCompany()
  const draft = { id: '', title: 'Seller', managerId: company.ids.nila, reviewers: [company.ids.rafi] }
  job = (await company.as('ayesha').rpc('hiring.job.save', draft)).id
})
afterEach(() => company.close())

/**
 * Spread first into what is set for a job, so that a test names only the fields it is about; what
 * follows the spread replaces these.
 */
const NOTHING = { to: '', reason: '' }

test('a hiring manager offers within a band that they don’t see, or says why not', async () => {
  const { rpc } = company.as('nila')
  const offer = { ...NOTHING, from: 'S2', offer: 45_000 }
  // The manager learns whether the offer fits, but not the figures that it was measured against:
  // the band is null for them.
  expect(await rpc('grades.job.set', job, offer)).toMatchObject({
    ...{ from: 'S2', to: 'S2', offer: 45_000, outOfBand: false, band: null, amounts: false },
  })
  // S2 runs from 30,000 to 50,000, as ayesha's view shows below, so 90,000 needs a reason.
  await expect(rpc('grades.job.set', job, { ...offer, offer: 90_000 })).rejects.toThrow(
    "outside the grade's band",
  )
  // The same amount passes once a reason goes with it. It stays marked as outside the band, and
  // the manager who gave the reason can't review it.
  const outside = { ...offer, offer: 90_000, reason: 'Their current pay' }
  expect(await rpc('grades.job.set', job, outside)).toMatchObject({ outOfBand: true, can: { review: false } })
  const seen = await company.as('ayesha').rpc('grades.job.get', job)
  expect(seen).toMatchObject({ band: { basis: 'gross', min: 30_000, max: 50_000 }, can: { review: true } })
  // The copy takes over the grade, the offer and its reason, and can be reviewed in its own right.
  const copy = await company.as('ayesha').rpc('hiring.job.duplicate', job)
  expect(await company.as('farhana').rpc('grades.job.get', copy.id)).toMatchObject({
    ...{ from: 'S2', offer: 90_000, reason: 'Their current pay', can: { review: true } },
  })
  const checked = await company.as('farhana').rpc('grades.job.review', job, seen.rev)
  expect(checked.reviewed).toEqual({ by: 'Farhana Akter' })
  // Being a reviewer of the job, as rafi is, gives no sight of its grade. Either kind of refusal
  // will do here.
  for (const who of ['rafi', 'lipi'])
    expect(await outcome(company.as(who).rpc('grades.job.get', job))).toMatch(/forbidden|notfound/)
})

test('jobs go along when their level is emptied, and keep it from being removed', async () => {
  const { rpc } = company.as('ayesha')
  // on a range that ends there
  await rpc('grades.job.set', job, { ...NOTHING, from: 'S2', to: 'S3', offer: null })
  // A function, because the same removal is tried twice: it is refused while the job is on S3, and
  // goes through once the job has been moved.
  const withoutS3 = () =>
    company.save(({ data }) => {
      for (const track of data.tracks) track.levels = track.levels.filter(({ code }) => code !== 'S3')
    })
  await expect(withoutS3()).rejects.toThrow('1 job is on S3')
  // A job with a range counts at both of its ends but only once in allJobs, so the counts by level
  // may add up to more than there are jobs: here 1 and 1, of 1.
  expect((await rpc('grades.boot')).current?.usage).toMatchObject({ jobs: { S2: 1, S3: 1 }, allJobs: 1 })
  // Nobody was put on S3, so only the job moves. Its range of S2 to S3 then shrinks to S2 alone.
  expect(await rpc('grades.level.move', company.framework().id, 'S3', 'S2')).toEqual({ people: 0, jobs: 1 })
  expect(await rpc('grades.job.get', job)).toMatchObject({ from: 'S2', to: 'S2' })
  await withoutS3()
})

test('a contract takes pay from the grade’s offer, and what is typed for it counts first', async () => {
  await company.as('nila').rpc('grades.job.set', job, { ...NOTHING, from: 'S2', offer: 40_000 })
  const doc = textToRichDoc('{{job.grade}}|{{job.grossSalary}}|{{job.salaryBreakdown}}|{{job.payScale}}')
  const contract = { name: 'Offer', kind: 'other', doc, layout: USUAL_LAYOUT, signers: [] }
  // Without terms, pay can come only from the job's offer. The body is searched as JSON, so it
  // doesn't matter in which part of the document an amount stands.
  const textFor = async (who: string, terms = {}) => {
    const { body } = await company.as(who).rpc('hiring.contract.preview', { ...contract, terms }, job)
    return JSON.stringify(body)
  }
  const offered = await textFor('ayesha')
  expect(offered).toContain('BDT 40,000')
  // Only that some figure is given for basic pay is checked; how the offer is split is not this
  // test's concern.
  expect(offered).toMatch(/basic salary BDT [\d,]+/)
  expect(offered).toContain('BDT 30,000 to BDT 50,000 gross a month')
  // The typed basic pay takes the place of the offer instead of being added to it: 40,000 is gone
  // from the whole text.
  const typed = await textFor('ayesha', { basic: 25_000, grade: 'G-3' })
  expect(typed).toContain('BDT 25,000')
  expect(typed).not.toContain('BDT 40,000')
  // whoever sees no bands could ask for any of them here
  expect(await textFor('nila')).not.toContain('BDT 50,000')
})

test('a contract under the legal minimum of the job’s grade says so before it leaves', async () => {
  const ayesha = company.as('ayesha')
  await ayesha.rpc('grades.preset.adopt', 'garments')
  await ayesha.rpc('grades.job.set', job, { ...NOTHING, from: 'G4', offer: null })
  const nila = company.as('nila')
  const application = await someApplication(company, job)
  const templateId = (await nila.rpc('hiring.contracts')).templates[0]?.id ?? ''
  // Saves the terms with the job and asks about them in two places, the preview and what is about
  // to be sent, which must give the same answer. The application is older than the terms, so its
  // answer has to follow the job as it now stands.
  const warningFor = async (terms: ContractTerms) => {
    const settings = { contract: { templateId, terms } }
    await nila.rpc('hiring.job.save', { id: job, title: 'Seller', settings })
    const contract = { name: 'Offer', kind: 'other', layout: USUAL_LAYOUT, signers: [], terms }
    const { lowPay } = await nila.rpc('hiring.contract.preview', { ...contract, doc: textToRichDoc('') }, job)
    expect((await nila.rpc('hiring.contract.toSend', application)).lowPay).toBe(lowPay)
    return lowPay
  }
  // Basic pay is all there is here, so gross is 14,000 too, which is 3,000 short.
  expect(await warningFor({ basic: 14_000 })).toBe('৳14,000 is under the legal minimum of G4, ৳17,000 gross.')
  // 9,700 and 7,300 make exactly 17,000 gross, which is not under the minimum.
  expect(await warningFor({ basic: 9_700, houseRent: 7_300 })).toBe('')
  // With no pay in the terms and no offer on the job, there is no amount to compare.
  expect(await warningFor({})).toBe('')
})

test('whoever is hired starts on the grade and pay they were promised, whatever the job offers by then', async () => {
  const [ayesha, nila, farhana] = [company.as('ayesha'), company.as('nila'), company.as('farhana')]
  const templateId = (await nila.rpc('hiring.contracts')).templates.find(({ kind }) => kind === 'other')?.id
  const offer = (amount: number, reason = '') =>
    nila.rpc('grades.job.set', job, { ...NOTHING, from: 'S2', offer: amount, reason })
  // The job is saved with these terms before the application is decided, so the approval meets the
  // offer and terms of that moment.
  const approve = async (name: string, terms?: ContractTerms) => {
    const settings = terms && { contract: { templateId: templateId ?? '', terms } }
    await nila.rpc('hiring.job.save', { id: job, title: 'Seller', settings: settings ?? {} })
    const application = await someApplication(company, job, { name, email: `${name}@mail.test` })
    return (await nila.rpc('hiring.decide', application, 'approve', { start: '2026-12-16' })).personId ?? ''
  }
  // Stands in for the new person handing in their details: the status is changed directly, and the
  // rev that this gives is the one that the approval needs. The result is level, first day, gross
  // and basic pay.
  const letIn = async (id: string) => {
    const { rev } = company.inside(call => call.records(People).change(id, { status: 'Submitted' }))
    await farhana.rpc('people.approve', id, rev)
    const { history, money } = await ayesha.rpc('grades.person.get', id)
    return [history[0]?.level, history[0]?.effective, money?.split.gross, money?.split.basic]
  }
  company.inside(call => saveCompanyPapers(call, { address: 'Motijheel, Dhaka' }))
  await offer(45_000)
  const rina = await approve('Rina')
  await offer(90_000, 'Their current pay')
  // Both are promised 90,000, which is above the band. Sumi is let in before the reason is
  // reviewed and Mitu after it, so the review alone makes the difference between them.
  const [sumi, mitu] = [await approve('Sumi'), await approve('Mitu')]
  // The contract's own amounts make 30,000 + 10,000 = 40,000 gross, and count before the job's
  // 90,000.
  const contracted = await approve('Dola', { basic: 30_000, other: 10_000, probationMonths: 3 })
  await company.pass({ days: 15 })

  // An offer has only a gross amount, of which 60 per cent becomes basic pay: 27,000 of 45,000
  // here, and 54,000 of 90,000 for Mitu. Dola's contract names its basic pay, so that is kept at
  // 30,000.
  expect(await letIn(rina)).toEqual(['S2', '2026-12-16', 45_000, 27_000])
  // until somebody finds the reason for pay outside the band good, it isn't put down
  expect(await letIn(sumi)).toEqual(['S2', '2026-12-16', undefined, undefined])
  // The rev is read in the same step, since a review is of the offer as it stands now.
  await farhana.rpc('grades.job.review', job, (await ayesha.rpc('grades.job.get', job)).rev)
  expect(await letIn(mitu)).toEqual(['S2', '2026-12-16', 90_000, 54_000])
  expect(await letIn(contracted)).toEqual(['S2', '2026-12-16', 40_000, 30_000])
  // Three months from 16 December end the day before 16 March.
  expect(company.inside(call => call.records(People).need(contracted).probationEnd)).toBe('2027-03-15')
})

test('pay that was decided for whoever is hired before they are let in stands, also when they begin later', async () => {
  const [ayesha, nila, farhana] = [company.as('ayesha'), company.as('nila'), company.as('farhana')]
  company.inside(call => saveCompanyPapers(call, { address: 'Motijheel, Dhaka' }))
  await nila.rpc('grades.job.set', job, { ...NOTHING, from: 'S2', offer: 45_000 })
  const hire = async (name: string) => {
    const application = await someApplication(company, job, { name, email: `${name}@mail.test` })
    return (await nila.rpc('hiring.decide', application, 'approve', { start: '2026-12-16' })).personId ?? ''
  }
  // Both are promised 45,000. One then gets other pay by way of grades and the other by way of
  // payroll; each amount is different, so the result tells which one won.
  const [graded, typed] = [await hire('Rina'), await hire('Sumi')]
  await company.pass({ hours: 1 })
  const entry = { level: 'S2', reason: 'hire', effective: '2026-12-16', gross: 48_000, note: '' } as const
  await ayesha.rpc('grades.person.set', graded, entry)
  const [other] = (await ayesha.rpc('legacy:apiPayLoad', '2026-12')).emps
  if (!other) throw new Error('Nobody is paid')
  // A profile of somebody who is already paid serves as the pattern. Its rev belongs to that
  // record, so it is left out before the rest is saved for another person.
  const { rev: _rev, ...profile } = other
  const a = { ...profile.a, basic: 49_000 }
  await ayesha.rpc('legacy:apiPayEmpSave', [{ ...profile, id: '', person: typed, name: 'Sumi', a }])

  await company.pass({ days: 20 })
  const payOf = async (id: string) => {
    const { rev } = company.inside(call => call.records(People).change(id, { status: 'Submitted' }))
    // The date given is four days after the promised start of 16 December, and must not bring the
    // promised 45,000 back.
    await farhana.rpc('people.approve', id, rev, '2026-12-20')
    const { current, money } = await ayesha.rpc('grades.person.get', id)
    return [current?.level, money?.split.gross]
  }
  expect(await payOf(graded)).toEqual(['S2', 48_000])
  expect(await payOf(typed)).toEqual(['S2', 49_000])
})

test('further papers promise nobody else’s pay to whoever signed their contract', async () => {
  const [ayesha, nila, farhana] = [company.as('ayesha'), company.as('nila'), company.as('farhana')]
  const { templates } = await nila.rpc('hiring.contracts')
  const templateId = templates.find(({ kind }) => kind === 'other')?.id ?? ''
  const further = await ayesha.rpc('hiring.contract.duplicate', templateId)
  // Each call changes what the job's contract says from then on. The test depends on which of
  // these changes come before the approval and which after.
  const settle = (basic: number, extra: string[] = []) =>
    nila.rpc('hiring.job.save', {
      ...{ id: job, title: 'Seller' },
      settings: { contract: { templateId, terms: { basic }, extra } },
    })
  company.inside(call => saveCompanyPapers(call, { address: 'Motijheel, Dhaka' }))
  await nila.rpc('grades.job.set', job, { ...NOTHING, from: 'S2', offer: 45_000 })
  await settle(40_000)
  const application = await someApplication(company, job, { name: 'Dola', email: 'dola@mail.test' })
  const { personId = '' } = await nila.rpc('hiring.decide', application, 'approve', { start: '2026-12-16' })
  // Marks whatever has been sent for this application as accepted. It is called twice: for the
  // contract, and again once the further paper has gone out.
  const sign = () =>
    company.inside(call => {
      for (const { id } of call.records(SentContracts).find({ application }))
        call.records(SentContracts).change(id, { state: 'accepted' })
    })
  sign()
  // From here the job promises 48,000, which is meant for others. The further paper is sent and
  // accepted while these terms stand.
  await settle(48_000, [further.id])
  await nila.rpc('hiring.contract.send', application, {})
  sign()
  // In order of place the contract comes first, so the second is the further paper.
  const [, paper] = company.inside(call => call.records(SentContracts).find({ application }, { by: 'place' }))
  await ayesha.rpc('hiring.contract.reissue', application, paper?.id ?? '', 'A typing error')

  await company.pass({ days: 15 })
  const { rev } = company.inside(call => call.records(People).change(personId, { status: 'Submitted' }))
  await farhana.rpc('people.approve', personId, rev)
  // Neither the offer of 45,000 nor the later 48,000 may show up: the 40,000 of the signed
  // contract stands, even after the further paper was issued again.
  expect((await ayesha.rpc('grades.person.get', personId)).money?.split.gross).toBe(40_000)
})

test('whoever an earlier version hired, which noted no promise, starts on what the job offered then', async () => {
  const [ayesha, nila, farhana] = [company.as('ayesha'), company.as('nila'), company.as('farhana')]
  company.inside(call => saveCompanyPapers(call, { address: 'Motijheel, Dhaka' }))
  const templateId = (await nila.rpc('hiring.contracts')).templates.find(({ kind }) => kind === 'other')?.id
  const settle = (basic: number) =>
    nila.rpc('hiring.job.save', {
      ...{ id: job, title: 'Seller' },
      settings: { contract: { templateId: templateId ?? '', terms: { basic } } },
    })
  await settle(40_000)
  const application = await someApplication(company, job)
  const { personId = '' } = await nila.rpc('hiring.decide', application, 'approve', { start: '2026-12-16' })
  await company.pass({ days: 15 })
  await settle(48_000)
  // Takes the noted promise away and runs the module's catch-up by hand. The job already says
  // 48,000 by now, so its present terms would give the wrong amount.
  company.inside(call => {
    call.records(Applications).change(application, { promised: undefined })
    call.modules.list.find(({ name }) => name === 'hiring')?.catchUp?.['hiring.promised']?.(call)
  })
  const { rev } = company.inside(call => call.records(People).change(personId, { status: 'Submitted' }))
  await farhana.rpc('people.approve', personId, rev)
  const { emps } = await ayesha.rpc('legacy:apiPayLoad', '2026-12')
  // The contract named basic pay, so it is basic pay that is looked up, in the payroll of the
  // month in which they start.
  expect(emps.find(({ person }) => person === personId)?.a.basic).toBe(40_000)
})
