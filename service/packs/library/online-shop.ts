/*
 * Gathers, as one Pack object, what an online shop needs beyond a general company: filings, a
 * sales process and the steps for new staff. The object is built once, when the module is first
 * imported. writeSales, the step helpers and signOff run at that moment, so an error thrown by one
 * of them also stops packs.ts, which lists this pack third. No company is looked at here:
 * conditions and due days are plain data for the reader of PACKS. PRODUCT_MARK and TRADEMARK are
 * the same objects that other packs list, so changing one in place changes it there too.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { PRODUCT_MARK, TRADEMARK } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * All five filings carry t, so isKnown returns false for them. A rule is given only where the day
 * is the same for all shops: 'Y 01-31' has to agree with 'By 31 January' in due, while the e-CAB
 * renewal hangs on the member's own end date and has no rule. The DBID stands before e-CAB, whose
 * needs ask for it. By the terms filing, an order paid on the 3rd arrives by the 8th in the same
 * city and by the 13th elsewhere. Braces and square brackets in the messages reach writeSales as
 * plain text, because TypeScript fills in nothing there.
 */
export const onlineShop: Pack = {
  id: 'online-shop',
  name: 'Online shop with courier',
  blurb:
    'For shops on Facebook and the web: the online business number, and orders confirmed before they leave.',
  segments: ['e-commerce', 'F-commerce', 'Facebook shop', 'clothing', 'cosmetics', 'gadgets', 'boutique'],
  group: 'Making and trading',
  icon: 'shopping-bag',
  filings: [
    {
      t: 'Get the digital business number (DBID)',
      confidence: 'medium',
      auth: 'Ministry of Commerce, through RJSC',
      site: 'https://dbid.gov.bd',
      rep: 'Once',
      due: 'As soon as you sell online',
      why: 'The state registers businesses that sell on websites and Facebook. Customers and payment companies look for the number.',
      miss: 'Payment companies may turn you down, and complaints weigh heavier.',
      needs: 'NID, trade licence if you have one, and the addresses of your page and website.',
      paper: 'DBID certificate',
    },
    {
      t: 'Check the terms on your page',
      confidence: 'medium',
      auth: 'Ministry of Commerce',
      site: 'https://mincom.gov.bd',
      rep: 'Yearly',
      rule: 'Y 01-31',
      due: 'By 31 January, before the busy months',
      why: 'The digital commerce guidelines of 2021 ask for clear prices, delivery and returns. Paid orders arrive within 5 days in the same city, and within 10 elsewhere.',
      miss: 'Complaints to the consumer directorate, with a fine of which the customer gets a quarter.',
      needs: 'Your page, and what you really do about delivery and returns.',
      paper: 'Terms as they stand on the page',
    },
    PRODUCT_MARK,
    TRADEMARK,
    {
      t: 'Renew the e-CAB membership',
      confidence: 'low',
      auth: 'E-commerce association (e-CAB)',
      site: 'https://e-cab.net',
      rep: 'Yearly',
      due: 'Before the membership ends',
      why: 'It helps with payment companies, and when a customer complains.',
      miss: 'Nothing stops, but you stand alone in a dispute.',
      needs: 'The trade licence and the DBID.',
      paper: 'Membership certificate',
      optional: true,
    },
  ],
  sales: writeSales({
    style: 'direct',
    word: 'Call',
    stages: [['New order', 'Call to confirm size, colour, address and price.']],
    closing: {
      t: 'Packed and sent',
      goal: 'Pack it, hand it to the courier, and follow it until it’s paid.',
      steps: [
        ['Order confirmed', 'They said yes on the phone, and the address is complete.'],
        ['With the courier', 'The tracking number is in the notes, and the customer has it.'],
      ],
    },
    customer: ['Customer', 'It arrived and is paid. Ask for a review.'],
    sources: ['Facebook', 'Instagram', 'Website', 'WhatsApp', 'TikTok', 'Referral'],
    messages: {
      intro: {
        subject: 'Your order',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Please send me your full address and a phone number that the courier can call. Then I'll confirm your order.`,
      },
      missed: {
        subject: 'We tried to call you about your order',
        body: `Assalamu alaikum {first name}, I just tried to call you to confirm your order.

Write “yes” here if everything is right, and we'll send it.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Two photos', 'Mobile account for the salary'],
    trainings: [
      'Answering messages in the shop’s voice',
      'Confirming an order so that it doesn’t come back',
      'Customers’ numbers and addresses stay in the shop’s phone',
    ],
    steps: [
      before('shop-access', 'A', 'task', 'Give them a role on the page, and no password of somebody else'),
      day1('shop-goods', 'B', 'meeting', 'See and touch the goods: sizes, colours, what customers ask'),
      week1('shop-reply', 'J', 'practice', 'Answer messages that your buddy reads first', {
        count: 20,
        reviewer: 'B',
      }),
      week1('shop-pack', 'J', 'practice', 'Pack orders and check them against the slip', {
        count: 10,
        reviewer: 'B',
      }),
      weeks('shop-return', 'M', 'meeting', 'Returns and angry customers: what you may promise'),
      weeks('shop-alone', ...signOff('Confirms orders alone', 'Confirms orders alone')),
      months('shop-courier', 'J', 'task', 'Compare what the couriers paid with what was delivered'),
    ],
  },
}
