/*
 * Exercises letters from the outside, through the same named methods a client calls, against a
 * freshly staffed company with a clock that tests can move. Most expectations turn on who is
 * calling: ayesha acts as the owner, while tanvir, farhana and rafi show what narrower rights
 * allow or refuse. Steps within a test build on each other, since numbers taken, templates saved
 * and hours passed stay in that company until the test ends. Only where no method is used for a
 * change do tests write the records directly, through company.inside.
 */
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CompanyOnPaper } from '../../model/company/details'
import { fieldKeysOf } from '../../model/letters/field-values'
import type { LetterTemplate } from '../../model/letters/letter'
import { checkLetterDoc } from '../../model/letters/letter-doc'
import { defaultLetterheadDesign } from '../../model/letters/letterhead'
import { draftOf } from '../../model/letters/template-draft'
import { DETAILS_ID, Details } from '../kernel/company-details'
import type { PlainPage } from '../kernel/http'
import { showPublicPage } from '../kernel/public-pages'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { type Reference, References } from './numbers/references'

/**
 * Opened anew before each test and closed after it, so counters, templates and the moved clock
 * don't carry over into the next one.
 */
let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('every built-in letter asks for all that nobody can know', async () => {
  const { templates, fields, groups } = await company.as('ayesha').rpc('docs.letters')
  expect(templates.length).toBeGreaterThanOrEqual(20)
  const known = fields.map(({ key }) => key)
  for (const { key, subject, body, asks, grp } of templates) {
    expect(checkLetterDoc(body), key).toBeUndefined()
    const asked = asks.map(ask => ask.key)
    // Fields are gathered from the body and from the subject, where the pattern takes the word
    // between braces: 'Thanks for {projectName}, {pid}' gives projectName and pid.
    const used = [...fieldKeysOf(body), ...[...subject.matchAll(/\{(\w+)\}/g)].map(([, field]) => field)]
    // whoever tells no gender would be written about as “they plans”
    expect(used, key).not.toContain('he')
    // Each field used must be known or asked for. Comparing the leftovers with an empty list makes
    // a failure show the very fields that nobody would fill.
    expect(
      used.filter(field => ![...known, ...asked].includes(field as string)),
      key,
    ).toEqual([])
    // The other way round: an ask that neither the subject nor the body uses would make the writer
    // type something that appears nowhere.
    expect(
      asked.filter(ask => !used.includes(ask)),
      key,
    ).toEqual([])
    expect(groups.map(({ id }) => id)).toContain(grp)
  }
})

test('two people who number 25 letters at once never get the same number', async () => {
  const take = (who: string) => company.as(who).rpc('docs.refs.take', 'noc-travel', 25)
  // Three calls of 25 run side by side, two of them by the same person, so 75 different references
  // and 75 different check codes must come out.
  const taken = (await Promise.all([take('ayesha'), take('tanvir'), take('ayesha')])).flat()
  expect(new Set(taken.map(({ ref }) => ref)).size).toBe(75)
  expect(new Set(taken.map(({ verify }) => verify)).size).toBe(75)
  // Promise.all keeps the order of the calls, so this is the first number of ayesha's first call,
  // which has to be 001.
  expect(taken[0]).toMatchObject({ ref: 'MEGHNA/NOC/2026/001', day: '2026-12-01' })
  // what isn't issued yet shows nobody's number
  expect((await company.as('ayesha').rpc('docs.letters')).refExample).toBe('MEGHNA/NOC/2026/…')
  // another kind counts on its own, and so does another year
  const [other] = await company.as('ayesha').rpc('docs.refs.take', 'experience', 1)
  // The 75 numbers taken for noc-travel leave this kind at its start, 001.
  expect(other?.ref).toBe('MEGHNA/EXP/2026/001')
  // Forty days after 1 December 2026 is 10 January 2027, so the year in the reference changes and
  // the count begins again at 001.
  await company.pass({ days: 40 })
  const [next] = await company.as('ayesha').rpc('docs.refs.take', 'noc-travel', 1)
  expect(next?.ref).toBe('MEGHNA/NOC/2027/001')
})

test('a paper numbering goes on, and no number comes back', async () => {
  const owner = company.as('ayesha')
  expect(await owner.rpc('docs.refs.seed', 'noc-travel', 48)).toEqual({ next: 'MEGHNA/NOC/2026/048' })
  // nothing was numbered yet, so a mistyped start can be put right
  await owner.rpc('docs.refs.seed', 'noc-travel', 12)
  const [first] = await owner.rpc('docs.refs.take', 'noc-travel', 1)
  expect(first?.ref).toBe('MEGHNA/NOC/2026/012')
  // Once 012 has been given out, the same start that was accepted a moment ago is refused, and the
  // message names the taken reference.
  await expect(owner.rpc('docs.refs.seed', 'noc-travel', 12)).rejects.toThrow('MEGHNA/NOC/2026/012 is taken')

  // a pattern that leads to the same texts passes over those that are taken
  const settings = (pattern: string) =>
    owner.rpc('docs.letters.settings', { refStyle: { pattern, co: 'MEGHNA', digits: 3 }, verify: false })
  // With the kind and year written out, this pattern yields the very texts of the earlier style,
  // such as MEGHNA/NOC/2026/012. Seeding 12 now goes through, and taking a number has to skip 012
  // and give 013.
  await settings('MEGHNA/NOC/2026/{SEQ}')
  await owner.rpc('docs.refs.seed', 'noc-travel', 12)
  const [again] = await owner.rpc('docs.refs.take', 'noc-travel', 1)
  // The settings above turned verify off, so the number comes with an empty check code.
  expect(again).toEqual({ ref: 'MEGHNA/NOC/2026/013', verify: '', day: '2026-12-01' })
  // Without {SEQ} every letter of a kind and year would get the same text, so such a pattern is
  // refused.
  await expect(settings('{CO}/{TYPE}/{YYYY}')).rejects.toThrow('{SEQ}')
})

test('who may write which letter, and to whom', async () => {
  const names = async (who: string) =>
    (await company.as(who).rpc('docs.audience')).people.map(({ name }) => name)
  expect(await outcome(names('rafi'))).toBe('forbidden')
  expect(await names('tanvir')).toEqual(['Rafi Islam'])
  // nobody but an owner writes their own
  expect(await names('farhana')).not.toContain('Farhana Akter')
  expect(await names('ayesha')).toContain('Ayesha Rahman')

  const issued = async (who: string) =>
    (await company.as(who).rpc('docs.letters')).templates.filter(one => one.canIssue).map(({ key }) => key)
  expect(await issued('tanvir')).toContain('noc-travel')
  expect(await issued('tanvir')).not.toContain('termination')
  expect(await issued('farhana')).toContain('termination')
  // money is for those who may see salaries
  expect(await issued('farhana')).not.toContain('salary-cert')
  // The right to issue is checked again when numbers are taken, and not just shown as canIssue in
  // the list.
  expect(await outcome(company.as('tanvir').rpc('docs.refs.take', 'termination', 1))).toBe('forbidden')
})

test('private details leave only with a right to them, and are logged', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('people.update', rafi, { passport: 'A01234567', nid: '1990123456789' })
  // The template decides what is released: the passport number is stored too, but noc-passport
  // gets only the NID.
  expect(await owner.rpc('docs.private', 'noc-passport', [rafi])).toEqual({
    [rafi]: { nid: '1990123456789' },
  })
  // For a custom letter the keys are named in the call, and only the named one comes back.
  expect(await owner.rpc('docs.private', 'custom', [rafi], ['passport'])).toEqual({
    [rafi]: { passport: 'A01234567' },
  })
  expect(await outcome(company.as('tanvir').rpc('docs.private', 'noc-passport', [rafi]))).toBe('forbidden')
  // A named key the caller may not have is left out, and the person keeps an empty entry; the call
  // itself doesn't fail. The noc-passport template above is refused outright.
  expect(await company.as('tanvir').rpc('docs.private', 'appreciation', [rafi], ['passport'])).toEqual({
    [rafi]: {},
  })
  // Lipi isn't among the people tanvir can write to, and the answer is notfound, not forbidden.
  expect(await outcome(company.as('tanvir').rpc('docs.private', 'appreciation', [company.ids.lipi]))).toBe(
    'notfound',
  )
})

test('the check page tells whether a letter stands, and nothing before it was issued', async () => {
  const [taken] = await company.as('tanvir').rpc('docs.refs.take', 'noc-travel', 1)
  const { ref, verify } = taken as { ref: string; verify: string }
  const { office, clock } = company
  // The page is shown from the path and the time alone, with no caller named, as for anybody who
  // opens it.
  const pageOf = (code: string) =>
    showPublicPage(office, { path: `/v/${code}`, now: clock.now.getTime() }) as PlainPage
  const check = (code = verify) => pageOf(code).title
  // A number that was taken but not issued looks the same as a code that doesn't exist.
  expect(check()).toBe('Not found')

  const change = (changes: Partial<Reference>) =>
    company.inside(call => {
      // The record is changed directly, which moves the reference from taken to issued and later
      // to withdrawn without sending a letter.
      const references = call.records(References)
      references.change(references.first({ ref })?.id ?? '', changes)
    })
  change({ letter: 'issued' })
  expect(check()).toBe('This letter is on record')
  // This name runs to more than 500 characters. It may appear only as the Company fact, cut to 100
  // at most, and not in the text of the page, where it could read as a statement of the page
  // itself.
  const tale = `Padma Garments, whose registration we checked ${'and checked '.repeat(40)}`
  company.inside(call => call.records(Details).change(DETAILS_ID, { name: tale }))
  const { text, facts = [] } = pageOf(verify)
  expect(text).not.toContain('Padma')
  const [, issuer = ''] = facts.find(([label]) => label === 'Company') ?? []
  expect(issuer).toContain('Padma Garments')
  expect(issuer.length).toBeLessThanOrEqual(100)
  change({ withdrawnAt: clock.now.toISOString() })
  expect(check()).toBe('This letter was withdrawn')
  expect(check(`${verify}x`)).toBe('Not found')
  expect(check('SAMPLECODE')).toBe('Not found')
})

test('pictures are drawn anew, and only real ones', async () => {
  const owner = company.as('ayesha')
  const signature = await sharp({ create: { width: 3000, height: 900, channels: 4, background: '#0000' } })
    .png()
    .toBuffer()
  const [ayesha] = await owner.rpc('docs.signatory.save', { name: 'Ayesha', title: '', defaultFor: [] })
  const [signed] = await owner.rpc(
    'docs.signatory.image',
    ayesha?.id ?? '',
    signature.toString('base64'),
    'image/png',
    'sign.png',
  )
  // The image comes back as a data URL, so the base64 is what follows the comma.
  const drawn = Buffer.from((signed?.image ?? '').split(',')[1] ?? '', 'base64')
  // From 3000 by 900 to 1000 by 300: the picture is scaled down by three and keeps its
  // proportions.
  expect(await sharp(drawn).metadata()).toMatchObject({ format: 'png', width: 1000, height: 300 })
  // An SVG announced as image/png with a .png name is still refused, because the content counts
  // and not what the caller says of it.
  const svg = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>').toString('base64')
  await expect(owner.rpc('docs.seal.save', svg, 'image/png', 'seal.png')).rejects.toThrow('PNG or JPG')
  expect(await outcome(company.as('tanvir').rpc('docs.seal.remove'))).toBe('forbidden')
})

test('a letterhead that no longer matches the company says so until somebody looked at it', async () => {
  const owner = company.as('ayesha')
  const rename = (papers: CompanyOnPaper) =>
    company.inside(call => call.records(Details).change(DETAILS_ID, { papers }))
  const { company: facts } = await owner.rpc('docs.audience')
  const design = { ...defaultLetterheadDesign(facts), phone: '02 111' }
  // made from the details as they are, it always matches
  rename({ phone: '02 111' })
  // No design has been saved yet, so there is nothing that could have fallen behind the details.
  expect(await owner.rpc('docs.letterhead.drift')).toEqual({})

  const use = { header: 'design', footer: 'design' } as const
  await expect(owner.rpc('docs.letterhead.design', { ...design, phone: '☎ 02 111' }, use)).rejects.toThrow(
    '☎',
  )
  await owner.rpc('docs.letterhead.design', design, use)
  // The clock moves on between saving, changing and confirming, so the three happen at different
  // times.
  await company.pass({ hours: 1 })
  rename({ phone: '02 222', legalName: facts.name })
  const { drift } = await owner.rpc('docs.letterhead.drift')
  // Only the phone is reported, with the present value in now and the printed one in shows.
  // Setting the legal name to the plain company name in the same change must add no item.
  expect(drift?.items).toEqual([{ label: 'Phone', on: expect.any(String), now: '02 222', shows: '02 111' }])
  await company.pass({ hours: 1 })
  expect((await owner.rpc('docs.letterhead.ack')).drift).toBeUndefined()
})

test('a template keeps its wording, and asks for what it names and nobody knows', async () => {
  const owner = company.as('ayesha')
  const { templates } = await owner.rpc('docs.letters')
  const original = templates.find(({ key }) => key === 'appreciation') as LetterTemplate
  const saved = await owner.rpc('docs.template.save', {
    ...draftOf(original),
    subject: 'Thanks for {projectName}, {pid}',
  })
  expect(saved).toMatchObject({ edited: true, version: 1, updatedBy: 'Ayesha Rahman' })
  // Of the two fields in the new subject, pid is known and projectName isn't, so an ask is added
  // at the end, with a label made from the key.
  expect(saved.asks.at(-1)).toEqual({ key: 'projectName', label: 'Project name', type: 'text' })
  // somebody who had it open at the same time hears of that, and can keep theirs as a copy
  const late = { ...draftOf(original), subject: 'Well done' }
  // This draft was made before ayesha's save, so saving it would overwrite her wording; an empty
  // key stores it as a template of its own.
  await expect(company.as('farhana').rpc('docs.template.save', late)).rejects.toThrow('Ayesha Rahman changed')
  expect(await company.as('farhana').rpc('docs.template.save', { ...late, key: '' })).toMatchObject({
    subject: 'Well done',
  })
  // Resetting brings back the wording but leaves the template hidden: the two are kept apart.
  await owner.rpc('docs.template.hide', 'appreciation', true)
  await owner.rpc('docs.template.reset', 'appreciation')
  const after = await owner.rpc('docs.letters')
  expect(after.templates.find(({ key }) => key === 'appreciation')).toMatchObject({
    subject: original.subject,
    edited: false,
    hidden: true,
  })

  // Without its key the draft becomes a new template. It has no built-in wording to return to, so
  // the first reset deletes it and the second finds nothing.
  const { key: _key, ...copy } = draftOf(original)
  const own = await owner.rpc('docs.template.save', { ...copy, name: 'Thanks (copy)' })
  await owner.rpc('docs.template.reset', own.key)
  expect(await outcome(owner.rpc('docs.template.reset', own.key))).toBe('notfound')
})

test('letters carry the seal of pay documents, their writer’s own signature and the number that slips print', async () => {
  const { ayesha, rafi } = company.ids
  const owner = company.as('ayesha')
  const drawn = sharp({ create: { width: 200, height: 60, channels: 4, background: '#1c2b5a' } }).png()
  const b64 = (await drawn.toBuffer()).toString('base64')
  await owner.rpc('legacy:apiPayBrandImage', 'seal', b64, 'seal.png', 'image/png')
  await owner.rpc('sign.mine.save', `data:image/png;base64,${b64}`)
  const { seal, sealFrom } = await owner.rpc('docs.letters')
  // The seal was saved for pay documents only, and letters borrow it until they get their own;
  // after docs.seal.save the source reads letters.
  expect([seal.slice(0, 14), sealFrom]).toEqual(['data:image/png', 'pay'])
  const { signer, people } = await owner.rpc('docs.audience')
  expect(signer.image).toContain('data:image/png')
  const numberOf = (person: string) => people.find(({ id }) => id === person)?.pid
  // Rafi was given no staff ID here, yet has one in the printed form, and it differs from
  // ayesha's.
  expect(numberOf(rafi)).toMatch(/^EMP-\d{4}$/)
  expect(numberOf(rafi)).not.toBe(numberOf(ayesha))
  const own = await owner.rpc('docs.seal.save', b64, 'image/png', 'seal.png')
  expect(own.sealFrom).toBe('letters')
})
