/*
 * Sends letters through the same rpc calls that people use, and compares what each of them can see
 * or do afterwards. By what the tests expect, ayesha and farhana administer letters, tanvir
 * manages rafi but not lipi, and the latter two mostly receive. employmentLetter takes the numbers
 * and builds a letter without sending it; a test alters it and hands it to docs.send. Refusals are
 * compared by a short code such as 'stale' through outcome, or by their words where the reason
 * matters. A new company is opened before each test, so nothing carries over.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LetterTemplate } from '../../../model/letters/letter'
import type { IssuedLetter } from '../../../model/letters/sending'
import { fileDocument } from '../../documents'
import { DETAILS_ID, Details } from '../../kernel/company-details'
import type { PlainPage } from '../../kernel/http'
import { showPublicPage } from '../../kernel/public-pages'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
  company.inside(call => {
    // The letters print these details. With an empty startDate the employment letter is refused,
    // as a later test shows, so everybody gets one here.
    for (const id of Object.values(company.ids))
      call.records(People).change(id, { jobTitle: 'Officer', startDate: '2025-01-05', team: 'Sales' })
  })
})
afterEach(() => company.close())

/**
 * Takes as many numbers as there are people, in the name of who, and pairs them by place: the
 * second person gets the second number. A refusal to take numbers rejects here already, before
 * docs.send is called.
 */
async function employmentLetter(
  who: string,
  people: string[],
  changes: Partial<IssuedLetter> = {},
): Promise<IssuedLetter> {
  // Read from changes before the numbers are taken, so that they belong to the template the letter
  // is sent with. The other changes are spread last and replace the defaults.
  const template = changes.template ?? 'employment'
  const taken = await company.as(who).rpc('docs.refs.take', template, people.length)
  return {
    kind: 'letter',
    template,
    people: people.map((personId, place) => ({ personId, ref: taken[place]?.ref ?? '' })),
    answers: { purpose: 'a house rental' },
    fills: {},
    signerId: 'me',
    seal: false,
    note: '',
    needsAck: false,
    notify: true,
    ...changes,
  }
}

test('letters go to each under a number of their own, into the register, their record and My documents', async () => {
  const { rafi, lipi } = company.ids
  const ayesha = company.as('ayesha')
  const letter = await employmentLetter('ayesha', [rafi, lipi])
  const { refs, sent } = await ayesha.rpc('docs.send', letter)
  expect({ refs, sent }).toEqual({ refs: ['MEGHNA/EMP/2026/001', 'MEGHNA/EMP/2026/002'], sent: 2 })

  const [item] = (await company.as('rafi').rpc('docs.inbox', {})).items
  expect(item).toMatchObject({ ref: refs[0], title: 'Employment certificate', kind: 'letter' })
  const file = await company.as('rafi').rpc('docs.open', item?.id ?? '', '')
  // The slashes of the reference turn into dashes in the file name.
  expect(file.name).toBe('Employment certificate - Rafi Islam (MEGHNA-EMP-2026-001).pdf')
  // The file travels as base64; its first five bytes, once decoded, show that it is a PDF and not
  // an error text.
  expect(Buffer.from(file.b64, 'base64').subarray(0, 5).toString()).toBe('%PDF-')
  expect((await company.as('rafi').rpc('records.boot', rafi)).items.map(({ title }) => title)).toContain(
    'Employment certificate (MEGHNA/EMP/2026/001)',
  )

  const found = await ayesha.rpc('docs.register', { q: 'Rafi' })
  expect(found.items).toMatchObject([
    { ref: refs[0], person: 'Rafi Islam', answers: letter.answers, signedBy: 'Ayesha Rahman' },
  ])
  // Depends on the docs.open above: the recipient has opened the letter by now, which the register
  // shows to the sender.
  expect(found.items[0]?.seen).toBeTruthy()
  expect((await ayesha.rpc('docs.register', { q: 'EMP/2026/002' })).items).toHaveLength(1)
  // The staff number isn't in the letter's own words, and still finds the letters of that person.
  const ofRafi = await ayesha.rpc('docs.register', { q: found.items[0]?.staffId ?? '' })
  expect(ofRafi.items).toMatchObject([{ ref: refs[0] }])
  // Two letters went out, and the manager's register has just the one to his own team member.
  // toMatchObject compares the length of a list too, so a second entry would fail here.
  expect((await company.as('tanvir').rpc('docs.register', {})).items).toMatchObject([{ personId: rafi }])
})

test('a second attempt keeps its numbers, and no number carries two letters', async () => {
  const { rafi, lipi } = company.ids
  const letter = await employmentLetter('ayesha', [rafi])
  // Without its answers the letter is refused, and its number stays usable: the same reference
  // goes out two lines below.
  expect(await outcome(company.as('ayesha').rpc('docs.send', { ...letter, answers: {} }))).toBe('error')
  const again = company.as('ayesha', { idem: 'the same save' })
  const answer = await again.rpc('docs.send', letter)
  // Under the same idem key the second call gives the first answer again. The single inbox item
  // proves that it didn't send another letter.
  expect(await again.rpc('docs.send', letter)).toEqual(answer)
  expect((await company.as('rafi').rpc('docs.inbox', {})).items).toHaveLength(1)

  // The reference that has just gone out, now with another person: a used number is refused as
  // stale.
  const other = { ...letter, people: [{ ...letter.people[0], personId: lipi }] } as IssuedLetter
  expect(await outcome(company.as('ayesha').rpc('docs.send', other))).toBe('stale')
  // Here the number is unused but was taken by the admin, so the manager can't send with it.
  const theirs = await employmentLetter('ayesha', [rafi])
  await expect(company.as('tanvir').rpc('docs.send', theirs)).rejects.toThrow('not taken')
})

test('nothing goes out with a gap; what is missing can be typed', async () => {
  const { lipi } = company.ids
  // Takes away what beforeEach filled in, for this one person. The error has to name both the
  // person and the field.
  company.inside(call => call.records(People).change(lipi, { startDate: '' }))
  const letter = await employmentLetter('ayesha', [lipi])
  await expect(company.as('ayesha').rpc('docs.send', letter)).rejects.toThrow(
    'missing for Lipi Akter: Joined on',
  )
  const fills = { joinDate: '2024-02-01' }
  // Has the missing date filled in, so that the emoji is the only thing left to refuse.
  const happy = { ...letter, fills, answers: { purpose: 'a house 🏠' } }
  await expect(company.as('ayesha').rpc('docs.send', happy)).rejects.toThrow("Letters can't print 🏠.")
  expect(await company.as('ayesha').rpc('docs.send', { ...letter, fills })).toMatchObject({ sent: 1 })
})

test('no blank page goes out signed, for somebody to fill', async () => {
  const { rafi } = company.ids
  // The refusal comes while the number is being taken, which is why outcome wraps employmentLetter
  // and not docs.send.
  expect(await outcome(employmentLetter('tanvir', [rafi], { template: 'custom' }))).toBe('forbidden')
  // A subject alone isn't enough: without a body the custom letter is refused, and with one
  // paragraph it goes out under the same number.
  const letter = await employmentLetter('ayesha', [rafi], { template: 'custom', subject: 'To you' })
  await expect(company.as('ayesha').rpc('docs.send', letter)).rejects.toThrow('says nothing yet')
  const body: IssuedLetter['body'] = {
    type: 'doc',
    content: [{ type: 'paragraph', content: [{ type: 'text', text: 'Thanks.' }] }],
  }
  expect(await company.as('ayesha').rpc('docs.send', { ...letter, body })).toMatchObject({ sent: 1 })
})

test('a letter never goes out in other words than its writer read', async () => {
  const { rafi } = company.ids
  const ayesha = company.as('ayesha')
  const employment = async () => {
    const { templates } = await ayesha.rpc('docs.letters')
    return templates.find(({ key }) => key === 'employment') as LetterTemplate
  }
  // The version is noted before the template is touched. Saving gives a second one and the reset a
  // third, and a letter must name the one that is current when it is sent.
  const before = await employment()
  const letter = await employmentLetter('tanvir', [rafi], { version: before.version })
  const { key, name, grp, descr, code, body, asks, opts } = before
  await ayesha.rpc('docs.template.save', { key, name, grp, descr, code, body, asks, opts, subject: 'New' })
  const changed = await employment()
  await ayesha.rpc('docs.template.reset', 'employment')
  // The version from before the change is refused as well, so a reset doesn't make it valid again.
  // Both attempts use the number with which the last one succeeds.
  for (const { version } of [before, changed])
    await expect(company.as('tanvir').rpc('docs.send', { ...letter, version })).rejects.toThrow('has changed')
  const { version } = await employment()
  expect(await company.as('tanvir').rpc('docs.send', { ...letter, version })).toMatchObject({ sent: 1 })
})

test('the register is narrowed to one kind of letter', async () => {
  const { rafi, lipi } = company.ids
  const ayesha = company.as('ayesha')
  await ayesha.rpc('docs.send', await employmentLetter('ayesha', [rafi, lipi]))
  const thanks = { template: 'appreciation', answers: { reason: 'your help' } }
  await ayesha.rpc('docs.send', await employmentLetter('ayesha', [rafi], thanks))
  const { letters, kinds } = await ayesha.rpc('docs.register.counts')
  // Counts letters and not sendings: one sending to two people makes 2 of the first kind, and with
  // the single letter of appreciation the total is 3.
  expect({ letters, kinds }).toEqual({
    letters: 3,
    kinds: [
      { name: 'Employment certificate', count: 2 },
      { name: 'Letter of appreciation', count: 1 },
    ],
  })
  const { items } = await ayesha.rpc('docs.register', { letter: 'Employment certificate' })
  // Both sides are sorted because the test is about who is in the list, not in which order.
  expect(items.map(({ personId }) => personId).sort()).toEqual([rafi, lipi].sort())
})

test('wording, private details and other teams are only for those with a right to them', async () => {
  const { rafi, lipi } = company.ids
  const { templates } = await company.as('tanvir').rpc('docs.letters')
  const body = templates.find(({ key }) => key === 'salary-cert')?.body
  const letter = await employmentLetter('tanvir', [rafi])
  // Each attempt differs from the valid letter in one thing and uses the same number. The
  // unchanged one goes last and succeeds, so the refusals above it come from the change and not
  // from the letter itself.
  const send = (changes: Partial<IssuedLetter>) =>
    outcome(company.as('tanvir').rpc('docs.send', { ...letter, ...changes }))
  expect(await send({ body })).toBe('forbidden')
  expect(await send({ template: 'salary-cert' })).toBe('forbidden')
  // Somebody outside the manager's team is answered with notfound and not forbidden, which doesn't
  // tell him that the person exists.
  expect(await send({ people: [{ personId: lipi, ref: letter.people[0]?.ref ?? '' }] })).toBe('notfound')
  expect(await send({})).toMatchObject({ sent: 1 })
})

test.each([
  ['salary-cert', 'its own words'],
  ['employment', 'salary-cert'],
])('a letter that shows pay stays out of the sight of managers: %s in %s', async (template, words) => {
  const { rafi } = company.ids
  const fills = { grossSalary: '85000', basicSalary: '42500' }
  const { templates } = await company.as('ayesha').rpc('docs.letters')
  // No template has the key 'its own words', so body is undefined in the first case and the
  // template's wording is used. In the second case an employment letter carries the wording of the
  // salary certificate, which shows that the words decide and not the template.
  const body = templates.find(({ key }) => key === words)?.body
  const letter = await employmentLetter('ayesha', [rafi], { template, body, fills })
  const { refs } = await company.as('ayesha').rpc('docs.send', letter)
  expect((await company.as('tanvir').rpc('docs.register', {})).items).toEqual([])
  const { items } = await company.as('tanvir').rpc('records.boot', rafi)
  // The paper in the person's record has the reference in its title, so the title is enough to
  // tell whether the manager sees it.
  expect(items.map(({ title }) => title).join()).not.toContain(refs[0])
  expect((await company.as('rafi').rpc('docs.inbox', {})).items).toHaveLength(1)
  const onProfile = async (who: string) => (await company.as(who).rpc('docs.person', rafi, {})).items.length
  // The recipient sees the letter, the manager an empty list and the admin the letter. The manager
  // isn't refused, since personDocuments filters out single letters for those in charge of a
  // person.
  expect([await onProfile('rafi'), await onProfile('tanvir'), await onProfile('ayesha')]).toEqual([1, 0, 1])
  // A colleague who isn't in charge is refused outright, before any list is read.
  expect(await outcome(company.as('lipi').rpc('docs.person', rafi, {}))).toBe('forbidden')
})

test('a People admin for whom Salary is off reads no paper that tells pay, and writes none', async () => {
  const { rafi, farhana } = company.ids
  const fills = { grossSalary: '85000', basicSalary: '42500' }
  const paying = await employmentLetter('ayesha', [rafi], { template: 'salary-cert', fills })
  const { refs, documents } = await company.as('ayesha').rpc('docs.send', paying)
  await company.as('ayesha').rpc('docs.send', await employmentLetter('ayesha', [rafi]))
  // Two papers that aren't letters: by what is expected below, a contract counts as telling pay
  // and a warning doesn't.
  company.inside(call => {
    const paper = { personId: rafi, module: 'hiring' } as const
    fileDocument(call, { ...paper, type: 'contract', title: 'Rafi, permanent contract' })
    fileDocument(call, { ...paper, type: 'warning', title: 'Rafi, late again' })
  })
  const { rpc } = company.as('farhana')
  // Gathers every place where a paper could turn up and searches their joined text, so one leak in
  // any list is enough to give true. The answers follow the order of papers, with the opened file
  // as the last.
  const seen = async () => {
    const lists = await Promise.all([
      ...[rpc('documents.list', {}), rpc('records.boot', rafi), rpc('docs.register', {})],
      ...[rpc('docs.person', rafi, {}), rpc('search.all', 'Rafi')],
    ])
    const opened = await outcome(rpc('docs.open', documents[0] ?? '', ''))
    const text = JSON.stringify(lists)
    const papers = [refs[0] ?? '', 'permanent contract', 'EMP/2026', 'late again']
    return [...papers.map(paper => text.includes(paper)), typeof opened === 'object']
  }
  // With payroll access everything is found. Without it the salary letter, the contract and the
  // file drop out, while the plain letter and the warning stay; the first check proves that the
  // later falses aren't just empty lists.
  expect(await seen()).toEqual([true, true, true, true, true])
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll: 'off' }, deny: [] })
  expect(await seen()).toEqual([false, false, true, true, false])

  const director = { name: 'Ayesha Rahman', title: 'Managing Director', defaultFor: [] }
  const [signatory] = await company.as('ayesha').rpc('docs.signatory.save', director)
  const signerId = signatory?.id ?? ''
  const words = (purpose: string) => employmentLetter('farhana', [rafi], { answers: { purpose }, signerId })
  // The pay is typed in words into an answer of a letter that otherwise shows none, and is still
  // caught. The next one mentions a salary account and a date and goes through, so neither the
  // word salary nor a number is enough for a refusal.
  const inWords = await words('a loan, as his gross salary is 85 thousand Taka')
  await expect(rpc('docs.send', inWords)).rejects.toThrow('only people with payroll access')
  expect(await rpc('docs.send', await words('a salary account from 1 January 2027'))).toMatchObject({
    sent: 1,
  })
})

test('whoever has a withdrawn letter sees that, and why', async () => {
  const { rafi, farhana } = company.ids
  const letter = { ...(await employmentLetter('ayesha', [rafi])), needsAck: true }
  const { refs } = await company.as('ayesha').rpc('docs.send', letter)
  const toConfirm = async () => (await company.as('rafi').rpc('waits.list', 'docs.confirm', {})).total
  expect(await toConfirm()).toBe(1)
  // Without an entry verify falls back to an empty string, and new URL then throws when the page
  // is shown.
  const [{ verify = '' } = {}] = (await company.as('ayesha').rpc('docs.register', {})).items
  // Opens the public page by the path of the printed link, at the company's present time. It is a
  // function because the same link is read again after each change below.
  const shown = () =>
    showPublicPage(company.office, {
      path: new URL(verify).pathname,
      now: company.clock.now.getTime(),
    }) as PlainPage
  const checkPage = () => shown().title
  expect(checkPage()).toBe('This letter is on record')
  // the paper still has the names that the company and its person had
  await company.pass({ days: 30 })
  // Both names change after the letter went out. The page must go on showing the old ones and the
  // day of issue, not the day it is looked at.
  company.inside(call => {
    call.records(Details).change(DETAILS_ID, { name: 'Jamuna Trading' })
    call.records(People).change(rafi, { name: 'Rafiqul Islam' })
  })
  expect(shown().facts).toEqual([
    ['Letter', 'Employment certificate'],
    ['Issued to', 'Rafi Islam'],
    ['Reference', refs[0]],
    ['Date', '1 December 2026'],
    ['Company', 'Meghna Trading'],
  ])
  // while the company is paused it seems neither forged nor gone
  company.become('suspended')
  expect(shown()).toMatchObject({ status: 503, text: expect.stringContaining('is paused for this company') })
  // Asked while the company is paused: an invented link gets 404 where the real one gets 503, so
  // the two can be told apart.
  const invented = showPublicPage(company.office, { path: '/v/1.invented', now: company.clock.now.getTime() })
  expect(invented).toMatchObject({ status: 404 })
  company.become('closed')
  expect(shown()).toMatchObject({ status: 404 })
  // Needed for the rest of the test, which goes on with the company at work.
  company.become('active')

  await company.as('farhana').rpc('docs.revoke', refs[0] ?? '', 'A wrong date')
  expect(checkPage()).toBe('This letter was withdrawn')
  // The withdrawn letter's page no longer gives the name of the person, neither the old one nor
  // the new, as both begin with these letters.
  expect(JSON.stringify(shown())).not.toContain('Rafi')
  const { items } = await company.as('rafi').rpc('docs.inbox', {})
  expect(items).toMatchObject([{ revokeReason: 'A wrong date' }])
  expect(await toConfirm()).toBe(0)
  // Ties in with confirmRead: the withdrawn copy counts as done without having been confirmed,
  // which it answers with stale. The waiting list above is empty for the same letter.
  expect(await outcome(company.as('rafi').rpc('docs.ack', items[0]?.id ?? ''))).toBe('stale')
  expect((await company.as('ayesha').rpc('docs.register', {})).items).toEqual([])

  // An admin can withdraw what another admin issued, as above, but not a letter addressed to
  // herself.
  const own = await company.as('ayesha').rpc('docs.send', await employmentLetter('ayesha', [farhana]))
  expect(await outcome(company.as('farhana').rpc('docs.revoke', own.refs[0] ?? '', 'Not mine'))).toBe(
    'forbidden',
  )
})

test('a request waits for People admins until a letter answers it, or they say why not', async () => {
  const { rafi, lipi } = company.ids
  const waiting = async (who: string) =>
    (await company.as(who).rpc('waits.list', 'docs.request', {})).items.map(({ title }) => title)
  const { can } = await company.as('rafi').rpc('docs.request.mine')
  expect(can.map(({ key }) => key)).toEqual(expect.arrayContaining(['employment', 'custom']))
  expect(can.map(({ key }) => key)).not.toContain('termination')
  await company.as('rafi').rpc('docs.request.ask', 'employment', { purpose: 'a house rental' }, 'Soon')
  await company.as('lipi').rpc('docs.request.ask', 'custom', { what: 'A letter for my landlord' }, '')
  await company.as('farhana').rpc('docs.request.ask', 'employment', {}, '')
  expect(await outcome(company.as('rafi').rpc('docs.request.ask', 'termination', {}, ''))).toBe('notfound')
  // Spaces don't count towards the length: one letter between them is too little to ask for.
  expect(await outcome(company.as('rafi').rpc('docs.request.ask', 'custom', { what: ' a  ' }, ''))).toBe(
    'error',
  )
  expect(await waiting('tanvir')).toEqual([])
  // nobody but an owner answers themselves
  expect(await waiting('farhana')).toEqual([
    'Rafi Islam asks for the letter “Employment certificate”',
    'Lipi Akter asks for a letter: A letter for my landlord',
  ])
  // The two that the other admin sees, and her own request, which is missing from her list.
  expect(await waiting('ayesha')).toHaveLength(3)

  const own = async (who: string) => (await company.as(who).rpc('docs.request.mine')).requests[0]
  const requestId = (await own('rafi'))?.id ?? ''
  // Names the request of one person in a letter to another only, which is refused. The next letter
  // includes the asker among its two people, and that is enough.
  const wrong = await employmentLetter('farhana', [lipi], { requestId })
  await expect(company.as('farhana').rpc('docs.send', wrong)).rejects.toThrow('somebody else')
  const letter = await employmentLetter('farhana', [lipi, rafi], { requestId })
  const { refs } = await company.as('farhana').rpc('docs.send', letter)
  // The asker was second in the list, so the request gets the second reference and not the first.
  expect(await own('rafi')).toMatchObject({ status: 'issued', ref: refs[1] })
  const latestNotice = async (who: string) => (await company.as(who).rpc('notify.list', 1)).items[0]?.text
  // The asker hears that the request is answered, the other recipient gets the usual notice:
  // issueLetters turns notify off for the asker alone.
  expect(await latestNotice('rafi')).toBe('The letter “Employment certificate” is in My documents')
  expect(await latestNotice('lipi')).toContain('sent you')
  // An answered request can't be taken back by its asker.
  expect(await outcome(company.as('rafi').rpc('docs.request.cancel', requestId))).toBe('stale')

  await company.as('farhana').rpc('docs.request.decline', (await own('lipi'))?.id ?? '', 'Ask him for a form')
  expect(await own('lipi')).toMatchObject({ status: 'declined', reason: 'Ask him for a form' })
  const mine = (await own('farhana'))?.id ?? ''
  expect(await outcome(company.as('farhana').rpc('docs.request.decline', mine, 'No reason'))).toBe(
    'forbidden',
  )
  expect((await company.as('ayesha').rpc('docs.requests', {})).items).toHaveLength(2)
})

test('what a manager typed gets somebody else’s signature or the seal only from whoever keeps them', async () => {
  const { rafi } = company.ids
  const director = { name: 'Ayesha Rahman', title: 'Managing Director', defaultFor: [] }
  const [signatory] = await company.as('ayesha').rpc('docs.signatory.save', director)
  const signerId = signatory?.id ?? ''
  const manager = company.as('tanvir')
  const inbox = async () => (await company.as('rafi').rpc('docs.inbox', {})).items.length
  const answers = { purpose: 'a loan. He earns BDT 500,000 a month' }
  const unread = await employmentLetter('tanvir', [rafi], { answers, signerId })
  // Nothing is sent yet: with another person's signature the letter becomes a request to the
  // admins. The next one has the manager's own signature but the seal, and is held back just the
  // same.
  expect(await manager.rpc('docs.send', unread)).toMatchObject({ isAsked: true, sent: 0 })
  const sealed = await employmentLetter('tanvir', [rafi], { answers, seal: true })
  expect(await manager.rpc('docs.send', sealed)).toMatchObject({ isAsked: true })
  expect(await inbox()).toBe(0)
  // The request belongs to the manager who wrote the letter. The person it is about sees neither
  // the letter nor that it was asked for.
  expect((await company.as('rafi').rpc('docs.request.mine')).requests).toEqual([])

  const { items } = await company.as('farhana').rpc('waits.list', 'docs.request', {})
  // The typed answers and the chosen signatory are kept for the admin to read. In the sealed
  // letter the signer was 'me', which is kept as an empty signerId.
  expect(items).toMatchObject([
    {
      title: 'Tanvir Ahmed asks for the letter “Employment certificate” to Rafi Islam',
      record: { details: answers, written: { personId: rafi, signerId } },
    },
    { record: { written: { signerId: '' } } },
  ])
  const requestId = (await manager.rpc('docs.request.mine')).requests.at(-1)?.id ?? ''
  // The admin answers with shorter words, without the sentence about earnings, and keeps the
  // chosen signature.
  const read = { answers: { purpose: 'a loan' }, signerId, requestId }
  await company.as('farhana').rpc('docs.send', await employmentLetter('farhana', [rafi], read))
  expect(await inbox()).toBe(1)
  expect((await manager.rpc('notify.list')).items[0]?.text).toMatch(/to Rafi Islam is signed/)

  // their own name stands for their own words
  expect((await manager.rpc('docs.send', await employmentLetter('tanvir', [rafi], { answers }))).sent).toBe(1)
})
