import { expect, test } from 'vitest'
import { readEmail } from './read-email'

test.each([
  [
    'a website’s form',
    'WordPress <wordpress@shop.test>',
    'Name: Rahim Uddin\nE-mail: Rahim@Example.com\nPhone number: +880 1711-000001\nMessage: Hi',
    { name: 'Rahim Uddin', email: 'rahim@example.com', phone: '+880 1711-000001', biz: '' },
  ],
  [
    'labels above what was filled in, in Bangla',
    'no-reply@forms.test',
    'নাম:\n\nরহিম\nমোবাইল: ০১৭১১০০০০০১',
    { name: 'রহিম', email: '', phone: '01711000001' },
  ],
  [
    'somebody who wrote by themselves',
    '"Rina Das" <rina@example.com>',
    'Please call 01811 000002 after 5:00',
    { name: 'Rina Das', email: 'rina@example.com', phone: '01811 000002' },
  ],
  ['a notice of a program', 'noreply@shop.test', 'Your backup is done.', undefined],
])('%s', (_what, replyTo, text, person) => {
  const found = readEmail({ replyTo, text })
  if (person) expect(found).toMatchObject(person)
  else expect(found).toBeUndefined()
})
