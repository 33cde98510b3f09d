/*
 * Checks that a question about several papers joined by "and", "r", "ar", "&", "+" or a comma is
 * answered for each of them, and for no other. Three documents with different expiry dates are
 * filed once, so a date in the reply tells which paper it speaks of.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { fileDocument } from '../../documents'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  for (const [title, expires] of [
    ['Trade licence', '2027-07-24'],
    ['Fire licence', '2027-01-21'],
    ['Group insurance', '2027-12-31'],
  ] as const)
    company.inside(call => fileDocument(call, { module: 'hub', type: 'other', personId: '', title, expires }))
})
afterAll(() => company.close())

const [TRADE, FIRE, INSURANCE] = ['24 Jul 2027', '21 Jan 2027', '31 Dec 2027']

test.each([
  ['trade license r fire license er meyad kobe sesh', TRADE, FIRE],
  ['fire licence & trade licence expiry', FIRE, TRADE],
  ['when do the trade licence + the fire licence expire?', TRADE, FIRE],
  ['ট্রেড লাইসেন্স ও ফায়ার লাইসেন্সের মেয়াদ কবে শেষ', TRADE, FIRE],
  ['ট্রেড লাইসেন্স র ফায়ার লাইসেন্সের মেয়াদ কবে শেষ', TRADE, FIRE],
  ['trade licence, fire licence ar insurance er meyad kobe sesh', TRADE, FIRE, INSURANCE],
  ['show me the trade licence and the fire licence', 'Trade licence', 'Fire licence'],
  // and of one alone, nothing is told of the others
  ['trade license r meyad kobe sesh', TRADE],
])('“%s” is told of each', async (text, ...told) => {
  const { reply } = await runVexo(company, 'ayesha', text)
  // The dates found are counted against the expected entries, so a paper nobody asked about fails
  // the test. In the row that expects titles, two titles still require exactly two dates.
  const places = [TRADE, FIRE, INSURANCE].filter(day => reply.text.includes(day))
  expect(places.length).toBe(told.length)
  for (const one of told) expect(reply.text).toContain(one)
})
