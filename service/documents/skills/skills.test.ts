/*
 * Runs the document skills against a staffed company that is opened anew for each test and closed
 * after it. Tests put papers in with `file` or an upload, then call one skill by name through
 * trySkill as a certain person, or send whole sentences through runVexo, and match the reply. What
 * a skill would change comes back as acts, and is done here once yes() is called. The expiry dates
 * only work because the company's clock stands after 30 Nov 2026 and not past 15 Dec 2026.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { Documents } from '../documents'
import { fileDocument } from '../file-document'
import { findSkills } from './find-skills'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Without more, this is a trade licence that belongs to nobody, as personId is empty. It gives
 * back the record, whose id some tests use to open it.
 */
const file = (title: string, more: Partial<Parameters<typeof fileDocument>[1]> = {}) =>
  company.inside(call =>
    fileDocument(call, { module: 'hub', personId: '', type: 'trade_licence', title, ...more }),
  )

test('a document is found by what it is called, for those who may see it', async () => {
  file('Trade licence 2025', { expires: '2026-06-30' })
  // The minutes in between give the papers different times, so they can be told apart by when they
  // were added.
  await company.pass({ minutes: 1 })
  file('Trade licence 2026', { expires: '2027-06-30' })
  await company.pass({ minutes: 1 })
  // Added last and with “trade licence” in its title, yet it mustn't come before the real licence,
  // as its type is lease.
  file('Lease of the office with its trade licence', { type: 'lease' })
  file('Offer letter', { type: 'contract', personId: company.ids.rafi })

  // Only the first line is matched, so others may follow it. Between 2025 and 2026, “latest” has
  // to put 2026 on top.
  const latest = await trySkill(company, 'farhana', 'document_find', { what: 'our latest trade licence' })
  expect(latest?.text?.split('\n')[0]).toMatch(/^\[Trade licence 2026\].*valid until 30 Jun 2027$/)
  const american = await trySkill(company, 'farhana', 'document_find', { what: 'trade license' })
  expect(american?.text).toMatch(/^\[Trade licence 2026\]/)
  // a scan is known by its kind
  file('Nov 2026', { type: 'payslip', personId: company.ids.rafi })
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  // The title has no word of the question, and the question writes in two words what the type
  // writes in one.
  expect((await trySkill(company, 'rafi', 'document_find', { what: 'pay slip', who }))?.text).toMatch(
    /^\[Nov 2026\]/,
  )
  const offer = { what: 'offer letter', who }
  expect((await trySkill(company, 'farhana', 'document_find', offer))?.text).toMatch(/^\[Offer letter\]/)
  file('Employment contract', { type: 'contract', personId: company.ids.rafi })
  // The offer letter is of type contract too, so the words have to lead past it: in Bengali, in
  // Bengali written with Latin letters, and in English with a word too many.
  for (const what of ['চাকরির চুক্তিপত্রের কপি', 'chakrir contract er copy', 'new employee contract'])
    expect((await trySkill(company, 'farhana', 'document_find', { what, who }))?.text).toMatch(
      /^\[Employment contract\]/,
    )
  // The same question that farhana got an answer to. Lipi hears that nothing was found, which
  // doesn't give away that there is such a letter.
  expect((await trySkill(company, 'lipi', 'document_find', offer))?.text).toMatch(/^I can't find/)
})

test('whoever asks about an open document hears what it is, and when it has to be renewed', async () => {
  // Each call files a paper of its own. The record's title is left empty, so the name in the reply
  // must come from the stored document.
  const about = async (expires: string, who = 'farhana') => {
    const { id } = file('Fire licence', { expires })
    const record = { source: 'documents', id, title: '', what: 'document' }
    return (await trySkill(company, who, 'document_about', { record }))?.text
  }
  // 15 Dec 2026 is near enough to the company's clock for a to-do, and the same day two years
  // later isn't.
  expect(await about('2026-12-15')).toMatch(/^\[Fire licence\].*valid until 15 Dec 2026\n\n\*\*To do/)
  expect(await about('2028-12-15')).not.toContain('To do')
  await expect(about('2026-12-15', 'lipi')).rejects.toThrow()
})

test('what a bank statement says is told to no model', async () => {
  // The summary is the same for both types, so the type alone can make the difference.
  const say = async (type: string) => {
    const { id } = file('Paper', { type, summary: 'Paid to Moriom' })
    const record = { source: 'documents', id, title: '', what: 'document' }
    return (await trySkill(company, 'ayesha', 'document_about', { record }))?.text
  }
  // Shows that a summary does reach the reply; without this, the check on the bank statement would
  // prove little.
  expect(await say('bill')).toContain('Moriom')
  expect(await say('bank_statement')).not.toContain('Moriom')
})

test('what expires is told for the days that were asked about, else with what has expired', async () => {
  // By the company's clock, the first has run out, the second is about to, and the third has some
  // two months left.
  file('Fire licence', { expires: '2026-11-30' })
  file('Import licence', { expires: '2026-12-15' })
  file('Factory licence', { expires: '2027-02-10' })
  const soon = await trySkill(company, 'farhana', 'documents_expiring')
  expect(soon).toMatchObject({
    text: expect.stringMatching(/Fire licence.*expired on.*Import licence.*valid/s),
  })
  // Two of them fall between 2 Dec and 1 Mar. The third that is counted is the fire licence, which
  // ran out on 30 Nov, before the first day asked about.
  const months = { from: '2026-12-02', to: '2027-03-01', label: 'in the next 3 months' }
  expect((await trySkill(company, 'farhana', 'documents_expiring', { when: months }))?.text).toMatch(
    /^3 documents have expired or expire in the next 3 months:\n.*Fire licence.*expired on/,
  )
  // A span that starts later leaves out what has expired already: only 10 Feb 2027 lies in it, so
  // one document is found.
  const when = { from: '2027-02-01', to: '2027-02-28', label: 'in February' }
  const later = await trySkill(company, 'farhana', 'documents_expiring', { when })
  expect(later).toMatchObject({ found: '1 document', text: expect.stringContaining('Factory licence') })
})

test('which licences there are is told of all, whenever they run out', async () => {
  file('Trade licence 2026', { expires: '2029-06-30' })
  // The second argument of expect names the sentence that failed, as the loop would otherwise not
  // show which.
  for (const text of ['which licences do we have?', 'আমাদের কোন কোন লাইসেন্স আছে?'])
    expect((await runVexo(company, 'farhana', text)).reply.text, text).toContain('Trade licence 2026')
})

test('a factory’s clearances are certificates, and no answer to whose certificate runs out', async () => {
  file('Environmental clearance', { type: 'environment', expires: '2026-11-25' })
  const told = async (values: Record<string, string>) =>
    (await trySkill(company, 'farhana', 'documents_expiring', { kind: 'certificate', ...values }))?.text
  expect(await told({})).toMatch(/Environmental clearance.*expired on/)
  // The clearance belongs to no person, so it drops out as soon as the question is about whose.
  expect(await told({ whose: 'whose' })).toMatch(/^No certificate/)
})

test('whose NID is missing is told to those alone who see them all', async () => {
  file('NID', { type: 'nid', personId: company.ids.rafi })
  // No reply at all, rather than a shorter list that would look complete.
  expect(await trySkill(company, 'tanvir', 'staff_without_nid')).toBeUndefined()
  // The empty object lets a missing reply fail at the match below and not while it is taken apart.
  const { text } = (await trySkill(company, 'farhana', 'staff_without_nid')) ?? {}
  expect(text).toMatch(/Lipi Akter.*not for other documents/s)
  expect(text).not.toMatch(/Rafi Islam|Adnan/)
  // This turns the question round to who has handed theirs in. The total is left open in the
  // pattern, as the size of the staff isn't what is tested.
  const there = await trySkill(company, 'farhana', 'staff_without_nid', { there: 'gave' })
  expect(there?.text).toMatch(/^1 of \d+ people has their NID on file:\n- .*Rafi Islam[^\n]*\nI looked/)
})

test('what says clearly what it is gets filed, the rest is left to people', async () => {
  // Goes through the call for uploads, so the type and dates have to come from the words in the
  // paper. `file` sets them directly.
  const upload = async (name: string, text: string) => {
    const b64 = Buffer.from(text).toString('base64')
    await company.as('farhana').rpc('documents.upload', { name, mime: 'text/plain', b64 })
  }
  expect(await trySkill(company, 'farhana', 'documents_sort')).toMatchObject({
    text: 'Nothing waits in To sort.',
  })
  await upload(
    'a.txt',
    'Trade Licence\nTrade licence number 118. Date of issue: 01/07/2026. Valid until 30/06/2027.',
  )
  await upload('b.txt', 'Milk, eggs')
  // it would file itself in a moment
  await company.as('farhana').rpc('documents.sort.hold', {})
  // Time for both to be read, and well within the ten minutes that a hold lasts, so the clear one
  // still waits.
  await company.pass({ minutes: 1 })
  // Only the licence is offered for filing; the shopping list says nothing of what it is and stays
  // with people.
  const sorting = await trySkill(company, 'farhana', 'documents_sort')
  expect(sorting).toMatchObject({
    acts: [{ title: 'File 1 document', details: [{ k: 'a', v: expect.stringContaining('Trade licence') }] }],
    text: expect.stringMatching(/^The others are for you/),
  })
  const { items } = await company.as('farhana').rpc('documents.list', { view: 'review' })
  const licence = items.find(({ title }) => title === 'a')?.id ?? ''
  // somebody else puts it right meanwhile
  company.inside(call => call.records(Documents).change(licence, { issued: '2026-07-02' }))
  // The yes was given to the paper as it stood before the date changed, so nothing may be filed by
  // it.
  await expect(sorting?.yes()).rejects.toMatchObject({ code: 'stale' })
  // Asking again takes in the changed date, so this yes goes through. What is left in To sort is
  // the shopping list.
  await (await trySkill(company, 'farhana', 'documents_sort'))?.yes()
  expect((await company.as('farhana').rpc('documents.list', { view: 'review' })).items).toHaveLength(1)
})

// Each row has a sentence and what the skill hears in it. Undefined means that it doesn't take the
// sentence up, as with “his”, where nobody was named before. Whoever is meant stays a word here,
// such as me or nadia, and isn't an id yet.
test.each([
  ['Where is my offer letter?', { what: 'offer letter', who: 'me' }],
  ['My payslip please', undefined],
  ['amar চাকরির contract er copy dao', { what: 'contract', who: 'me' }],
  ['আমার চাকরির চুক্তিপত্রটা কই পাবো', { what: 'চুক্তিপত্র', who: 'me' }],
  ['show me nadias increment letter', { what: 'increment letter', who: 'nadia' }],
  ['show me his increment letter', undefined],
  ['find the sales tax certificate', undefined],
  ['I need a letter for my passport', undefined],
  ['Find our trade licence', undefined],
  ['office er niyom kanun kothay likha ache', { what: 'policy' }],
  ['where are the company rules', { what: 'policy' }],
  // the leave policy says nothing of those
  ['নাইট শিফটের নিয়মের কাগজটা কোথায়', undefined],
])('“%s” asks for %j', (text, heard) => {
  // A skill that is gone would give undefined as well, so it is the rows with values that prove it
  // is there.
  expect(findSkills.find(({ name }) => name === 'document_find')?.hears?.(text)).toEqual(heard)
})

test('somebody is asked for a paper once it’s agreed to, and hears that it is waited for until it came', async () => {
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const missing = async () => (await trySkill(company, 'farhana', 'person_papers', { who }))?.text
  expect(await missing()).toMatch(/^No paper of .*Rafi Islam.*\n.*\*\*ID scans\*\*/)

  // This one is never agreed to, which is why Rafi is asked for one document below and not for
  // two.
  const birth = await trySkill(company, 'farhana', 'document_ask', { who, what: 'birth certificate' })
  expect(birth?.acts?.[0]?.title).toBe('Ask Rafi Islam for a document: Birth certificate')
  // The kind is understood from Bengali and comes back under its usual label.
  const asked = await trySkill(company, 'farhana', 'document_ask', { who, what: 'এনআইডি', due: '2026-12-10' })
  expect(asked?.acts?.[0]).toMatchObject({
    title: 'Ask Rafi Islam for a document: NID',
    weight: 'danger',
  })
  await asked?.yes()
  expect((await trySkill(company, 'rafi', 'documents_asked'))?.text).toMatch(
    /^You are asked for 1 document:\n- \*\*NID\*\*, asked by Farhana Akter, due/,
  )
  // The same request from the side of whoever asked: it names the person it is waited from.
  expect((await trySkill(company, 'farhana', 'documents_asked'))?.text).toMatch(/\*\*NID\*\* of Rafi Islam/)

  file('NID, front', { type: 'nid', personId: who.id })
  // The paper that came ends the gap too: after it, ID scans may not turn up anywhere in the
  // reply, over all its lines.
  expect(await missing()).toMatch(/^1 paper of .* is on file:\n- NID, front(?!.*ID scans)/s)
  expect((await trySkill(company, 'lipi', 'person_papers', { who }))?.text).toContain("aren't open to you")
  // Rafi may read about his own papers, but gets nothing to agree to when he wants to ask for one.
  expect((await trySkill(company, 'rafi', 'document_ask', { who, what: 'CV' }))?.acts).toBeUndefined()
})

test('a contract ends on its last day, where one is noted', async () => {
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const ends = async () => (await trySkill(company, 'farhana', 'person_contract_end', { who }))?.text
  expect(await ends()).toMatch(/^There is no contract of .*Rafi Islam/)
  file('First contract', { type: 'contract', personId: who.id })
  expect(await ends()).toMatch(/^No last day is noted/)
  file('Second contract', { type: 'contract', personId: who.id, expires: '2027-06-30' })
  // The pattern runs from start to end without crossing a line, so the contract that has no last
  // day may not be listed beside this one.
  expect(await ends()).toMatch(/^- \[Second contract\].*valid until 30 Jun 2027$/)
})

test('papers that are closed to whoever asks are never said to be missing', async () => {
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  file('Contract', { type: 'contract', personId: who.id })
  const papers = async (by: string) => (await trySkill(company, by, 'person_papers', { who }))?.text
  // Tanvir can't see the contract, so a gap in what he sees proves nothing, and the reply says
  // that it covers only what is open to him.
  expect(await papers('tanvir')).not.toContain('Nothing is there yet')
  expect(await papers('tanvir')).toContain('that you can see')
  expect(await papers('farhana')).toMatch(/Nothing is there yet under: \*\*ID scans/)

  // Takes payroll from the admins, after which farhana can't tell a missing contract from a closed
  // one. NIDs stay open to her, so those can still be called missing.
  await company.as('ayesha').rpc('people.builtin.rules', 'admin', { areas: { payroll: 'off' }, deny: [] })
  expect(await papers('farhana')).not.toContain('Nothing is there yet')
  const without = async (what: string) =>
    (await trySkill(company, 'farhana', 'staff_without_nid', { what }))?.text
  expect(await without('contract')).toMatch(/^I can't say whose contract is missing/)
  expect(await without('NID')).toContain('Rafi Islam')
})

test.each([
  ["do we have rafi's nid on file", 'if not ask him for it'],
  ['rafi er nid ki ache', 'na thakle or kache chao'],
  ['রাফির এনআইডি কি আছে?', 'না থাকলে ওনার কাছে চান'],
])('after “%s”, “%s” asks for it only where it is missing', async (asked, text) => {
  // Two turns of one conversation: the thread is handed on, so that the second sentence knows who
  // and which paper are meant. It gives the title of what is to be confirmed, or the reply where
  // there is nothing to confirm.
  const askedFor = async () => {
    const { thread } = await runVexo(company, 'farhana', asked)
    const { events, reply } = await runVexo(company, 'farhana', { thread, text })
    return events.flatMap(event => (event.t === 'confirm' ? event.title : []))[0] ?? reply.text
  }
  // Nothing is confirmed here, so no request is left behind when the same two sentences are sent
  // again with the NID on file.
  expect(await askedFor()).toMatch(/^Ask Rafi Islam for a document: NID/)
  file('NID, front', { type: 'nid', personId: company.ids.rafi })
  expect(await askedFor()).toMatch(/^It is there already, so I asked Rafi Islam for nothing: \[NID, front\]/)
})
