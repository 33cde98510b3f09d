/*
 * Pins how the model puts amounts, durations, names, phone numbers and counts into words, and how
 * text bound for a mail is searched for links and stripped of them. Tables of input and expected
 * text carry nearly all of it, without shared state, so rows can be added or moved freely. The
 * rows about links come in two kinds, what must be caught and what must be left alone, and a
 * change to the matching has to satisfy both.
 */
import { describe, expect, test } from 'vitest'
import { formatDuration } from './durations'
import { formatTaka, formatTakaGrouped } from './money-text'
import {
  faceInitials,
  firstName,
  givenName,
  greetingName,
  initials,
  joinNames,
  shortInitials,
  shortName,
} from './names'
import { bdPhoneDigits, telLink, walletNumber, whatsAppLink } from './phone'
import { daysText, leadsAway, lowerFirst, plural, pluralS, withoutLinks, withoutUnseen } from './words'

// Digits are grouped by three, then by twos. Halves round away from zero on both sides, so
// -1234567.5 ends in 568, and -0.4 becomes zero without a minus. An absent amount gets a dash, to
// tell it from a real zero.
test.each([
  [1234567.5, '৳12,34,568'],
  [123456789, '৳12,34,56,789'],
  [100000, '৳1,00,000'],
  [999.4, '৳999'],
  [-1500, '−৳1,500'],
  [-1234567.5, '−৳12,34,568'],
  [-0.4, '৳0'],
  [0, '৳0'],
  [undefined, '—'],
  [null, '—'],
])('%s taka read %s', (amount, text) => {
  expect(formatTaka(amount)).toBe(text)
})

// What is typed in a form has no dash: empty or unreadable input reads as zero.
test.each([
  ['1234567', '৳12,34,567'],
  ['-20', '−৳20'],
  ['abc', '৳0'],
  ['', '৳0'],
])('"%s" in a form reads %s', (typed, text) => {
  expect(formatTakaGrouped(typed)).toBe(text)
})

// Anything above zero shows at least one second. Rounding comes before the split into minutes, so
// 59,600 ms is "1m 0s" and not "60s".
test.each([
  [undefined, ''],
  [-5, ''],
  [0, ''],
  [200, '1s'],
  [59_400, '59s'],
  [59_600, '1m 0s'],
  [125_000, '2m 5s'],
])('%s milliseconds read "%s"', (ms, text) => {
  expect(formatDuration(ms)).toBe(text)
})

describe('what people are called by', () => {
  // The four differ in what they skip and fall back on. For "MD SK karim" firstName passes over
  // both short forms and adds a capital, while the others stop at SK. "Ms." is skipped by
  // firstName and givenName alone. Where the name holds nothing but such words, each still returns
  // some of them; an empty name gives "them" from firstName and nothing from the rest.
  test.each([
    [
      'Md. Rahim Uddin',
      { firstName: 'Rahim', greetingName: 'Rahim', givenName: 'Rahim', shortName: 'Rahim' },
    ],
    ['MD SK karim', { firstName: 'Karim', greetingName: 'SK', givenName: 'SK', shortName: 'SK' }],
    ['Mohammad Ali Khan', { firstName: 'Ali', greetingName: 'Ali', givenName: 'Ali', shortName: 'Ali' }],
    ['Ms. Salma', { firstName: 'Salma', greetingName: 'Ms.', givenName: 'Salma', shortName: 'Ms.' }],
    ['Dr', { firstName: 'Dr', greetingName: 'Dr', givenName: 'Dr', shortName: 'Dr' }],
    [
      'Md Mohammad',
      { firstName: 'Mohammad', greetingName: 'Mohammad', givenName: 'Md', shortName: 'Md Mohammad' },
    ],
    [
      'Mst. Moriom Akter',
      { firstName: 'Moriom', greetingName: 'Moriom', givenName: 'Moriom', shortName: 'Moriom' },
    ],
    ['মোঃ রহিম উদ্দিন', { firstName: 'রহিম', greetingName: 'রহিম', givenName: 'রহিম', shortName: 'রহিম' }],
    ['', { firstName: 'them', greetingName: '', givenName: '', shortName: '' }],
  ])('%s', (name, called) => {
    expect({
      firstName: firstName(name),
      greetingName: greetingName(name),
      givenName: givenName(name),
      shortName: shortName(name),
    }).toEqual(called)
  })

  test('initials', () => {
    // "Md." is left out here, but a leading "Mohammed" counts; with nothing left over, a question
    // mark stands in.
    expect(['Md. Rahim Uddin', 'Mohammed Ali', 'Md.', ''].map(faceInitials)).toEqual(['RU', 'MA', '?', '?'])
    // First and last word, so the middle name is dropped.
    expect(['Rahim Uddin Khan', 'salma', ''].map(initials)).toEqual(['RK', 'S', ''])
    // An e-mail address works too: the part before the @ is split at its dot.
    expect(['rahim.uddin@meghna.test', 'Salma', ''].map(shortInitials)).toEqual(['RU', 'S', '?'])
  })

  test('several people in a row', () => {
    expect([[], ['A'], ['A', 'B'], ['A', 'B', 'C']].map(names => joinNames(names))).toEqual([
      '',
      'A',
      'A and B',
      'A, B and C',
    ])
  })
})

// bdPhoneDigits reduces every form below to ten digits, without country code or leading zero.
// walletNumber puts the zero back and keeps a twelfth digit.
test('a phone number is the same however it is written', () => {
  expect(['+880 1711-234567', '01711234567', '8801711234567', '1711234567'].map(bdPhoneDigits)).toEqual(
    Array(4).fill('1711234567'),
  )
  // Rocket adds a digit
  expect(['+880 1711-234567', '1711234567', '01711-2345678', ''].map(walletNumber)).toEqual([
    ...['01711234567', '01711234567', '017112345678', ''],
  ])
  expect(telLink('01711 234567')).toBe('tel:+8801711234567')
  expect(telLink('none')).toBe('')
  // The ampersand must be encoded, or the message would end at "Hello ".
  expect(whatsAppLink('01711234567', 'Hello & welcome')).toBe(
    'https://wa.me/8801711234567?text=Hello%20%26%20welcome',
  )
})

test('counts and words', () => {
  expect([plural(1, 'entry', 'entries'), plural(0, 'entry', 'entries')]).toEqual(['1 entry', '0 entries'])
  // One decimal at most, which also hides floating-point residue; minus one still takes the
  // singular.
  expect([1, 2.25, -1, 7.800000000000001].map(daysText)).toEqual(['1 day', '2.3 days', '-1 day', '7.8 days'])
  // A word in capitals throughout keeps them.
  expect(['Leave', 'VAT', 'Bonus'].map(lowerFirst)).toEqual(['leave', 'VAT', 'bonus'])
  expect(['Bonus', 'Task'].map(pluralS)).toEqual(['Bonus', 'Tasks'])
  // The direction override, the null character and the lone surrogate go. The joiner between the
  // Bangla letters stays, and so does the complete emoji.
  expect(withoutUnseen('\u202eহাসান\u200dআলী \0😀\ud83d')).toBe('হাসান\u200dআলী 😀')
})

// The rows marked true hide an address or a phone number behind other full stops, spaces,
// invisible characters, spelled-out signs or digits of other scripts. The rows marked false look
// alike but are ordinary: titles run into names, line and road numbers, dates, hours and amounts.
// Loosening a pattern for the first kind tends to break the second.
test.each([
  ['Padma bkash-help.com', true],
  ['Open https://evil', true],
  ['Padma bkash\uff0ecom', true],
  ['bKash 01712-345678', true],
  ['Call ০১৭১২৩৪৫৬৭৮', true],
  ['bkash-refund.cash/win', true],
  ['BKASH.CASH', true],
  ['evil.com', true],
  ['বিকাশ-ফেরত.বাংলা', true],
  ['t.me/refund', true],
  ['bkash\u200b.cash', true],
  ['+@evil.com', true],
  ['refund@ab.com', true],
  ['💸.ws', true],
  ['Call (01712) 345–678', true],
  ['bKash 01712 - 345678', true],
  ['01712/345678', true],
  ['০১৭১২ - ৩৪৫ – ৬৭৮', true],
  ['01712,345,678', true],
  ['103.4.145.7/pay', true],
  ['bkash。com/pay', true],
  ['bkash-refund . cash / win', true],
  ['bkash .com', true],
  ['Bkash.Com/win', true],
  ['Bit.Ly/3xyz', true],
  ['bkash‧com', true],
  ['refund (at) bkash [dot] com', true],
  ['Call 01712 -- 345678', true],
  ['Call 01712 O45 ext 678', true],
  ['Call 017 12, 34 56 78', true],
  ['Call ٠١٧١٢٣٤٥٦٧٨ or ०१७१२३४५६७८', true],
  ['Md.Karim/Md.Rahim · Line 017, 24 to 31 December', false],
  ['House 12, Road 013, Sector 11, Dhaka 1230', false],
  ['Engr.Md.Joy', false],
  ['Md. Karim / A.K.M. Fazlul', false],
  ['Senior .NET engineer', false],
  ['24/12/2026 - 31/12/2026, 10.30', false],
  ['2026-12-24 2026-12-31 09:00-13:00 / 14:00-18:00', false],
  ['৳ 1,20,000.00 1,35,000.00', false],
  ['Lines 101, 102, 103, 104', false],
  ['md.karim, asst.manager', false],
  ['ইঞ্জি.করিম', false],
  ['Padma Garments.Ltd', false],
  ['A.K.M. Md.Rahim', false],
  ['Sr.In-charge, Line 12', false],
  ['Factory 2000 Ltd. 24/7', false],
])('whether a mail that holds %j leads away: %s', (text, leads) => {
  expect(leadsAway(text)).toBe(leads)
})

// What leads away becomes an ellipsis, while a missing space after a full stop is merely added, as
// in "Md. Karim". Amounts, dates, times, "Node.js" and a quoted file name come through unchanged.
// Bangla digits that remain turn into Latin ones, the joiner is dropped and line breaks survive.
test.each([
  ['Open bkash-refund.cash/win, or https://x.test now', 'Open … or … now'],
  ['Refund.Cash asks Md.Karim and A.K.M.Rahim', 'Refund. Cash asks Md. Karim and A.K.M. Rahim'],
  ['Come on Sunday.Bring\n1.your NID', 'Come on Sunday. Bring\n1. your NID'],
  ['Write to refund@ab.com or +@evil.com: see “Lease.pdf”.', 'Write to … or … see “Lease.pdf”.'],
  ['Call ০১৭১২-৩৪৫৬৭৮ now, or 💸.ws', 'Call … now, or …'],
  ['Bkash🎁.To claim, Refund↔.win', 'Bkash🎁. To claim, …'],
  ['হাসান\u200dআলী, ০১৭১২ - ৩৪৫৬৭৮, ০১/১২/২০২৬', 'হাসানআলী, …, 01/12/2026'],
  ['Pay at bkash-refund . cash / win today', 'Pay at … today'],
  ['You applied for Node.js developer', 'You applied for Node.js developer'],
  ['৳ 12,500.50 on 01.12.2026 at 9.30am', '৳ 12,500.50 on 01.12.2026 at 9.30am'],
])('a mail without links tells %j as %j', (text, told) => {
  expect(withoutLinks(text)).toBe(told)
})
