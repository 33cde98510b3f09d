import { expect, test } from 'vitest'
import { readEmail } from './read-email'

const OUR_MAIL = {
  isOurs: (contact: string) => contact === 'ayesha@meghna.test',
  isLeads: (address: string) => address === 'kamal@traders.test',
}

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
  [
    'a form sent from the company’s own mailbox',
    'Meghna <info@shop.test>',
    'Name: Karim\nPhone: 01911000003\nMessage: Price?',
    { name: 'Karim', email: '', phone: '01911000003' },
  ],
  [
    'a customer who signs with a number that is new to us',
    'Kamal <kamal@traders.test>',
    'Please send 20 more.\n\nName: Kamal Hossain\nMobile: 01911000004',
    { name: 'Kamal Hossain', email: 'kamal@traders.test', phone: '01911000004' },
  ],
  [
    'a form sent from a mailbox that once wrote to us itself',
    'kamal@traders.test',
    'Name: Karim\nPhone: 01911000003\nMessage: Price?',
    { name: 'Karim', email: '', phone: '01911000003' },
  ],
  [
    'a form sent in the name of a colleague',
    'ayesha@meghna.test',
    'Name: Karim\nPhone: 01911000003',
    { name: 'Karim', email: '', phone: '01911000003' },
  ],
  [
    'who answers to a mail with our number in it',
    'rina@example.com',
    'Yes please.\n\nFrom: Ayesha <ayesha@meghna.test>\nSent: Monday\nCall me: 01711000009\n> 01711000009',
    { email: 'rina@example.com', phone: '' },
  ],
  [
    'a colleague who answers to a form',
    'ayesha@meghna.test',
    'We will call you.\nMobile: 01711000009\n\n> Name: Karim\n> Phone: 01911000003',
    undefined,
  ],
  ['a notice of a program', 'noreply@shop.test', 'Your backup is done.', undefined],
])('%s', (_what, replyTo, text, person) => {
  const found = readEmail({ from: '', replyTo, text }, OUR_MAIL)
  if (person) expect(found).toMatchObject(person)
  else expect(found).toBeUndefined()
})

test('a form may have answers go to whoever filled it in', () => {
  const form = { from: 'info@shop.test', text: 'Name: Karim\nPhone: 01911000003' }
  const found = readEmail({ ...form, replyTo: 'Karim@Example.com' }, OUR_MAIL)
  expect(found).toMatchObject({ email: 'karim@example.com', phone: '01911000003' })
})
