/*
 * Pins down whom readEmail takes for the person asking, and when it finds no lead at all. The
 * table runs e-mails through one fixed set of known contacts; the tests after it cover what the
 * table can't express, namely a sender other than the reply address, the isOwn mark, and the time
 * taken on hostile text.
 */
import { expect, test } from 'vitest'
import { readEmail } from './read-email'

/**
 * Only Ayesha is of the company. Kamal's first words carry no name label, while the builder's
 * mailbox once sent a form for Rahim, so a later "Name: Karim" from there shows that it writes for
 * others. Any other address is unknown.
 */
const OUR_MAIL = {
  isOurs: (contact: string) => contact === 'ayesha@meghna.test',
  firstWords: (address: string) =>
    ({
      'kamal@traders.test': 'Do you sell mangoes?',
      'site@builder.test': 'Name: Rahim\nPhone: 01711000001',
    })[address],
}

// Each row holds a title, the reply address, the text and the person expected, where undefined
// means no lead. In the shop row without labels, "orders@" marks the mailbox as the shop's, so its
// address is dropped; the Bangla digits become 01911000007, and that number also serves as the
// name.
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
    'a new customer who signs with name and number',
    'Shirin <shirin@fabrics.test>',
    'How much is a carton?\n\nName: Shirin Akter\nMobile: 01911000005',
    { name: 'Shirin Akter', email: 'shirin@fabrics.test', phone: '01911000005' },
  ],
  [
    'who ordered in a shop, which writes from a mailbox of its own',
    'Padma Shop <info@padma.test>',
    'নাম: রহিমা খাতুন\nমোবাইল: ০১৭১১-০০০০০৬\nমোট: ৳১,২৫,০০০.৫০',
    { name: 'রহিমা খাতুন', email: '', phone: '01711-000006' },
  ],
  [
    'who ordered in one that writes no labels',
    'Padma Shop <orders@padma.test>',
    'You have a new order!\n\nসালমা বেগম\nধানমন্ডি, ঢাকা ১২০৯\n০১৯১১০০০০০৭',
    { name: '01911000007', email: '', phone: '01911000007' },
  ],
  [
    'a customer who signs in Bangla',
    'Rahima <rahima@mail.test>',
    'দাম কত?\n\nনাম: রহিমা খাতুন\nমোবাইল: ০১৭১১০০০০০৮',
    { name: 'রহিমা খাতুন', email: 'rahima@mail.test', phone: '01711000008' },
  ],
  [
    'another one whom a form’s unknown mailbox writes for',
    'site@builder.test',
    'Call back\n\nName: Karim\nPhone: 01911000003',
    { name: 'Karim', email: '', phone: '01911000003' },
  ],
  [
    'a customer who answers us',
    'kamal@traders.test',
    'Yes, send them.\n\nOn Mon, 21 Dec 2026, Shop <shop@gmail.test> wrote:\n> Dear Kamal, shall we?',
    { email: 'kamal@traders.test', phone: '' },
  ],
  [
    'our answer to a customer, from a mailbox that we don’t know',
    'Shop <shop@gmail.test>',
    'They come tomorrow.\n\nOn Mon, 21 Dec 2026 at 10:00, Kamal <kamal@traders.test>\nwrote:\n> When?',
    undefined,
  ],
  [
    'our answer to a form, signed',
    'Shop <shop@gmail.test>',
    'We call you.\nName: Ayesha\nMobile: 01711000009\n\nOn Mon, Site <site@builder.test> wrote:\n> Name: Kamal\n> Email: kamal@traders.test',
    undefined,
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
  // An empty from makes readEmail treat the reply address as the sender, as with forwarders that
  // don't tell.
  const found = readEmail({ from: '', replyTo, text }, OUR_MAIL)
  // Compares only the fields that a row names, so rows may leave out name or biz where these don't
  // matter.
  if (person) expect(found).toMatchObject(person)
  else expect(found).toBeUndefined()
})

// Here from and replyTo differ, so the reply address isn't taken for the form's own mailbox and is
// kept, in lower case, as the customer's.
test('a form may have answers go to whoever filled it in', () => {
  const form = { from: 'info@shop.test', text: 'Name: Karim\nPhone: 01911000003' }
  const found = readEmail({ ...form, replyTo: 'Karim@Example.com' }, OUR_MAIL)
  expect(found).toMatchObject({ email: 'karim@example.com', phone: '01911000003' })
})

// With isOwn set, nobody needs to be known as a lead for the mail to count as the company's. Plain
// text then gives nothing, while a labelled name makes it a form, whose phone is kept and whose
// mailbox is not.
test('what the mailbox that forwards sent itself is an answer of ours, or a form', () => {
  const sent = { from: 'shop@gmail.test', replyTo: 'shop@gmail.test', isOwn: true }
  expect(readEmail({ ...sent, text: 'The price is 500.' }, OUR_MAIL)).toBeUndefined()
  const form = readEmail({ ...sent, text: 'Name: Karim\nPhone: 01911000003' }, OUR_MAIL)
  expect(form).toMatchObject({ email: '', phone: '01911000003' })
})

// The length limits in the address patterns keep this fast. Without them, long runs of "@" or
// dots, or a "<" that is never closed, could make the search grow steeply with the text.
test('no text of a stranger keeps others waiting', () => {
  const began = performance.now()
  for (const text of [
    `Email: ${'@'.repeat(10_000)}`,
    `Email: a@${'.'.repeat(10_000)}`,
    `<${'a@'.repeat(5_000)}`,
  ])
    readEmail({ from: 'x', replyTo: 'x', text }, OUR_MAIL)
  // One second is shared by all three texts, which leaves room for slow machines.
  expect(performance.now() - began).toBeLessThan(1000)
})
