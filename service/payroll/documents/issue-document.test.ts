/*
 * Runs pay documents through their whole life against a test company: who may look at and issue
 * them, when they are only drafts, how they are sent, withdrawn and found again, and what they
 * still say after names change. The tests go through the same calls as the app and reach into the
 * records only to set up what those calls don't. Most of them save a month's pay and approve it
 * first, because approval decides whether a paper is final. The helpers at the top build one order
 * per kind of document from the person's pay profile.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { firstAnswers } from '../../../model/compliance/setup'
import type { PayDocOrder } from '../../../model/payroll/pay-documents'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import type { Sent } from '../../../model/payroll/short-names'
import { Documents } from '../../documents'
import { DETAILS_ID, Details, saveCompanyPapers } from '../../kernel/company-details'
import { People } from '../../people'
import { outcome } from '../../testing'
import { Lines } from '../months/month-records'
import { disclosuresOf, openPayingCompany, type PayingCompany, sheetOf } from '../testing'

const MONTH = '2026-11'
const SIGNATURE =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * The cast only quiets the type checker: for somebody without a pay profile this gives undefined,
 * and order then fails on reading its id.
 */
const profileOf = async (person: string) =>
  (await company.load(MONTH)).emps.find(one => one.person === person) as Sent<PayProfile>
/**
 * The id is that of the pay profile, not of the person. A certificate is asked for by the first
 * month of its financial year, 2026-07, the other kinds by the month of pay.
 */
const order = async (kind: PayDocOrder['kind'], person: string): Promise<PayDocOrder> => ({
  ...{ kind, id: (await profileOf(person)).id, per: kind === 'cert' ? '2026-07' : MONTH, paid: '' },
  ...{ date: '2026-12-02', seal: true, to: '', pur: '' },
})
const look = async (who: string, kind: PayDocOrder['kind'], person: string) =>
  company.as(who).rpc('legacy:apiPayDoc', await order(kind, person))

test('nobody signs for pay that they set themselves, as long as somebody else can', async () => {
  const { farhana, rafi } = company.ids
  const raise = async (person: string) => {
    // The profile is read, changed in its basic pay alone and sent back whole.
    const profile = await profileOf(person)
    const a = { ...profile.a, basic: 900_000 }
    await company.as('farhana').rpc('legacy:apiPayEmpSave', [{ ...profile, a }])
  }
  // Farhana sets her own pay as well as Rafi's, since the rule covers any pay she has set, not
  // just what she gets herself.
  for (const person of [farhana, rafi]) {
    await raise(person)
    const asked = await order('emp', person)
    // Even looking at the paper is refused, not only issuing and mailing it.
    for (const method of ['legacy:apiPayDoc', 'payroll.doc.pdf', 'legacy:apiPaySend'] as const)
      await expect(company.as('farhana').rpc(method, asked)).rejects.toThrow('ask Ayesha Rahman.')
    // The owner sees the new pay at once. 900000 is grouped in lakhs on paper, hence 9,00,000.
    expect(JSON.stringify((await look('ayesha', 'emp', person)).paper)).toContain('9,00,000')
  }
  await company.pass({ minutes: 1 })
  await company.save(MONTH)
  await company.approve(MONTH)
  // With the month approved, Farhana may look at Rafi's paper again. Her own stays forbidden, as
  // approval doesn't change whose pay it is.
  await look('farhana', 'emp', rafi)
  expect(await outcome(look('farhana', 'emp', farhana))).toBe('forbidden')

  // who may only look at salaries issues nothing
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll: 'view' }, deny: [] })
  // Now that Farhana may only view, nobody else is left to issue the paper, so Ayesha can look at
  // her own although she has just set that pay.
  const own = await profileOf(company.ids.ayesha)
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...own, a: { ...own.a, basic: 90_000 } }])
  await look('ayesha', 'emp', company.ids.ayesha)
})

test('a certificate tells of the months that are approved, and waits for none that comes after them', async () => {
  const { rafi } = company.ids
  await company.save('2026-10')
  // Only October is saved so far and it isn't approved, so the certificate has no final month to
  // tell of.
  expect(await look('farhana', 'cert', rafi)).toMatchObject({ draft: 'approval' })
  await company.approve('2026-10')
  await company.save(MONTH)
  const certificate = await look('farhana', 'cert', rafi)
  // November is saved but not approved. The certificate stays final and covers October alone,
  // rather than turning into a draft.
  expect(certificate).toMatchObject({ draft: false, deposits: [{ m: '2026-10' }] })
  expect(JSON.stringify(certificate.paper)).not.toContain('Nov 2026')
  // one that is missing among them would make it wrong
  await company.approve(MONTH)
  // November stays approved while October before it is opened again. That leaves a gap inside the
  // certificate's months, unlike an open month at the end.
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-10', 'A bonus was left out')
  expect(await look('farhana', 'cert', rafi)).toMatchObject({ draft: 'approval' })
})

test('nobody gets a certificate of what they pay themselves, nor of somebody else under their name', async () => {
  const { farhana, rafi, tanvir } = company.ids
  // Tanvir is given payroll first, so that he can save pay at all, and then raises his own.
  company.inside(call => call.records(People).change(tanvir, { compliance: ['payroll'] }))
  const own = await profileOf(tanvir)
  const raised = { ...own, a: { ...own.a, basic: 900_000 } }
  await company.as('tanvir').rpc('legacy:apiPayEmpSave', [raised])
  const asked = await order('emp', tanvir)
  // Farhana had no part in this raise, yet she is refused: the pay was set by the very person the
  // paper is for, so it takes an owner to vouch for it.
  await expect(company.as('farhana').rpc('payroll.doc.pdf', asked)).rejects.toThrow('an owner issues this')
  await company.as('ayesha').rpc('payroll.doc.pdf', asked)

  const { a } = await profileOf(rafi)
  // An empty id and person make this a new profile with no colleague behind it, copied from
  // Farhana's so that the remaining fields are filled.
  const outsider = { ...(await profileOf(farhana)), id: '', person: '', name: 'Karim Uddin', a }
  await company.as('farhana').rpc('legacy:apiPayEmpSave', [outsider])
  const karim = (await company.load(MONTH)).emps.find(
    ({ name }) => name === 'Karim Uddin',
  ) as Sent<PayProfile>
  // With that name the papers of an outsider would pass for those of Farhana, so the name is
  // refused when saving, before any paper exists.
  const renamed = company.as('farhana').rpc('legacy:apiPayEmpSave', [{ ...karim, name: 'Farhana Akter' }])
  await expect(renamed).rejects.toThrow('is called Farhana Akter already')
})

test('whoever decided on pay with a grade signs for it no more than who typed it', async () => {
  const { rafi } = company.ids
  const raise = { level: 'S2', reason: 'increment', effective: '2026-12-01', note: '' } as const
  // A gross of null records a level without deciding on the pay.
  const record = async (who: string, gross: number | null) => {
    await company.as(who).rpc('grades.person.set', rafi, { ...raise, gross })
    await company.pass({ minutes: 1 })
  }
  const issue = async () => company.as('farhana').rpc('payroll.doc.pdf', await order('emp', rafi))
  // Issuing works before any grade is recorded, which shows that the refusals below come from the
  // grade and nothing else.
  await issue()
  await record('farhana', 300_000)
  await expect(issue()).rejects.toThrow('You set this pay')
  // another level with the same pay isn't a decision on it, nor does it go with its entry
  await record('ayesha', null)
  await expect(issue()).rejects.toThrow('You set this pay')
  const { history } = await company.as('farhana').rpc('grades.person.get', rafi)
  // The history names who made an entry, so Farhana's own is found by her name; the owner's later
  // entry stands beside it.
  const own = history.find(({ by }) => by === 'Farhana Akter')
  await company.as('farhana').rpc('grades.history.remove', rafi, own?.id ?? '', 'It was wrong')
  // Taking the entry away doesn't undo her decision, or she could clear herself by deleting it.
  await expect(issue()).rejects.toThrow('You set this pay')

  // The raise takes effect on 2026-12-01, so December is the month whose approval lets her sign
  // again.
  await company.save('2026-12')
  await company.approve('2026-12')
  await issue()
})

test('papers of pay that isn’t approved are unsigned drafts, and nobody is sent them', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  // The signature has to be there from the start, otherwise its absence from a draft would prove
  // nothing.
  await owner.rpc('legacy:apiPayBrandImage', 'sigA', SIGNATURE, 'signature.png', 'image/png')
  await company.save(MONTH)
  const slips = { per: MONTH, paid: '', date: '2026-12-02', seal: true }
  // Gives the draft state and whether a picture is embedded in the paper, which shows as a
  // data:image address somewhere in its JSON.
  const isSigned = async (kind: 'slip' | 'cert') => {
    const { paper, draft } = await look('farhana', kind, rafi)
    return [draft, JSON.stringify(paper).includes('data:image')]
  }
  for (const kind of ['slip', 'cert'] as const) {
    // The order asks for the seal, but a draft carries no picture even so.
    expect(await isSigned(kind)).toEqual(['approval', false])
    const sent = company.as('farhana').rpc('legacy:apiPaySend', await order(kind, rafi))
    await expect(sent).rejects.toThrow('Have this pay approved first')
  }
  // Sending to everybody goes by the same rule as sending to one person.
  await expect(owner.rpc('payroll.slips.send', slips)).rejects.toThrow('Have this pay approved first')
  // nor does another paper tell of it
  expect(JSON.stringify((await look('farhana', 'emp', rafi)).paper)).not.toContain('Take-home')

  await company.approve(MONTH)
  for (const kind of ['slip', 'cert'] as const) expect(await isSigned(kind)).toEqual([false, true])
  await owner.rpc('payroll.slips.send', slips)
  // opened again before the first one left
  await owner.rpc('undo.now', 'payroll.approval', MONTH, 'It pays too much')
  // Time passes so that waiting slips would go out. Nobody has an outcome afterwards, so opening
  // the month again held them back.
  await company.pass({ minutes: 1 })
  const { people } = await owner.rpc('payroll.slips.state', MONTH)
  expect(people.filter(({ outcome }) => outcome)).toEqual([])
})

test('signatures and the seal are there for whoever issues documents with them', async () => {
  const owner = company.as('ayesha')
  for (const image of ['sigA', 'seal'] as const)
    await owner.rpc('legacy:apiPayBrandImage', image, SIGNATURE, 'signature.png', 'image/png')
  await company.save(MONTH)
  await company.approve(MONTH)
  // Looks at the brand and at a slip together, since a picture could get out through either.
  const reads = async () => {
    const brand = await company.as('farhana').rpc('legacy:apiPayBrand')
    const { paper } = await look('farhana', 'slip', company.ids.rafi)
    return [brand.imagesHidden, JSON.stringify([brand, paper]).includes('data:image')]
  }
  // imagesHidden is undefined here because payBrand leaves it out for whoever may issue documents.
  expect(await reads()).toEqual([undefined, true])
  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { payroll: 'view' }, deny: [] })
  // With view rights the slip itself can still be read, but without pictures, and the brand says
  // that they are hidden.
  expect(await reads()).toEqual([true, false])
})

test('a slip that was wrong is withdrawn with a reason, told to whoever had it, and sent anew', async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  await company.save(MONTH)
  await company.approve(MONTH)
  const asked = await order('slip', rafi)
  // Sends the slip and answers with the list of sent ones that the document then shows.
  const send = async () => {
    await farhana.rpc('legacy:apiPaySend', asked)
    return (await look('farhana', 'slip', rafi)).sent
  }
  const [slip] = await send()
  expect(slip?.title).toBe('Pay slip - Rafi Islam - Nov 2026')
  // outcome turns a refusal into its kind, and otherwise gives the result of the call. Here null
  // means that the withdrawal went through.
  const withdraw = (who = 'farhana') =>
    outcome(company.as(who).rpc('legacy:apiPayDocVoid', slip?.id ?? '', 'Wrong basic salary'))
  expect(await withdraw('tanvir')).toBe('forbidden')
  expect(await withdraw()).toBeNull()
  // Withdrawing the same slip a second time is refused as stale, so Rafi isn't told twice.
  expect(await withdraw()).toBe('stale')
  const [told] = (await company.as('rafi').rpc('notify.list', 1)).items
  expect(told?.text).toBe(`${slip?.title} is withdrawn, and a corrected one follows: Wrong basic salary`)
  // The slip is gone from Rafi's own records too, not just marked in the payroll.
  expect((await company.as('rafi').rpc('records.boot', rafi)).items).toEqual([])
  const { people } = await farhana.rpc('payroll.slips.state', MONTH)
  // Nobody counts as having a slip any more, which leaves the way free to send it again.
  expect(people.filter(one => one.outcome)).toEqual([])
  // The list holds the new slip alone; the withdrawn one isn't counted as sent.
  expect(await send()).toHaveLength(1)
})

test('whoever is paid is told once of each slip, and finds the newest at once', async () => {
  const rafi = company.as('rafi')
  const told = async () => (await rafi.rpc('notify.list', 1)).items.map(({ text }) => text)
  await company.save(MONTH)
  await company.approve(MONTH)
  // Approval alone doesn't hand out a slip: there is none to find until it is sent.
  expect(await rafi.rpc('payroll.slip.mine')).toBeNull()
  const asked = await order('slip', company.ids.rafi)
  // The same order goes out twice, and the single notice below shows that the repeat is not told
  // again.
  for (const _sent_and_asked_for_again of [1, 2]) await company.as('farhana').rpc('legacy:apiPaySend', asked)
  expect(await told()).toEqual(['Your pay slip for November 2026 is here'])
  const slip = await rafi.rpc('payroll.slip.mine')
  expect(slip?.month).toBe(MONTH)
  expect((await rafi.rpc('documents.open', slip?.id ?? '')).name).toContain('Rafi Islam')
  // Sending twice still gives one line of figures. Nothing is deducted here, so net equals gross.
  expect(await rafi.rpc('payroll.slips.figures')).toEqual([
    { ...slip, net: 42_000, gross: 42_000, bonus: 0, tax: 0, employeePf: 0, loan: 0 },
  ])
  // Lipi's pay was approved in the same month, but no slip was sent to her, so she finds nothing
  // and gets an empty list.
  expect(await company.as('lipi').rpc('payroll.slip.mine')).toBeNull()
  expect(await company.as('lipi').rpc('payroll.slips.figures')).toEqual([])

  await company.save('2026-10')
  await company.approve('2026-10')
  await company.pass({ minutes: 1 })
  await company.as('farhana').rpc('legacy:apiPaySend', { ...asked, per: '2026-10' })
  expect(await told()).toEqual(['Your pay slip for October 2026 is here'])
  // October's slip was sent last, yet November's remains the newest: the month of pay decides, not
  // the time of sending.
  expect(await rafi.rpc('payroll.slip.mine')).toEqual(slip)
})

test('the files for the tax office lie on the task to deposit the month’s tax, for those alone who see pay', async () => {
  const { tanvir } = company.ids
  const owner = company.as('ayesha')
  const answers = { type: 'Private limited company' as const, salaries: true, employees: 6 }
  await owner.rpc('legacy:apiKxSetup', { ...firstAnswers('2026-12-01'), ...answers })
  // Tanvir may see all of compliance but not pay, which makes him the one who must not find the
  // files.
  company.inside(call => call.records(People).change(tanvir, { compliance: ['see_all'] }))
  // Saves the sheet as it stands with the wish to make the files, then lets a minute pass in which
  // they are made.
  const make = async () => {
    const sheet = await company.load(MONTH)
    await company.as('farhana').rpc('legacy:apiPaySave', MONTH, { ...sheetOf(sheet), make: true })
    await company.pass({ minutes: 1 })
  }
  // The place in the list is added to eleven digits, so that people get different numbers of
  // twelve digits, such as 481200350110 and 481200350111.
  await company.save(MONTH, lines => lines.map((line, at) => ({ ...line, tin: `48120035011${at}` })))
  for (const _made_and_made_anew of [1, 2]) await make()
  await owner.rpc('payroll.void', MONTH, 'Saved the wrong month')
  await company.save(MONTH)
  await make()
  const filed = { title: 'eTDS files, November 2026', status: 'filed' } as const
  // The files were made three times, with the month voided in between, and still only one filed
  // document may exist.
  expect(company.inside(call => call.records(Documents).count(filed))).toBe(1)
  const { task } = await company.load(MONTH, 'ayesha')
  const filesOf = async (who: string) => {
    const { files } = (await company.as(who).rpc('legacy:apiKxBoot')) as ComplianceBoot
    return files.filter(file => file.task === task?.id)
  }
  const [file, ...others] = await filesOf('ayesha')
  // The rest of the list is compared as well, so a second file on the task would fail the test.
  expect([file?.name, others]).toEqual(['eTDS files 2026-11.zip', []])
  expect(await filesOf('tanvir')).toEqual([])

  // whoever takes them from there would declare what isn't so any more
  await company.save(MONTH, lines => lines.map(line => ({ ...line, tax: 500 })))
  expect(await filesOf('ayesha')).toEqual([])
  await make()
  expect(await filesOf('ayesha')).toHaveLength(1)

  // everybody's TIN stands in them: who opens them is noted, and who may only look at salaries doesn't
  const { farhana, rafi } = company.ids
  company.inside(call => call.records(People).change(farhana, { compliance: ['payroll', 'see_all'] }))
  const open = () => outcome(company.as('farhana').rpc('legacy:apiKxFile', file?.id ?? ''))
  // The id was taken before the files were made anew and still opens them.
  expect(await open()).toMatchObject({ mime: 'application/zip' })
  // Opening the archive once leaves a note on Rafi, although Farhana asked for the file and not
  // for him.
  expect(disclosuresOf(company, rafi)).toMatchObject([
    { viewer: farhana, what: 'TIN', reason: 'eTDS files, November 2026' },
  ])
  await owner.rpc('people.access.rules', farhana, { areas: { payroll: 'view' }, deny: [] })
  // She is told that there is no such file rather than that it is forbidden.
  expect(await open()).toBe('notfound')
})

test('a slip opened without its month says when that was paid, and its letterhead the country', async () => {
  // The address is saved without a country, so the one on the letterhead must have been added.
  company.inside(call => saveCompanyPapers(call, { address: 'Plot 14, Konabari, Gazipur' }))
  await company.save(MONTH)
  const asked = { ...(await order('slip', company.ids.rafi)), per: '' }
  // The order names neither a month nor a payday. The answer falls back on the month that was
  // saved, and the paper gives 1 December for November's pay.
  const { per, paper } = await company.as('farhana').rpc('legacy:apiPayDoc', asked)
  expect(per).toBe(MONTH)
  for (const text of ['1 December 2026', 'Gazipur, Bangladesh']) expect(JSON.stringify(paper)).toContain(text)
})

test('a slip printed again tells who the company and its colleague were when it was approved', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  const rename = (name: string) => company.inside(call => call.records(Details).change(DETAILS_ID, { name }))
  // Asks for the paper anew on each call, so it shows what the slip says at that moment.
  const slip = async () => JSON.stringify((await look('farhana', 'slip', rafi)).paper)
  rename('Meghna Knit')
  await owner.rpc('people.update', rafi, { tin: '481200350117' })
  await company.save(MONTH)
  await company.approve(MONTH)
  await company.pass({ days: 1 })
  // the first number is no other one
  company.inside(call => saveCompanyPapers(call, { tin: '111122223333' }))
  // The company's number is entered only after the approval, yet the slip shows it: it fills a gap
  // and replaces nothing.
  expect(await slip()).toContain('111122223333')
  await company.pass({ days: 1 })
  rename('Padma Fashion')
  company.inside(call => {
    saveCompanyPapers(call, { tin: '444455556666' })
    call.records(People).change(rafi, { name: 'Rafi Newname' })
  })
  await owner.rpc('people.update', rafi, { tin: '481200350199' })
  // The two personal numbers share their first ten digits, so their last four, 0117 and 0199, tell
  // the old from the new.
  for (const text of ['Meghna Knit', 'Rafi Islam', '0117']) expect(await slip()).toContain(text)
  for (const text of ['Padma Fashion', 'Newname', '0199']) expect(await slip()).not.toContain(text)

  // as months are that an earlier build approved
  company.inside(call => {
    // Takes fixedOn out of each line and saves the rest, which leaves approved lines without a
    // note of when they were fixed.
    for (const { id, fixedOn: _fixedOn, ...line } of call.records(Lines).find())
      call.records(Lines).save({ id, ...line })
  })
  // Even without fixedOn an approved slip keeps the old company name.
  expect(await slip()).toContain('Meghna Knit')
  // what isn't approved yet goes out in today's name
  await owner.rpc('undo.now', 'payroll.approval', MONTH, 'Rafi’s loan was forgotten')
  expect(await slip()).toContain('Padma Fashion')
})
