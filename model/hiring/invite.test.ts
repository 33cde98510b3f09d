/*
 * Pins down how the text of an invitation is chosen, filled and stripped of its careers link,
 * mostly by comparing whole strings, so changed wording or line breaks in the usual text can fail
 * here.
 */
import { expect, test } from 'vitest'
import { defaultCallInvite, fillInvite, inviteTextOf, withoutCareersLink } from './invite'

test('an invitation leaves no gaps where a call has no link, place or group', () => {
  const filled = fillInvite(defaultCallInvite('line-chief'), {
    name: 'Rina',
    when: 'Tuesday',
    link: '',
    place: '',
    group: '',
  })
  // No job was given, so its placeholder stays as written; a value given as empty would vanish
  // instead.
  expect(filled).toMatch(/^Hi Rina,\n\nThank you for applying for \{\{job\}\}/)
  expect(filled).toContain('When: Tuesday (Dhaka time)\n\nPlease confirm')
  expect(filled).not.toMatch(/\n{3}|What we'll test/)
  expect(defaultCallInvite('store-sales')).toContain("What we'll test")
})

test('a step without a text of its own, or with an emptied one, sends the usual one', () => {
  const texts = [{}, { inviteText: ' \n' }, { inviteText: 'Come by.' }]
  const usual = defaultCallInvite('cook')
  // Whitespace alone counts as emptied, since the text is trimmed before the fallback.
  expect(texts.map(step => inviteTextOf(step, 'cook'))).toEqual([usual, usual, 'Come by.'])
})

test.each([
  ['Bye.\n\nMore about us: {{careers}}\nThe team', 'Bye.\n\n\nThe team'],
  ['We meet at our office, {{place}}. More about us: {{careers}}', 'We meet at our office, {{place}}. '],
  ['Read {{careers}} before you come.', 'Read our careers page before you come.'],
])('without a link to the careers page, %j keeps all else that it says', (text, without) => {
  expect(withoutCareersLink(text)).toBe(without)
})
