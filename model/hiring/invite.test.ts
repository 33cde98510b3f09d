import { expect, test } from 'vitest'
import { defaultCallInvite, fillInvite } from './invite'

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
