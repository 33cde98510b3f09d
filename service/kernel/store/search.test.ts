/*
 * Checks what a search over stored messages finds, in which order and how much of it is counted. A
 * fresh company is opened before each test and closed after it, so the messages stored through say
 * are the whole content. The find helper returns just the texts, in the order the search gave
 * them, which lets a test compare words, conditions and order in one list. Messages are matched
 * both as written and by sound, across Latin and Bangla script.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../../testing'
import { Companies } from '../companies'
import { kind } from './kind'
import { Records } from './records'

interface Message {
  text: string
  files: string[]
  room: string
  by: string
}

/**
 * Kept apart from foundBy so that a later build of the same kind can reuse these and declare other
 * texts to search.
 */
const options = { area: null, columns: ['room', 'by'] as ('room' | 'by')[] }
const foundBy = {
  texts: ['text', 'files'] as ('text' | 'files')[],
  asHeard: true as const,
  within: ['room' as const],
}
const Messages = kind<Message>('message', { ...options, foundBy })

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ more: [{ name: 'chat', methods: {}, kinds: [Messages] }] })
})
afterEach(() => company.close())

const say = (text: string, more: Partial<Message> = {}) =>
  company.inside(call => call.records(Messages).add({ text, files: [], room: 'floor', by: 'rafi', ...more }))
    .id

const find = (typed: string, where = {}) =>
  company.inside(call =>
    call
      .records(Messages)
      .search(typed, { where })
      .items.map(({ text }) => text),
  )

// A word is found by its beginning, as ops-1 finds OPS-12, or by a long enough piece from its
// middle, as otto finds Cotton. The two letters of ot are too few for that. Quotes, operators and
// bare punctuation in the typed text are no query syntax and find nothing.
test.each([
  ['সা', ['সালাম ভাই']],
  ['সি', []],
  ['লাম', ['সালাম ভাই']],
  ['র‌্যাব', ['র্যাব অফিস']],
  ['বড়', ['বড\u09bc মেশিন']],
  ['yar', ['Cotton YARN for OPS-12']],
  ['otto ops-1', ['Cotton YARN for OPS-12']],
  ['ot', []],
  ['ops-2', []],
  ['challan.pdf', ['See the paper']],
  ['" OR text:*', []],
  ['- …', []],
])('“%s” finds %j', (typed, texts) => {
  // All five are stored for every row, so an expected list also shows that the others stay out.
  say('সালাম ভাই')
  say('র্যাব অফিস')
  say('বড\u09bc মেশিন')
  say('Cotton YARN for OPS-12')
  say('See the paper', { files: ['scan 4.png', 'Challan.pdf'] })
  expect(find(typed)).toEqual(texts)
})

test.each([
  ['beton', 'বেতন'],
  ['Valo', 'ভালো'],
  ['bhalo', 'ভালো'],
  ['bangla', 'বাংলা'],
  ['bank', 'ব্যাংক'],
  ['chhuti', 'ছুটি'],
  ['shokal', 'সকাল'],
  ['zodi', 'যদি'],
  ['surjo', 'সূর্য'],
  ['rab', 'র‌্যাব'],
  ['bari', 'বাড়ি'],
  ['hoyeche', 'হয়েছে'],
  ['office', 'অফিস'],
  ['lokkho', 'লক্ষ্য'],
  ['shadhin', 'স্বাধীন'],
  ['purbo', 'পূর্ব'],
  ['brishti', 'বৃষ্টি'],
  ['meeting', 'মিটিং'],
  ['account', 'একাউন্ট'],
  ['merchandiser', 'মার্চেন্ডাইজার'],
  ['light', 'লাইট'],
])('“%s” and %s find each other', (latin, bangla) => {
  // The Bangla text goes in first, so newest first puts the Latin one ahead in both results. The
  // third message must turn up in neither.
  say(bangla)
  say(latin)
  say('কারখানা karkhana')
  expect([find(latin), find(bangla)]).toEqual([
    [latin, bangla],
    [latin, bangla],
  ])
})

test('the sound finds words with an ending too, and no others of the same script', () => {
  for (const text of ['rent', 'runt', 'কলা', 'কাল', 'বেতনের শিট', 'lines']) say(text)
  // Within one script the spelling decides: rent and runt differ just in a vowel and stay apart.
  // Across scripts betan reaches a longer word that begins with the same sound.
  expect([find('rent'), find('কলা'), find('betan')]).toEqual([['rent'], ['কলা'], ['বেতনের শিট']])
  expect(find('লাইন')).toEqual(['lines'])
})

test('what changed is found by its new words, and what was removed by none', () => {
  const changed = say('Rent is due')
  const removed = say('Rent was paid')
  company.inside(call => {
    call.records(Messages).change(changed, { text: 'Salaries are due' })
    call.records(Messages).erase(removed)
  })
  expect([find('rent'), find('salar')]).toEqual([[], ['Salaries are due']])
})

test('a search keeps to its conditions, newest first and page by page', () => {
  // Places 1, 3 and 5 are at the gate, 5 and 6 are by lipi; gate and rafi together leave 3 and 1.
  for (let place = 0; place < 7; place++)
    say(`Shipment ${place}`, { room: place % 2 ? 'gate' : 'floor', by: place > 4 ? 'lipi' : 'rafi' })
  expect(find('ship', { room: 'gate', by: 'rafi' })).toEqual(['Shipment 3', 'Shipment 1'])
  // The value with a quote in it matches no room and must not break the query; floor alone gives
  // 0, 2, 4 and 6.
  expect(find('ship', { room: { in: ['floor', 'gate "x'] } })).toHaveLength(4)
  expect(find('ship', { room: { in: [] } })).toEqual([])
  // Stores another match after reading each page. The next page goes on from the last one's end,
  // so the newcomers neither shift it nor appear in it: seven records give pages of 3, 3 and 1.
  const pages = (after?: string): string[][] => {
    const { items, next } = company.inside(call => call.records(Messages).search('ship', { limit: 3, after }))
    say('Shipment that came meanwhile')
    const texts = items.map(({ text }) => text.slice(-1))
    return next ? [texts, ...pages(next)] : [texts]
  }
  expect(pages()).toEqual([['6', '5', '4'], ['3', '2', '1'], ['0']])
  expect(() => pages('made up')).toThrow('Open it again')
})

test('a build that finds records by other texts finds the older ones too', () => {
  say('Rent is due', { files: ['lease.pdf'] })
  const { number, office } = company
  office.companies.closeAll()
  // The same name makes this kind take over the stored messages, while its upgrade moves files to
  // papers. The search then needs a word from each field, lease and rent.
  const Newer = kind<Omit<Message, 'files'> & { papers: string[] }>('message', {
    ...options,
    foundBy: { texts: ['papers', 'text'] },
    upgrades: [({ files, ...message }) => ({ ...message, papers: files })],
  })
  const kinds = office.modules.kinds.map(kind => (kind.name === Newer.name ? Newer : kind))
  const companies = new Companies(office.settings, kinds)
  const db = companies.get(number)?.db
  expect(db && new Records(db, Newer).search('lease rent').items).toMatchObject([{ papers: ['lease.pdf'] }])
  companies.closeAll()
})

test('what is found in several ways is counted once, and no further than somebody reads', () => {
  // All six are on the floor and four of them are by rafi, so adding up both ways would give 10
  // where 6 differ. Without counted, the total stops at the limit of 2.
  for (let place = 0; place < 6; place++) say(`yarn ${place}`, { by: place < 4 ? 'rafi' : 'lipi' })
  const total = (counted?: number) =>
    company.inside(call => {
      const among = [{ where: { by: 'rafi' } }, { where: { room: 'floor' } }]
      return call.records(Messages).best('yarn', { among, limit: 2, ...(counted && { counted }) }).total
    })
  expect([total(), total(3), total(5), total(100)]).toEqual([2, 3, 5, 6])
})
