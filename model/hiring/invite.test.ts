import { expect, test } from 'vitest'
import { defaultCallInvite, fillInvite, withoutCareersLink } from './invite'

test('an invitation leaves no gaps where a call has no link, place or group', () => {
  const filled = fillInvite(defaultCallInvite('line-chief'), {
    name: 'Rina',
    when: 'Tuesday',
    link: '',
    place: '',
    group: '',
  })
  expect(filled).toMatch(/^Hi Rina,\n\nThank you for applying for \{\{job\}\}/)
  expect(filled).toContain('When: Tuesday (Dhaka time)\n\nPlease confirm')
  expect(filled).not.toMatch(/\n{3}|What we'll test/)
  expect(defaultCallInvite('store-sales')).toContain("What we'll test")
})

test.each([
  ['Bye.\n\nMore about us: {{careers}}\nThe team', 'Bye.\n\n\nThe team'],
  ['We meet at our office, {{place}}. More about us: {{careers}}', 'We meet at our office, {{place}}. '],
  ['Read {{careers}} before you come.', 'Read our careers page before you come.'],
])('without a link to the careers page, %j keeps all else that it says', (text, without) => {
  expect(withoutCareersLink(text)).toBe(without)
})
