/*
 * Builds the compliance calendar of sample companies from the obligations and compares it with
 * lists written out by hand. calendarOf picks what applies to a company, scheduleOf turns each
 * obligation into a dated schedule, occurrencesOf lays that out between two days, and linesOf
 * makes sorted text of the result. Further tests move one answer at a time, such as the year end
 * or the number of employees, and the last one checks the form of each obligation whether it
 * applies or not.
 */
import { expect, test } from 'vitest'
import { COMPANY_DETAILS, type CompanyFacts } from '../../../model/compliance/company-details'
import { fitsFrequency } from '../../../model/compliance/due-code'
import { occurrencesOf } from '../../../model/compliance/due-dates'
import { guideFromText, guideToText } from '../../../model/compliance/guide'
import { firstAnswers } from '../../../model/compliance/setup'
import { OBLIGATIONS } from './library'
import type { CompanyAnswers, Obligation } from './obligation'
import { datesFor } from './schedule'

/**
 * Takes its keys from COMPANY_DETAILS, so a detail added there is blank here as well. The cast is
 * needed because Object.fromEntries forgets which keys it was given.
 */
const NO_FACTS = Object.fromEntries(COMPANY_DETAILS.map(detail => [detail, ''])) as CompanyFacts

/**
 * The first answers are spread in first, so the fields below win over them. With 45 employees the
 * company stays under the limit of 50 that the labour test looks at.
 */
const LIMITED: CompanyAnswers = {
  ...firstAnswers('2026-07-01'),
  type: 'Private limited company',
  incorporated: '2024-03-10',
  vat: true,
  licenceFrom: 'Dhaka North City Corporation',
  employees: 45,
  salaries: true,
  rent: true,
  suppliers: true,
  facts: { ...NO_FACTS, tradeLicenceTo: '2026-06-30' },
}

const TRADER: CompanyAnswers = {
  ...firstAnswers('2026-07-01'),
  type: 'Sole proprietorship',
  rent: true,
  facts: NO_FACTS,
}

/**
 * What datesFor works out for the company is spread last, so it wins over the obligation’s own
 * fields. The rule comes from there too, already a text even where the obligation holds a
 * function.
 */
const scheduleOf = (one: Obligation, company: CompanyAnswers) => {
  const { rep, opens = '', shift = 'Next working day' } = one
  return { rep, opens, shift, ...datesFor(one, company) }
}

/** Everything that the law asks of a company between two days. */
const calendarOf = (
  company: CompanyAnswers,
  from = '2026-07-01',
  to = '2027-06-30',
  isWorkday = (_day: string) => true,
) =>
  OBLIGATIONS.filter(one => one.appliesTo(company) || one.times?.(company)?.length).flatMap(one =>
    occurrencesOf(scheduleOf(one, company), { from, to, isWorkday }).map(({ per, legal, due }) => ({
      legal,
      due,
      t: per ? `${one.t} · ${per}` : one.t,
    })),
  )

/**
 * The day stands first as year, month and day, so a plain text sort is also a sort by date, then
 * by title. It shows the legal day, not the one moved for holidays.
 */
const linesOf = (calendar: { legal: string; t: string }[]) =>
  calendar.map(({ legal, t }) => `${legal} ${t}`).sort()

/**
 * The month in which something falls due, with the month it is for: what is due in July 2026
 * belongs to June.
 */
const MONTHS = [
  ['2026-07', 'Jun 2026'],
  ['2026-08', 'Jul 2026'],
  ['2026-09', 'Aug 2026'],
  ['2026-10', 'Sep 2026'],
  ['2026-11', 'Oct 2026'],
  ['2026-12', 'Nov 2026'],
  ['2027-01', 'Dec 2026'],
  ['2027-02', 'Jan 2027'],
  ['2027-03', 'Feb 2027'],
  ['2027-04', 'Mar 2027'],
  ['2027-05', 'Apr 2027'],
  ['2027-06', 'May 2027'],
]
const everyMonth = (day: string, title: string) =>
  MONTHS.map(([month, per]) => `${month}-${day} ${title} · ${per}`)

/**
 * Each pair gives two lines, the return and the payment. After June 2026 the quarters take over:
 * Q1 runs from July to September and is due on 15 October.
 */
const QUARTERLY_VAT = [
  // the last one that everybody had to file for a month
  ['2026-07-15', 'Jun 2026'],
  ['2026-10-15', 'Q1 FY 2026-27'],
  ['2027-01-15', 'Q2 FY 2026-27'],
  ['2027-04-15', 'Q3 FY 2026-27'],
].flatMap(([day, per]) => [`${day} VAT return · ${per}`, `${day} Pay the VAT held back · ${per}`])

/**
 * VAT is left out, since the test adds it by the month or by the quarter. The order here is free
 * because both sides are sorted before they are compared.
 */
const LIMITED_YEAR = [
  ...everyMonth('07', 'Pay salaries'),
  ...everyMonth('14', 'Pay the salary tax'),
  ...everyMonth('14', 'Pay tax deducted from suppliers and rent'),
  '2026-07-25 Withholding tax return · Q4 FY 2025-26',
  '2026-09-15 Advance income tax · Q1 FY 2026-27',
  '2026-09-30 Board meeting · Q1 FY 2026-27',
  '2026-09-30 Renew the trade licence · 2026',
  '2026-10-25 Withholding tax return · Q1 FY 2026-27',
  '2026-12-31 Remind employees of their tax returns · 2026',
  '2026-12-15 Advance income tax · Q2 FY 2026-27',
  '2026-12-31 Annual General Meeting · 2026',
  '2026-12-31 Board meeting · Q2 FY 2026-27',
  '2026-12-31 Close the labour registers of the year · 2026',
  '2026-12-31 Set next year’s festival holidays · 2026',
  '2027-01-25 Withholding tax return · Q2 FY 2026-27',
  '2027-03-15 Advance income tax · Q3 FY 2026-27',
  '2027-03-15 Collect proofs of return from employees · 2027',
  '2027-03-15 Company tax return · 2027',
  '2027-03-31 Board meeting · Q3 FY 2026-27',
  '2027-04-25 Withholding tax return · Q3 FY 2026-27',
  '2027-06-15 Advance income tax · Q4 FY 2026-27',
  '2027-06-30 Board meeting · Q4 FY 2026-27',
  '2027-06-30 Pay June’s salary tax · 2027',
  '2027-06-30 Pay June’s tax from suppliers and rent · 2027',
  '2027-06-30 Renew the labour inspection’s licence · 2027',
]

const TRADER_YEAR = [
  ...everyMonth('14', 'Pay tax deducted from suppliers and rent'),
  '2026-07-25 Withholding tax return · Q4 FY 2025-26',
  '2026-09-15 Advance income tax · Q1 FY 2026-27',
  '2026-09-30 Renew the trade licence · 2026',
  '2026-10-25 Withholding tax return · Q1 FY 2026-27',
  '2026-12-31 Tax return of the business · 2026',
  '2026-12-15 Advance income tax · Q2 FY 2026-27',
  '2027-01-25 Withholding tax return · Q2 FY 2026-27',
  '2027-03-15 Advance income tax · Q3 FY 2026-27',
  '2027-04-25 Withholding tax return · Q3 FY 2026-27',
  '2027-06-15 Advance income tax · Q4 FY 2026-27',
  '2027-06-30 Pay June’s tax from suppliers and rent · 2027',
]

test.each<[string, CompanyAnswers, string[]]>([
  ['a limited company with staff', LIMITED, [...LIMITED_YEAR, ...QUARTERLY_VAT]],
  [
    'the same with monthly VAT returns',
    { ...LIMITED, vatReturns: 'monthly' },
    [...LIMITED_YEAR, ...everyMonth('15', 'VAT return'), ...everyMonth('15', 'Pay the VAT held back')],
  ],
  ['a sole trader without staff', TRADER, TRADER_YEAR],
])('the year of %s holds all that the law asks, on its day', (_, company, year) => {
  // The whole list must match, so one line too many fails just like a missing one. A new
  // obligation that applies to these companies needs its lines in the lists above.
  expect(linesOf(calendarOf(company))).toEqual(year.sort())
})

test('a young company accounts for no year before it has had one', () => {
  // 18 months after 31 August 2026 would be 31 February 2028, so the first meeting lands on the
  // 29th, the last day of that month. No company tax return is expected in March 2027.
  const young = { ...LIMITED, incorporated: '2026-08-31' }
  const isYearly = (line: string) => /General Meeting|Company tax|startup/.test(line)
  expect(linesOf(calendarOf(young, '2026-09-01', '2028-12-31')).filter(isYearly)).toEqual([
    '2027-06-30 Register as a startup',
    '2028-02-29 First Annual General Meeting',
    '2028-03-15 Company tax return · 2028',
    '2028-12-31 Annual General Meeting · 2028',
  ])
})

test('a year that ends in December has its own days', () => {
  const days = linesOf(calendarOf({ ...LIMITED, yearEnd: '31 December' }))
  // Only these two lines have to be among the days, in place of 15 March and 31 December for a
  // year that ends in June.
  expect(days).toEqual(
    expect.arrayContaining([
      '2026-09-15 Company tax return · 2026',
      '2026-09-30 Annual General Meeting · 2026',
    ]),
  )
})

test('what must be done before a year ends never moves into the next one', () => {
  // Makes just 30 June and 31 December days off, so whatever is due then has to move. Moved
  // forward, 2027-06-30 would become 2027-07-01 and be caught below as later than its legal day.
  const closed = calendarOf(LIMITED, '2026-07-01', '2027-06-30', day => !/-(06-30|12-31)$/.test(day))
  const atYearEnd = closed.filter(({ legal }) => /-(06-30|12-31)$/.test(legal))
  expect(atYearEnd.filter(({ due, legal }) => due > legal)).toEqual([])
})

test.each([
  [0, []],
  [49, []],
  [50, ['OB-028', 'OB-029']],
  [100, ['OB-028', 'OB-029', 'OB-030', 'OB-031']],
])('%i employees bring what the labour law asks from their number on', (employees, expected) => {
  const ids = ['OB-028', 'OB-029', 'OB-030', 'OB-031']
  // Only the number of employees changes between the rows. The ids come out in the order of
  // OBLIGATIONS, so the expected ones must be ascending.
  const found = OBLIGATIONS.filter(
    ({ id, appliesTo }) => ids.includes(id) && appliesTo({ ...LIMITED, employees }),
  )
  expect(found.map(({ id }) => id)).toEqual(expected)
})

test('every obligation can be dated, edited and followed', () => {
  const ids = OBLIGATIONS.map(({ id }) => id)
  // The set drops duplicates and the sort puts the rest in order, so this fails for an id used
  // twice as well as for one out of place.
  expect(ids).toEqual([...new Set(ids)].sort())
  // Rules may depend on when the year ends, so each is tried with both. The const keeps the
  // literal type that yearEnd asks for.
  const companies = [LIMITED, { ...LIMITED, yearEnd: '31 December' as const }]
  for (const one of OBLIGATIONS) {
    for (const company of companies) {
      const { rep, rule } = scheduleOf(one, company)
      // The id and the rule stand on both sides only to show in the message which obligation
      // failed.
      expect([one.id, rule, fitsFrequency(rep, rule)]).toEqual([one.id, rule, true])
    }
    const { guide } = one
    // A guide is edited as text, so turning it into text and back must lose nothing.
    expect(guideFromText(guideToText(guide), guide)).toEqual(guide)
    const named = JSON.stringify(guide).match(/OB-\d+/g) ?? []
    // A guide may name other obligations by id, but they must exist, and it may not send the
    // reader to itself.
    expect(named.filter(id => !ids.includes(id as Obligation['id']) || id === one.id)).toEqual([])
    expect([one.id, guide.steps.length >= 3 && guide.steps.length <= 7]).toEqual([one.id, true])
  }
})
