/*
 * Composes whole letters from a small draft and checks what is printed, what is reported as
 * missing, and how a letter is titled and compared. Helpers build the wording, the draft and the
 * person; a composed letter is then passed on to the check for missing details, as both need the
 * same draft.
 */
import { expect, test } from 'vitest'
import { composeLetter, isSameWording, type LetterDraft, letterTitle, missingDetails } from './compose-letter'
import type { LetterPerson } from './letter'
import type { LetterDoc } from './letter-doc'
import { NEW_TEMPLATE } from './template-draft'

const field = (key: string) => ({ type: 'field', attrs: { key } })
/**
 * Fields directly follow the word "Since", so a test chooses by key alone what the letter has to
 * fill in.
 */
const wording = (...keys: string[]): LetterDoc => ({
  type: 'doc',
  content: [{ type: 'paragraph', content: [{ type: 'text', text: 'Since ' }, ...keys.map(field)] }],
})
const company = { name: 'Meghna', legalName: '', address: '', phone: '', email: '', website: '' }
/**
 * Changes are spread last and replace whole properties: a test that passes fills replaces the
 * empty ones.
 */
const draft = (keys: string[], changes: Partial<LetterDraft> = {}): LetterDraft => ({
  audience: {
    company: { ...company, logo: '', reg: '', tin: '' },
    letterhead: { use: { header: 'design', footer: 'design' }, header: '', footer: '' },
    signer: { name: 'Ayesha Rahman' },
  },
  fields: [
    { key: 'joinDate', label: 'Joined on', group: 'Person', sample: '' },
    { key: 'grossSalary', label: 'Gross salary', group: 'Private', sample: '' },
    { key: 'grossSalaryWords', label: 'Gross salary in words', group: 'Private', sample: '' },
  ],
  template: { ...NEW_TEMPLATE, key: 'custom', name: 'Letter in your own words' },
  body: wording(...keys),
  subject: '',
  answers: {},
  fills: {},
  seal: '',
  ...changes,
})
const person = (name: string, start: string): LetterPerson => ({
  ...{ id: name, pid: '', name, title: '', team: '', fn: '', probationEnd: '', type: '', gender: '' },
  start,
})
/**
 * Blocks are turned into one string so that tests can search the printed words without knowing the
 * layout. The name is added because missing details are listed by person.
 */
const letterTo = (draft: LetterDraft, to: LetterPerson) => {
  const letter = composeLetter(draft, { person: to, ref: 'M/LTR/1', day: '2026-12-01', checkLink: '' })
  return { name: to.name, text: JSON.stringify(letter.paper.blocks), ...letter }
}

test('one date typed for two people leaves the third their own', () => {
  const people = [person('Rafi', ''), person('Lipi', '2025-01-05'), person('Mita', '')]
  const open = draft(['joinDate'])
  expect(
    missingDetails(
      open,
      people.map(one => letterTo(open, one)),
    ),
  ).toEqual([{ key: 'joinDate', label: 'Joined on', people: ['Rafi', 'Mita'] }])
  // A typed value only fills gaps: Lipi's own start date stays, while Rafi and Mita get the typed
  // one, printed in words.
  const typed = draft(['joinDate'], { fills: { joinDate: '2024-02-01' } })
  const letters = people.map(one => letterTo(typed, one))
  expect(missingDetails(typed, letters)).toEqual([])
  expect(letters.map(({ text }) => /\d+ (January|February) \d{4}/.exec(text)?.[0])).toEqual([
    '1 February 2024',
    '5 January 2025',
    '1 February 2024',
  ])
})

test('pay that is typed is printed like pay that is known, and in words', () => {
  const keys = ['grossSalary', 'grossSalaryWords']
  const open = draft(keys)
  const rafi = person('Rafi', '')
  // Both fields are empty, but only the figure is asked for, since the words follow from it.
  expect(missingDetails(open, [letterTo(open, rafi)]).map(({ key }) => key)).toEqual(['grossSalary'])
  // Typed pay joins the private values before the fields are worked out, which is how it gets its
  // currency and its words.
  const { text, missing } = letterTo(draft(keys, { fills: { grossSalary: '85,000' } }), rafi)
  expect(missing).toEqual([])
  expect(text).toContain('BDT 85,000')
  expect(text).toMatch(/Eighty-Five Thousand/i)
})

// A filled subject wins. Without one, placeholders are cut from the raw subject: "For {name}"
// leaves "For", and two placeholders alone leave just a space, so the title falls back to
// "Letter".
test.each([
  ['Thank you for your help', 'Thank you for your help', 'Thank you for your help'],
  ['{name} {joinDate}', '', 'Letter'],
  ['For {name}', '', 'For'],
])('a letter in own words with the subject “%s” goes by it', (subject, filled, title) => {
  expect(letterTitle(draft([], { subject }), filled)).toBe(title)
})

test('a wording that only an editor touched is the same', () => {
  const doc = wording('joinDate')
  const edited = structuredClone(doc)
  // An attribute set to null counts as not set, and attrs left with nothing are dropped before
  // comparing. The key of a field is kept, so another field makes another wording.
  Object.assign(edited.content?.[0] ?? {}, { attrs: { textAlign: null } })
  expect(isSameWording(doc, edited)).toBe(true)
  expect(isSameWording(doc, wording('name'))).toBe(false)
})
