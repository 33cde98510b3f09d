import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { ownLetterSkills } from './own-letter-skills'
import { readingSkills } from './reading-skills'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('a letter is asked for by its name, once, and any other in their own words', async () => {
  const ask = (letter: string, purpose = '') =>
    trySkill(company, 'rafi', 'letter_request', { letter, purpose })
  await (await ask('an employment certificate', 'a visa'))?.yes()
  expect(await ask('employment certificate')).toMatchObject({
    text: expect.stringMatching(/“Employment certificate” on .*, for “a visa”, and it still waits/),
  })
  // the bank takes none that was written for an embassy
  expect(await ask('employment certificate', 'ব্যাংকে জমা দিব')).toMatchObject({
    text: expect.stringContaining('for “a visa”'),
    acts: [{ title: 'Ask for a letter: Employment certificate' }],
  })
  await (await ask('a letter for my landlord'))?.yes()
  const { requests } = await company.as('rafi').rpc('docs.request.mine')
  const open = (await trySkill(company, 'farhana', 'letters_asked'))?.text
  expect(open).toMatch(/^2 requests for a letter wait(.|\n)*Rafi Islam/)
  // others ask for leave
  for (const [first, next] of [
    ['Which papers of Rafi do we have?', 'when did he ask?'],
    ['rafi ki letter chaise?', 'kobe chaise?'],
    ['রাফি কি চিঠি চেয়েছে?', 'কবে চেয়েছে?'],
  ] as const) {
    const { thread } = await runVexo(company, 'farhana', first)
    const { reply } = await runVexo(company, 'farhana', { thread, text: next })
    expect(reply.text, first).toMatch(/Rafi Islam asks for .*, since \d+ \w+/)
  }
  const lipi = { who: { id: company.ids.lipi, name: 'Lipi Akter' } }
  expect((await trySkill(company, 'farhana', 'letters_asked', lipi))?.text).toMatch(/^No letter that Lipi/)
  expect(requests.map(({ template, details, note }) => [template, details.what ?? '', note]).sort()).toEqual([
    ['custom', 'a letter for my landlord', ''],
    ['employment', '', 'a visa'],
  ])
})

test('a letter is found by what it is about, and then how much it gives them', async () => {
  await company.as('farhana').rpc('docs.send', {
    ...{ title: 'Salary increment', note: '', kind: 'policy', needsAck: true },
    audience: { people: [company.ids.rafi] },
    file: { name: 'letter.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 x').toString('base64') },
  })
  const { thread, reply } = await runVexo(company, 'rafi', 'did i get a letter about my raise')
  expect(reply.text).toMatch(
    /^You got:\n- \*\*Salary increment\*\*.*: waits for you to read and confirm it\n/,
  )
  const next = await runVexo(company, 'rafi', { thread, text: 'how much and from when' })
  expect(next.reply.text).toMatch(/^No raise or promotion of yours is recorded/)
  const other = await runVexo(company, 'rafi', 'did i get a letter about my transfer')
  expect(other.reply.text).toMatch(/^No letter about “transfer” was sent to you yet/)
})

test('whoever has not read a document is named and reminded', async () => {
  const { rafi, lipi } = company.ids
  await company.as('farhana').rpc('docs.send', {
    ...{ title: 'Leave policy', note: '', kind: 'policy', needsAck: true },
    audience: { people: [rafi, lipi] },
    file: { name: 'policy.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 x').toString('base64') },
  })
  const [mine] = (await company.as('rafi').rpc('docs.inbox', {})).items
  await company.as('rafi').rpc('docs.ack', mine?.id ?? '')
  expect((await trySkill(company, 'lipi', 'letters_mine'))?.text).toMatch(
    /^To read and confirm:\n.*Leave policy/,
  )

  const sent = async (month: string) =>
    trySkill(company, 'farhana', 'letters_sent', {
      when: { from: `${month}-01`, to: `${month}-30`, label: `in ${month}` },
    })
  expect((await sent('2026-12'))?.text).toMatch(
    /^1 document sent .*\n- Leave policy, to 2 people, 1 Dec 2026/,
  )
  expect((await sent('2026-11'))?.text).toMatch(/^No letter that you can see was sent/)

  const unread = await trySkill(company, 'farhana', 'documents_unread', { what: 'leave policy' })
  expect(unread?.text).toMatch(/Leave policy\*\*: unread by 1 of 2 people\n.*\n.*Lipi Akter/)
  expect(unread?.text).not.toContain('Rafi')
  const readBy = async (text: string) => (await runVexo(company, 'farhana', text)).reply.text
  expect(await readBy('did lipi read the leave policy?')).toMatch(/^Lipi Akter hasn’t read \[Leave policy\]/)
  expect(await readBy('did rafi read the leave policy?')).toMatch(/^Rafi Islam has read \[Leave policy\]/)
  for (const text of ['ছুটির নীতিমালা কারা এখনো পড়েনি?', 'chhutir niti ke ke ekhono pore nai'])
    expect((await runVexo(company, 'farhana', text)).reply.text, text).toMatch(
      /Leave policy\*\*: unread by 1/,
    )
  const unsigned = await trySkill(company, 'farhana', 'signatures_missing', { what: 'the leave policy' })
  expect(unsigned?.text).toMatch(/^“Leave policy” was sent to be read, not to be signed\.\n[\s\S]*Lipi Akter/)
  const unknown = await trySkill(company, 'farhana', 'signatures_missing', { what: 'code of conduct' })
  expect(unknown?.text).toMatch(/^No paper “code of conduct” .*know\.$/)
  await (await trySkill(company, 'farhana', 'documents_remind'))?.yes()
  expect((await company.as('lipi').rpc('notify.list', 1)).items[0]?.text).toContain('asks you to confirm')
  expect(await trySkill(company, 'lipi', 'documents_remind')).toBeUndefined()
})

test.each([
  ['I need a salary certificate for a visa.', { letter: 'salary certificate', purpose: 'a visa' }],
  ['I want to request an NOC', { letter: 'NOC' }],
  ['ask for an employment certificate', { letter: 'employment certificate' }],
  ['request for a salary certificate for the bank', { letter: 'salary certificate', purpose: 'the bank' }],
  ['I need a day off', undefined],
  ['ছাড়পত্র লাগবে আমার', { letter: 'release letter' }],
  ['চাকরির সার্টিফিকেট লাগবে ব্যাংকের জন্য', { letter: 'employment certificate', purpose: 'ব্যাংক' }],
  [
    'amar salary certificate lagbe, bank loan er jonno',
    { letter: 'salary certificate', purpose: 'bank loan' },
  ],
  ['salary certificate lagbe visar jonno', { letter: 'salary certificate', purpose: 'visa' }],
  ['amar jonno ekta salary certificate lagbe', { letter: 'salary certificate' }],
  ['বেতনের সনদ লাগবে, ভিসার জন্য', { letter: 'salary certificate', purpose: 'ভিসা' }],
  ['ভিসার জন্য একটা এমপ্লয়মেন্ট সার্টিফিকেট লাগবে', { letter: 'employment certificate', purpose: 'ভিসা' }],
  ['I need a salary certificate, for my visa', { letter: 'salary certificate', purpose: 'my visa' }],
  [
    'amar salary certificate lagbe, bank e joma dibo, english e',
    { letter: 'salary certificate', purpose: 'bank e joma dibo, english e' },
  ],
  [
    'I need a salary certificate, I have to give it to the bank',
    { letter: 'salary certificate', purpose: 'I have to give it to the bank' },
  ],
  ['বেতনের সার্টিফিকেট লাগবে, ব্যাংকে জমা দেব', { letter: 'salary certificate', purpose: 'ব্যাংকে জমা দেব' }],
  ['I need a salary certificate, please', { letter: 'salary certificate' }],
  ['ভিসার জন্য বেতনের সার্টিফিকেট লাগবে', { letter: 'salary certificate', purpose: 'ভিসা' }],
  ['চাকরির একটা সার্টিফিকেট লাগবে ব্যাংকে দিতে', { letter: 'employment certificate', purpose: 'ব্যাংকে দিতে' }],
  [
    'chakrir ekta certificate lagbe bank e dite',
    { letter: 'employment certificate', purpose: 'bank e dite' },
  ],
  ['beton er certificate lagbe ki korte hobe', { letter: 'salary certificate' }],
  [
    'i need a letter that says I work here, for my landlord',
    { letter: 'employment certificate', purpose: 'my landlord' },
  ],
])('“%s” asks for %j', (text, heard) => {
  expect(ownLetterSkills.find(({ name }) => name === 'letter_request')?.hears?.(text)).toEqual(heard)
})

test('all who wait for a letter are counted, also those for whom an answer has no room', async () => {
  for (let place = 0; place < 21; place++)
    await (
      await trySkill(company, 'rafi', 'letter_request', { letter: `a letter for landlord ${place}` })
    )?.yes()
  expect((await trySkill(company, 'farhana', 'letters_asked'))?.text).toMatch(
    /^21 requests for a letter wait(.|\n)*and 1 more in/,
  )
})

test('what somebody was sent is found also where it went to several, by those who see it on their profile', async () => {
  const { rafi, lipi } = company.ids
  await company.as('farhana').rpc('docs.send', {
    ...{ title: 'Leave policy', note: '', kind: 'policy', needsAck: false },
    audience: { people: [rafi, lipi] },
    file: { name: 'policy.pdf', mime: 'application/pdf', b64: Buffer.from('%PDF-1.4 x').toString('base64') },
  })
  const who = { id: rafi, name: 'Rafi Islam' }
  const told = async (by: string) => (await trySkill(company, by, 'letters_sent', { who }))?.text
  expect(await told('farhana')).toMatch(/^1 document sent to .*Rafi Islam.*\n- Leave policy, 1 Dec 2026$/)
  company.inside(call => call.records(People).change(rafi, { managerId: company.ids.nila }))
  expect(await told('tanvir')).toMatch(/isn't open to you/)
})

test.each([
  ["ok make monir's, effective from 5 january", 'monir'],
  ['prepare the letter for monir', 'monir'],
  ['write it', undefined],
  ["what is monir's number", undefined],
])('after the letters that are due, “%s” wants that of %s', (text, written) => {
  const due = readingSkills.find(({ name }) => name === 'letters_due')
  expect(due?.next?.(text, {})?.values).toEqual(written && { written })
})

test('a request for a letter is withdrawn once it’s agreed to', async () => {
  await (await trySkill(company, 'rafi', 'letter_request', { letter: 'employment certificate' }))?.yes()
  const asked = "cancel my letter request, i don't need it anymore"
  const { events } = await runVexo(company, 'rafi', asked)
  expect(JSON.stringify(events)).toContain('Withdraw your request: Employment certificate')
  await (await trySkill(company, 'rafi', 'letter_request_cancel'))?.yes()
  expect((await trySkill(company, 'rafi', 'letter_request_cancel'))?.text).toMatch(
    /^No letter that you asked/,
  )
})

test.each([
  ['letters_sent', 'leave policy kobe pathano hoise?', { what: 'leave policy' }],
  ['letters_sent', 'when was the leave policy sent and by whom?', { what: 'leave policy' }],
  ['letters_sent', 'who still has to read the policy?', undefined],
  ['letters_sent', 'leave policy ta den', undefined],
  ['letters_sent', 'moriom er certificate ta kobe banaichi?', { who: 'moriom', what: 'certificate' }],
  ['documents_unread', 'who still has to confirm the leave policy in sewing', { what: 'leave policy' }],
])('%s hears “%s” as %j', (name, text, heard) => {
  expect(readingSkills.find(one => one.name === name)?.hears?.(text)).toEqual(heard)
})

test.each([
  ['need a salary certificate for a bank loan, how do I get one', 'salary certificate', 'a bank loan'],
  ['বেতনের সার্টিফিকেট কীভাবে পাব?', 'salary certificate', undefined],
  ['how do i ask for an NOC for my visa', 'NOC', 'my visa'],
  ['I need a salary certificate', undefined, undefined],
])('“%s” asks how to get the letter “%s”, for %s', (text, letter, purpose) => {
  const way = ownLetterSkills.find(({ name }) => name === 'letter_way')
  const heard = way?.hears?.(text.normalize('NFKC'))
  expect(heard).toEqual(letter && { letter, ...(purpose && { purpose }) })
  const then = way?.next?.('ok ask for it, addressed to BRAC Bank', { letter, purpose })
  expect(then).toEqual({
    skill: 'letter_request',
    values: { letter, purpose: [purpose, 'addressed to BRAC Bank'].filter(Boolean).join(', ') },
  })
})
