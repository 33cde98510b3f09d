import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { DETAILS_ID, Details } from '../kernel/company-details'
import { People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { addEvent } from './testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
  company.inside(call => {
    call.records(People).change(company.ids.nila, { compliance: ['secretarial'] })
    call.records(People).change(company.ids.lipi, { compliance: ['records'] })
  })
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')
const person = async (name: string, more = {}) =>
  (await owner().rpc('cosec.person.save', { name, ...more })).id
const pdf = { name: 'RJSC receipt.pdf', mime: 'application/pdf', b64: btoa('%PDF-1.4 receipt') }

test('who keeps the book sees all of it, who may look up records its papers alone, and others nothing', async () => {
  await person('Karim Uddin')
  await company.as('nila').rpc('cosec.upload', 'Signed copies', pdf, '', '')
  const bookOf = async (who: string) => {
    const { people, docs, can } = await company.as(who).rpc('cosec.boot')
    return { people: people.length, docs: docs.map(({ title }) => title), edits: can.edit }
  }
  expect(await bookOf('nila')).toEqual({ people: 1, docs: ['RJSC receipt'], edits: true })
  expect(await bookOf('lipi')).toEqual({ people: 0, docs: ['RJSC receipt'], edits: false })
  expect(await outcome(company.as('rafi').rpc('cosec.boot'))).toBe('forbidden')
  expect(await outcome(company.as('lipi').rpc('cosec.pictures'))).toBe('forbidden')
  // before the file is looked at
  const script = { ...pdf, mime: 'text/html' }
  expect(await outcome(company.as('lipi').rpc('cosec.upload', 'Signed copies', script, '', ''))).toBe(
    'forbidden',
  )

  const inHub = async (who: string) =>
    (await company.as(who).rpc('documents.list', { module: 'cosec' })).items.length
  expect(await Promise.all(['ayesha', 'nila', 'lipi', 'rafi'].map(inHub))).toEqual([1, 1, 1, 0])
})

test('one person is chairman at a time, and several are directors', async () => {
  const [karim, rahima] = [await person('Karim Uddin'), await person('Rahima Begum')]
  const record = (holderId: string, role: 'chairman' | 'director') =>
    owner().rpc('cosec.setup.office', { holderId, role, from: '2020-01-05' })
  for (const holder of [karim, rahima]) await record(holder, 'director')
  await record(karim, 'chairman')
  await expect(record(rahima, 'chairman')).rejects.toThrow('Karim Uddin is Chairman already.')
  await expect(record(karim, 'director')).rejects.toThrow('Karim Uddin is Director already.')
})

test('opening shares get free numbers, and stay once they were paid for or moved', async () => {
  const [karim, rahima] = [await person('Karim Uddin'), await person('Rahima Begum')]
  const opening = { on: '2020-01-05', subscriber: false, money: 'received' } as const
  const record = (holderId: string, shares: number, more = {}) =>
    owner().rpc('cosec.setup.holding', { ...opening, holderId, shares, ...more })
  await expect(record(karim, 100)).rejects.toThrow('Say what one share is worth first')
  await owner().rpc('cosec.settings.save', { nominal: 10 })
  await record(karim, 100, { certNo: 7, from: 501 })
  await record(rahima, 50)
  await expect(record(rahima, 50, { from: 590 })).rejects.toThrow(
    'Shares 501 to 600 are on certificate no. 7',
  )
  await record(rahima, 5, { subscriber: true, money: 'due' })
  const { shares } = await owner().rpc('cosec.boot')
  expect(shares.map(({ certNo, from, to, paid }) => [certNo, from, to, paid])).toEqual([
    [7, 501, 600, 10],
    [8, 601, 650, 10],
    [9, 651, 655, 0],
  ])

  const [first, , subscribers] = shares.map(({ id }) => id) as [string, string, string]
  await owner().rpc('cosec.setup.holdingRemove', first)
  expect(await outcome(owner().rpc('cosec.setup.holdingRemove', subscribers))).toBe('blocked')
  expect(await outcome(company.as('nila').rpc('cosec.allotment.void', subscribers, 'Wrong holder'))).toBe(
    'forbidden',
  )
  await owner().rpc('cosec.allotment.void', subscribers, 'Wrong holder')
  await expect(owner().rpc('cosec.person.remove', rahima)).rejects.toThrow('In the register of members')
  await owner().rpc('cosec.person.remove', karim)
})

/** It has been here for long. */
const becomeKnown = () =>
  company.inside(call => call.records(Details).change(DETAILS_ID, { since: '2020-01-05' }))

test('only what was added by hand leaves the folder, and it stays there marked', async () => {
  await owner().rpc('cosec.upload', 'Signed copies', pdf, 'Receipt', '2025-03-01')
  const [paper] = (await owner().rpc('cosec.boot')).docs
  const id = paper?.id ?? ''
  expect(paper).toMatchObject({ folder: '2025/Signed copies', by: 'Ayesha Rahman', void: false })
  await owner().rpc('cosec.doc.update', id, {
    title: 'Receipt of Form XII',
    section: 'Letters/RJSC',
    date: '2024-12-30',
  })
  const to = [{ name: 'Karim Uddin', email: 'karim@bank.test' }]
  becomeKnown()
  expect(await owner().rpc('cosec.send', id, to, 'As you asked.')).toEqual({ sent: 'Karim Uddin' })
  await expect(owner().rpc('cosec.send', id, to, 'See evil.com')).rejects.toThrow('Leave web addresses')
  await company.pass({ seconds: 1 })
  expect(company.lastMail('karim@bank.test')).toContain('RJSC receipt.pdf')
  expect(company.lastMail('karim@bank.test')).toContain('Reply-To: ayesha@meghna.test')
  await owner().rpc('cosec.doc.withdraw', id, 'Wrong year’s receipt')
  expect((await owner().rpc('cosec.boot')).docs).toMatchObject([
    { title: 'Receipt of Form XII', folder: '2024/Letters/RJSC', sentTo: 'Karim Uddin', void: true },
  ])
  expect((await owner().rpc('documents.list', { view: 'withdrawn' })).items).toHaveLength(1)
  expect(await outcome(owner().rpc('cosec.doc.withdraw', id, 'Once more'))).toBe('stale')
})

test('papers that two people file at once get different references, which stay theirs', async () => {
  await company.as('nila').rpc('cosec.settings.save', { nominal: 10 })
  const save = (who: string) => company.as(who).rpc('cosec.register.save', 'members')
  const refs = (await Promise.all(['ayesha', 'nila', 'ayesha'].map(save))).map(({ ref }) => ref).sort()
  expect(refs).toEqual(['MEGHNA/REG/2026/001', 'MEGHNA/REG/2026/002', 'MEGHNA/REG/2026/003'])
  const { docs, refExample } = await owner().rpc('cosec.boot')
  expect(refExample).toBe('MEGHNA/BM/2026/004')
  expect(docs[0]).toMatchObject({
    title: 'Register of members as at 1 December 2026',
    folder: '2026/Registers',
  })
  expect(await owner().rpc('cosec.register.print', 'members')).toMatchObject({
    name: 'Register of members.pdf',
  })
  await owner().rpc('cosec.doc.withdraw', docs[2]?.id ?? '', 'Saved too early')
  expect(await save('ayesha')).toEqual({ ref: 'MEGHNA/REG/2026/004' })
  const file = await owner().rpc('cosec.file', docs[0]?.id ?? '')
  expect(atob(file.b64)).toContain('%PDF')
})

test('minutes signed in ink are filed by their chair, as whole pages', async () => {
  const chairId = await person('Nila Das', { personId: company.ids.nila })
  const event = addEvent(company, { title: '3rd board meeting', data: { items: [], meeting: { chairId } } })
  const scan = async (drawing: string, width: number, height: number) => {
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="#fff"/>${drawing}</svg>`
    const b64 = (await sharp(Buffer.from(svg)).png().toBuffer()).toString('base64')
    return { name: 'scan.png', mime: 'image/png', b64 }
  }
  const text = Array.from(
    { length: 40 },
    (_, at) => `<rect x="90" y="${100 + at * 30}" width="800" height="12"/>`,
  ).join('')
  const signature = '<rect x="600" y="1200" width="250" height="60"/>'
  const chair = company.as('nila')
  await expect(chair.rpc('cosec.sign', event.id, await scan(signature, 1000, 1400))).rejects.toThrow(
    'whole page',
  )
  await expect(chair.rpc('cosec.sign', event.id, await scan(text, 720, 180))).rejects.toThrow('whole page')
  company.inside(call => call.records(People).change(company.ids.farhana, { compliance: ['secretarial'] }))
  const page = await scan(text + signature, 1000, 1400)
  expect(await outcome(company.as('farhana').rpc('cosec.sign', event.id, page))).toBe('forbidden')
  await chair.rpc('cosec.sign', event.id, page)
  const { events, docs } = await owner().rpc('cosec.boot')
  expect(events).toMatchObject([{ status: 'signed', signedBy: 'Nila Das' }])
  expect(docs).toMatchObject([{ kind: 'signed', title: 'Signed minutes of the 3rd board meeting' }])

  await owner().rpc('undo.now', 'cosec.signed', event.id, 'The last page is missing')
  expect(await owner().rpc('cosec.boot')).toMatchObject({
    events: [{ status: 'held' }],
    docs: [{ void: true }],
  })
})

test('who keeps the book signs for nobody but themselves', async () => {
  const entry = { name: 'Ayesha Rahman', personId: company.ids.ayesha }
  const id = await person(entry.name, entry)
  const seen = { id, name: 'Ayesha R.', personId: company.ids.nila, rev: 1 }
  await company.as('nila').rpc('cosec.person.save', seen)
  expect(await outcome(company.as('nila').rpc('cosec.person.save', seen))).toBe('stale')
  expect((await owner().rpc('cosec.boot')).people).toMatchObject([
    { name: 'Ayesha R.', personId: company.ids.ayesha },
  ])
})

test('a company mails its papers to strangers once it is known, and no address of its own choice with them', async () => {
  await owner().rpc('cosec.upload', 'Signed copies', pdf, 'Your bKash is locked: bkash-help.com', '')
  const paper = (await owner().rpc('cosec.boot')).docs[0]?.id ?? ''
  const send = (email: string) => owner().rpc('cosec.send', paper, [{ name: '', email }], '')
  await expect(send('victim@mail.test')).rejects.toThrow('send it to victim@mail.test from your own mailbox')
  await send('rafi@meghna.test')
  becomeKnown()
  await send('victim@mail.test')
  await company.pass({ seconds: 1 })
  expect(company.lastMail('victim@mail.test')).toContain('Please find attached: A paper.')
  expect(company.lastMail('victim@mail.test')).not.toContain('bkash-help')
})
