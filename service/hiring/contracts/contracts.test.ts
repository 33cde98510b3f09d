/*
 * Tries out hiring contracts from the library to the signed copy, with the rights that each step
 * needs. Every test gets a fresh staffed company, and all but the first begin with hire, which
 * leaves Sadia approved with two contracts to accept and sets the shared application id. The tests
 * act as a named member through rpc, or inside the company on the server's own functions. Mails
 * and filing come with time, so company.pass has to run before they are looked for.
 */
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { sortMissing } from '../../../model/hiring/contract-fields'
import { CONTRACT_KINDS, EMPLOYMENT_KINDS } from '../../../model/hiring/contract-kinds'
import { contractBody } from '../../../model/hiring/contract-paper'
import { draftOf } from '../../../model/hiring/contracts'
import { labourActGaps } from '../../../model/hiring/labour-act-gaps'
import type { Block } from '../../../model/papers/paper'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { Documents } from '../../documents'
import { saveCompanyPapers } from '../../kernel/company-details'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany, trySkill } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'
import { CONTRACT_CLAUSES } from './clauses'
import { acceptContracts, joinerContracts, markContractsRead } from './joiner-contracts'

import { SentContracts } from './sent-contracts'

let company: StaffedCompany
/** Sadia's, once she is hired */
let application: string
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Basic pay and house rent make 20,000 + 10,000 = 30,000, the sum that the tests look for. With
 * the basic pay raised to 25,000 it is 35,000.
 */
const TERMS = {
  ...{ department: 'Sales', basic: 20_000, houseRent: 10_000, probationMonths: 6 },
  ...{ workingHours: '9:00 am to 6:00 pm', location: 'Dhaka office', noticePeriod: '60 days' },
}

/**
 * Gathers the texts of a paper at any depth. JSON.stringify serves only to walk through the
 * blocks: its replacer sees each key, and the string that comes out is dropped. Returning
 * undefined for source keeps the walk from going into it, so texts below it don't count.
 */
const textOf = (blocks: Block[]) => {
  const texts: string[] = []
  JSON.stringify(blocks, (name, value) => {
    if (name === 'text') texts.push(value)
    return name === 'source' ? undefined : value
  })
  return texts.join(' ')
}

/**
 * Looks up a starting contract by its kind. Copies and contracts made later are passed over, as
 * they aren't seeded.
 */
const contractOf = async (kind: string) => {
  const { templates } = await company.as('ayesha').rpc('hiring.contracts')
  return templates.find(one => one.kind === kind && one.seeded)?.id ?? ''
}

const EMAIL = 'sadia@mail.test'
/**
 * Answers to the first joining step. The markup in the legal name is there on purpose: the
 * contract must show it letter by letter.
 */
const SADIA = {
  ...{ consent: true, legalName: 'Sadia <b>Afrin</b>', father: 'Abdul Karim', mother: 'Rehana Begum' },
  ...{ nameBangla: '', preferredName: '', dateOfBirth: '1998-04-17', gender: 'Female', maritalStatus: '' },
  ...{ spouse: '', nationality: 'Bangladeshi', nid: '1998269254321', passport: '', bloodGroup: '' },
  ...{ religion: '', education: '', lastEmployer: '' },
}
/**
 * Answers to the second step. Tests save them again with another present address, which changes
 * what the contract says.
 */
const HOME = {
  ...{ phone: '01712345678', whatsapp: '', presentAddress: 'Uttara, Dhaka', permanentAddress: 'Bogura' },
  emergency: [{ name: 'Rehana', relation: 'Mother', phone: '01700000000' }],
  references: [],
  nominees: [],
}

/** Sadia is approved for a job with an appointment letter and a confidentiality agreement, and has joined so far. */
async function hire() {
  const owner = company.as('ayesha')
  // The letter is signed in this name, which a later test looks for in its text.
  await owner.rpc('docs.signatory.save', {
    name: 'Ayesha Rahman',
    title: 'Managing Director',
    defaultFor: [],
  })
  company.inside(call =>
    saveCompanyPapers(call, { legalName: 'Meghna Trading Limited', address: 'Motijheel, Dhaka' }),
  )
  // The template is the main contract and extra holds the papers beside it. They go out in this
  // order, so the letter comes first in every list.
  const contract = {
    ...{ templateId: await contractOf('appointment'), terms: TERMS },
    extra: [await contractOf('nda')],
  }
  const job = await openJob(company, company.ids.nila, {
    ...{ reviewers: [company.ids.rafi], settings: { contract } },
  })
  await company.as('farhana').rpc('people.invite', {
    ...{ name: 'Sadia Afrin', email: EMAIL, fn: 'Sales', title: 'Sales Executive', start: '2027-01-03' },
  })
  // The invitation is mailed only as time passes, and the key to the joining steps is read from
  // the link in it.
  await company.pass({ seconds: 1 })
  const key = /[?&]join=([\w.]+)/.exec(company.lastMail(EMAIL))?.[1] ?? ''
  const save = (step: number, answers: object) =>
    company.with({}).rpc('join.save', key, step, answers as Record<string, unknown>)
  await save(0, SADIA)
  await save(1, HOME)
  // The invitation made this record, so the application below is tied to the same person who fills
  // in the joining steps.
  const person = company.inside(call => call.modules.members.byEmail(call, EMAIL)?.id ?? '')
  application = await someApplication(company, job.id, {
    ...{ name: 'Sadia', email: EMAIL, status: 'approved', personId: person },
  })
  // The application was put in as approved, without anybody deciding on it. The event that a
  // decision would tell is therefore told by hand, and it is what sends the contracts.
  company.inside(call => call.tell('application.approved', { application, job: job.id, person }))
  return { person, job, save }
}

const documents = (person: string) => company.inside(call => joinerContracts(call, person))
/**
 * Accepts by the hashes of the papers that were shown. By default those are the current ones;
 * passing older ones plays a screen that was opened before a change.
 */
const accept = (person: string, shown = documents(person)) =>
  company.inside(call => {
    const hashes = Object.fromEntries(shown.map(({ id, hash }) => [id, hash]))
    acceptContracts(call, person, hashes, { ip: '203.0.113.7', device: 'Phone' })
  })

test('a save is a new version only where the contract reads, looks or is signed otherwise', async () => {
  const { rpc } = company.as('farhana')
  const first = await rpc('hiring.contract.get', await contractOf('permanent'))
  const draft = draftOf(first)
  // Only the summary differs, which is no part of the contract itself, so the version stays at 1.
  expect(await rpc('hiring.contract.save', { ...draft, summary: 'For the office' })).toMatchObject({
    version: 1,
  })
  const doc = {
    type: 'doc' as const,
    content: [{ type: 'paragraph', content: [{ type: 'text', text: 'New' }] }],
  }
  const next = await rpc('hiring.contract.save', { ...draft, doc, note: 'Shorter' })
  expect(next).toMatchObject({
    version: 2,
    versions: [{ version: 2, note: 'Shorter', savedBy: 'Farhana Akter' }, { version: 1 }],
  })
  // Version 1 can still be read with its old text after version 2 took its place.
  expect(await rpc('hiring.contract.version', first.id, 1)).toMatchObject({ doc: first.doc })
  // This rev was read before the saves above, so the save must be refused and not overwrite what
  // came after it.
  expect(await outcome(rpc('hiring.contract.save', { ...draft, rev: first.rev, name: 'Old copy' }))).toBe(
    'stale',
  )

  const copy = await rpc('hiring.contract.duplicate', first.id)
  expect(copy).toMatchObject({ version: 0, name: 'Permanent employment agreement (copy)' })
  await rpc('hiring.contract.archive', copy.id, true)
  await expect(rpc('hiring.contract.save', draftOf(copy))).rejects.toThrow('Bring this contract back')
})

test('hiring managers read contracts, those who run hiring change them, and reviewers see neither them nor the terms', async () => {
  const { job } = await hire()
  const id = await contractOf('appointment')
  const nila = company.as('nila')
  expect(await nila.rpc('hiring.contracts')).toMatchObject({
    canEdit: false,
    canSign: false,
    suggestedSigners: [],
  })
  const draft = draftOf(await nila.rpc('hiring.contract.get', id))
  expect(await outcome(nila.rpc('hiring.contract.save', draft))).toBe('forbidden')
  // signed and sealed, it could say anything in the company's name
  const pdfOf = (more: Partial<typeof draft>) =>
    nila.rpc('hiring.contract.preview', { ...draft, ...more }, '', true)
  // Somebody who only reads contracts gets a PDF of the text and name as they are saved; a change
  // to either is refused.
  expect(await outcome(pdfOf({ doc: textToRichDoc('We vouch for this loan.') }))).toBe('forbidden')
  expect(await outcome(pdfOf({ name: 'Promise to pay Rafi Tk 5,00,000' }))).toBe('forbidden')
  expect((await pdfOf({})).b64).toBeTruthy()
  const refused: Promise<unknown>[] = [
    company.as('rafi').rpc('hiring.contracts'),
    company.as('rafi').rpc('hiring.contract.get', id),
    company.as('rafi').rpc('hiring.contract.preview', id, job.id),
    company.as('rafi').rpc('hiring.contract.sent', application),
  ]
  for (const one of refused) expect(await outcome(one)).toBe('forbidden')
  // Reviewers may open the job, but its settings reach them without the contract, or they would
  // learn the pay from its terms.
  expect((await company.as('rafi').rpc('hiring.job.get', job.id)).settings.contract).toBeUndefined()
})

test('every starting contract is whole once a job has its terms, and states what the Labour Act asks for', async () => {
  const { job } = await hire()
  const { rpc } = company.as('ayesha')
  // An end date and a class of employment are added, so that one set of terms can fill the
  // contracts of every kind.
  const terms = { ...TERMS, endDate: '2027-06-30', employmentClass: 'temporary' }
  for (const { id: kind } of CONTRACT_KINDS) {
    const { name, doc, layout, signers } = await rpc('hiring.contract.get', await contractOf(kind))
    const { missing } = await rpc(
      'hiring.contract.preview',
      { name, kind, doc, layout, signers, terms },
      job.id,
    )
    // Matches only the keys named here: there must be no gaps and nothing that the Labour Act asks
    // for, while other things that sortMissing returns may hold entries.
    expect({ kind, ...sortMissing(missing, kind), ...labourActGaps(doc, kind) }).toMatchObject({
      ...{ kind, gaps: [], labour: [] },
    })
    // A known field that lacks a value is listed by its label. One with a dot in it is a raw key
    // such as job.probation, which means that the contract uses a field nobody knows.
    expect(missing.filter(label => label.includes('.'))).toEqual([])
  }
  expect(EMPLOYMENT_KINDS).toHaveLength(5)
  // The clauses are filled with no values at all, so that their fields come up as missing. Only
  // raw keys are kept, to catch a misspelt field in a clause.
  const unknown = CONTRACT_CLAUSES.flatMap(({ doc }) => contractBody(doc, {}, 'other').missing).filter(
    label => label.includes('.'),
  )
  expect(unknown).toEqual([])
})

test('what somebody accepts is word for word what they were shown, and stays so', async () => {
  const { person, job, save } = await hire()
  // Kept as the measure for what follows: the papers are read again after each change and compared
  // with this.
  const shown = documents(person)
  expect(shown.map(({ name, status }) => [name, status])).toEqual([
    ['Appointment letter', 'sent'],
    ['Confidentiality agreement', 'sent'],
  ])
  const text = textOf(shown[0]?.paper.blocks ?? [])
  // The date is the start given in the invitation, and the amount is the sum of the terms.
  for (const said of ['Sadia <b>Afrin</b>', 'Abdul Karim', '3 January 2027', 'BDT 30,000', 'Ayesha Rahman'])
    expect(text).toContain(said)
  // neither the library nor the job's terms reach what was sent
  const { rpc } = company.as('ayesha')
  const letter = draftOf(await rpc('hiring.contract.get', await contractOf('appointment')))
  await rpc('hiring.contract.save', { ...letter, doc: { type: 'doc', content: [] } })
  const settings = { contract: { templateId: letter.id, terms: { ...TERMS, basic: 1 } } }
  await rpc('hiring.job.save', { id: job.id, title: job.title, settings })
  expect(documents(person)).toEqual(shown)

  company.inside(call => markContractsRead(call, person))
  // Until it is accepted, the paper follows the person's own details. The new address changes it,
  // so the hashes in shown no longer fit, while those of a fresh reading do.
  await save(1, { ...HOME, presentAddress: 'Mirpur, Dhaka' })
  expect(() => accept(person, shown)).toThrow('has changed since you opened it')
  accept(person)
  const accepted = documents(person)
  expect(accepted).toMatchObject([{ status: 'accepted' }, { status: 'accepted' }])
  // The accepted paper tells from which IP address it was accepted, as handed over by accept.
  expect(textOf(accepted[0]?.paper.blocks ?? [])).toContain('from 203.0.113.7')

  // After acceptance the papers are fixed, so a change of the company's address must not reach
  // them.
  company.inside(call => saveCompanyPapers(call, { address: 'Gulshan, Dhaka' }))
  expect(documents(person)).toEqual(accepted)
  await company.pass({ minutes: 1 })
  // Each contract is mailed as a copy of its own, which makes two.
  expect(company.mailsTo(EMAIL).filter(mail => mail.includes('Your signed copy'))).toHaveLength(2)
  const [copy] = (await rpc('documents.list', { person, module: 'hiring' })).items
  expect(await rpc('documents.get', copy?.id ?? '')).toMatchObject({
    opens: { page: 'hiring.candidate', params: { id: application } },
  })
  const pdf = await rpc('hiring.contract.pdf', application, '')
  expect(Buffer.from(pdf.b64, 'base64').subarray(0, 5).toString()).toBe('%PDF-')
  // The hiring manager sees that and how the contract was accepted, but the signed copy stays
  // closed to her, in the list as well as in the call for the PDF.
  expect(await company.as('nila').rpc('hiring.contract.sent', application)).toMatchObject([
    { status: 'accepted', acceptedIp: '203.0.113.7', download: false },
    { status: 'accepted' },
  ])
  expect(await outcome(company.as('nila').rpc('hiring.contract.pdf', application, ''))).toBe('forbidden')

  // another address makes it another document; the first stays on record
  await save(1, { ...HOME, presentAddress: 'Banani, Dhaka' })
  expect(documents(person)).toMatchObject([{ status: 'sent' }, { status: 'sent' }])
  accept(person)
  expect(documents(person)).toMatchObject([{ status: 'accepted' }, { status: 'accepted' }])
})

test('nobody is hired with a contract that they could not accept', async () => {
  await hire()
  // The contract is chosen but its terms are empty, so the letter lacks its basic salary.
  const settings = { contract: { templateId: await contractOf('appointment'), terms: {} } }
  const job = await openJob(company, company.ids.nila, { title: 'Driver', settings })
  const id = await someApplication(company, job.id, { name: 'Karim', email: 'karim@mail.test' })
  const nila = company.as('nila')
  const approve = () => nila.rpc('hiring.decide', id, 'approve', { start: '2027-01-03' })
  await expect(approve()).rejects.toThrow(/Appointment letter isn't complete: .*Basic salary.* Contract tab/)
  // The refusal must leave nothing half done: the application is still undecided, and no mail has
  // gone to the applicant.
  expect((await nila.rpc('hiring.app.get', id)).row.status).toBe('submitted')
  await company.pass({ seconds: 1 })
  expect(company.mailsTo('karim@mail.test')).toEqual([])
  const extra = [await contractOf('nda')]
  const filled = { contract: { ...settings.contract, terms: TERMS, extra } }
  await nila.rpc('hiring.job.save', { id: job.id, title: job.title, settings: filled })
  // only the letter names pay
  expect((await nila.rpc('hiring.contract.toSend', id)).papers).toEqual([
    { name: 'Appointment letter', pay: 30_000 },
    { name: 'Confidentiality agreement', pay: 0 },
  ])
  // The same decision as before goes through now that the terms are filled in.
  expect((await approve()).row.status).toBe('approved')
  expect((await nila.rpc('hiring.contract.sent', id)).map(({ name }) => name)).toEqual([
    'Appointment letter',
    'Confidentiality agreement',
  ])
})

test('contracts are sent again, withdrawn and corrected by those who may', async () => {
  const { person, job } = await hire()
  const nila = company.as('nila')
  // These settings name no papers beside the letter. Sending again therefore returns one contract
  // only, and the agreement that still waited is taken back.
  const settings = {
    contract: { templateId: await contractOf('appointment'), terms: { ...TERMS, basic: 25_000 } },
  }
  await nila.rpc('hiring.job.save', { id: job.id, title: job.title, settings })
  const [again, ...none] = await nila.rpc('hiring.contract.send', application, {})
  expect(none).toEqual([])
  expect(textOf(documents(person)[0]?.paper.blocks ?? [])).toContain('BDT 35,000')
  await company.pass({ seconds: 1 })
  expect(company.lastMail(EMAIL)).toContain('ready to read')

  const id = again?.id ?? ''
  const tanvir = company.as('tanvir')
  // Tanvir may edit this other job, so his own application passes the first check. Only the
  // comparison of the contract's application keeps Sadia's contract from him.
  const others = await someApplication(company, (await openJob(company, company.ids.tanvir)).id)
  // beside an applicant of one's own, another's contract opens no more than without one
  expect(await outcome(tanvir.rpc('hiring.contract.pdf', others, id))).toBe('notfound')
  expect(await outcome(tanvir.rpc('hiring.contract.withdraw', others, id, 'Not joining'))).toBe('notfound')

  accept(person)
  await company.pass({ minutes: 1 })
  // The letter is signed by now, so the hiring manager's right to edit the job no longer suffices
  // to take it back or correct it.
  expect(await outcome(nila.rpc('hiring.contract.withdraw', application, id, 'Not joining'))).toBe(
    'forbidden',
  )
  expect(await outcome(nila.rpc('hiring.contract.reissue', application, id, 'Wrong probation'))).toBe(
    'forbidden',
  )
  const corrected = await company
    .as('ayesha')
    .rpc('hiring.contract.reissue', application, id, 'Wrong probation')
  // Sadia hasn't started work, so the signed letter is withdrawn at once and the corrected one
  // stands alone.
  expect(corrected).toMatchObject([{ status: 'sent' }])
  expect(documents(person)).toMatchObject([{ id: corrected[0]?.id, status: 'sent' }])
  // The corrected letter isn't signed yet, so the hiring manager may withdraw it although she
  // couldn't correct the signed one.
  const left = await nila.rpc(
    'hiring.contract.withdraw',
    application,
    corrected[0]?.id ?? '',
    'Offer changed',
  )
  expect(left).toMatchObject([
    { status: 'withdrawn', withdrawnReason: 'Offer changed', withdrawnBy: 'Nila Das' },
  ])
  // The first letter doesn't come back into force. The list above still shows the last withdrawn
  // one, but Sadia has nothing left to accept.
  expect(documents(person)).toEqual([])
})

test('whoever joins and hasn’t signed their contract is among those who must still sign', async () => {
  const { person } = await hire()
  const told = async (values: Record<string, unknown>) =>
    (await trySkill(company, 'ayesha', 'signatures_missing', values))?.text ?? ''
  const who = { id: person, name: 'Sadia Afrin' }
  // The same answer is expected without a filter, by the kind in English, by its name in Bangla,
  // and by the person.
  for (const values of [{}, { what: 'contract' }, { what: 'নিয়োগপত্র' }, { who }])
    expect(await told(values)).toMatch(/Sadia Afrin.*Appointment letter.*not signed yet/)
  // Asking for another kind of paper must leave her out, although her contract is still unsigned.
  expect(await told({ what: 'lease' })).not.toContain('Sadia')
  accept(person)
  expect(await told({ what: 'contract' })).not.toContain('Sadia')
  // Asked about one person, the answer includes what is signed. The end of the text is matched
  // too, so 'not signed yet' can't pass for it.
  expect(await told({ who })).toMatch(/Sadia Afrin.*, signed$/)
})

test('what was signed is filed and mailed, also when it is corrected a moment later', async () => {
  const { person } = await hire()
  accept(person)
  // With this status the correction reopens her Contract step. No time passes between signing and
  // correcting, so the signed letter is corrected before its filing and mail had their turn.
  company.inside(call => call.records(People).change(person, { status: 'Submitted' }))
  const { rpc } = company.as('ayesha')
  const [letter] = await rpc('hiring.contract.sent', application)
  await rpc('hiring.contract.reissue', application, letter?.id ?? '', 'Wrong probation')
  await company.pass({ minutes: 1 })
  // nobody asks them to correct what the company had wrong
  expect(company.mailsTo(EMAIL)).toContainEqual(
    expect.stringMatching(/a corrected version to read.*Read it: .*join=/s),
  )
  // The copy of the signed letter still goes out, once: neither lost through the correction nor
  // sent twice.
  expect(company.mailsTo(EMAIL).filter(mail => mail.includes('Your signed copy: Appointment'))).toHaveLength(
    1,
  )
  // The signed letter is on file as well, marked as withdrawn because the correction took its
  // place.
  expect(company.inside(call => call.records(Documents).find({ personId: person }))).toContainEqual(
    expect.objectContaining({ title: 'Appointment letter', status: 'withdrawn' }),
  )
})

/**
 * Changes the person's record directly, so the event that the rest of the company listens to has
 * to be told by hand.
 */
const leave = (person: string) =>
  company.inside(call => {
    call.records(People).change(person, { status: 'Left', signIn: false })
    call.tell('person.left', { person })
  })

test('whoever answers for a hire hears that the unsigned contract names somebody who left', async () => {
  const { person } = await hire()
  const { nila, tanvir } = company.ids
  // Reads the papers anew at each call, so the same question can be asked before and after they
  // are sent again.
  const names = (name: string) =>
    textOf(documents(person).flatMap(({ paper }) => paper.blocks)).includes(name)
  expect(names('Nila Das')).toBe(true)
  const admin = company.as('farhana')
  await admin.rpc('people.offboard.start', nila, '2026-12-01', '')
  // Her jobs pass to Tanvir before she leaves, which makes him the one who hears of the contract
  // that still names her.
  await admin.rpc('people.offboard.pass', nila, 'hiring.jobs', tanvir)
  leave(nila)
  const next = company.as('tanvir')
  expect((await next.rpc('notify.list')).items.map(({ text }) => text)).toContainEqual(
    expect.stringMatching(
      /Sadia is to sign names Nila Das, who has left. Send it again, and it names Tanvir/,
    ),
  )
  await next.rpc('hiring.contract.send', application, {})
  // Sending again fills the papers anew, so they name the manager that the job has now.
  expect([names('Nila Das'), names('Tanvir')]).toEqual([false, true])
})

test('where the hiring manager has left, those who run hiring hear of it, and no reviewer', async () => {
  await hire()
  // This is another person with the same first name who manages no job. Nobody may be told of a
  // contract on account of her leaving.
  leave(company.add({ name: 'Nila', role: 'member', email: 'nila2@meghna.test' }).id)
  expect(JSON.stringify(await company.as('nila').rpc('notify.list'))).not.toContain('who has left')
  // This time nobody took over the job, so there is no new manager to tell, and the note asks to
  // choose one.
  leave(company.ids.nila)
  const told = async (name: 'ayesha' | 'rafi') =>
    (await company.as(name).rpc('notify.list')).items.filter(({ text }) => text.includes('who has left'))
  expect(await told('ayesha')).toMatchObject([{ text: expect.stringContaining('Choose a hiring manager') }])
  expect(await told('rafi')).toEqual([])
})

test('a hiring manager leaves, also once the job whose contract names them is deleted with its applicants', async () => {
  const { person, job } = await hire()
  const { rpc } = company.as('ayesha')
  await rpc('hiring.job.close', job.id)
  await company.pass({ minutes: 1 })
  // One mail so far, which is compared with the count after the removal: closing the job must send
  // her nothing.
  expect(company.mailsTo(EMAIL)).toHaveLength(1)
  await rpc('hiring.job.remove', job.id, { withApplicants: true })
  await company.pass({ minutes: 1 })
  expect(company.mailsTo(EMAIL)).toHaveLength(2)
  // Her contracts outlast the job and the application that they came from, and she can still
  // accept them.
  expect(documents(person)).toMatchObject([{ status: 'sent' }, {}])
  // the page of their application is gone
  expect(company.lastMail(EMAIL)).toContain('?join=')
  // For those who look after joining, both papers are summed up as one entry, with their names
  // joined and one status.
  const joinsWith = company.inside(call => call.modules.hire?.(call, person)?.contract)
  expect(joinsWith).toEqual({ name: 'Appointment letter and Confidentiality agreement', status: 'sent' })
  // The contracts still name the manager while their job is gone. The test ends with her leaving,
  // which must go through without an error.
  leave(company.ids.nila)
})

test('whoever comes back joins with the contracts of this time, and the earlier ones stay on record', async () => {
  const { person, job } = await hire()
  accept(person)
  await company.pass({ minutes: 1 })
  // The clock has moved on by a minute, so this approval is later than the first one.
  const decidedAt = company.clock.now.toISOString()
  const next = await someApplication(company, job.id, { status: 'approved', personId: person, decidedAt })
  company.inside(call => call.tell('application.approved', { application: next, job: job.id, person }))
  // Both are waiting again: what she accepted for the first application doesn't count for the new
  // one.
  expect(documents(person).map(({ status }) => status)).toEqual(['sent', 'sent'])
  const { rpc } = company.as('ayesha')
  const [letter] = await rpc('hiring.contract.sent', application)
  // The earlier application keeps its own signed letter on its list.
  expect(letter).toMatchObject({ status: 'accepted' })

  // on an old screen
  expect(await outcome(rpc('hiring.contract.reissue', application, letter?.id ?? '', 'Typo'))).toBe('stale')
  // The refused correction must not have added a contract or taken one away.
  expect(documents(person).map(({ status }) => status)).toEqual(['sent', 'sent'])
})

test('somebody who works here already signs a corrected contract as any other paper', async () => {
  const { person } = await hire()
  accept(person)
  await company.pass({ minutes: 1 })
  // From here on she counts as having started, so a corrected contract reaches her as a sign
  // request and no longer through the joining steps.
  company.inside(call => call.records(People).change(person, { status: 'Active', signIn: true }))
  const { rpc } = company.as('ayesha')
  const [letter] = await rpc('hiring.contract.sent', application)
  const correct = () => rpc('hiring.contract.reissue', application, letter?.id ?? '', 'Wrong probation')
  const sadia = company.as(EMAIL)
  const toSign = async () => (await sadia.rpc('sign.list', { group: 'toSign' })).items
  // The document of the letter that she signed first. Its status shows, at each stage below,
  // whether that letter still counts.
  const signedBefore = () =>
    company.inside(call => call.records(SentContracts).need(letter?.id ?? '')).accepted?.document ?? ''
  const paper = () => company.inside(call => call.records(Documents).need(signedBefore()))
  // The corrected letter waits; the accepted one beside it is the agreement, which wasn't
  // corrected.
  expect(await correct()).toMatchObject([{ status: 'sent' }, { status: 'accepted' }])
  expect(await outcome(correct())).toBe('stale')

  // what they signed counts until they sign the corrected one, and goes on where they decline that or nobody asks any more
  for (const end of [
    (id: string) => sadia.rpc('sign.decide', id, 'decline', 'The pay is lower'),
    (id: string) => rpc('sign.cancel', id),
  ]) {
    await end((await toSign())[0]?.id ?? '')
    await company.pass({ minutes: 1 })
    // The correction is withdrawn, so the signed letter is back on the list under its old id.
    expect(await rpc('hiring.contract.sent', application)).toMatchObject([{ id: letter?.id }, {}])
    // Corrects once more after each ending. The first round shows that this is possible again, and
    // the second leaves a waiting correction for the steps after the loop.
    await correct()
  }
  expect(documents(person).map(({ name }) => name)).toEqual([
    'Appointment letter',
    'Confidentiality agreement',
  ])
  expect(paper().status).toBe('filed')

  // sent again, it takes the place of the one that waits
  await company.as('nila').rpc('hiring.contract.send', application, {})
  // The earlier request has to be gone, or she could sign two versions of the same letter.
  const [waiting, ...more] = await toSign()
  expect(more).toEqual([])
  // A plain coloured rectangle does as the picture of her signature, which she saves before she
  // signs.
  const drawn = sharp({ create: { width: 200, height: 60, channels: 4, background: '#1c2b5a' } }).png()
  await sadia.rpc('sign.mine.save', `data:image/png;base64,${(await drawn.toBuffer()).toString('base64')}`)
  await sadia.rpc('sign.decide', waiting?.id ?? '', 'sign', '')
  await company.pass({ minutes: 1 })
  expect(await rpc('hiring.contract.sent', application)).toMatchObject([
    { status: 'accepted', acceptedName: 'Sadia Afrin', download: true },
    { status: 'accepted' },
  ])
  const { ayesha } = company.ids
  // The version that she signed was sent by Nila, yet the first letter is withdrawn in Ayesha's
  // name and with her reason. Both were handed on from the correction when the letter was sent
  // again.
  expect(paper()).toMatchObject({ status: 'withdrawn', withdrawn: { by: ayesha, why: 'Wrong probation' } })
  const { b64 } = await rpc('hiring.contract.pdf', application, '')
  expect(Buffer.from(b64, 'base64').subarray(0, 5).toString()).toBe('%PDF-')
  // a signed contract tells what somebody earns
  await rpc('people.access.rules', company.ids.farhana, { areas: { payroll: 'off' }, deny: [] })
  const farhana = company.as('farhana')
  expect(await farhana.rpc('hiring.contract.sent', application)).toMatchObject([{ download: false }, {}])
  expect(await outcome(farhana.rpc('hiring.contract.pdf', application, ''))).toBe('forbidden')
})
