/*
 * Builds the templates for three sales jobs while the module loads, from data written with the
 * shared helpers. Each role lists its form questions, its test steps and its criteria, and
 * `family` adds ids by place, the usual settings and the minutes. Criteria come in two ways: a
 * name is looked up among the usual ones and must match exactly, or the import throws, while an
 * object such as `SELLING` is taken as it stands. Moving a question, a block or a criterion
 * changes the ids of those behind it, since these are only counted.
 */
import {
  choose,
  cv,
  expectedPay,
  family,
  howMany,
  must,
  quiz,
  scenario,
  sum,
  voice,
  written,
} from './write-role'

/**
 * A criterion of its own, shared by the field and telephone roles; the showroom role is judged on
 * “Customer focus” in that place. The three anchors run from the weakest showing to the strongest,
 * so their order carries the meaning. The cast is needed because a list in a plain constant is
 * typed as `string[]`, which doesn't fit where exactly three texts are asked for. It has no id
 * here: `criterionOf` copies it and adds one, `c2` in both roles as it stands second, so the
 * shared object itself isn't changed.
 */
const SELLING = {
  t: 'Selling',
  anchors: [
    'Talks about the product and never asks',
    'Asks a little, then explains what fits',
    'Finds what the customer needs, links to it and asks for the order',
  ] as [string, string, string],
}

/**
 * The sums follow from their questions and have to change with them: 24 × 45 = 1,080 less 10% is
 * 972; 600,000 - 240,000 = 360,000; 70 / 5 = 14, and half of that is 7; 2 × 850 + 1,650 = 3,350
 * less 10% is 3,015; 1,500 - 1,340 = 160. The 15 days in the target question don't enter its
 * answer. The motorbike question is written out in place of `must`, because its rule also carries
 * `flag: true`, which `must` doesn't set. `cv` is absent from the showroom form, so nobody is
 * asked for one there.
 */
export const salesRoles = family('Sales', [
  {
    id: 'field-sales',
    name: 'Field sales executive',
    fn: 'Sales',
    blurb: 'Visits shops and offices, finds new customers and keeps the ones you have.',
    words:
      'SR, sales representative, salesman, marketing officer, territory, distribution, বিক্রয় প্রতিনিধি, সেলসম্যান, এসআর',
    about: `
You visit shops and offices in your area, find out what they need and show them how we can help. You open new accounts, take orders and come back when you said you would.

A typical day: eight to ten visits planned the evening before, a short report from your phone after each, and a call with your manager at six.

You'll need to enjoy talking to people you don't know yet, keep your promises and be honest about what our product can't do. We teach you the rest in your first two weeks.`,
    form: [
      cv,
      choose('Where do you live now?', ['Dhaka', 'Gazipur', 'Narayanganj', 'Chattogram', 'Somewhere else']),
      howMany('How many years have you worked in sales?', {
        help: 'Write 0 if this would be your first sales job.',
      }),
      must(
        'Can you visit customers outside the office six days a week?',
        "Can't do field visits six days a week",
      ),
      {
        kind: 'yesno',
        label: 'Do you have a motorbike and a licence?',
        rules: [{ when: 'no', flag: true, reason: 'No motorbike or licence' }],
      },
      expectedPay,
    ],
    steps: [
      {
        t: 'Sales sense',
        minutes: 10,
        passMark: 50,
        blocks: [
          scenario(
            'A shop owner says: “I already buy this from somebody else.” What do you say first?',
            [
              'Ask what they like about that supplier, and what they would change',
              'Say that the other supplier is bad',
              'Offer 20% off at once',
              'Thank them and leave',
            ],
            { at: 1 },
          ),
          scenario(
            'You promised a delivery for today, and it will be two days late. What do you do?',
            [
              'Call the customer now, say so, and agree on a new time',
              'Wait until they call',
              'Tell them that it is on its way',
            ],
            { at: 2 },
          ),
          sum(
            'A carton holds 24 bottles at ৳45 each, and the shop gets 10% off. What does one carton cost the shop, in taka?',
            972,
          ),
          sum(
            'Your target is ৳6,00,000 a month. After 15 days you have ৳2,40,000. How much do you still need, in taka?',
            360000,
          ),
          quiz('Which customer do you visit first tomorrow?', [
            'The one who asked for a price yesterday',
            'The one nearest to your home',
            'The one who never answers',
          ]),
        ],
      },
      {
        t: 'In your own voice',
        blocks: [
          voice(
            'Sell us your own mobile phone, as if we were a shop owner. Speak Bangla or English.',
            'Asks before pitching; names a benefit, not only features; ends by asking for a decision.',
            { bn: 'আপনার নিজের মোবাইল ফোনটি আমাদের কাছে বিক্রি করুন, যেন আমরা একজন দোকানদার।' },
          ),
          written(
            'Tell us about a customer who first said no and later bought. What changed their mind?',
            'A true story with details; what they did, not luck.',
            [30, 100],
          ),
        ],
      },
    ],
    criteria: ['Communication', SELLING, 'Reliability'],
  },
  {
    id: 'telesales',
    name: 'Telesales executive',
    fn: 'Sales',
    blurb: 'Calls customers all day, listens well and books orders or meetings.',
    words: 'telemarketing, caller, call centre, call center, phone sales, টেলিসেলস, ফোনে বিক্রি, কল সেন্টার',
    about: `
You call people who asked about us, and people who haven't heard of us yet. You listen, answer their questions and book an order or a meeting. Sixty to eighty calls a day, with a headset, from our office.

We give you the numbers, a script to begin with and a coach who listens along in your first weeks.

You'll need a clear, friendly voice in Bangla, patience when people hang up, and the habit of writing down what was said.`,
    form: [
      cv,
      howMany('How many years have you sold or helped customers by phone?'),
      must('Can you work from our office, Saturday to Thursday?', "Can't work from the office"),
      choose('How well do you speak English on the phone?', [
        'Not much',
        'Enough for simple calls',
        'Fluently',
      ]),
      expectedPay,
    ],
    steps: [
      {
        t: 'On the phone',
        minutes: 8,
        passMark: 50,
        blocks: [
          scenario(
            '“I’m busy, call me later.” What do you say?',
            [
              '“Of course. Does four o’clock today or ten tomorrow suit you better?”',
              '“It only takes ten minutes.”',
              '“Okay,” and hang up',
            ],
            { at: 1 },
          ),
          scenario('A customer shouts because a parcel never came. What comes first?', [
            'Let them finish, say sorry, and repeat what went wrong',
            'Explain that the courier is to blame',
            'Transfer the call',
          ]),
          sum(
            'You call 70 people. One in five picks up, and half of those agree to a meeting. How many meetings is that?',
            7,
          ),
          quiz(
            'What do you write down after a call?',
            [
              'What they need, what you promised, and when to call again',
              'Only whether they bought',
              'Nothing, if they said no',
            ],
            { at: 2 },
          ),
        ],
      },
      {
        t: 'Let us hear you',
        blocks: [
          voice(
            'Call us. Introduce yourself, ask two questions about our shop, and ask for a meeting. Speak Bangla.',
            'Warm and clear; asks real questions and waits; ends with a time.',
            { bn: 'আমাদের কল করুন। নিজের পরিচয় দিন, আমাদের দোকান নিয়ে দুটি প্রশ্ন করুন, এবং একটি মিটিং চান।' },
          ),
          voice(
            '“It’s too expensive.” Answer as you would on the phone.',
            'Asks compared with what; speaks of value; stays calm.',
            { answerSec: 60 },
          ),
        ],
      },
    ],
    criteria: ['Communication', SELLING, 'Customer focus'],
  },
  {
    id: 'store-sales',
    name: 'Showroom sales assistant',
    fn: 'Sales',
    blurb: 'Welcomes visitors, finds what fits them and keeps the floor in order.',
    words: 'shop assistant, salesman, sales girl, retail, outlet, cashier, দোকান, বিক্রয়কর্মী, শোরুম, সেলসম্যান',
    about: `
You welcome everybody who comes in, find out what they're looking for and help them choose. You run the till, keep the shelves full and tidy, and tell us what people ask for that we don't have.

We open at ten and close at eight, in two shifts. Fridays are our busiest day; your day off is another one.

You'll need to like people, stand for most of the day and count money without mistakes.`,
    form: [
      must('Can you work on Fridays?', "Can't work Fridays", 'শুক্রবারে কাজ করতে পারবেন?'),
      howMany('How many years have you worked in a shop or showroom?', {
        bn: 'দোকান বা শোরুমে কত বছর কাজ করেছেন?',
      }),
      choose('Which shift suits you?', ['10 am to 3 pm', '3 pm to 8 pm', 'Both']),
      expectedPay,
    ],
    steps: [
      {
        t: 'In the shop',
        minutes: 8,
        passMark: 50,
        blocks: [
          scenario(
            'A visitor looks around and says “just looking”. What do you do?',
            [
              'Smile, tell them where things are, and stay near',
              'Follow them from shelf to shelf',
              'Go back to your phone',
            ],
            { at: 1, bn: 'একজন ক্রেতা বললেন “এমনিই দেখছি”। আপনি কী করবেন?' },
          ),
          sum(
            'Two shirts at ৳850 and a panjabi at ৳1,650, with 10% off everything. What does the customer pay, in taka?',
            3015,
            { bn: '৳৮৫০ দামের দুটি শার্ট আর ৳১,৬৫০ দামের একটি পাঞ্জাবি, সবকিছুতে ১০% ছাড়। ক্রেতা কত টাকা দেবেন?' },
          ),
          sum('The bill is ৳1,340 and the customer gives ৳1,500. How much do you give back, in taka?', 160, {
            bn: 'বিল ৳১,৩৪০, ক্রেতা দিলেন ৳১,৫০০। কত টাকা ফেরত দেবেন?',
          }),
          scenario('Somebody wants to return a shirt without its receipt. What do you say?', [
            'That you’ll look for the sale by their phone number, and ask the manager if you can’t find it',
            'That it isn’t possible',
            'Give the money back at once',
          ]),
        ],
      },
      {
        t: 'Introduce yourself',
        blocks: [
          voice(
            'Welcome us to your shop and help us choose a gift for our mother. Speak Bangla.',
            'Friendly; asks what she likes and the budget; suggests one or two things.',
            { answerSec: 60, bn: 'আমাদের আপনার দোকানে স্বাগত জানান এবং মায়ের জন্য একটি উপহার বেছে নিতে সাহায্য করুন।' },
          ),
        ],
      },
    ],
    criteria: ['Communication', 'Customer focus', 'Reliability'],
  },
])
