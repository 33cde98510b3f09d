/*
 * Holds ready-made jobs for customer service, delivery and storage as plain data, which library.ts
 * spreads into the list that a new job can begin with. An entry leads from search words and the
 * advert through the application form to the test steps, and closes with the criteria. Most
 * questions are built by the shared helpers, while a field such as the licence photo is written
 * out as a literal. Later questions lean on earlier ones, so the order of blocks and steps is part
 * of the content. The library test parses each entry as a job and checks it for gaps.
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
  typing,
  voice,
  written,
} from './write-role'

/**
 * Answers are worked out by hand and must change with their question. The refund is 450, the
 * missing item alone: the total of 2,300 and the 70 for delivery don't enter it. The rider hands
 * in 1,250 + 860 + 2,140 = 4,250, and the Bangla wording repeats these amounts, so both texts
 * change together. In the warehouse 340 + 125 - 88 = 377; the next sum takes 371 from that and
 * gets 6, and the quiz after it asks about those six, so none of the three can move alone. Quizzes
 * and scenarios list the sensible option first.
 */
export const customerRoles = family('Customers and delivery', [
  {
    id: 'customer-support',
    name: 'Customer support agent',
    fn: 'Support',
    blurb: 'Answers calls and messages, and stays until the problem is solved.',
    words:
      'helpdesk, help desk, call centre, call center, customer service, customer care, কাস্টমার কেয়ার, কল সেন্টার, গ্রাহক সেবা',
    about: `
You answer people who need help, by phone, chat and e-mail, in Bangla and English. You find out what happened, solve what you can and hand over the rest with a clear note. Nobody has to tell their story twice.

Shifts are 9 to 5 or 1 to 9, five and a half days a week.

You'll need patience, careful writing and the will to find out what really went wrong.`,
    form: [
      cv,
      must('Can you work in shifts, also on Fridays?', "Can't work in shifts"),
      choose('How well do you write English?', ['Simple sentences', 'Well', 'Very well']),
      howMany('How many years have you helped customers?'),
      expectedPay,
    ],
    steps: [
      {
        t: 'Helping people',
        minutes: 12,
        passMark: 50,
        blocks: [
          scenario(
            'A customer writes: “Third time I ask. Where is my order??” What do you write first?',
            [
              'Say sorry for the wait, and that you’re looking at it now, with the time by which you’ll answer',
              'Ask for the order number again',
              'Paste the delivery policy',
            ],
            { at: 2 },
          ),
          scenario('You don’t know the answer. What do you do?', [
            'Say so, ask a colleague, and call back when you said you would',
            'Guess',
            'Ask the customer to try again tomorrow',
          ]),
          sum(
            'An order of ৳2,300 had one item of ৳450 missing, and delivery cost ৳70. The customer keeps the rest. How much do we pay back, in taka?',
            450,
          ),
          typing(
            'Thank you for calling us today. Your parcel left our warehouse this morning and will reach you before six. The rider calls you before he arrives.',
          ),
        ],
      },
      {
        t: 'In writing',
        blocks: [
          written(
            'A customer got the wrong size twice and wants her money back. Write her a short message.',
            'Says sorry once and means it; clear next step and day; no excuses.',
            [30, 100],
          ),
          voice('Tell her the same on the phone, in Bangla.', 'Calm, warm, to the point.', { answerSec: 60 }),
        ],
      },
    ],
    criteria: ['Communication', 'Customer focus', 'Problem solving'],
  },
  {
    id: 'delivery-rider',
    name: 'Delivery rider',
    fn: 'Operations',
    blurb: 'Brings parcels on time, handles cash with care and knows the city.',
    words: 'courier, delivery man, deliveryman, driver, motorbike, parcel, ডেলিভারি ম্যান, রাইডার, কুরিয়ার',
    about: `
You bring our parcels to people's doors in Dhaka, 25 to 35 a day, and take the money for those that aren't paid yet. You begin at nine at our hub and are back by six.

You get a salary, a fuel allowance and a bonus for each parcel above 25. Helmet and rain gear are ours.

You'll need a motorbike, a valid licence, an Android phone and an honest way with cash.`,
    form: [
      must(
        'Do you have a valid driving licence for a motorbike?',
        'No valid licence',
        'আপনার কি মোটরসাইকেলের বৈধ ড্রাইভিং লাইসেন্স আছে?',
      ),
      must('Do you have your own motorbike?', 'No motorbike', 'আপনার কি নিজের মোটরসাইকেল আছে?'),
      choose(
        'Which part of Dhaka do you know best?',
        ['Mirpur', 'Uttara', 'Gulshan and Banani', 'Dhanmondi', 'Old Dhaka', 'Jatrabari'],
        { bn: 'ঢাকার কোন এলাকা সবচেয়ে ভালো চেনেন?' },
      ),
      { kind: 'file', label: 'A photo of your licence', required: false, blind: true, bn: 'লাইসেন্সের ছবি' },
    ],
    steps: [
      {
        t: 'On the road',
        minutes: 6,
        passMark: 50,
        blocks: [
          sum(
            'Three customers paid ৳1,250, ৳860 and ৳2,140 in cash. How much do you hand in, in taka?',
            4250,
            { bn: 'তিনজন ক্রেতা নগদ দিলেন ৳১,২৫০, ৳৮৬০ আর ৳২,১৪০। মোট কত টাকা জমা দেবেন?' },
          ),
          scenario(
            'The customer doesn’t open and doesn’t pick up. What do you do?',
            [
              'Wait a few minutes, call again, note it, and bring the parcel back',
              'Leave it at the door',
              'Give it to the shop next door',
            ],
            { at: 1, bn: 'ক্রেতা দরজা খুলছেন না, ফোনও ধরছেন না। আপনি কী করবেন?' },
          ),
          scenario(
            'A customer wants to open the parcel before paying. What do you say?',
            [
              'What our rule is, kindly, and call the hub if they disagree',
              'That it’s forbidden, and leave',
              'Let them keep it and pay tomorrow',
            ],
            { bn: 'টাকা দেওয়ার আগে ক্রেতা পার্সেল খুলে দেখতে চান। আপনি কী বলবেন?' },
          ),
        ],
      },
    ],
    criteria: ['Reliability', 'Customer focus', 'Communication'],
    settings: { aiPolicy: 'none' },
  },
  {
    id: 'warehouse-keeper',
    name: 'Warehouse keeper',
    fn: 'Operations',
    blurb: 'Knows what is where, counts it right and lets nothing leave without a slip.',
    words: 'store keeper, storekeeper, godown, inventory, stock, logistics, গুদাম, স্টোর কিপার, গোডাউন',
    about: `
You take in what arrives, check it against the papers, put it where it belongs and hand it out against a slip. Once a week you count a part of the warehouse, and the books agree.

You'll need to write clearly, use a spreadsheet and say so at once when a number doesn't fit.

The warehouse is in Tongi. We work Saturday to Thursday, nine to six.`,
    form: [
      cv,
      must('Can you get to Tongi every working day by nine?', "Can't reach Tongi by nine"),
      howMany('How many years have you kept stock?'),
      choose('How well do you use Excel?', ['Not yet', 'Lists and sums', 'Lookups and tables']),
      expectedPay,
    ],
    steps: [
      {
        t: 'Counting',
        minutes: 10,
        passMark: 60,
        blocks: [
          sum('You had 340 cartons, 125 came in and 88 left. How many should be there?', 377),
          sum('You count 371. How many are missing?', 6),
          quiz(
            'What do you do about them?',
            [
              'Count again with a colleague, check the last slips, then report it the same day',
              'Correct the list, so that it fits',
              'Wait for the next count',
            ],
            { at: 1 },
          ),
          scenario(
            'A manager asks for five cartons now and says that the slip follows tomorrow. What do you do?',
            [
              'Have him sign for them now, and write the slip together',
              'Give them to him: he is a manager',
              'Say no and walk away',
            ],
          ),
        ],
      },
      {
        t: 'In writing',
        blocks: [
          written(
            '40 cartons arrive, but the papers say 42, and one is wet. What do you write to the supplier?',
            'Numbers, date and paper named; asks for a clear answer; polite.',
            [30, 100],
          ),
        ],
      },
    ],
    criteria: ['Reliability', 'Problem solving', 'Role skills'],
  },
])
